#pragma once
#include "core/NorwendBehaviour.h"

class Grid;
class ProgressBar;
class Sprite;

namespace Norwend::Models {
class FieldEnigmaBossData;
}

// A boss of the Enigma: its sign on the map, and how much is left of it.
class UIEnigmaMediumBossInfoCell : public NorwendBehaviour {
public:
    void SetUp(const Norwend::Models::FieldEnigmaBossData& boss);

private:
    Bound<Sprite> numberSprite{"numberSprite"};
    Bound<ProgressBar> bossHpBar{"bossHpBar"};
};

// Beside the map of an Enigma: its bosses but the last one, as long as they stand.
class MapEnigmaBosses : public NorwendBehaviour {
private:
    void OnShown() override;

    Bound<SceneObject> enigmaMediumBossTable{"enigmaMediumBossTable"};
    Template<UIEnigmaMediumBossInfoCell> enigmaMediumBossTemplate{"enigmaMediumBossTemplate"};
    std::vector<Ref<UIEnigmaMediumBossInfoCell>> cells_;
};
