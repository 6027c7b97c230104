#pragma once
#include "core/NorwendBehaviour.h"

class Sprite;

// Points to something that the player should know of, from the edge of what he sees around his sight. Whoever has lent
// it says where that is, and gives it back when it is over.
class UINorwendBattleFieldMenuObjArrow : public NorwendBehaviour {
public:
    bool IsActive = false;
    Vector3 TargetObjWorldPos;
    void SetupAsWarning() { Begin(warningColor, warningSize); }
    void SetupAsDanger() { Begin(dangerColor, dangerSize); }
    void PointAt(Vector3 place, Vector3 sight, bool isSeen);  // of the interface: where it is, and away from what

private:
    void OnFrame() override;
    void Begin(const Color& color, Vector2 size);

    Bound<Sprite> arrowSprite{"arrowSprite"};
    Setting<Color> warningColor{"warningColor", {1, 0.8f, 0.2f, 1}}, dangerColor{"dangerColor", {1, 0.2f, 0.1f, 1}};
    Setting<Vector2> warningSize{"warningSize", {50, 50}}, dangerSize{"dangerSize", {70, 70}};
    float appearanceTimeLeft_ = 0;
};
