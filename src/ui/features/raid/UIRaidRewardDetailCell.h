#pragma once
#include <vector>

#include "core/NorwendBehaviour.h"

class Label;
class UIItemDataIcon;

// What some places of a ranking, or a score, are worth.
class UIRaidRewardDetailCell : public NorwendBehaviour {
public:
    using Items = std::vector<std::pair<std::uint64_t, std::uint32_t>>;  // codes and counts
    // `isApplicable`: the player is there.
    void Setup(const Items& items, std::uint32_t minRank, std::uint32_t maxRank, bool isApplicable);
    void Setup(std::uint64_t rewardCode, std::uint32_t minRank = 0, std::uint32_t maxRank = 0,
               bool isApplicable = false);  // with all that is in a pack

private:
    Bound<Label> rankNameLabel{"rankNameLabel", Absent}, scoreNameLabel{"scoreNameLabel", Absent};
    Bound<SceneObject> activeEffectOnject{"activeEffectOnject"};
    BoundList<UIItemDataIcon> itemDataIcons{"itemDataIcons", 4};
};
