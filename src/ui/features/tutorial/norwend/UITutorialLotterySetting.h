#pragma once
#include "FacilityTutorial.h"

// The player buys his first summoning bell and finds a place for it. UITutorialLottery goes on from there.
class UITutorialLotterySetting : public FacilityTutorial {
public:
    UITutorialLotterySetting();

private:
    Routine Teach() override;
    bool CanPay() const;
    Setting<std::uint32_t> lotteryShopItemCode{"lotteryShopItemCode", 2'090'000'103};
};
