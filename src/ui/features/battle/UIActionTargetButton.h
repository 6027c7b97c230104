#pragma once
#include "core/NorwendBehaviour.h"
#include "world/objects/BattleObjectData.h"

class Sprite;

// Sends one of the player's people somewhere: pressed and dragged there, or tapped before the place is. Its colour
// tells whether he waits for an order, follows one, or can't take any. The battle's orders find it under the finger.
class UIActionTargetButton : public NorwendBehaviour {
public:
    void SetOwner(BattleObjectData& owner) { owner_ = owner; }
    Ref<BattleObjectData> Owner() const { return owner_; }

private:
    void OnFrame() override;
    Bound<Sprite> baseSprite{"baseSprite"}, deadFilter{"deadFilter"};
    Ref<BattleObjectData> owner_;
};
