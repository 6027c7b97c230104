#include "FieldCameraControl.h"

#include <algorithm>
#include <array>

#include "core/ScreenUtility.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "engine/Input.h"
#include "engine/PointerRouter.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/SelfMovement.h"
#include "models/TheField.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

static Vector3 DirectionOf(float heading) {
    return Quaternion::Euler(0, heading, 0) * Vector3::Forward();
}

// ---- The map's data

bool FieldCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Depth = attributes.Depth;
    SetFieldOfView(attributes.FieldOfView);
    FieldOfViewSetTo = attributes.FieldOfView;
    if (collider_)
        collider_->radius = attributes.ColliderRadius;
    const float angle = hasData_ ? VerticalAngle : attributes.VerticalAngle;
    VerticalAngle = Maths::Clamp(angle, attributes.VerticalAngleMin, attributes.VerticalAngleMax);
    Attribute = attributes;
    hasData_ = true;
    IsDragging = isAngleMoving_ = false;
    draggedPosition_.reset();
    auto& config = Config::GetGameConfig();
    for (auto* scale : {&config.FieldCameraDepthScale, &config.FieldCameraFovScale})
        if (!(scale->value() >= 0 && scale->value() <= 1))
            scale->SetValue(0.5f);
    return true;
}

void FieldCameraControl::FinalizeCameraControl() {
    DetachInputControlEvent();
    DetachCollider();
}

// ---- Its place

float FieldCameraControl::FacingOfTarget() const {
    const auto target = cameraTargetObject();
    return target ? Places::Yaw(target->Forward()).value_or(0) : HorizontalAngle;
}
float FieldCameraControl::GetHorizontalCameraAngleBehindTargetObject() const {
    return Places::WithinTurn(FacingOfTarget() + 180);
}
float FieldCameraControl::CurrentDepth() const {
    const auto target = cameraTargetObject();
    return target ? (target->Position() - Root().Position()).Flat().Length() : 0;
}

void FieldCameraControl::SetVerticalAngle(float angle) {
    const auto raid = RaidManager::GetInstance();
    const bool isEnemyAbove = raid && raid->RaidInfo.phase;
    const float lowest = isEnemyAbove ? Attribute.VerticalAngleEnigma : Attribute.VerticalAngleMin;
    VerticalAngle = Maths::Clamp(angle, lowest, Attribute.VerticalAngleMax);
}
void FieldCameraControl::SetHorizontalAngle(float angle) {
    HorizontalAngle = Places::WithinTurn(angle);
}

Vector3 FieldCameraControl::PlaceAround(Vector3 target, Vector3 direction, float heightOffset) const {
    const float height = Depth * std::tan(VerticalAngle * Maths::kDegreesToRadians);
    Vector3 place = target + direction * Depth;
    place.y = height > Attribute.HeightLimit ? Attribute.HeightLimit : target.y + heightOffset + height;
    return place;
}

void FieldCameraControl::Place() {
    draggedScrollDelta_ = {};
    FieldOfViewSetTo = FieldOfView();
    horizontalAngleMoveTo_ = HorizontalAngle;
    const Vector3 target = GetCameraTargetPosition();
    Root().SetPosition(PlaceAround(target, DirectionOf(HorizontalAngle), 0));
    Root().LookAt(GetLookAtPosition(target));
}

void FieldCameraControl::InitializeCameraPosition() {
    HorizontalAngle = GetHorizontalCameraAngleBehindTargetObject();
    RestoreCameraPosition();
}
void FieldCameraControl::RestoreCameraPosition() {
    if (!cameraTargetObject())
        return;
    LoadZoom();
    Place();
}
void FieldCameraControl::InitializeCameraPositionToFace() {
    if (!cameraTargetObject())
        return;
    HorizontalAngle = FacingOfTarget();
    Depth = Attribute.Depth;
    SetFieldOfView(Attribute.FieldOfView);
    Place();
}

