/*
 * Steps in before, after and at the end of the camera's drawing to give the world its look. Behind
 * a menu the camera is sent to a half-size picture, which is blurred onto the screen each time, or
 * blurred once and then only copied while the camera sees no layers. Without a menu the finished
 * picture gets its effects. Menus and the rendering switch share layers_, which remembers what the
 * camera saw before its layers were set to 0.
 */
#include "InGameMainCamera.h"

#include <algorithm>

#include "app/GraphicsConfig.h"
#include "core/LayerUtility.h"
#include "core/settings/Config.h"
#include "direction/cameras/EffectLight.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(InGameMainCamera);

using namespace Norwend::Zoz;

void InGameMainCamera::OnWake() {
    GraphicsConfig::Initialize();
    GraphicsConfig::Instance()->OnApply.Add(this, &InGameMainCamera::RebootFxBlur);
    GetObject().Require<EffectLight>();
    auto& camera = GetObject().Get<Camera>();
    camera.onBeforeDrawing.Add(this, &InGameMainCamera::OnBeforeDrawing);
    camera.onAfterDrawing.Add(this, &InGameMainCamera::OnAfterDrawing);
    camera.onFinishing.Add(this, &InGameMainCamera::OnFinishing);
}

// ---- Menus

void InGameMainCamera::OnOpenMenu() {
    if (IsOpenMenu())
        return;
    auto& camera = GetObject().Get<Camera>();
    // Layers of 0 mean that the camera is switched off; storing them would lose what it has to see
    // later.
    layers_ = camera.layers ? camera.layers.Get() : layers_;
    background_ = Config::GetGameConfig().GraphicsSimpleMenuBackGround.value() ? Background::Taken : Background::Live;
}

void InGameMainCamera::OnCloseMenu() {
    // Only the step to Still has taken the camera's layers away, so only then are they given back.
    if (std::exchange(background_, Background::None) == Background::Still)
        GetObject().Get<Camera>().layers = layers_;
    picture_ = still_ = nullptr;
}

void InGameMainCamera::RebootFxBlur() {
    if (!IsOpenMenu())
        return;
    // Closing first puts the layers back, and opening then reads the setting anew.
    OnCloseMenu();
    OnOpenMenu();
}

// A blurred world needs half the pixels.
void InGameMainCamera::OnBeforeDrawing(Camera& camera) {
    // A still picture needs no new drawing, and a target that somebody else has set is left alone.
    if (!IsOpenMenu() || background_ == Background::Still || camera.target)
        return;
    const Vector2 size = Display::Size() / 2;
    const int width = std::max(static_cast<int>(size.x), 1), height = std::max(static_cast<int>(size.y), 1);
    if (!picture_ || picture_->Width() != width || picture_->Height() != height)
        picture_ = Shared<RenderTarget>::Make(width, height);
    camera.target = picture_;
}

void InGameMainCamera::OnAfterDrawing(Camera& camera) {
    if (!IsOpenMenu())
        return;
    const auto& blur = GetObject().Require<PictureBlur>();
    if (background_ != Background::Still) {
        // The camera has drawn into another target, so there is nothing here to blur.
        if (camera.target != picture_)
            return;
        camera.target = nullptr;
        if (background_ == Background::Live)
            return blur.Draw(picture_, nullptr);
        still_ = Shared<RenderTarget>::Make(picture_->Width(), picture_->Height());
        blur.Draw(picture_, still_);
        background_ = Background::Still;
        // From the next frame on the camera draws no objects; this frame goes on below and already
        // shows the still picture.
        camera.layers = 0;
    }
    static const Shared<Material> copy = Material::FromText("shader Copy");
    onScreenPass.Raise({still_, nullptr, copy.get()});
}

// ---- Whether the world is drawn

void InGameMainCamera::SwitchRederingEnable(bool enable) {
    if (IsCameraMaskLock)
        return;
    auto& layers = GetObject().Get<Camera>().layers;
    layers_ = layers ? layers.Get() : layers_;
    layers = enable ? (layers_ ? layers_ : LayerUtility::DefaultCameraLayerMask) : 0;
}

void InGameMainCamera::RequestSwitchRenderingEnable(int flag, bool enable) {
    const int before = std::exchange(against_, enable ? against_ & ~flag : against_ | flag);
    // Only the step between no flag and some flag switches. If 1 and then 2 object, against_ goes
    // 0, 1, 3 and only the first switches off; the last to withdraw switches on.
    if (!before != !against_)
        SwitchRederingEnable(!against_);
}

// ---- The finished picture

bool InGameMainCamera::HasPostEffects() {
    const auto settings = GraphicsConfig::Instance();
    return settings && settings->PostEffect;
}

void InGameMainCamera::OnFinishing(Camera& /*camera*/, const Shared<RenderTarget>& picture) {
    if (IsOpenMenu() || !HasPostEffects())
        return;
    if (const auto* rush = GetObject().Find<PictureRadialBlur>())
        rush->Draw(picture, picture);
    auto& bloom = GetObject().Require<ImageEffects::Bloom>();
    if (bloom.BloomShader->empty())
        bloom.BloomShader = "Bloom";
    bloom.OnRenderImageImpl(picture, *this);
}
