#pragma once
#include "core/NorwendBehaviour.h"

class UIHonorCell;
class UIItemDataIcon;

// What something is worth: a title with its emblem, or any other thing and how many. A touch explains the thing.
class UIRewardView : public NorwendBehaviour {
public:
    void Setup(std::uint64_t itemCode, std::uint32_t count);  // 0: nothing

private:
    Bound<UIHonorCell> rewardHonor{"rewardHonor"};
    Bound<UIItemDataIcon> rewardStackedItemIcon{"rewardStackedItemIcon"};
};
