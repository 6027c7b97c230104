/*
 * Colours and turns the arrows by the direction of a change, shows them by its level, and rewinds
 * their tweens together.
 */
#include "UIStatusTweenFaderController.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"

COMPONENT(UIStatusTweenFaderController);

// The arrows are drawn pointing down.
void UIStatusTweenFaderController::SetupUpLevel(bool isUp, int level) {
    for (auto* sprite : {sprite1.Get(), sprite2.Get(), sprite3.Get()})
        if (sprite)
            sprite->color = isUp ? upColor : downColor;
    GetObject().SetLocalAngles({0, 0, isUp ? 180.0f : 0.0f});
    SetLevel(level);
}
void UIStatusTweenFaderController::SetLevel(int level) {
    // Also for a level outside 0 to 3, which leaves the arrows as they are.
    ResetToHead();
    if (level < 0 || level > 3)
        return;
    // 0 shows all three, 1 the first two, 2 just the second, 3 none.
    UIUtility::SetActive(sprite1, level <= 1);
    UIUtility::SetActive(sprite2, level <= 2);
    UIUtility::SetActive(sprite3, level == 0);
}
void UIStatusTweenFaderController::ResetToHead() {
    for (auto* tween : {tween1.Get(), tween2.Get(), tween3.Get()})
        if (tween)
            tween->ResetToBeginning();
}
