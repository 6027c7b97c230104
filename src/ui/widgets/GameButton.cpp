/*
 * Turns pointer events into flags, the flags into one status with its sprite, and the event that
 * matches the trigger into a call by name on the target's components. Locks by event id live in
 * one shared list, whose change event reaches the buttons that registered in SetButtonEvent. A
 * lock may arrive before the first frame: it is recorded at once and shown when the first frame
 * has stored the scale. The smaller components reuse the same helpers for status, trigger and
 * message without these locks.
 */
#include "GameButton.h"

#include <algorithm>

#include "UIUtility.h"
#include "core/Instances.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommunicationWaiting.h"

COMPONENT(GameButton);
COMPONENT(GameButtonGroup);
COMPONENT(ButtonSpriteChange);
COMPONENT(CustomButtonMessage);

using Norwend::Zoz::SoundManager;

namespace {

// The ids hold the state for buttons that register later, the event tells those that are
// registered already; a change has to go to both.
struct FunctionLocks {
    std::vector<ButtonEventID> ids;
    Event<ButtonEventID, bool> onChange;
};
FunctionLocks& Locks() {
    static std::unique_ptr<FunctionLocks>& slot = Instances::Slot<std::unique_ptr<FunctionLocks>>();
    if (!slot)
        slot = std::make_unique<FunctionLocks>();
    return *slot;
}

// A status without a name leaves the sprite as it is: with three names, Select (3) and Lock (4)
// change nothing.
void ShowStatus(const Bound<Sprite>& sprite, const std::vector<std::string>& names, GameButton::Status status) {
    const auto index = static_cast<std::size_t>(status);
    if (sprite && index < names.size())
        sprite->spriteName = names[index];
}

// The order is the precedence: a button that is selected, pressed and locked at once shows Lock,
// and after unlocking shows Select.
GameButton::Status StatusOf(bool isLock, bool isSelect, bool isPress, bool isHover) {
    using Status = GameButton::Status;
    return isLock     ? Status::Lock
           : isSelect ? Status::Select
           : isPress  ? Status::Push
           : isHover  ? Status::Hover
                      : Status::Normal;
}

// What a trigger makes of an event of the pointer.
bool FiresOnHover(ButtonTrigger trigger, bool isOver) {
    return trigger == (isOver ? ButtonTrigger::OnMouseOver : ButtonTrigger::OnMouseOut);
}
bool FiresOnPress(ButtonTrigger trigger, bool isPressed, float pressTime) {
    if (isPressed)
        return trigger == ButtonTrigger::OnPress;
    // With a limit of 0.2 seconds, a release after 0.15 fires OnCustomRelease and one after 0.25
    // does not; OnRelease fires for both.
    return trigger == ButtonTrigger::OnRelease ||
           (trigger == ButtonTrigger::OnCustomRelease && pressTime < GameButton::CUSTOM_RELEASE_TIME);
}

}  // namespace

void SendMessage(SceneObject& target, const std::string& functionName, SceneObject& sender, bool includeChildren) {
    // The listeners are gathered first, since a handler may add or destroy components while the
    // calls go on. The references are tested again before each call.
    std::vector<Ref<Component>> listeners;
    if (includeChildren)
        for (auto* component : target.FindAllBelow<Component>(true))
            listeners.emplace_back(component);
    else
        for (auto* component : target.Components())
            listeners.emplace_back(component);
    for (const auto& listener : listeners)
        if (const auto* handler = listener ? listener->FindHandler(functionName) : nullptr)
            handler->Call({sender, {}, 0});
}

// ---- GameButton

void GameButton::AddFunctionLock(ButtonEventID id) {
    // An id is held once however often it is added, so a single removal unlocks it.
    if (IsFunctionLocked(id))
        return;
    Locks().ids.push_back(id);
    Locks().onChange.Raise(id, true);
}
void GameButton::RemoveFunctionLock(ButtonEventID id) {
    // ToAll empties the list, and its event then unlocks every registered button, whatever its id.
    if (id == ButtonEventID::ToAll)
        Locks().ids.clear();
    else
        std::erase(Locks().ids, id);
    Locks().onChange.Raise(id, false);
}
bool GameButton::IsFunctionLocked(ButtonEventID id) {
    return Contains(Locks().ids, id);
}

