/*
 * Applies the server's records for one fighter to his data, controller, AI and effects, and
 * carries him into and out of the pool. Health and status are written at once, while a change of
 * state is only requested from BattleCharacterController. What a new status means depends on the
 * one before it, so CurrentStatus is overwritten only after the two have been compared. Several
 * methods use BattleData and the controller without a test and so need MakeCharacter to have
 * finished. Entries in effects_ also tell waiting routines whether they still count.
 */
#include "NorwendBattleFieldCharacterBase.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/EffectID.h"
#include "engine/NavAgent.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_condition_effect_type.h"
#include "protocol/enum_norwendbattle_object_status_type.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "protocol/norwendbattle_baseinformation_struct.h"
#include "protocol/norwendbattle_conditiondamage_notifiy_struct.h"
#include "protocol/norwendbattle_damage_notifiy_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldObjInfo.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using State = NorwendBattleFieldCharacterController::State;
using Status = enum_norwendbattle_object_status_type;

NorwendBattleFieldCharacterBase::~NorwendBattleFieldCharacterBase() {
    if (BattleData)
        BattleData->GetObject().Destroy();
}
Routine NorwendBattleFieldCharacterBase::MakeCharacter() {
    co_return;
}
bool NorwendBattleFieldCharacterBase::IsBoss() const {
    return BattleData && BattleData->IsBoss();
}
// A missing controller counts as dead, which is why OnRequestJump and OnCheckCanRush can use the
// controller right after this test.
bool NorwendBattleFieldCharacterBase::IsDead() const {
    return !BattleCharacterController || BattleCharacterController->IsDead();
}

// ---- What the server tells

void NorwendBattleFieldCharacterBase::DeployParameter(const BaseRecord& info) {
    BattleData->MaxHp = static_cast<std::int32_t>(info.maxhp);
    BattleData->SetNowHp(static_cast<std::int32_t>(info.hp));
    BattleData->TeamId = info.teamid;
    BattleData->AttributeType = info.attributetype;
    // Written straight in, so nothing that OnRecvUpdateStatus does on a change, such as the boss's
    // effects, happens here.
    CurrentStatus = info.status;
    if (!info.hp)  // whoever joins late finds it lying there
        BattleCharacterController->RequestChangeState(State::DEAD);
}

void NorwendBattleFieldCharacterBase::SyncPlayerInfo(const BaseRecord& info) {
    // The status goes first: for destruction it sets the health to 0, and the record's own hp then
    // has the last word.
    const bool livesAgain = OnRecvUpdateStatus(info.status);
    if (!BattleData)
        return;
    BattleData->MaxHp = static_cast<std::int32_t>(info.maxhp);
    BattleData->SetNowHp(static_cast<std::int32_t>(info.hp));
    if (livesAgain && BattleCharacterController)
        BattleCharacterController->OnRecvObjectResurrection(info);
    UpdateConditions(info.condition);
    UpdateFlags(info.privateflags);
}

// Answers true when he enters invincible from any other status, or goes straight from destruction
// to alive. So destruction, invincible, alive gives true once, at the second step, and standby to
// alive gives false.
bool NorwendBattleFieldCharacterBase::OnRecvUpdateStatus(std::uint32_t status) {
    const std::uint32_t before = CurrentStatus;
    if (BattleData && status == Status::destruction)
        BattleData->SetNowHp(0);
    // A status that neither is nor was standby leaves the object as active as it was.
    if (BattleData && (status == Status::standby || before == Status::standby))
        BattleData->GetObject().SetActive(status != Status::standby);
    // CallEnigma compares the new status with CurrentStatus, so it has to run before that is
    // overwritten.
    CallEnigma(status);
    CurrentStatus = status;
    if (UIFieldInfo && (status == Status::alive || status == Status::invincible))
        UIFieldInfo->OnInvicibleModelUpdate(status == Status::invincible);
    return (status == Status::invincible && before != status) ||
           (status == Status::alive && before == Status::destruction);
}

