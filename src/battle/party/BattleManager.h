#pragma once
#include <memory>

#include "core/Instances.h"
#include "engine/HeldRoutines.h"
#include "protocol/battle_playerinformation_struct.h"
#include "world/effects/HeldEffect.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/ObjectRegistry.h"

class BattleCourse;
class BattleMarkers;
class BattleOrders;
class BattlePointer;
class BattlePlayers;
class BattleResults;
class FightNotices;
class Fighters;
class PreparationSkill;
namespace Norwend::Models {
class ServerListener;
}
namespace Norwend::Zoz {
class CharacterObjectRootController;
}
namespace NorwendData {
struct BattleTableData;
struct RaidData;
}  // namespace NorwendData

// How much a hit does to whom it meets.
enum class WeakType { FlyingHit, Block, Normal, WeakElement, WeakResist, WeakBoth };

// The party battle that is fought now. The server decides everything: what it tells is done by a class for each
// subject, and this one knows what kind of battle it is and how it begins and ends. One manager serves all battles
// until the player leaves the field. Its clock is GameTime::battleTimeScale.
class BattleManager : public Game::Manager::ManagerBase<BattleManager>, public ObjectRegistry<BattleObjectData> {
public:
    using PlayerInformation = Norwend::Network::mission_protocol::battle_playerinformation_struct;

    BattleManager();
    ~BattleManager();
    void InitializeManager();
    void FinalizeManager();
    void OnUpdate();  // late in each frame
    void OnClearGameCaches();

    // ---- What becomes of a battle, told by the scene
    void OnInitializeBattleImmediatelyFollowing(
        const Norwend::Network::mission_protocol::battle_self_playerinformation_struct& self,
        const Norwend::Network::mission_protocol::battle_initialize_base_struct& battle,
        Ptr<const NorwendData::BattleTableData> row);
    void OnInitializeBattle() { InitializeInteractive(); }
    void OnFinishInitializeBattle();  // everybody is there; also when the fallen are brought back
    void OnBattleStartEffect();
    void OnBattleStartEffectFinished();
    void StopAiming();  // at whatever the player is about to order
    void OnRecvResult();
    void OnFinalizeBattle();
    void OnInitializeAreaImmediatelyFollowing() { RemoveReceiver(); }
    void SendBattleResultEnd();  // the player has seen the result

    // ---- The player's fingers
    void InitializeInteractive();
    void FinalizeInteractive();
    void OnUnableInteractiveFromEventSceneCommand(bool unable);
    void SetCharacterRootScale(Vector3 scale);  // at height 0 nobody is seen
    void SetCharacterRootLocalPosition(Vector3 position);

    // ---- Music
    // `isPenetration`: others take part. Then the change may be smooth.
    void PlayBattleBGM(bool isPenetration, bool isPenetrationBGMCrossFade) const;
    void PlayResultBGM(bool isWin) const;
    int GetResultBGMID(bool isWin) const;

    // ---- What is fought
    Ptr<const NorwendData::BattleTableData> TableData;  // its row; of the last one between battles
    Ptr<const NorwendData::RaidData> RaidData;          // none outside of raids
    bool IsBattleInitializeFinished = false;
    bool IsBattleResult = false;                                                      // it is shown
    bool IsDailyBossBattle = false, IsAreaBossBattle = false, IsTowerBattle = false;  // the first: or a legendary one
    bool IsDailyBossShowScore = false;
    bool IsRaidBattle() const { return RaidData != nullptr; }
    bool IsClRaidBattle() const;  // against a raid's boss
    bool IsArenaBattle() const;
    static bool IsNoNeedStaminaBattle();
    static std::uint32_t CostBattleStamina();
    std::uint64_t BattleLimitTime() const { return battleLimitTime_; }  // milliseconds of the server; 0: none
    void SetBattleLimitTime(std::uint64_t time);

    // ---- The player's side
    PlayerInformation SelfPlayerInfo;
    std::uint32_t SelfTeamID = 0;
    std::vector<std::uint32_t> SelfTeamPassiveCode;
    static std::uint32_t SelfPlayerID() { return GetInstance() ? GetInstance()->SelfPlayerInfo.playerid : 0; }
    static bool IsMyTeammate(std::uint32_t teamId) { return GetInstance() && GetInstance()->SelfTeamID == teamId; }

