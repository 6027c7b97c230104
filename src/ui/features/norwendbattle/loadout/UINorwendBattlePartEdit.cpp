/*
 * Turns taps, steps between mounts and turn buttons into positions and rotations, which go out
 * through onRepositionViewPart and onRerotateViewPart. Switching to the manual mode hides the
 * mount marks and lets taps on the body place the part. A turn button only moves the target
 * rotation; OnFrame brings the current one towards it and reports each step. OnFrame also adds
 * marks for mounts that lack one.
 */
#include "UINorwendBattlePartEdit.h"

#include <algorithm>
#include <utility>

#include "core/input/InputControl.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "ui/widgets/UIButtonController.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::InputControl;

COMPONENT(UINorwendBattlePartEdit);

void UINorwendBattlePartEdit::Open(UINorwendBattleEquipLoadCharacter& norwend, Vector3 rotation) {
    norwend_ = norwend;
    GetObject().SetActive(true);
    ActiveManualEditorMode(false);
    targetViewPartRotation = currentViewPartRotation = rotation;
    currentTouchPointSlotPos = SlotPos::X_B_Weapon_U_R;
    ShowDefaultSlotPosPoint(true);
}
void UINorwendBattlePartEdit::Close() {
    GetObject().SetActive(false);
}

void UINorwendBattlePartEdit::OnShown() {
    InputControl::makeInstance();
    Follow(InputControl::GetInstance()->ScreenTapped, &UINorwendBattlePartEdit::OnScreenTapped);
    ShowDefaultSlotPosPoint(true);
    // Remembers whether it was hidden here, so that OnHidden doesn't show an object that was
    // inactive already.
    hasHidden_ = hiddenUpright && hiddenUpright->IsActive() && Display::IsUpright();
    if (hasHidden_)
        hiddenUpright->SetActive(false);
}
void UINorwendBattlePartEdit::OnHidden() {
    ActiveManualEditorMode(false);
    ShowDefaultSlotPosPoint(false);
    if (std::exchange(hasHidden_, false) && hiddenUpright)
        hiddenUpright->SetActive(true);
}

// ---- By hand

void UINorwendBattlePartEdit::ActiveManualEditorMode(bool open) {
    isManualPartEditModeOn = open;
    UIUtility::SetActive(manualEditModeTapArea, open);
    manualEditButtonController->SetupButtonAsSelected(open);
}
void UINorwendBattlePartEdit::OnClickManualEdit() {
    ActiveManualEditorMode(!isManualPartEditModeOn);
    if (isManualPartEditModeOn) {
        // With both equal, OnFrame has nothing to report, so the new rotation is sent directly.
        targetViewPartRotation = currentViewPartRotation = {0, 0, 1};
        onRerotateViewPart(currentViewPartRotation);
    }
    // Standing on the last mount makes the next step wrap to the first.
    currentTouchPointSlotPos = SlotPos::X_B_Weapon_U_R;
    ShowDefaultSlotPosPoint(!isManualPartEditModeOn);
}
void UINorwendBattlePartEdit::OnScreenTapped(SceneObject* ui, Vector2 position) {
    if (!ui || manualEditModeTapArea.Get() != ui || !norwend_)
        return;
    if (const auto place = norwend_->TouchBody(position))
        onRepositionViewPart(*place);
}

// ---- On a mount. The first three belong to weapons.

void UINorwendBattlePartEdit::ShowDefaultSlotPosPoint(bool open) {
    showDefaultTouchPoint = open;
    UIUtility::SetActive(defaultTouchPointBtnRootObj, open);
    for (const auto& [place, mark] : defaultTouchPointDict)
        UIUtility::SetActive(mark, open);
}
// The Norwend may come later than the list, or anew.
void UINorwendBattlePartEdit::MarkMounts() {
    if (!showDefaultTouchPoint || !norwend_)
        return;
    for (const auto& [place, bone] : norwend_->BonePosDict) {
        auto& mark = defaultTouchPointDict[place];
        if (place < SlotPos::X_F_Weapon_D_L || mark || !bone)
            continue;
        mark = UIUtility::Instantiate(*bone, defaultTouchPoint);
        mark->SetLocalScale(Vector3::One() * defaultTouchPointScale.Get());
        UIUtility::SetActive(mark, true);
    }
}

void UINorwendBattlePartEdit::StepTo(int step) {
    constexpr int kFirst = static_cast<int>(SlotPos::X_F_Weapon_D_L), kLast = static_cast<int>(SlotPos::X_B_Weapon_U_R);
    const int next = static_cast<int>(currentTouchPointSlotPos) + step;
    // Past either end it goes round: from kLast a step of 1 gives kFirst, from kFirst a step of -1
    // gives kLast. A mount without a mark becomes the current one, but the part stays where it is.
    currentTouchPointSlotPos = static_cast<SlotPos>(next > kLast ? kFirst : next < kFirst ? kLast : next);
    if (const auto& mark = defaultTouchPointDict[currentTouchPointSlotPos])
        onRepositionViewPart(mark->Position());
}

// ---- How it turns

void UINorwendBattlePartEdit::Turn(Vector3 way) {
    // Adds to the target, not to the current rotation, so two quick presses at a range of 15 turn
    // by 30 in all.
    targetViewPartRotation = targetViewPartRotation + way * viewPartRoationRange.Get();
    viewPartRotationTimeStep = 0;
}
void UINorwendBattlePartEdit::OnFrame() {
    MarkMounts();
    if (currentViewPartRotation == targetViewPartRotation)
        return;
    constexpr float kNear = 0.00001f;
    // The share is taken of the way still left and grows after each use: at speed 0.5 and frames
    // of 0.1 seconds it is 0, 0.05, 0.1, so the first frame doesn't turn yet.
    currentViewPartRotation = Between(currentViewPartRotation, targetViewPartRotation, viewPartRotationTimeStep);
    // Snapping to the target lets the comparison above succeed, which ends the reports.
    if (Distance(currentViewPartRotation, targetViewPartRotation) < kNear)
        currentViewPartRotation = targetViewPartRotation;
    viewPartRotationTimeStep = std::min(1.0f, viewPartRotationTimeStep + viewPartRotationSpeed * Time::Delta());
    onRerotateViewPart(currentViewPartRotation);
}
