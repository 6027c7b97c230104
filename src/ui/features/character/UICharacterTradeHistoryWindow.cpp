/*
 * Lists the player's past trades of beasts, newest first, and lets him ask a partner to become a
 * friend. Setup empties the table and requests the history; the answer comes back through
 * OnHistory, which sorts it and fills the rows. Each row turns its deal round to the player's
 * point of view.
 */
#include "UICharacterTradeHistoryWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UICharacterTradeHistoryCell);
COMPONENT(UICharacterTradeHistoryWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- A trade

static void ShowBeast(UIItemDataIcon& icon, std::uint64_t code) {
    // A code without data clears the icon, so it doesn't keep a beast shown before.
    if (const auto beast = CharacterTableHelper::GetCharacterData(code))
        icon.Setup(*beast);
    else
        icon.Clear();
}

// As the player sees it, on whichever side he was.
void UICharacterTradeHistoryCell::Setup(const CharacterTradeModel::Deal& deal) {
    // Whoever isn't the bidder is taken for the exhibitor. If the player bid beast A for beast B,
    // A is given and B requested; for the partner the same deal reads the other way.
    const bool wasBidder = deal.bid_accountid == UserInfoModel::Get().AccountId;
    partnerAccountID_ = wasBidder ? deal.exhibit_accountid : deal.bid_accountid;
    partnerNameLabel->text = wasBidder ? deal.exhibit_username : deal.bid_username;
    ShowBeast(*giveCharacterIcon, wasBidder ? deal.bid_charactercode : deal.exhibit_charactercode);
    ShowBeast(*requestCharacterIcon, wasBidder ? deal.exhibit_charactercode : deal.bid_charactercode);
    const bool isFriend = FriendModel::Get().FriendInfoDict.Contains(partnerAccountID_);
    UIUtility::EnableButton(friendRequestButton, !isFriend);
    friendRequestButtonLabel->text =
        TextOf(isFriend ? "DIC_CHARATRADE_HISTORY_ALREADY_FRIEND" : "DIC_CHARATRADE_HISTORY_REQUEST_FRIEND");
}

void UICharacterTradeHistoryCell::OnClickRequestFriendButton() {
    // The name is read back from the label, as the row keeps just the partner's id.
    CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_FRIEND_REQUEST_CONFIRM"), partnerNameLabel->text.Get()),
                                       {this, [this] { FriendModel::Get().RequestFriend(partnerAccountID_, ""); }});
}

// ---- All of them

void UICharacterTradeHistoryWindow::OnShown() {
    Follow(Model::Get().OnHistory, &UICharacterTradeHistoryWindow::OnHistory);
    // Hidden until an answer is there, since an empty table may still be waiting for one.
    UIUtility::SetActive(historyNoneRoot, false);
}

void UICharacterTradeHistoryWindow::Setup() {
    Show({});
    Model::Get().RequestHistory();
}

void UICharacterTradeHistoryWindow::OnHistory(const std::vector<Deal>& deals) {
    UIUtility::SetActive(historyNoneRoot, deals.empty());
    // Sorted in a copy, as the list received is const. A higher id counts as newer: 3, 7, 5 become
    // 7, 5, 3.
    auto newestFirst = deals;
    std::stable_sort(newestFirst.begin(), newestFirst.end(), [](const Deal& a, const Deal& b) { return a.id > b.id; });
    Show(std::move(newestFirst));
}
void UICharacterTradeHistoryWindow::Show(std::vector<Deal> deals) {
    rows_.Show(*tableView, cellPrefab, std::move(deals),
               [](UICharacterTradeHistoryCell& cell, const Deal& deal) { cell.Setup(deal); });
}
