/*
 * Moves one fighter frame by frame and runs his state machine. Requests compete for a single slot,
 * request_, and OnUpdateState turns the winner into the current state. Priority decides who gets
 * the slot; force passes over it unless he lies dead. Position records from the server set place
 * and speed and then go through the same requests as local input. SetupBattleData has to come
 * first, as OnFrame does nothing without BattleData.
 */
#include "NorwendBattleFieldCharacterController.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/NetworkManager.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "protocol/norwendbattle_baseinformation_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"
#include "sound/SoundManager.h"
#include "world/objects/Places.h"

COMPONENT(NorwendBattleFieldCharacterController);

using namespace Norwend::ObjectState;
using Norwend::Zoz::NetworkManager;
using Norwend::Zoz::SoundManager;
using UpdateType = Norwend::Network::mission_protocol::enum_norwendbattle_object_update_type;

void NorwendBattleFieldCharacterController::SetupBattleData(NorwendBattleBattleData& battleData) {
    BattleData = battleData;
    battleData.IsCharacterDead = {this, [this] { return IsDead(); }};
    remotePosition_ = defaultPosition_ = Here();
    requestingRotation_ = reportedYaw_ = GetObject().LocalAngles().y;
    // Built in the order of the enum, so a state's number is its index in states_.
    for (std::size_t i = 0; i < states_.size(); ++i)
        states_[i] = CreateState(static_cast<State>(i));
    // This only queues IDLE; it begins with the first OnUpdateState.
    RequestChangeState(State::IDLE);
}

// ---- Requests

static bool IsLying(NORWENDBATTLE_OBJECT_STATE state) {
    using enum NORWENDBATTLE_OBJECT_STATE;
    return state == DEAD || state == DEAD_LOOP || state == POOL;
}

// The new state must rank at least as high as both the running and the queued one. Equal rank is
// enough, so of two equals the later wins the slot.
bool NorwendBattleFieldCharacterController::CanFollow(State state, bool allowSame) const {
    return (allowSame || !IsOrWillBe(state)) &&
           GetStatePriority(state) >= std::max(GetStatePriority(current_.state), GetStatePriority(request_.state));
}

// Whoever lies there only gets up to live again, and no late move saves anybody from a death that has been told: nor
// does a return that hasn't begun.
bool NorwendBattleFieldCharacterController::CanForce(State state) const {
    if (state == State::RESURRECTION || (state == State::DEAD && request_.state == State::RESURRECTION) ||
        (request_.state == State::DEAD && current_.state == State::RESURRECTION))
        return true;
    // A queued DEAD is already the state to beat, though he may still be in MOVE until the next
    // OnUpdateState. A forced IDLE that arrives in between is measured against DEAD.
    const State strongest = request_.state == State::DEAD ? State::DEAD : current_.state;
    return !IsLying(strongest) || GetStatePriority(state) >= GetStatePriority(strongest);
}

bool NorwendBattleFieldCharacterController::RequestChangeState(State state, const Addition& addition, bool force,
                                                               bool allowSame) {
    // A refused force still gets its chance by priority. An accepted one doesn't look at
    // allowSame, so it can start the running state afresh.
    if (!(force && CanForce(state)) && !CanFollow(state, allowSame))
        return false;
    request_ = {state, addition};
    return true;
}

bool NorwendBattleFieldCharacterController::RequestStateDamage(float damage, float fullHp) {
    constexpr float serious_damage_rate = 0.25f;
    // Only a hit of at least a quarter of the full health staggers him: of 1000, 250 does and 249
    // doesn't.
    return damage >= serious_damage_rate * fullHp && RequestChangeState(State::DAMAGE);
}
// Aiming has to win by priority. Leaving it is forced, so the rank of the aiming state can't hold
// him there, though CanForce still guards the dead.
bool NorwendBattleFieldCharacterController::RequestChangeToAdsMode(bool active) {
    return active ? RequestChangeState(State::ADS_START) : RequestChangeState(State::IDLE, {}, true);
}
bool NorwendBattleFieldCharacterController::RequestJump(bool force) {
    if (!RequestChangeState(State::JUMP, {}, force))
        return false;
    // The jump keeps the speed he had when it was accepted; a refused one leaves airSpeed_ alone.
    airSpeed_ = worldSpeed_;
    return true;
}
// More than a question: a yes has queued MOVE. The same state is allowed, so held input goes on
// passing while he already moves.
bool NorwendBattleFieldCharacterController::CanHorizonalMoveByHumanInput() {
    return !IsDead() && !IsRequestJumping() && RequestChangeState(State::MOVE, {}, false, true);
}

