#pragma once
#include "FacilityTutorial.h"

class UILotteryWindow;

// The first summoning bell hangs: somebody is called.
class UITutorialLottery : public FacilityTutorial {
public:
    UITutorialLottery();

private:
    Routine Teach() override;
    Routine ChoosePack();
    Routine WatchResult();
};
