#include <algorithm>
#include <cmath>

#include "BattleCameraControl.h"
#include "battle/party/BattleManager.h"
#include "characters/actions/ActionData.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "engine/Animation.h"
#include "engine/Collider.h"
#include "engine/Random.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/Places.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;

// ---- Over the map, when a battle begins

void BattleCameraControl::RunOpeningAnimation(const std::string& name) {
    const float depth = std::ceil(movableRange_.y * 2);
    const char* usual = depth < 31   ? "BattleFieldOverview30"
                        : depth < 36 ? "BattleFieldOverview35"
                                     : "BattleFieldOverview40";
    IsAnimationRunning = true;
    EnableInteractive = false;
    flight_ = Root().Get<CameraComponent>().Start(PlayOpening(name.empty() ? usual : name));
    if (!flight_.IsRunning() && IsAnimationRunning)
        EndOpening();
}

Routine BattleCameraControl::PlayOpening(std::string name) {
    if (SeesAlongFight()) {  // the flights are made for wide screens
        constexpr float kSeconds = 2.8f;
        for (float passed = 0; passed < kSeconds; passed += Time::Delta()) {
            ComeToFight(1 - passed / kSeconds);
            co_await NextFrame();
        }
        ComeToFight(0);
    } else if (HasClip(name)) {
        Player().Play(name);
        while (Player().IsPlaying(name))
            co_await NextFrame();
    }
    EndOpening();
}

void BattleCameraControl::EndOpening() {
    IsAnimationRunning = false;
    EnableInteractive = true;
    actor_.InitializeActor();
    OnOpeningAnimationFinishing.Raise();
    OnOpeningAnimationFinishing.Clear();
}

void BattleCameraControl::EndFlights() {
    FinishSkillAnimation();
    if (!IsAnimationRunning || !emptyTarget_)
        return;
    flight_.Stop();
    Player().Stop();
    if (auto* joint = Joint())
        joint->SetLocalPose({});
    EndOpening();
}

// ---- With a skill

static bool IsUsingSkill(const NorwendObjectData& user) {
    return user.StateCtrl && user.StateCtrl->GetActiveState() == Norwend::ObjectState::OBJECT_STATE::SP_ATK_REMOTE;
}

// Whoever fights a giant stands so near to it that a flight around him would see its back.
static bool IsRoomAroundFighters() {
    constexpr float kGiant = 1.1f;
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return true;
    const auto isGiant = [](const auto& one) {
        return one && one->IsEnemy() && !one->IsDead() && one->BodyRadius > kGiant;
    };
    return !battle->IsRaidBattle() && battle->CharacterList.Select(isGiant).empty();
}

// A heavy one shows nothing but the user, a light one goes with him.
void BattleCameraControl::PreparationSkillCameraAnimation(NorwendObjectData& user, const ActionCameraEffectData& action,
                                                          float& time) {
    constexpr int kHeavyOfHundred = 50;
    if (!IsUsingSkill(user))
        return;
    const bool hasBoth = action.HeavySkillAnimationCode && action.LightSkillAnimationCode;
    const bool isHeavy =
        hasBoth ? IsRoomAroundFighters() && Random::Range(0, 100) < kHeavyOfHundred : !action.LightSkillAnimationCode;
    isHeavy_[user.ObjectID] = isHeavy;
    if (!isHeavy)
        time = action.LightSkillAnimationStartTime;
}

void BattleCameraControl::StartSkillCameraAnimation(NorwendObjectData& user, const ActionCameraEffectData& action) {
    if (Config::GetGameConfig().IsDontUseSkillCamera.value() || IsAnimationDisabled || IsAnimationDisabledFromTarget ||
        !IsAutoPositioning || IsAnimationRunning || UseSkill || !IsUsingSkill(user) ||
        (!action.LightSkillAnimationCode && !IsRoomAroundFighters()))
        return;
    const auto chosen = isHeavy_.find(user.ObjectID);
    const bool isHeavy = chosen == isHeavy_.end() ? action.HeavySkillAnimationCode != 0 : chosen->second;
    const std::uint32_t code = isHeavy ? action.HeavySkillAnimationCode : action.LightSkillAnimationCode;
    const std::string name = FormatText("{0:0000}", code);
    if (!code || !HasClip(name))
        return;
    UseSkill = true;
    flightName_ = name;
    if (collider_)
        collider_->SetEnabled(true);
    if (isHeavy) {
        Rig().SetPosition(user.GetObject().Position());
        Rig().SetAngles({0, user.GetObject().Angles().y, 0});
    } else {
        flightTarget_ = user.GetObject();
    }
    flight_ = Root().Get<CameraComponent>().Start(
        PlaySkill(name, isHeavy ? action.HeavySkillAnimationPlaySeconds : action.LightSkillAnimationPlaySeconds));
}