// A boss changes the weather where he is.
enum class BossWeather { None, Before = 10, With = 11 };
static void Show(BossWeather kind) {
    const auto blocks = BlockManager::GetInstance();
    const auto weather = WeatherManager::GetInstance();
    if (blocks && weather)
        weather->ReloadWeatherData(blocks->NowAreaID, 0, static_cast<int>(kind));
}
void NorwendBattleFieldCharacterBase::CallEnigma(std::uint32_t status) {
    using Id = Norwend::EffectID;
    if (!IsBoss())
        return;
    // When standby is told again, PlayEffect turns away an id that still has its entry, but the
    // weather is asked for once more.
    if (status == Status::standby) {
        PlayEffect(Id::NorwendBattleEnigmaAppear2, {.killTime = 80, .follows = false, .offset = {0, 0.5f, 0}});
        PlayEffect(Id::NorwendBattleEnigmaAppear3, {.loop = true, .killTime = 70, .delayTime = 5, .follows = false});
        Show(BossWeather::Before);
    } else if (status != Status::destruction && CurrentStatus == Status::standby) {
        PlayEffect(Id::NorwendBattleEnigmaAppearMonster1, {.killTime = 10});
        PlayEffect(Id::NorwendBattleEnigmaAppearMonster2, {.killTime = 10, .delayTime = 4});
        StopEffect(Id::NorwendBattleEnigmaAppear2);
        StopEffect(Id::NorwendBattleEnigmaAppear3);
        Show(BossWeather::With);
    }
}

void NorwendBattleFieldCharacterBase::UpdateConditions(const Conditions& conditions) {
    // The first RequestUpdate fills the rate map. Read before that, operator[] would insert a rate
    // of 0 instead of 1.
    const bool hasChanged = ConditionInfo.RequestUpdate(conditions);
    if (BattleData)
        BattleData->SpeedBuffRate =
            ConditionInfo.CurrentConditionEffectRate[enum_norwendbattle_condition_effect_type::speed];
    constexpr auto kReload = enum_norwendbattle_condition_effect_type::reload;
    const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>();
    // Runs on each update, changed or not. The menu gets the surplus over 1 in percent: a rate of
    // 1.25 gives 25.
    if (menu && IsSelfNorwend && ConditionInfo.IsActingCondition(kReload))
        menu->ReloadMagazineAttackSkills((ConditionInfo.CurrentConditionEffectRate[kReload] - 1) * 100);
    if (!hasChanged)
        return;
    OnConditionRateUpdated.Raise(ConditionInfo);
    OnRequestUpdateUI.Raise(ConditionInfo);
}

void NorwendBattleFieldCharacterBase::UpdateFlags(const std::vector<std::uint32_t>& privateFlags) {
    // Only the first flag counts, and whatever is above 2 is cut to 2, so 5 means Frenzy. An empty
    // list leaves the state as it is.
    if (!privateFlags.empty())
        UpdateCombatState(static_cast<AICombatState>(std::min(privateFlags.front(), 2u)));
}
void NorwendBattleFieldCharacterBase::UpdateCombatState(AICombatState state) {
    // The new state is stored even when the method returns here. A return to Normal therefore asks
    // the controller for nothing, yet lets the next Awakening count as a change.
    if (std::exchange(CombatState, state) == state || state == AICombatState::Normal || !BattleCharacterController)
        return;
    if (AIBase)
        AIBase->ClearHateMap();
    NorwendBattleFieldCharacterController::Addition addition;
    if (AICharacterData)
        addition.AICharacterData =
            NorwendBattleTableHelper::GetAICharacterStateData(*AICharacterData, static_cast<std::uint32_t>(state));
    // Forced, so the priority of what he is doing can't refuse it unless he lies dead.
    BattleCharacterController->RequestChangeState(state == AICombatState::Frenzy ? State::FRENZY : State::AWAKENING,
                                                  addition, true);
}

static void Flash(const NorwendBattleBattleData& data) {
    if (data.ColorCtrl)
        data.ColorCtrl->Add(Norwend::CharacterMaterialColorID::Damage);
}
void NorwendBattleFieldCharacterBase::OnRecvDamage(const norwendbattle_damage_notifiy_struct& damage,
                                                   const NorwendData::NorwendBattleSkillData& skill) {
    if (IsSelfNorwend && skill.skillType == enum_norwendbattle_skill_type::damage)
        onSelfNorwendDamaged.Raise(NetworkManager::s4cVector3(damage.position), damage.damage);
    if (IsSelfNorwend && skill.bulletType != NorwendData::NorwendBattleBulletType::Parabola)
        SoundManager::OneShotSE(::Sound::SEID::NorwendBattleSelfDamage);
    // The health is what the server says is left, not the old value less the damage, so a missed
    // notice is made good by the next one.
    BattleData->SetNowHp(static_cast<std::int32_t>(damage.lasthp));
    Flash(*BattleData);
}
void NorwendBattleFieldCharacterBase::OnRecvConditionDamage(
    const norwendbattle_conditiondamage_notifiy_struct& damage) {
    // A loss comes as a negative number. Subtracting from 0u turns -30 into 30 and also holds for
    // the lowest int32, whose plain negation would overflow. Zero or more only sets the health,
    // without event or flash.
    if (IsSelfNorwend && damage.damage < 0)
        onSelfNorwendDamaged.Raise(BattleData->GetObject().Position(), 0u - static_cast<std::uint32_t>(damage.damage));
    BattleData->SetNowHp(static_cast<std::int32_t>(damage.lasthp));
    if (damage.damage < 0)
        Flash(*BattleData);
}

