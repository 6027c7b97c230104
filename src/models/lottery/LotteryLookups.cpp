/*
 * Picks the flagged lotteries out of the server's packs and tracks which of them the player has
 * been told of. FlaggedPacks does the filtering by master data row; the lookups then compare
 * lottery codes with one of two separate sets in the game settings, one for announcements and one
 * for the badge. Only the badge's set is written here.
 */
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "masterdata/LotteryData.h"
#include "masterdata/lookups/Shops.h"
#include "models/lottery/LotteryModel.h"

// What others ask about lotteries, and what can be drawn there.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using namespace Zoz;
using Row = LotteryModel::Row;

// ---- Flagged lotteries

namespace {

// Both point to data held elsewhere: pack leads into the caller's categories and must not outlive
// them.
struct FlaggedPack {
    Ptr<const preparation_lottery_pack> pack;
    Ptr<const Row> row;
};
// Those that this client knows.
std::vector<FlaggedPack> FlaggedPacks(const LotteryModel::Packs& categories) {
    std::vector<FlaggedPack> flagged;
    for (const auto& category : categories)
        for (const auto& pack : category.pack_data) {
            const auto row = LotteryTableHelper::GetLotteryData(pack.code);
            if (row && row->isFlagGacha)
                flagged.push_back({&pack, row});
        }
    return flagged;
}

}  // namespace

bool LotteryModel::HaveFlagGacha(const Packs& categoryStructs) {
    return !FlaggedPacks(categoryStructs).empty();
}
// With isAnnounce the announced set is ignored and the first flagged pack wins. The pack is
// returned as a copy, so it may outlive categoryStructs.
LotteryModel::Pack LotteryModel::GetFlagGachaData(const Packs& categoryStructs, bool isAnnounce) {
    const auto& announced = Config::GetGameConfig().FlagGachaAnnouncedDatas.value();
    for (const FlaggedPack& flagged : FlaggedPacks(categoryStructs))
        if (isAnnounce || !announced.contains(flagged.row->lotteryCode))
            return *flagged.pack;
    return {};
}
std::vector<Ptr<const Row>> LotteryModel::GetAllUnconfirmedFlagGachaData(const Packs& categoryStructs) {
    const auto& seen = Config::GetGameConfig().FlagGachaAnnouncedDatasForBadge.value();
    std::vector<Ptr<const Row>> rows;
    for (const FlaggedPack& flagged : FlaggedPacks(categoryStructs))
        if (!seen.contains(flagged.row->lotteryCode))
            rows.push_back(flagged.row);
    return rows;
}
void LotteryModel::UpdateConfirmedFlagGachaBadge(const Lotteries& lotteryInfoList) {
    auto& setting = Config::GetGameConfig().FlagGachaAnnouncedDatasForBadge;
    // Works on a copy and stores it once, so that the setting gets one new value however many
    // lotteries are listed.
    auto seen = setting.value();
    for (const LotteryInfo& info : lotteryInfoList)
        if (info.Data && info.Data->isFlagGacha)
            seen.insert(info.code);
    setting.SetValue(std::move(seen));
}

// ---- Others

bool LotteryModel::ShouldForceActivate(const Row& data, DateTime now) {
    // Both times must be set, as 0 counts as none. The bounds themselves are still inside.
    return data.forceActivateAt && data.forceExpiredAt && GameTime::UnixToLocalDate(data.forceActivateAt) <= now &&
           now <= GameTime::UnixToLocalDate(data.forceExpiredAt);
}

}  // namespace Norwend::Models
