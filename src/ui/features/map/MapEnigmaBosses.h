#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/widgets/CellList.h"

class Grid;
class ProgressBar;
class Sprite;
class UIEnigmaPassiveInfo;

namespace Norwend::Models {
class FieldEnigmaBossData;
}

// A boss of the Enigma: its sign on the map, how much is left of it, and what its defeat changes.
class UIEnigmaMediumBossInfoCell : public NorwendBehaviour {
public:
    void SetUp(const Norwend::Models::FieldEnigmaBossData& boss);

private:
    Bound<Sprite> numberSprite{"numberSprite"};
    Bound<ProgressBar> bossHpBar{"bossHpBar"};
    Bound<SceneObject> buffContainer{"buffContainer"};
    Bound<UIEnigmaPassiveInfo> passiveInfo{"passiveInfo"};
};

// Beside the map of an Enigma: its bosses but the last one, as long as they stand.
class MapEnigmaBosses : public NorwendBehaviour {
private:
    void OnShown() override;

    Bound<SceneObject> enigmaMediumBossTable{"enigmaMediumBossTable"};
    Template<UIEnigmaMediumBossInfoCell> enigmaMediumBossTemplate{"enigmaMediumBossTemplate"};
    CellList<UIEnigmaMediumBossInfoCell> cells_;
};
