/*
 * Lets the player move and resize the parts of the battle display, and keeps the result in the
 * game config. Each UINorwendBattleHUDParameter loads its stored place on waking and writes it
 * back in OnSaveConfig; the controller finds them below its own object. The touch area sends a
 * press to BeginDrag, which chooses a part or the frame's corner, and its movement to Drag, which
 * needs that choice. existDiff_ records unsaved edits, so that closing asks first and then puts
 * the parts back.
 */
#include "UINorwendBattleHUDController.h"

#include <algorithm>
#include <cmath>

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAutoAim.h"
#include "NorwendBattleHUDFire.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "core/settings/Config.h"
#include "core/settings/ConfigRecords.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Widget.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UINorwendBattleHUDParameter);
COMPONENT(UINorwendBattleHUDController);
COMPONENT(UINorwendBattleHUDTouchArea);

using Norwend::Zoz::Config;

// ---- A part of the display

void UINorwendBattleHUDParameter::OnWake() {
    // The place given by the layout has to be read before a stored one overwrites it.
    defaultPosition_ = currentPosition_ = GetObject().LocalPosition();
    auto stored = Config::GetGameConfig().NorwendBattleHUDConfig.Value();
    const auto& info = stored.GetConfigInfo(configIndex);
    const auto [x, y, z] = info.localPosition;
    if (!info.initialized || !std::isfinite(x) || !std::isfinite(y))
        return;
    currentPosition_ = {x, y, 0};
    // Only the width counts: stored as 150 for a widget 100 wide, the scale is 1.5; the lower
    // bound of 1 avoids a division by zero.
    currentScale_ = static_cast<float>(info.size.x) / static_cast<float>(std::max(TargetWidget().Width(), 1));
    OnAbortCurrentEdit();
}
void UINorwendBattleHUDParameter::UpdateTargetWidget(Vector3 position, float scale) {
    GetObject().SetLocalPosition(position);
    GetObject().SetLocalScale(Vector3::One() * Maths::Clamp(scale, minScale, maxScale));
}
// Keeps the position of the part within the interface without forgetting where it was wanted: with
// a half width of 640, x = 700 is shown at 640, and goes back to 700 once a later call finds room
// for it. A position other than the last kept one counts as a new wish.
void UINorwendBattleHUDParameter::KeepOnScreen() {
    auto& object = GetObject();
    const auto* root = InterfaceRoot::Above(object);
    if (!root)
        return;
    if (object.LocalPosition() != keptPosition_)  // somebody has moved it
        wantedPosition_ = object.LocalPosition();
    const Vector2 half = root->Size() / 2;
    const Vector3 place = root->GetObject().ToLocal(object.GetParent()->ToWorld(wantedPosition_));
    const bool isOutside = std::abs(place.x) > half.x || std::abs(place.y) > half.y;
    const Vector3 nearest{Maths::Clamp(place.x, -half.x, half.x), Maths::Clamp(place.y, -half.y, half.y)};
    keptPosition_ = isOutside ? object.GetParent()->ToLocal(root->GetObject().ToWorld(nearest)) : wantedPosition_;
    if (object.LocalPosition() != keptPosition_)
        object.SetLocalPosition(keptPosition_);
}
void UINorwendBattleHUDParameter::OnSaveConfig() {
    currentPosition_ = GetObject().LocalPosition();
    currentScale_ = Scale();
    const auto size = [this](int length) { return Maths::RoundToInt(static_cast<float>(length) * Scale()); };
    auto& config = Config::GetGameConfig().NorwendBattleHUDConfig;
    // Read afresh and written back whole, so parts saved one after the other keep each other's
    // entries.
    auto stored = config.Value();
    auto& info = stored.GetConfigInfo(configIndex);
    info.initialized = true;
    info.localPosition = {currentPosition_.x, currentPosition_.y, 0};
    info.size = {size(TargetWidget().Width()), size(TargetWidget().Height())};
    config.SetValue(stored);
}

// ---- The editor

std::vector<UINorwendBattleHUDParameter*> UINorwendBattleHUDController::Parameters() const {
    return GetObject().FindAllBelow<UINorwendBattleHUDParameter>(true);
}
void UINorwendBattleHUDController::ActiveEditorMode(bool active) {
    UIUtility::SetActive(editor, active);
    ShowSaved(false);
    existDiff_ = false;
    Select(nullptr);
    if (active)  // a floating pad lies where it was touched last
        for (auto* parameter : Parameters())
            parameter->OnAbortCurrentEdit();
    // Without a battle the editor still opens and closes, but there are no buttons or input to
    // tell.
    if (!Battle())
        return;
    Battle()->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::HUDEditor, active);
    std::vector buttons{Ref(Menu().fire->ActionSkillButton())};
    for (const auto& button : Menu().fire->AttackButtons())
        buttons.push_back(button);
    for (const auto& button : buttons)
        if (active)
            button->OnHUDEditoStart();
        else
            button->OnHUDEditoEnd();
    if (active)
        Menu().autoAim->OnSelfAutoAimHUDEditStart();
    else
        Menu().autoAim->OnSelfAutoAimHUDEditEnd();
}
// Also the answer to the dialog on closing; when the editor is not open it does nothing.
void UINorwendBattleHUDController::AbortAllParameterEdit() {
    if (!editor || !IsEditMode())
        return;
    if (existDiff_)
        for (auto* parameter : Parameters())
            parameter->OnAbortCurrentEdit();
    ActiveEditorMode(false);
}