void GameButton::OnWake() {
    const ButtonEventID id = buttonEventId_;
    // The id from the settings is taken out first, or SetButtonEvent would find it unchanged and
    // return without registering the button.
    buttonEventId_ = ButtonEventID::NoSetting;
    SetButtonEvent(id);
}

void GameButton::SetButtonEvent(ButtonEventID id) {
    if (id == buttonEventId_)
        return;
    // Leaving the event before joining it again keeps a button that changes its id from being
    // registered twice.
    Locks().onChange.Remove(this, &GameButton::FunctionLockUpdate);
    buttonEventId_ = id;
    if (id == ButtonEventID::NoSetting)
        return;
    Locks().onChange.Add(this, &GameButton::FunctionLockUpdate);
    // The button may have missed the event for a lock that was set before it registered, so it
    // reads the list once.
    SetFunctionLock(IsFunctionLocked(id));
}

void GameButton::FunctionLockUpdate(ButtonEventID id, bool isLock) {
    if (id == ButtonEventID::ToAll || id == buttonEventId_)
        SetFunctionLock(isLock);
}

void GameButton::OnFirstFrame() {
    started_ = true;
    scale_ = GetObject().LocalScale();
    UpdateLockFlags(0, 0);
}

void GameButton::UpdateLockFlags(unsigned mask, unsigned flags) {
    // Only the bits in the mask are replaced, so each side takes back just its own lock: with
    // flags 5, SetButtonLock(false) clears bit 1 and leaves 4, and the button stays locked.
    if (!m_inValidLock)
        lockFlags_ = (lockFlags_ & ~mask) | flags;
    // Before the first frame scale_ isn't known, and setting it would spoil the size of the
    // object. OnFirstFrame calls again with an empty mask to show what has gathered.
    if (!started_)
        return;
    UIUtility::SetActive(m_functionLockObject, IsFunctionLock());
    if (IsLock()) {
        // While it is locked, OnHover and OnPress return early and would miss the pointer's
        // leaving or release, so both flags end here.
        isHover_ = isPress_ = false;
        GetObject().SetLocalScale(scale_);
    }
    UpdateSprite();
}

bool GameButton::SetButtonSelect(bool isSelect) {
    // Taking a selection back is allowed even under a lock; only a new one is refused.
    if (IsLock() && isSelect)
        return false;
    isSelect_ = isSelect;
    UpdateSprite();
    return true;
}

GameButton::Status GameButton::GetStatus() const {
    return StatusOf(IsLock(), isSelect_, isPress_, isHover_);
}
void GameButton::UpdateSprite() {
    ShowStatus(m_spriteTarget, m_spriteNames, GetStatus());
}
void GameButton::ResetStatus() {
    // Only the press ends here; a button under the pointer goes back to Hover, not to Normal.
    isPress_ = false;
    UpdateSprite();
}

void GameButton::OnFrame() {
    if (isPress_)
        pressTime_ += Time::Delta();
}

void GameButton::OnHidden() {
    // OnPress ignores a release while the button is hidden, so a press kept here would still block
    // the other buttons of its group later.
    isPress_ = isHover_ = false;
    UpdateSprite();
    // A scale tween that is cut off halfway would leave the button at the wrong size when it is
    // shown again.
    if (auto* tween = GetObject().Find<TweenScale>(); tween && started_) {
        tween->Set(scale_);
        tween->SetEnabled(false);
    }
}

void GameButton::OnHover(bool isOver) {
    if (!IsReady())
        return;
    isHover_ = isOver;
    UpdateSprite();
    if (FiresOnHover(m_trigger, isOver))
        Send();
}

void GameButton::OnPress(bool isPressed) {
    if (!IsReady())
        return;
    isPress_ = isPressed;
    UpdateSprite();
    // The time starts at the press and OnFrame adds to it only while the button is held, so at the
    // release it is the length of that press.
    if (isPressed)
        pressTime_ = 0;
    if (FiresOnPress(m_trigger, isPressed, pressTime_))
        Send();
}

void GameButton::OnClick() {
    if (IsReady() && m_trigger == Trigger::OnClick)
        Send();
}

