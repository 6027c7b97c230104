#include "UIColosseumJoinDuelRoomWindow.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "protocol/Enums.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Models::ColosseumMenuModel;
using Norwend::Zoz::TextOf;

COMPONENT(UIColosseumJoinDuelRoomWindow);

void UIColosseumJoinDuelRoomWindow::Setup(const std::vector<std::uint64_t>& deck) {
    deck_ = deck;
}
void UIColosseumJoinDuelRoomWindow::OnShown() {
    ColosseumMenuModel::Get().OnRcvJoinRoom.Add(this, &UIColosseumJoinDuelRoomWindow::OnRcvJoinRoom);
}
void UIColosseumJoinDuelRoomWindow::OnHidden() {
    ColosseumMenuModel::Get().OnRcvJoinRoom.Remove(this, &UIColosseumJoinDuelRoomWindow::OnRcvJoinRoom);
}

void UIColosseumJoinDuelRoomWindow::OnClickJoin2() {
    const std::string text = chatInput->Value();
    const auto first = text.find_first_not_of(' ');
    if (first == text.npos)
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_DUEL_ROOM_BALNK_PASSWORD"));
    ColosseumMenuModel::Get().RequestJoinRoom(text.substr(first, text.find_last_not_of(' ') - first + 1), deck_);
}
// Whoever gets in is led to the battle.
void UIColosseumJoinDuelRoomWindow::OnRcvJoinRoom(std::uint32_t result) {
    using Result = Norwend::Network::mission_protocol::enum_result_state;
    if (!result)
        return Close();
    CommonDialogManager::Open_Ok(TextOf(result == Result::error_duelroom_password_nomatch
                                            ? "DIC_COLOSSEUM_DUEL_ROOM_NO_ROOM_SAME_PASSWORD"
                                            : "DIC_COLOSSEUM_DUEL_ROOM_FAILED_CONNECT_ROOM"));
}
