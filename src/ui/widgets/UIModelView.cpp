/*
 * Stands models in front of cameras of their own. The root controller creates views, limits each
 * camera to its view's layer and lines the views up along x, again whenever one is shown, so that
 * their fields of sight stay apart. The zoom component moves a model and its viewport size between
 * a far and a near state, driven by requests and by a timer in OnFrame. The imitation camera
 * copies a named camera every frame and searches for it at intervals while it has none.
 */
#include "UIModelView.h"

#include <cmath>

#include "CameraHelpers.h"
#include "UIUtility.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/ModelLightComponent.h"
#include "core/LayerUtility.h"
#include "core/SceneObjectExtensions.h"
#include "direction/cameras/UIModelViewCameraCtrl.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/Viewport.h"

COMPONENT(UIModelView);
COMPONENT(UIModelViewRootController);
COMPONENT(ModelViewCameraZoom);
COMPONENT(ImitationCamera);

// ---- A view

void UIModelView::OnDefaultBuild() {
    CameraTemplate.Original().depth = -1;  // the world's own stays the main one
}

void UIModelView::OnWake() {
    ModelRoot->layer = GetObject().layer;
    camera_ = CameraTemplate.Copy(GetObject());
}

void UIModelView::AddModel(SceneObject& model) {
    // The parent comes first, since position and angles are local to it.
    model.SetParent(*ModelRoot);
    model.SetLocalPosition({});
    model.SetLocalAngles({0, 180, 0});
    // Children need the layer too, as the camera of a view in the row draws no other.
    SceneObjectExtensions::SetCharacterLayerRecursively(model, GetObject().layer);
}

void UIModelView::AddCharacterRootController() {
    Norwend::Zoz::CharacterObjectRootController::AddCharacterObjectRootController(*ModelRoot);
    auto& light = ModelRoot->Get<Norwend::Zoz::ModelLightComponent>();  // the same by day and by night
    light.charaMaterialControlType = CharaMaterialControlType::UI;
    light.enableWeatherUpdate = false;
}

void UIModelView::UsePostEffect(bool use) {
    camera_->GetObject().Require<Norwend::Zoz::UIModelViewCameraCtrl>().SetEnabled(use);
}

// ---- The row of views

void UIModelViewRootController::OnDefaultBuild() {
    GetObject().layer = Norwend::Zoz::LayerUtility::UiModel.Layer();
}

UIModelView* UIModelViewRootController::AddUIModelView() {
    auto* view = UIUtility::Instantiate(*this, UIModelViewTemplate);
    if (!view)
        return nullptr;
    view->GetCamera()->layers = 1 << view->GetObject().layer;  // the world lies around them
    Reposition(*view);
    view->OnEnableAction.Add(this, &UIModelViewRootController::Reposition);
    return view;
}

void UIModelViewRootController::Reposition(UIModelView& view) {
    // Views that are gone have to leave before the loop, which uses each entry unchecked.
    std::erase_if(views_, [](const auto& known) { return !known; });
    if (!Contains(views_, &view))
        views_.emplace_back(view);
    // Widths of 10, 20 and 30 put three active views at 0, 30 and 80.
    float x = 0;
    for (std::size_t i = 0; i < views_.size(); ++i) {
        if (!views_[i]->GetObject().IsActive())
            continue;
        if (i > 0)
            x += GetCameraSightWidth(*views_[i - 1]->GetCamera()) + GetCameraSightWidth(*views_[i]->GetCamera());
        views_[i]->GetObject().SetPosition({x, 0, 0});
    }
}

// At the far end of what the camera sees.
float UIModelViewRootController::GetCameraSightWidth(const Camera& camera) {
    const auto& object = camera.GetObject();
    const float distance = Dot(object.Forward(), object.Position()) + camera.farPlane;
    const Vector2 screen = Display::Size();
    // The field of view is vertical, hence the screen ratio: at distance 100, 60 degrees and 1920
    // by 1080 the sight is about 115 high and 205 wide.
    return 2 * distance * std::tan(camera.fieldOfView / 2 * Maths::kDegreesToRadians) * screen.x / screen.y;
}

void UIModelViewRootController::RemoveUIModelView(UIModelView& view) {
    std::erase_if(views_, [&view](const auto& known) { return known == &view; });
    view.GetObject().Destroy();
}

void UIModelViewRootController::ClearUIModelView() {
    // The list is emptied first because RemoveUIModelView erases from it, which would break a loop
    // over it.
    for (const auto& view : std::exchange(views_, {}))
        if (view)
            RemoveUIModelView(*view);
}

