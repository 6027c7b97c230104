#include "LotteryProducts.h"

#include <algorithm>

#include "core/GameTime.h"
#include "masterdata/LotteryData.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using Norwend::GameTime;
using Lotteries = LotteryProductCategory::Lotteries;

static bool HasCode(const Lotteries& lotteries, std::uint64_t code) {
    return std::any_of(lotteries.begin(), lotteries.end(), [&](const LotteryInfo& info) { return info.code == code; });
}
bool LotteryProductCategory::IsSoldAs(std::uint64_t packCode) const {
    const auto setting = LotteryTableHelper::GetLotterySaleSettingData(packCode);
    if (setting && setting->parentLotteryCode)
        return HasCode(infos, setting->parentLotteryCode);
    return settingData && setting ? setting->lotteryGroupCode == order : HasCode(infos, packCode);
}
bool LotteryProductCategory::Holds(std::uint64_t lotteryCode) const {
    return HasCode(infos, lotteryCode) ||
           std::any_of(twoStepChildInfos.begin(), twoStepChildInfos.end(),
                       [&](const Lotteries& page) { return HasCode(page, lotteryCode); });
}

// A draw that takes tickets is offered to whoever has them, and to everybody for a while.
static bool IsOffered(const NorwendData::LotteryData& lottery) {
    return lottery.requiredNorwendLevel || LotteryModel::ShouldForceActivate(lottery, GameTime::DateTimeNow()) ||
           ItemInventoryModel::Get().GetPossessionCount(lottery.priceCode) >=
               static_cast<std::int64_t>(lottery.priceCount);
}

static std::vector<Lotteries> ChildrenOf(std::uint64_t parentCode, const Lotteries& lotteries) {
    std::vector<std::pair<std::uint32_t, Lotteries>> pages;
    for (const LotteryInfo& info : lotteries) {
        const auto setting = LotteryTableHelper::GetLotterySaleSettingData(info.code);
        if (!info.Data || !setting || setting->parentLotteryCode != parentCode)
            continue;
        auto page = std::find_if(pages.begin(), pages.end(),
                                 [&](const auto& entry) { return entry.first == setting->lotteryGroupCode; });
        if (page == pages.end())
            page = pages.insert(pages.end(), {setting->lotteryGroupCode, {}});
        page->second.push_back(info);
    }
    std::vector<Lotteries> children;
    for (auto& [group, page] : pages)
        children.push_back(std::move(page));
    return children;
}

std::vector<LotteryProductCategory> LotteryProductCategory::Arrange(const Lotteries& lotteries) {
    std::vector<LotteryProductCategory> products;
    std::uint32_t place = 0;
    for (const LotteryInfo& info : lotteries) {
        LotteryProductCategory product{.order = 100 * place++,
                                       .settingData = LotteryTableHelper::GetLotterySaleSettingData(info.code),
                                       .infos = {info},
                                       .twoStepChildInfos = {}};
        if (!info.Data || !IsOffered(*info.Data))
            continue;
        if (product.settingData) {
            if (product.settingData->parentLotteryCode)
                continue;
            product.order = product.settingData->lotteryGroupCode;
        }
        if (product.IsTwoStep()) {
            product.twoStepChildInfos = ChildrenOf(info.code, lotteries);
            if (product.twoStepChildInfos.empty())
                continue;
        }
        const auto same = std::find_if(products.begin(), products.end(),
                                       [&](const auto& other) { return other.order == product.order; });
        if (same == products.end())
            products.push_back(std::move(product));
        else
            same->infos.push_back(info);
    }
    std::stable_sort(products.begin(), products.end(), [](const auto& a, const auto& b) {
        return a.PickupState() != b.PickupState() ? a.PickupState() > b.PickupState() : a.order < b.order;
    });
    return products;
}
