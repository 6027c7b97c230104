/*
 * Sends the server the request to prepare lottery packs, for one category or for all of them.
 */
#pragma once
#include "models/Model.h"

namespace Norwend::Models {

class LotteryModel : public Model<LotteryModel> {
public:
    void RequestPreparationLotteryPacks(std::uint32_t category = 0) {  // 0: all
        Send([=](SenderClient& sender) { sender.C2A_request_preparation_lottery_packs(category); });
    }
};

}  // namespace Norwend::Models