void NorwendBattleFieldCharacterBase::OnRecvDestoried(std::uint64_t secondsLeft) {
    BattleCharacterController->RequestChangeState(State::DEAD, {}, true);
    BattleCharacterController->onCharaDead.Raise(secondsLeft);
    StopEffect(chara_extral_effect_id);
    // Whoever has AICharacterData gives up the display over him and forgets whom he hated; for
    // others UIFieldInfo stays attached.
    if (AICharacterData) {
        if (UIFieldInfo)
            UIFieldInfo->SetAsEmpty();
        UIFieldInfo = nullptr;
        if (AIBase)
            AIBase->ClearHateMap();
    }
    // Sets the health to 0 and stores destruction, without which a later alive would not count as
    // a return to life.
    OnRecvUpdateStatus(Status::destruction);
}

// ---- What he is asked to do

bool NorwendBattleFieldCharacterBase::OnRequestJump(bool force) {
    // Force skips the ground test but not the one for death. RequestJump stands last because it
    // queues the jump as soon as it accepts.
    return !IsDead() && (force || BattleCharacterController->IsGroundActionLevel()) &&
           BattleCharacterController->RequestJump(force);
}
bool NorwendBattleFieldCharacterBase::OnCheckCanRush(bool force) const {
    return !IsDead() && !force && BattleCharacterController->CanChangeState(State::RUSH) &&
           BattleCharacterController->IsGroundActionLevel();
}

// ---- Whom the computer drives

void NorwendBattleFieldCharacterBase::SetupAIPersonality() {
    // AICharacterData has to be set by now, as it is read without a test.
    const auto& row = *AICharacterData;
    AIAggression = row.aiParamAggression;
    AIAgility = row.aiParamAgility;
    AIAccuracy = row.aiParamAccuracy;
    AITargetSearchRangeSqr = row.aiTargetSearchRange * row.aiTargetSearchRange;
    // Aggression 750 gives 0.25 * 1.5 * 1000 = 375 to mark and, in whole numbers, 375 * 3 / 2 =
    // 562 to chase. Aggression 0 gives 1500, cut to 800, and then 1200, cut to 950. From 1000 on
    // both are 0.
    const float patience = std::max(1 - static_cast<float>(AIAggression) / 1000, 0.0f) * 1.5f * 1000;
    AITargetMarkableHate = std::min(static_cast<std::uint32_t>(patience), 800u);
    AITargetChasableHate = std::min(AITargetMarkableHate * 3 / 2, 950u);
}
void NorwendBattleFieldCharacterBase::UpdateAIControllerId(std::uint32_t accountId) {
    const auto battle = NorwendBattleManager::GetInstance();
    AIControllerAccountId = accountId;
    // Account 0 stands for nobody and is ruled out before the comparison. Without a battle he
    // isn't local either.
    IsLocalCharacter = battle && accountId && accountId == battle->SelfAccountID;
    if (BattleCharacterController)
        BattleCharacterController->SetAsLocalUpdate(IsLocalCharacter);
    if (AIBase)
        AIBase->UpdateAILocal(IsLocalCharacter);
}
// Replaces an order that still waits to be taken. An empty one becomes the default free order, so
// RequestOrderInfo holds something afterwards in either case.
void NorwendBattleFieldCharacterBase::OnRecvOrder(const norwendbattle_ai_information_struct& info) {
    RequestOrderInfo = info.order.empty() ? NorwendBattleFieldAIOrderInfo::CreateDefualtFreeOrder()
                                          : NorwendBattleFieldAIOrderInfo(info.order);
}
void NorwendBattleFieldCharacterBase::MakeAgent(Vector3 position) {
    auto& object = BattleData->GetObject();
    AIBase = object.Require<NorwendBattleAIBase>();
    // The AI starts with IsLocalCharacter as it is now; later changes reach it through
    // UpdateAIControllerId.
    AIBase->AttachCharacter(*this, object.Require<NavAgent>(), IsLocalCharacter);
    Warp(position);
}
// Object and agent are moved together, so that the agent doesn't go on from the old place. Without
// an agent only the object moves.
void NorwendBattleFieldCharacterBase::Warp(Vector3 position) {
    BattleData->GetObject().SetPosition(position);
    if (auto* agent = BattleData->GetObject().Find<NavAgent>())
        agent->Warp(position);
}

// ---- The pool