// ---- The player's fingers

void FieldCameraControl::AttachInputControlEvent() {
    draggedTouch_.reset();
    CameraControl::AttachInputControlEvent();
}
void FieldCameraControl::DetachInputControlEvent() {
    draggedTouch_.reset();
    CameraControl::DetachInputControlEvent();
}

// The left half is for walking, where the player wants that. The finger that turns goes on while others come and go.
void FieldCameraControl::OnPressed(SceneObject* ui, bool pressed, Vector2 position) {
    if (ui || !EnableInteractive)
        return;
    const int finger = Interface::pointer.finger;
    if (draggedTouch_ == finger)
        draggedTouch_.reset();
    if (!pressed || (draggedTouch_ && Input::FindTouch(*draggedTouch_)))  // its end over a button isn't heard here
        return;
    const bool isWholeScreen = !Config::GetGameConfig().IsSwipeFieldMove.value() && !IsPhotoMode;
    const auto isOpen = [](WindowIndex index) { return WindowManager::IsActiveWindow(index); };
    if (!isWholeScreen && position.x < ScreenUtility::ScreenWidthHalf() && !isOpen(WindowIndex::AvatarSetupSceneMenu) &&
        !isOpen(WindowIndex::AvatarSetup) && !isOpen(WindowIndex::FishingWindow))
        return;
    draggedScrollDelta_ = {};
    draggedPosition_.reset();
    draggedTouch_ = finger;
    PressStartPosition = position;
}

void FieldCameraControl::OnDragged(SceneObject* startUi, SceneObject*, Vector2, Vector2 position) {
    if (!EnableInteractive || PinchedDuration > 0)
        draggedPosition_.reset();  // it goes on from where the finger is then
    else if (!startUi && draggedTouch_ == Interface::pointer.finger)
        DragTo(position);
}
void FieldCameraControl::OnDraggedMouseRightButton(SceneObject* startUi, SceneObject*, Vector2, Vector2 position) {
    if (!startUi && EnableInteractive)
        DragTo(position);
}
void FieldCameraControl::DragTo(Vector2 position) {
    isAngleMoving_ = false;
    IsDragging = true;
    UpdateAngle(draggedPosition_.value_or(position) - position);
    draggedPosition_ = position;
}
void FieldCameraControl::OnDragEnd() {
    draggedPosition_.reset();
    LastPinchedDistance = 0;
    IsDragging = false;
}

void FieldCameraControl::UpdateAngle(Vector2 delta) {
    if (delta == Vector2())
        return;
    auto& config = Config::GetGameConfig();
    const float up = config.IsReverseCameraOperationUD.value() ? -1 : 1;
    const float right = config.IsReverseCameraOperationLR.value() ? -1 : 1;
    SetVerticalAngle(VerticalAngle + up * delta.y * Attribute.VerticalAngleMoveSpeedRatio);
    SetHorizontalAngle(HorizontalAngle - right * delta.x * Attribute.HorizontalAngleMoveSpeedRatio);
    draggedScrollDelta_ = delta;
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    const auto glide = [&info = field->ManagerInfo](float value) {
        const float less = value * info.DraggedCameraMoveRatio;
        return std::abs(less) < info.DraggedCameraMoveLimit ? 0 : less;
    };
    draggedScrollDelta_ = {glide(delta.x), glide(delta.y)};
}

// ---- Zoom

