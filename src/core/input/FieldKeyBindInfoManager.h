#pragma once
#include <map>
#include <optional>
#include <vector>

#include "core/Instances.h"
#include "core/input/FieldActionType.h"
#include "engine/KeyCode.h"

namespace Norwend::Zoz {

// Which key does what in the field. The player's own choice is stored on the device.
class FieldKeyBindInfoManager : public Game::Manager::ManagerBase<FieldKeyBindInfoManager> {
public:
    using Bindings = std::map<FieldActionType, KeyCode>;

    void InitializeManager();
    void FinalizeManager() { RemoveInstance(); }
    bool Load();  // false: nothing has been stored
    void Save() const;
    void Initialize();  // the usual keys
    bool AreUsual() const;

    const Bindings& KeyBindInfos() const { return keyBindInfos_; }
    KeyCode GetKeyCode(FieldActionType action) const;
    void AddKeyCode(FieldActionType action, KeyCode key) { keyBindInfos_[action] = key; }
    std::vector<FieldActionType> GetSameKeyBound(KeyCode key) const;
    std::vector<FieldActionType> GetSameKeyCode() const;  // all that share their key with others
    void Adjust();                                        // of those the first one keeps it
    static bool IsEnableKeyBind(KeyCode key);             // true for a key that can't be bound

    // While the player changes them.
    void CreateBackup() { backupKeyCodes_ = keyBindInfos_; }
    void DeleteBackup() { backupKeyCodes_.reset(); }
    bool IsChanged() const { return backupKeyCodes_ && *backupKeyCodes_ != keyBindInfos_; }
    void Reset();

private:
    Bindings keyBindInfos_;
    std::optional<Bindings> backupKeyCodes_;
};

}  // namespace Norwend::Zoz
