/*
 * Shows the rankings of a tower in tabs for users, guilds and friends, together with the player's
 * own rank. Show with a tower code starts over on the user tab; from then on each change of tab
 * empties the rows and sends a request through Ask. The manager keeps the lists it receives, and
 * OnAnswer takes the fitting one from there. As an answer may arrive after the tab has changed, it
 * is used only if it is the last one awaited and its kind is still on show.
 */
#include "UITowerRankingList.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Towers.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UITowerScoreCell);
COMPONENT(UITowerRankingList);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;
using Norwend::Models::UserInfoModel;

// ---- A place

// A guild has no player's name, so its own one stands there.
void UITowerScoreCell::Set(const TowerRankingInventory& rankData, const Color& labelColor,
                           const NorwendData::TowerData& towerData) {
    enum { kByFloor = 1, kByTeam = 2 };
    rankLabel->text = FormatText(TextOf("DIC_TOWERMENU_RANKING_FORMAT"), rankData.Rank);
    nameLabel->text = rankData.Name.empty() ? rankData.GuildName : rankData.Name;
    pointLabel->text = AmountText(rankData.Point);
    // The flag depends on GuildName but the label on Name, so a guild's own row keeps its flag
    // while its name isn't written twice.
    GuildModel::SetupGuildFlagAndName(
        guildFlagIcon, guildLabel,
        rankData.GuildName.empty() ? nullptr : GuildFlagTableHelper::Get(rankData.GuildFlagId),
        rankData.Name.empty() ? "" : rankData.GuildName);
    // TotalTime is taken off the character limit here: with a limit of 30, 12 gives 18. The min
    // makes 45 give 0 instead of wrapping.
    const std::uint32_t used = towerData.characterLimit - std::min(rankData.TotalTime, towerData.characterLimit);
    // Stays empty if no floor was cleared, and for a scoreType other than these two.
    floorLabel->text = !rankData.ClearFloor             ? std::string()
                       : towerData.scoreType == kByTeam ? FormatText(TextOf("DIC_TOWERMENU_RANKING_CLEAR_TEAM"), used)
                       : towerData.scoreType == kByFloor
                           ? FormatText(TextOf("DIC_TOWERMENU_RANKING_CLEAR_FLOOR"), rankData.ClearFloor)
                           : std::string();
    for (Label* label : {rankLabel.Get(), nameLabel.Get(), guildLabel.Get(), pointLabel.Get()})
        label->color = labelColor;
}

// ---- All of them

using Kind = TowerManager::RankingType;
// Must keep the order of the tabs, since Show and OnChangeTab use a tab's index to look up its
// kind here.
static constexpr Kind kKinds[] = {Kind::User, Kind::Guild, Kind::Friend};  // of the tabs

void UITowerRankingList::OnShown() {
    const auto towers = Manager::GetInstance();
    if (!towers)
        return;
    Follow(towers->OnCompleteRcvAllUserRankingData, &UITowerRankingList::OnAnswer<Kind::User>);
    Follow(towers->OnCompleteRcvGuildRankingData, &UITowerRankingList::OnAnswer<Kind::Guild>);
    Follow(towers->OnCompleteRcvFriendRankingData, &UITowerRankingList::OnAnswer<Kind::Friend>);
    Follow(towers->OnCompleteRcvOwnRankingData, &UITowerRankingList::OnOwnAnswer);
    // Begins the count of awaited answers anew each time the list is shown.
    awaited_ = {};
}
void UITowerRankingList::Show(std::uint32_t towerCode) {
    towerCode_ = towerCode;
    kind_ = Kind::User;
    for (std::size_t i = 0; i < tabs.size(); ++i)
        tabs[i].Set(kKinds[i] == kind_, false);
    // Stands until OnOwnAnswer brings a rank other than 0.
    ownRankLabel->text = TextOf("DIC_TOWERMENU_RANKING_NO_POINT");
    headContainer->SetActive(towerCode != 0);
    noRankingLabel->SetActive(!towerCode);
    // Called for code 0 as well, where it clears the old rows and sends nothing.
    Ask();
    if (towerCode)
        Manager::RequestOwnRanking(towerCode);
}
void UITowerRankingList::OnChangeTab() {
    const auto tab = ChosenTab<std::size_t>(tabs);
    // Choosing the tab that is already on show must not empty it and ask again.
    if (!tab || kind_ == kKinds[*tab])
        return;
    kind_ = kKinds[*tab];
    Ask();
}

void UITowerRankingList::Ask() {
    Show(std::vector<Place>());
    // Showing no rows has just switched this label on; it goes off again because the answer is
    // still to come.
    noDataLabel->SetActive(false);
    if (!towerCode_)
        return;
    // Noted before the request goes out, so that OnAnswer can tell the last answer from earlier
    // ones.
    awaited_[kind_].Expect();
    // Friends are asked for by their ids, the other two by a range of places.
    if (kind_ == Kind::Friend)
        Manager::RequestRanking(kind_, towerCode_, Norwend::Models::FriendModel::Get().GetFriendIdList());
    else
        Manager::RequestRanking(kind_, towerCode_, RankingBeginPosition, RankingEndPosition);
}
template <UITowerRankingList::Kind kind>
void UITowerRankingList::OnAnswer() {
    // IsLast stands first, so it is called for each answer, even one for a tab that was left
    // meanwhile.
    if (!awaited_[kind].IsLast() || kind != kind_ || !towerCode_)
        return;
    const auto& towers = *Manager::GetInstance();
    Show(kind == Kind::User    ? towers.AllTowerRankingInventoryList
         : kind == Kind::Guild ? towers.GuildTowerRankingInventoryList
                               : towers.FriendTowerRankingInventoryList);
}
void UITowerRankingList::OnOwnAnswer() {
    // The code is tested too, as the answer may come after the list was turned to a tower without
    // a ranking.
    if (const std::uint32_t rank = Manager::GetInstance()->OwnRank(Kind::User); rank && towerCode_)
        ownRankLabel->text = FormatText(TextOf("DIC_TOWERMENU_RANKING_FORMAT"), rank);
}
void UITowerRankingList::Show(const std::vector<Place>& rows) {
    noDataLabel->SetActive(rows.empty());
    const auto tower = TowerTableHelper::GetTowerData(towerCode_);
    rows_.Show(*places, scoreCell, rows, [=, this](UITowerScoreCell& cell, const Place& place) {
        // A row without an account id is never taken for the player's own, even if his id is 0 as
        // well.
        const bool isOwn = place.AccountId && place.AccountId == UserInfoModel::Get().AccountId;
        cell.Set(place, isOwn ? RankingLabelHighlightColor : RankingLabelDefaultColor, OrEmpty(tower));
    });
}
