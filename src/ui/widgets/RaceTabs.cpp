#include "RaceTabs.h"

#include <algorithm>

#include "Badges.h"
#include "ChosenTab.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"

COMPONENT(RaceTabs);

static std::size_t PlaceOf(std::uint32_t species) {
    const auto& all = RaceTabs::kSpecies;
    return static_cast<std::size_t>(std::find(all.begin(), all.end(), species) - all.begin());
}
SceneObject& RaceTabs::TabOf(std::uint32_t species) const {
    return toggles[PlaceOf(species)].GetObject();
}
void RaceTabs::Choose(std::uint32_t species) {
    if (const std::size_t place = PlaceOf(species); place < toggles.size()) {
        chosen_ = place;
        toggles[place].Set(true, false);
    }
}
void RaceTabs::ShowNews(const std::function<bool(std::uint32_t)>& hasNews) {
    for (std::size_t i = 0; i < toggles.size(); ++i) {
        const auto& tab = toggles[i].GetObject();
        if (auto* badge = tab.FindBelow<UIStringBadgeController>())
            badge->SetText(hasNews(kSpecies[i]) ? Norwend::Zoz::TextOf("DIC_CMN_NEW") : "");
        if (auto* point = tab.FindBelow<UINotificationBadgeController>())
            point->SetVisible(false);  // one mark says it all
    }
}
void RaceTabs::OnChangeRace() {
    if (const auto tab = ChosenTab<std::size_t>(toggles)) {
        chosen_ = *tab;
        onChange();
    }
}
