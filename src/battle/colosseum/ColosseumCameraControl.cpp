/*
 * Keeps the camera looking at emptyTarget_, a child of the rig, and places it from that point,
 * Depth and the two angles. Fingers move the point at once, while tracking, automatic framing and
 * changes of view set targetMoveTo_, to which UpdatePosition draws it bit by bit. OnUpdate takes
 * one source of movement a frame, then limits the point to the map and places the camera last.
 * InitializeCameraConfiguration must come after LoadCameraData, as it overwrites part of Attribute
 * and clamps the loaded Depth.
 */
#include "ColosseumCameraControl.h"

#include <algorithm>
#include <cmath>

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/input/InputControl.h"
#include "engine/Input.h"
#include "engine/Time.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettings.h"
#include "masterdata/MapInfo.h"
#include "masterdata/lookups/Maps.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;

static float Tuned(std::string_view key, std::string_view usual) {
    return GameSettings::Get<float>(key, 0, usual);
}
static const ColosseumIDAndFlag* Match() {
    const auto manager = ColosseumManager::GetInstance();
    return manager ? manager->IDAndFlag.get() : nullptr;
}

ColosseumCameraControl::ColosseumCameraControl(SceneObject& cameraRoot) : CameraControl(cameraRoot) {
    Rig().SetLocalPose({});
    emptyTarget_ = Rig().AddChild("BattleEmptyCameraTarget");
    SetTargetObject(emptyTarget_);
    const float x = Tuned("COLOSSEUM_POS_X", "0"), y = Tuned("COLOSSEUM_POS_Y", "0"),
                z = Tuned("COLOSSEUM_POS_Z", "13");
    topViewHeight_ = Tuned("COLOSSEUM_TOPVIEW_POS_Y", "8");
    const bool isGuest = Match() && Match()->TeamID == 2;
    const float topViewZ = Tuned("COLOSSEUM_TOPVIEW_POS_Z", "0");  // on the player's own side, whichever that is
    // In the order of CameraType, as Now() uses view_ as the index. With the usual settings the
    // first two look at points on opposite sides of the middle, at z -13 and 13.
    views_ = {View{{x, y, -z}}, View{{x, y, z}},
              View{{Tuned("COLOSSEUM_TOPVIEW_POS_X", "0"), topViewHeight_, isGuest ? -topViewZ : topViewZ}}};
    view_ = isGuest ? CameraType::EnemyCamera : CameraType::PlayerCamera;
    targetMoveTo_ = {0, y, 0};
    emptyTarget_->SetLocalPosition(targetMoveTo_);
    AttachInputControlEvent();
}

// The destructor calls this too, so it may run twice: with emptyTarget_ null, the second run goes
// no further than detaching the input.
void ColosseumCameraControl::FinalizeCameraControl() {
    DetachInputControlEvent();
    if (!emptyTarget_)
        return;
    flight_.Stop();
    Rig().SetLocalPose({});
    emptyTarget_->Destroy();
    emptyTarget_ = nullptr;
}

bool ColosseumCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Attribute = attributes;
    Depth = attributes.Depth;
    VerticalAngle = attributes.VerticalAngle;
    SetFieldOfView(attributes.FieldOfView);
    FieldOfViewSetTo = FieldOfView();
    IsDragging = false;
    glide_.Stop();
    return true;
}

void ColosseumCameraControl::InitializeCameraConfiguration() {
    const std::uint32_t battle = Match() ? Match()->BattleCode : 0;
    // Half the size each way from the middle: a map 40 wide lets the point go from -20 to 20.
    // Without a row for the map the range keeps its value, and zero in both directions means no
    // limit in UpdatePosition.
    if (const auto map = MapTableHelper::Get(DatabaseAsset::GetInstance().GetBattleData(battle).mapCode))
        movableRange_ = Vector2{map->battlemapSizeX, map->battlemapSizeY} / 2;
    angle_ = Tuned("COLOSSEUM_ANGLE", "30");
    topViewAngle_ = Tuned("COLOSSEUM_TOPVIEW_ANGLE", "90");
    Attribute.DepthMax = Tuned("COLOSSEUM_DEPTH_MAX", "10");
    Attribute.DepthMin = Tuned("COLOSSEUM_DEPTH_MIN", "3");
    Attribute.Depth = Depth = Maths::Clamp(Depth, Attribute.DepthMin, Attribute.DepthMax);
    for (View& view : views_)
        view.depth = Depth;
    // Kept apart from views_, which changes as the player moves, so that UpdateReturn knows where
    // each view began.
    firstViews_ = views_;
    VerticalAngle = angle_;
    AutoTrackingTarget = nullptr;
    ResetPositionAndDepth();
}
void ColosseumCameraControl::ResetPositionAndDepth() {
    glide_.Stop();
    targetMoveTo_ = Now().target;
    Depth = Now().depth;
    InitializeCameraPosition();
}

