/*
 * Shows an arrow, turns it and lets it shrink to its usual size. Begin marks it as lent and sets
 * its look, PointAt puts it in place and turns it away from the sight, and OnFrame runs the
 * shrinking. Once IsActive is cleared, the next frame switches the object off.
 */
#include "UINorwendBattleFieldMenuObjArrow.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Time.h"

COMPONENT(UINorwendBattleFieldMenuObjArrow);

void UINorwendBattleFieldMenuObjArrow::Begin(const Color& color, Vector2 size) {
    IsActive = true;
    GetObject().SetActive(true);
    appearanceTimeLeft_ = 1;
    arrowSprite->color = color;
    arrowSprite->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
}
void UINorwendBattleFieldMenuObjArrow::PointAt(Vector3 place, Vector3 sight, bool isSeen) {
    const Vector3 way = place - sight;
    GetObject().SetPosition(place);
    GetObject().SetLocalAngles({0, 0, std::atan2(way.y, way.x) * Maths::kRadiansToDegrees});
    arrowSprite->GetObject().SetActive(isSeen);
}

// It comes from afar.
void UINorwendBattleFieldMenuObjArrow::OnFrame() {
    constexpr float initializeSize = 3;
    if (!IsActive)
        return GetObject().SetActive(false);
    if (appearanceTimeLeft_ <= 0)
        return;
    appearanceTimeLeft_ = std::max(appearanceTimeLeft_ - Time::Delta(), 0.0f);
    // The scale falls from 4 at the start through 2.5 at half time to 1.
    GetObject().SetLocalScale(Vector3::One() * (1 + appearanceTimeLeft_ * initializeSize));
}
