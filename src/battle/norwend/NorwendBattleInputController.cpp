/*
 * Keeps one key for each action, the player's own where one is stored, and answers whether it is
 * held, went down or went up. Load lays the stored keys over the usual ones that Clear sets.
 * AddKeyInfo changes them in memory only; they last once Save has written them, which it refuses
 * while an action has no key.
 */
#include "NorwendBattleInputController.h"

#include <algorithm>

#include "core/input/StoredKeys.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "masterdata/TextOf.h"

using enum NorwendBattleActionType;

static constexpr const char* kStored = "Config.NorwendBattleKeyBind";

void NorwendBattleInputController::Load() {
    Clear();
    // An entry equal to the usual key is left alone, because writing {key} would also drop its
    // lock.
    for (const auto& [action, key] : StoredKeys::Load<Action>(kStored))
        if (KeyOf(action) != key)
            keyInfos_[action] = {key};
}
void NorwendBattleInputController::Save() const {
    if (!IsAllValid())
        return;  // nobody finds a battle without a way forward
    std::map<Action, KeyCode> keys;
    for (const auto& [action, info] : keyInfos_)
        keys[action] = info.keyCode;
    StoredKeys::Save(kStored, keys);
}

void NorwendBattleInputController::Clear() {
    // The true behind a key locks it: AddKeyInfo won't take that key away for another action.
    keyInfos_ = {
        {GoForward, {KeyCode::W}},
        {GoBack, {KeyCode::S}},
        {GoLeft, {KeyCode::A}},
        {GoRight, {KeyCode::D}},
        {CameraRotateUp, {KeyCode::UpArrow, true}},
        {CameraRotateDown, {KeyCode::DownArrow, true}},
        {CameraRotateLeft, {KeyCode::LeftArrow, true}},
        {CameraRotateRight, {KeyCode::RightArrow, true}},
        {TeamResult, {KeyCode::Tab}},
        {PrimarySkill, {KeyCode::Alpha1}},
        {SecondarySkill, {KeyCode::Alpha2}},
        {TertiarySkill, {KeyCode::Alpha3}},
        {SwitchAutoAim, {KeyCode::T}},
        {SwitchAimTarget, {KeyCode::G}},
        {Jump, {KeyCode::Space}},
        {SwitchCursor, {KeyCode::L}},
        {OpenOptionWindow, {KeyCode::Escape}},
        {OpenStampWindow, {KeyCode::C}},
        {OpenMarkerWindow, {KeyCode::V}},
        {Fire, {KeyCode::Mouse0, true}},
        {ReqestActionMode, {KeyCode::Mouse1, true}},
        {MiniMapHold, {KeyCode::Q}},
        {MiniMapTrigger, {KeyCode::M}},
        {OpenChatWindow, {KeyCode::Y}},
        {Fire_KeyBord, {KeyCode::Return, true}},
    };
}

bool NorwendBattleInputController::AddKeyInfo(Action action, KeyCode key) {
    KeyInfo& info = keyInfos_[action];
    if (key == KeyCode::Backspace)
        return false;
    const auto holder = std::find_if(keyInfos_.begin(), keyInfos_.end(),
                                     [=](const auto& entry) { return entry.second.keyCode == key; });
    // NoKey may belong to several actions at once, so it isn't taken from anyone. With the usual
    // keys, giving S to GoForward leaves GoBack with NoKey, and Save writes nothing until GoBack
    // has another. Jump can't have UpArrow, which is locked.
    if (key != KeyCode::NoKey && holder != keyInfos_.end()) {
        if (info.isLock || holder->second.isLock)
            return false;
        holder->second = {};
    }
    // Written after the holder is emptied, as the holder may be this very action, which would
    // otherwise end up without a key.
    info = {key};
    return true;
}

KeyCode NorwendBattleInputController::KeyOf(Action action) const {
    const auto info = keyInfos_.find(action);
    return info == keyInfos_.end() ? KeyCode::NoKey : info->second.keyCode;
}
bool NorwendBattleInputController::IsAllValid() const {
    return std::all_of(keyInfos_.begin(), keyInfos_.end(),
                       [](const auto& entry) { return entry.second.keyCode != KeyCode::NoKey; });
}
std::string NorwendBattleInputController::GetTextForLabel(Action action) const {
    const KeyCode key = KeyOf(action);
    return key == KeyCode::NoKey ? Norwend::Zoz::TextOf("DIC_KVB_KEYBIND_NOT_SET") : std::string(KeyName(key));
}

bool NorwendBattleInputController::InputKeyboard(Action action) const {
    return !InputField::selection && Input::IsHeld(KeyOf(action));
}
bool NorwendBattleInputController::InputKeyboardDown(Action action) const {
    return !InputField::selection && Input::WentDown(KeyOf(action));
}
// Not stopped by writing, so a key held when a text field is entered still reports that it was let
// go.
bool NorwendBattleInputController::InputKeyboardUp(Action action) const {
    return Input::WentUp(KeyOf(action));
}
