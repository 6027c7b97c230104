#pragma once
#include <array>
#include <deque>
#include <map>
#include <optional>

#include "engine/Maths.h"
#include "world/effects/HeldEffect.h"

class NorwendBattleBattleData;
class NorwendBattleManager;
class SceneObject;

// Effects of the battle between Norwends that belong to no shot and to nobody who fights: sparks, of which the oldest
// make room, the smoke of wrecks, and the fire where a part has broken off.
class NorwendBattleEffects : public Tracked {
public:
    explicit NorwendBattleEffects(NorwendBattleManager& battle) : battle_(battle) {}
    void Clear();
    void OnUpdateEffect();  // each frame of a round

    void CreateBulletHitEffect(std::uint32_t id, float scale, Vector3 position);
    void CreateGroundHitEffect(std::uint32_t id, float scale, Vector3 position, Vector3 normal);
    void CreateNorwendBrokenEffect(const NorwendBattleBattleData& norwend);  // where it lay, when it returns
    static void CreateBattleStartShowEffect();
    static void CreatePopEnemyEffect(NorwendBattleBattleData& popEnemy);
    // It is gone until its Norwend returns. Only where the first one was there is a fire.
    void OnNorwendPartBroken(std::uint32_t objectId, std::uint32_t slotId);
    void RemovePartsBreakEffect(std::uint32_t objectId);     // and all parts are there again
    void RequestGuideToRect(std::uint32_t eventLocationId);  // a line from the player's own Norwend
    void ClearSelfGuideLine();

private:
    static constexpr std::size_t kMostSparks = 20, kMostWrecks = 15, kMostBroken = 20;
    struct Smoke {
        HeldEffect effect{};
        float timeLeft = 0;  // since it was there
    };
    struct BrokenPart {
        HeldEffect effect{};
        Ref<SceneObject> place{};
    };
    using Sparks = std::deque<HeldEffect>;
    static void Add(Sparks& sparks, std::uint32_t id, float scale, Vector3 position, std::optional<Vector3> normal);

    NorwendBattleManager& battle_;
    Sparks bulletHits_, groundHits_;
    std::array<Smoke, kMostWrecks> wrecks_;
    std::map<std::uint32_t, BrokenPart> broken_;  // by object
};
