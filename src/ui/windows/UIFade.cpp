/*
 * Fades a covering sheet in and out with one alpha tween, played forwards to cover and backwards
 * to clear. FadeOut and FadeIn set a During state and start the tween; its end leads to
 * OnTweenFinish, which settles the state and raises the matching event. Cover jumps to the covered
 * state without a fade.
 */
#include "UIFade.h"

#include "ScreenCover.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"

COMPONENT(UIFade);

void UIFade::OnDefaultBuild() {
    auto& object = GetObject();
    object.layer = Norwend::Zoz::LayerUtility::GuiCommon.Layer();
    object.Require<Panel>().depth = ScreenCover::kFadeDepth;
    auto& sheet = AddScreenCover(object, 0).GetObject();
    auto& tween = sheet.Add<TweenAlpha>();
    tween.from = 0;
    tween.duration = 0.3f;
    // Off until Play asks for it, or the sheet could start to fade as soon as it is built.
    tween.SetEnabled(false);
    tweenAlpha.Set(&sheet);
}

void UIFade::OnWake() {
    tweenAlpha->onFinished.Add(this, &UIFade::OnTweenFinish);
}

bool UIFade::Play(FadeState state, bool forward) {
    // The end of a fade-in switches the object off, so it has to be on again before the tween can
    // run.
    Hide(false);
    State = state;
    tweenAlpha->Play(forward);
    return true;
}

bool UIFade::FadeOut() {
    // A fade-out asked for during a fade-in is accepted: the state becomes DuringFadeOut and the
    // tween turns round, so OnFadeIn isn't raised for the one broken off.
    const bool isAsked = State == FadeState::FadeOut || State == FadeState::DuringFadeOut;
    return !isAsked && Play(FadeState::DuringFadeOut, true);
}

bool UIFade::FadeIn() {
    const bool isAsked = State == FadeState::FadeIn || State == FadeState::DuringFadeIn;
    return !isAsked && Play(FadeState::DuringFadeIn, false);
}

void UIFade::Cover() {
    Hide(false);
    // Not a During state, so if the tween reports its end, OnTweenFinish does nothing and
    // OnFadeOut isn't raised.
    State = FadeState::FadeOut;
    tweenAlpha->SetFactor(1);
    tweenAlpha->Sample(1, true);
}

void UIFade::OnTweenFinish() {
    if (State == FadeState::DuringFadeIn) {
        State = FadeState::FadeIn;
        OnFadeIn.Raise(*this);
        // A listener may have called FadeOut or Cover from the event; hiding the sheet then would
        // switch off the new cover.
        if (State == FadeState::FadeIn)
            Hide(true);
    } else if (State == FadeState::DuringFadeOut) {
        State = FadeState::FadeOut;
        OnFadeOut.Raise(*this);
    }
}
