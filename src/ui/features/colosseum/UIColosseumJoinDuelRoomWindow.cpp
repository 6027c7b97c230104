#include "UIColosseumJoinDuelRoomWindow.h"

#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Zoz::ColosseumManager;
using Norwend::Zoz::TextOf;

COMPONENT(UIColosseumJoinDuelRoomWindow);

void UIColosseumJoinDuelRoomWindow::Setup(const std::vector<std::uint64_t>& deck) {
    deck_ = deck;
}
// Whoever gets in is led to the battle; else he is told why not.
void UIColosseumJoinDuelRoomWindow::OnClickJoin2() {
    const std::string text = chatInput->Value();
    const auto first = text.find_first_not_of(' ');
    if (first == text.npos)
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_DUEL_ROOM_BALNK_PASSWORD"));
    if (const auto manager = ColosseumManager::GetInstance())
        manager->OnRequestJoinDuelRoom(
            {.password = text.substr(first, text.find_last_not_of(' ') - first + 1), .characters = deck_});
}