void FieldCameraControl::OnPinched(SceneObject* startUi, Vector2 first, Vector2 second) {
    constexpr float kAmountOfPixel = 0.01f;
    if (startUi || !EnableInteractive)
        return;
    const auto field = FieldManager::GetInstance();
    if (field && field->Movement->IsSteering())  // one of the two fingers steers
        return OnDragged(startUi, nullptr, {}, Interface::touchPosition);
    PinchedDuration = PINCHED_NON_ACTIVE_TIME;
    const float before = std::exchange(LastPinchedDistance, Distance(first, second));
    if (before == 0)
        return;
    draggedScrollDelta_ = {};
    Zoom((LastPinchedDistance - before) * kAmountOfPixel);
}
void FieldCameraControl::OnScrolled(SceneObject* ui, float amount) {
    if (!ui && EnableInteractive)
        Zoom(amount);
}
void FieldCameraControl::Zoom(float amount) {
    if (amount == 0)
        return;  // the other finger of the same pinch
    UpdateCameraDistance(amount);
    UpdateCameraFOV(amount);
    SaveZoom();
}

// The settings keep parts of what the map allows.
void FieldCameraControl::SaveZoom() const {
    auto& config = Config::GetGameConfig();
    if (Attribute.DepthMax > Attribute.DepthMin)
        config.FieldCameraDepthScale.SetValue((Depth - Attribute.DepthMin) / (Attribute.DepthMax - Attribute.DepthMin));
    if (Attribute.FieldOfViewMax > Attribute.FieldOfViewMin)
        config.FieldCameraFovScale.SetValue((FieldOfViewSetTo - Attribute.FieldOfViewMin) /
                                            (Attribute.FieldOfViewMax - Attribute.FieldOfViewMin));
}
void FieldCameraControl::LoadZoom() {
    auto& config = Config::GetGameConfig();
    Depth = Maths::Lerp(Attribute.DepthMin, Attribute.DepthMax, config.FieldCameraDepthScale.value());
    SetFieldOfView(Maths::Lerp(Attribute.FieldOfViewMin, Attribute.FieldOfViewMax, config.FieldCameraFovScale.value()));
}

// ---- Turning by itself

void FieldCameraControl::MoveCameraWithAngle(float angle, float cullingAngle, bool resetVertical, bool resetFOV) {
    const float turn = Maths::DeltaAngle(HorizontalAngle, Places::WithinTurn(angle));
    horizontalAngleMoveTo_ = HorizontalAngle + turn;
    if (cullingAngle > 0 && std::abs(turn) <= cullingAngle)
        return;
    verticalAngleMoveTo_ = resetVertical ? Attribute.VerticalAngle : VerticalAngle;
    if (resetFOV) {
        Depth = Attribute.Depth;
        SetFieldOfView(Attribute.FieldOfView);
        FieldOfViewSetTo = Attribute.FieldOfView;
        SaveZoom();
    }
    isAngleMoving_ = true;
    draggedScrollDelta_ = {};
}

void FieldCameraControl::ResetCameraTransform(float cullingAngle, bool resetVertical, bool resetFOV) {
    MoveCameraWithAngle(GetHorizontalCameraAngleBehindTargetObject(), cullingAngle, resetVertical, resetFOV);
    TurnAtOnceIfTracing();
}
// One that follows the player would stay where it is near enough to him.
void FieldCameraControl::TurnAtOnceIfTracing() {
    const auto self = Norwend::Models::TheField::Self();
    if (!isAngleMoving_ || !self || !Config::GetGameConfig().IsFieldCameraTraceUnit.value())
        return;
    SetHorizontalAngle(horizontalAngleMoveTo_);
    VerticalAngle = verticalAngleMoveTo_;
    Place();
}

void FieldCameraControl::MoveCameraWithTargetPosition(Vector3 point, float cullingAngle, bool resetVertical,
                                                      bool resetFOV) {
    if (const auto heading = Places::Yaw(point, GetCameraTargetPosition()))
        MoveCameraWithAngle(*heading, cullingAngle, resetVertical, resetFOV);
}