    // ---- Who takes part
    Ref<BattleObjectData> GetBattleData(std::uint32_t objectId) const { return FindCharacter(objectId); }
    static Ref<BattleObjectData> FindFighter(std::uint32_t objectId);  // of this battle, or of one of cards
    void RequestDestoryCharacters();                                   // all of them
    Event<SceneObject&> ResetTransformCallback;  // the object is put somewhere else: it doesn't move any more
    Ref<Norwend::Zoz::CharacterObjectRootController> characterRoot;

    // ---- What it is made of
    std::unique_ptr<Fighters> Objects;
    std::unique_ptr<FightNotices> Notices;
    std::unique_ptr<BattlePlayers> Players;
    std::unique_ptr<BattleCourse> Course;
    std::unique_ptr<BattleResults> Results;
    std::unique_ptr<BattlePointer> Pointer;
    std::unique_ptr<BattleOrders> Orders;
    std::unique_ptr<PreparationSkill> Preparation;
    std::unique_ptr<BattleMarkers> Markers;

    // Goes on for as long as this battle does.
    void Run(Routine routine) { running_.Run(std::move(routine)); }

    // ---- For those who follow it. Times are milliseconds of the server.
    Event<> OnBattleStartEffectAction, OnBattleStartEffectFinishedAction;
    Event<> OnFinishInitializeBattleAction;   // everybody is there
    Event<std::uint32_t> OnDontEscapeAction;  // whether the player may not flee: 0 or 1
    Event<> OnBattlePlayersChange;
    Event<std::uint64_t> OnUpdateLimitTime;
    Event<const NorwendData::BattleTableData&> OnStartBoss;
    Event<std::uint64_t> OnDailyBossTimerSet, OnLegendaryBossTimerSet, OnAreaBossTimerSet;  // shown, not yet running
    Event<std::uint64_t> OnDailyBossTimerStart, OnLegendaryBossTimerStart, OnAreaBossTimerStart;  // when it ends
    Event<std::uint64_t> OnTowerTimerStart;                                                       // when it began
    Event<std::uint64_t, std::uint64_t> OnDailyBossTimerPause, OnLegendaryBossTimerPause, OnAreaBossTimerPause;
    Event<> OnDailyBossBattleEnd, OnAreaBossBattleEnd, OnTowerBattleEnd, OnWarBattleEnd, OnArenaBattleEnd;
    Event<const Norwend::Network::mission_protocol::battle_damage_struct&> OnDamage;
    Event<const Norwend::Network::mission_protocol::battle_condition_damage_struct&> OnConditionDamage;

    // ---- What a hit looks like. The numbers are those of the server's damages (BattleHits.cpp).
    using WeakType = ::WeakType;
    static WeakType GetWeakType(float resistCoe, float elementCoe, float flyingCoe);
    static int GetHitEffectID(std::uint32_t hitType, std::uint32_t damageType, std::int32_t attribute);
    static int GetElementWeakEffectID(std::int32_t attribute);
    static bool IsPhysicsDamage(std::uint32_t damageType);
    static bool isMagicDamage(std::uint32_t damageType);
    static void CreateHitEffect(int id, Vector3 position, std::optional<Vector3> lookAt);
    static void MakeDamage(std::int32_t damage, WeakType weakType, Vector3 point, BattleObjectData& target,
                           OrNull<BattleObjectData> attacker);  // the number that rises from who is hit
    static void MakeRecovery(std::int32_t recovery, Vector3 point, BattleObjectData& target);

private:
    std::array<Norwend::Models::ServerListener*, 5> Listeners() const;
    void SetupReceiver();
    void RemoveReceiver();
    void Dispose(BattleObjectData& one) override;
    void OnCheckBattleFieldCondition();
    void DrawBattleFieldEffect();
    void Forget();

    Ref<SceneObject> root_;
    HeldRoutines running_;
    std::uint64_t battleLimitTime_ = 0;
    HeldEffect battleFieldEffect_, conditionEffect_;
};
