#include "BattleCameraControl.h"

#include <algorithm>
#include <cmath>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/MobBattleData.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Collider.h"
#include "engine/Time.h"
#include "field/blocks/BlockManager.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MapInfo.h"
#include "masterdata/MobData.h"
#include "masterdata/lookups/Maps.h"
#include "models/war/WarModel.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;

static constexpr float kBehind = 0.2f;  // of its distance: so much nearer to it than the middle of all lies the point

BattleCameraControl::BattleCameraControl(SceneObject& cameraRoot) : CameraControl(cameraRoot) {
    emptyTarget_ = Rig().AddChild("BattleEmptyCameraTarget");
    Rig().SetLocalPose({});
    SetTargetObject(emptyTarget_);
    IsAutoPositioning = Config::GetGameConfig().IsBattleAutoCamera.value();
    const auto blocks = BlockManager::GetInstance();
    if (const auto map = blocks ? MapTableHelper::Get(blocks->NowBlockMapID) : nullptr)
        SetMapSize({map->battlemapSizeX, map->battlemapSizeY});
    AttachInputControlEvent();
}

void BattleCameraControl::FinalizeCameraControl() {
    DetachInputControlEvent();
    OnOpeningAnimationFinishing.Clear();
    EndFlights();
    if (emptyTarget_)
        emptyTarget_->Destroy();
}

void BattleCameraControl::SetMapSize(Vector2 size) {
    movableRange_ = size / 2;
}

bool BattleCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Attribute = attributes;
    Depth = attributes.Depth;
    VerticalAngle = attributes.VerticalAngle;
    SetFieldOfView(attributes.FieldOfView);
    if (collider_)
        collider_->radius = attributes.ColliderRadius;
    ResetControllParameters();
    return true;
}

void BattleCameraControl::ResetControllParameters() {
    FieldOfViewSetTo = FieldOfView();
    IsDragging = isTurning_ = false;
    glide_.Stop();
    raidHeight_ = 0;
    actor_.InitializeActor();
    focus_.Forget();
}

void BattleCameraControl::AttachCollider(SphereCollider& collider) {
    collider_ = collider;
    collider.isTrigger = true;
    collider.SetEnabled(false);   // but in flights
    Root().Require<RigidBody>();  // else nobody tells it of those before the lens
}

// ---- Whose battle it is

void BattleCameraControl::InitializeCameraFocusTargetCharacters(std::uint32_t playerId) {
    const auto battle = BattleManager::GetInstance();
    raidBody_ = nullptr;
    std::vector<Ref<BattleObjectData>> characters, norwends;
    if (battle) {
        const bool areNorwendsSeen = !Norwend::Models::WarModel::Get().IsNowWarMode() && !battle->IsArenaBattle();
        for (const auto& [id, one] : battle->CharacterList) {
            if (!one)
                continue;
            const auto mob = one->mobData();
            if (battle->IsRaidBattle() && mob && mob->mobType == NorwendData::MOB_TYPE::BONE)
                raidBody_ = one;
            playerId = playerId ? playerId : one->PlayerID;
            if (one->PlayerID != playerId || playerId == 0)
                continue;
            if (one->IsNorwend() && areNorwendsSeen)
                norwends.push_back(one);
            else if (one->IsPlayer() && !one->IsNorwendParts())
                characters.push_back(one);
        }
    }
    focus_.Set(std::move(characters), std::move(norwends));
    ChooseSide();
    HorizontalAngle = HeadingTo();
    if (emptyTarget_)
        emptyTarget_->SetLocalPosition(MiddleOfFight().value_or(LookAtMiddle(focus_.MiddleOfAll(targetMoveTo_))));
    further_ = furtherTo_;
    InitializeCameraPosition();
}

void BattleCameraControl::InitializeCameraPosition() {
    if (!emptyTarget_)
        return;
    targetMoveTo_ = emptyTarget_->LocalPosition();
    actor_.InitializeActor();
    LookFrom(PlaceFor(targetMoveTo_), 1);
}

