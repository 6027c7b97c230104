#pragma once
#include "models/formation/PlayerPrefsFormation.h"
#include "ui/widgets/CellList.h"

class UICharacterCellSmall;

// The people of a team beside each other, with its empty places.
class UITeamCells : public NorwendBehaviour {
public:
    void Show(const Norwend::Zoz::PlayerPrefsFormationData& team);
    void Clear();

private:
    Template<UICharacterCellSmall> rootCharacterItem{"rootCharacterItem"};
    CellList<UICharacterCellSmall> cells_;
};