// ---- Zoom

void ModelViewCameraZoom::OnFirstFrame() {
    viewport_ = GetObject().Get<Viewport>();
    defaultSize_ = viewport_->fullSize;
    defaultModelPosition_ = m_ViewModel->LocalPosition();
}

void ModelViewCameraZoom::OnFrame() {
    const float delta = Time::SmoothDelta();
    if (state_ == ZOOMSTATE::ZOOM) {
        zoomEndWaitTime_ -= delta;
        if (zoomEndWaitTime_ < 0)
            RequestZoomOut();
        return;
    }
    if (state_ == ZOOMSTATE::DEFAULT)
        return;
    elapsedTime_ += delta;
    // Without a zoom time the movement is complete in its first frame.
    const float way = m_ZoomTime > 0 ? Maths::Clamp01(elapsedTime_ / m_ZoomTime) : 1;
    // Both movements count their time upwards, so the way back reads it mirrored.
    const float nearness = state_ == ZOOMSTATE::ZOOMIN ? way : 1 - way;
    m_ViewModel->SetLocalPosition(Between(defaultModelPosition_, m_ZoomModelPosition.Get(), nearness));
    viewport_->fullSize = Between(defaultSize_, m_ZoomSize.Get(), nearness);
    // Passing the time has already set the exact end position; the 0 afterwards tells Turn that
    // nothing is moving.
    if (elapsedTime_ > m_ZoomTime) {
        state_ = state_ == ZOOMSTATE::ZOOMIN ? ZOOMSTATE::ZOOM : ZOOMSTATE::DEFAULT;
        elapsedTime_ = 0;
    }
}

// A movement that is under way goes back from where it is.
void ModelViewCameraZoom::Turn(ZOOMSTATE state) {
    // Turned after 0.3 of 1 second, a zoom in has nearness 0.3; the time becomes 0.7, which the
    // zoom out reads as 0.3 again, so nothing jumps.
    if (elapsedTime_ != 0)
        elapsedTime_ = m_ZoomTime - elapsedTime_;
    state_ = state;
}

void ModelViewCameraZoom::RequestZoomIn() {
    if (state_ == ZOOMSTATE::ZOOMIN)
        return;
    if (state_ != ZOOMSTATE::ZOOM)
        Turn(ZOOMSTATE::ZOOMIN);
    // Renews the wait while near. It runs only in ZOOM, so the movement doesn't use it up.
    zoomEndWaitTime_ = AutoZoomEndTime;
}

void ModelViewCameraZoom::RequestZoomOut() {
    if (state_ != ZOOMSTATE::ZOOMIN && state_ != ZOOMSTATE::ZOOM)
        return;
    Turn(ZOOMSTATE::ZOOMOUT);
    zoomEndWaitTime_ = 0;
    // Comes last, so that the receiver finds State() already at ZOOMOUT.
    OnZoomoutStart();
}

void ModelViewCameraZoom::AllongementAutoZoomReset() {
    if (state_ == ZOOMSTATE::ZOOM)
        zoomEndWaitTime_ = AutoZoomEndTime;
}

// ---- Imitation

void ImitationCamera::OnFirstFrame() {
    camera_ = GetObject().Find<Camera>();
    if (!camera_)
        return Destroy();
    workTime_ = m_cameraSearchTime;
    CameraSearch();
}

bool ImitationCamera::CameraSearch() {
    imitationCamera_ = ZodoCameraHelper::FindCamera(m_cameraName);
    if (!imitationCamera_)
        return false;
    // The clip planes are taken only when the camera is found, the field of view in each frame as
    // well.
    camera_->farPlane = imitationCamera_->farPlane;
    camera_->nearPlane = imitationCamera_->nearPlane;
    camera_->fieldOfView = imitationCamera_->fieldOfView;
    return true;
}

void ImitationCamera::OnFrame() {
    if (!camera_)
        return;
    if (imitationCamera_) {
        const auto& object = imitationCamera_->GetObject();
        camera_->GetObject().SetLocalPosition(object.LocalPosition());
        camera_->GetObject().SetLocalRotation(object.LocalRotation());
        camera_->fieldOfView = imitationCamera_->fieldOfView;
        return;
    }
    workTime_ -= Time::Delta();
    if (workTime_ <= 0) {
        CameraSearch();
        workTime_ = m_cameraSearchTime;
    }
}
