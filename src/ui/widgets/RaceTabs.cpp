#include "RaceTabs.h"

#include "Badges.h"
#include "ChosenTab.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"

COMPONENT(RaceTabs);

void RaceTabs::Choose(std::uint32_t species) {
    for (std::size_t i = 0; i < toggles.size(); ++i)
        if (kSpecies[i] == species) {
            chosen_ = i;
            toggles[i].Set(true, false);
        }
}
void RaceTabs::ShowNews(const std::function<bool(std::uint32_t)>& hasNews) {
    for (std::size_t i = 0; i < toggles.size(); ++i)
        if (auto* badge = toggles[i].GetObject().FindBelow<UIStringBadgeController>())
            badge->SetText(hasNews(kSpecies[i]) ? Norwend::Zoz::TextOf("DIC_CMN_NEW") : "");
}
void RaceTabs::OnChangeRace() {
    if (const auto tab = ChosenTab<std::size_t>(toggles)) {
        chosen_ = *tab;
        onChange();
    }
}
