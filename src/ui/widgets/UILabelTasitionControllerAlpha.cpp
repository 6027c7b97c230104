/*
 * Each finished tween calls Fade again, which turns the direction round, so the loop runs by
 * itself after Setup.
 */
#include "UILabelTasitionControllerAlpha.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"

COMPONENT(UILabelTasitionControllerAlpha);

void UILabelTasitionControllerAlpha::OnWake() {
    if (!uiLabel)
        uiLabel.Set(&GetObject());
    if (!uiLabel)
        Destroy();
}
void UILabelTasitionControllerAlpha::Setup(std::vector<std::string> texts) {
    texts_ = std::move(texts);
    displayIndex_ = 0;
    fadesLeft_ = transitionTime;
    fadesIn_ = false;
    if (!uiLabel)
        return;
    uiLabel->text = texts_.empty() ? "" : texts_[0];
    if (!texts_.empty()) {
        Fade();
        return;
    }
    uiLabel->SetAlpha(0);
    // A tween still under way would otherwise go on changing the alpha just set to 0.
    if (auto* tween = GetObject().Find<TweenAlpha>())
        tween->SetEnabled(false);
}
void UILabelTasitionControllerAlpha::Fade() {
    if (texts_.empty())
        return;
    fadesIn_ = !fadesIn_;
    // Only fades in are counted, so the text changes while the label is transparent. With
    // transitionTime 2 the count goes 2, 1, 0: each text fades in twice.
    if (fadesIn_ && --fadesLeft_ < 1) {
        fadesLeft_ = transitionTime;
        displayIndex_ = (displayIndex_ + 1) % texts_.size();
        uiLabel->text = texts_[displayIndex_];
    }
    auto& tween = TweenAlpha::Begin(GetObject(), duration, fadesIn_ ? 1 : 0);
    tween.delay = delay;
    tween.onFinished.Set(this, &UILabelTasitionControllerAlpha::Fade);
}
