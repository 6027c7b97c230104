/*
 * Slides a part in and out with two tweens; both ways of showing it go through Stand, which leaves
 * it in place at the end of tweenIn.
 */
#include "UIBattleSlidingPart.h"

#include "engine/Tween.h"

void UIBattleSlidingPart::Rewind(Tween& tween) {
    tween.SetEnabled(false);
    tween.ResetToBeginning();
}
void UIBattleSlidingPart::Play(Tween& tween) {
    tween.ResetToBeginning();
    tween.PlayForward();
}

void UIBattleSlidingPart::Stand() {
    GetObject().SetActive(true);
    // Undoes an earlier PlayOut before the end of tweenIn is applied.
    Rewind(*tweenOut);
    tweenIn->SetEnabled(false);
    tweenIn->Sample(1, true);
}
void UIBattleSlidingPart::PlayIn() {
    Stand();
    Play(*tweenIn);
}
void UIBattleSlidingPart::PlayOut() {
    Play(*tweenOut);
}
bool UIBattleSlidingPart::IsMoving() const {
    return IsShown() && (tweenIn->IsPlaying() || tweenOut->IsPlaying());
}
