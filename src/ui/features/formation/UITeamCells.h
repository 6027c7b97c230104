#pragma once
#include "models/formation/PlayerPrefsFormation.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/CellList.h"

// One of them. Where a battle has rules, marks tell whether he keeps or breaks them.
class UITeamCell : public UICharacterCellSmall {
public:
    Bound<SceneObject> validityFilter{"validityFilter"}, invalidityFilter{"invalidityFilter"};
};

// The people of a team beside each other, with its empty places.
class UITeamCells : public NorwendBehaviour {
public:
    void Show(const Norwend::Zoz::PlayerPrefsFormationData& team, std::uint64_t regulationCode = 0);  // 0: no rules
    void Clear();

private:
    Template<UITeamCell> rootCharacterItem{"rootCharacterItem"};
    CellList<UITeamCell> cells_;
};