// ---- From where

void ColosseumCameraControl::SetHorizontalAngle(float angle) {
    HorizontalAngle = Places::WithinTurn(angle);
}
void ColosseumCameraControl::SetReverseCamera() {
    SetHorizontalAngle(Match() && Match()->TeamID == 2 ? 180 : 0);
}

void ColosseumCameraControl::ChangeCameraType() {
    // Stored before view_ changes, or the place would be written into the next view.
    Now() = {targetMoveTo_, Depth};
    alone_ = 0;
    switch (view_) {
        case CameraType::PlayerCamera:
            view_ = CameraType::EnemyCamera;
            SetHorizontalAngle(180);
            VerticalAngle = angle_;
            break;
        case CameraType::EnemyCamera:
            view_ = CameraType::TopView;
            SetReverseCamera();
            VerticalAngle = topViewAngle_;
            break;
        case CameraType::TopView:
            view_ = CameraType::PlayerCamera;
            SetHorizontalAngle(0);
            VerticalAngle = angle_;
            break;
    }
    ResetPositionAndDepth();
}

Vector3 ColosseumCameraControl::Heading() const {
    return Quaternion::Euler(0, HorizontalAngle, 0) * Vector3::Forward();
}
// Only a top view within 0.01 of 90 degrees counts. Any other is placed like the side views, by
// the tangent, which grows without bound towards 90.
bool ColosseumCameraControl::IsFromAbove() const {
    return view_ == CameraType::TopView && std::abs(topViewAngle_ - 90) < 0.01f;
}

// At depth 10 and 30 degrees the camera stands 10 behind the target and about 5.8 above it. From
// straight above, with a topViewHeight_ of 8, it is 18 above it, or 9 on an upright screen. Over
// HeightLimit the limit itself becomes y, without the target's height.
Vector3 ColosseumCameraControl::GetCameraPositionToTarget(Vector3 target) const {
    constexpr float kNearer = 0.5f;  // an upright screen has more height between the clocks and the hand
    const float height = IsFromAbove() ? (topViewHeight_ + Depth) * (Display::IsUpright() ? kNearer : 1)
                                       : Depth * std::tan(VerticalAngle * Maths::kDegreesToRadians);
    Vector3 place = IsFromAbove() ? target : target - Heading() * Depth;
    place.y = height > Attribute.HeightLimit ? Attribute.HeightLimit : height + target.y;
    return place;
}

void ColosseumCameraControl::InitializeCameraPosition() {
    if (!emptyTarget_)
        return;
    const Vector3 target = emptyTarget_->Position();
    Root().SetPosition(GetCameraPositionToTarget(target));
    // Looking straight down, the usual up vector lies along the line of sight and settles no turn,
    // so the heading serves as up.
    Root().LookAt(GetLookAtPosition(target), IsFromAbove() ? Heading() : Vector3::Up());
}

// ---- Each frame. It belongs to whoever looks: a replay may be quick, or stand still.

void ColosseumCameraControl::OnUpdate() {
    // Counted before the return, so that it runs out during a skill's flight too.
    PinchedDuration = std::max(PinchedDuration - Time::UnscaledDelta(), 0.0f);
    if (!IsMove || !emptyTarget_ || UseSkill)
        return;
    // The first that applies wins: opening, followed object, automatic framing, glide. Only the
    // glide moves the point itself here; the others set a goal or the depth and angle.
    if (isOpening_) {
        UpdateOpening();
    } else if (AutoTrackingTarget) {
        glide_.Stop();
        targetMoveTo_ = AutoTrackingTarget->Position();
    } else if (IsAutoPositioning) {
        UpdateAutoCamera();
    } else if (glide_.IsOn() && !IsDragging) {
        emptyTarget_->SetLocalPosition(emptyTarget_->LocalPosition() +
                                       glide_.Step(Time::PhysicsStep()) *
                                           Tuned("COLOSSEUM_INERTIAL_MOVEMENT_SPEED", "3"));
    }
    UpdateReturn();
    UpdatePosition();
    InitializeCameraPosition();
}

// Everybody of them is seen, and none at the very edge.
void ColosseumCameraControl::UpdateAutoCamera() {
    constexpr float kEdge = 0.02f, kMargin = 0.1f, kTowardsEye = 0.2f;
    const auto* eye = Camera::Main();
    Vector3 sum;
    float count = 0, nearest = 1;  // to an edge, in parts of the picture
    for (const auto& one : FocusTargetCharacters) {
        if (!eye || !one || one->IsDead())
            continue;
        const Vector3 place = one->GetObject().Position(), seen = eye->WorldToViewportPoint(place);
        // The smallest distance to the four edges, below zero for whoever is outside. Someone at x
        // 0.95 gives 0.05, between kEdge and kMargin, where the camera's distance is left alone
        // and so doesn't swing to and fro.
        nearest = std::min({nearest, seen.x, seen.y, 1 - seen.x, 1 - seen.y});
        sum += place;
        ++count;
    }
    if (count == 0)
        return;
    targetMoveTo_ = sum / count - Vector3(0, 0, kTowardsEye * Depth);
    if (nearest < kEdge)
        UpdateCameraDistance(-Time::UnscaledDelta());
    else if (nearest > kMargin)
        UpdateCameraDistance(Time::UnscaledDelta());
}
void ColosseumCameraControl::CancelAutoCamera() {
    AutoTrackingTarget = nullptr;
    IsAutoPositioning = false;
}

