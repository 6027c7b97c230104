#pragma once
#include "battle/party/BattleObjectData.h"
#include "core/Instances.h"
#include "protocol/battle_playerinformation_struct.h"
#include "world/objects/ObjectRegistry.h"

namespace NorwendData {
struct BattleTableData;
}

// The party battle that is fought now. Its clock is GameTime::battleTimeScale.
class BattleManager : public Game::Manager::ManagerBase<BattleManager>, public ObjectRegistry<BattleObjectData> {
public:
    Ptr<const NorwendData::BattleTableData> TableData;  // its row, none outside of battles
    Event<SceneObject&> ResetTransformCallback;         // the object is put somewhere else: it doesn't move any more
    bool IsBattleInitializeFinished = false;
    bool IsBattleResult = false;  // it is shown
    bool IsRaidBattle = false, IsArenaBattle = false;

    Norwend::Network::mission_protocol::battle_playerinformation_struct SelfPlayerInfo;
    std::uint32_t SelfTeamID = 0;
    static std::uint32_t SelfPlayerID() { return GetInstance() ? GetInstance()->SelfPlayerInfo.playerid : 0; }
    static bool IsNoNeedStaminaBattle();
    static std::uint32_t CostBattleStamina();

    // ---- For those who keep the time and the score of battles against bosses. Times are milliseconds.
    bool IsDailyBossBattle = false;                                                          // or a legendary one
    bool IsClRaidBattle = false;                                                             // against a raid's boss
    Event<> OnFinishInitializeBattleAction;                                                  // everybody is there
    Event<std::uint64_t> OnDailyBossTimerSet, OnLegendaryBossTimerSet, OnAreaBossTimerSet;  // shown, not yet running
    Event<std::uint64_t> OnDailyBossTimerStart, OnLegendaryBossTimerStart, OnAreaBossTimerStart;    // when it ends
    Event<std::uint64_t, std::uint64_t> OnDailyBossTimerPause, OnLegendaryBossTimerPause, OnAreaBossTimerPause;
    Event<> OnDailyBossBattleEnd, OnAreaBossBattleEnd;
    Event<const Norwend::Network::mission_protocol::battle_damage_struct&> OnDamage;
    Event<const Norwend::Network::mission_protocol::battle_condition_damage_struct&> OnConditionDamage;

    void OnClearGameCaches();
    Ref<BattleObjectData> GetBattleData(std::uint32_t objectId) const { return FindCharacter(objectId); }
    static Ref<BattleObjectData> FindFighter(std::uint32_t objectId);  // of this battle, or of one of cards

    // ---- What a hit looks like. The numbers are those of the server's damages (BattleHits.cpp).
    enum class WeakType { FlyingHit, Block, Normal, WeakElement, WeakResist, WeakBoth };
    static WeakType GetWeakType(float resistCoe, float elementCoe, float flyingCoe);
    static int GetHitEffectID(std::uint32_t hitType, std::uint32_t damageType, std::int32_t attribute);
    static int GetElementWeakEffectID(std::int32_t attribute);
    static bool IsPhysicsDamage(std::uint32_t damageType);
    static bool isMagicDamage(std::uint32_t damageType);
    static void CreateHitEffect(int id, Vector3 position, std::optional<Vector3> lookAt);
    static void MakeDamage(std::int32_t damage, WeakType weakType, Vector3 point, BattleObjectData& target,
                           OrNull<BattleObjectData> attacker);  // the number that rises from who is hit
    static void MakeRecovery(std::int32_t recovery, Vector3 point, BattleObjectData& target);
};