void BattleCameraControl::MoveTargetWithViewportPointEdge(Vector2 point) {
    const auto push = [](float part) { return !IsAtEdge(part) ? 0 : part < 0.5f ? part - 1 : part; };
    if (emptyTarget_)
        targetMoveTo_ = emptyTarget_->LocalPosition() +
                        Quaternion::Euler(0, HorizontalAngle, 0) * Vector3(push(point.x), 0, push(point.y)) * 2;
    actor_.StopActorZoom();
}

// ---- Each frame

Vector3 BattleCameraControl::Heading() const {
    return Quaternion::Euler(0, HorizontalAngle, 0) * Vector3::Forward();
}

// In a raid it looks past the point at the enemy.
void BattleCameraControl::LookPast(Vector3 point) {
    if (!raidBody_)
        return;
    const Vector3 body = raidBody_->GetObject().Position();
    if ((body - point).Length() >= 1)
        headingMoveTo_ = Places::Yaw(point, body).value_or(headingMoveTo_);
}

Vector3 BattleCameraControl::LookAtMiddle(Vector3 middle) const {
    return middle == targetMoveTo_ ? middle : middle - Vector3(0, 0, kBehind * Depth);
}
Vector3 BattleCameraControl::FindFocus(float seconds) {
    return LookAtMiddle(focus_.Find(seconds, raidBody_ ? Vector2() : movableRange_ / 3, targetMoveTo_));
}

Vector3 BattleCameraControl::ChooseTarget(float seconds) {
    if (!IsAutoPositioning)
        draggedTime_ = 0;  // once it looks for something again, it does so at once
    if (AutoTrackingTarget)
        return Rig().ToLocal(AutoTrackingTarget->Position());
    if (glide_.IsOn() && !IsDragging) {
        emptyTarget_->SetLocalPosition(emptyTarget_->LocalPosition() + glide_.Step(seconds));
        return emptyTarget_->LocalPosition();
    }
    if (!IsAutoPositioning)
        return raidBody_ ? raidBody_->GetObject().Position() : targetMoveTo_;
    if (draggedTime_ > 0) {
        draggedTime_ -= seconds;
        return targetMoveTo_;
    }
    if (const auto middle = MiddleOfFight())
        return *middle;
    const Vector3 found = FindFocus(seconds);
    LookPast(found);
    return raidBody_ ? raidBody_->GetObject().Position() : found;
}

void BattleCameraControl::OnUpdate() {
    constexpr float kTurn = 0.1f, kRise = 0.5f;
    const float seconds = Time::Delta();
    PinchedDuration = std::max(PinchedDuration - seconds, 0.0f);
    if (!IsMove || !emptyTarget_)
        return;
    FadeWhoeverIsClose();
    HorizontalAngle = Maths::LerpAngle(HorizontalAngle, HeadingTo(), InThisFrame(kTurn));
    further_ = Maths::Lerp(further_, furtherTo_, InThisFrame(Attribute.PositionLerpSpeed));
    raidHeight_ = Maths::MoveTowards(raidHeight_, raidBody_ && IsUseSkillRangeMove ? 1 : 0, seconds / kRise);
    if (UseSkill) {
        if (flightTarget_) {
            targetMoveTo_ = flightTarget_->Position();
            MoveAndLook(seconds);
        }
        return KeepFlightInside();
    }
    if (IsAnimationRunning)
        return;
    if (const auto* fallen = focus_.FallenNorwend()) {
        glide_.Stop();
        targetMoveTo_ = fallen->GetObject().Position();
        LookPast(targetMoveTo_);
    } else {
        targetMoveTo_ = ChooseTarget(seconds);
        if (!IsAutoPositioning || raidBody_ || SeesAlongFight())
            actor_.StopActorZoom();
        if (!IsAnimationDisabled && !IsAnimationDisabledFromTarget)
            actor_.UpdateActor(seconds);
    }
    MoveAndLook(seconds);
}

void BattleCameraControl::MoveAndLook(float seconds) {
    MoveTarget(seconds);
    LookFrom(PlaceFor(emptyTarget_->Position()), InThisFrame(Attribute.CollisionAvoidanceSpeedRate));
}

