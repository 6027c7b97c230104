/*
 * Writes a countdown with the hours folded into the minutes, so 1 hour, 5 minutes and 7 seconds
 * give 65 and 7, and calls OnExpired at its end.
 */
#include "UIMinutesLeft.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"

COMPONENT(UIMinutesLeft);

using Norwend::Zoz::TextOf;

void UIMinutesLeft::ShowRest(const Rest& rest) {
    timeLabel->text = FormatText(TextOf("DIC_CMN_TIME_FORMAT"), rest.TotalHours * 60 + rest.Minutes, rest.Seconds);
}
void UIMinutesLeft::ShowEnd() {
    timeLabel->text = FormatText(TextOf("DIC_CMN_TIME_FORMAT"), 0, 0);
    CallOnce(OnExpired);
}
