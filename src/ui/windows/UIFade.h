#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class TweenAlpha;

// The sheet that covers the screen between two scenes.
class UIFade : public NorwendBehaviour {
public:
    enum class FadeState { FadeIn, DuringFadeIn, FadeOut, DuringFadeOut };  // FadeIn: clear, FadeOut: covered

    Bound<TweenAlpha> tweenAlpha{"tweenAlpha"};  // forwards it covers
    Event<UIFade&> OnFadeIn, OnFadeOut;          // the end of each

    bool FadeOut();  // false when it does so, or has done so, already
    bool FadeIn();
    void Cover();  // at once
    void Hide(bool hide) { GetObject().SetActive(!hide); }
    bool IsPlayFade() const { return State == FadeState::DuringFadeIn || State == FadeState::DuringFadeOut; }
    bool IsFadeOut() const { return State == FadeState::FadeOut; }

    void OnDefaultBuild() override;

private:
    void OnWake() override;
    void OnTweenFinish();
    bool Play(FadeState state, bool forward);
    FadeState State = FadeState::FadeIn;
};
