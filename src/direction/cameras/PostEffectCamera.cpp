/*
 * Colours the finished picture through one material, and changes its effect by a queue. Callers
 * only put changes into the queue; a single routine makes them in order, fading the old effect out
 * before the new one fades in. Drawing reads what that routine has left in the shown effect and
 * its strength. Each scene type keeps its last effect in a map, so going back to a type without
 * naming an effect brings that one back.
 */
#include "PostEffectCamera.h"

#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/InGameMainCamera.h"
#include "direction/events/EventSceneManager.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PostEffectData.h"
#include "masterdata/lookups/Effects.h"
#include "models/story/StoryMode.h"

using namespace Norwend::Zoz;

COMPONENT(PostEffectCamera);

void PostEffectCamera::OnDefaultBuild() {
    auto& camera = GetObject().Add<Camera>();
    camera.depth = 1;
    camera.layers = 0;  // sees nothing itself
    camera.keepsPicture = true;
}

void PostEffectCamera::OnWake() {
    SetInstance(this);
    film_ = Material::FromText(R"(shader Vignette
_VignetteStrength 0.5
_ShoulderStrength 6.2
_LinearStrength 1.7
_LinearAngle 0.3
_ToeStrength 5
_ToeNumerator 0.02
_ToeDenominator 0.3
_LinearWhite 11.2)");
    GetObject().Get<Camera>().onFinishing.Add(this, &PostEffectCamera::OnPostEffect);
}

void PostEffectCamera::OnShown() {
    if (!changes_.empty())
        changing_ = Start(MakeChanges());  // hidden in the midst of them
}

float PostEffectCamera::Depth() const {
    return GetObject().Get<Camera>().depth;
}

void PostEffectCamera::SetDepth(float depth) {
    GetObject().Get<Camera>().depth = depth;
}

// ---- The picture

bool PostEffectCamera::CanDisplayPostEffect(PostEffectSceneType type) {
    // Only the field can be refused: its effect shows while the blur is off, or during a drama or
    // an event.
    return type != PostEffectSceneType::Field || !CameraUtil::EffectBlurEnabled() || StoryMode::IsDramaMode ||
           EventSceneManager::IsEvent();
}

void PostEffectCamera::OnPostEffect(Camera& /*camera*/, const Shared<RenderTarget>& picture) {
    const bool isTold = shown_ && (shown_->tint || shown_->isNoisy) && CanDisplayPostEffect(shownType_);
    // What a story tells by its colours is seen by everybody, the rest by whom it costs nothing.
    if (!isTold && !InGameMainCamera::HasPostEffects())
        return;
    // Both keywords are set every time, also to false, because the material is kept between frames
    // and would go on showing the tint or grain of the effect before.
    film_->SetKeyword("ENABLE_GRAYSCALE", isTold && shown_->tint);
    film_->SetKeyword("ENABLE_NOISE", isTold && shown_->isNoisy);
    film_->Set("_PostEffectStrength", strength_);
    if (isTold && shown_->tint)
        film_->Set("_GrayscaleColor", *shown_->tint);
    if (isTold && shown_->isNoisy)
        grain_.Renew(*film_);
    onScreenPass.Raise({picture, nullptr, film_.get()});
}

// ---- Changes

void PostEffectCamera::SetPostEffect(std::uint32_t effectCode, PostEffectSceneType type, bool isSetSceneType) {
    const auto row = PostEffectTableHelper::GetPostEffectData(effectCode);
    if (!row)
        return;
    PostEffectInfo info{effectCode, {}, row->noiseSettings && row->noiseSettings->isActive};
    if (row->colorSettings && row->colorSettings->isActive)
        info.tint = PostEffectTableHelper::GetPostEffectColor(*row->colorSettings);
    Queue({type, info, isSetSceneType});
}

void PostEffectCamera::SetPostEffectSceneType(PostEffectSceneType type) {
    Queue({type, {}});
}

void PostEffectCamera::EndPostEffectSceneType(bool isBattleOver) {
    const auto field = Norwend::Zoz::FieldScene::GetInstance();
    const bool isInBattle = !isBattleOver && field && field->IsBattleScene();
    // An event outranks a battle, and a battle the field. The last two flags make the change set
    // the scene type and forget the effect of the type that is left.
    Queue({EventSceneManager::IsEvent() ? PostEffectSceneType::EventScene
           : isInBattle                 ? PostEffectSceneType::Battle
                                        : PostEffectSceneType::Field,
           {},
           true,
           true});
}

void PostEffectCamera::Queue(Change change) {
    changes_.push_back(std::move(change));
    // A running routine will come to the new change by itself, and a second one would fade against
    // it. While the object is inactive the change waits in the queue for OnShown.
    if (!changing_.IsRunning() && GetObject().IsActiveInHierarchy())
        changing_ = Start(MakeChanges());
}

Routine PostEffectCamera::MakeChanges() {
    while (!changes_.empty()) {
        // The change leaves the queue only after it is made, so one broken off by hiding is still
        // in front and is made again from its beginning.
        co_await Make(changes_.front());
        changes_.pop_front();
    }
}

Routine PostEffectCamera::Make(Change change) {
    const bool isSame = shown_ && change.info && shown_->PostEffectCode == change.info->PostEffectCode;
    // A change that may not set the scene type is dropped when another type is shown or when its
    // effect is already there.
    if (!change.isSetSceneType && (change.type != shownType_ || isSame)) {
        if (shown_ && strength_ < 1)  // it was hidden in the midst of this one
            co_await FadeTo(1);
        co_return;
    }
    if (shown_)
        co_await FadeTo(0);
    // This has to come before shownType_ changes, since it is the type being left that forgets.
    if (change.forgets)
        remembered_.erase(shownType_);
    if (change.type == PostEffectSceneType::Field)
        remembered_.erase(PostEffectSceneType::Battle);  // it is over
    shownType_ = change.type;
    if (change.info)
        remembered_.insert_or_assign(change.type, *change.info);
    // The type's own effect, new or remembered. If there is none, the strength stays at the 0 it
    // has faded to.
    const auto found = remembered_.find(change.type);
    shown_ = found == remembered_.end() ? std::nullopt : std::optional(found->second);
    if (shown_)
        co_await FadeTo(1);
}

Routine PostEffectCamera::FadeTo(float strength) {
    // Starting from the present strength lets a broken fade go on without a jump. With a length of
    // 0.5 and frames of 0.1, a fade from 0 to 1 passes 0.2, 0.4, 0.6 and 0.8; a length of 0 sets
    // the end at once.
    const float from = strength_;
    const float length = GameSettingsHelper::PostEffectSmoothChangeTime();
    for (float elapsed = Time::Delta(); elapsed < length; elapsed += Time::Delta()) {
        strength_ = from + (strength - from) * elapsed / length;
        co_await NextFrame();
    }
    strength_ = strength;
}
