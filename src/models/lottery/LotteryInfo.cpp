/*
 * Brings a lottery, told by the server or read from the master data, to one form: a limit, an end
 * and what to show of both. The constructors turn two ways of writing "no limit" into HasLimit,
 * and the getters work from the fields set there. LotteryItemInfo does likewise for one item row,
 * whose address it keeps.
 */
#include "LotteryInfo.h"

#include "core/GameTime.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"

namespace Norwend::Zoz {

// A can_buy of -1 stands for no limit and gives RemainingCount 0 with HasLimit false; 0 means that
// nothing is left. IsStepUp reads the member code, which must stay declared before it.
LotteryInfo::LotteryInfo(const Network::mission_protocol::preparation_lottery_pack& lotteryStruct)
    : Data(LotteryTableHelper::GetLotteryData(lotteryStruct.code)),
      RemainingCount(std::max(lotteryStruct.can_buy, 0)),
      HasLimit(lotteryStruct.can_buy != -1),
      expiredAt(lotteryStruct.expired_at),
      aliveSec(lotteryStruct.alive_sec),
      code(lotteryStruct.code),
      IsStepUp(LotteryTableHelper::IsStepUpGacha(code)),
      toldAt_(aliveSec ? GameTime::DateTimeNow() : DateTime()) {}

// In the master data 0 stands for no limit, not -1. Data is read at once, so lotteryData must not
// be null.
LotteryInfo::LotteryInfo(Ptr<const NorwendData::LotteryData> lotteryData, std::optional<int> remainingCount)
    : Data(lotteryData),
      RemainingCount(remainingCount.value_or(static_cast<int>(Data->canBuy))),
      HasLimit(Data->canBuy != 0),
      code(Data->lotteryCode),
      IsStepUp(LotteryTableHelper::IsStepUpGacha(code)) {}

std::optional<DateTime> LotteryInfo::EndDate() const {
    const auto part = [](std::uint32_t number) { return static_cast<int>(number); };
    if (!expiredAt.year)
        return {};
    return DateTime::Of(part(expiredAt.year), part(expiredAt.month), part(expiredAt.day), part(expiredAt.hour),
                        part(expiredAt.minute), part(expiredAt.second));
}

// A calendar date wins. Without one, 90 seconds told at 12:00:00 give 12:01:30.
std::optional<DateTime> LotteryInfo::EndsAt() const {
    const auto date = EndDate();
    return date || !aliveSec ? date : toldAt_.AddSeconds(static_cast<double>(aliveSec));
}

bool LotteryInfo::IsShowStepCount() const {
    return IsStepUp && !LotteryTableHelper::IsLastStepInfinity(code);
}

bool LotteryInfo::IsShowRemainingCount() const {
    return HasLimit && !IsShowStepCount();
}

std::uint32_t LotteryInfo::GetDrawnCount(std::optional<int> remainingCount) const {
    // With canBuy 10 and 3 remaining this is 7. A remainder above canBuy gives 0, as a negative
    // number would wrap when unsigned.
    const int drawn = static_cast<int>(Data->canBuy) - remainingCount.value_or(RemainingCount);
    return static_cast<std::uint32_t>(std::max(drawn, 0));
}

std::int32_t LotteryItemInfo::Token() const {
    return DataUtility::ToCodeToken(Data->itemCode);
}

NorwendData::INorwendItemData LotteryItemInfo::ItemData() const {
    return ItemTableHelper::GetItemData(Data->itemCode, Token());
}

bool LotteryItemInfo::DataEquals(const LotteryItemInfo& other) const {
    return Data->itemCode == other.Data->itemCode && Data->itemCount == other.Data->itemCount;
}

// A required level of 0 shuts the item out at every facility level.
bool LotteryItemInfo::CanDraw(std::uint32_t currentFacilityLevel) const {
    return Data->requiredNorwendLevel && Data->requiredNorwendLevel <= currentFacilityLevel && Data->probability;
}

}  // namespace Norwend::Zoz
