#pragma once
#include "battle/norwend/NorwendBattleManager.h"
#include "core/NorwendBehaviour.h"

class NorwendBattleFieldMenu;

// One subject of what the player sees over the battle between Norwends.
class NorwendBattleHUDPart : public NorwendBehaviour {
protected:
    static Ref<NorwendBattleManager> Battle() { return NorwendBattleManager::GetInstance(); }
    // The player's own Norwend; null for one who watches, and until all of it is there.
    static Ref<NorwendBattleFieldCharacterNorwend> Self();
    static bool IsPlaying();  // the round goes on
    NorwendBattleFieldMenu& Menu() const;

    // Where a mark of the interface lies over a point of the camera's picture (0 to 1).
    static Vector3 PlaceFor(const SceneObject& mark, Vector2 viewport);
    static Vector2 ViewportOf(const SceneObject& mark);  // and the other way round
};
