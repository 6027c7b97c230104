/*
 * Borrows the camera of its object to fill the picture lent by a CutsceneScreenCamera. The handler
 * before drawing makes that picture the target and adapts the view angle; the one after drawing
 * puts the angle back, lays the effects over the picture and lets go of the target. The two must
 * run as a pair around each drawing.
 */
#include "CutsceneRenderCamera.h"

#include "core/LayerUtility.h"
#include "direction/cameras/InGameMainCamera.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/cutscenes/CutsceneScreenCamera.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(CutsceneRenderCamera);

void CutsceneRenderCamera::OnWake() {
    auto& camera = GetObject().Require<Camera>();
    camera.layers = Norwend::Zoz::LayerUtility::DefaultCameraLayerMask;
    camera.onBeforeDrawing.Add(this, &CutsceneRenderCamera::OnBeforeDrawing);
    camera.onAfterDrawing.Add(this, &CutsceneRenderCamera::OnAfterDrawing);
    const auto* player = GetObject().FindAbove<CutscenePlayer>();
    RefScreenCamera = player ? player->ScreenCamera() : nullptr;
}

// Only while it draws: so it is the main camera for all others.
void CutsceneRenderCamera::OnBeforeDrawing(Camera& camera) {
    if (!RefScreenCamera)
        return;
    camera.target = RefScreenCamera->BeginPicture();
    fieldOfView_ = camera.fieldOfView;
    // The angle set by the author is kept in fieldOfView_ and put back after drawing. Otherwise
    // the next picture would start from the result of AngleFor and widen it again.
    camera.fieldOfView = CutsceneScreenCamera::AngleFor(fieldOfView_, Display::Size());
}

void CutsceneRenderCamera::OnAfterDrawing(Camera& camera) {
    const auto picture = camera.target;
    if (!RefScreenCamera || !picture)
        return;
    camera.fieldOfView = fieldOfView_;
    if (const auto* rush = GetObject().Find<PictureRadialBlur>())
        rush->Draw(picture, picture);
    if (DepthOfFieldFocalTarget) {
        auto& field = GetObject().Require<PictureDepthOfField>();
        field.focalTarget = DepthOfFieldFocalTarget;
        field.focalSize = DepthOfFieldFocalSize;
        field.Draw(picture, picture);
    }
    auto& bloom = GetObject().Require<ImageEffects::Bloom>();
    bloom.BloomShader = "Bloom";
    bloom.OnRenderImageImpl(picture, *this);
    DrawTrail(picture);
    // The trail has taken its copy by now, so the cross-fade does not get into it.
    RefScreenCamera->DrawCrossFade();
    camera.target = nullptr;
}

// What moves leaves its last pictures behind.
void CutsceneRenderCamera::DrawTrail(const Shared<RenderTarget>& picture) {
    static const Shared<Material> copy = Material::FromText("shader Copy"),
                                  mix = Material::FromText("shader Copy\n_BaseColor #FFFFFF90");
    if (!EnableMotionBlur)
        return trail_.reset();
    // The first picture has no trail to mix in and only fills it. Later the trail is laid over the
    // new picture with alpha 0x90, 144 of 255 or about 0.56, and the mixture becomes the next
    // trail, so an old picture fades by that factor each time.
    if (trail_)
        onScreenPass.Raise({trail_, picture, mix.get()});
    else
        trail_ = Shared<RenderTarget>::Make(picture->Width(), picture->Height());
    onScreenPass.Raise({picture, trail_, copy.get()});
}