// A friend right before the lens fills a corner and hides the others: he isn't seen while the picture's lower edge cuts
// him off at the waist. Flights show whom they are about.
void BattleCameraControl::FadeWhoeverIsClose() const {
    constexpr float kClose = 0.9f, kFadeSpeed = 6;  // the former of the way to what it looks at
    constexpr Vector3 kWaist{0, 0.9f, 0};
    const auto battle = BattleManager::GetInstance();
    const auto* camera = Camera::Main();
    if (!battle || !camera)
        return;
    const Vector3 eye = camera->GetObject().Position();
    const float close = IsAnimationRunning || UseSkill ? 0 : Distance(eye, emptyTarget_->Position()) * kClose;
    for (const auto& [id, one] : battle->CharacterList) {
        if (!one || !one->ColorCtrl || !one->IsPlayer() || one->IsEnemy())
            continue;
        const Vector3 place = one->GetObject().Position();
        const bool isCutOff = Distance(eye, place) < close && camera->WorldToViewportPoint(place + kWaist).y < 0;
        one->ColorCtrl->SetAlpha(isCutOff ? 0 : 1, kFadeSpeed);
    }
}

// Of land and bridges. What stands there is looked past.
static float HeightOver(Vector3 point) {
    constexpr float kSky = 30;
    for (const auto& hit :
         Physics::RaycastAll({point + Vector3(0, kSky, 0), {0, -1, 0}}, kSky, Norwend::Zoz::LayerUtility::MapCollision))
        if (dynamic_cast<const MeshCollider*>(hit.collider.Get()))
            return hit.point.y - point.y;
    return 0;
}

// Hills and walls stand around the flat middle: it follows the ground, comes before walls at once, and goes back
// slowly.
void BattleCameraControl::LookFrom(Vector3 place, float part) {
    const Vector3 point = emptyTarget_->Position();
    higher_ = Maths::Lerp(higher_, HeightOver(point), part);
    const Vector3 lift{0, higher_, 0}, seen = GetLookAtPosition(point) + lift, wanted = place + lift;
    const float blocked = Distance(BeforeWalls(seen, wanted), wanted);
    nearer_ = std::max(blocked, Maths::Lerp(nearer_, blocked, part));
    const float left = Distance(seen, wanted) - nearer_;
    const Vector3 above{0, std::clamp(kNearest - left, 0.0f, nearer_), 0};
    Root().SetPosition(wanted + Places::Direction(wanted, seen) * nearer_ + above);
    Root().LookAt(seen);
}
Vector3 BattleCameraControl::BeforeWalls(Vector3 seen, Vector3 place) const {
    const Ray ray{seen, Places::Direction(seen, place)};
    const auto wall = FirstWall(ray, Attribute.ColliderRadius, Distance(seen, place));
    return wall ? ray.At(wall->distance) : place;
}

// A small way isn't worth it; once it moves, it goes on for a while.
void BattleCameraControl::MoveTarget(float seconds) {
    constexpr float kFollowing = 1.5f;
    const float small = SeesAlongFight() ? 0.25f : 1;  // where nobody has room beside him
    Vector3 place = emptyTarget_->LocalPosition();
    if (IsDragging || glide_.IsOn()) {
        targetMoveTo_ = place;
        actor_.StopActorZoom();
    } else {
        movingTime_ = std::max(movingTime_ - seconds, 0.0f);
        if (Distance(place, targetMoveTo_) > small)
            movingTime_ = kFollowing;
        if (movingTime_ > 0) {
            place = Lerp(place, targetMoveTo_, InThisFrame(Attribute.PositionLerpSpeed));
            actor_.StopActorZoom();
        }
    }
    if (movableRange_ != Vector2()) {
        place.x = Maths::Clamp(place.x, -movableRange_.x, movableRange_.x);
        place.z = Maths::Clamp(place.z, -movableRange_.y, movableRange_.y);
    }
    emptyTarget_->SetLocalPosition(place);
}

Vector3 BattleCameraControl::PlaceFor(Vector3 point) const {
    const float away =
        std::max(Maths::Clamp(Depth + further_, Attribute.DepthMin, Attribute.DepthMax) - actor_.ActorZoomOffset, 0.0f);
    const float usual = point.y + away * std::tan(Slope() * Maths::kDegreesToRadians);
    Vector3 place = point - Heading() * away;
    place.y = Maths::Lerp(std::min(usual, Attribute.HeightLimit), Attribute.HeightLimit, raidHeight_);
    return place;
}

