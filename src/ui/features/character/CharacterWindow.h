#pragma once
#include "UIRegulationTeamFormation.h"
#include "ui/framework/PlainWindow.h"

namespace Norwend::Models {
class BattleFormation;
}

// The player's characters.
class CharacterWindow : public PlainWindow {
public:
    void SetFilterButtonActive(bool active);
    void SetSortButtonActive(bool active);
    void ShowRegulationTeamFormation(const Norwend::Models::BattleFormation& formationData, std::uint64_t regulationId,
                                     UIRegulationTeamFormation::EntoryStatus entoryStatus, std::uint32_t accountId,
                                     std::uint32_t battleId, const std::string& monsterInfoTitle);
    void ShowWarDefenseFormation(const Norwend::Models::BattleFormation& formationData, int teamIndex);
    void ShowEnigmaFormation(bool isOpenFirstTime);
    std::uint32_t BattleInstanceID = 0;  // the battle that the team is for
};
