/*
 * Reads the tables for promotions, banners, subscriptions, rewards and automatic search, and adds
 * the rules they need: date checks, removal of duplicates, a default area and value bands. The
 * promotion getters by category share PromotionsOf, and banner dates must pass Exists before At
 * builds them. TNM rewards take two steps, from the code to a reward code and from there to the
 * reward rows. No state is kept between calls.
 */
#include "Offers.h"

#include <chrono>
#include <set>

#include "masterdata/AutoSearchRewardData.h"
#include "masterdata/EARewardData.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PROMOTION_CATEGORY.h"
#include "masterdata/PromotionConditionGroupData.h"
#include "masterdata/PromotionData.h"
#include "masterdata/TNMRewardData.h"

namespace Norwend::Zoz {

using namespace NorwendData;

Ptr<const PromotionData> PromotionTableHelper::GetPromotionData(std::uint32_t code) {
    return FirstRow(Tables2().PromotionTable, &Data::code, code);
}
List<PromotionConditionData> PromotionTableHelper::GetPromotionConditionData(std::uint32_t groupCode) {
    // An unknown group gives an empty list, since a blank group stands in for the missing one.
    return OrEmpty(Tables2().PromotionConditionGroupTable.Find(groupCode)).conditionDataList;
}
bool PromotionTableHelper::IsBetweenSeason(const Data& data, DateTime scheduleJST) {
    // Both dates at zero ticks mean no season, and any time passes. Otherwise both ends count:
    // from 100 to 200 ticks, 100 and 200 are inside and 201 is not. Times are compared as they
    // stand, so scheduleJST must be on the same clock as the dates of the row.
    return (!data.beginAt.ticks && !data.endAt.ticks) || (data.beginAt <= scheduleJST && scheduleJST <= data.endAt);
}
// The getters below differ in the category alone. Dates play no part here, so callers who want
// current promotions also need IsBetweenSeason.
static Rows<PromotionData> PromotionsOf(PROMOTION_CATEGORY category) {
    return AllRows(Tables2().PromotionTable, &PromotionData::category, category);
}
Rows<PromotionData> PromotionTableHelper::GetPromotionEventScenes() {
    return PromotionsOf(PROMOTION_CATEGORY::EVENT_SCENE);
}
Rows<PromotionData> PromotionTableHelper::GetPromotionDramas() {
    return PromotionsOf(PROMOTION_CATEGORY::DRAMA);
}
Rows<PromotionData> PromotionTableHelper::GetPromotionVideos() {
    return PromotionsOf(PROMOTION_CATEGORY::MOVIE);
}
Rows<PromotionData> PromotionTableHelper::GetPromotionImages() {
    return PromotionsOf(PROMOTION_CATEGORY::IMAGE);
}

List<EventBannerTableData> InfoBannerTableHelper::InfoBannerTableDataList() {
    return Tables().EventBannerTable;
}
static bool Exists(std::uint32_t year, std::uint32_t month, std::uint32_t day, std::uint32_t hour,
                   std::uint32_t minute) {
    // The year is bounded before it is cast, because && stops at the first failure. ok() knows the
    // length of months and leap years: 29 February passes for 2024 and fails for 2023. Hour 24 and
    // minute 60 fail too.
    return year >= 1 && year <= 9999 && hour < 24 && minute < 60 &&
           (std::chrono::year(static_cast<int>(year)) / std::chrono::month(month) / std::chrono::day(day)).ok();
}
// Doesn't test its numbers, so call it after Exists has accepted them.
static DateTime At(std::uint32_t year, std::uint32_t month, std::uint32_t day, std::uint32_t hour,
                   std::uint32_t minute) {
    return DateTime::Of(static_cast<int>(year), static_cast<int>(month), static_cast<int>(day), static_cast<int>(hour),
                        static_cast<int>(minute));
}
bool InfoBannerTableHelper::CreateDateTime(const Data& data, DateTime& startTime, DateTime& endTime) {
    // Both dates are tested before either output is written, which keeps the outputs unchanged on
    // failure.
    if (!Exists(data.startYear, data.startMonth, data.startDay, data.startHour, data.startMinite) ||
        !Exists(data.endYear, data.endMonth, data.endDay, data.endHour, data.endMinite))
        return false;
    startTime = At(data.startYear, data.startMonth, data.startDay, data.startHour, data.startMinite);
    endTime = At(data.endYear, data.endMonth, data.endDay, data.endHour, data.endMinite);
    return true;
}
std::vector<std::uint32_t> InfoBannerTableHelper::GroupIdList() {
    // The set drops duplicates and sorts: banners in groups 3, 1 and 3 give 1 and 3, whatever
    // their order in the table.
    std::set<std::uint32_t> groups;
    for (const Data& banner : InfoBannerTableDataList())
        groups.insert(banner.groupId);
    return {groups.begin(), groups.end()};
}

Map<std::uint64_t, Ptr<const SubscriptionData>> SubscriptionTableHelper::SubscriptionTable() {
    return Tables2().subscriptionTable;
}
Ptr<const SubscriptionData> SubscriptionTableHelper::GetSubscriptionData(std::uint64_t code) {
    return SubscriptionTable().Find(code);
}
List<SubscriptionBoostData> SubscriptionTableHelper::GetSubscriptionBoostsData(std::uint64_t code) {
    return Tables2().subscriptionBoostTable.Find(code);
}
List<SubscriptionDistributeData> SubscriptionTableHelper::GetSubscriptionDistributesData(std::uint64_t code) {
    return Tables2().subscriptionDistributeTable.Find(code);
}

Map<std::uint64_t, Ptr<const TNMRewardData>> TNMRewardTableHelper::Table() {
    return Tables2().TNMRewardTable;
}
Rows<EARewardData> TNMRewardTableHelper::GetRewardsData(std::uint64_t code) {
    const auto reward = Table().Find(code);
    // The row has to be tested before its rewardCode is read; an unknown code gives no rows.
    return reward ? AllRows(Tables().PartialData3->EARewardTable, &EARewardData::code, reward->rewardCode)
                  : Rows<EARewardData>();
}

Ptr<const AutoSearchAreaData> AutoSearchTableHelper::GetAutoSearchArea(std::uint32_t code) {
    const auto& areas = Tables().PartialData->AutoSearchAreaTable;
    const auto area = areas.Find(code);
    // The default is looked up in the same table, so the result is still null if that area isn't
    // there either.
    return area ? area : areas.Find(GameSettingsHelper::AutoSearchDefaultAreaCode());
}
Ptr<const AutoSearchRewardData> AutoSearchTableHelper::GetAutoSearchReward(std::uint32_t bp) {
    // Both bounds belong to the band: with 0 to 99 and 100 to 199, 99 takes the first and 100 the
    // second. Where bands overlap the first wins, and a value outside them gives null.
    return FirstRow(Tables().PartialData->AutoSearchRewardTable,
                    [&](const AutoSearchRewardData& band) { return band.lowerBP <= bp && bp <= band.upperBP; });
}
List<AutoSearchLotteryData> AutoSearchTableHelper::GetAutoSearchLotteryList(std::uint32_t code) {
    return Tables().PartialData->AutoSearchLotteryTable.Find(code);
}

}  // namespace Norwend::Zoz
