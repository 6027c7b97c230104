#pragma once
#include <optional>

#include "world/objects/BlockInhabitantData.h"

namespace NorwendData {
struct QuestData;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
}

namespace Norwend::Zoz {

// Somebody of the block who wants no fight: gives out quests, trades, or looks after a warp point.
class NpcFieldData : public BlockInhabitantData {
public:
    enum class QuestProgressType { ACCEPT, RECEIVED, GET_BOUNTY, CLEAR, NOT_ACCEPT, NONE };  // the first one is shown
    struct QuestProgressInfo {
        Ptr<const NorwendData::QuestData> Data;
        QuestProgressType QuestProgress = QuestProgressType::NONE;
    };

    using BlockInhabitantData::Initialize;
    void Initialize(const Record& info);
    void Reset() override;
    bool IsFieldNpc() const override { return true; }

    std::optional<std::uint32_t> QuestNumber() const;  // by which quests name him; signposts count apart and have none
    QuestProgressInfo CurrentProgressInfo;             // whose icon hangs over it, while HasDisplayQuest
    void UpdateDisplayQuest();                         // something has changed that quests depend on

    bool IsNorwendPost = false;     // it is a warp point
    std::uint32_t WarpPointId = 0;  // which one
    void StartWarpPointOpenAction();

private:
    using Character = Shared<Models::CharacterInventoryInfo>;
    void UpdateHasQuest() { UpdateDisplayQuest(); }
    void UpdateCharacterInventory() { UpdateDisplayQuest(); }
    void UpdateNorwendLevel() { UpdateDisplayQuest(); }
    void FollowQuests(bool follow);
    void OnWarpPointOpened();
    void SetPostAction(std::uint32_t action);
};

}  // namespace Norwend::Zoz
