#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "localworld/ExplorerRanks.h"
#include "localworld/Levels.h"
#include "localworld/NameSearch.h"
#include "localworld/OtherRows.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rankings.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TitleTableData.h"
#include "protocol/contents_reward_status.h"
#include "protocol/contents_reward_status_struct.h"
#include "protocol/contents_reward_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/search_player_struct.h"
#include "protocol/target_field_player_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What everybody may know of a player, his name and title, and what seasons have left for him.
class Profiles : public Topic {
public:
    explicit Profiles(Players& players) : Topic(players, "profile") {
        On(&DispatcherServer::C2A_request_field_player_information, &Profiles::OnPlayer);
        On(&DispatcherServer::C2A_request_search_player_account_name, &Profiles::OnSearchName);
        On(&DispatcherServer::C2A_request_search_player_display_id, &Profiles::OnSearchId);
        On(&DispatcherServer::C2A_request_name_update, &Profiles::OnName);
        On(&DispatcherServer::C2A_request_title_equip, &Profiles::OnTitle);
        On(&DispatcherServer::C2A_request_contents_reward_list, &Profiles::OnRewards);
        On(&DispatcherServer::C2A_request_get_contents_reward, &Profiles::OnClaim);
        players.OnLogin.Add(this, &Profiles::OnLogin);
        LineForConnected("season", "rankings of a tower and a boss have ended, with a good place for everybody",
                         &Profiles::EndRankings);
    }

private:
    void OnPlayer(Player& player, std::uint32_t id) {
        const Resident* resident = FindResident(id);
        if (!resident && id != player.id && !players.accounts.Has(id))
            return player.sender.A2C_response_field_player_information(enum_result_state::error_player_not_found, {});
        player.sender.A2C_response_field_player_information(0, resident ? Describe(*resident) : Describe(player, id));
    }

    target_field_player_information_struct Describe(Player& asking, std::uint32_t id) {
        const Player& player = id == asking.id ? asking : players.Find(id);
        auto target = Outline(id, player, player.belongings.inventory.character.characters);
        target.player_info.account_name = player.ShownName();
        target.player_info.account_level = target.player_info.leader_character.level;
        target.player_info.explorer_rank = ExplorerRankOf(player);
        target.player_info.equip_title = player.title;
        target.player_info.stateflag = player.report.state;
        CardDecks cards = player.colosseum;
        cards.Prepare(player.belongings);
        target.teams = cards.decks;
        target.active_team_id = cards.active;
        if (player.report.power.total)
            target.battlepower = player.report.power;
        target.last_login = LastLoginOf(players, id);
        target.colosseumrank_info = player.colosseum.Ranks();
        return target;
    }
    // Each is a bit longer away than the one before.
    target_field_player_information_struct Describe(const Resident& resident) {
        const std::size_t number = resident.id - kResidents[0].id;
        const auto people = PeopleOf(resident);
        auto target = Outline(resident.id, players.Find(0), people);
        target.teams = DecksOf(people);
        target.active_team_id = 1;
        target.player_info.account_name = resident.name;
        target.player_info.account_level = resident.level;
        const std::uint32_t wagon = 1 + resident.level / 3;
        target.player_info.norwend_experience =
            NorwendData::OrEmpty(WorldTables().NorwendLevelTable.Find(wagon)).totalExp;
        target.battlepower = {.total = PowerOf(resident, kPeopleOfResident),
                              .player = PowerOf(resident, kTeamOfResident)};
        target.player_info.explorer_rank = ExplorerRankOf(players, resident.id);
        target.player_info.equip_title = hasOtherRows ? 0 : 6'000'000'001 + number;
        target.last_login = LastLoginOf(players, resident.id);
        const auto standingIn = [&](std::uint32_t season) {
            const std::uint32_t score = DuelScoreOf(resident, season), won = score / 20;
            return colosseum_player_rank_information_struct{score, won, won / 2, 0, DuelClassAt(score)};
        };
        constexpr std::uint32_t kColosseum = 1, kDuels = 2;
        target.colosseumrank_info = {standingIn(kColosseum), standingIn(kDuels)};
        return target;
    }
    // Some of what the world knows, all at his own level.
    std::vector<characterinformation_struct> PeopleOf(const Resident& resident) {
        auto people = players.Find(0).belongings.inventory.character.characters;
        std::rotate(people.begin(), people.begin() + static_cast<std::ptrdiff_t>(LookOf(resident.id) % people.size()),
                    people.end());
        people.resize(std::min<std::size_t>(people.size(), kPeopleOfResident));
        for (auto& one : people)
            GrowTo(one, resident.level);
        return people;
    }
    // Each begins with another one of them.
    static std::vector<colosseum_team_struct> DecksOf(const std::vector<characterinformation_struct>& people) {
        constexpr std::uint32_t kDecks = 3;
        std::vector<colosseum_team_struct> decks;
        for (std::uint32_t id = 1; id <= kDecks; ++id) {
            auto& deck = decks.emplace_back(colosseum_team_struct{id, "Deck " + std::to_string(id), {}});
            for (std::uint32_t slot = 1; slot <= CardDecks::kMembers; ++slot) {
                const std::size_t member = id - 1 + slot;
                deck.slots.push_back({id, slot, member < people.size() ? people[member].serial : 0});
            }
        }
        return decks;
    }
    target_field_player_information_struct Outline(std::uint32_t id, const Player& player,
                                                   const std::vector<characterinformation_struct>& characters) {
        target_field_player_information_struct target;
        target.player_info.characters_info = characters;
        const auto& leader = characters.front();
        target.player_info.account_id = id;
        target.player_info.display_id = DisplayIdOf(id);
        target.player_info.leader_character = {leader.code, 0, leader.level.level};
        target.player_info.norwend_experience = player.belongings.wagon.exp;
        for (const auto& one : characters)
            target.battlepower.total += PowerAt(one.level.level);
        target.battlepower.player = target.battlepower.total / 4;
        if (Guild* guild = players.guilds.Of(id)) {
            target.guild_info = players.guilds.HeadOf(*guild);
            target.member_info = *guild->Find(id);
            target.flag_id = static_cast<std::uint32_t>(guild->setting.flag_id);
        }
        return target;
    }
    // ---- Who is found: all whose names have this in them, or the one with this number

