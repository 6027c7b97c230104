/*
 * Fills two labels, one with the event's name and one with the first and last weekday on which it
 * is open, both through format texts from the dictionary.
 */
#include "UIRegularEventScheduleWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/EventMapRegularScheduleData.h"
#include "masterdata/TextOf.h"

using namespace Norwend::Zoz;

COMPONENT(UIRegularEventScheduleWindow);

std::string UIRegularEventScheduleWindow::GetDayOfWeekText(NorwendData::Weekday day) {
    // Indexed by the value of the day, so the order has to stay that of Weekday, with Sunday at 0.
    static constexpr const char* kKeys[] = {"DIC_CMN_SUNDAY",    "DIC_CMN_MONDAY",   "DIC_CMN_TUESDAY",
                                            "DIC_CMN_WEDNESDAY", "DIC_CMN_THURSDAY", "DIC_CMN_FRIDAY",
                                            "DIC_CMN_SATURDAY"};
    // A negative day turns into a huge unsigned number, so one comparison catches both ends: 3
    // gives Wednesday, while -1 and 7 give an empty text.
    const auto number = static_cast<std::size_t>(day);
    return number < std::size(kKeys) ? TextOf(kKeys[number]) : "";
}

void UIRegularEventScheduleWindow::Setup(const NorwendData::EventMapRegularScheduleData& scheduleData) {
    scheduleDescriptionLabel->text = FormatText(TextOf("DIC_REGULAR_EVENT_SCHEDULE_DESCRIPTION"), scheduleData.mapName);
    schedulePeriodLabelLabel->text =
        FormatText(TextOf("DIC_REGULAR_EVENT_SCHEDULE_PERIOD"), GetDayOfWeekText(scheduleData.startDay),
                   GetDayOfWeekText(scheduleData.endDay));
}
