/*
 * Sends the requests of the colosseum menus and keeps what the server answers: stamina by kind,
 * rankings and the player's decks. The constructor ties answers to handlers, which store the data
 * and then raise an event for the menus. Season info is passed on to ColosseumModel, while opening
 * hours are worked out here from tables and the clock. Deck changes are kept at once without
 * waiting, and a refusal makes the model fetch the server's decks again.
 */
#include "ColosseumMenuModel.h"

#include <set>

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettings.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/TheField.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/colosseum_team_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_result_state.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::TextOf;

ColosseumMenuModel::ColosseumMenuModel() {
    On(&DispatcherClient::A2C_response_colosseum_stamina, &ColosseumMenuModel::RcvColosseumStamina);
    On(&DispatcherClient::A2C_response_new_colosseum_open_season_info, &ColosseumMenuModel::RcvOpenSeasonInfo);
    On(&DispatcherClient::A2C_response_new_colosseum_reward_season_info, &ColosseumMenuModel::RcvGetRewardSeasonInfo);
    On(&DispatcherClient::A2C_response_new_colosseum_get_season_ranking, &ColosseumMenuModel::RcvGetSeasonRanking);
    On(&DispatcherClient::A2C_response_colosseum_recovery_stamina, &ColosseumMenuModel::OnRecovery);
    On(&DispatcherClient::A2C_update_colosseum_team, &ColosseumMenuModel::RcvColosseumTeamInfo);
    // Changed decks and changed names share a handler, because a refusal of either is undone in
    // the same way.
    On(&DispatcherClient::A2C_response_change_colosseum_team, &ColosseumMenuModel::OnDecksAnswered);
    On(&DispatcherClient::A2C_response_colosseum_change_team_name, &ColosseumMenuModel::OnDecksAnswered);
    OnRefusal(&DispatcherClient::A2C_response_new_colosseum_get_reward);
}

// ---- Stamina

ColosseumMenuModel::Stamina ColosseumMenuModel::GetStamina(Kind kind) const {
    // Kinds without a menu use the colosseum's stamina: guild, for one, reads the entry of
    // colosseum.
    const bool hasOwn = ColosseumKind::Of(kind).Has(ColosseumKind::Menu);
    const auto found = staminas_.find(hasOwn ? kind : enum_colosseum_type::colosseum);
    // Gives 0 as well while nothing has come yet; IsStaminaKnown tells the two apart.
    return found == staminas_.end() ? Stamina() : found->second;
}
// Some rest overnight, and some until the next time that they are open.
std::optional<double> ColosseumMenuModel::RecoveryOf(Kind kind) const {
    const Stamina stamina = GetStamina(kind);
    const DateTime now = GameTime::DateTimeNowUtc(), local = GameTime::DateTimeNow();
    // With full stamina there is nothing to wait for, and the tutorial never has a recovery time.
    if (stamina.stamina >= ColosseumKind::Of(kind).MaxStamina() || kind == enum_colosseum_type::tutorial)
        return {};
    if (kind == enum_colosseum_type::colosseum || kind == enum_colosseum_type::duel_event ||
        kind == enum_colosseum_type::duel_event2)
        return local.Date().AddDays(1).SecondsSince(local);
    if (kind != enum_colosseum_type::duel && kind != enum_colosseum_type::duel_champion)
        return DateTime::FromUnix(static_cast<std::int64_t>(stamina.recoveryAt))
            .AddSeconds(Zoz::GameSettings::Get<double>("COLOSSEUM_STAMINA_RECOVERY_TIME", 0, "0"))
            .SecondsSince(now);
    // For duel and duel_champion, stamina comes back at the next opening. While they are open, the
    // present hours don't count, so the search starts again one second after they close.
    const Hours hours = HoursOf(kind, now);
    const DateTime after = hours.isOpen ? hours.change.AddSeconds(1) : now;
    const Hours next = hours.isOpen ? HoursOf(kind, after) : hours;
    // HoursOf gives back the very time it was asked about when it finds no opening. A real opening
    // found from a closed time lies later, so equality means that there is none.
    if (!next.isOpen && next.change == after)
        return {};  // it never opens again
    // If it is open again at `after`, one opening follows on the other and the wait ends there.
    return (next.isOpen ? after : next.change).SecondsSince(now);
}
void ColosseumMenuModel::RequestColosseumStamina() {
    Send([](SenderClient& sender) { sender.C2A_request_colosseum_stamina(0); });
}
std::uint32_t ColosseumMenuModel::RecoveryPrice(Kind kind) {
    return Zoz::GameSettings::Get<std::uint32_t>(kind == enum_colosseum_type::duel
                                                     ? "DIRECTBUY_SHOPCODE_DUEL_STAMINA_RECOVERY"
                                                     : "DIRECTBUY_SHOPCODE_COLLOSEUM_STAMINA_RECOVERY",
                                                 1, "0");
}
void ColosseumMenuModel::RequestRecoveryColosseumStamina(Kind kind) {
    AskOnce([=](SenderClient& sender) { sender.C2A_request_colosseum_recovery_stamina(kind); });
}
void ColosseumMenuModel::OnRecovery(std::uint32_t result) {
    // Comes before the result is looked at, so that it is done for refusals too.
    Answered();
    if (!TellRefusal(result, {{enum_result_state::error_less_item, "DIC_COLOSSEUMMENU_STONE_NOT_ENOUGH"}}))
        RequestColosseumStamina();
}
void ColosseumMenuModel::RcvColosseumStamina(const std::vector<colosseum_stamina_information_struct>& all) {
    // Kinds that the answer doesn't name keep what they had.
    for (const auto& record : all)
        staminas_[record.type] = {record.stamina, record.recovery_at};
    // Set before the event, so that listeners already find it true.
    IsStaminaKnown = true;
    OnRcvStaminaData.Raise();
}

