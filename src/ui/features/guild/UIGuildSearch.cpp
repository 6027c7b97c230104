/*
 * Runs the player's way into a guild over three tabs: guilds to join, his own applications, and
 * invitations. Found guilds come from the recommendations, a search by name or the detailed
 * search, and all of them pass through SetSearchList, which ShowFound then draws page by page.
 * Applications and invitations are read from GuildModel whenever they are drawn, and its events
 * cause the redraws. What the player does in a cell goes to the GuildApplicant that the cell was
 * given.
 */
#include "UIGuildSearch.h"

#include <algorithm>

#include "UIGuildCellView.h"
#include "UIGuildDetailWindow.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/guild_search_information_struct.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildeCellBase);
COMPONENT(UIGuildSearchCell);
COMPONENT(UIGuildApplyCell);
COMPONENT(UIGuildInviteCell);
COMPONENT(UIGuildSearch);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

// ---- A guild

void UIGuildeCellBase::Setup(const Request& request, GuildApplicant& applicant) {
    // Both are kept for the taps that come later. The request must not be null here, as it is
    // followed at once; the search cell returns before this call for its row without a guild.
    request_ = request;
    applicant_ = applicant;
    // What was found has no words of its own.
    cellView->Setup(request->GuildInfoData, request->GuildSettingInfoData,
                    request->GuildId ? request->Comment : request->GuildSettingInfoData.Comment);
}
std::uint32_t UIGuildeCellBase::GuildID() const {
    // 0 stands for a cell that has no request yet.
    return request_ ? request_->GuildInfoData.GuildId : 0;
}
void UIGuildeCellBase::OnClickDetail() {
    UIGuildDetailWindow::Show(GuildID());
}

void UIGuildSearchCell::Setup(const Request& request, GuildApplicant& applicant) {
    // Both windows are set on each call, so one cell can show a guild now and the hint for more
    // later.
    mainWindow->SetActive(request != nullptr);
    addDrawWindow->SetActive(request == nullptr);
    if (!request)
        return;
    UIGuildeCellBase::Setup(request, applicant);
    // One offer gives the button's text, whether it is open and the reason if it isn't, so the
    // three fit together.
    const auto offer = GuildApplicant::OfferOf(request->GuildInfoData, request->GuildSettingInfoData.Permit);
    // A player who is in a guild already doesn't see the button at all.
    joinButton->GetObject().SetActive(!GuildModel::Get().IsBelongingGuild());
    joinButtonLabel->text = TextOf(offer.key);
    WhyGrey::EnableButton(joinButton, offer.isOpen, offer.why);
}
void UIGuildSearchCell::OnClickApply() {
    if (request_ && applicant_)
        applicant_->Apply(request_->GuildInfoData, request_->GuildSettingInfoData);
}
void UIGuildApplyCell::OnClickApplyDeny() {
    if (applicant_)
        applicant_->Withdraw(GuildID());
}
void UIGuildInviteCell::Answer(bool accepts) {
    if (applicant_)
        applicant_->Agree(GuildID(), accepts);
}

// ---- The lists

void UIGuildSearch::OnShown() {
    auto& model = GuildModel::Get();
    Follow(model.OnUpdateOwnedGuildRequestInfoDict, &UIGuildSearch::OnOwnRequests);
    Follow(model.OnUpdateOwnedGuildInviteRequestInfoDict, &UIGuildSearch::OnInvitations);
    if (const auto network = NetworkManager::GetInstance())
        Follow(network->GetReceiver().A2C_response_search_guild_by_detail, &UIGuildSearch::OnFoundByWishes);
    inviteBadgeController->SetNumber(static_cast<int>(GuildModel::GetNewGuildInviteRequestNum()));
}
void UIGuildSearch::Setup() {
    // Emptied before ShowTab draws it, so the first tab starts blank until the recommendations
    // arrive.
    searchList.clear();
    searchInput->SetValue("");
    ShowTab(Search);
    // If Setup runs again while an earlier load is still waiting, that one is stopped, so two
    // answers can't both fill the list.
    recommending_.Stop();
    recommending_ = Start(LoadRecommended());
}

void UIGuildSearch::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs))
        ShowTab(*tab);
}
void UIGuildSearch::ShowTab(Tab tab) {
    // Applications to full guilds are withdrawn once for each stay on a tab; a change of tab
    // forgets which ones have been sent.
    withdrawn_.clear();
    currentTab = tab;
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        const bool isShown = i == static_cast<std::size_t>(tab);
        tabs[i].Set(isShown, false);
        // Not the table itself is switched but the parent of the ScrollView above it, so each
        // table needs both over it in the scene. The tables are taken by the same index as the
        // toggles.
        uiTable[i].GetObject().FindAbove<ScrollView>()->GetObject().GetParent()->SetActive(isShown);
    }
    searchInputContainer->SetActive(tab == Search);
    if (tab == Search)
        ShowFound(true);
    else
        tab == Apply ? ShowApplications() : ShowInvitations();
}

// ---- What was found

