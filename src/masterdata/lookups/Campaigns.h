/*
 * Declares the lookups for campaigns, daily buffs and Quorve buffs, along with the arithmetic that
 * applies a campaign's rate to a value. The functions keep no state, and the current time is
 * passed in by the caller, so several questions about one moment should use the same value.
 */
#pragma once
#include "masterdata/CampaignData.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

// Campaigns change what an action costs or gives by a rate in percent, while one of their schedules runs.
struct CampaignTableHelper {
    using Campaign = NorwendData::CampaignData;
    using Schedule = NorwendData::CampaignScheduleData;
    // The rate that leaves a value unchanged; a lower one reduces it and a higher one raises it.
    static constexpr std::uint32_t RateStandard = 100;

    static NorwendData::List<Campaign> CampaignTable();
    static NorwendData::List<Schedule> CampaignScheduleTable();
    static Rows<Schedule> GetNowCampaignScheduleDataList(std::uint32_t code);  // at any time
    // Shares its name with the overload above, so the argument's type decides between filtering by
    // time and by code.
    static Rows<Schedule> GetNowCampaignScheduleDataList(DateTime now);
    static Rows<Campaign> GetCampaignDataList(std::uint32_t code);
    // Use this for what applies now, as GetCampaignDataList ignores schedules.
    static Rows<Campaign> GetNowCampaignDataList(DateTime now);
    static Ptr<const Schedule> GetCampaignScheduleData(const Campaign& data);
    // Follows schedules that continue the running one.
    static std::optional<DateTime> GetCampaignEndTime(DateTime now, std::uint32_t rate, NorwendData::CampaignType type,
                                                      std::uint64_t value);
    // The campaign's code isn't passed on, so the answer can come from another campaign with the
    // same effect.
    static std::optional<DateTime> GetCampaignEndTime(DateTime now, const Campaign& data) {
        return GetCampaignEndTime(now, data.Rate, data.Type, data.Value);
    }

    // Multiplies before it divides, since in integers 50 / 100 would already be 0. A value of 15
    // at rate 50 becomes 750 / 100, which is 7. The product has to fit the type used.
    template <class T>
    static T GetRateAppliedValue(T baseValue, std::uint32_t rate) {
        return static_cast<T>(baseValue * static_cast<T>(rate) / static_cast<T>(RateStandard));
    }

    static std::string GetTimeLimitString(double seconds);
    // Meant for rates up to 100, and GetPointString for multiples of it.
    static std::string GetDiscountString(std::uint32_t rate);
    static std::string GetPointString(std::uint32_t rate);
    static NorwendData::CampaignType FacilityToCampaignType(std::int32_t facilityEffectType);
};

struct DailyBuffTableHelper {
    static NorwendData::List<NorwendData::DailyBuffData> DailyBuffTable();
    static NorwendData::List<NorwendData::DailyBuffGroupData> DailyBuffGroupTable();
    static NorwendData::List<NorwendData::DailyPresentData> DailyPresentTable();
    static Ptr<const NorwendData::DailyBuffData> GetDailyBuffData(std::uint32_t characterBaseCode);
    static Ptr<const NorwendData::DailyBuffGroupData> GetDailyBuffGroup(std::uint32_t groupId);
    // True when the character has a row; the row's contents aren't looked at.
    static bool HaveDailyBuff(std::uint32_t characterBaseCode) {
        return static_cast<bool>(GetDailyBuffData(characterBaseCode));
    }
};

// One lookup wants an exact code, the other takes an amount and returns the buffs it reaches.
struct QuorveBuffTableHelper {
    static Ptr<const NorwendData::QuorveBuffData> GetQuorveBuffData(std::uint32_t code);
    static Rows<NorwendData::QuorveBuffData> GetQuorveBuffDataByStone(std::uint32_t stone);
};

}  // namespace Norwend::Zoz
