/*
 * Asks the server for the ranking of one subject and fills the table with the answer. Show stores
 * the subject, and Ask requests the rows of the open tab together with the player's own place; if
 * the list is hidden, OnShown does the asking later. Each request is noted with Expect before it
 * is sent, and the answer handlers drop what is not the last awaited answer or comes while the
 * list is hidden. isBack_ decides whether the old rows stay until then or are cleared first.
 */
#include "UIDailyBossRankingList.h"

#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "models/friend/FriendModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/ChosenTab.h"

COMPONENT(UIDailyBossRankingList);

using Norwend::Models::UserInfoModel;

using Kind = Norwend::Zoz::DailyBossManager::RankingType;
// Must keep the order of the tabs and one entry for each, since ShowTab and OnChangeTab both use a
// tab's index here.
static constexpr Kind kKinds[] = {Kind::User, Kind::Guild, Kind::Friend};  // of the tabs

// Leaves the subject with key 0, so nothing is requested until Show brings a real one.
void UIDailyBossRankingList::BeginWithPlayers() {
    subject_ = {};
    isBack_ = false;
    kind_ = Kind::User;
    ShowTab();
}
void UIDailyBossRankingList::ShowTab() {
    for (std::size_t i = 0; i < tabs.size(); ++i)
        tabs[i].Set(kKinds[i] == kind_, false);
}
void UIDailyBossRankingList::OnShown() {
    ShowTab();
    const auto bosses = Manager::GetInstance();
    if (!bosses)
        return;
    Follow(bosses->OnCompleteRcvAllUserRankingData, &UIDailyBossRankingList::OnAnswer<Kind::User>);
    Follow(bosses->OnCompleteRcvGuildRankingData, &UIDailyBossRankingList::OnAnswer<Kind::Guild>);
    Follow(bosses->OnCompleteRcvFriendRankingData, &UIDailyBossRankingList::OnAnswer<Kind::Friend>);
    Follow(bosses->OnCompleteRcvOwnDailyRankingData, &UIDailyBossRankingList::OnOwnAnswer);
    // What an earlier showing was waiting for no longer counts. This has to come before Ask, which
    // notes the new requests.
    awaited_ = {};
    awaitedOwn_ = {};
    // Or-ed, so that a true set by Show while the list was hidden is not lost.
    isBack_ |= ShortAbsence::IsOver(&GetObject());
    Ask();
}
void UIDailyBossRankingList::Show(const Subject& subject) {
    // exchange stores the new subject and returns the old one for the comparison. Key 7 after key
    // 7 gives true and keeps the rows; key 8 after key 7, or another range, gives false and clears
    // them.
    isBack_ = std::exchange(subject_, subject) == subject;
    if (IsShown())
        Ask();
}

void UIDailyBossRankingList::OnChangeTab() {
    const auto tab = ChosenTab<std::size_t>(tabs);
    // Stops when the tab is already the current one, so setting the tabs to match kind_ starts no
    // second request.
    if (!tab || kind_ == kKinds[*tab])
        return;
    kind_ = kKinds[*tab];
    // The rows belong to another kind now, so AskForKind has to clear them, even if the subject is
    // the same.
    isBack_ = false;
    AskForKind();
}

// ---- Asking

void UIDailyBossRankingList::Ask() {
    myRankCell->GetObject().SetActive(!IsLegendary());
    myLegendaryRankCell->GetObject().SetActive(IsLegendary());
    if (!isBack_) {
        myRankCell->SetNoneRankData(RankingLabelHighlightColor);
        myLegendaryRankCell->Set(nullptr);
    }
    AskForKind();
    if (!subject_.key)
        return;
    if (IsLegendary()) {  // the players' answer tells his place, too
        // On the players' tab AskForKind has already asked. On the others this extra request is
        // awaited under Kind::User, so that OnAnswer fills in his place and leaves the table
        // alone.
        if (kind_ != Kind::User) {
            awaited_[Kind::User].Expect();
            Manager::RequestOwnLegendaryRanking(subject_.key);
        }
        return;
    }
    awaitedOwn_.Expect();
    Manager::RequestOwnDailyRanking(subject_.key);
    Manager::RequestDailyGuildRanking(subject_.key);
}
void UIDailyBossRankingList::AskForKind() {
    if (!isBack_)
        Clear();
    const auto& [type, key, begin, end] = subject_;
    if (!key)
        return noDataLabel->SetActive(true);
    awaited_[kind_].Expect();
    if (kind_ == Kind::Friend) {
        // The player's own id is added, so that he is ranked among his friends. The ids take the
        // place of begin and end, which are not used here.
        auto ids = Norwend::Models::FriendModel::Get().GetFriendIdList();
        ids.push_back(UserInfoModel::Get().AccountId);
        return IsLegendary() ? Manager::RequestLegendaryRanking(kind_, key, ids)
                             : Manager::RequestDailyRanking(kind_, key, ids);
    }
    if (IsLegendary())
        Manager::RequestLegendaryRanking(kind_, key, begin, end);
    else
        Manager::RequestDailyRanking(kind_, key, begin, end);
}