void FieldCameraControl::MoveCameraBesideTarget(Vector3 point) {
    constexpr float kAside = 1.5f, kRoom = 0.4f, kChest = 1;  // metres
    constexpr float kMostAside = 60;
    const Vector3 target = GetCameraTargetPosition(), chest = target + Vector3(0, kChest, 0);
    const auto behind = Places::Yaw(point, target);
    if (!behind)
        return;
    const float sine = std::min(kAside / (point - target).Flat().Length(), 1.0f);
    const float aside = std::min(std::asin(sine) * Maths::kRadiansToDegrees, kMostAside);
    const auto isFree = [&](float angle) {
        const Vector3 eye = PlaceAround(target, DirectionOf(angle), Attribute.HeightOffset);
        return std::ranges::none_of(std::array{chest, point}, [&](Vector3 seen) {
            return !!Physics::SphereCast({eye, Places::Direction(eye, seen)}, kRoom, Distance(eye, seen) - 2 * kRoom,
                                         LayerUtility::MapCollision);
        });
    };
    std::array angles{*behind + aside, *behind - aside, *behind + 2 * aside, *behind - 2 * aside};
    const auto turn = [this](float angle) { return std::abs(Maths::DeltaAngle(HorizontalAngle, angle)); };
    std::ranges::sort(angles, {}, turn);
    const auto* free = std::ranges::find_if(angles, isFree);
    MoveCameraWithAngle(free == angles.end() ? angles.front() : *free, 0, false, false);
    TurnAtOnceIfTracing();
}

void FieldCameraControl::MoveCameraPast(Vector3 other) {
    constexpr float kHides = 40;  // degrees to either side
    const auto way = Places::Yaw(GetCameraTargetPosition(), other);
    if (way && std::abs(Maths::DeltaAngle(HorizontalAngle, *way)) < kHides)
        MoveCameraBesideTarget(other);
}

void FieldCameraControl::MoveCameraToTargetFace(float depth) {
    draggedScrollDelta_ = {};
    HorizontalAngle = FacingOfTarget();
    Depth = Maths::Clamp(depth, Attribute.DepthMin, Attribute.DepthMax);
}

void FieldCameraControl::CancelResetCameraTransform() {
    horizontalAngleMoveTo_ = HorizontalAngle;
    verticalAngleMoveTo_ = VerticalAngle;
    draggedScrollDelta_ = {};
}

// ---- Each frame

