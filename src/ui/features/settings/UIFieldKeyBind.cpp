/*
 * Shows which key belongs to which field action and lets the player change it. Changes go straight
 * into FieldKeyBindInfoManager, and the backup made in OnShown() is what Reset() returns to. A
 * click on a row opens a dialog and notes the action that waits; OnLateFrame() then hands a key to
 * Bind(). OnClick_Decision() saves unless a key is shared, and OnHidden() drops what hasn't been
 * saved.
 */
#include "UIFieldKeyBind.h"

#include "core/input/FieldKeyBindInfoManager.h"
#include "core/input/KeyInputTransfer.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIAndroidBackEventListener.h"

COMPONENT(UIFieldKeyInfo);
COMPONENT(UIFieldKeyBind);

using namespace Norwend::Zoz;
using Keys = FieldKeyBindInfoManager;

void UIFieldKeyBind::OnWake() {
    for (auto& row : uiKeyInfos)
        row.onChosen = {this, &UIFieldKeyBind::OpenKeyBingDialog};
}
void UIFieldKeyBind::OnShown() {
    if (const auto keys = Keys::GetInstance())
        keys->CreateBackup();
    UpdateLabels();
}
// Whoever closes it: what isn't decided holds no longer.
void UIFieldKeyBind::OnHidden() {
    // waitsForKey is static and would otherwise go on pointing to this window after it is closed.
    WaitFor(FieldActionType::None);
    if (const auto keys = Keys::GetInstance())
        keys->Reset();
}

std::vector<FieldActionType> UIFieldKeyBind::UsingKeyCodes() const {
    return KeyInputTransfer::BlockKeyInputPriorityInfo({}).UsingKeyCodes();
}

std::string UIFieldKeyBind::GetFieldActionText(FieldActionType type) const {
    for (const auto& row : uiKeyInfos)
        if (row.actionType == type)
            return row.actionTypeLabel->text;
    return "";
}
void UIFieldKeyBind::UpdateLabels() {
    const auto keys = Keys::GetInstance();
    for (auto& row : uiKeyInfos) {
        const KeyCode key = keys ? keys->GetKeyCode(row.actionType) : KeyCode::NoKey;
        const bool isBound = key != KeyCode::NoKey;
        row.keyCodeLabel->text = isBound ? std::string(KeyName(key)) : TextOf("DIC_FIELDKEYBIND_KEYCODE_NONE");
        // The action itself is among those found, so more than one means a shared key. keys needs
        // no check of its own: without it isBound is false.
        UIUtility::SetActive(row.messageLabel, isBound && keys->GetSameKeyBound(key).size() > 1);
    }
    UIUtility::EnableButton(usualButton, keys && !keys->AreUsual());
    UIUtility::EnableButton(undoButton, keys && keys->IsChanged());
}

// ---- A new key

void UIFieldKeyBind::WaitFor(FieldActionType type) {
    selectedActionType = type;
    UIAndroidBackEventListener::waitsForKey = IsWaitInputKey() ? this : nullptr;
}
void UIFieldKeyBind::OpenKeyBingDialog(FieldActionType type) {
    CommonDialogManager::OpenOneEditedText(
        FormatText(TextOf("DIC_FIELDKEYBIND_REQUESR_SET"), GetFieldActionText(type)), TextOf("DIC_CMN_CANCEL"),
        CommonDialogManager::InAnyCase({this, [this] { WaitFor(FieldActionType::None); }}));
    WaitFor(type);
}

void UIFieldKeyBind::OnLateFrame() {
    if (!IsWaitInputKey() || !Keys::GetInstance())
        return;
    if (const KeyCode key = Input::LowestHeld(); !Keys::IsEnableKeyBind(key))
        Bind(key);
}
void UIFieldKeyBind::Bind(KeyCode key) {
    const auto keys = Keys::GetInstance();
    keys->AddKeyCode(selectedActionType, key);
    // Ends the wait before the next frame, when the key may still be held and would be bound
    // again.
    WaitFor(FieldActionType::None);
    // A shared key is entered all the same and only reported; it is OnClick_Decision() that
    // refuses to save it.
    if (const auto actions = keys->GetSameKeyBound(key); actions.size() > 1)
        TellOfDuplicates(actions);
    else
        CommonDialogManager::ForceClose();
    UpdateLabels();
}
std::string UIFieldKeyBind::TextOfDuplicates(const std::vector<FieldActionType>& actions) const {
    std::string text = TextOf("DIC_FIELDKEYBIND_DUPLICATE_KEYBINDING");
    for (const auto action : actions)
        text += FormatText(TextOf("DIC_FIELDKEYBIND_DUPLICATE_KEYBINDING_FORMAT"), GetFieldActionText(action));
    return text;
}
void UIFieldKeyBind::TellOfDuplicates(const std::vector<FieldActionType>& actions) const {
    CommonDialogManager::Open_Ok(TextOfDuplicates(actions));
}

// ---- All of them

void UIFieldKeyBind::OnClick_Reset() {
    if (const auto keys = Keys::GetInstance())
        keys->Reset();
    UpdateLabels();
}
void UIFieldKeyBind::OnClick_Initialize() {
    if (const auto keys = Keys::GetInstance())
        keys->Initialize();
    UpdateLabels();
}
static void Keep(const Keys::Bindings& chosen) {
    const auto keys = Keys::GetInstance();
    if (!keys)
        return;
    // Entered again because GiveUp() may have put the old keys back before the player agreed to
    // save.
    for (const auto& [action, key] : chosen)
        keys->AddKeyCode(action, key);
    keys->Save();
    // The saved keys become the new backup. Without this the Reset() in OnHidden() would bring
    // back the old ones.
    keys->CreateBackup();
}
void UIFieldKeyBind::OnClick_Decision() {
    const auto keys = Keys::GetInstance();
    if (!keys)
        return;
    if (const auto shared = keys->GetSameKeyCode(); !shared.empty())
        return TellOfDuplicates(shared);
    Keep(keys->KeyBindInfos());
    UpdateLabels();
    CommonDialogManager::Open_Ok(TextOf("DIC_FIELDKEYBIND_KEYBIND_SAVED"));
}

// The old keys hold again at once. Whoever has forgotten to save the new ones can still do so.
void UIFieldKeyBind::OnClickClose() {
    // While a key is awaited, closing does nothing, so the window stays until the wait is over.
    if (IsWaitInputKey())
        return;
    const auto keys = Keys::GetInstance();
    if (!keys || !keys->IsChanged())
        return Close();
    // Shared keys can't be saved, so the player is only asked whether to close without them.
    if (const auto shared = keys->GetSameKeyCode(); !shared.empty())
        return CommonDialogManager::Open_YesNo(
            TextOfDuplicates(shared) + "\n" + TextOf("DIC_FIELDKEYBIND_CLOSE_WITHOUT"),
            {this, &UIFieldKeyBind::GiveUp});
    // A copy, since GiveUp() resets the manager before the player has answered.
    const auto chosen = keys->KeyBindInfos();
    GiveUp();
    CommonDialogManager::Open_YesNo(TextOf("DIC_FIELDKEYBIND_SAVE_CONFIRM"), {this, [chosen] { Keep(chosen); }});
}
void UIFieldKeyBind::GiveUp() {
    if (const auto keys = Keys::GetInstance())
        keys->Reset();
    Close();
}