// ---- Answers

template <UIDailyBossRankingList::Kind kind>
void UIDailyBossRankingList::OnAnswer() {
    const auto& bosses = *Manager::GetInstance();
    // IsLast stands first so that it is called for every answer, even when the list is hidden.
    if (!awaited_[kind].IsLast() || !IsShown())  // those of the window in front
        return;
    // Comes before the test of the tab, because this answer may have been requested from the guild
    // or friend tab just for the player's own place.
    if (const auto& own = bosses.OwnLegendaryBossRankingInventory; kind == Kind::User && IsLegendary())
        myLegendaryRankCell->Set(own ? &*own : nullptr);
    if (kind != kind_)
        return;
    // The players' legendary ranking has rows of teams and the daily one rows of places, so each
    // needs its own overload of Show. Guilds and friends have one row type for both and can use a
    // conditional expression.
    if constexpr (kind == Kind::User) {
        if (IsLegendary())
            Show(bosses.AllLegendaryBossRankingInventoryList);
        else
            Show(bosses.AllDailyBossRankingInventoryList);
    } else if constexpr (kind == Kind::Guild) {
        Show(IsLegendary() ? bosses.GuildLegendaryBossRankingInventoryList : bosses.GuildDailyBossRankingInventoryList);
    } else {
        Show(IsLegendary() ? bosses.FriendLegendaryBossRankingInventoryList
                           : bosses.FriendDailyBossRankingInventoryList);
    }
}
void UIDailyBossRankingList::OnOwnAnswer() {
    const auto own = Manager::GetInstance()->OwnDailyBossRank();
    if (!awaitedOwn_.IsLast() || !IsShown())
        return;
    if (own)
        myRankCell->Set(*own, RankingLabelHighlightColor);
    else
        myRankCell->SetNoneRankData(RankingLabelHighlightColor);
}

void UIDailyBossRankingList::Clear() {
    // Showing an empty list turns the "no data" label on, so it is switched off afterwards: while
    // an answer is awaited, it is not yet known that there is none.
    Show(std::vector<Place>());
    noDataLabel->SetActive(false);
}
void UIDailyBossRankingList::Show(const std::vector<Place>& rows) {
    placesPart->SetActive(true);
    teamsPart->SetActive(false);
    noDataLabel->SetActive(rows.empty());
    places_.Show(
        *places, scoreCell, rows,
        [this](UIDailyBossScoreCell& cell, const Place& place) {
            // An AccountId of 0 is never taken for the player's own, even if his own id were 0 as
            // well.
            const bool isOwn = place.AccountId && place.AccountId == UserInfoModel::Get().AccountId;
            cell.Set(place, isOwn ? RankingLabelHighlightColor : RankingLabelDefaultColor);
        },
        !isBack_);
}
void UIDailyBossRankingList::Show(const std::vector<Team>& rows) {
    placesPart->SetActive(false);
    teamsPart->SetActive(true);
    noDataLabel->SetActive(rows.empty());
    // The cell takes a pointer because the same type also shows the player's own place, where
    // nullptr stands for none.
    teams_.Show(
        *teams, teamCell, rows, [](UILegendaryBossAllPlayerScoreCell& cell, const Team& team) { cell.Set(&team); },
        !isBack_);
}