void NorwendBattleFieldCharacterBase::OnCharacterMovedToPool() {
    // This and the next two steps come before the test of BattleData, so they also happen for one
    // who was never fully made. Account 0 takes him from whichever client drove him.
    RequestOrderInfo.reset();
    UpdateAIControllerId(0);
    DeleteEffectAll();
    if (!BattleData)
        return;
    BattleData->IsEnable = false;
    BattleData->GetObject().SetActive(false);
}
void NorwendBattleFieldCharacterBase::OnCharacterPickedOutFromPool(const BaseRecord& info) {
    ObjectId = info.objectid;
    // Set directly, not through UpdateCombatState, so a flag in his new life counts as a change
    // even if the last one ended in the same state.
    CombatState = AICombatState::Normal;
    BattleData->IsEnable = true;
    BattleData->GetObject().SetActive(true);
    BattleCharacterController->OnRecvObjectResurrection(info);  // nothing else leads out of the pool
    DeployParameter(info);
    UpdateConditions(info.condition);
    UpdateAIControllerId(info.ai_information.ai_controller);
    if (AIBase)
        AIBase->RequestInitializeFireControl();
    OnRecvOrder(info.ai_information);
}

// ---- His effects

void NorwendBattleFieldCharacterBase::PlayEffect(int id, const EffectOptions& options) {
    // The entry is made before the effect begins, so a second call during delayTime is turned away
    // as well.
    if (effects_.contains(id) || !BattleData)
        return;
    const auto battle = NorwendBattleManager::GetInstance();
    effects_.emplace(id, Running{++lastEffect_});
    if (battle)
        battle->Run(RunEffect(this, id, lastEffect_, options));
}
// Holds a Ref and its own copy of the options, because the character and the caller's options may
// be gone when a wait ends.
Routine NorwendBattleFieldCharacterBase::RunEffect(Ref<NorwendBattleFieldCharacterBase> self, int id, int number,
                                                   EffectOptions options) {
    // An id that was stopped and played again during a wait has an entry with a higher number.
    // Routine 7 then finds 8 and neither starts nor stops the newer effect.
    const auto isOver = [=] {
        const auto found = self ? self->effects_.find(id) : decltype(self->effects_.end())();
        return !self || found == self->effects_.end() || found->second.number != number;
    };
    if (options.delayTime > 0)
        co_await Seconds(options.delayTime);
    if (isOver() || !self->BattleData)
        co_return;  // it was stopped before it began
    // Entries of a std::map stay where they are when others come and go, so this reference holds
    // until its own entry is erased.
    HeldEffect& effect = self->effects_.at(id).effect;
    const Callback<EffectController&> onArrived(self.Get(), [scale = options.scale](EffectController& effect) {
        effect.GetObject().SetLocalScale(Vector3::One() * scale);
    });
    EffectRequest request{.id = id, .loop = options.loop, .positionOffSet = options.offset};
    if (options.follows) {
        request.targetObjectData = self->BattleData;
        effect.PlayOn(request, onArrived);
    } else {
        request.position = self->BattleData->GetObject().Position() + options.offset;
        effect.Play(request, onArrived);
    }
    // Counted from the end of the delay: delayTime 5 and killTime 70 stop it about 75 seconds
    // after PlayEffect. With killTime 0 the entry stays until somebody stops it, and keeps out
    // another with its id.
    if (options.killTime > 0) {
        co_await Seconds(options.killTime);
        if (!isOver())
            self->StopEffect(id);
    }
}
// Clearing the map also calls off effects that still wait for their delay, since isOver no longer
// finds their entries.
void NorwendBattleFieldCharacterBase::DeleteEffectAll() {
    effects_.clear();
    if (IsBoss())
        Show(BossWeather::None);
}
// Looped and without killTime, so the effect stays until a call with add false or until all are
// deleted.
void NorwendBattleFieldCharacterBase::SetSkillEffect(const NorwendData::NorwendBattleSkillData& skill, bool add) {
    const int id = static_cast<int>(skill.effect1);
    if (add)
        PlayEffect(id, {.loop = true, .scale = skill.effect1Scale});
    else
        StopEffect(id);
}

// ---- Where blasts look for him

void NorwendBattleFieldCharacterBase::FindHitCheckTran() {
    // Emptied first, so a second call lists no bone twice. Bones that the model lacks are left
    // out, and the list may hold fewer than eight.
    HitCheckTran.clear();
    for (const char* name : {"X_F_Weapon_U_L", "X_F_Weapon_U_R", "X_B_Weapon_U_L", "X_B_Weapon_U_R", "X_F_Weapon_D_L",
                             "X_F_Weapon_D_R", "X_B_Weapon_D_L", "X_B_Weapon_D_R"})
        if (auto* bone = BattleData->GetObject().FindDescendant(name))
            HitCheckTran.emplace_back(bone);
}
