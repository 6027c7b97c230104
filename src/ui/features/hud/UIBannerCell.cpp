/*
 * Moves one banner in and out with two groups of tweens and fits both ways to the open or closed
 * list. A slide sets IsMoving, and the end of its TweenPosition clears it; isLeaving_ makes that
 * same end hide the banner. A new list state waits until the slide is over, or until the cell is
 * shown again.
 */
#include "UIBannerCell.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "engine/Until.h"

COMPONENT(UIBannerCell);

static TweenPosition* SlideOf(const BoundList<Tween>& tweens) {
    for (Tween& tween : tweens)
        if (auto* slide = dynamic_cast<TweenPosition*>(&tween))
            return slide;
    return nullptr;
}

// All of them rest until they are wanted.
void UIBannerCell::OnWake() {
    for (const auto* tweens : {&StartTweens, &EndTweens}) {
        for (Tween& tween : *tweens)
            tween.SetEnabled(false);
        if (TweenPosition* slide = SlideOf(*tweens))
            slide->onFinished.Add(this, &UIBannerCell::OnMoveEnd);
    }
    if (openTween) {
        openTween->SetEnabled(false);
        openTween->SetFactor(1);
    }
}

void UIBannerCell::Slide(const BoundList<Tween>& tweens) {
    // Only a TweenPosition reports its end to OnMoveEnd, so without one IsMoving must stay false,
    // or PlayStart and PlayEnd would return early from then on.
    IsMoving = SlideOf(tweens) != nullptr;
    for (Tween& tween : tweens) {
        tween.PlayForward();
        tween.ResetToBeginning();
    }
}
void UIBannerCell::OnMoveEnd() {
    IsMoving = false;
    if (std::exchange(isLeaving_, false))
        Hide();
}
void UIBannerCell::PlayStart() {
    if (IsMoving)
        return;
    Show();
    Slide(StartTweens);
}
void UIBannerCell::PlayEnd() {
    if (IsMoving)
        return;
    isLeaving_ = true;
    Slide(EndTweens);
}
// Also one that is just leaving.
void UIBannerCell::Show() {
    for (Tween& tween : EndTweens) {
        tween.SetEnabled(false);
        tween.Sample(0, false);
    }
    // The tweens stopped above no longer report their end, so IsMoving is cleared here. A slide in
    // that is under way keeps it.
    if (std::exchange(isLeaving_, false))
        IsMoving = false;
    bannerWidget->SetAlpha(1);
}
void UIBannerCell::Hide() {
    bannerWidget->SetAlpha(0);
}
void UIBannerCell::SetColor(const Color& color) {
    for (Sprite* sprite : bannerWidget->GetObject().FindAllBelow<Sprite>(true))
        sprite->color = color;
    for (TextureWidget* picture : bannerWidget->GetObject().FindAllBelow<TextureWidget>(true))
        picture->color = color;
}

// ---- With the list beside the field

void UIBannerCell::SetBannerState(bool isOpen, bool isImmediate) {
    // A waiting change is dropped, so that only the last wish is applied.
    change_.Stop();
    isWantedOpen_ = isOpen;
    if (isOpen != isOpen_ && IsShown())
        change_ = Start(ChangeState(isOpen, isImmediate));
}
Routine UIBannerCell::ChangeState(bool isOpen, bool isImmediate) {
    co_await Until([this] { return !IsMoving; });
    ApplyState(isOpen, isImmediate);
}
// What was wanted while nobody saw it.
void UIBannerCell::OnShown() {
    if (isWantedOpen_ != isOpen_)
        ApplyState(isWantedOpen_, true);
}
void UIBannerCell::ApplyState(bool isOpen, bool isImmediate) {
    isOpen_ = isOpen;
    for (Widget& widget : widgetHideList)
        widget.SetEnabled(isOpen);
    // With the defaults an open list lets the banner come from x = 425 and leave to x = -425, a
    // closed one from 75 and to -75.
    const float distance = isOpen ? openedMoveX : closedMoveX;
    if (TweenPosition* slide = SlideOf(StartTweens))
        slide->from = Vector3(distance, slide->from->y, slide->from->z);
    if (TweenPosition* slide = SlideOf(EndTweens))
        slide->to = Vector3(-distance, slide->to->y, slide->to->z);
    if (!openTween)
        return;
    if (isImmediate) {
        openTween->SetFactor(isOpen ? 1.0f : 0.0f);
        openTween->Sample(openTween->Factor(), true);
    } else {
        openTween->Play(isOpen);
    }
}
