#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Sound.h"

class GameButtonGroup;
class Sprite;

// Which part of the pointer's work on a button calls its handler.
enum class ButtonTrigger {
    OnClick,
    OnMouseOver,
    OnMouseOut,
    OnPress,
    OnRelease,
    OnCustomRelease,  // after a short press only
};

// Calls the handler of a name on the components of an object, with the caller's own object; nobody needs to have it.
void SendMessage(SceneObject& target, const std::string& functionName, SceneObject& sender,
                 bool includeChildren = false);

enum class ButtonEventID { NoSetting, ToAll };

// A button of the field and the menus: calls a handler by name, plays a sound, shows a sprite for each of its states,
// and can be locked from three sides at once. It does nothing while a server's answer is awaited.
class GameButton : public NorwendBehaviour {
public:
    using Trigger = ButtonTrigger;
    enum class Status { Normal, Hover, Push, Select, Lock };
    static constexpr float CUSTOM_RELEASE_TIME = 0.2f;

    // Buttons with an event id can be locked all together.
    static void AddFunctionLock(ButtonEventID id);
    static void RemoveFunctionLock(ButtonEventID id);
    static bool IsFunctionLocked(ButtonEventID id);

    Setting<Trigger> m_trigger{"m_trigger"};
    Bound<SceneObject> m_messageTarget{"m_messageTarget", Absent};  // else the button's own object
    Setting<std::string> m_functionName{"m_functionName"};
    Setting<int> m_seID{"m_seID", 10010}, m_seTemplateValue{"m_seTemplateValue"};
    Setting<float> m_seVolume{"m_seVolume", 1};
    Bound<Sprite> m_spriteTarget{"m_spriteTarget", Absent};
    Setting<std::vector<std::string>> m_spriteNames{"m_spriteNames"};  // one for each status
    Bound<SceneObject> m_functionLockObject{"m_functionLockObject", Absent};
    Bound<GameButtonGroup> buttonGroup{"buttonGroup", Absent};
    Setting<bool> m_inValidLock{"m_inValidLock"};  // can't be locked

    ButtonEventID ButtonEvent() const { return buttonEventId_; }
    void SetButtonEvent(ButtonEventID id);
    void SetButtonLock(bool lock) { UpdateLockFlags(kProgTemporary, lock ? kProgTemporary : 0u); }
    void SetScriptLock(bool lock) { UpdateLockFlags(kScriptTemporary, lock ? kScriptTemporary : 0u); }
    void SetFunctionLock(bool lock) { UpdateLockFlags(kFunction, lock ? kFunction : 0u); }
    bool IsLock() const { return lockFlags_ != 0; }
    bool IsFunctionLock() const { return lockFlags_ & kFunction; }
    bool SetButtonSelect(bool isSelect);  // false, and nothing happens, when a locked one should be selected
    bool IsSelected() const { return isSelect_; }
    bool IsPress() const { return isPress_; }
    Status GetStatus() const;
    void ResetStatus();
    void Send();
    void OnGameControllerEvent();  // from a pad or the back key
    void OnBackEvent() { OnGameControllerEvent(); }

    void OnHover(bool isOver) override;
    void OnPress(bool isPressed) override;
    void OnClick() override;

private:
    enum LockFlag : unsigned { kProgTemporary = 1, kScriptTemporary = 2, kFunction = 4 };

    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override;
    void UpdateLockFlags(unsigned mask, unsigned flags);
    void UpdateSprite();
    void FunctionLockUpdate(ButtonEventID id, bool isLock);
    bool IsReady() const { return IsShown() && !IsLock(); }

    Setting<ButtonEventID> buttonEventId_{"m_buttonEventID"};
    unsigned lockFlags_ = 0;
    bool isHover_ = false, isPress_ = false, isSelect_ = false, started_ = false;
    float pressTime_ = 0;
    Vector3 scale_;
};

// Of its buttons only one acts at a time.
class GameButtonGroup : public NorwendBehaviour {
public:
    BoundList<GameButton> buttons{"buttons", 0};

    bool IsCanSend(const GameButton& sender) const;
    void AddGroup(GameButton* button);
    void FindGameButton();  // all on this object and below

private:
    void OnWake() override;
};

// The sprites of a GameButton's states without anything else.
class ButtonSpriteChange : public NorwendBehaviour {
public:
    Bound<Sprite> m_spriteTarget{"m_spriteTarget", Absent};
    Setting<std::vector<std::string>> m_spriteNames{"m_spriteNames"};

    void SetButtonLock(bool isLock);
    bool SetButtonSelect(bool isSelect);
    void OnHover(bool isOver) override;
    void OnPress(bool isPressed) override;

private:
    void OnFirstFrame() override { UpdateButtonSprite(); }
    void UpdateButtonSprite();
    bool isHover_ = false, isPress_ = false, isLock_ = false, isSelect_ = false;
};

// Calls a handler by name, without states or locks.
class CustomButtonMessage : public NorwendBehaviour {
public:
    Setting<ButtonTrigger> trigger{"trigger"};
    Bound<SceneObject> target{"target", Absent};
    Setting<std::string> functionName{"functionName"};
    Setting<bool> includeChildren{"includeChildren"};
    Setting<Shared<AudioClip>> audioClip{"audioClip"};
    Setting<float> volume{"volume", 1};

    void OnHover(bool isOver) override;
    void OnPress(bool isPressed) override;
    void OnClick() override;

private:
    void OnFrame() override;
    void Send();
    float pressTime_ = 0;
};
