#include <algorithm>
#include <utility>

#include "engine/Contains.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NewDuelOrderRewardData.h"
#include "masterdata/NewDuelRankRewardData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "protocol/colosseum_history_information_struct.h"
#include "protocol/colosseum_stamina_information_struct.h"
#include "protocol/debug_search_replay_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/new_colosseum_ranking_guild_data_struct.h"
#include "protocol/new_colosseum_ranking_user_data_struct.h"
#include "protocol/new_colosseum_season_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What the menus of the colosseum ask: decks, stamina, seasons and their rankings.
class Colosseum : public Topic {
public:
    explicit Colosseum(Players& players) : Topic(players, "colosseum") {
        On(&DispatcherServer::C2A_request_colosseum_team_information, &Colosseum::OnDecks);
        On(&DispatcherServer::C2A_request_change_colosseum_team, &Colosseum::OnChangeDecks);
        On(&DispatcherServer::C2A_request_colosseum_change_team_name, &Colosseum::OnName);
        On(&DispatcherServer::C2A_request_colosseum_stamina, &Colosseum::OnStamina);
        On(&DispatcherServer::C2A_request_colosseum_recovery_stamina, &Colosseum::OnRecovery);
        On(&DispatcherServer::C2A_request_new_colosseum_open_season_info, &Colosseum::OnSeasons);
        On(&DispatcherServer::C2A_request_new_colosseum_reward_season_info, &Colosseum::OnRewardSeasons);
        On(&DispatcherServer::C2A_request_new_colosseum_get_season_ranking, &Colosseum::OnRanking);
        On(&DispatcherServer::C2A_request_colosseum_history_data, &Colosseum::OnHistory);
        On(&DispatcherServer::C2A_request_debug_search_colosseum_histories, &Colosseum::OnSearch);
        On(&DispatcherServer::C2A_request_colosseum_history_favorite, &Colosseum::OnFavourite);
        On(&DispatcherServer::C2A_request_colosseum_history_guild_share, &Colosseum::OnGuildShare);
        On(&DispatcherServer::C2A_request_colosseum_share_update, &Colosseum::OnShare);
        On(&DispatcherServer::C2A_request_new_colosseum_get_reward, &Colosseum::OnReward);
        LineForConnected("season", "the season of duels has ended, and gives its reward", &Colosseum::EndSeason);
        LineForConnected("score POINTS", "everybody has this score in all seasons", &Colosseum::SetScore);
        LineForConnected("tire", "nobody has stamina left for the colosseum", &Colosseum::Tire);
    }

private:
    static CardDecks& Of(Player& player) {
        player.colosseum.Prepare(player.belongings);
        return player.colosseum;
    }

    void OnDecks(Player& player) {
        const CardDecks& state = Of(player);
        player.sender.A2C_update_colosseum_team(CardDecks::kMembers, state.active, state.decks);
    }
    void OnChangeDecks(Player& player, std::uint32_t active, const std::vector<colosseum_team_struct>& decks) {
        CardDecks& state = Of(player);
        state.active = active;
        state.decks = decks;
        player.sender.A2C_response_change_colosseum_team(0);
        OnDecks(player);
    }
    void OnName(Player& player, std::uint32_t id, const std::string& name) {
        for (auto& deck : Of(player).decks)
            if (deck.team_id == id)
                deck.team_name = name;
        player.sender.A2C_response_colosseum_change_team_name(0);
        OnDecks(player);
    }

    void OnStamina(Player& player) {
        std::vector<colosseum_stamina_information_struct> all;
        using Kind = enum_colosseum_type;
        for (const std::uint32_t kind : {Kind::colosseum, Kind::duel, Kind::colosseum_event, Kind::duel_event,
                                         Kind::duel_champion, Kind::duel_event2})
            all.push_back({player.id, player.CardStaminaOf(kind), kind, 0});
        player.sender.A2C_response_colosseum_stamina(all);
    }
    void OnRecovery(Player& player, std::uint32_t kind) {
        constexpr std::uint32_t kPrice = 5;
        const auto stone = Norwend::Zoz::DataUtility::TokenToCode(enum_item_code_token::stone);
        if (!player.belongings.Take(stone, kPrice))
            return player.sender.A2C_response_colosseum_recovery_stamina(enum_result_state::error_less_item);
        player.CardStaminaOf(kind) = CardDecks::kStamina;
        player.sender.A2C_response_colosseum_recovery_stamina(0);
    }
    void Tire(Player& player) {
        for (std::uint32_t kind = 0; kind <= enum_colosseum_type::ordermatch_limitation; ++kind)
            player.CardStaminaOf(kind) = 0;
    }

