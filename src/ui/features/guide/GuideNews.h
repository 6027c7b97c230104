#pragma once
#include "models/guide/AdventurerGuideInfo.h"

class SceneObject;

// What waits behind a tab or a hero. Its marks tell of one of both: of the goals, unless they are told otherwise.
struct GuideNews {
    bool hasNewGoal = false;  // that the player hasn't looked at
    bool hasReward = false;

    void Add(const Norwend::Models::AdventurerGuideInfo& goal);
    void ShowOn(SceneObject& marked, bool isRewardFirst = false) const;
};