// ---- The player's fingers

void BattleCameraControl::AttachInputControlEvent() {
    CameraControl::AttachInputControlEvent();
    if (const auto battle = BattleManager::GetInstance()) {
        following_.Add(battle->OnAddObject, this, &BattleCameraControl::OnAddObject);
        following_.Add(battle->OnDeleteObject, this, &BattleCameraControl::OnDeleteObject);
    }
}

void BattleCameraControl::OnPressed(SceneObject* ui, bool pressed, Vector2 position) {
    if (ui || !pressed || !EnableInteractive)
        return;
    PressStartPosition = position;
    glide_.Stop();
}

void BattleCameraControl::OnDragged(SceneObject* startUi, SceneObject*, Vector2 delta, Vector2 position) {
    constexpr float kStays = 2, kRaidTurn = 1 / 12.0f;
    if (startUi)
        return;
    if (!EnableInteractive || PinchedDuration > 0) {
        IsDragging = false;  // it goes on from where the finger is then
        PressStartPosition.reset();
        return;
    }
    focus_.Forget();
    draggedTime_ = kStays;
    if (const auto battle = BattleManager::GetInstance(); battle && std::exchange(AutoTrackingTarget, nullptr))
        battle->Orders->UnfocusCharacter();
    if (raidBody_)
        headingMoveTo_ = Places::WithinTurn(headingMoveTo_ + delta.x * kRaidTurn);
    else
        Pan(delta, position);
}

// The point goes the other way, so that the ground stays under the finger. Lengths count in halves of the screen's
// height.
void BattleCameraControl::Pan(Vector2 delta, Vector2 position) {
    const Vector2 way = DragTo(delta, position) / (Display::Size().y / -2);
    const Vector3 step = Quaternion::Euler(0, HorizontalAngle, 0) * Vector3(way.x, 0, way.y) * Depth * 0.25f *
                         Attribute.HorizontalMoveSpeedRatio;
    if (emptyTarget_)
        emptyTarget_->SetLocalPosition(emptyTarget_->LocalPosition() + step);
    glide_.Push(step, Attribute);
}

void BattleCameraControl::OnDragEnd() {
    IsDragging = isTurning_ = false;
    LastPinchedDistance = 0;
    PinchedDuration > 0 ? glide_.Stop() : glide_.LetGo();
}

void BattleCameraControl::OnDraggedMouseRightButton(SceneObject* startUi, SceneObject*, Vector2 delta, Vector2) {
    const float right = Config::GetGameConfig().IsReverseCameraOperationLR.value() ? -1 : 1;
    if (!startUi && EnableInteractive && PinchedDuration <= 0)
        Turn(right * delta.x * Attribute.HorizontalMoveSpeedRatio);
}

void BattleCameraControl::Turn(float angle) {
    if (!std::exchange(isTurning_, true))
        return;
    const float heading = Maths::DeltaAngle(0, headingMoveTo_) + angle;
    if (std::abs(heading) <= static_cast<float>(Attribute.HorizontalAngleLimit))
        headingMoveTo_ = std::abs(heading) <= 1 ? 0 : heading;
}

void BattleCameraControl::OnPinched(SceneObject* startUi, Vector2 first, Vector2 second) {
    constexpr float kAngle = 0.5f, kPixel = 1, kAmountOfPixel = 0.01f;
    if (startUi || !EnableInteractive)
        return;
    BeginPinch();
    glide_.Stop();
    const Vector2 way = second - first;
    const float angle = std::atan2(way.y, way.x) * Maths::kRadiansToDegrees, distance = way.Length();
    const float turned = Maths::DeltaAngle(std::exchange(LastPinchedAngle, angle), angle);
    const float before = std::exchange(LastPinchedDistance, distance);
    if (before == 0)
        return;
    if (std::abs(turned) > kAngle)
        Turn(turned);
    if (std::abs(distance - before) > kPixel)
        UpdateCameraDistance((distance - before) * kAmountOfPixel);
}

void BattleCameraControl::OnScrolled(SceneObject* ui, float amount) {
    if (!ui && EnableInteractive)
        UpdateCameraDistance(amount);
}