    void SetScore(Player& player, std::uint32_t score) {
        for (const auto& [id, season] : WorldTables().PartialData->NewDuelSeasonTable) {
            auto& own = Of(player).standings[id];
            own.score = score;
            own.highest = std::max(own.highest, score);
        }
    }

    void OnSeasons(Player& player) {
        std::vector<new_colosseum_season_struct> seasons;
        for (const auto& [id, season] : WorldTables().PartialData->NewDuelSeasonTable) {
            const CardDecks::Standing& own = Of(player).standings[id];
            seasons.push_back({.season_id = id,
                               .score = own.score,
                               .season_score = static_cast<std::int32_t>(own.score),
                               .highest_score = static_cast<std::int32_t>(own.highest),
                               .matchingrate = own.score,
                               .highest_matchingrate = own.highest,
                               .win = own.won,
                               .lose = own.lost,
                               .rank = PlaceOf(own.score, id),
                               .last_win_reward_count = std::min(own.won, season->winRewardLimit)});
        }
        player.sender.A2C_response_new_colosseum_open_season_info(seasons);
    }
    Ranking ResidentsIn(std::uint32_t season) {
        return PlacesOfResidents(players, [=](const Resident& one) { return DuelScoreOf(one, season); });
    }
    std::uint32_t PlaceOf(std::uint32_t score, std::uint32_t season) {
        const Ranking people = ResidentsIn(season);
        return 1 + static_cast<std::uint32_t>(
                       std::ranges::count_if(people, [=](const Place& one) { return one.points >= score; }));
    }
    void OnRewardSeasons(Player& player) {
        std::vector<new_colosseum_season_struct> ended;
        for (const auto& [id, own] : player.endedDuels) {
            const auto row = WorldTables().PartialData->NewDuelSeasonTable.Find(id);
            if (!row || !row->rankRewardCode)
                continue;
            ended.push_back({.season_id = id,
                             .score = own.score,
                             .season_score = static_cast<std::int32_t>(own.score),
                             .highest_score = static_cast<std::int32_t>(own.highest),
                             .win = own.won,
                             .lose = own.lost,
                             .rank = PlaceOf(own.score, id)});
        }
        player.sender.A2C_response_new_colosseum_reward_season_info(ended);
    }
    // For the highest class that he has reached, and for his place at the end.
    void OnReward(Player& player, std::uint32_t season) {
        const auto ended = std::ranges::find(player.endedDuels, season, [](const auto& entry) { return entry.first; });
        const auto& tables = *WorldTables().PartialData;
        const auto row = tables.NewDuelSeasonTable.Find(season);
        if (ended == player.endedDuels.end() || !row)
            return player.sender.A2C_response_new_colosseum_get_reward(enum_result_state::error_invalid, season);
        const CardDecks::Standing own = ended->second;
        player.endedDuels.erase(ended);
        player.belongings.flags[OwnFlags::kSeasonRewards][RewardTypeOf(season)] =
            static_cast<std::int64_t>(EndOfSeason());
        const std::uint32_t place = PlaceOf(own.score, season);
        StackItems rewards;
        for (const auto& [id, rank] : WorldTables2().ColosseumRankTable.Find(row->rankGroupid))
            for (const auto& reward : tables.NewDuelRankRewardTable)
                if (rank->requiredPoint <= own.highest && own.highest < rank->nextPoint && reward.rank == id &&
                    reward.rewardCode == row->rankRewardCode) {
                    AddTo(rewards, Norwend::Zoz::DataUtility::TokenToCode(enum_item_code_token::stone),
                          reward.stoneCount);
                    for (const auto& item : reward.rewardItems)
                        AddTo(rewards, item.itemCode, item.count);
                }
        for (const auto& reward : tables.NewDuelOrderRewardTable)
            if (reward.rewardCode == row->orderRewardCode && reward.rankUpper <= place && place <= reward.rankLower)
                for (const auto& item : reward.rewardItems)
                    AddTo(rewards, item.itemCode, item.count);
        SendPresents(player, rewards, "For last season's duels: " + row->eventNameText.Str());
        player.sender.A2C_response_new_colosseum_get_reward(0, season);
    }
    void EndSeason(Player& player) { player.endedDuels.push_back({2, {1240, 1310, 12, 5}}); }
    // Whoever is about to learn how duels are fought sees the ranking into which his first one brings him.
    void OnRanking(Player& player, std::uint32_t asked) {
        const auto row = WorldTables().PartialData->NewDuelSeasonTable.Find(asked);
        const bool isLesson = row && row->colosseumType == enum_colosseum_type::tutorial;
        const std::uint32_t season = isLesson ? RunningSeason(enum_colosseum_type::duel) : asked;
        Ranking places = ResidentsIn(season);
        for (Player* other : players.Connected())  // who hasn't fought yet has no place
            if (const auto& own = other->colosseum.standings[season]; own.score || own.won || own.lost)
                places.push_back(PlaceFor(players, other->id, own.score));
        places = Ranked(std::move(places));
        std::vector<new_colosseum_ranking_user_data_struct> users, friends;
        new_colosseum_ranking_user_data_struct self{.account_id = player.id};
        for (const Place& one : places) {
            const auto points = static_cast<std::uint32_t>(one.points);
            users.push_back({one.id, one.rank, one.rank, one.name, points, one.guild.guild_name});
            if (one.id == player.id)
                self = users.back();
            if (one.id == player.id || player.company.IsFriend(one.id))
                friends.push_back(users.back());
        }
        std::vector<new_colosseum_ranking_guild_data_struct> guilds;
        for (const Place& one : GuildsOf(places))
            guilds.push_back(
                {one.id, one.rank, one.rank, one.guild.guild_name, static_cast<std::uint32_t>(one.points)});
        player.sender.A2C_response_new_colosseum_get_season_ranking(asked, users, self, friends, {}, guilds);
    }

