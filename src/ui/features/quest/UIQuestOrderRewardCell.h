#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

namespace Norwend::Models {
class StackItemInventoryInfo;
}
class Label;
class UIQuestDetailIcon;

// A reward in a list of those that a quest promises.
class UIQuestOrderRewardCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::QuestRewardData& reward, bool isReceive);
    void Setup(const NorwendData::StoryRewardData& reward);
    void Setup(const Norwend::Models::StackItemInventoryInfo& info);

private:
    Bound<UIQuestDetailIcon> uiIcon{"uiIcon"};
};

// One that the player has just got.
class UIQuestRewardCell : public NorwendBehaviour {
public:
    void Setup(std::uint64_t itemCode, std::uint32_t count);

private:
    Bound<UIQuestDetailIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
};
