#pragma once
#include "engine/Callback.h"
#include "models/lottery/LotteryInfo.h"

// Asks the player whether he wants to draw, and pay for it. `draw` runs once he does and has enough; whoever hasn't is
// told so.
class LotteryDraw {
public:
    using Info = Norwend::Zoz::LotteryInfo;
    static void Confirm(const Info& info, bool isOnceMore, const Callback<const Info&>& draw);
};
