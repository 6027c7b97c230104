/*
 * Leads in two steps into a friend's room, to join or to watch. Setup shows the password step,
 * ShowConfirmation swaps it for the second step of the chosen type, and Enter makes the room from
 * the input and asks to be let in. OnChangeToggle ties each button to its toggle.
 */
#include "UIColosseumJoinDuelRoomWindow.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "ui/features/colosseum/ColosseumRooms.h"

using namespace Norwend::Zoz;

COMPONENT(UIColosseumJoinDuelRoomWindow);

void UIColosseumJoinDuelRoomWindow::Setup(OpenType type) {
    type_ = type;
    const bool joins = type == OpenType::Join;
    titleLabel->text =
        TextOf(joins ? "DIC_COLOSSEUM_DUEL_ROOM_TITLE_JOIN_ROOM" : "DIC_COLOSSEUM_DUEL_ROOM_TITLE_WATCH_ROOM");
    // The password used last is offered again, if there is a manager that has kept it.
    if (const auto manager = ColosseumManager::GetInstance())
        chatInput->SetValue(manager->IDAndFlag->PreviousPassword);
    inputObject->SetActive(true);
    joinObject->SetActive(joins);
    watchObject->SetActive(!joins);
    // The input field's enter button has to be the one in view for this type.
    chatInput->enterButton.Set((joins ? joinObject : watchObject).Get());
    join2Object->SetActive(false);
    watch2Object->SetActive(false);
    joinToggle->Set(false);
    watchToggle->Set(false);
    // Called by hand, so that the buttons match the cleared toggles even if Set raises no event.
    OnChangeToggle();
}

void UIColosseumJoinDuelRoomWindow::ShowConfirmation() {
    inputObject->SetActive(false);
    joinObject->SetActive(false);
    watchObject->SetActive(false);
    (type_ == OpenType::Join ? join2Object : watch2Object)->SetActive(true);
}
void UIColosseumJoinDuelRoomWindow::OnChangeToggle() {
    joinButton->SetClickable(joinToggle->IsOn(), true);
    watchButton->SetClickable(watchToggle->IsOn(), true);
}

// Whoever gets in is led to the battle; else he is told why not.
void UIColosseumJoinDuelRoomWindow::Enter() {
    const auto manager = ColosseumManager::GetInstance();
    const auto room = ColosseumRooms::Make(*chatInput, type_ == OpenType::Watch, false);
    // Without a manager or a room nothing is sent, and the window stays open for another try.
    if (!manager || !room)
        return;
    manager->OnRequestJoinDuelRoom(*room);
    Close();
}
