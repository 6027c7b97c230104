#include "EventEndLabel.h"

#include <cmath>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"

using Norwend::Zoz::TextOf;

COMPONENT(EventEndLabel);

void EventEndLabel::Set(DateTime endTime) {
    endTime_ = Norwend::UnixTime::ConvertJapanTime(endTime);
    timer_ = 0;
    isRunning_ = !Norwend::Zoz::IsEndless(endTime);
    if (!isRunning_)
        GetObject().Get<Label>().text = "";
}

void EventEndLabel::OnFrame() {
    constexpr float kUpdateSeconds = 3;
    timer_ -= Time::Delta();
    if (!isRunning_ || timer_ > 0)
        return;
    timer_ = kUpdateSeconds;
    const double left = endTime_.SecondsSince(Norwend::GameTime::DateTimeNowUtc());
    GetObject().Get<Label>().text = TextOfRest(left);
    isRunning_ = left > 0;
    if (!isRunning_)
        OnEnd();
}

std::string EventEndLabel::TextOfRest(double seconds) {
    constexpr double kMinute = 60, kHour = 3600, kDay = 86400;
    if (seconds <= 0)
        return TextOf("DIC_NORWEND_EVENT_WARP_TIME_END");
    if (seconds <= kMinute)
        return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_SECOND"), seconds);
    if (seconds <= kHour)
        return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_MINUTE"), std::floor(seconds / kMinute) + 1);
    if (seconds <= kDay)
        return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_HOUR"), std::floor(seconds / kHour) + 1);
    return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_DAY"), static_cast<int>(seconds / kDay));
}
