/*
 * Lists the people in the stored direct chat history, the latest first. A tap on a row closes the
 * window and opens the chat with that person; a tap on its box ticks him for deletion. The ticks
 * live in the window and not in the rows: a cell hands its account up, the window changes its set,
 * and Show builds the rows anew from it.
 */
#include "UIChatWisperWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModel.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIChatWisperCell);
COMPONENT(UIChatWisperWindow);

// ---- One of them

void UIChatWisperCell::SetUp(const WisperPartner& partner) {
    partner_ = partner;
    playerNameLabel->text = partner.name;
    deleteCheckSpr->SetActive(partner.isChecked);
    // Needed at once, as the row may now stand for somebody else and WisperUpdated need not fire
    // soon.
    OnWisperUpdated();
}
void UIChatWisperCell::OnShown() {
    Follow(ChatLogModel::Get().WisperUpdated, &UIChatWisperCell::OnWisperUpdated);
}
void UIChatWisperCell::OnWisperUpdated() {
    badgeController->SetVisible(ChatLogModel::Get().HasNewWisper(partner_.account));
}
void UIChatWisperCell::OnClickCell() {
    // Copied before the window closes, because partner_ belongs to a cell of that window and the
    // account and name are still needed after it.
    const WisperPartner partner = partner_;
    WindowManager::Close(WindowIndex::ChatWisperWindow);
    UIChatWindow::OpenChatWindow(true, partner.account, partner.name);
}
void UIChatWisperCell::OnClickCheckBox() {
    GetObject().FindAbove<UIChatWisperWindow>()->OnWhisperChecked(partner_.account);
}

// ---- All of them

void UIChatWisperWindow::SetUp(bool fromStart) {
    checkedAccountIdList.clear();
    Show(fromStart);
}
void UIChatWisperWindow::Show(bool fromStart) {
    auto users = Config::GetGameConfig().DirectChatHistory.Value().Users;
    // Stable, so that entries with equal times keep the order of the history.
    std::stable_sort(users.begin(), users.end(), [](const auto& a, const auto& b) { return a.Time > b.Time; });
    std::vector<WisperPartner> partners;
    for (const auto& user : users)
        if (user.Name != TextOf("DIC_CHAT_WISPER_ERROR_NAME"))
            partners.push_back({user.Id, user.Name, checkedAccountIdList.contains(user.Id)});
    rows_.Show(
        *uiTable, baseUiChatWisperCell, partners,
        [](UIChatWisperCell& cell, const WisperPartner& partner) { cell.SetUp(partner); }, fromStart);
    checkedButtons->SetActive(!checkedAccountIdList.empty());
}
void UIChatWisperWindow::OnWhisperChecked(std::uint32_t account) {
    // erase returns how many it removed. With 7 ticked, a tap gives 1 and 7 stays out; the next
    // tap gives 0, so 7 goes in again.
    if (!checkedAccountIdList.erase(account))
        checkedAccountIdList.insert(account);
    Show(false);
}
void UIChatWisperWindow::OnClickDeleteAll() {
    CommonDialogManager::Open_OkCancel(
        TextOf("DIC_CHAT_DELETE_WHISPER_USER_CONFIRM"),
        {this,
         [this] {
             // The set is read when the player confirms. This has to come before SetUp, which
             // empties it.
             ChatLogModel::Get().DeleteWhisperAccounts({checkedAccountIdList.begin(), checkedAccountIdList.end()});
             SetUp(false);
         }},
        {}, true);
}
