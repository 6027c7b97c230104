#include "SlidingPanel.h"

#include "engine/ComponentType.h"
#include "engine/Tween.h"

COMPONENT(SlidingPanel);

void SlidingPanel::OnWake() {
    GetObject().Require<TweenPosition>().onFinished.Add(this, &SlidingPanel::OnMoveEnd);
}
void SlidingPanel::Slide(bool in) {
    if (std::exchange(isIn_, in) == in)
        return;
    if (in)
        GetObject().SetActive(true);
    if (IsShown()) {
        GetObject().Require<TweenPosition>().Play(in);
    } else {  // nobody sees it move: it is there once its window comes back
        Place(in);
        OnMoveEnd();
    }
}
void SlidingPanel::Place(bool in) {
    auto& tween = GetObject().Require<TweenPosition>();
    tween.SetEnabled(false);  // it may still be on its way out
    tween.SetFactor(in ? 1.0f : 0.0f);
    tween.Sample(in ? 1.0f : 0.0f, true);
}
void SlidingPanel::OnMoveEnd() {
    if (!isIn_)
        PutAway();
}
void SlidingPanel::PutAway() {
    isIn_ = false;
    Place(false);
    GetObject().SetActive(false);
}