    // ---- Matches that were fought

    // Duels in rooms are listed among the others.
    static std::uint32_t ListOf(std::uint32_t type) {
        using Kind = enum_colosseum_type;
        return type == Kind::ordermatch ? Kind::duel : type == Kind::ordermatch_limitation ? Kind::duel_event2 : type;
    }
    void OnHistory(Player& player, std::uint32_t account, std::uint32_t rank, std::uint32_t kind) {
        std::vector<colosseum_history_struct> found;
        for (const Player* other : players.Connected())
            for (const auto& match : other->colosseum.history) {
                const bool isWanted = account ? other->id == account
                                              : (match.team1share || match.team2share) && match.replay_rank == rank;
                const bool isListed =
                    std::any_of(found.begin(), found.end(), [&](const auto& known) { return known.id == match.id; });
                if (isWanted && !isListed && (!kind || ListOf(match.type) == kind))
                    found.push_back(match);
            }
        player.sender.A2C_response_colosseum_history_data(0, {player.colosseum.favourites, found});
    }
    // For developers: of anybody, up to that moment.
    void OnSearch(Player& player, const debug_search_replay_struct& wanted) {
        std::map<std::uint32_t, colosseum_history_struct> found;
        const auto fought = [](const auto& match, std::uint32_t account) {
            return !account || match.team1result.account_id == account || match.team2result.account_id == account;
        };
        for (const Player* other : players.Connected())
            for (const auto& match : other->colosseum.history)
                if (fought(match, wanted.accountid1) && fought(match, wanted.accountid2) &&
                    (!wanted.search_type || match.type == wanted.search_type) &&
                    match.starttime <= wanted.search_time_servertime &&
                    (!wanted.share_only || match.team1share || match.team2share))
                    found[match.id] = match;
        std::vector<colosseum_history_struct> matches;
        for (const auto& [id, match] : found)
            matches.push_back(match);
        player.sender.A2C_response_debug_search_colosseum_histories(0, matches);
    }
    void OnFavourite(Player& player, std::uint32_t id) {
        auto& liked = player.colosseum.favourites;
        if (!Contains(liked, id)) {
            liked.push_back(id);
            for (auto* match : FindMatch(id))
                ++match->favorite;
        }
        player.sender.A2C_response_colosseum_history_favorite(0, id);
    }
    void OnGuildShare(Player& player, std::uint32_t id, const std::string& comment) {
        Guild* guild = players.guilds.Of(player.id);
        const auto match = FindMatch(id);
        if (guild && !match.empty()) {
            guild->Write(enum_guild_log_type::replay_share, player.id, {Guilds::TextOf(*match.front(), comment)});
            players.guilds.TellHistory(*guild);
        }
        player.sender.A2C_response_colosseum_history_guild_share(!guild ? enum_result_state::error_guild_not_found
                                                                 : match.empty() ? enum_result_state::error_invalid
                                                                                 : 0,
                                                                 id);
    }
    // Both who fought it have it.
    std::vector<colosseum_history_struct*> FindMatch(std::uint32_t id) {
        std::vector<colosseum_history_struct*> found;
        for (Player* other : players.Connected())
            for (auto& match : other->colosseum.history)
                if (match.id == id)
                    found.push_back(&match);
        return found;
    }
    void OnShare(Player& player, std::uint32_t id) {
        bool isOwn = false;
        for (auto* match : FindMatch(id)) {
            const bool isFirst = match->team1result.account_id == player.id;
            if (!isFirst && match->team2result.account_id != player.id)
                continue;
            (isFirst ? match->team1share : match->team2share) = 1;
            isOwn = true;
        }
        player.sender.A2C_response_colosseum_share_update(isOwn ? 0 : enum_result_state::error_invalid);
    }
};
TOPIC(Colosseum);

}  // namespace LocalWorld
