#pragma once
#include <optional>

#include "NorwendBattleHUDPart.h"
#include "ui/features/battle/WorldPlace.h"

class Sprite;

// Where the line on the ground leads to, also while the player's own wagon hides it or he has driven past: a sign over
// the place, or at the border of the screen with an arrow, which turns him round when it lies behind him.
class NorwendBattleHUDGuide : public NorwendBattleHUDPart {
public:
    static std::optional<Vector3> Goal();  // none once he is there: other signs may be seen again
    static constexpr WorldPlace::Room kBorder{.beside = 110, .above = 330, .below = 560};  // clear of the buttons

private:
    void OnFrame() override;

    Bound<SceneObject> guideMark{"guideMark"}, guideArrow{"guideArrow"};
    Bound<Sprite> guideTurn{"guideTurn"};
};
