#pragma once
#include <optional>

#include "engine/DateTime.h"
#include "masterdata/Views.h"
#include "protocol/preparation_lottery_pack.h"

namespace Norwend::Zoz {

// A lottery on offer, and how often the player may still draw.
class LotteryInfo {
public:
    explicit LotteryInfo(const Network::mission_protocol::preparation_lottery_pack& lotteryStruct);
    explicit LotteryInfo(Ptr<const NorwendData::LotteryData> lotteryData, std::optional<int> remainingCount = {});

    Ptr<const NorwendData::LotteryData> Data;
    int RemainingCount = 0;
    bool HasLimit = false;
    Network::mission_protocol::calender_struct expiredAt;
    std::uint64_t aliveSec = 0;  // from when the server has told it
    std::uint64_t code = 0;
    bool IsStepUp = false;  // one of a chain

    std::optional<DateTime> EndDate() const;  // by the calendar, local; none where the server tells none
    std::optional<DateTime> EndsAt() const;   // also where it tells only how long that is from now
    bool CanBuy() const { return !HasLimit || RemainingCount > 0; }
    bool IsShowStepCount() const;
    bool IsShowRemainingCount() const;
    std::uint32_t GetDrawnCount(std::optional<int> remainingCount = {}) const;

private:
    DateTime toldAt_;
};

// One of the things that a lottery may give.
class LotteryItemInfo {
public:
    explicit LotteryItemInfo(const NorwendData::LotteryItemData& data) : Data(&data) {}

    Ptr<const NorwendData::LotteryItemData> Data;
    std::int32_t Token() const;  // the kind of item
    NorwendData::INorwendItemData ItemData() const;
    bool DataEquals(const LotteryItemInfo& other) const;
    bool CanDraw(std::uint32_t currentFacilityLevel) const;
};

}  // namespace Norwend::Zoz
