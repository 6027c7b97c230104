/*
 * Decides what a tap on a weekly event does and shows the time until it closes. Setup looks up the
 * schedule by eventCode and stores one of two callbacks: the caller's on an open day, otherwise
 * the one that opens the schedule window. The static helpers work out days and closing times from
 * any schedule, so other widgets can use them too.
 */
#include "UIRegularEventMap.h"

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "masterdata/EventMapRegularScheduleData.h"
#include "masterdata/TableTime.h"
#include "masterdata/lookups/Events.h"
#include "ui/features/map/UIRegularEventScheduleWindow.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::GameTime;
using NorwendData::Weekday;

COMPONENT(UIRegularEventMap);

bool UIRegularEventMap::ExistRegularEventSchedule() const {
    return EventMapTableHelper::IsRegularEventMap(eventCode);
}

bool UIRegularEventMap::IsOpenToday(const Schedule& schedule) {
    return schedule.IsOpenableDay(Weekday(TableTimeNow().DayOfWeek()));
}
DateTime UIRegularEventMap::GetCloseDateTime(DateTime nowDateTime, const Schedule& schedule) {
    // The time of day is dropped before the days are added: Wednesday 15:00 with 2 remaining days
    // gives Friday 0:00.
    return nowDateTime.Date().AddDays(schedule.GetRemainingDays(Weekday(nowDateTime.DayOfWeek())));
}
void UIRegularEventMap::SetRemainingTime(UIRemainingTime& time, const Schedule& schedule) {
    const DateTime end = ToLocalTime(GetCloseDateTime(TableTimeNow(), schedule));
    // Widened to 64 bits before the multiplication, as the thousandfold of a present Unix time
    // doesn't fit in 32.
    time.Set(std::uint64_t{GameTime::DateToUnix(end)} * 1000, UIRemainingTime::FormatType::RegularEventMap);
}

void UIRegularEventMap::Setup(const Callback<std::uint32_t>& openRegularEventMap) {
    scheduleData_ = EventMapTableHelper::EventMapRegularScheduleTable().Find(eventCode);
    if (!scheduleData_)
        return;
    // Chosen once per Setup, so a change of day takes effect at the next one.
    onClickRegularEventMap_ = IsOpenToday(*scheduleData_)
                                  ? openRegularEventMap
                                  : Callback<std::uint32_t>(this, &UIRegularEventMap::OpenScheduleWindow);
    SetRemainingTime(*remainingTime, *scheduleData_);
}

void UIRegularEventMap::OpenScheduleWindow(std::uint32_t) {
    WindowManager::CreateAndOpen<UIRegularEventScheduleWindow>(
        {this, [this](UIRegularEventScheduleWindow& window) { window.Setup(*scheduleData_); }});
}
