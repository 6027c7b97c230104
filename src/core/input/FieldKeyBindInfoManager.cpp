#include "FieldKeyBindInfoManager.h"

#include <algorithm>

#include "StoredKeys.h"
#include "engine/Contains.h"

namespace Norwend::Zoz {

static constexpr const char* kStored = "Config.FieldKeyBind";

void FieldKeyBindInfoManager::InitializeManager() {
    if (!Load())
        Initialize();
}

bool FieldKeyBindInfoManager::Load() {
    const auto stored = StoredKeys::Load<FieldActionType>(kStored);
    if (!stored.empty())
        keyBindInfos_ = stored;
    return !stored.empty();
}
void FieldKeyBindInfoManager::Save() const {
    StoredKeys::Save(kStored, keyBindInfos_);
}

static const FieldKeyBindInfoManager::Bindings& UsualKeys() {
    using enum FieldActionType;
    static const FieldKeyBindInfoManager::Bindings usual{{FieldActionType::Help, KeyCode::H},
                                                         {Chat1, KeyCode::Return},
                                                         {Chat2, KeyCode::KeypadEnter},
                                                         {FieldActionType::Menu, KeyCode::Escape},
                                                         {ScreenShot, KeyCode::Print},
                                                         {ExpandMap, KeyCode::M},
                                                         {SnsPhotoMode, KeyCode::N},
                                                         {BullCharge, KeyCode::R},
                                                         {AutoMove, KeyCode::T},
                                                         {Emotion1, KeyCode::Alpha1},
                                                         {Emotion2, KeyCode::Alpha2},
                                                         {Emotion3, KeyCode::Alpha3},
                                                         {Emotion4, KeyCode::Alpha4},
                                                         {Emotion5, KeyCode::Alpha5},
                                                         {CharacterMoveForword, KeyCode::W},
                                                         {CharacterMoveLeft, KeyCode::A},
                                                         {CharacterMoveBack, KeyCode::S},
                                                         {CharacterMoveRight, KeyCode::D},
                                                         {CameraUp, KeyCode::UpArrow},
                                                         {CameraDown, KeyCode::DownArrow},
                                                         {CameraLeft, KeyCode::LeftArrow},
                                                         {CameraRight, KeyCode::RightArrow},
                                                         {CloseWindow, KeyCode::Backspace},
                                                         {SwitchDisplayHUD, KeyCode::U}};
    return usual;
}
void FieldKeyBindInfoManager::Initialize() {
    for (const auto& [action, key] : UsualKeys())
        AddKeyCode(action, key);
}
bool FieldKeyBindInfoManager::AreUsual() const {
    return std::ranges::all_of(UsualKeys(), [this](const auto& one) { return GetKeyCode(one.first) == one.second; });
}

KeyCode FieldKeyBindInfoManager::GetKeyCode(FieldActionType action) const {
    const auto found = keyBindInfos_.find(action);
    return found == keyBindInfos_.end() ? KeyCode::NoKey : found->second;
}

// ---- Keys that do two things. Nothing is done by a charge: its key is free for all else.

std::vector<FieldActionType> FieldKeyBindInfoManager::GetSameKeyBound(KeyCode key) const {
    std::vector<FieldActionType> actions;
    for (const auto& [action, bound] : keyBindInfos_)
        if (bound == key && action != FieldActionType::BullCharge)
            actions.push_back(action);
    return actions;
}
std::vector<FieldActionType> FieldKeyBindInfoManager::GetSameKeyCode() const {
    std::vector<FieldActionType> actions;
    for (const auto& [action, key] : keyBindInfos_)
        if (const auto same = GetSameKeyBound(key); key != KeyCode::NoKey && same.size() > 1 && Contains(same, action))
            actions.push_back(action);
    return actions;
}
void FieldKeyBindInfoManager::Adjust() {
    std::vector<KeyCode> kept;
    for (auto& [action, key] : keyBindInfos_)
        if (!Contains(kept, key))
            kept.push_back(key);
        else
            key = KeyCode::NoKey;
}
void FieldKeyBindInfoManager::Reset() {
    if (backupKeyCodes_)
        keyBindInfos_ = *backupKeyCodes_;
}

bool FieldKeyBindInfoManager::IsEnableKeyBind(KeyCode key) {
    return KeyName(key) == KeyName(KeyCode::NoKey) || key >= KeyCode::Mouse0;
}

}  // namespace Norwend::Zoz