    template <class Match>
    void Search(Player& player, Match matches) {
        std::vector<search_player_struct> found;
        const auto add = [&](const target_field_player_information_struct& one) {
            const auto& info = one.player_info;
            if (info.account_id != player.id && matches(info))
                found.push_back({info.account_id, info.account_name, info.display_id, one.last_login,
                                 info.leader_character, one.battlepower, player.company.StatusOf(info.account_id),
                                 one.guild_info.guild_id, one.guild_info.guild_name});
        };
        for (const Player* other : players.All())
            add(Describe(player, other->id));
        for (const Resident& resident : kResidents)
            add(Describe(resident));
        for (const Resident& resident : kGuildPeople)
            add(Describe(resident));
        for (const Resident* resident : {&kStroller, &kIlse})
            add(Describe(*resident));
        player.sender.A2C_request_search_player(0, found);
    }
    void OnSearchName(Player& player, const std::string& name) {
        Search(player, [&](const auto& info) { return !name.empty() && NameHas(info.account_name, name); });
    }
    void OnSearchId(Player& player, const std::string& id) {
        Search(player, [&](const auto& info) { return info.display_id == id; });
    }

    void OnName(Player& player, const std::string& name) {
        player.Rename(name);
        player.sender.A2C_response_name_update(0, name);
        players.OnRename.Raise(player);
    }
    void OnTitle(Player& player, std::uint64_t code) {
        const auto row = WorldTables().TitleTable.Find(code);
        const auto& titles = player.belongings.flags[WorldSetting(Norwend::Models::UserFlagKey::CategoryHonorTitle)];
        const auto flags = row ? titles.find(row->flagIndex) : titles.end();
        const bool isEarned = flags != titles.end() && flags->second >> row->flagBitCount & 1;
        if (isEarned || !code)
            player.title = code;
        player.sender.A2C_response_title_equip(isEarned || !code ? 0 : enum_result_state::error_invalid, code);
    }

    // ---- Rewards for places in rankings that have ended. Menus of duels pay theirs themselves, and guilds at the
    // login.

    StackItems PrizesOf(Player& player, std::uint32_t type) const {
        StackItems prizes;
        for (const Ended& ended : player.ended)
            if (ended.type == type)
                players.OnPrize.Raise(player, ended, prizes);
        return prizes;
    }
    StackItems PayPrizes(Player& player, std::uint32_t type, const std::string& text) const {
        const StackItems prizes = PrizesOf(player, type);
        std::erase_if(player.ended, [=](const Ended& ended) { return ended.type == type; });
        SendPresents(player, prizes, text);
        return prizes;
    }
    void OnLogin(Player& player) { PayPrizes(player, Ended::kFish, "For your longest fish of last season"); }

    std::uint32_t StatusOf(Player& player, std::uint32_t type) const {
        using Status = contents_reward_status;
        const auto isOfType = [=](const auto& duels) { return RewardTypeOf(duels.first) == type; };
        if (std::ranges::any_of(player.endedDuels, isOfType) || !PrizesOf(player, type).empty())
            return Status::norecieve;
        const auto season = static_cast<std::int64_t>(EndOfSeason());
        auto& flags = player.belongings.flags;
        const bool hasHad = type == contents_reward_type::guildevent
                                ? players.guilds.Of(player.id) && flags[OwnFlags::kFirstSeason][0] < season
                                : flags[OwnFlags::kSeasonRewards][type] == season;
        return hasHad ? Status::join : Status::nojoin;
    }
    void OnRewards(Player& player, std::uint32_t filter) {
        using Type = contents_reward_type;
        std::vector<contents_reward_status_struct> rewards;
        for (const std::uint32_t type : {Type::duel, Type::colosseum, Type::tower, Type::dailyboss, Type::guildevent})
            rewards.push_back({type, StatusOf(player, type)});
        player.sender.A2C_response_contents_reward_list(filter, rewards);
    }
    void OnClaim(Player& player, std::uint32_t type) {
        const bool isOfTower = type == contents_reward_type::tower;
        StackItems prizes;
        if (isOfTower || type == contents_reward_type::dailyboss)
            prizes = PayPrizes(player, type,
                               isOfTower ? "For your place in last season's towers"
                                         : "For your place against the bosses of the day and the week");
        if (prizes.empty())
            return player.sender.A2C_response_get_contents_reward(enum_result_state::error_not_found, type, {}, {});
        player.belongings.flags[OwnFlags::kSeasonRewards][type] = static_cast<std::int64_t>(EndOfSeason());
        player.sender.A2C_response_get_contents_reward(0, type, {}, prizes);
    }
    void EndRankings(Player& player) {
        constexpr std::uint32_t kLighthouse = 1, kBossOfTheDay = 2, kPoints = 15'000;
        player.ended.push_back({contents_reward_type::tower, kLighthouse, kPoints});
        player.ended.push_back({contents_reward_type::dailyboss, kBossOfTheDay, kPoints});
    }
};
TOPIC(Profiles);

}  // namespace LocalWorld
