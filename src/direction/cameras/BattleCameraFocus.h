#pragma once
#include <map>
#include <set>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ref.h"

class BattleObjectData;

// Whom the battle's camera looks at by itself: a Norwend that is hit, somebody who is in danger or about to use a
// skill, or else where most of the player's people are.
class BattleCameraFocus {
public:
    void Set(std::vector<Ref<BattleObjectData>> characters, std::vector<Ref<BattleObjectData>> norwends);
    void Add(BattleObjectData& character);  // if it is on the same side
    void Remove(const BattleObjectData& character);
    void Forget() { special_ = nullptr; }  // the player wants to see something else

    // A point of the map, whose middle third of each side is `third` to both sides; none: it isn't divided, and nobody
    // is singled out, as in raids.
    Vector3 Find(float seconds, Vector2 third, Vector3 otherwise);
    Vector3 MiddleOfAll(Vector3 otherwise) const;
    const BattleObjectData* FallenNorwend() const;

private:
    using People = std::vector<Ref<BattleObjectData>>;
    static Vector3 MiddleOf(const People& people, Vector3 otherwise);
    People Living() const;
    void ChooseSpecial(float seconds);
    static People Densest(const People& living, Vector2 third);

    People characters_, norwends_;
    std::map<const BattleObjectData*, int> hp_;  // of the Norwends, when it was looked at last
    std::set<std::uint64_t> readySkills_;        // that have been shown since they are ready
    Ref<BattleObjectData> special_;
    float specialTime_ = 0;
};
