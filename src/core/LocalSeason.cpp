/*
 * Shows the decoration that fits the current season. Each variant switches its own object on or
 * off when it wakes, and the group looks at the result on its first frame, so it depends on the
 * variants having woken before.
 */
#include "LocalSeason.h"

#include "GameTime.h"
#include "engine/ComponentType.h"
#include "masterdata/LocalSeasonData.h"
#include "masterdata/lookups/Seasons.h"

COMPONENT(Norwend::LocalSeason);
COMPONENT(Norwend::LocalSeasonGroup);

namespace Norwend {

bool LocalSeason::InSeason(DateTime now) const {
    const auto season = Zoz::LocalSeasonTableHelper::GetSeasonData(now);
    return SeasonName.Get() == (season ? season->seasonName.View() : std::string_view(NoneSeasonName));
}

void LocalSeason::OnWake() {
    GetObject().SetActive(InSeason(Zoz::LocalTime::Now()));
}

// Needed when a season runs for which the layout has no variant: with only "Summer" and "None"
// below, a "Spring" hides both, and this brings "None" back.
void LocalSeasonGroup::OnFirstFrame() {
    std::vector<LocalSeason*> variants;
    for (LocalSeason& variant : LocalSeasonObjects)
        variants.push_back(&variant);
    if (variants.empty())
        variants = GetObject().FindAllBelow<LocalSeason>(true);
    if (std::any_of(variants.begin(), variants.end(), [](auto* variant) { return variant->GetObject().IsActive(); }))
        return;
    for (LocalSeason* variant : variants)
        if (variant->IsFallbackObject())
            variant->GetObject().SetActive(true);
}

}  // namespace Norwend
