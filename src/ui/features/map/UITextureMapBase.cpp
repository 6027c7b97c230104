#include "UITextureMapBase.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"

COMPONENT(UITextureMapBase);

Vector2 UITextureMapBase::TextureSize() const {
    return {static_cast<float>(mapTexture->Width()), static_cast<float>(mapTexture->Height())};
}
void UITextureMapBase::SetScale(Vector3 scale) {
    scale_ = scale;
    mapTexture->GetObject().SetLocalScale(scale);
}

void UITextureMapBase::Fade(float alpha, float durationTime) {
    isTransitioning_ = true;
    if (durationTime == 0) {
        rootWidget->SetAlpha(alpha);
        OnFinishedFade(alpha);
        return;
    }
    if (alpha > 0)
        rootWidget->SetAlpha(0);
    TweenAlpha::Begin(rootWidget->GetObject(), durationTime, alpha).onFinished.Set(this, [this, alpha] {
        OnFinishedFade(alpha);
    });
}
void UITextureMapBase::OnFinishedFade(float alpha) {
    isTransitioning_ = false;
    (alpha > 0 ? OnFadeInFinish : OnFadeOutFinish).Raise(*this);
}

// Whoever hides it in the middle of a fade finds all of it the next time.
void UITextureMapBase::OnHidden() {
    if (!std::exchange(isTransitioning_, false))
        return;
    if (auto* tween = rootWidget->GetObject().Find<TweenAlpha>())
        tween->SetEnabled(false);
    rootWidget->SetAlpha(1);
}
