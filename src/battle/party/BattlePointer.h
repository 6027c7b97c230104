#pragma once
#include <optional>

#include "world/effects/HeldEffect.h"
#include "world/objects/BattleObjectData.h"

class BattleManager;

// What the player's finger points at in a battle. Whoever would be a target of what he is about to order is marked.
// Places are pixels of the screen.
class BattlePointer : public Tracked {
public:
    explicit BattlePointer(BattleManager& battle) : battle_(battle) {}

    static Ref<BattleObjectData> GetPressedBattleObjectData(Vector2 position, int layers);
    std::optional<Vector3> GetDraggingPoint(Vector2 position) const;  // the ground there, within the battle's borders
    static std::optional<Vector3> GetGround(Vector2 position);        // at height 0, whatever stands before it
    bool IsInField(Vector2 position) const;                           // it lies within them by itself
    Vector3 ClampToField(Vector3 point) const;

    Ref<BattleObjectData> HoverCharacter() const { return hover_; }
    void SetHoverCharacter(Ref<BattleObjectData> character);
    bool HoverCharacterIsTarget() const { return hover_ && isTarget_; }
    void UpdateHoverCharacter(Vector2 position, int layers);  // who is there, or near that point

private:
    bool IsHoverCharacterIsTarget(const BattleObjectData& character) const;
    BattleManager& battle_;
    Ref<BattleObjectData> hover_;
    bool isTarget_ = false;
    HeldEffect ring_;
};