void FieldCameraControl::OnUpdate() {
    const auto* pointers = Root().GetScene().Root().Find<PointerRouter>();
    if (IsDragging && pointers && !pointers->DragCount())
        OnDragEnd();  // something has opened meanwhile, and kept that from the game
    PinchedDuration = std::max(PinchedDuration - Time::Delta(), 0.0f);
    UpdateAngle(draggedScrollDelta_);
    const auto field = FieldManager::GetInstance();
    if (!cameraTargetObject() || !field || !hasData_ || (field->Movement->IsSteering() && !DirectCameraData))
        return;
    struct {
        float PositionLerpSpeed, RotationLerpSpeed, MoveLerpSpeed;
    } speeds{Attribute.PositionLerpSpeed, Attribute.RotationLerpSpeed, Attribute.MoveLerpSpeed};
    if (field->Movement->IsSteering())
        speeds = {DirectCameraData->PositionLerpSpeed, DirectCameraData->RotationLerpSpeed,
                  DirectCameraData->MoveLerpSpeed};
    for (float* part : {&speeds.PositionLerpSpeed, &speeds.RotationLerpSpeed, &speeds.MoveLerpSpeed})
        *part = InThisFrame(*part);
    const float radius = DirectCameraData ? DirectCameraData->ColliderRadius : Attribute.ColliderRadius;

    const Vector3 target = GetCameraTargetPosition();
    if (field->Movement->IsDirectMove())
        KeepDirectionOfStick(target);
    const Vector3 direction = DirectionOf(HorizontalAngle);
    if (isAngleMoving_) {
        HorizontalAngle = Maths::Lerp(HorizontalAngle, horizontalAngleMoveTo_, speeds.PositionLerpSpeed);
        VerticalAngle = Maths::Lerp(VerticalAngle, verticalAngleMoveTo_, speeds.PositionLerpSpeed);
    }
    Vector3 wanted = PlaceAround(target, direction, Attribute.HeightOffset);
    if (VerticalAngle < 0) {  // it looks up from the ground, the nearer the steeper
        constexpr float kSky = 9999, kGap = 0.1f, kWholeBody = 4;
        const auto raid = RaidManager::GetInstance();
        const bool isEnemyAbove = raid && raid->RaidInfo.phase;  // then the sky matters more than the player
        const float nearest = isEnemyAbove || Depth <= 0 ? 0 : std::min(kWholeBody / Depth, 1.0f);
        const float height = wanted.y;
        wanted = Lerp(wanted, {target.x, height, target.z}, std::min(VerticalAngle / -90, 1 - nearest));
        const Ray down{wanted + Vector3(0, kSky, 0), {0, -1, 0}};
        if (const auto ground = FirstWall(down, radius + kGap, Physics::kEndless))
            wanted.y = std::max(ground->point.y, target.y) + radius + kGap;  // beside a pier, too
    }
    const Vector3 lookAt = GetLookAtPosition(target);
    const bool isTurning = draggedScrollDelta_ != Vector2();
    const float part = isTurning ? 1 : IsDragging ? speeds.MoveLerpSpeed : speeds.PositionLerpSpeed;
    const Way way = KeepInFrontOfWalls(lookAt, wanted, radius, {wanted, part});
    Follow(target, way);
    const bool isPushed = !IsPhotoMode && way.to != wanted;  // by a wall
    HideCharactersNearby(field->ManagerInfo.CameraFakeBoundRadius, isPushed ? std::optional(lookAt) : std::nullopt);

    constexpr float kSameAngle = 0.16f;
    const auto look = Quaternion::Look(lookAt - Root().Position());
    if (Angle(Root().Rotation(), look) > kSameAngle)
        Root().SetRotation(Slerp(Root().Rotation(), look,
                                 isTurning    ? 1
                                 : IsDragging ? speeds.MoveLerpSpeed
                                              : speeds.RotationLerpSpeed));
    if (FieldOfView() != FieldOfViewSetTo)
        SetFieldOfView(Maths::Lerp(FieldOfView(), FieldOfViewSetTo, InThisFrame(Attribute.ZoomLerpSpeed)));
}

static constexpr float kSmallRadius = 0.2f;  // of the camera, where there is little room

// Where a stick leads depends on where the camera stands. So a player who begins to run keeps the camera where it has
// gone aside to: coming back behind him, it would turn his way.
void FieldCameraControl::KeepDirectionOfStick(Vector3 target) {
    if (!std::exchange(isAside_, false))
        return;
    SetHorizontalAngle(Places::Yaw(target, Root().Position()).value_or(HorizontalAngle));
    horizontalAngleMoveTo_ = HorizontalAngle;
}

FieldCameraControl::Way FieldCameraControl::KeepInFrontOfWalls(Vector3 lookAt, Vector3 wanted, float radius,
                                                               const Way& usual) {
    if (IsPhotoMode)
        if (const auto wall = Physics::Raycast({lookAt, Places::Direction(lookAt, wanted)}, Distance(lookAt, wanted),
                                               LayerUtility::MapCollision))
            wanted = wall->point;
    const Ray ray{lookAt, Places::Direction(lookAt, wanted)};
    const float length = Distance(lookAt, wanted);
    auto wall = FirstWall(ray, radius, length);
    if (!wall)
        wall = FirstWall(ray, kSmallRadius, length);  // he stands so near to one that the larger ball begins in it
    isAside_ = false;
    if (!wall) {
        if (draggedScrollDelta_ == Vector2())
            colliderOffset_ = {};
        return {wanted, usual.part};
    }
    if (DirectCameraData && collider_)
        collider_->radius = radius;
    const float distance = std::max(wall->distance - radius, std::min(wall->distance, kSmallRadius));
    if (distance < kNearest && !IsPhotoMode) {
        constexpr float kTooClose = 1;
        const bool isSteered = FieldManager::GetInstance()->Movement->IsDirectMove();
        if (const auto room = FindRoom(lookAt, wanted, distance <= kTooClose && !isSteered)) {
            isAside_ = room->isAside;
            return {room->place, InThisFrame(Attribute.PositionLerpSpeed)};
        }
    }
    // A wall that it touches for long mustn't push it into what it looks at.
    const float push = std::min(colliderOffset_.Length(), std::max(distance - kNearest, 0.0f));
    const Vector3 above{0, std::max(kNearest - distance, 0.0f), 0};
    return {ray.At(distance) + colliderOffset_.Normalized() * push + above,
            InThisFrame(Attribute.CollisionAvoidanceSpeedRate)};
}

