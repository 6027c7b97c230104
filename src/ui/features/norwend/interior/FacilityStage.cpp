/*
 * Shows the ground of the room in a model view and moves the camera and the ground about. Four
 * lerps hold where the view is going: buttons, scenes and resets only set their ends, and OnFrame
 * carries the values in between to the model root and the camera. SetupGround loads a ground and
 * answers by OnGround; MakeView has to come first, since a ground that arrives without a view is
 * thrown away. The ends come from the settings when the view is made and go back there when the
 * stage is hidden, while players_ keeps the player's own ends as long as a scene has the view.
 */
#include "FacilityStage.h"

#include <algorithm>
#include <cmath>

#include "characters/looks/ModelLightComponent.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "engine/Viewport.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(FacilityStage);

using namespace Norwend::Zoz;

static constexpr Vector3 kGroundEulerAngles{0, 315, 0};
static constexpr float kMoveSpeed = 2;

void FacilityStage::OnDefaultBuild() {
    GetObject().Require<HitBox>();
}

// ---- The view

UIModelView* FacilityStage::MakeView() {
    const auto manager = UIModelViewManager::GetInstance();
    // Built once and then reused, so the settings are read only the first time; afterwards the
    // lerps themselves remember the view.
    if (!facilityView_ && manager) {
        facilityView_ = manager->ModelViewRoot().AddUIModelView();
        facilityView_->AddCharacterRootController();
        facilityView_->ModelRoot->Get<ModelLightComponent>().charaMaterialControlType =
            CharaMaterialControlType::UI_NorwendFacility;
        auto& config = Config::GetGameConfig();
        // ResetCameraPosition does nothing before there is a ground, so until then the camera
        // keeps these saved angles.
        facilityView_->GetCamera()->GetObject().SetLocalAngles(config.NorwendFacilityCameraEulerAngles.value());
        GoTo({{},
              config.NorwendFacilityGroundEulerAngles.value(),
              {config.NorwendFacilityCameraTargetFov.value(), 0, 0},
              config.NorwendFacilityCameraPosition.value()},
             InteractiveLerp::kAtOnce);
        viewport_->sourceCamera.Set(&facilityView_->GetCamera()->GetObject());
    }
    UIUtility::SetActive(facilityView_, true);
    return facilityView_.Get();
}

void FacilityStage::OnShown() {
    // Copied before the view is switched on, because the room's light overwrites the global one
    // and OnHidden needs the old values.
    fieldLight_ = GetRenderSettings().globals;
    // Brings back a view that was made earlier; the first one is left to whoever calls MakeView.
    if (facilityView_)
        MakeView();
}

void FacilityStage::OnHidden() {
    DeleteFloorModelUpdateEffect();
    loadingGroundModelId_ = 0;
    // Stands before the return below, so the light is put back even if no view was made. A value
    // that wasn't set when the stage was shown is left as it is.
    for (const char* light : {"_NorwendLightColor", "_NorwendAmbientColor"})
        if (const auto found = fieldLight_.All().find(light); found != fieldLight_.All().end())
            GetRenderSettings().globals.Set(light, found->second);
    if (!facilityView_)
        return;
    // Has to come before Ends is read, or the scene's view would be saved as the player's.
    if (const auto players = std::exchange(players_, {}))  // a scene was cut off
        GoTo(*players, InteractiveLerp::kAtOnce);
    // The ends are saved, not the present values: who leaves halfway through a turn from 315 to
    // 360 finds the ground at 360 next time.
    const Ways ends = Ends();
    auto& config = Config::GetGameConfig();
    config.NorwendFacilityGroundEulerAngles.SetValue(ends.groundRotation);
    config.NorwendFacilityCameraPosition.SetValue(ends.cameraPosition);
    config.NorwendFacilityCameraTargetFov.SetValue(ends.fieldOfView.x);
    config.NorwendFacilityCameraEulerAngles.SetValue(facilityView_->GetCamera()->GetObject().LocalAngles());
    UIUtility::SetActive(facilityView_, false);
}

void FacilityStage::OnRemoved() {
    Clear();
    // The view hangs on the manager's root and not on this object, so it has to be taken off
    // there.
    if (const auto manager = UIModelViewManager::GetInstance(); manager && facilityView_)
        manager->ModelViewRoot().RemoveUIModelView(*facilityView_);
}

