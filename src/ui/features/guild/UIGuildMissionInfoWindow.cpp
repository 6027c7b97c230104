/*
 * Shows one season: its description, the guild's standing, the next rewards and up to three
 * rankings. Setup draws everything at once with empty figures and then asks the server; OnRanking
 * stores the answer and draws it all again through ShowAll. Rank, points and members are kept in
 * the window, and the tabs build their rows from them on each change, without another request.
 * Whether the player counts as having taken part decides which tabs he sees.
 */
#include "UIGuildMissionInfoWindow.h"

#include "UIGuildDetailWindow.h"
#include "UIGuildMissionRewardWindow.h"
#include "UIGuildWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/TableTime.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildMissionRankingCell);
COMPONENT(UIGuildMissionInfoWindow);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Me = UIGuildMissionInfoWindow;

// ---- A row of the ranking

void UIGuildMissionRankingCell::SetUp(const Row& row) {
    // Kept as a copy, because a click later hands this row back to the window.
    row_ = row;
    rankLabel->text = row.rank ? std::to_string(row.rank) + "." : "";
    pointLabel->text = GuildModel::GetPointText(false, row.point);
    // A row with accountId 0 is a guild's and isn't looked up. A member who isn't found leaves the
    // class label empty.
    const auto member = row.accountId ? GuildModel::Get().GetGuildMember(row.accountId) : nullptr;
    classLabel->text = member ? GuildModel::GetRankName(member->AuthLevel) : "";
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, nameLabel, GuildFlagTableHelper::Get(row.flagId), row.name);
    nameLabel->color = row.isOwn ? selectLabelColor : normalLabelColor;
}

// ---- Asking

void Me::Show(const Mission& mission) {
    WindowManager::CreateAndOpen<Me>([&mission](Me& window) { window.Setup(mission); });
}
void Me::Setup(const Mission& mission) {
    missionData = &mission;
    // Otherwise the figures of an earlier season would show until the answer is there.
    guildRankingData = {};
    guildMemberRankingList = {};
    // A first answer from the present guild; OnRanking may correct it for a season that is over.
    tookPart_ = GuildModel::Get().IsBelongingGuild();
    ShowAll();
    // An earlier request must not finish now: OnRanking doesn't check the season, so a late answer
    // would put another season's figures here.
    asking_.Stop();
    asking_ = Start(AskRanking(mission.seasonId));
}
Routine Me::AskRanking(std::uint32_t seasonId) {
    const auto answer = GuildModel::AskRanking(seasonId);
    co_await answer;
    // On failure the window keeps the empty figures that Setup has drawn.
    if (!answer)
        co_return;
    const auto& [ranking, members] = *answer;
    OnRanking(ranking, members);
}
void Me::OnRanking(const Ranking& ranking, const Members& members) {
    guildRankingData = ranking;
    guildMemberRankingList = members;
    const auto& self = UserInfoModel::Get();
    // Once the season is over its member list decides, not the present guild. Who has left since
    // still took part, and who joined afterwards did not. An empty list proves nothing, so the
    // first answer stays.
    if (TableTimeNow() > missionData->endTime && !members.empty())
        tookPart_ = std::any_of(members.begin(), members.end(),
                                [&](const auto& member) { return member.account_id == self.AccountId; });
    // Without a member list the player stands in it alone, with the guild's total as his score.
    // With a total of 500, OwnPoint gives 500 and MemberRows a single row of rank 1. The values
    // follow the order of the struct's fields.
    if (members.empty())
        guildMemberRankingList.push_back({self.AccountId, self.Name, ranking.total_point});
    // Draws everything, because tookPart_ may have changed and with it the tabs.
    ShowAll();
}

// ---- What is shown

bool Me::HasBegun() const {
    // The start time itself already belongs to the season.
    return missionData->startTime <= TableTimeNow();
}
static bool IsRanking(const Me::Mission& mission) {
    return mission.GetGuildMissionType() == Me::Mission::GuildMissionType::Ranking;
}

