#pragma once
#include <map>
#include <string>

#include "core/Instances.h"
#include "engine/KeyCode.h"

enum class NorwendBattleActionType {
    None,
    GoForward,
    GoBack,
    GoLeft,
    GoRight,
    CameraRotateUp,
    CameraRotateDown,
    CameraRotateLeft,
    CameraRotateRight,
    TeamResult,
    PrimarySkill,
    SecondarySkill,
    TertiarySkill,
    SwitchAutoAim,
    SwitchAimTarget,
    Jump,
    SwitchCursor,
    OpenOptionWindow,
    OpenStampWindow,
    OpenMarkerWindow,
    Fire,
    ReqestActionMode,
    MiniMapHold,
    MiniMapTrigger,
    OpenChatWindow,
    Fire_KeyBord
};

// Which key or mouse button does what in battles between Norwends. The player's own choice is stored on the device.
class NorwendBattleInputController : public SingletonClass<NorwendBattleInputController> {
public:
    using Action = NorwendBattleActionType;
    NorwendBattleInputController() { Load(); }
    void Load();        // as they were stored last
    void Clear();       // the usual keys
    void Save() const;  // once each action has a key

    // Takes the key from whatever else it does. False for one that can't be bound, or that is locked; no key always
    // goes.
    bool AddKeyInfo(Action action, KeyCode key);
    bool IsAllValid() const;  // each action has a key
    std::string GetTextForLabel(Action action) const;

    // ---- Nothing is held or goes down while the player writes.
    bool InputKeyboard(Action action) const;
    bool InputKeyboardDown(Action action) const;
    bool InputKeyboardUp(Action action) const;
    int InputAxis(Action forth, Action back) const {  // both held: the second
        return InputKeyboard(back) ? -1 : InputKeyboard(forth) ? 1 : 0;
    }

private:
    struct KeyInfo {
        KeyCode keyCode = KeyCode::NoKey;
        bool isLock = false;
    };
    KeyCode KeyOf(Action action) const;
    std::map<Action, KeyInfo> keyInfos_;
};
