#pragma once
#include "masterdata/LotterySaleSettingData.h"
#include "models/lottery/LotteryInfo.h"

// What the lottery sells as one product: a single draw and ten at once, for example.
struct LotteryProductCategory {
    using Lotteries = std::vector<Norwend::Zoz::LotteryInfo>;

    std::uint32_t order = 0;
    Ptr<const NorwendData::LotterySaleSettingData> settingData;  // null: it is sold under the lottery's own name
    Lotteries infos;                                             // the first one is its face
    std::vector<Lotteries> twoStepChildInfos;                    // what there is to choose from, page by page

    const Norwend::Zoz::LotteryInfo& Face() const { return infos.front(); }
    std::uint32_t PickupState() const { return settingData ? settingData->pickupState : 0; }
    bool IsTwoStep() const { return settingData && settingData->isParent; }
    bool IsSoldAs(std::uint64_t packCode) const;  // of its group, also when it isn't on sale any more
    bool Holds(std::uint64_t lotteryCode) const;  // also among what there is to choose from

    // All that the player can draw now, in the order of the shelf.
    static std::vector<LotteryProductCategory> Arrange(const Lotteries& lotteries);
};
