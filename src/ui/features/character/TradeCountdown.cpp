/*
 * Counts down to a moment given in seconds and writes the remaining hours, minutes and seconds
 * into a label.
 */
#include "TradeCountdown.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"

COMPONENT(TradeCountdown);

void TradeCountdown::Set(std::uint64_t endSeconds) {
    // Begin gets milliseconds: 90 becomes 90000.
    Begin(endSeconds * 1000, 0);
}
void TradeCountdown::ShowRest(const Rest& rest) {
    timeLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_CMN_TIME_REMAIN_FORMAT_HOURS"),
                                 hidesDays ? rest.Hours : rest.TotalHours, rest.Minutes, rest.Seconds);
}
