#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;

namespace NorwendData {
struct RaidEventScheduleData;
}

// A boss of the week: how everybody has done against it, and then the reward.
class UIRaidBossWeeklyCell : public NorwendBehaviour {
public:
    // `order`: the player's place, while a reward for it waits; else 0.
    void Setup(const NorwendData::RaidEventScheduleData& boss, std::uint32_t order);

private:
    void OnClickRanking();
    void OnClickReward();
    Routine Claim();
    void ShowButton();

    Bound<Label> labelRanking{"labelRanking"}, labelRaidName{"labelRaidName"};
    Handler onClickRanking_{"OnClickRanking", this, &UIRaidBossWeeklyCell::OnClickRanking};
    Handler onClickReward_{"OnClickReward", this, &UIRaidBossWeeklyCell::OnClickReward};
    Ptr<const NorwendData::RaidEventScheduleData> boss_;
    std::uint32_t order_ = 0;
};
