/*
 * Builds a row of toggles by cloning a template into a table, one for each data row, and can add a
 * fixed tab that stands for species 0. Setup keeps the owner's callbacks, removes the clones of
 * the previous call and makes new ones, and every tab goes through SetupTab. That hooks the
 * toggle's change to OnClickTab, which stores the species and passes it to the owner.
 */
#include "SpeciesSelector.h"

#include "UIIcon.h"
#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/IconData.h"
#include "masterdata/LibraryTabData.h"

COMPONENT(SpeciesSelector);

void SpeciesSelector::Setup(const Tabs& tabDataList, const OnSpecies& onSpeciesSelected, const OnSpecies& onRefresh,
                            std::uint32_t preSelectedSpecies) {
    // Stored before any tab is switched on, so that a change raised further down reaches the new
    // owner.
    onSpeciesSelected_ = onSpeciesSelected;
    onRefresh_ = onRefresh;
    // The member list is emptied first, so it holds no destroyed tab while the old ones go.
    for (const auto& tab : std::exchange(tabObjects_, {}))
        if (tab)
            tab->GetObject().DestroyNow();

    // Without the tab for all, species 0 has no tab of its own, so the first row is chosen
    // instead. With rows 3 and 5 and a preselection of 0, tab 3 is on and tab 5 off.
    bool selectsFirst = !showTabAll && preSelectedSpecies == 0;
    for (const auto& data : tabDataList) {
        auto& tab = *UIUtility::Instantiate(tabTable, tabTemplate);
        tab.GetObject().name = "Tab " + std::to_string(data->species);
        tab.GetObject().SetActive(true);
        if (auto* name = tab.GetObject().FindDescendant("Name"))
            name->Get<Label>().text = data->name.Str();
        SetupTab(tab, data->species, NorwendData::OrEmpty(data->icon),
                 std::exchange(selectsFirst, false) || data->species == preSelectedSpecies);
        tabObjects_.emplace_back(tab);
    }
    UIUtility::SetActive(tabAll, showTabAll);
    if (showTabAll) {
        NorwendData::IconData icon;
        icon.type = tabAllIconType;
        icon.code = tabAllIconCode;
        SetupTab(*tabAll, 0, icon, preSelectedSpecies == 0);
    }
    tabTable->repositionNow = true;
}

void SpeciesSelector::SetupTab(::Toggle& tab, std::uint32_t species, const NorwendData::IconData& icon,
                               bool isSelected) {
    constexpr int kOwnGroup = 593;  // where the layout gives none: only one tab is on
    if (tab.group == 0)
        tab.group = kOwnGroup;
    // The species is captured by value, since the loop in Setup has moved on when the change
    // arrives.
    tab.onChange.Set(this, [this, species] { OnClickTab(species); });
    if (auto* picture = tab.GetObject().FindBelow<UIIcon>(true))
        picture->Set(icon);
    tab.Set(isSelected);
}

void SpeciesSelector::OnClickTab(std::uint32_t species) {
    // A switch changes two toggles, and the one going off must not report its species.
    if (!::Toggle::current->IsOn())
        return;
    // Stored before the call, so that an owner who asks SelectedSpecies or Refresh from the
    // callback gets the new value.
    selectedSpecies_ = species;
    onSpeciesSelected_(species);
}
