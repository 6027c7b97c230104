/*
 * Formats the times, points, places and periods that raid windows show, and sets a boss's icon.
 * The functions keep no state: TimeLeft builds on SecondsUntil, and the rest read the master
 * tables or format what they are given.
 */
#include "RaidTexts.h"

#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/TextFormat.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/RaidEventScheduleData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Maps.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIRemainingTime.h"

using namespace Norwend::Zoz;

std::uint64_t RaidTexts::SecondsUntil(std::uint64_t time) {
    // Compared before subtracting, as the unsigned difference would wrap for a past time. Part
    // seconds are dropped: 1500 ms left gives 1, and 999 ms already gives 0.
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    return now < time ? (time - now) / 1000 : 0;
}
std::string RaidTexts::TimeLeft(std::uint64_t time, const char* key) {
    return HoursMinutesSeconds(key, SecondsUntil(time));
}
std::string RaidTexts::Points(std::uint64_t points) {
    return AmountText(points);
}
std::string RaidTexts::Place(std::uint32_t order, const char* keyOfNone) {
    // Order 0 means no place, and the caller's key supplies the words for it.
    return order ? FormatText(TextOf("DIC_RAID_HISTORY_RANKING_NOMBER"), order) : TextOf(keyOfNone);
}
std::string RaidTexts::Period(const NorwendData::RaidEventScheduleData& boss) {
    // An endless event has no end date worth printing, so it is caught before the conversion.
    if (IsEndless(boss.endTime))
        return TextOf("DIC_GPS_LISTCELL_TIME_INFINITY");
    const DateTime start = ToLocalTime(boss.startTime), end = ToLocalTime(boss.endTime);
    return FormatText(TextOf("DIC_RAID_WEEKLY_AGGREGATE_TIME"), start.Month(), start.Day(), end.Month(), end.Day(),
                      end.Hour(), end.Minute());
}
void RaidTexts::ShowFace(UIIcon& icon, std::uint64_t fieldNpcCode) {
    const auto boss = FieldNpcTableHelper::GetFieldNpcData(fieldNpcCode);
    icon.Set(boss && boss->personData ? boss->personData->icon : nullptr);
}
