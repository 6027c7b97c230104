/*
 * Runs the fades of a map and keeps the wagon's icon on it. Fade ends in OnFinishedFade, which
 * raises the event for the direction, while OnHidden breaks off a running fade without any event.
 * The icon is loaded on demand: ShowNorwendIcon notes where it is wanted, and PlaceNorwendIcon
 * puts it there once both icon and place are known.
 */
#include "UITextureMapBase.h"

#include "characters/looks/CharacterModelData.h"
#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "field/scene/FieldNorwends.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UITextureMapBase);

SceneObject& UITextureMapBase::PictureObject() const {
    return mapTexture->GetObject();
}
Vector2 UITextureMapBase::TextureSize() const {
    return {static_cast<float>(mapTexture->Width()), static_cast<float>(mapTexture->Height())};
}
void UITextureMapBase::SetScale(Vector3 scale) {
    scale_ = scale;
    PictureObject().SetLocalScale(scale);
}

// ---- Fades

void UITextureMapBase::Fade(float alpha, float durationTime) {
    isTransitioning_ = true;
    if (durationTime == 0) {
        rootWidget->SetAlpha(alpha);
        OnFinishedFade(alpha);
        return;
    }
    // A fade in starts from nothing; a fade out starts from whatever alpha there is.
    if (alpha > 0)
        rootWidget->SetAlpha(0);
    TweenAlpha::Begin(rootWidget->GetObject(), durationTime, alpha).onFinished.Set(this, [this, alpha] {
        OnFinishedFade(alpha);
    });
}
void UITextureMapBase::OnFinishedFade(float alpha) {
    // Cleared before the event, so a listener may start the next fade without its flag being lost.
    isTransitioning_ = false;
    (alpha > 0 ? OnFadeInFinish : OnFadeOutFinish).Raise(*this);
}

// Whoever hides it in the middle of a fade finds all of it the next time.
void UITextureMapBase::OnHidden() {
    // A finished fade out is left alone: the map stays at alpha 0 until it is faded in again.
    if (!std::exchange(isTransitioning_, false))
        return;
    if (auto* tween = rootWidget->GetObject().Find<TweenAlpha>())
        tween->SetEnabled(false);
    rootWidget->SetAlpha(1);
}

// ---- The player's wagon

void UITextureMapBase::ShowNorwendIcon(SceneObject& parent, float scale) {
    const auto body = FieldNorwends::NorwendBodyInfo();
    if (!body)
        return HideNorwendIcon();
    norwendPlace_ = parent;
    norwendScale_ = scale;
    const NorwendModelCode model = NorwendModelData(body->Data).body;
    // The code is stored before loading begins, so a second call for the same model neither loads
    // again nor deletes the icon.
    if (std::exchange(norwendBody_, model.code) != model.code) {
        UIUtility::DeleteObject(norwendIcon_);
        norwendLoad_ = LoadHandle<Prefab>::Make();
        norwendLoad_->OnResult = {this, &UITextureMapBase::OnNorwendIcon};
        ResourcesManager::GetInstance().LoadMapNorwendIconTemplate(model.Id(), model.Variation(), norwendLoad_);
    }
    PlaceNorwendIcon();
}
void UITextureMapBase::OnNorwendIcon(Shared<Prefab> icon) {
    if (icon)
        norwendIcon_ = icon->Make(PictureObject());
    else
        norwendBody_ = 0;  // the next one who wants it tries again
    PlaceNorwendIcon();
}
void UITextureMapBase::PlaceNorwendIcon() {
    // Called both when the place and when the icon changes, so either may come first. Without a
    // place the icon is hidden but kept for the next call.
    UIUtility::SetActive(norwendIcon_, static_cast<bool>(norwendPlace_));
    if (!norwendIcon_ || !norwendPlace_)
        return;
    norwendIcon_->SetParent(*norwendPlace_);
    norwendIcon_->SetLocalPosition({});
    norwendIcon_->SetLocalScale(Vector3::One() * norwendScale_);
}
void UITextureMapBase::HideNorwendIcon() {
    norwendPlace_ = nullptr;
    PlaceNorwendIcon();
}