// ---- Seasons

Ptr<const NorwendData::NewDuelSeasonData> ColosseumMenuModel::SeasonOf(Kind kind) {
    using Seasons = Zoz::NewDuelSeasonTableHelper;
    // One `now` for both lookups, so that a season ending in between can't slip through.
    const DateTime now = GameTime::DateTimeNowUtc();
    const auto season = Seasons::GetNowSeason(now, kind);
    return season ? season : Seasons::GetBeforeSeason(now, kind);
}
std::uint32_t ColosseumMenuModel::ScoreToReach(Kind kind) {
    const auto& player = ColosseumModel::Get();
    const std::uint32_t least = Zoz::OrEmpty(SeasonOf(kind)).entryUnderScore;
    // The better of the present score and the high score counts. With 1000 needed, 400 now and a
    // high score of 1200 gives 0; a high score of 900 gives 1000.
    return std::max(player.GetScore(kind), player.GetAllHighScore(kind)) < least ? least : 0;
}

// Whether `time` lies in an hour of its day: until when, or when the next one of that day begins.
static bool IsWithinHours(ColosseumMenuModel::Kind kind, DateTime time, DateTime& until, DateTime& next) {
    using Days = Zoz::DuelOpenHourDayTableHelper;
    const auto type = static_cast<std::int32_t>(kind);
    // A day with an entry of its own follows that entry alone; the default hours serve for other
    // days.
    return Days::GetTodayData(time, type) ? Days::GetOpenTime(time, until, next, type)
                                          : Zoz::DuelOpenHourDefaultTableHelper::GetOpenTime(time, until, next, type);
}
static DateTime NextDay(DateTime time) {  // in Japan
    // The day is cut by the tables' clock, so the date is taken after converting to it and the
    // result is converted back.
    return UnixTime::ConvertJapanTime(Zoz::ToTableTime(time).Date().AddDays(1));
}
// It opens at the first hour that lies in a season, and closes with the season at the latest.
ColosseumMenuModel::Hours ColosseumMenuModel::HoursOf(Kind kind, DateTime now) {
    using Seasons = Zoz::NewDuelSeasonTableHelper;
    // Bounds the search. When the steps are used up, the answer is the same as for a kind that
    // never opens.
    constexpr int kMostSteps = 32;  // two a day, and seasons may be shorter than a week
    // `time` moves forward through seasons and hours, while `now` stays for the comparison at the
    // end.
    DateTime time = now;
    for (int step = 0; step < kMostSteps; ++step) {
        auto season = Seasons::GetNowSeason(time, kind);
        if (!season) {
            season = Seasons::GetNextSeason(time, kind);
            if (!season)
                break;
            // Between seasons nothing can open, so the search jumps to the start of the next one.
            time = Seasons::StartOf(*season);
        }
        DateTime until, next;
        if (IsWithinHours(kind, time, until, next)) {
            // If the hours outlast the season and no other is running at their end, they are cut:
            // hours from 12 to 22 in a season that ends at 15 close at 15.
            if (!Seasons::GetNowSeason(until, kind))
                until = Seasons::EndOf(*season);
            // An unmoved `time` means that it is open right now. Otherwise `time` is the moment of
            // the next opening, and `until` isn't needed.
            return time == now ? Hours{true, until} : Hours{false, time};
        }
        // A `next` equal to `time` means no more hours on that day, so the search goes on from the
        // following midnight.
        time = next == time ? NextDay(time) : next;
    }
    return {false, now};
}
bool ColosseumMenuModel::IsOpen(Kind kind) {
    const DateTime now = GameTime::DateTimeNowUtc();
    // These two have no hours: a running season is enough.
    const bool isAlways = kind == enum_colosseum_type::colosseum || kind == enum_colosseum_type::colosseum_event;
    return isAlways ? static_cast<bool>(Zoz::NewDuelSeasonTableHelper::GetNowSeason(now, kind))
                    : HoursOf(kind, now).isOpen;
}
void ColosseumMenuModel::RequestOpenSeasonInfo() {
    Send([](SenderClient& sender) { sender.C2A_request_new_colosseum_open_season_info(0); });
}
void ColosseumMenuModel::RequestRewardSeasonInfo() {
    ColosseumModel::Get().RefreshSeason();
    // Forgets the last request, so that a reward named in the new answer can be asked for again.
    rewardedSeason_ = 0;
    Send([](SenderClient& sender) { sender.C2A_request_new_colosseum_reward_season_info(0); });
}
// The hub asks which seasons have one, then the menu does: both answers may name the same.
void ColosseumMenuModel::RequestGetReward(std::uint32_t seasonId) {
    // Remembers just the last id: 7, 7 sends once, while 7, 8, 7 sends three times. Id 0 right
    // after a reset sends nothing.
    if (std::exchange(rewardedSeason_, seasonId) != seasonId)
        Send([=](SenderClient& sender) { sender.C2A_request_new_colosseum_get_reward(seasonId); });
}
void ColosseumMenuModel::RcvOpenSeasonInfo(const Seasons& seasons) {
    // The seasons are stored before the event, so listeners can read them from ColosseumModel.
    for (const Season& season : seasons)
        ColosseumModel::Get().SetRankInfo(season);
    OnRcvOpenSeasons.Raise();
}
void ColosseumMenuModel::RcvGetRewardSeasonInfo(const Seasons& seasons) {
    OnRcvRewardSeasons.Raise(seasons);
}

