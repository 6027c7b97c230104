#pragma once
#include "ui/features/formation/UIRegulationTeamFormation.h"
#include "ui/windows/PlainWindow.h"
#include "ui/windows/ScreenHold.h"

namespace Norwend::Models {
class BattleFormation;
class CharacterInventoryInfo;
}  // namespace Norwend::Models

// The player's characters.
class CharacterWindow : public PlainWindow, public WindowWithParts {
public:
    void ShowPart(int part, bool on) override;
    void SetFilterButtonActive(bool active);
    void SetSortButtonActive(bool active);
    void ResetCellsByNameFilter();  // nobody is looked for by name any more
    // Dresses a character, after some frames; the costume is one that the player may look at first.
    void ShowCharacterOutfitViewFromOutside(const Norwend::Models::CharacterInventoryInfo& character,
                                            std::optional<std::uint64_t> selectPremiumCostumeItemCode, int delayFrame);
    // Its tabs; from the field, closing one closes the window.
    void ToggleToLevelUpTab(bool isCalledFromFieldScene);
    void ToggleToEquipmentInfoTab(bool isCalledFromFieldScene);
    void ToggleToCharacterEvolutionTab(bool isCalledFromFieldScene);
    void ToggleToTeamFormation(bool isCalledFromFieldScene, std::uint64_t regulationId);
    void ShowRegulationTeamFormation(const Norwend::Models::BattleFormation& formationData, std::uint64_t regulationId,
                                     UIRegulationTeamFormation::EntoryStatus entoryStatus, std::uint32_t accountId,
                                     std::uint32_t battleId, const std::string& monsterInfoTitle);
    void ShowWarDefenseFormation(const Norwend::Models::BattleFormation& formationData, int teamIndex);
    void ShowEnigmaFormation(bool isOpenFirstTime);
    std::uint32_t BattleInstanceID = 0;  // the battle that the team is for
};
