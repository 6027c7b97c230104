/*
 * Gives static access to the tables of offers, either as a whole or as rows chosen by code,
 * category or value. The inline functions return a reference into the loaded tables and copy
 * nothing, so the tables must be loaded before they are called. Date handling is split:
 * IsBetweenSeason judges a promotion, while CreateDateTime turns the number fields of a banner
 * into times for the caller to compare.
 */
#pragma once
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/Rows.h"

// Promotions, banners, subscriptions, the member portal's rewards, automatic search.

namespace Norwend::Zoz {

struct PromotionTableHelper {
    using Data = NorwendData::PromotionData;
    // The reference is good for as long as the loaded database is, so use it on the spot and don't
    // store it.
    static const auto& PromotionTable() { return Tables2().PromotionTable; }
    static const auto& PromotionConditionTable() { return Tables2().PromotionConditionTable; }
    static const auto& PromotionConditionGroupTable() { return Tables2().PromotionConditionGroupTable; }
    static Ptr<const Data> GetPromotionData(std::uint32_t code);
    // Takes the code of a condition group, not that of a promotion.
    static NorwendData::List<NorwendData::PromotionConditionData> GetPromotionConditionData(std::uint32_t groupCode);
    static bool IsBetweenSeason(const Data& data, DateTime scheduleJST);  // without dates always
    static Rows<Data> GetPromotionEventScenes();
    static Rows<Data> GetPromotionDramas();
    static Rows<Data> GetPromotionVideos();
    static Rows<Data> GetPromotionImages();
};

struct InfoBannerTableHelper {
    using Data = NorwendData::EventBannerTableData;
    static NorwendData::List<Data> InfoBannerTableDataList();
    // False, and both unchanged, when the row has a date that doesn't exist.
    static bool CreateDateTime(const Data& data, DateTime& startTime, DateTime& endTime);
    // Gives each id once, in ascending order.
    static std::vector<std::uint32_t> GroupIdList();
};

struct SubscriptionTableHelper {
    static const auto& SubscriptionBoostTable() { return Tables2().subscriptionBoostTable; }
    static const auto& SubscriptionDistributeTable() { return Tables2().subscriptionDistributeTable; }
    static NorwendData::Map<std::uint64_t, Ptr<const NorwendData::SubscriptionData>> SubscriptionTable();
    static Ptr<const NorwendData::SubscriptionData> GetSubscriptionData(std::uint64_t code);
    // Boosts and distributions go by the same subscription code but lie in separate tables, so
    // each needs its own call.
    static NorwendData::List<NorwendData::SubscriptionBoostData> GetSubscriptionBoostsData(std::uint64_t code);
    static NorwendData::List<NorwendData::SubscriptionDistributeData> GetSubscriptionDistributesData(
        std::uint64_t code);
};

struct TNMRewardTableHelper {
    // GetRewardsData searches this table in its second step, by the reward code and not by the
    // code it was given.
    static const auto& EventAchievementRewards() { return Tables().PartialData3->EARewardTable; }
    static NorwendData::Map<std::uint64_t, Ptr<const NorwendData::TNMRewardData>> Table();
    static Rows<NorwendData::EARewardData> GetRewardsData(std::uint64_t code);
};

struct AutoSearchTableHelper {
    static Ptr<const NorwendData::AutoSearchAreaData> GetAutoSearchArea(std::uint32_t code);  // or the default one
    // Null when no band holds the value; unlike the area above, it has no default.
    static Ptr<const NorwendData::AutoSearchRewardData> GetAutoSearchReward(std::uint32_t bp);
    static NorwendData::List<NorwendData::AutoSearchLotteryData> GetAutoSearchLotteryList(std::uint32_t code);
};

}  // namespace Norwend::Zoz
