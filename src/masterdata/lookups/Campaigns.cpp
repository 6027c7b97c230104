/*
 * Answers which campaigns run at a time and until when, turns their rates and remaining times into
 * display text, and looks up daily buffs and Quorve buffs. A campaign row holds no times itself:
 * its code links it to schedules, and one code may have several campaigns and several schedules.
 * Lookups by time therefore start from the schedules, while the end time starts from the campaigns
 * and gathers their schedules.
 */
#include "Campaigns.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/CampaignScheduleData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/DailyBuffData.h"
#include "masterdata/DailyBuffGroupData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/QuorveBuffData.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_norwendfacility_effect_type.h"

namespace Norwend::Zoz {

using namespace NorwendData;

// Both ActivateAt and ExpiredAt belong to the schedule, which lets one that begins exactly when
// another expires count as its continuation.
static bool Holds(const CampaignScheduleData& schedule, DateTime time) {
    return schedule.ActivateAt <= time && time <= schedule.ExpiredAt;
}

List<CampaignData> CampaignTableHelper::CampaignTable() {
    return Tables().PartialData->CampaignTable;
}
List<CampaignScheduleData> CampaignTableHelper::CampaignScheduleTable() {
    return Tables().PartialData->CampaignScheduleTable;
}
// No time is compared here, so past and future schedules are returned too. GetCampaignEndTime
// needs the future ones.
Rows<CampaignScheduleData> CampaignTableHelper::GetNowCampaignScheduleDataList(std::uint32_t code) {
    return AllRows(CampaignScheduleTable(), &Schedule::Code, code);
}
Rows<CampaignScheduleData> CampaignTableHelper::GetNowCampaignScheduleDataList(DateTime now) {
    return AllRows(CampaignScheduleTable(), [&](const Schedule& schedule) { return Holds(schedule, now); });
}
Rows<CampaignData> CampaignTableHelper::GetCampaignDataList(std::uint32_t code) {
    return AllRows(CampaignTable(), &Campaign::Code, code);
}
// The result follows the order of the schedules. A campaign appears once for each of its running
// schedules, so two that overlap give it twice.
Rows<CampaignData> CampaignTableHelper::GetNowCampaignDataList(DateTime now) {
    Rows<Campaign> running;
    for (const auto& schedule : GetNowCampaignScheduleDataList(now))
        for (const auto& campaign : GetCampaignDataList(schedule->Code))
            running.push_back(campaign);
    return running;
}
// Takes the first schedule with the code, whether or not it is running.
Ptr<const CampaignScheduleData> CampaignTableHelper::GetCampaignScheduleData(const Campaign& data) {
    return FirstRow(CampaignScheduleTable(), &Schedule::Code, data.Code);
}

std::optional<DateTime> CampaignTableHelper::GetCampaignEndTime(DateTime now, std::uint32_t rate, CampaignType type,
                                                                std::uint64_t value) {
    Rows<Schedule> schedules;
    // Campaigns with different codes but the same rate, type and value have the same effect, so
    // their schedules are treated as one series.
    for (const auto& campaign : AllRows(CampaignTable()))
        if (campaign->Rate == rate && campaign->Type == type && campaign->Value == value)
            for (const auto& schedule : GetNowCampaignScheduleDataList(campaign->Code))
                schedules.push_back(schedule);
    // The walk below goes forward once, so a schedule has to come after the one it continues.
    std::stable_sort(schedules.begin(), schedules.end(),
                     [](const auto& a, const auto& b) { return a->ActivateAt < b->ActivateAt; });
    // Stays empty until a schedule that holds now is met, so earlier ones that have expired start
    // no chain. With now at 5 and schedules 1 to 10, 10 to 20 and 25 to 30, the end moves to 10,
    // then to 20, and stays there because 20 lies before 25.
    std::optional<DateTime> end;
    for (const auto& schedule : schedules)
        if (Holds(*schedule, now) || (end && Holds(*schedule, *end)))
            end = schedule->ExpiredAt;
    return end;
}

std::string CampaignTableHelper::GetTimeLimitString(double seconds) {
    // The cast drops the fraction, so 0.9 seconds already counts as over.
    const auto left = static_cast<std::int64_t>(seconds);
    if (left < 1)
        return TextOf("DIC_CAMPAIGN_TIME_LIMIT_OVER");
    // Only the largest unit that fits is shown, rounded down: 90000 seconds give 1 day and 7199
    // seconds give 1 hour. The tests have to run from the largest unit to the smallest.
    if (left >= 86400)
        return FormatText(TextOf("DIC_COLOSSEUMMENU_DAYS"), left / 86400);
    if (left >= 3600)
        return FormatText(TextOf("DIC_COLOSSEUMMENU_HOURS"), left / 3600);
    return FormatText(TextOf("DIC_COLOSSEUMMENU_MINUTES"), left / 60);
}
std::string CampaignTableHelper::GetDiscountString(std::uint32_t rate) {
    // The subtraction is unsigned, so the rate has to be at most 100. A rate of 75 gives 25, which
    // goes to the text as the separate digits 2 and 5.
    const std::uint32_t discount = RateStandard - rate;
    return FormatText(TextOf("DIC_CAMPAIGN_DISCOUNT"), discount / 10, discount % 10);
}
std::string CampaignTableHelper::GetPointString(std::uint32_t rate) {
    // Whole multiples only: 200 gives 2, and so does 250.
    return FormatText(TextOf("DIC_CAMPAIGN_POINT"), rate / RateStandard);
}
CampaignType CampaignTableHelper::FacilityToCampaignType(std::int32_t facilityEffectType) {
    // Weapon training is the one facility effect with a campaign type; other values give None.
    return facilityEffectType == Network::mission_protocol::enum_norwendfacility_effect_type::weapon_training
               ? CampaignType::EquipmentLimitBreak
               : CampaignType::None;
}

List<DailyBuffData> DailyBuffTableHelper::DailyBuffTable() {
    return Tables().PartialData3->DailyBuffTable;
}
List<DailyBuffGroupData> DailyBuffTableHelper::DailyBuffGroupTable() {
    return Tables().PartialData3->DailyBuffGroupTable;
}
List<DailyPresentData> DailyBuffTableHelper::DailyPresentTable() {
    return Tables().PartialData3->DailyPresentTable;
}
// The table is searched by DateCharacter, which is compared with the base code of a character.
Ptr<const DailyBuffData> DailyBuffTableHelper::GetDailyBuffData(std::uint32_t characterBaseCode) {
    return FirstRow(DailyBuffTable(), &DailyBuffData::DateCharacter, characterBaseCode);
}
Ptr<const DailyBuffGroupData> DailyBuffTableHelper::GetDailyBuffGroup(std::uint32_t groupId) {
    return FirstRow(DailyBuffGroupTable(), &DailyBuffGroupData::BuffGroupID, groupId);
}

Ptr<const QuorveBuffData> QuorveBuffTableHelper::GetQuorveBuffData(std::uint32_t code) {
    return FirstRow(Tables().QuorveBuffTable, &QuorveBuffData::code, code);
}
Rows<QuorveBuffData> QuorveBuffTableHelper::GetQuorveBuffDataByStone(std::uint32_t stone) {
    // Each buff's stone is a threshold, and reaching a higher one keeps the lower ones. With
    // thresholds 10, 20 and 30, a value of 25 returns the first two.
    return AllRows(Tables().QuorveBuffTable, [&](const QuorveBuffData& buff) { return buff.stone <= stone; });
}

}  // namespace Norwend::Zoz