// Railings and steps behind him are low: from a little higher he is seen. Close to a wall it goes aside, since from
// right above one would see nothing but his hair. But not while a stick leads him, which would turn with it.
std::optional<FieldCameraControl::Room> FieldCameraControl::FindRoom(Vector3 lookAt, Vector3 wanted,
                                                                     bool mayGoAside) const {
    constexpr float kRoom = 2 * kNearest, kSteepest = 65;
    const Vector3 way = wanted - lookAt;
    const float length = way.Length(), slope = std::atan2(way.y, way.Flat().Length()) * Maths::kRadiansToDegrees;
    const auto placeAt = [&](float higher, float aside) -> std::optional<Room> {
        const float angle = std::min(slope + higher, kSteepest) * Maths::kDegreesToRadians;
        const Vector3 flat = Quaternion::Euler(0, aside, 0) * way.Flat().Normalized();
        const Ray ray{lookAt, flat * std::cos(angle) + Vector3(0, std::sin(angle), 0)};
        const auto wall = FirstWall(ray, kSmallRadius, length);
        const float room = wall ? wall->distance - kSmallRadius : length;
        return room >= std::min(kRoom, length) ? std::optional(Room{ray.At(room), aside != 0}) : std::nullopt;
    };
    for (const float higher : {10.0f, 20.0f, 30.0f})
        if (const auto place = placeAt(higher, 0))
            return place;
    if (!mayGoAside)
        return std::nullopt;
    const float side = SignedAngle(way.Flat(), (Root().Position() - lookAt).Flat(), Vector3::Up()) < 0 ? -1 : 1;
    for (const float aside : {25.0f, 50.0f, 75.0f, 100.0f, 125.0f})
        for (const float turned : {side * aside, -side * aside})
            if (const auto place = placeAt(0, turned))
                return place;
    return std::nullopt;
}

// Some players like a camera that stands still until their character has gone some way.
void FieldCameraControl::Follow(Vector3 target, const Way& way) {
    const auto field = FieldManager::GetInstance();
    const auto& info = field->ManagerInfo;
    auto& config = Config::GetGameConfig();
    const Vector3 place = Root().Position();
    if (field->Self && !config.IsFieldCameraTraceUnit.value())
        return Root().SetPosition(Lerp(place, way.to, way.part));
    const float away = (place - target).Flat().SquaredLength();
    const float nearness = Attribute.Depth > 0 ? Depth / Attribute.Depth : 1;
    if (isAngleMoving_ && away <= info.TraceCameraLengthtMax && VerticalAngle >= 0 &&
        (!isTracing_ || away <= info.TraceCameraLengthtMin * nearness)) {
        isTracing_ = false;
        Root().SetPosition({place.x, Maths::Lerp(place.y, way.to.y, way.part), place.z});
        SetHorizontalAngle(Places::Yaw(Root().Forward()).value_or(HorizontalAngle) + 180);
        horizontalAngleMoveTo_ = HorizontalAngle;
        return;
    }
    const bool isTurning = draggedScrollDelta_ != Vector2();
    const float speed = isTurning ? 1 : static_cast<float>(config.CameraTraceSpeed.value()) * 0.01f;
    Root().SetPosition(Lerp(place, way.to, way.part * speed));
    isTracing_ = true;
}

