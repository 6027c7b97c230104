#pragma once
#include "protocol/war_character_struct.h"
#include "ui/widgets/CellList.h"

class ProgressBar;
class UIItemDataIcon;

// A character of a team that has fought in the war.
class UIWarCharacterCell : public NorwendBehaviour {
public:
    enum class Fate { DeadBefore, Killed, Alive };
    using Character = Norwend::Network::mission_protocol::war_character_struct;
    void Set(const Character& character, Fate fate);

private:
    Bound<SceneObject> deadFilterObject{"deadFilterObject"}, killFilterObject{"killFilterObject"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<ProgressBar> hpBar{"hpBar"};
};

// All of the team: those who had fallen before, then those who fell in this battle, then the others.
class UIWarCharacterList : public NorwendBehaviour {
public:
    using Characters = std::vector<UIWarCharacterCell::Character>;
    void Show(const Characters& alreadyDead, const Characters& dead, const Characters& live);

private:
    Bound<SceneObject> characterCellGrid{"characterCellGrid"};
    Template<UIWarCharacterCell> characterCellTemplate{"characterCellTemplate"};
    Setting<int> maxCells{"maxCells", 6};  // there is no room for more
    CellList<UIWarCharacterCell> cells_;
};