// A queued DEAD counts at once, and RESURRECTION counts until the state after it has begun, so he
// can't act while getting up.
bool NorwendBattleFieldCharacterController::IsDead() const {
    return request_.state == State::DEAD || IsLying(current_.state) || current_.state == State::RESURRECTION;
}
static bool IsAiming(NORWENDBATTLE_OBJECT_STATE state) {
    using enum NORWENDBATTLE_OBJECT_STATE;
    return state == ADS_START || state == ADS_IDLE || state == ADS_FIRE;
}
bool NorwendBattleFieldCharacterController::IsAdsMode() const {
    return IsAiming(current_.state);
}

// ---- Shots

bool NorwendBattleFieldCharacterController::IsDrivenHere() const {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto character = battle ? battle->GetFieldCharacter(BattleData->ObjectID) : nullptr;
    return character && character->IsLocalCharacter;
}

void NorwendBattleFieldCharacterController::RequestFire(const Shot& shot) {
    const auto& skill = *shot.skillData;
    const auto bullets = NorwendBattleBulletManager::GetInstance();
    // A skill whose state isn't ATTACK fires at once and leaves his state alone. The others start
    // ATTACK with the shot in the addition, or join the one that runs.
    if (static_cast<State>(skill.objectState) != State::ATTACK) {
        if (bullets)
            bullets->CreateBullet(*BattleData, shot);
    } else if (current_.state != State::ATTACK || !current_.addition.skill) {
        RequestChangeState(State::ATTACK, {.skill = shot});  // which fires in its time
    } else {
        // With skill 100 running as a multi skill whose freeParam2 is 101, shots of 100 and 101
        // fire now and one of 102 makes no bullet here.
        const auto& running = *current_.addition.skill->skillData;
        const bool isNextOfSeries = running.IsMultiSkill() && running.freeParam2 == skill.code;
        if (bullets && (isNextOfSeries || running.code == skill.code)) {
            Shot next = shot;
            next.partsData = nullptr;
            bullets->CreateBullet(*BattleData, next);
        }
    }
    // IsDrivenHere is true only if there is a battle, so the instance needs no second test. Shots
    // of those driven elsewhere aren't sent from here.
    if (shot.IsLocal && IsDrivenHere())
        NorwendBattleManager::GetInstance()->Hits->RequestSendFire(BattleData->ObjectID, shot);
}

// ---- A frame

void NorwendBattleFieldCharacterController::OnFrame() {
    constexpr float lowest_height = -100;
    if (!BattleData)
        return;
    if (drive_ == Drive::Local) {
        const Vector3 before = Here();
        // The place is taken before and after the move, because FeelObstacle judges by the way
        // really made, not by the speed alone.
        UpdateTransform();
        FeelObstacle((Here() - before).Flat());
    } else if (drive_ == Drive::Remote) {
        UpdateTransformRemote();
    }
    OnUpdateState();
    if (Here().y < lowest_height)
        ResetPosition();
    // groundPos_ is set only between death and the return to life. It keeps the body from sinking
    // below the ground found under it.
    if (groundPos_ && Here().y < groundPos_->y)
        GetObject().SetPosition(*groundPos_);
}

