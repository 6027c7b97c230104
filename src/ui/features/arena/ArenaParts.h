#pragma once
#include "models/arena/ArenaInfo.h"
#include "ui/widgets/CellList.h"

class UIElementIcon;
class UIItemDataIcon;

// What several windows of the arena show.
namespace ArenaTexts {
std::string TimeLeft(std::int64_t seconds);
}

// Somebody in a team that others own.
class UIArenaCharacterCell : public NorwendBehaviour {
public:
    using Character = Norwend::Models::ArenaBattleCharacterInfo;
    void Setup(const Character& character, bool isLeader);

private:
    Bound<UIItemDataIcon> charaIcon{"charaIcon"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
};