// It may be cut off before its end.
Routine BattleCameraControl::PlaySkill(std::string name, float seconds) {
    Player().Play(name);
    const double end = seconds > 0 ? Time::Now() + seconds : std::numeric_limits<double>::infinity();
    while (Player().IsPlaying(name) && Time::Now() < end)
        co_await NextFrame();
    FinishSkillAnimation();
}

void BattleCameraControl::StopCameraAnimation(const std::string& /*clipName*/) {
    FinishSkillAnimation();
}

void BattleCameraControl::FinishSkillAnimation() {
    if (!std::exchange(UseSkill, false))
        return;
    flight_.Stop();
    for (const auto& one : std::exchange(invisible_, {}))
        if (one && one->IsEnable)
            one->SetVisible(true);
    Player().Stop(flightName_);
    Rig().SetLocalPose({});
    if (auto* joint = Joint())
        joint->SetLocalPose({});
    if (collider_)
        collider_->SetEnabled(false);
    flightTarget_ = nullptr;
    if (raidBody_)
        targetMoveTo_ = FindFocus(0);
}

// Between the lens and whoever uses the skill.
static std::vector<Ref<BattleObjectData>> FriendsBefore(Vector3 user, Vector3 lens) {
    constexpr Vector3 kChest{0, 1, 0};
    constexpr float kAside = 0.8f;
    const Vector3 ahead = Places::Direction(lens, user);
    std::vector<Ref<BattleObjectData>> friends;
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList) {
            if (!one || one->IsEnemy() || !one->IsEnable || !one->ColorCtrl)
                continue;
            const Vector3 place = one->GetObject().Position() + kChest - lens;
            const float along = Dot(place, ahead);
            if (along > 0 && along < Distance(lens, user) - kAside && (place - ahead * along).Length() < kAside)
                friends.push_back(one);
        }
    return friends;
}

// Walls and hills stand around the map, and friends before the lens.
void BattleCameraControl::KeepFlightInside() {
    constexpr Vector3 kChest{0, 1, 0};
    if (const auto* camera = Camera::Main())
        for (const auto& one : FriendsBefore((flightTarget_ ? flightTarget_->Position() : Rig().Position()) + kChest,
                                             camera->GetObject().Position()))
            if (!std::ranges::count(invisible_, one)) {
                one->SetVisible(false);
                invisible_.push_back(one);
            }
    if (movableRange_ == Vector2())
        return;
    if (!flightTarget_) {
        const Vector3 place = Root().Position();
        if (std::abs(place.x) > movableRange_.x || std::abs(place.z) > movableRange_.y)
            Rig().SetRotation(Rig().Rotation() * Quaternion::Euler(0, place.x < 0 ? 90 : -90, 0));
        Root().SetPosition(BeforeWalls(Rig().Position() + kChest, Root().Position()));
        return;
    }
    auto* joint = Joint();
    if (!joint)
        return;
    Vector3 place = joint->Position();
    const Vector2 most{movableRange_.x + Attribute.DepthMax, movableRange_.y + Attribute.DepthMax};
    place = {Maths::Clamp(place.x, -most.x, most.x), std::min(place.y, Attribute.HeightLimit),
             Maths::Clamp(place.z, -most.y, most.y)};
    joint->SetPosition(BeforeWalls(flightTarget_->Position() + kChest, place));
}

// Whoever stands before the lens isn't seen meanwhile.
void BattleCameraControl::OnTriggerBegin(Collider& other) {
    auto* one = other.GetObject().FindAbove<BattleObjectData>();
    const bool isFighter = LayerUtility::BattleCameraLayerMask >> other.GetObject().layer & 1;
    if (!UseSkill || !isFighter || !one || !one->IsEnable || !one->ColorCtrl)
        return;
    one->SetVisible(false);
    invisible_.emplace_back(*one);
}