// ---- Rankings

// The first row of each.
template <class T, class F>
static ColosseumMenuModel::Ranking RankingOf(const std::vector<T>& records, F makeRow) {
    ColosseumMenuModel::Ranking ranking;
    std::set<std::uint32_t> known;
    // insert tells whether the id is new; a repeated one is dropped, and the order of the records
    // stays as it was sent.
    for (const T& record : records)
        if (const auto row = makeRow(record); known.insert(row.accountId).second)
            ranking.push_back(row);
    return ranking;
}

void ColosseumMenuModel::RequestSeasonRanking(std::uint32_t seasonId) {
    // Emptied and announced before the request goes out, so that the menu doesn't show the former
    // season's rows while it waits.
    AllRankingInventoryList = FriendRankingInventoryList = GuildRankingInventoryList = {};  // of another season
    RankingMyData = RankingMyScore = {};
    OnCompleteRcvRankingData.Raise();
    Send([=](SenderClient& sender) { sender.C2A_request_new_colosseum_get_season_ranking(seasonId); });
}
void ColosseumMenuModel::RcvGetSeasonRanking(std::uint32_t, const std::vector<Player>& players, const Player& self,
                                             const std::vector<Player>& friends, const Guild&,
                                             const std::vector<Guild>& guilds) {
    using Row = ColosseumRankingInventory;
    const auto ofPlayer = [](const Player& player) {
        return Row{player.account_id, player.rank, player.name, player.score, player.guild_name};
    };
    AllRankingInventoryList = RankingOf(players, ofPlayer);
    FriendRankingInventoryList = RankingOf(friends, ofPlayer);
    GuildRankingInventoryList = RankingOf(guilds, [](const Guild& guild) {
        // The guild's id stands in accountId, by which RankingOf finds repeated rows.
        return Row{guild.guild_id, guild.rank, guild.guild_name, guild.score, guild.guild_name};
    });
    RankingMyData = self.rank;
    RankingMyScore = self.score;
    OnCompleteRcvRankingData.Raise();
}
std::string ColosseumMenuModel::GetRankingString() const {
    // Asks whether a rank has come at all. A rank of 0 has come too, and is told apart below.
    if (!RankingMyData)
        return TextOf("DIC_COLOSSEUMMENU_NO_RANKIG_DATA");
    return *RankingMyData ? FormatText(TextOf("DIC_COLOSSEUMMENU_RANKING_FORMAT"), *RankingMyData)
                          : TextOf("DIC_COLOSSEUMMENU_RANK_OUT");
}

