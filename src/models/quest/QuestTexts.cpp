/*
 * Turns fields of a quest's table row into player-facing text: a number, the days left, or a text
 * with its commands resolved for that quest.
 */
#include "QuestTexts.h"

#include "engine/AmountText.h"
#include "engine/TextFormat.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"

namespace Norwend::Zoz {

std::string QuestTexts::Difficulty(const Data& data) {
    const std::uint32_t power = QuestTableHelper::GetDifficulty(data);
    // Zero means that no power is set, so a placeholder stands in for the number.
    return power ? AmountText(power) : TextOf("DIC_CMN_EMPTY_NUM");
}

std::string QuestTexts::TimeLeft(const Data& data) {
    // The date is packed into decimal digits: 20240131235900 splits into 20240131 and 235900,
    // which gives 2024-1-31 23:59:0.
    const std::uint64_t date = data.expiration / 1'000'000, time = data.expiration % 1'000'000;
    const auto end = DateTime::Parse(FormatText("{0}-{1}-{2} {3}:{4}:{5}", date / 10000, date / 100 % 100, date % 100,
                                                time / 10000, time / 100 % 100, time % 100));
    const DateTime now = TableTimeNow();
    if (!end || now > *end)
        return "";
    // Whole days, rounded down: 47 hours give 1, and anything under 24 hours gives 0 and takes the
    // other text.
    const std::int64_t days = (end->ticks - now.ticks) / DateTime::kTicksPerDay;
    return days ? FormatText(TextOf("DIC_CMN_TIME_REMAIN_FORMAT_DAYS"), days)
                : FormatText(TextOf("DIC_CMN_TIME_UNTIL_MAINTENANCE"), 0);
}

std::string QuestTexts::AnalysisText(const Data& data, std::string_view text) {
    const TextAnalysis::OptionalArgs quest{data.code, false};
    return UITextAnalysis::Analysis(text, &quest);
}

}  // namespace Norwend::Zoz
