#include "CameraControl.h"

#include <algorithm>
#include <cmath>

#include "core/LayerUtility.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "core/input/InputControl.h"
#include "engine/Animation.h"
#include "engine/Interface.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "field/scenery/MapCameraFade.h"

using Norwend::Zoz::ResourcesPath;
using Norwend::Zoz::ResourceStore;

CameraControl::CameraControl(SceneObject& cameraRoot) : root_(cameraRoot) {}

void CameraControl::AttachInputControlEvent() {
    using Norwend::Zoz::InputControl;
    OnDragEnd();  // of a finger that was lifted while it heard nothing
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    following_.Add(input->ScreenPressed, this, &CameraControl::OnPressed);
    following_.Add(input->ScreenDragged, this, &CameraControl::OnDragged);
    following_.Add(input->ScreenDraggedMouseRightButton, this, &CameraControl::OnDraggedMouseRightButton);
    following_.Add(input->ScreenDragEnd, this, &CameraControl::OnDragEnd);
    following_.Add(input->ScreenPinched, this, &CameraControl::OnPinched);
    following_.Add(input->ScreenScrolled, this, &CameraControl::OnScrolled);
}

Vector2 CameraControl::DragTo(Vector2 delta, Vector2 position) {
    if (!std::exchange(IsDragging, true))
        LastDragPosition = PressStartPosition.value_or(position - delta);
    return position - std::exchange(LastDragPosition, position);
}
void CameraControl::BeginPinch() {
    PinchedDuration = PINCHED_NON_ACTIVE_TIME;
    IsDragging = false;
    PressStartPosition.reset();
}

// ---- What it looks at

Vector3 CameraControl::GetCameraTargetPosition() const {
    return (target_ ? target_->Position() : Vector3()) + CameraTargetPositionOffset;
}

Vector3 CameraControl::GetLookAtPosition(Vector3 position, float depth) const {
    const float part = Attribute.LookAtOffsetAffectedDepth > 0 ? depth / Attribute.LookAtOffsetAffectedDepth : 1;
    const float height = Maths::Lerp(Attribute.LookAtOffsetHeightMin, Attribute.LookAtOffsetHeight, part);
    return position + Vector3(0, height, 0);
}

// Lanterns on poles, flags and the like hide nobody.
static bool IsThin(const Collider& thing) {
    constexpr float kThin = 0.4f;  // half of it
    const Vector3 half = thing.GetBounds().extents;
    return std::max(half.x, half.z) <= kThin;
}
std::optional<RaycastHit> CameraControl::FirstWall(const Ray& ray, float radius, float length) {
    using Norwend::Zoz::LayerUtility::MapCollision;
    const auto isWall = [](const RaycastHit& hit) {
        return !hit.GetObject().Find<MapCamFadeAnimation>() && !(hit.collider && IsThin(*hit.collider));
    };
    const auto first = Physics::SphereCast(ray, radius, length, MapCollision);
    if (!first || isWall(*first))
        return first;
    for (const RaycastHit& hit : Physics::SphereCastAll(ray, radius, length, MapCollision))
        if (hit.distance > 0 && isWall(hit))
            return hit;
    return std::nullopt;
}

// ---- How it sees

// On an upright screen one would see a slit of the world: it is as wide there as on one of three to four.
static float Widening() {
    const Vector2 screen = Display::Size();
    return std::max(1.0f, 0.75f * screen.y / screen.x);
}
static float Widened(float degrees, float factor) {
    return 2 * std::atan(factor * std::tan(degrees / 2 * Maths::kDegreesToRadians)) * Maths::kRadiansToDegrees;
}

void CameraControl::SetupCamera() {
    std::erase(cameras_, nullptr);
    auto* main = cameras_.empty() ? Camera::Main() : nullptr;
    if (!main)
        return;
    const auto* parent = main->GetObject().GetParent();
    for (auto* camera : (parent ? *parent : main->GetObject()).FindAllBelow<Camera>())
        cameras_.emplace_back(camera);
    fieldOfView_ = Widened(main->fieldOfView, 1 / Widening());
}

float CameraControl::FieldOfView() {
    SetupCamera();
    return fieldOfView_;
}
void CameraControl::SetFieldOfView(float degrees) {
    SetupCamera();
    fieldOfView_ = degrees;
    SyncFieldOfView();
}
void CameraControl::SyncFieldOfView() {
    const float angle = Widened(fieldOfView_, Widening());
    for (const auto& camera : cameras_)
        if (camera)
            camera->fieldOfView = angle;
}

void CameraControl::UpdateCameraDistance(float scrolled) {
    Depth = Maths::Clamp(Depth - Attribute.ZoomSpeedRatio * scrolled, Attribute.DepthMin, Attribute.DepthMax);
}

void CameraControl::UpdateCameraFOV(float scrolled) {
    const float range = Attribute.FieldOfViewMax - Attribute.FieldOfViewMin;
    const float depths = Attribute.DepthMax - Attribute.DepthMin;
    if (std::abs(range) < 1e-6f * std::max(std::abs(Attribute.FieldOfViewMax), std::abs(Attribute.FieldOfViewMin)))
        return;
    const float ratio = depths == 0 ? 1 : range / depths;
    FieldOfViewSetTo = Maths::Clamp(FieldOfView() - ratio * scrolled * Attribute.ZoomSpeedRatio,
                                    Attribute.FieldOfViewMin, Attribute.FieldOfViewMax);
}

float CameraControl::InThisFrame(float part) {
    return PartIn(part, Time::Delta());
}
float CameraControl::PartIn(float part, float seconds) {
    constexpr float kFrames = 60;
    return 1 - std::pow(1 - Maths::Clamp01(part), seconds * kFrames);
}

// ---- Flights

Animation& CameraControl::Player() {
    return Root().Require<Animation>();
}

// The stand-in of a missing one moves nothing.
bool CameraControl::HasClip(const std::string& name) {
    if (Player().HasClip(name))
        return true;
    const auto store = ResourceStore::Instance();
    const auto clip = store ? store->LoadResource<AnimationClip>(ResourcesPath::GetCameraAnimPath(name)) : nullptr;
    if (!clip || clip->curves.empty())
        return false;
    Player().AddClip(clip, name);
    return true;
}
