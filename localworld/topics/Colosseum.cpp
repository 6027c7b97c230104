#include <algorithm>
#include <functional>
#include <span>

#include "engine/Contains.h"
#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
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
                               .rank = 3,
                               .last_win_reward_count = std::min(own.won, season->winRewardLimit)});
        }
        player.sender.A2C_response_new_colosseum_open_season_info(seasons);
    }
    static constexpr std::span<const Resident> kPeople[] = {kResidents, kGuildPeople};
    static std::uint32_t PlaceOf(std::uint32_t score) {
        std::uint32_t place = 1;
        for (const auto& people : kPeople)
            place += static_cast<std::uint32_t>(
                std::ranges::count_if(people, [=](const Resident& one) { return DuelScoreOf(one) > score; }));
        return place;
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
                             .rank = PlaceOf(own.score)});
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
        const std::uint32_t place = PlaceOf(own.score);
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
    void OnRanking(Player& player, std::uint32_t season) {
        using Row = new_colosseum_ranking_user_data_struct;
        std::vector<Row> users, friends;
        const auto add = [&](std::uint32_t account, std::uint32_t score) {
            const Guild* guild = players.guilds.Of(account);
            users.push_back({account, 0, 0, players.NameOf(account), score, guild ? guild->head.guild_name : ""});
        };
        for (const auto& people : kPeople)
            for (const Resident& resident : people)
                add(resident.id, DuelScoreOf(resident));
        for (Player* other : players.Connected())  // who hasn't fought yet has no place
            if (const auto& own = other->colosseum.standings[season]; own.score || own.won || own.lost)
                add(other->id, own.score);
        std::ranges::stable_sort(users, std::greater(), &Row::score);
        Row self{.account_id = player.id};
        for (std::uint32_t place = 0; Row & row : users) {
            row.rank = row.old_rank = ++place;
            if (row.account_id == player.id)
                self = row;
            if (row.account_id == player.id || player.company.IsFriend(row.account_id))
                friends.push_back(row);
        }
        player.sender.A2C_response_new_colosseum_get_season_ranking(
            season, users, self, friends, {}, {{1, 1, 1, "Lantern Keepers", 5800}, {2, 2, 2, "Gulls", 5100}});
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