// ---- Decks

void ColosseumMenuModel::RequestTeamInfo() {
    Send([](SenderClient& sender) { sender.C2A_request_colosseum_team_information(0); });
}
void ColosseumMenuModel::UpdateTeamInfo(const ColosseumFormation& formation) {
    // While the team is fixed, nothing is sent and nothing is kept, so both sides stay the same.
    if (TheField::IsColosseumTeamFixed())
        return;
    ColosseumFormation::Records teams;
    for (const auto& team : formation.FormationTeams)
        teams.push_back(team.GetColosseumTeamStruct());
    // The records leave out characters that are no longer owned, while the formation kept below
    // still has their serials.
    Send([&](SenderClient& sender) { sender.C2A_request_change_colosseum_team(formation.ActiveTeamId, teams); });
    // Replaces the whole object, so pointers that ActiveDeck gave before belong to the former one.
    ColosseumFormationInfo = Shared<ColosseumFormation>::Make(formation);
}
Ptr<ColosseumFormationTeam> ColosseumMenuModel::ActiveDeck() {
    const auto& decks = Get().ColosseumFormationInfo;
    return decks ? decks->GetActiveTeam() : nullptr;
}
void ColosseumMenuModel::Activate(std::uint32_t teamId) {
    if (!ColosseumFormationInfo)
        return;
    // Works on a copy, because UpdateTeamInfo may turn the change down and the kept decks must
    // then stay as they are.
    ColosseumFormation formation = *ColosseumFormationInfo;
    formation.UpdateActiveTeamId(teamId);
    UpdateTeamInfo(formation);
}
void ColosseumMenuModel::ActivateForOneFight(std::uint32_t teamId) {
    // Keeps the first choice alone: with team 2 active and two such fights in a row with team 6, 2
    // is remembered, not 6.
    if (!chosenTeamId_ && ColosseumFormationInfo)
        chosenTeamId_ = ColosseumFormationInfo->ActiveTeamId;
    Activate(teamId);
}
void ColosseumMenuModel::ActivateChosenTeam() {
    // Cleared as it is read, so a second call does nothing. 0 means that there is no team to go
    // back to.
    if (const std::uint32_t chosen = std::exchange(chosenTeamId_, 0))
        Activate(chosen);
}
void ColosseumMenuModel::SendTeamName(std::uint32_t teamId, const std::string& teamName) {
    Send([&](SenderClient& sender) { sender.C2A_request_colosseum_change_team_name(teamId, teamName); });
}
// What was refused is taken back by what the server has.
void ColosseumMenuModel::OnDecksAnswered(std::uint32_t result) {
    // On success the decks kept by UpdateTeamInfo stand, and nothing is fetched.
    if (TellRefusal(result))
        RequestTeamInfo();
}
void ColosseumMenuModel::RcvColosseumTeamInfo(std::uint32_t maxMember, std::uint32_t activeTeamId,
                                              const ColosseumFormation::Records& teams) {
    // With a remembered choice such a fight is still going on, and its team stays active until
    // ActivateChosenTeam.
    if (activeTeamId == ColosseumFormation::kTeamForOneFight && !chosenTeamId_)
        activeTeamId = 1;  // such a fight was broken off
    // Ids count from 1 and GetActiveTeam subtracts 1, so an active id of 0 is raised to 1.
    ColosseumFormationInfo = Shared<ColosseumFormation>::Make(maxMember, std::max(activeTeamId, 1u), teams);
    OnCompleteRcvTeamInfo.Raise(*ColosseumFormationInfo);
}

}  // namespace Norwend::Models