// Whoever goes on pushing feels it once.
void NorwendBattleFieldCharacterController::FeelObstacle(Vector3 moved) {
    constexpr float kSlowest = 2, kLost = 0.5f, kPause = 0.5f, kSoft = 0.6f, kDull = 0.5f;
    const Vector3 speed = worldSpeed_.Flat();
    // Both sides carry the speed as a factor. At speed 4 and 0.02 seconds a free way gives 0.08 *
    // 4 = 0.32, so less than 0.16, half the way, counts as stopped.
    const bool isStopped = IsGroundActionLevel() && speed.Length() > kSlowest &&
                           Dot(moved, speed) < speed.SquaredLength() * Time::Delta() * kLost;
    constexpr float kEach = 5;  // second: on stones it rises and slips back
    const float usual = speed.SquaredLength() * Time::Delta();
    const float part = speed.Length() > kSlowest && usual > 0 ? Dot(moved, speed) / usual : 1;
    // Smoothed so that one bad frame doesn't count. At 0.02 seconds a tenth of the gap closes each
    // frame: fully blocked, progress_ falls from 1 to about 0.48 in seven frames, and only then
    // does stuckFor_ grow. The limit of 1 keeps a long frame from overshooting.
    progress_ += (part - progress_) * std::min(kEach * Time::Delta(), 1.0f);
    stuckFor_ = progress_ < kLost ? stuckFor_ + Time::Delta() : 0;
    if (!isStopped) {
        freeFor_ += Time::Delta();
        return;
    }
    // Each stopped frame sets freeFor_ back to 0, so the bump is felt only after half a second
    // without a stop.
    if (std::exchange(freeFor_, 0.0f) < kPause)
        return;
    onBumped.Raise();
    if (BattleData->IsSelf())
        SoundManager::OneShotSE(::Sound::SEID::NorwendBattleSelfDamage, {}, "Bump", kSoft, kDull);
}

void NorwendBattleFieldCharacterController::OnUpdateState() {
    const auto active = [this]() -> auto& {
        return states_[static_cast<std::size_t>(current_.state)];
    };
    if (request_.state != State::NONE) {
        if (active())
            active()->OnStateEnd();
        const State before = current_.state;
        // The slot is emptied before OnStartState runs, so a request made in there is kept for the
        // next pass instead of being wiped out.
        current_ = std::exchange(request_, {});
        active()->OnStartState(*this, current_.addition);
        OnStateChanged(before, current_.state);
    }
    if (active())
        active()->OnUpdateState();
}

void NorwendBattleFieldCharacterController::OnStateChanged(State before, State now) {
    const auto mix = [this](const char* snapshot, float seconds) {
        if (BattleData->IsSelf())
            SoundManager::ChangeMixerSnapshot(snapshot, seconds);
    };
    switch (now) {
        case State::IDLE:
            // Getting up ends here, not in RESURRECTION: only now does the capsule get its size
            // back.
            if (IsLying(before) || before == State::RESURRECTION) {
                onRevival.Raise();
                OnCharacterController();
                mix("Default", 0.1f);
            } else if (before == State::MOVE) {
                Report(UpdateType::movestop);
            }
            break;
        case State::JUMP:
            Report(UpdateType::jump);
            break;
        case State::ADS_START:
            onAdsModeStart.Raise();
            break;
        case State::ADS_IDLE:
            onADSModeOn.Raise();
            break;
        case State::DEAD:
            OffCharaController();
            mix("KVB_Test", 1);
            break;
        default:
            break;
    }
    // Going from ADS_START to ADS_IDLE or ADS_FIRE is still aiming and raises nothing. Death
    // raises it even if he wasn't aiming.
    if (now == State::DEAD || (IsAiming(before) && !IsAiming(now)))
        onADSModeOff.Raise();
}

void NorwendBattleFieldCharacterController::Report(std::uint32_t type, Vector3 speed) const {
    const auto battle = NorwendBattleManager::GetInstance();
    if (drive_ == Drive::Local && battle)
        battle->Input->SendPosition(*this, type, speed);
}

// ---- The dead

