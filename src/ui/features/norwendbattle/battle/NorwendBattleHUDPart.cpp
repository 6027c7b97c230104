/*
 * Gives the parts of the battle display their common access to the player's Norwend, the round and
 * the menu above them, and converts between viewport and interface places.
 */
#include "NorwendBattleHUDPart.h"

#include "NorwendBattleFieldMenu.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/Interface.h"

// Null unless both the data and the controller are there, so callers need only one check.
Ref<NorwendBattleFieldCharacterNorwend> NorwendBattleHUDPart::Self() {
    const auto self = Battle() ? Battle()->SelfBattleCharacter : nullptr;
    return self && self->BattleData && self->BattleCharacterController ? self : nullptr;
}
bool NorwendBattleHUDPart::IsPlaying() {
    return Battle() && Battle()->IsRoundStart();
}
NorwendBattleFieldMenu& NorwendBattleHUDPart::Menu() const {
    return *Ref(GetObject().FindAbove<NorwendBattleFieldMenu>());
}

Vector3 NorwendBattleHUDPart::PlaceFor(const SceneObject& mark, Vector2 viewport) {
    const auto* root = InterfaceRoot::Above(mark);
    const Vector2 screen = Display::Size();
    return root ? root->GetObject().ToWorld(root->FromScreen({viewport.x * screen.x, viewport.y * screen.y}))
                : Vector3();
}
// The reverse of PlaceFor: pixel 480 of 1920 gives 0.25. Without a root or a screen size it
// answers with the middle, which also avoids a division by zero.
Vector2 NorwendBattleHUDPart::ViewportOf(const SceneObject& mark) {
    const auto* root = InterfaceRoot::Above(mark);
    const Vector2 screen = Display::Size();
    if (!root || screen.x <= 0 || screen.y <= 0)
        return {0.5f, 0.5f};
    const Vector2 pixels = root->ToScreen(Vector2(root->GetObject().ToLocal(mark.Position())));
    return {pixels.x / screen.x, pixels.y / screen.y};
}