void UINorwendBattleHUDController::ShowSaved(bool isSaved) {
    UIUtility::SetActive(savedHint, isSaved);
    UIUtility::SetActive(dragHint, !isSaved);
}
void UINorwendBattleHUDController::Select(UINorwendBattleHUDParameter* parameter) {
    linked_ = parameter;
    // Choosing a part already counts as a change; choosing none keeps the flag as it is.
    existDiff_ = existDiff_ || parameter;
    PlaceFrame();
}
void UINorwendBattleHUDController::PlaceFrame() {
    UIUtility::SetActive(editFrame, static_cast<bool>(linked_));
    if (!linked_)
        return;
    const auto& widget = linked_->TargetWidget();
    const auto length = [this](int size) { return Maths::RoundToInt(static_cast<float>(size) * linked_->Scale()); };
    editFrame->SetSize(length(widget.Width()), length(widget.Height()));
    editFrame->GetObject().SetPosition(linked_->GetObject().Position());
    sizeDragObject->SetLocalPosition(
        Vector3(static_cast<float>(editFrame->Width()) / 2, -static_cast<float>(editFrame->Height()) / 2));
}

// The corner of the frame first, then whatever lies there.
void UINorwendBattleHUDController::BeginDrag() {
    ShowSaved(false);
    constexpr float kCorner = 45;
    isResizing_ = linked_ && Interface::TouchIn(*sizeDragObject).Length() < kCorner;
    if (isResizing_)
        return;
    const auto parameters = Parameters();
    // The finger is measured in each part's own space, so its scale is already counted: a width of
    // 100 reaches from -50 to 50. Where parts overlap, the first one found wins; where none lies,
    // the choice is cleared and Drag does nothing.
    const auto touched = std::find_if(parameters.begin(), parameters.end(), [](const auto* one) {
        const Vector3 finger = Interface::TouchIn(one->GetObject());
        return one->GetObject().IsActiveInHierarchy() &&
               std::abs(finger.x) * 2 <= static_cast<float>(one->TargetWidget().Width()) &&
               std::abs(finger.y) * 2 <= static_cast<float>(one->TargetWidget().Height());
    });
    Select(touched == parameters.end() ? nullptr : *touched);
    // The offset of the finger from the part's position, so that the part does not jump to the
    // finger when Drag begins.
    if (linked_)
        grip_ = Vector2(Interface::TouchIn(*linked_->GetObject().GetParent()) - linked_->GetObject().LocalPosition());
}
void UINorwendBattleHUDController::Drag() {
    if (!linked_)
        return;
    existDiff_ = true;
    auto& object = linked_->GetObject();
    const Vector3 finger = Interface::TouchIn(*object.GetParent());
    if (isResizing_) {
        const auto& widget = linked_->TargetWidget();
        // Half the diagonal is the distance of a corner at scale 1: for 60 by 80 it is 50, so a
        // finger 75 away asks for 1.5, which UpdateTargetWidget then limits.
        const float usual =
            Vector2{static_cast<float>(widget.Width()), static_cast<float>(widget.Height())}.Length() / 2;
        linked_->UpdateTargetWidget(object.LocalPosition(),
                                    (finger - object.LocalPosition()).Length() / std::max(usual, 1.0f));
    } else {
        object.SetLocalPosition(finger - Vector3(grip_));
        linked_->KeepOnScreen();
    }
    PlaceFrame();
}

void UINorwendBattleHUDController::OnClickSaveCurrentHUD() {
    for (auto* parameter : Parameters())
        parameter->OnSaveConfig();
    existDiff_ = false;
    ShowSaved(true);
}
void UINorwendBattleHUDController::OnClickResetHUD() {
    ShowSaved(false);
    Select(nullptr);
    for (auto* parameter : Parameters())
        parameter->OnResetToDefault();
    // A reset is not yet stored, so it counts as a change; closing without saving goes back to the
    // stored layout.
    existDiff_ = true;
}
void UINorwendBattleHUDController::OnClickCloseEditMode() {
    if (!existDiff_)
        return ActiveEditorMode(false);
    CommonDialogManager::Open_OkCancel(Norwend::Zoz::TextOf("DIC_KVB_HUD_EDIT_CLOSE_CONFIRM"),
                                       {this, &UINorwendBattleHUDController::AbortAllParameterEdit});
}

// ---- Touches

void UINorwendBattleHUDTouchArea::OnPress(bool isDown) {
    if (isDown)
        Menu().HUDController->BeginDrag();
}
void UINorwendBattleHUDTouchArea::OnDrag(Vector2) {
    Menu().HUDController->Drag();
}
