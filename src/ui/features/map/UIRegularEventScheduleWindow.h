/*
 * Declares a window that Setup fills from one schedule, with a weekday text helper that needs no
 * window.
 */
#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Label;

namespace NorwendData {
// With its underlying type given, the enum is complete here and can be passed by value without
// including the table's header.
enum class Weekday : std::int32_t;
struct EventMapRegularScheduleData;
}  // namespace NorwendData

// Tells on which days an event is open.
class UIRegularEventScheduleWindow : public WindowBase {
public:
    void Setup(const NorwendData::EventMapRegularScheduleData& scheduleData);
    static std::string GetDayOfWeekText(NorwendData::Weekday day);

private:
    void OnClickClose() { Close(); }
    Bound<Label> scheduleDescriptionLabel{"scheduleDescriptionLabel"},
        schedulePeriodLabelLabel{"schedulePeriodLabelLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIRegularEventScheduleWindow::OnClickClose};
};
