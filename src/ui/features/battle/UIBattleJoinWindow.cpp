/*
 * Asks the player what to do about a fight in progress and passes on one answer. The three buttons
 * all end in SendModeAndClose, and the field is blocked from OnShown until OnHidden, however the
 * window goes away.
 */
#include "UIBattleJoinWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldTouch.h"
#include "models/war/WarModel.h"
#include "protocol/enum_response_battle_visit.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIBattleJoinWindow);

using namespace Norwend;
using Answer = Network::mission_protocol::enum_response_battle_visit;

void UIBattleJoinWindow::SetUp(bool canJoin, bool canVisit) {
    WhyGrey::EnableButton(joinButton, canJoin, "DIC_WHY_BATTLE_FULL");
    WhyGrey::EnableButton(visitButton, canVisit, "DIC_WHY_ROOM_WATCHED");
}

// The field is looked up each time; without one there is nothing to block or release.
static void BlockField(bool isBlocked) {
    if (const auto field = Zoz::FieldManager::GetInstance())
        field->OnUnableInteractiveFromEventSceneCommand(isBlocked);
}
void UIBattleJoinWindow::OnShown() {
    BlockField(true);
}
void UIBattleJoinWindow::OnHidden() {
    BlockField(false);
}

void UIBattleJoinWindow::OnJoin() {
    SendModeAndClose(Answer::join);
}
void UIBattleJoinWindow::OnVisit() {
    SendModeAndClose(Answer::visit);
}
void UIBattleJoinWindow::OnCancel() {
    if (const auto field = Zoz::FieldManager::GetInstance())
        field->Touches->LeaveAlone();
    SendModeAndClose(Answer::cancel);
}
void UIBattleJoinWindow::SendModeAndClose(std::uint32_t mode) {
    // Without this, a press during the closing animation would send a second answer.
    if (isDuringCloseAnimation())
        return;  // he has answered
    // In a war only joining goes through the war model; watching and cancelling are sent as
    // elsewhere.
    if (auto& war = Models::WarModel::Get(); war.IsNowWarMode() && mode == Answer::join)
        war.ReuqestBattleJoin();
    else
        Zoz::FieldBattles::VisitBattle(mode);
    Close();
}
