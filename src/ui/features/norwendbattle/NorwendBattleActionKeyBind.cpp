/*
 * Lets the player give a key to a battle action. Choosing a row stores its action through WaitFor,
 * and OnLateFrame then takes the next key held as the answer. Accepted keys go to the shared input
 * controller and are saved at once, and the labels are read back from there.
 */
#include "NorwendBattleActionKeyBind.h"

#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIAndroidBackEventListener.h"

COMPONENT(NorwendBattleKeyInfo);
COMPONENT(NorwendBattleActionKeyBind);

void NorwendBattleActionKeyBind::OnShown() {
    for (auto& row : keys)
        row.onChosen = {this, &NorwendBattleActionKeyBind::WaitFor};
    // Opens with no action selected, so a key that is already held binds nothing.
    WaitFor(Action::None);
    UpdateLabels();
}
void NorwendBattleActionKeyBind::OnHidden() {
    // Also clears waitsForKey, which would otherwise go on pointing to this hidden object.
    WaitFor(Action::None);
    if (!CanCloseKeyBind())  // the end of the battle has closed it
        NorwendBattleInputController::GetInstance().Load();
}

void NorwendBattleActionKeyBind::UpdateLabels() {
    for (auto& row : keys)
        row.keyCodeLabel->text = NorwendBattleInputController::GetInstance().GetTextForLabel(row.actionType);
}
void NorwendBattleActionKeyBind::OnClick_ClearKeyBind() {
    NorwendBattleInputController::GetInstance().Clear();
    NorwendBattleInputController::GetInstance().Save();
    UpdateLabels();
}

void NorwendBattleActionKeyBind::WaitFor(Action action) {
    selectedActionType = action;
    const bool isWaiting = action != Action::None;
    UIUtility::SetActive(inputMessageObject, isWaiting);
    UIAndroidBackEventListener::waitsForKey = isWaiting ? this : nullptr;
}
// Whose label still shows the key that another action has now.
void NorwendBattleActionKeyBind::TellOfLostKey(KeyCode key) const {
    // NoKey is left out, because taking a key away from one action costs no other action its key.
    for (const auto& row : keys)
        if (key != KeyCode::NoKey && row.actionType != selectedActionType && row.keyCodeLabel->text == KeyName(key))
            CommonDialogManager::Open_Ok(
                FormatText(Norwend::Zoz::TextOf("DIC_KVB_KEYBIND_LOST"), row.actionTypeLabel->text));
}
void NorwendBattleActionKeyBind::OnLateFrame() {
    const KeyCode held = Input::LowestHeld();
    // The wheel has no KeyCode here; it is read only so that turning it gets a refusal instead of
    // silence.
    const bool isTurned = Input::Axis("Mouse ScrollWheel") != 0;
    const bool isPressed = held != KeyCode::NoKey && held != KeyCode::Mouse0;  // which touches the way back
    // The test for an open dialog keeps a key that is still held from raising the same message in
    // every frame.
    if (selectedActionType == Action::None || CommonDialogManager::IsCommonDialogOpened() || !(isPressed || isTurned))
        return;
    const KeyCode key = held == KeyCode::Backspace ? KeyCode::NoKey : held;
    // A refusal leaves the action selected, so the player can try another key after closing the
    // message.
    if (!isPressed || !NorwendBattleInputController::GetInstance().AddKeyInfo(selectedActionType, key))
        return CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_KVB_KEYBIND_CAN_NOT_SET"));
    NorwendBattleInputController::GetInstance().Save();
    // Has to come before the two calls below: it finds the loser by the old label texts and skips
    // the action still selected.
    TellOfLostKey(key);
    WaitFor(Action::None);
    UpdateLabels();
}