void Me::ShowAll() {
    ShowMission();
    ShowStanding();
    ShowRewards();
    // Before the season there is no ranking; whoever is alone sees the best guilds.
    const bool isMember = tookPart_, isRanking = IsRanking(*missionData);
    // In the order of Tab, which is also that of the toggles. A member sees all three in a ranking
    // season and guildMember alone in another; an outsider sees topThirty in a ranking season and
    // otherwise none.
    const bool isThere[] = {isRanking, isRanking && isMember, isMember};
    for (std::size_t tab = 0; tab < rankingTab.size(); ++tab)
        rankingTab[tab].GetObject().SetActive(HasBegun() && isThere[tab]);
    rankingRoot->SetActive(HasBegun() && (isRanking || isMember));
    // Both are needed: somebody who missed a past season but has a guild by now isn't asked to
    // look for one.
    joinRoot->SetActive(!isMember && !GuildModel::Get().IsBelongingGuild());
    // Chooses a tab that isThere allows. In the one case without any, the rows are filled under a
    // hidden root.
    ShowTab(!isMember ? topThirty : isRanking ? myGuild : guildMember);
}
void Me::ShowMission() {
    missionNameLabel->text = missionData->name.Str();
    missionDateLabel->text = GuildMissionSeasonTableExtensions::ScheduleDateString(*missionData);
    missionDetaiLabel->text = missionData->description.Str();
    WhyGrey::EnableButton(howToButton, HasBegun(), "DIC_WHY_NOT_BEGUN");
    // The badge stays until the reward details of this very season have been opened.
    RewardDetailBadgeController->SetVisible(!GuildModel::Get().GetRewardDetailCheckFlag(missionData->seasonId));
}
std::uint32_t Me::OwnPoint() const {
    for (const auto& member : guildMemberRankingList)
        if (member.account_id == UserInfoModel::Get().AccountId)
            return member.score;
    // Not being in the list and having no points look the same to the caller.
    return 0;
}
void Me::ShowStanding() {
    const bool isUnranked = !guildRankingData.rank;
    guildCurrentRankingLabel->text = GuildModel::GetRankingText(isUnranked, guildRankingData.rank);
    guildEventPointLabel->text = GuildModel::GetPointText(isUnranked, guildRankingData.total_point);
    // The list is empty just until an answer has come, since OnRanking puts at least the player in
    // it.
    myEventPointLabel->text = GuildModel::GetPointText(guildMemberRankingList.empty(), OwnPoint());
}

// The next ones.
void Me::ShowRewards() {
    using namespace GuildMissionRewards;
    // What a missing step means depends on the season: no reward for the rank, or all point
    // rewards reached. The line below hides the object of the other kind, which ShowStep wouldn't
    // touch.
    const bool isRanking = IsRanking(*missionData);
    (isRanking ? guildHasAll : noGuildReward)->SetActive(false);
    ShowStep(*guildRewardCell, isRanking ? *noGuildReward : *guildHasAll,
             isRanking ? OfRank(*missionData, guildRankingData.rank)
                       : OfGuildPoints(*missionData, guildRankingData.total_point, true));
    ShowStep(*personalPointRewardCell, *noPersonalReward, OfOwnPoints(*missionData, OwnPoint(), true));
}
void Me::ShowStep(UIColosseumRankingRewardCell& cell, SceneObject& none, const GuildMissionRewards::Steps& steps) {
    // An index equal to the size means that no step is left, which also covers an empty list. So
    // either the cell shows or `none` does.
    const std::size_t here = GuildMissionRewards::Here(steps);
    cell.GetObject().SetActive(here < steps.size());
    none.SetActive(here == steps.size());
    if (here < steps.size())
        cell.Setup(steps[here]);
}

// ---- Rankings