void NorwendBattleFieldCharacterController::OffCharaController() {
    constexpr float ground_ray_check_range = 10;
    const auto ground = Places::Below(Here(), ground_ray_check_range);
    // With no ground within 10 below him there is nothing to hold him, and OnFrame lets him go on
    // down.
    groundPos_ = ground ? std::optional(ground->point) : std::nullopt;
    auto& capsule = *BattleData->CharacterCtrl;
    if (capsule.height > 0)  // who dies twice had his size the first time
        sizeBefore_ = Size{capsule.radius, capsule.height};
    capsule.radius = capsule.height = 0;
}
void NorwendBattleFieldCharacterController::OnCharacterController() {
    groundPos_.reset();
    auto& capsule = *BattleData->CharacterCtrl;
    if (sizeBefore_ && capsule.height == 0) {  // else it has been given one for its new life
        capsule.radius = sizeBefore_->radius;
        capsule.height = sizeBefore_->height;
    }
    sizeBefore_.reset();
}

// ---- From the server

void NorwendBattleFieldCharacterController::ResetInput() {
    existForceForward_ = existForceHorizontal_ = false;
    force_ = slidingSpeed_ = {};
}
// Nothing is left of the way that it was on.
void NorwendBattleFieldCharacterController::Halt() {
    ResetInput();
    worldSpeed_ = airSpeed_ = {};
    fallVelocity_ = 0;
}

void NorwendBattleFieldCharacterController::OnRecvRemotePositionUpdate(const PositionRecord& record) {
    const Vector3 position = NetworkManager::s4cVector3(record.position),
                  speed = NetworkManager::s4cVector3(record.vec);
    // A place or speed that isn't a number, or a type beyond shootingmode, drops the whole record
    // before anything has been changed.
    if (!Places::IsNumber(position) || !Places::IsNumber(speed) || record.type > UpdateType::shootingmode)
        return;
    const bool isTurn = record.type == UpdateType::rotate;
    if (!isTurn)
        toldAgo_ = 0;
    if (record.type == UpdateType::sync || record.type == UpdateType::movestop)
        ResetInput();
    // A turn brings only a new yaw, so the last known place is given again. A jump leaves place
    // and yaw as they are.
    if (record.type != UpdateType::jump)
        SyncPositionAndRotation(isTurn ? remotePosition_ : position, record.position.w,
                                record.type == UpdateType::sync || record.type == UpdateType::shootingmode);
    switch (static_cast<UpdateType::Value>(record.type)) {
        case UpdateType::move:
            worldSpeed_ = speed;
            RequestChangeState(State::MOVE);
            break;
        case UpdateType::touchground:
            worldSpeed_ = {};
            break;
        case UpdateType::jump:
            // RequestJump copies worldSpeed_ into airSpeed_, so the jump goes on with the speed
            // that stands now; the speed in this record isn't used.
            RequestJump(true);
            break;
        case UpdateType::sync:
        case UpdateType::movestop:
        case UpdateType::blowoff:
            Stand();
            break;
        case UpdateType::shootingmode:
            RequestChangeState(record.state == 1 ? State::ADS_START : State::IDLE, {}, true);
            break;
        default:
            break;
    }
    // Movestop, touchground and shootingmode mark him as stopped; move, jump and blowoff clear the
    // mark. Sync and turns say nothing about it and leave it.
    if (record.type != UpdateType::sync && !isTurn)
        isRemoteRemoveStopped_ = record.type == UpdateType::movestop || record.type == UpdateType::touchground ||
                                 record.type == UpdateType::shootingmode;
}

void NorwendBattleFieldCharacterController::OnRecvObjectResurrection(const BaseRecord& record) {
    // Old speed and fall are cleared first, or they would carry him away from the place he returns
    // to.
    Halt();
    if (const auto battle = NorwendBattleManager::GetInstance(); battle && !BattleData->IsMob()) {
        battle->Effects->CreateNorwendBrokenEffect(*BattleData);
        battle->Effects->RemovePartsBreakEffect(BattleData->ObjectID);
    }
    if (const Vector3 position = NetworkManager::s4cVector3(record.position); Places::IsNumber(position))
        SyncPositionAndRotation(position, record.position.w, true);
    RequestChangeState(State::RESURRECTION, {}, true);
    // Cleared now, not when IDLE begins: if he died on ground at height 5 and returns at height 2,
    // OnFrame would lift him back to 5.
    groundPos_.reset();
}
