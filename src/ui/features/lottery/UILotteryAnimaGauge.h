#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class ProgressBar;

// How far somebody's anima have brought the player: to have him join, or to raise him.
class UILotteryAnimaGauge : public NorwendBehaviour {
public:
    void SetupAnimaGauge(std::uint64_t animaCode, std::uint32_t shownCount);

private:
    Bound<Label> animaCountLabel{"animaCountLabel"};
    Bound<ProgressBar> animaGauge{"animaGauge"};
};
