#include "CharacterWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void CharacterWindow::ShowPart(int part, bool on) {
    if (static_cast<CharacterWindowPart>(part) == CharacterWindowPart::HideFilterButton)
        SetFilterButtonActive(on);
    else if (static_cast<CharacterWindowPart>(part) == CharacterWindowPart::HideSortButton)
        SetSortButtonActive(on);
    else
        TemporirityDisplay(on);
}
void CharacterWindow::SetFilterButtonActive(bool /*active*/) {
    NOT_BUILT("CharacterWindow::SetFilterButtonActive");
}
void CharacterWindow::SetSortButtonActive(bool /*active*/) {
    NOT_BUILT("CharacterWindow::SetSortButtonActive");
}
void CharacterWindow::ResetCellsByNameFilter() {
    NOT_BUILT("CharacterWindow::ResetCellsByNameFilter");
}
void CharacterWindow::ShowCharacterOutfitViewFromOutside(const Norwend::Models::CharacterInventoryInfo&,
                                                         std::optional<std::uint64_t>, int) {
    NOT_BUILT("CharacterWindow::ShowCharacterOutfitViewFromOutside");
}
void CharacterWindow::ToggleToLevelUpTab(bool) {
    NOT_BUILT("CharacterWindow::ToggleToLevelUpTab");
}
void CharacterWindow::ToggleToEquipmentInfoTab(bool) {
    NOT_BUILT("CharacterWindow::ToggleToEquipmentInfoTab");
}
void CharacterWindow::ToggleToCharacterEvolutionTab(bool) {
    NOT_BUILT("CharacterWindow::ToggleToCharacterEvolutionTab");
}
void CharacterWindow::ToggleToTeamFormation(bool, std::uint64_t) {
    NOT_BUILT("CharacterWindow::ToggleToTeamFormation");
}
void CharacterWindow::ShowRegulationTeamFormation(const Norwend::Models::BattleFormation&, std::uint64_t,
                                                  UIRegulationTeamFormation::EntoryStatus, std::uint32_t, std::uint32_t,
                                                  const std::string&) {
    NOT_BUILT("CharacterWindow::ShowRegulationTeamFormation");
}
void CharacterWindow::ShowWarDefenseFormation(const Norwend::Models::BattleFormation&, int) {
    NOT_BUILT("CharacterWindow::ShowWarDefenseFormation");
}
void CharacterWindow::ShowEnigmaFormation(bool) {
    NOT_BUILT("CharacterWindow::ShowEnigmaFormation");
}

COMPONENT(CharacterWindow);
