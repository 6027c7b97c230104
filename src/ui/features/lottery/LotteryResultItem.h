#pragma once
#include "protocol/bought_lottery_pack_item.h"

// A thing that was drawn, as the player gets it.
struct LotteryResultItem {
    using Record = Norwend::Network::mission_protocol::bought_lottery_pack_item;
    explicit LotteryResultItem(const Record& record);

    std::uint64_t itemCode = 0;
    std::uint32_t itemCount = 0;
    std::uint64_t convertedCode = 0;  // what it was before, such as somebody whom the player knows already; 0: the same
    bool isBouns = false, isExtraBouns = false;  // given on top
    bool hasExtraBouns = false;                  // it brings such a thing

    std::uint64_t DrawnCode() const { return convertedCode ? convertedCode : itemCode; }
    bool IsMain() const { return !isBouns && !isExtraBouns; }
};
using LotteryResultItems = std::vector<LotteryResultItem>;