void UIGuildSearch::SetSearchList(const Found& found, std::uint32_t rowsAPage) {
    const auto& own = GuildModel::Get().GuildInfo;
    searchList.clear();
    // The player's own guild is left out. Without one the first half of the condition holds for
    // each record, and all are kept.
    std::copy_if(found.search_list.begin(), found.search_list.end(), std::back_inserter(searchList),
                 [&](const Record& record) { return !own || record.guild.guild_id != own->GuildId; });
    // The size of a page depends on where the list came from. The count goes back to 1, or a new
    // list would open with as many pages as the last one had reached.
    drawListMax = rowsAPage;
    pageCount = 1;
    // On another tab the list is only stored, and ShowTab draws it later.
    if (currentTab == Search)
        ShowFound(true);
}
Routine UIGuildSearch::LoadRecommended() {
    const auto answer = GuildModel::AskRecommended();
    co_await answer;
    // Without an answer the list stays as it is.
    if (answer)
        SetSearchList(std::get<0>(*answer), GameSettingsHelper::GuildOneDrawRecommendSearchListNum());
}
void UIGuildSearch::OnFound(const Found& found) {
    // Otherwise recommendations that arrive late would replace what the player searched for.
    recommending_.Stop();  // he has asked for others
    SetSearchList(found, GameSettingsHelper::GuildOneDrawSearchListNum());
}
void UIGuildSearch::OnFoundByWishes(const Found& found) {
    searchInput->SetValue("");  // whatever their names are
    OnFound(found);
}
void UIGuildSearch::ShowFound(bool fromStart) {
    // With 25 guilds and pages of 10, the first page shows 10, the second 20 and the third min(25,
    // 30) = 25. Only the first two leave more to come, and then a null row is added, which the
    // cell draws as the hint.
    const std::size_t shown = std::min(searchList.size(), drawListMax * pageCount);
    std::vector<Request> rows;
    for (std::size_t i = 0; i < shown; ++i)
        rows.push_back(Request::Make(searchList[i]));
    isAddDraw = shown < searchList.size();
    if (isAddDraw)
        rows.push_back(nullptr);
    // The label is shared with the other two tabs, which may have left it visible.
    UIUtility::SetActive(centerLavel, false);
    found_.Show(
        uiTable[Search], searchGuildCell, std::move(rows),
        [this](UIGuildSearchCell& cell, const Request& request) { cell.Setup(request, applicant_); }, fromStart);
}
void UIGuildSearch::OnFrame() {
    // The end of the list is asked for last, so only while this tab is shown and has more rows to
    // give. Once the last page is drawn, isAddDraw is false and the scrolling adds nothing.
    if (currentTab != Search || !isAddDraw || !end_.IsReached(*scrollBar))
        return;
    ++pageCount;
    // Drawn without going to the start, as the player has just scrolled to the end.
    ShowFound(false);
}
Routine UIGuildSearch::SearchByName() {
    const auto answer = GuildModel::Search(searchInput->Value());
    co_await answer;
    // Recommendations are stopped in OnFound and not when the search begins, so after a failed
    // search they can still arrive.
    if (answer.Worked())
        OnFound(std::get<0>(*answer));
}
void UIGuildSearch::OnClickDetailedSearch() {
    WindowManager::CreateAndOpen(WindowIndex::GuildDetailedSearchWindow);
}

// ---- Applications and invitations

// A guild that is full by now won't answer any more.
void UIGuildSearch::ShowApplications() {
    std::vector<Request> rows;
    // For a player who is in a guild the list stays empty, and nothing is withdrawn either.
    if (!GuildModel::Get().IsBelongingGuild())
        for (const auto& [id, request] : GuildModel::Get().OwnedGuildRequestInfoDict) {
            // A guild with 30 of 30 members isn't listed, and the application is withdrawn. The
            // insert succeeds only the first time, so the redraws that follow each update don't
            // send the same withdrawal again.
            if (request->GuildInfoData.MemberNum < request->GuildInfoData.MemberMax)
                rows.push_back(request);
            else if (withdrawn_.insert(id).second)
                std::ignore = GuildModel::Withdraw(id);  // nobody waits for it
        }
    centerLavel->text = TextOf("DIC_GUILD_EMPTY_SEND_APPLY");
    UIUtility::SetActive(centerLavel, rows.empty());
    applications_.Show(uiTable[Apply], applyGuildCell, std::move(rows),
                       [this](UIGuildApplyCell& cell, const Request& request) { cell.Setup(request, applicant_); });
}
void UIGuildSearch::ShowInvitations() {
    std::vector<Request> rows;
    auto& seen = Config::GetGameConfig().LatestInviteRequestDate;
    std::uint64_t latest = ParseNumber<std::uint64_t>(seen.value()).value_or(0);
    for (const auto& [id, request] : GuildModel::Get().OwnedGuildInviteRequestInfoDict) {
        rows.push_back(request);
        // The latest date over all invitations is stored below, but never one before the date
        // already saved.
        latest = std::max(latest, request->AcceptDateRoot);
    }
    centerLavel->text = TextOf("DIC_GUILD_EMPTY_RECEIVE_INVITE");
    UIUtility::SetActive(centerLavel, rows.empty());
    invitations_.Show(uiTable[Invite], inviteGuildCell, std::move(rows),
                      [this](UIGuildInviteCell& cell, const Request& request) { cell.Setup(request, applicant_); });
    // Raising the event can lead through OnInvitations back to this method. The check ends that
    // circle once nothing counts as new, so the date is stored before the event is raised.
    if (GuildModel::GetNewGuildInviteRequestNum()) {
        seen.SetValue(std::to_string(latest));
        GuildModel::Get().OnUpdateOwnedGuildInviteRequestInfoDict.Raise();  // nothing is new any more
    }
}
void UIGuildSearch::OnOwnRequests() {
    if (currentTab == Apply)
        ShowApplications();
    else if (currentTab == Search)
        ShowFound(false);
}
void UIGuildSearch::OnInvitations() {
    // The badge is kept up to date on every tab, the list only while it is shown.
    inviteBadgeController->SetNumber(static_cast<int>(GuildModel::GetNewGuildInviteRequestNum()));
    if (currentTab == Invite)
        ShowInvitations();
}