void GameButton::OnGameControllerEvent() {
    // A pad or the back key sends whatever the trigger is, since it has no hover or release to
    // tell apart.
    if (IsReady())
        Send();
}

void GameButton::Send() {
    // Locks are tested by the event handlers through IsReady and not here, so a direct call also
    // sends for a locked button. The sound comes after these tests, so a call that is held back is
    // silent.
    if (!IsShown() || m_functionName->empty() || (buttonGroup && !buttonGroup->IsCanSend(*this)) ||
        CommunicationWaiting::IsWaiting())
        return;
    if (const int sound = SoundManager::SEID(m_seID, m_seTemplateValue))
        SoundManager::OneShotSE(sound, GetObject().Position(), GetObject().name, m_seVolume);
    SendMessage(m_messageTarget ? *m_messageTarget : GetObject(), m_functionName, GetObject());
}

void GameButtonGroup::OnWake() {
    // The loop goes by index because AddGroup can append to this same list. Buttons already in it
    // mainly get their reference back to the group.
    for (std::size_t i = 0; i < buttons.size(); ++i)
        AddGroup(buttons.Get(i));
}
// A button may send while no other active one of the group is held. The sender itself is passed
// over, or OnPress could never fire, as its own press is already recorded by then.
bool GameButtonGroup::IsCanSend(const GameButton& sender) const {
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (const auto* button = buttons.Get(i);
            button && button != &sender && button->GetObject().IsActiveInHierarchy() && button->IsPress())
            return false;
    return true;
}
void GameButtonGroup::AddGroup(GameButton* button) {
    if (!button)
        return;
    // A dead entry doesn't count as a duplicate, because a new button can lie at the address of a
    // destroyed one.
    if (std::none_of(buttons.refs.begin(), buttons.refs.end(),
                     [&](const AnyRef& ref) { return IsAlive(ref.life) && ref.component == button; }))
        buttons.refs.push_back({button, button, button->GetLife()});
    // A button that has a group keeps it: it is then listed here too, but asks its own group
    // before it sends.
    if (!button->buttonGroup)
        button->buttonGroup.Set(&GetObject());
}
void GameButtonGroup::FindGameButton() {
    for (auto* button : GetObject().FindAllBelow<GameButton>())
        AddGroup(button);
}

// ---- The smaller ones

void ButtonSpriteChange::UpdateButtonSprite() {
    ShowStatus(m_spriteTarget, m_spriteNames, StatusOf(isLock_, isSelect_, isPress_, isHover_));
}
void ButtonSpriteChange::SetButtonLock(bool isLock) {
    isLock_ = isLock;
    UpdateButtonSprite();
}
bool ButtonSpriteChange::SetButtonSelect(bool isSelect) {
    // Unlike a GameButton, this one refuses to drop a selection as well while it is locked.
    if (isLock_)
        return false;
    isSelect_ = isSelect;
    UpdateButtonSprite();
    return true;
}
void ButtonSpriteChange::OnHover(bool isOver) {
    isHover_ = isOver;
    UpdateButtonSprite();
}
void ButtonSpriteChange::OnPress(bool isPressed) {
    isPress_ = isPressed;
    UpdateButtonSprite();
}

void CustomButtonMessage::OnFrame() {
    // This runs without a press too; OnPress sets it back to 0, so only the time since the last
    // press is read at a release.
    pressTime_ += Time::Delta();
}
void CustomButtonMessage::OnHover(bool isOver) {
    if (FiresOnHover(trigger, isOver))
        Send();
}
void CustomButtonMessage::OnPress(bool isPressed) {
    if (isPressed)
        pressTime_ = 0;
    if (FiresOnPress(trigger, isPressed, pressTime_))
        Send();
}
void CustomButtonMessage::OnClick() {
    if (trigger == ButtonTrigger::OnClick)
        Send();
}
void CustomButtonMessage::Send() {
    // With no function name there is no sound either, since this test comes before both.
    if (!IsShown() || functionName->empty())
        return;
    if (audioClip.Get()) {
        auto& source = GetObject().Require<AudioSource>();
        source.clip = audioClip;
        source.volume = volume;
        source.Stop();
        source.Play();
    }
    SendMessage(target ? *target : GetObject(), functionName, GetObject(), includeChildren);
}
