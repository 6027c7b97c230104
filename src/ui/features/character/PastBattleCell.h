#pragma once
#include "ui/features/formation/UITeamFormation.h"

class UICharacterCellSmall;

// A battle that can be fought once more, with those who wait there.
class PastBattleCell : public NorwendBehaviour {
protected:
    void ShowBattle(const NorwendData::BattleTableData& battle);
    // The battle begins with the team that the player chooses.
    void ChooseTeam(UITeamFormation::EntoryStatus status, const std::string& title) const;

private:
    Bound<Label> battlePowerLabel{"battlePowerLabel"};
    BoundList<UICharacterCellSmall> characterCells{"characterCells", 5};
    std::uint32_t code_ = 0;
    std::uint64_t rules_ = 0;
};