// ---- Whoever is too near

static constexpr int kCharacters = LayerUtility::BattleCameraLayerMask | LayerUtility::MyCharacter.Mask();

static void AddThoseInTheWay(std::vector<Ref<Collider>>& near, Vector3 eye, const SceneObject& target, Vector3 lookAt,
                             float reach) {
    constexpr float kBody = 0.4f;
    const float length = std::min(Distance(eye, lookAt), reach);
    for (const RaycastHit& hit :
         Physics::SphereCastAll({eye, Places::Direction(eye, lookAt)}, kBody, length, kCharacters))
        if (!hit.GetObject().IsBelow(target) && !target.IsBelow(hit.GetObject()))  // it may look at a part of him
            near.emplace_back(hit.collider);
}

void FieldCameraControl::MoveCameraPastOthers() {
    if (!cameraTargetObject())
        return;
    const Vector3 lookAt = GetLookAtPosition(GetCameraTargetPosition());
    std::vector<Ref<Collider>> others;
    AddThoseInTheWay(others, Root().Position(), *cameraTargetObject(), lookAt, Physics::kEndless);
    if (others.empty())
        return;
    constexpr float kChest = 1;  // his feet would be hidden by the ground
    MoveCameraPast(others.front()->GetObject().Position() + Vector3(0, kChest, 0));
}

// Between a wall and the player the camera comes so near to others that nothing else is seen.
void FieldCameraControl::HideCharactersNearby(float radius, std::optional<Vector3> inTheWayOf) {
    constexpr float kCoversAll = 2.5f;
    auto near = Physics::OverlapSphere(Root().Position(), radius, kCharacters);
    if (inTheWayOf)
        AddThoseInTheWay(near, Root().Position(), *cameraTargetObject(), *inTheWayOf, kCoversAll);
    const auto isNear = [&near](const Ref<Collider>& collider) { return collider && Contains(near, collider); };
    std::erase_if(hidden_, [&](const Hidden& one) {
        if (isNear(one.collider))
            return false;
        for (const auto& shape : one.shapes)
            if (shape)
                shape->SetActive(true);
        return true;
    });
    for (const auto& collider : near) {
        if (std::any_of(hidden_.begin(), hidden_.end(), [&](const auto& one) { return one.collider == collider; }))
            continue;
        Hidden& one = hidden_.emplace_back(Hidden{collider, {}});
        for (auto* shape : collider->GetObject().FindAllBelow<Renderer>())
            if (!collider->GetObject().IsBelow(shape->GetObject())) {  // the collider must stay
                one.shapes.emplace_back(shape->GetObject());
                shape->GetObject().SetActive(false);
            }
    }
}

void FieldCameraControl::ShowHiddenCharacters() {
    for (const auto& one : std::exchange(hidden_, {}))
        for (const auto& shape : one.shapes)
            if (shape)
                shape->SetActive(true);
}

// ---- Walls

void FieldCameraControl::AttachCollider(SphereCollider& collider) {
    collider_ = collider;
    collider.isTrigger = true;
    collider.SetEnabled(true);
    Root().Require<RigidBody>();  // else nobody tells it of walls
}
void FieldCameraControl::DetachCollider() {
    ShowHiddenCharacters();
    if (collider_)
        collider_->SetEnabled(false);
}

void FieldCameraControl::OnTriggerBegin(Collider& other) {
    colliderOffset_ = {};
    OnTriggerStay(other);
}
void FieldCameraControl::OnTriggerStay(Collider& other) {
    if (collider_ && LayerUtility::IsMapLayer(other.GetObject().layer))
        colliderOffset_ += Root().Forward() * collider_->radius.Get();
}