void FacilityStage::OnFrame() {
    const float seconds = Time::Delta();
    if (!facilityView_)
        return;
    if (GroundTargetPositionLerp.Advance(seconds))
        facilityView_->ModelRoot->SetLocalPosition(GroundTargetPositionLerp.Get());
    if (GroundTargetRotationLerp.Advance(seconds))
        facilityView_->ModelRoot->SetLocalAngles(GroundTargetRotationLerp.Get());
    // Advanced in a line of its own, as FieldOfView below reads the new value, and as a part of
    // the condition further down it could be skipped.
    const bool zooms = CameraTargetFovLerp.Advance(seconds);
    facilityView_->GetCamera()->fieldOfView = FieldOfView();
    // Stores the new size while comparing the old one, so a turned screen counts as a change for
    // one frame.
    const bool isOtherScreen = std::exchange(screen_, Display::Size()) != Display::Size();
    // The position's Advance stands first, since || would skip it in frames where one of the
    // others is already true.
    if (CameraTargetPositionLerp.Advance(seconds) || zooms || isOtherScreen)
        ResetCameraPosition();
}

// On an upright screen it has to see further up and down for the same width.
float FacilityStage::FieldOfView() const {
    // The tangent is widened, not the angle. At 1920 x 1080 the factor is 0.61 and is raised to 1,
    // so 30 degrees stay 30; at 1080 x 1920 it is 1.92 and 30 become about 54.
    constexpr float kAspect = 1.08f;
    const Vector2 screen = Display::Size();
    const float half = std::tan(CameraTargetFovLerp.Get().x / 2 * Maths::kDegreesToRadians);
    return 2 * std::atan(half * std::max(1.0f, kAspect * screen.y / screen.x)) * Maths::kRadiansToDegrees;
}

// It looks at the middle of the ground, up and down alone: who moves the ground sees it move. The menu's buttons cover
// the right side, on an upright screen the lower half, and the ground lies beside them.
void FacilityStage::ResetCameraPosition() {
    constexpr float kBeside = 0.16f;                     // of the picture's height
    constexpr float kSteeper = 7, kSteeperUpright = 14;  // degrees: there is more room between the rows
    // A centre is set only by OnGroundLoadEnd, which insists on a view; that is why facilityView_
    // is used below without a check.
    if (!groundCenterTransform_)
        return;
    // A share of the angle of view, so the shift looks alike at each zoom: 4.8 degrees at 30.
    const float turn = kBeside * FieldOfView();
    auto& camera = facilityView_->GetCamera()->GetObject();
    const Vector3 place = CameraTargetPositionLerp.Get();
    // The steepness is added to the place on its way to the camera and not to the lerp, so it
    // doesn't pile up from call to call and isn't saved.
    camera.SetLocalPosition(Quaternion::Euler(Display::IsUpright() ? kSteeperUpright : kSteeper, 0, 0) * place);
    // Serves only to find the pitch; the heading that it gives is replaced in the next step.
    camera.LookAt(groundCenterTransform_->Position());
    camera.SetAngles(Display::IsUpright() ? Vector3{camera.Angles().x + turn, 0, 0}
                                          : Vector3{camera.Angles().x, turn, 0});
}

// ---- The ground

bool FacilityStage::IsGround(const Collider* touched) const {
    // Compares with the "Ground" object that carries the box from OnGroundLoadEnd; a collider on
    // the model below it doesn't count.
    return touched && groundObject_ && &touched->GetObject() == groundObject_.Get();
}
bool FacilityStage::IsLoading() const {
    return groundModelLoader_ && groundModelLoader_->IsLoading(0);
}

void FacilityStage::SetupGround(std::uint32_t modelId, std::uint32_t size) {
    constexpr std::uint32_t kGroundObjectId = 0x80000040;
    // Kept for OnGroundLoadEnd, which isn't told the size by the loader.
    size_ = size;
    // The answer comes within this call, so listeners have to be in place before it.
    if (displayGroundModelId_ == modelId && groundModelObject_) {
        if (groundModelLoader_)
            groundModelLoader_->Clear();  // another one that was on its way
        loadingGroundModelId_ = 0;
        return OnGround.Raise(*groundModelObject_);
    }
    if (!groundModelLoader_) {
        groundModelLoader_ = GetObject().Add<UIModelLoader>();
        groundModelLoader_->Initialize(kGroundObjectId, {this, &FacilityStage::OnGroundLoadEnd});
    }
    // Set before loading starts, since OnGroundLoadEnd takes it over as the displayed id.
    loadingGroundModelId_ = modelId;
    groundModelLoader_->LoadNorwendFacility(0, modelId);
}

