#pragma once
#include "world/objects/BlockInhabitantData.h"

namespace Norwend::Zoz {

// A monster that walks in the field and starts a battle when it is touched.
class MobFieldData : public BlockInhabitantData {
public:
    Ptr<const NorwendData::BattleTableData> BattleData;  // none: it can't be fought

    using BlockInhabitantData::Initialize;
    void Initialize(const Record& info);
    const std::vector<std::int32_t>& EventArg() const { return Info.eventarg; }

    // It runs after somebody, for as long as its kind does.
    void SetChaseMode(bool on);
    bool IsChasing() const override { return activeChaseTime_.has_value(); }
    void OnRecvEmotion(std::uint32_t emotioncode, std::uint32_t subtargetobjectid) override;

    void OnRecycleState();  // it leaves: others of its kind may take its models

    Ptr<const NorwendData::BattleTableData> battleData() const override { return BattleData; }
    bool IsMob() const override { return true; }

private:
    void OnFrame() override;
    std::optional<float> activeChaseTime_;  // seconds that are left
};

}  // namespace Norwend::Zoz
