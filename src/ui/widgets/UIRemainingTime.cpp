/*
 * Turns the time left until a point of the server's clock into texts. Begin gives that point to
 * remainingTimeCtrl, with Refresh as its OnUpdate. Refresh then splits the seconds it gets into a
 * Rest for ShowRest, or calls ShowEnd when they are below zero. Each kind of label fills in these
 * two in its own way and leaves its end action to CallOnce. The functions at the end make such
 * texts from a plain number of seconds and keep no state.
 */
#include "UIRemainingTime.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"

using Norwend::Zoz::TextOf;

static constexpr int kDay = 86'400, kManyDays = 2;  // of which hours no longer matter

COMPONENT(UIRemainingTime);
COMPONENT(UIEvolutionRemainingTime);
COMPONENT(UIRouletteRemainingTime);

// 90,061 seconds have a TotalDays of 1 and a TotalHours of 25, while Hours, Minutes and Seconds
// are 1 each.
CountdownLabel::Rest::Rest(double seconds) {
    constexpr double kMost = std::numeric_limits<int>::max();  // what servers send may be any time
    // Limited before the cast, since a double too large for an int has no defined result there.
    Total = static_cast<int>(std::min(seconds, kMost));
    TotalDays = Total / kDay;
    TotalHours = Total / 3600;
    Hours = TotalHours % 24;
    Minutes = Total / 60 % 60;
    Seconds = Total % 60;
}

void CountdownLabel::Begin(std::uint64_t completeTime, std::uint64_t totalSeconds) {
    InProgress = false;
    // In place before Set, so that even an update from within it would reach Refresh.
    remainingTimeCtrl.OnUpdate = {this, &CountdownLabel::Refresh};
    remainingTimeCtrl.Set(completeTime, totalSeconds);
}

void CountdownLabel::Refresh(double seconds) {
    // Exactly 0 still counts as time left and is shown as such.
    InProgress = seconds >= 0;
    InProgress ? ShowRest(Rest(seconds)) : ShowEnd();
}

// ---- What ends

void UIRemainingTime::Set(std::uint64_t completeTime, FormatType format) {
    // Format and end text must be there before Begin, as ShowRest and ShowEnd read them.
    formatType = format;
    completeText = format == FormatType::RegularEventMap ? TextOf("DIC_REGULAR_EVENT_TIME_FORMAT_COMPLETE")
                                                         : FormatText(TextOf("DIC_CMN_TIME_FORMAT"), "--", "--");
    Begin(completeTime, 0);
}

void UIRemainingTime::ShowEnd() {
    UIUtility::SetLabelText(TimeLabel, completeText);
    CallOnce(OnExpired);
}

void UIRemainingTime::ShowRest(const Rest& rest) {
    std::string text;
    switch (formatType) {
        case FormatType::Common:
            // 172,800 seconds are the first to be shown as days; one less still gives 47 hours, 59
            // minutes and 59 seconds.
            text = rest.TotalDays >= kManyDays ? FormatText(TextOf("DIC_CMN_TIME_FORMAT_DAYS"), rest.TotalDays)
                                               : CommonTimeText(static_cast<std::uint64_t>(rest.Total));
            break;
        case FormatType::PerPlayerEventEndTime:
            // The largest unit that isn't zero picks the key: 7,500 seconds are 2 hours and 5
            // minutes, 59 seconds are 0 minutes.
            if (rest.TotalDays > 0)
                text =
                    FormatText(TextOf("DIC_REMAINING_EVENT_TIME_DHM_FORMAT"), rest.TotalDays, rest.Hours, rest.Minutes);
            else if (rest.Hours > 0)
                text = FormatText(TextOf("DIC_REMAINING_EVENT_TIME_HM_FORMAT"), rest.Hours, rest.Minutes);
            else
                text = FormatText(TextOf("DIC_REMAINING_EVENT_END_TIME_M_FORMAT"), rest.Minutes);
            break;
        case FormatType::WeeklyMissionLimitTime:
            text = rest.TotalDays > 0
                       ? FormatText(TextOf("DIC_CMN_TIME_REMAIN_FORMAT_DAYS"), rest.TotalDays)
                       : FormatText(TextOf("DIC_CMN_TIME_REMAIN_FORMAT_HOURS_MINUTUS"), rest.Hours, rest.Minutes);
            break;
        case FormatType::RegularEventMap:
            // Just the largest unit, cut and not rounded: 47 hours are 1 day.
            if (rest.TotalDays > 0)
                text = FormatText(TextOf("DIC_REGULAR_EVENT_TIME_FORMAT_REMAINING_DAY"), rest.TotalDays);
            else if (rest.Hours > 0)
                text = FormatText(TextOf("DIC_REGULAR_EVENT_TIME_FORMAT_REMAINING_HOUR"), rest.Hours);
            else
                text = FormatText(TextOf("DIC_REGULAR_EVENT_TIME_FORMAT_REMAINING_MINUTE"), rest.Minutes);
            break;
    }
    UIUtility::SetLabelText(TimeLabel, text);
}