// Equal scores share a rank, and the next one skips the others; without any there is none.
std::vector<Me::Row> Me::MemberRows() const {
    std::vector<Row> rows;
    std::uint32_t rank = 0, score = 0;
    for (const auto& member : guildMemberRankingList) {
        // Compares neighbours only, so the list has to come ordered by score. Scores of 50, 50 and
        // 30 give the ranks 1, 1 and 3, as rows.size() counts those before. The start value of 0
        // leaves a leading score of 0 with rank 0.
        if (member.score != score)
            rank = static_cast<std::uint32_t>(rows.size()) + 1;
        score = member.score;
        rows.push_back({.rank = rank,
                        .name = member.name,
                        .point = score,
                        .accountId = member.account_id,
                        .isOwn = member.account_id == UserInfoModel::Get().AccountId});
    }
    return rows;
}
std::vector<Me::Row> Me::RowsOf(Tab tab) const {
    if (tab == guildMember)
        return MemberRows();
    // May be null for a player without a guild; then no row is marked as his own.
    const auto& guild = GuildModel::Get().GuildInfo;
    std::vector<Row> rows;
    for (const auto& one : tab == topThirty ? guildRankingData.world_ranking : guildRankingData.guild_ranking)
        rows.push_back({.rank = one.rank,
                        .name = one.guild_name,
                        .point = one.point,
                        .guildId = one.guild_id,
                        .flagId = one.flag_id,
                        .isOwn = guild && guild->GuildId == one.guild_id});
    return rows;
}
void Me::ShowTab(Tab tab) {
    ::ShowTab(rankingTab, tab);
    auto rows = RowsOf(tab);
    // Taken now, because the rows are moved into the table below and the count is needed after
    // that.
    const std::size_t count = rows.size();
    // Equals count if no row is the player's own.
    const auto own = static_cast<std::size_t>(
        std::find_if(rows.begin(), rows.end(), [](const Row& row) { return row.isOwn; }) - rows.begin());
    // Among members the player's place counts, also where he shares his rank.
    const std::uint32_t rank = tab != guildMember ? guildRankingData.rank
                               : own < count      ? static_cast<std::uint32_t>(own) + 1
                                                  : 0;
    // With scores of 50, 50 and 30 and the player second, this shows 2, though his row shows 1. A
    // rank of 0 is passed on as unranked.
    myRankLabel->text = GuildModel::GetRankingText(!rank, rank);
    rows_.Show(
        *rankingTable, baseUiGuildMissionRankingCell, std::move(rows),
        [this](UIGuildMissionRankingCell& cell, const Row& row) {
            // Set whenever a cell is filled, so each one shown leads its click back to this
            // window.
            cell.onClickDetailButton = {this, &Me::OnClickRow};
            cell.SetUp(row);
        },
        ListOf(tab));
    if (own < count)
        rows_.Focus(own);
}
void Me::OnChangeTab() {
    // No tab may be chosen at the moment; then the list stays as it is.
    if (const auto tab = ChosenTab<Tab>(rankingTab))
        ShowTab(*tab);
}
void Me::OnClickRow(const Row& row) {
    // RowsOf sets guildId for guilds alone and MemberRows sets accountId, so a guildId of 0 marks
    // a member.
    if (row.guildId)
        UIGuildDetailWindow::Show(row.guildId);
    else
        UIUserInformation::Show(row.accountId);
}

// ---- Other windows

void Me::OnClickHowTo() {
    const std::uint32_t season = missionData->seasonId;
    UIWebViewWindow::OpenWindow(
        UIWebView::GetUrl(UIWebViewUrlType::GuildMission, season ? std::to_string(season) : ""));
}
void Me::OnClickRewardDetail() {
    // Stored in the model as well, or the next ShowMission would bring the badge back.
    GuildModel::Get().SetRewardDetailCheckFlag(missionData->seasonId, true);
    RewardDetailBadgeController->SetVisible(false);
    // Passes the figures known at this moment, in the order total points, rank, own points. Before
    // the answer they are all 0.
    UIGuildMissionRewardWindow::Create(*missionData, {guildRankingData.total_point, guildRankingData.rank, OwnPoint()});
}
void Me::OnClickFeedMissionList() {
    WaitUIProcessController::CloseWindowsWhenEventStart(false);
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesMission, UIQuestWindow::QuestViewType::EVENT);
}
void Me::OnClickSearch() {
    // The guild window need not exist; this one closes either way.
    if (const auto window = UIGuildWindow::GetInstance())
        window->ToggleToSearch();
    Close();
}
