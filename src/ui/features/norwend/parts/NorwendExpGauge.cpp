/*
 * Maps a total of experience to the share of its level and runs a bar between two totals, looking
 * the level's row up anew for each value so that the bar starts over at each new level.
 */
#include "NorwendExpGauge.h"

#include <algorithm>

#include "engine/Slider.h"
#include "engine/Time.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendLevelTableData.h"

using Level = NorwendData::NorwendLevelTableData;

Ptr<const Level> NorwendExpGauge::RowOf(std::uint32_t exp) {
    return Norwend::Zoz::DatabaseAsset::GetInstance().GetNorwendLevelData(exp);
}

// The last level has no next one, and is full.
float NorwendExpGauge::ShareOf(std::uint32_t exp) {
    const auto row = RowOf(exp);
    if (!row || exp >= row->nextExp || row->nextExp <= row->totalExp)
        return row ? 1.0f : 0.0f;
    // In a level from 100 to 300, 150 gives 50 / 200 = 0.25.
    return static_cast<float>(exp - row->totalExp) / static_cast<float>(row->nextExp - row->totalExp);
}

Routine NorwendExpGauge::Fill(Ref<ProgressBar> gauge, std::uint32_t from, std::uint32_t to, float speed) {
    const auto last = RowOf(to);
    for (std::uint32_t shown = from; gauge && shown < to;) {
        const auto row = RowOf(shown);
        if (!row || shown >= row->nextExp)
            break;
        // From level 3 to 5 the factor starts at 3: at speed 1, with 100 points in the level and a
        // frame of 0.02 s, that adds 6 points.
        const float levels = static_cast<float>(last->level - row->level + 1);
        const float step = speed * levels * static_cast<float>(row->nextExp - row->totalExp) * Time::Delta();
        // At least one point a frame, as a small step cut to 0 would leave the loop standing
        // still, and no more than is left.
        shown += std::min(to - shown, std::max(static_cast<std::uint32_t>(step), 1u));
        gauge->SetValue(ShareOf(shown), false);
        co_await NextFrame();
    }
    if (gauge)
        gauge->SetValue(ShareOf(to), false);
}
