/*
 * Runs the window for taking players into the guild, with one table shared by three tabs. ShowTab
 * is the centre: it picks the rows, the cell type and the text for an empty list, and Show puts
 * them into the table. Changes in the guild's data and finished searches come back to it, so the
 * window is redrawn from the model and from searchInfoList. Opening the applications also stores
 * the date up to which they have been seen.
 */
#include "UIGuildRequestWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "protocol/search_player_struct.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildRequestWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;
using CellType = UIGuildMemberCell::CellType;

void UIGuildRequestWindow::OnShown() {
    auto& model = GuildModel::Get();
    // All three events end in Refresh, which draws the current tab again, since requests as well
    // as the number of members change what it shows.
    Follow(model.OnUpdateGuildRequestInfoDict, &Me::Refresh);
    Follow(model.OnUpdateGuildInviteRequestInfoDict, &Me::Refresh);
    Follow(model.OnUpdateGuildMemberData, &Me::Refresh);
}
void UIGuildRequestWindow::Setup() {
    // The old results and the flag must go before ShowTab, which draws from both.
    searchInfoList.clear();
    hasSearched_ = false;
    ShowTab(InviteSearch);
    GuildModel::RequestAllRequests();
    ClosePreviousWindow();
}

// ---- Tabs

void UIGuildRequestWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs))
        ShowTab(*tab);
}
// Turns the dictionary into plain rows in its own order and drops the ids.
static std::vector<UIGuildMemberCell::Outsider> ValuesOf(const GuildModel::Requests& requests) {
    std::vector<UIGuildMemberCell::Outsider> values;
    for (const auto& [id, request] : requests)
        values.push_back(request);
    return values;
}
void UIGuildRequestWindow::ShowTab(Tab tab, bool fromStart) {
    currentTab = tab;
    ::ShowTab(tabs, tab);
    searchInputContainer->SetActive(tab == InviteSearch);
    const auto& model = GuildModel::Get();
    // MarkAsSeen runs before the badge is set at the end of the method, so the badge shows the
    // count as it is after the marking.
    if (tab == Apply) {
        Show(ValuesOf(model.GuildRequestInfoDict), CellType::Apply, "DIC_GUILD_EMPTY_RECEIVE_APPLY", fromStart);
        MarkAsSeen();
    } else if (tab == Invite) {
        Show(ValuesOf(model.GuildInviteRequestInfoDict), CellType::Invite, "DIC_GUILD_EMPTY_SEND_INVITE", fromStart);
    } else {
        const auto self = model.SelfGuildMemberInfo();
        // Without an entry for the player himself he counts as one who may not invite.
        const bool mayInvite = self && self->IsAceHigher();
        // Who may not invite is told so first. "Not found" needs a search that worked; before that
        // null leaves the place blank.
        Show(searchInfoList, CellType::InviteSearch,
             !mayInvite     ? "DIC_GUILD_DIALOG_ONLY_ACE_HIGHER"
             : hasSearched_ ? "DIC_FRIEND_SEARCH_NOT_FOUND"
                            : nullptr,
             fromStart);
        UIUtility::EnableButton(searchButton, mayInvite && !model.CheckMemberFull());
    }
    applyNumberBadgeController->SetNumber(static_cast<int>(GuildModel::GetNewGuildRequestNum()));
}
// A full guild says so, whatever else there is.
void UIGuildRequestWindow::Show(std::vector<Outsider> rows, CellType type, const char* empty, bool fromStart) {
    const char* text = GuildModel::Get().CheckMemberFull() ? "DIC_GUILD_MEMBAR_FULL_INVITED_WINDOW"
                       : rows.empty()                      ? empty
                                                           : nullptr;
    centerLavel->text = text ? TextOf(text) : "";
    // The pointer itself is the flag: null hides the label.
    UIUtility::SetActive(centerLavel, text);
    rows_.Show(
        *uiTable, baseUiGuildMemberCell, std::move(rows),
        [=](UIGuildMemberCell& cell, const Outsider& row) { cell.SetUp(row, type); }, fromStart);
}
void UIGuildRequestWindow::MarkAsSeen() {
    // The event raised at the end leads through Refresh and ShowTab back to this method while the
    // applications are shown. This return ends the circle once nothing counts as new, so the date
    // must be stored before the event is raised.
    if (!GuildModel::GetNewGuildRequestNum())
        return;
    auto& seen = Config::GetGameConfig().LatestRequestDate;
    // A saved value that is no number counts as 0. Starting from the saved date keeps it from
    // going back: with 500 saved, requests of 300 and 700 give 700, and one of 300 alone leaves
    // 500.
    std::uint64_t latest = ParseNumber<std::uint64_t>(seen.value()).value_or(0);
    for (const auto& [id, request] : GuildModel::Get().GuildRequestInfoDict)
        latest = std::max(latest, request->AcceptDateRoot);
    seen.SetValue(std::to_string(latest));
    GuildModel::Get().OnUpdateGuildRequestInfoDict.Raise();  // all badges hear of it
}

// ---- Players by their names

void UIGuildRequestWindow::OnClickSearch() {
    // Trimmed first, so a name of nothing but blanks counts as empty.
    const std::string name(TrimText(searchInput->Value()));
    if (name.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_INVITE_NAME_INPUT_PLACEHOLDER"));
    Start(Search(name));
}
// The name is taken by value because the routine goes on after OnClickSearch has returned and its
// local string is gone.
Routine UIGuildRequestWindow::Search(std::string name) {
    const auto answer = Norwend::Models::FriendModel::Search(name, true);
    co_await answer;
    // A failed search leaves the former results and the flag alone, so it isn't shown as "not
    // found".
    if (!answer.Worked())
        co_return;
    hasSearched_ = true;
    searchInfoList.clear();
    for (const auto& player : std::get<1>(*answer)) {
        const auto& leader = player.leader_character;
        searchInfoList.push_back(Outsider::Make());
        searchInfoList.back()->SetData(player.account_id, player.account_name, leader.level, player.guild_id,
                                       player.guild_name, "", Norwend::Models::ToLocalDate(player.last_login.time),
                                       player.last_login.logined, leader.code, leader.gender, leader.level);
    }
    // The player may have changed the tab while waiting. The results are kept all the same, and
    // ShowTab draws them when he comes back.
    if (currentTab == InviteSearch)
        ShowTab(InviteSearch);
}

void UIGuildRequestWindow::OnClickClose() {
    // Setup has closed the window before this one, so leaving by this handler opens it again.
    OpenPreviousWindow();
    Close();
}
void UIGuildRequestWindow::Close() {
    WindowBase::Close();
    ClearAction();
}
