#pragma once
#include <map>
#include <optional>
#include <set>

#include "battle/norwend/ai/NorwendBattleFieldAIOrderInfo.h"
#include "battle/norwend/characters/NorwendBattleConditionInfo.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "world/effects/HeldEffect.h"

class NorwendBattleAIBase;
class NorwendBattleBattleData;
class NorwendBattleFieldCharacterController;
class SceneObject;
class UINorwendBattleFieldObjInfo;
namespace NorwendData {
struct NorwendBattleAICharacterData;
struct NorwendBattleSkillData;
}  // namespace NorwendData

// One who fights in the battle between Norwends: a player's Norwend, one of the computer's, or a monster. What the
// server tells of him arrives here. His heirs know what he is made of.
class NorwendBattleFieldCharacterBase : public Tracked {
public:
    using BaseRecord = Norwend::Network::mission_protocol::norwendbattle_baseinformation_struct;
    using Conditions = NorwendBattleConditionInfo::Record;
    enum class AICombatState { Normal, Awakening, Frenzy };  // of a boss

    virtual ~NorwendBattleFieldCharacterBase();

    // ---- Who he is
    std::uint32_t ObjectId = 0;
    std::uint32_t ParentId = 0;     // whose part he is; 0: nobody's
    bool IsSelfNorwend = false;     // the player's own
    bool IsLocalCharacter = false;  // this client drives him
    Vector3 DefaultPos;
    virtual std::string CharacterName() const { return "unknown name"; }
    bool IsBoss() const;
    bool IsDead() const;  // or not there yet

    // ---- What he is made of. All of it is null until MakeCharacter has come to its end.
    Ref<NorwendBattleBattleData> BattleData;
    Ref<NorwendBattleFieldCharacterController> BattleCharacterController;
    Ref<NorwendBattleAIBase> AIBase;               // not of players
    Ref<UINorwendBattleFieldObjInfo> UIFieldInfo;  // over him, while somebody shows it
    std::vector<Ref<SceneObject>> HitCheckTran;    // that blasts look for
    virtual Routine MakeCharacter();

    // ---- What the server tells
    virtual void SyncPlayerInfo(const BaseRecord& info);
    std::uint32_t CurrentStatus = 0;  // enum_norwendbattle_object_status_type
    void UpdateConditions(const Conditions& conditions);
    void UpdateFlags(const std::vector<std::uint32_t>& privateFlags);
    void OnRecvDamage(const Norwend::Network::mission_protocol::norwendbattle_damage_notifiy_struct& damage,
                      const NorwendData::NorwendBattleSkillData& skill);
    void OnRecvConditionDamage(
        const Norwend::Network::mission_protocol::norwendbattle_conditiondamage_notifiy_struct& damage);
    void OnRecvDestoried(std::uint64_t secondsLeft);  // until he is back
    NorwendBattleConditionInfo ConditionInfo;
    AICombatState CombatState = AICombatState::Normal;
    Event<const NorwendBattleConditionInfo&> OnConditionRateUpdated, OnRequestUpdateUI;
    Event<Vector3, std::uint32_t> onSelfNorwendDamaged;  // from where, and how much

    // ---- What he is asked to do
    bool OnRequestJump(bool force);
    bool OnCheckCanRush(bool force) const;

    // ---- Whom the computer drives
    Ptr<const NorwendData::NorwendBattleAICharacterData> AICharacterData;
    std::uint32_t AIControllerAccountId = 0;  // whose client drives him; 0: nobody's
    void UpdateAIControllerId(std::uint32_t accountId);
    std::uint32_t AIAggression = 0, AIAgility = 0, AIAccuracy = 0;  // of 1000
    std::uint32_t AITargetSearchRangeSqr = 0, AITargetMarkableHate = 0, AITargetChasableHate = 0;
    std::optional<NorwendBattleFieldAIOrderInfo> RequestOrderInfo;  // until the AI has taken it
    void OnRecvOrder(const Norwend::Network::mission_protocol::norwendbattle_ai_information_struct& info);
    void MakeAgent(Vector3 position);
    void Warp(Vector3 position);

    // ---- Until somebody of his kind is needed
    virtual void OnCharacterMovedToPool();
    virtual void OnCharacterPickedOutFromPool(const BaseRecord& info);

    // ---- His effects: one of each kind
    static constexpr int chara_extral_effect_id = 60008081;  // whoever fells him gets more than usual
    struct EffectOptions {
        bool loop = false;
        float killTime = 0, delayTime = 0, scale = 1;  // seconds; 0: to its end
        bool follows = true;
        Vector3 offset{};
    };
    void PlayEffect(int id, const EffectOptions& options);
    void StopEffect(int id) { effects_.erase(id); }
    void DeleteEffectAll();
    void SetSkillEffect(const NorwendData::NorwendBattleSkillData& skill, bool add);

protected:
    void DeployParameter(const BaseRecord& info);
    void SetupAIPersonality();
    void FindHitCheckTran();

private:
    bool OnRecvUpdateStatus(std::uint32_t status);  // whether he lives again
    void UpdateCombatState(AICombatState state);
    void CallEnigma(std::uint32_t status);
    static Routine RunEffect(Ref<NorwendBattleFieldCharacterBase> self, int id, int number, EffectOptions options);

    struct Running {
        int number;  // the next one of its kind has another
        HeldEffect effect{};
    };
    std::map<int, Running> effects_;  // those that are still to come, too
    int lastEffect_ = 0;
};