void UIRemainingTimeExtend::SafeSet(OrNull<UIRemainingTime> time, std::uint64_t completeTime,
                                    UIRemainingTime::FormatType format) {
    // Null is allowed and does nothing.
    if (time)
        time->Set(completeTime, format);
}

// ---- What is being built

void UIEvolutionRemainingTime::ShowEnd() {
    // OnWake comes here too, so until Set is called the label reads as complete and the bar is
    // full.
    UIUtility::SetLabelText(evolutionTimeLabel, TextOf("DIC_EVOLUTION_COMPLETE"));
    UIUtility::SetProgressBarValue(evolutionTimeBar, 1);
    CallOnce(evolutionComplete);
}

void UIEvolutionRemainingTime::ShowRest(const Rest& rest) {
    std::string text;
    // TotalHours and not Hours, because these texts have no place for days: 30 hours stay 30.
    if (rest.TotalHours > 0)
        text = FormatText(TextOf("DIC_EVOLUTION_REMAINING_TIME_FORMAT1"), rest.TotalHours, rest.Minutes, rest.Seconds);
    else if (rest.Minutes > 0)
        text = FormatText(TextOf("DIC_EVOLUTION_REMAINING_TIME_FORMAT2"), rest.Minutes, rest.Seconds);
    else
        text = FormatText(TextOf("DIC_EVOLUTION_REMAINING_TIME_FORMAT3"), rest.Seconds);
    UIUtility::SetLabelText(evolutionTimeLabel, text);
    const auto total = static_cast<float>(remainingTimeCtrl.TotalSeconds);
    const auto left = static_cast<float>(remainingTimeCtrl.GetRemainingTime());
    // With 50 of 200 seconds left the bar stands at 0.75. A total of 0 can't be divided by and
    // gives a full bar.
    UIUtility::SetProgressBarValue(evolutionTimeBar, total > 0 ? 1 - left / total : 1);
}

// ---- What can be played again

void UIRouletteRemainingTime::ShowEnd() {
    timeLabel->text = "";
    CallOnce(complete);
}

void UIRouletteRemainingTime::ShowRest(const Rest& rest) {
    timeLabel->text =
        FormatText(TextOf("DIC_EVOLUTION_REMAINING_TIME_FORMAT1"), rest.TotalHours, rest.Minutes, rest.Seconds);
}

// ---- The same as a text

std::string RemainingTimeText(const std::string& key, std::uint64_t seconds) {
    // 90,000 seconds give 1 and 1 by DH, 3,725 give 1 and 2 by HM, and 125 give 2 and 5 by MS.
    const std::uint64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    return days    ? FormatText(TextOf(key + "DH"), days, hours % 24)
           : hours ? FormatText(TextOf(key + "HM"), hours, minutes % 60)
                   : FormatText(TextOf(key + "MS"), minutes, seconds % 60);
}
std::string HoursMinutesSeconds(const std::string& key, std::uint64_t seconds) {
    return FormatText(TextOf(key), seconds / 3600, seconds / 60 % 60, seconds % 60);
}
std::string TimeLeftText(const std::string& key, std::uint64_t seconds) {
    const std::uint64_t days = seconds / kDay;
    // From two days on the caller's key isn't used.
    return days < kManyDays ? HoursMinutesSeconds(key, seconds)
                            : FormatText(TextOf("DIC_CMN_TIME_REMAIN_FORMAT_DAYS"), days);
}
std::string CommonTimeText(std::uint64_t seconds) {
    return seconds < 3600 ? FormatText(TextOf("DIC_CMN_TIME_FORMAT"), seconds / 60, seconds % 60)
                          : HoursMinutesSeconds("DIC_CMN_TIME_HMS_FORMAT", seconds);
}
std::string PhaseTimeText(std::uint64_t seconds) {
    return seconds >= 3600 ? HoursMinutesSeconds("DIC_WAR_MENU_REMAINING_TIME_FORMAT_H", seconds)
           : seconds >= 60 ? FormatText(TextOf("DIC_WAR_MENU_REMAINING_TIME_FORMAT_M"), seconds / 60, seconds % 60)
                           : std::to_string(seconds);
}
std::string ClockText(std::uint64_t seconds) {
    const std::uint64_t hours = seconds / 3600;
    // Minutes keep two digits without hours too: 63 seconds are 01:03.
    return (hours ? std::to_string(hours) + ":" : "") + FormatText("{0:d2}:{1:d2}", seconds / 60 % 60, seconds % 60);
}