void FacilityStage::OnGroundLoadEnd(std::uint32_t, SceneObject* model, Component*) {
    // A ground needs a child named "Center" for the camera to look at. Without it the new model is
    // deleted and the ground shown so far stays.
    SceneObject* center = model ? model->FindChild("Center") : nullptr;
    if (!facilityView_ || !center) {
        Log::Error("The ground " + std::to_string(loadingGroundModelId_) + " has no centre.");
        return UIUtility::DeleteObject(model);
    }
    constexpr float kBeside = 5;  // blocks, on both sides together
    // Size 12 gives a box 17 wide, which is 2.5 blocks more on each side.
    const float width = static_cast<float>(size_) + kBeside;
    // Deleted only now that its successor is there, so the room isn't empty during the load.
    UIUtility::DeleteObject(groundObject_);
    groundObject_ = facilityView_->ModelRoot->AddChild("Ground");
    auto& floor = groundObject_->Add<BoxCollider>();
    floor.size = {width, 1, width};
    // Half of the height of 1 downwards, which puts the top of the box at height 0.
    floor.center = {0, -0.5f, 0};
    model->SetParent(*groundObject_, false);
    model->SetLocalPosition({});
    model->SetLocalAngles({});
    groundModelObject_ = model;
    groundCenterTransform_ = center;
    displayGroundModelId_ = loadingGroundModelId_;
    facilityView_->AddModel(*groundObject_);
    ResetCameraPosition();
    // Raised last, so that listeners who ask for the ground, its model or the view already get the
    // new state.
    OnGround.Raise(*model);
}

void FacilityStage::Clear() {
    UIUtility::DeleteObject(std::exchange(groundObject_, nullptr));
    // Without this, SetupGround could take the same id for a ground that is still displayed.
    displayGroundModelId_ = 0;
}

// ---- Looking about

FacilityStage::Ways FacilityStage::Ends() const {
    return {GroundTargetPositionLerp.End, GroundTargetRotationLerp.End, CameraTargetFovLerp.End,
            CameraTargetPositionLerp.End};
}
void FacilityStage::GoTo(const Ways& ends, float speed) {
    GroundTargetPositionLerp.Set(ends.groundPosition, speed);
    GroundTargetRotationLerp.Set(ends.groundRotation, speed);
    CameraTargetFovLerp.Set(ends.fieldOfView, speed);
    CameraTargetPositionLerp.Set(ends.cameraPosition, speed);
}
void FacilityStage::LookAt(const Look& look) {
    // Only the first of several looks in a row keeps the player's view; a later one would
    // otherwise keep the scene's.
    if (!players_)
        players_ = Ends();
    GoTo({{}, {0, 360, 0}, {look.fieldOfView, 0, 0}, look.cameraPosition}, kMoveSpeed);
}
void FacilityStage::LookBack() {
    // Emptied in the same step, so a second call does nothing and IsShowingSomething turns false
    // as the way back begins.
    if (const auto players = std::exchange(players_, {}))
        GoTo(*players, kMoveSpeed);
}

void FacilityStage::ResetGroundAndCamera() {
    // Forgets the player's view as well, or a later LookBack would undo the reset.
    players_.reset();
    GoTo({{}, kGroundEulerAngles, {30, 0, 0}, {0, 21, -18}}, InteractiveLerp::kAtOnce);
}

// Angles stay small, however often he turns.
void FacilityStage::Turn(float degrees) {
    auto& way = GroundTargetRotationLerp;
    // Adds to the end and not to the present angle, so quick presses add up. Both are then shifted
    // by the same full circle, which leaves the picture and the way still to go unchanged: now 370
    // and end 450 become 10 and 90.
    Vector3 now = way.Get(), end = way.End + Vector3(0, degrees, 0);
    const float round = degrees > 0 && now.y > 360 ? -360.0f : degrees < 0 && now.y < 0 ? 360.0f : 0.0f;
    now.y += round;
    end.y += round;
    way.Set(now, end, kMoveSpeed);
}
void FacilityStage::Raise(float height) {
    Vector3 end = CameraTargetPositionLerp.End;
    // The limits hold for the end of the way: 18 and a step of 4 give 20, not 22.
    end.y = std::clamp(end.y + height, YCameraUnderLimit, YCameraUpperLimit);
    CameraTargetPositionLerp.Set(end, kMoveSpeed);
}

void FacilityStage::OpenFloorModelUpdateEffect() {
    if (!facilityView_ || !groundObject_)
        return;
    if (!dust_) {  // below no ground: it is there while that is replaced
        dust_ = facilityView_->ModelRoot->AddChild("Dust");
        facilityView_->AddModel(*dust_);
    }
    dust_->SetPosition(groundObject_->Position());
    floorModelUpdateEffect_.Show(*dust_);
}