// Whoever plays has the battle before him again soon after he has looked elsewhere.
void ColosseumCameraControl::UpdateReturn() {
    constexpr float kPatience = 4;
    // alone_ is empty until a drag or a change of view starts it. A finger on the screen holds it
    // at 0, and after 4 seconds it is emptied, so the way back is begun once. Depth isn't touched.
    if (!alone_ || !Match() || ColosseumManager::Role() != ColosseumManager::Viewer::Player)
        return;
    alone_ = Input::Touches().empty() ? *alone_ + Time::UnscaledDelta() : 0;
    if (*alone_ < kPatience)
        return;
    alone_.reset();
    targetMoveTo_ = firstViews_[static_cast<std::size_t>(view_)].target;
}

void ColosseumCameraControl::UpdatePosition() {
    Vector3 place = emptyTarget_->LocalPosition();
    // While a finger or the glide moves the point, the goal follows it, or the point would be
    // drawn back to the old goal afterwards.
    if (IsDragging || glide_.IsOn())
        targetMoveTo_ = place;
    else
        place = Lerp(place, targetMoveTo_, PartIn(Attribute.PositionLerpSpeed, Time::UnscaledDelta()));
    if (movableRange_.x > 0 || movableRange_.y > 0) {
        place.x = Maths::Clamp(place.x, -movableRange_.x, movableRange_.x);
        place.z = Maths::Clamp(place.z, -movableRange_.y, movableRange_.y);
    }
    emptyTarget_->SetLocalPosition(place);
}

// ---- The player's fingers

void ColosseumCameraControl::OnPressed(SceneObject* ui, bool pressed, Vector2 position) {
    if (!IsForCamera(ui) || !pressed)
        return;
    PressStartPosition = position;
    if (IsListening())
        glide_.Stop();
}

// The point goes the other way, so that the ground stays under the finger. Lengths count in halves of the screen's
// height.
void ColosseumCameraControl::OnDragged(SceneObject* startUi, SceneObject*, Vector2 delta, Vector2 position) {
    if (!IsForCamera(startUi) || !emptyTarget_)
        return;
    if (!IsListening() || PinchedDuration > 0) {
        IsDragging = false;  // it goes on from where the finger is then
        PressStartPosition.reset();
        return;
    }
    CancelAutoCamera();
    // If DragTo gives 100 on a screen 1000 high, way is -0.2; at depth 10 that makes a step of
    // -0.5 sideways before the speed ratio. Depth is a factor because the picture shows more
    // ground from further away.
    const Vector2 way = DragTo(delta, position) / (Display::Size().y / -2);
    const float alongDepth = Tuned("COLOSSEUM_HORIZONTAL_LONGITUDINAL_SPEED_RATIO", "1.5");
    const Vector3 step = Quaternion::Euler(0, HorizontalAngle, 0) * Vector3(way.x, 0, way.y * alongDepth) * Depth *
                         0.25f * Attribute.HorizontalMoveSpeedRatio;
    emptyTarget_->SetLocalPosition(emptyTarget_->LocalPosition() + step);
    alone_ = 0;
    glide_.Push(step, Attribute);
}

void ColosseumCameraControl::OnDragEnd() {
    // Zero tells OnPinched that the next pinch is a new one.
    LastPinchedDistance = 0;
    IsDragging = false;
    PinchedDuration > 0 ? glide_.Stop() : glide_.LetGo();
}

// Each step counts from the pinch's start.
void ColosseumCameraControl::OnPinched(SceneObject* startUi, Vector2 first, Vector2 second) {
    constexpr float kAmountOfPixel = 0.01f;
    if (!IsForCamera(startUi) || !IsListening())
        return;
    BeginPinch();
    const float distance = (second - first).Length();
    // The first call only notes the distance. When the fingers go from 300 to 350 pixels apart the
    // amount is 0.5, and it stays 0.5 while they rest.
    if (LastPinchedDistance == 0)
        LastPinchedDistance = distance;
    else
        UpdateCameraDistance((distance - LastPinchedDistance) * kAmountOfPixel);
}

void ColosseumCameraControl::OnScrolled(SceneObject* ui, float amount) {
    if (!IsForCamera(ui) || !IsListening())
        return;
    // Otherwise UpdateAutoCamera could go on changing the distance against the player.
    CancelAutoCamera();
    UpdateCameraDistance(amount);
}
