#include "UIFriendWindow.h"

#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "protocol/friend_player_information_struct.h"
#include "protocol/search_player_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFriendWindow);
COMPONENT(UIFriendSearchCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- Opening

// The chosen tab springs, once all have their places.
void UIFriendWindow::OnWake() {
    for (auto& tab : tabs)
        if (auto* tween = tab.GetObject().Find<TweenScale>())
            tween->SetEnabled(false);
}
void UIFriendWindow::OnShown() {
    Follow(FriendModel::Get().OnUpdateFriendInfo, &Me::RefreshFriendCells);
    Follow(GuildModel::Get().OnUpdateGuildRequestInfoDict, &Me::OnUpdateGuildRequestInfoDict);
}
void UIFriendWindow::Open() {
    const bool isNew = !IsOpen();
    WindowBase::Open();
    if (!isNew)
        return;
    GuildModel::Get().IsInviteRequestChange = false;
    friendSearchCell->Get<UIFriendSearchCell>().Begin();
    ShowTab(tabs, TabType::Friends);
    Show(TabType::Friends);
}
void UIFriendWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}

// ---- Tabs

void UIFriendWindow::OnChangeTab() {
    const auto tab = ChosenTab<TabType>(tabs);
    if (!tab)
        return;
    if (auto* tween = Toggle::current->GetObject().Find<TweenScale>()) {
        tween->PlayForward();
        tween->ResetToBeginning();
    }
    Show(*tab);
}
void UIFriendWindow::Show(TabType tab) {
    currentTabType = tab;
    const bool isSearch = tab == TabType::Search;
    friendSearchCell->SetActive(isSearch);
    UIUtility::SetActive(friendSupportButton, tab == TabType::Friends);
    if (!isSearch)
        return Refresh();
    ShowFound({});
    recommending_.Stop();
    recommending_ = Start(AskRecommended());
}
// Those found show it whenever they come into view again.
void UIFriendWindow::RefreshFriendCells(const Info& changed) {
    for (const Info& one : found_)
        if (one->AccountId == changed->AccountId)
            *one = *changed;
    Refresh();
}
void UIFriendWindow::Refresh() {
    const auto& model = FriendModel::Get();
    requestedsBadge->SetNumber(static_cast<int>(model.FriendInfoRequestReceivingDict.size()));
    switch (currentTabType) {
        case TabType::Friends: {
            const std::string_view tutorial = UserFlagKey::IndexTutorialFriend;
            if (!TutorialManager::IsTutorialEnd(tutorial))
                model.FriendInfoDict.empty() ? TutorialManager::StartMenuTutorial(tutorial)
                                             : TutorialManager::SendTutorialEnd(tutorial);
            return ShowList(model.FriendInfoDict, "DIC_FRIEND_NO_FRIEND", GameSettingsHelper::FriendLimit());
        }
        case TabType::Requesteds:
            return ShowList(model.FriendInfoRequestReceivingDict, "DIC_FRIEND_NO_REQUEST");
        case TabType::Requestings:
            return ShowList(model.FriendInfoRequestSendingDict, "DIC_FRIEND_NO_SENDING");
        case TabType::BlackList:
            return ShowList(model.FriendInfoBlacklistDict, "DIC_FRIEND_NO_BLACKLIST",
                            GameSettingsHelper::BlacklistLimit());
        default:
            return;
    }
}
void UIFriendWindow::ShowList(const Friends& friends, const char* emptyText, std::int32_t limit) {
    const bool hidesBlocked = currentTabType == TabType::Requesteds;
    ShowFound(friends.Select(
        [=](const Info& info) { return !hidesBlocked || !FriendModel::Get().IsInBlackList(info->AccountId); }));
    noContentLabel->text = TextOf(emptyText);
    UIUtility::SetActive(listCountLabel, limit > 0);
    listCountLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), friends.size(), limit);
}
void UIFriendWindow::ShowFound(const std::vector<Info>& found) {
    found_ = currentTabType == TabType::Search ? found : std::vector<Info>();
    UIUtility::SetActive(noContentLabel, found.empty() && currentTabType != TabType::Search);
    UIUtility::SetActive(listCountLabel, false);
    rows_.Show(
        *table, baseFriendCell, found, [](UIFriendCell& cell, const Info& info) { cell.SetUp(info); },
        ListOf(currentTabType, searches_));
}

void UIFriendWindow::OnUpdateGuildRequestInfoDict() {
    if (currentTabType == TabType::Friends)
        Refresh();  // who can be invited
    GuildModel::Get().IsInviteRequestChange = false;
}
void UIFriendWindow::OnClickSupportButton() {
    WindowManager::CreateAndOpen(WindowIndex::SupportWindow);
}

// ---- Others

template <class Records>
static std::vector<UIFriendCell::Info> Unblocked(const Records& players) {
    std::vector<UIFriendCell::Info> infos;
    for (const auto& player : players)
        if (!FriendModel::Get().IsInBlackList(player.account_id))
            infos.push_back(UIFriendCell::Info::Make(player));
    return infos;
}
Routine UIFriendWindow::AskRecommended() {
    const auto answer = FriendModel::AskRecommended();
    co_await answer;
    if (answer.Worked())
        OnRecvRequestRecommendPlayers(std::get<1>(*answer));
}
void UIFriendWindow::OnRecvRequestRecommendPlayers(
    const std::vector<Norwend::Network::mission_protocol::friend_player_information_struct>& players) {
    if (currentTabType == TabType::Search)
        ShowFound(Unblocked(players));
}
void UIFriendWindow::OnRecvRequestSearchPlayer(
    const std::vector<Norwend::Network::mission_protocol::search_player_struct>& players) {
    recommending_.Stop();  // he has asked for others
    ++searches_;
    if (players.empty())
        CommonDialogManager::Open_Ok(TextOf("DIC_FRIEND_SEARCH_NOT_FOUND"));
    if (currentTabType == TabType::Search)
        ShowFound(Unblocked(players));
}

void UIFriendSearchCell::UpdateSearchType(SearchType searchType) {
    currentSearchType = searchType;
    const bool isName = searchType == SearchType::Name;
    searchInput->defaultText = TextOf(isName ? "DIC_FRIEND_INPUT_NAME" : "DIC_FRIEND_INPUT_ID");
    searchInput->SetValue("");
    searchModeLabel->text = TextOf(isName ? "DIC_FRIEND_CELL_BUTTON_SEARCH_NAME" : "DIC_FRIEND_CELL_BUTTON_SEARCH_ID");
}
void UIFriendSearchCell::OnClickSearchModeButton() {
    UpdateSearchType(currentSearchType == SearchType::Name ? SearchType::ID : SearchType::Name);
}
Routine UIFriendSearchCell::Search() {
    const auto answer = FriendModel::Search(searchInput->Value(), currentSearchType == SearchType::Name);
    co_await answer;
    if (answer.Worked())
        GetObject().FindAbove<UIFriendWindow>()->OnRecvRequestSearchPlayer(std::get<1>(*answer));
}
