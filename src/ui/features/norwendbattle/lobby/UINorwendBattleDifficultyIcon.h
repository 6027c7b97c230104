#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

class Label;
class Sprite;

namespace NorwendData {
struct NorwendBattleGameData;
}

// How hard a battle between Norwends is. Against other players nobody can say: there it has a sign.
class UINorwendBattleDifficultyIcon : public NorwendBehaviour {
public:
    void Setup(const NorwendData::NorwendBattleGameData& game);

private:
    Bound<Label> difficultyLabel{"difficultyLabel"};
    Bound<Sprite> backSprite{"backSprite"};
    Bound<SceneObject> versusSign{"versusSign", Absent};
    Setting<Color> easyLabelOutlineColor{"easyLabelOutlineColor"}, normalLabelOutlineColor{"normalLabelOutlineColor"},
        hardLabelOutlineColor{"hardLabelOutlineColor"}, extraLabelOutlineColor{"extraLabelOutlineColor"};
};
