#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/DateTime.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class UIRemainingTime;

namespace NorwendData {
struct EventMapRegularScheduleData;
}

// The way to an event that is open on some days of each week. On other days it tells which.
class UIRegularEventMap : public NorwendBehaviour {
public:
    using Schedule = NorwendData::EventMapRegularScheduleData;

    bool ExistRegularEventSchedule() const;
    void Setup(const Callback<std::uint32_t>& openRegularEventMap);
    static bool IsOpenToday(const Schedule& schedule);  // by the day in Japan, as tables mean it
    static DateTime GetCloseDateTime(DateTime nowDateTime,
                                     const Schedule& schedule);  // midnight; past when it is closed
    static void SetRemainingTime(UIRemainingTime& time, const Schedule& schedule);

private:
    void OnClickRegularEventMap() { onClickRegularEventMap_(eventCode); }
    void OpenScheduleWindow(std::uint32_t dummy);

    Setting<std::uint32_t> eventCode{"eventCode"};
    Bound<UIRemainingTime> remainingTime{"remainingTime"};
    Handler onClick_{"OnClickRegularEventMap", this, &UIRegularEventMap::OnClickRegularEventMap};
    Ptr<const Schedule> scheduleData_;
    Callback<std::uint32_t> onClickRegularEventMap_;
};
