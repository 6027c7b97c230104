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
    if (!IsShown())
        return OnMoveEnd();
    GetObject().Require<TweenPosition>().Play(in);
}
void SlidingPanel::OnMoveEnd() {
    if (!isIn_)
        PutAway();
}
void SlidingPanel::PutAway() {
    isIn_ = false;
    auto& tween = GetObject().Require<TweenPosition>();
    tween.SetFactor(0);
    tween.Sample(0, true);
    GetObject().SetActive(false);
}
