#pragma once
#include <map>

#include "world/effects/HeldEffect.h"
#include "world/objects/BattleObjectData.h"

class BattleManager;

// Marks of a battle on the ground and around those who fight.
class BattleMarkers : public Tracked {
public:
    explicit BattleMarkers(BattleManager& battle) : battle_(battle) {}
    static void PlayOnce(int id, Vector3 position);
    // A line on the ground that may be moved by the next call.
    static void DrawLine(HeldEffect& line, int id, Vector3 from, Vector3 to);

    static void CreatePopEnemyEffect(BattleObjectData& one);   // a monster comes
    void CreateAnotherCharacterEffect(BattleObjectData& one);  // it belongs to another player
    void ShowSides();                                          // where heroes fight heroes: a ring below each
    static void CreateMoveErrorEffect(Vector3 position);       // nobody can go there
    void DeleteEffectsBeforeBattleResult();

private:
    BattleManager& battle_;
    std::map<std::uint32_t, HeldEffect> rings_;  // of others' characters
};
