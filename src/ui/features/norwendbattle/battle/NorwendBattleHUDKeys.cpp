/*
 * Reads the keys once a frame and passes them on to the menu's other parts, which do the work.
 * What is held, such as the map or the score, is settled first, then the mouse, then firing and
 * the single presses. These last two need keys to have been free in the frame before as well.
 */
#include "NorwendBattleHUDKeys.h"

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAutoAim.h"
#include "NorwendBattleHUDFire.h"
#include "NorwendBattleHUDScore.h"
#include "NorwendBattleHUDTalk.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleInputController.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattlePartsFiringMode.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleHUDKeys);

using Menu = NorwendBattleFieldMenu;
using Action = NorwendBattleActionType;

static const NorwendBattleInputController& Keys() {
    return NorwendBattleInputController::GetInstance();
}

// An empty slot ignores its key. Otherwise the key acts like a click on the button, so a second
// press can fire where there is no fire button.
template <std::size_t slot>
static void ChooseWeapon(Menu& menu) {
    if (const auto weapon = menu.fire->AttackButtons()[slot]; weapon && weapon->SkillData)
        menu.fire->OnClickSkill(*weapon);
}

// What a press does; that of a fighter's keys is nothing to who watches.
struct KeyPress {
    Action action;
    void (*run)(Menu&);
    // When false, the key also works without a Norwend of one's own.
    bool isOfFighters = true;
};
// Keys pressed in the same frame run in the order of these rows.
static constexpr KeyPress kPresses[] = {
    {Action::PrimarySkill, &ChooseWeapon<0>},
    {Action::SecondarySkill, &ChooseWeapon<1>},
    {Action::TertiarySkill, &ChooseWeapon<2>},
    {Action::ReqestActionMode, [](Menu& menu) { menu.fire->OnClickPartActionMode(); }},
    {Action::SwitchAutoAim, [](Menu& menu) { menu.autoAim->OnClickAutoAimOnOff(); }},
    {Action::SwitchAimTarget, [](Menu& menu) { menu.autoAim->OnClickAutoAimNextTarget(); }},
    {Action::Jump, [](Menu& menu) { menu.fire->OnClickActionButton(menu.fire->ActionSkillButton()); }},
    {Action::OpenStampWindow, [](Menu& menu) { menu.talk->OpenWheelByKey(false); }},
    {Action::OpenMarkerWindow, [](Menu& menu) { menu.talk->OpenWheelByKey(true); }},
    {Action::OpenOptionWindow, [](Menu& menu) { menu.OnClickOptionButton(); }, false},
    {Action::OpenChatWindow, [](Menu& menu) { menu.talk->OnClickOpenChatButton(); }, false},
};

void NorwendBattleHUDKeys::OnFrame() {
    const bool isFree = IsPlaying() && !Battle()->Input->IsInteracitvePaused() && !InputField::selection;
    const bool wasFree = std::exchange(isFree_, isFree);
    // Stands before the checks for free keys, so that a wheel opened by a key can close even if a
    // pause has come in between.
    if (Keys().InputKeyboardUp(Action::OpenStampWindow) || Keys().InputKeyboardUp(Action::OpenMarkerWindow))
        Menu().talk->CloseWheelByKey();
    // Has to come before HoldMouse, which reads isTeamResultHeld_ to give the cursor back while
    // the score is open.
    ShowWhatIsHeld(isFree);
    if (isFree && Keys().InputKeyboardDown(Action::SwitchCursor))
        turnsWithMouse_ = !turnsWithMouse_;
    HoldMouse(turnsWithMouse_ && isFree && !isTeamResultHeld_ && !Menu().IsExpandMapShown());
    // Lost as soon as keys are not free; Fire gives it back once it sees the key up.
    isFireKeyFresh_ = isFireKeyFresh_ && isFree;
    const bool hasClosed = UIAndroidBackEventListener::usedAt == Time::Frame();
    if (!isFree || !wasFree || hasClosed)  // a key that has just closed something opens nothing
        return;
    Fire();
    for (const KeyPress& press : kPresses)
        if (Keys().InputKeyboardDown(press.action) && (Self() || !press.isOfFighters))
            press.run(Menu());
}
// What was held is let go, as no frame may come to notice the release. Clearing isFree_ makes the
// first frame afterwards pass without firing or presses.
void NorwendBattleHUDKeys::OnHidden() {
    HoldMouse(false);
    ShowWhatIsHeld(false);
    isFree_ = false;
}

void NorwendBattleHUDKeys::HoldMouse(bool isHeld) {
    if (Cursor::IsLocked() == isHeld)
        return;
    Cursor::SetLocked(isHeld);
    Cursor::SetVisible(!isHeld);
}

// Who leads, and the map, for as long as the key is held. Another key lets the map stay.
void NorwendBattleHUDKeys::ShowWhatIsHeld(bool isFree) {
    const bool isTeamResult = isFree && Keys().InputKeyboard(Action::TeamResult);
    // Acts only in the frame in which the state changes. Keys that are no longer free count as
    // released, so the window closes then, too.
    if (std::exchange(isTeamResultHeld_, isTeamResult) != isTeamResult) {
        if (isTeamResult)
            Menu().score->OnTapScore();
        else
            WindowManager::Close(WindowIndex::NorwendBattleTeamResultWindow);
    }
    const bool isMap = isFree && Keys().InputKeyboard(Action::MiniMapHold);
    if (std::exchange(isMapHeld_, isMap) != isMap)
        Menu().ShowExpandMap(isMap);
    if (isFree && Keys().InputKeyboardUp(Action::MiniMapTrigger))
        Menu().ShowExpandMap(!Menu().IsExpandMapShown());
}

// Weapons that fire by themselves go on while the key is held.
void NorwendBattleHUDKeys::Fire() {
    // With a free cursor the mouse button belongs to the interface, so it fires only while the
    // cursor is locked; the fire key works either way.
    const bool isMouse = Cursor::IsLocked();
    isFireKeyFresh_ = isFireKeyFresh_ || !Keys().InputKeyboard(Action::Fire_KeyBord);
    const auto& part = Battle()->Input->CurrentSelectingPart;
    // Without a selected part the weapon counts as one that needs a press for each shot. Only the
    // held key is checked for freshness, since a new press cannot be an old one.
    const bool isFullAuto = part && part->firingMode == NorwendData::NorwendBattlePartsFiringMode::FullAuto;
    const bool isFired = isFullAuto ? (isMouse && Keys().InputKeyboard(Action::Fire)) ||
                                          (isFireKeyFresh_ && Keys().InputKeyboard(Action::Fire_KeyBord))
                                    : (isMouse && Keys().InputKeyboardDown(Action::Fire)) ||
                                          Keys().InputKeyboardDown(Action::Fire_KeyBord);
    if (isFired)
        Menu().fire->RequestFireSelectingSkill();
}
