#pragma once
#include "engine/Maths.h"
#include "engine/Ref.h"

class BattleManager;
class BattleObjectData;

// Marks of a battle on the ground and around those who fight.
class BattleMarkers : public Tracked {
public:
    explicit BattleMarkers(BattleManager& battle) : battle_(battle) {}
    void CreatePopEnemyEffect(BattleObjectData& one);            // a monster comes
    void CreateAnotherCharacterEffect(BattleObjectData& one);    // it belongs to another player of the same side
    void CreateMoveErrorEffect(Vector3 position);                // nobody can go there
    void DeleteEffectsBeforeBattleResult();

private:
    BattleManager& battle_;
};
