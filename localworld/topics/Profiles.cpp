#include <map>

#include "core/Constants.h"
#include "localworld/ExplorerRanks.h"
#include "localworld/Levels.h"
#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/contents_reward_status.h"
#include "protocol/contents_reward_status_struct.h"
#include "protocol/contents_reward_type.h"
#include "protocol/enum_colosseum_type.h"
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
    }

private:
    void OnPlayer(Player& player, std::uint32_t id, bool) {
        const Resident* resident = FindResident(id);
        bool isPlaying = id == player.id;
        for (const Player* other : players.Connected())
            isPlaying = isPlaying || other->id == id;
        if (!resident && !isPlaying)
            return player.sender.A2C_response_field_player_information(enum_result_state::error_player_not_found, {});
        player.sender.A2C_response_field_player_information(0, resident ? Describe(*resident) : Describe(player, id));
    }

    target_field_player_information_struct Describe(Player& asking, std::uint32_t id) {
        const Player& player = id == asking.id ? asking : players.Find(id);
        auto target = Outline(id, player, 0);
        target.player_info.account_name = player.ShownName();
        target.player_info.account_level = 1;
        target.player_info.explorer_rank = ExplorerRankOf(player);
        target.player_info.equip_title = player.title;
        target.last_login.logined = true;
        const auto recordOf = [&all = player.colosseum.standings](std::uint32_t season) {
            const auto found = all.find(season);
            const auto own = found == all.end() ? CardDecks::Standing() : found->second;
            return colosseum_player_rank_information_struct{own.score, own.won, own.lost, 0, 3};
        };
        target.colosseumrank_info = {recordOf(enum_colosseum_type::colosseum), recordOf(enum_colosseum_type::duel)};
        return target;
    }
    // Each is a bit longer away than the one before.
    target_field_player_information_struct Describe(const Resident& resident) {
        const std::size_t number = resident.id - kResidents[0].id;
        auto target = Outline(resident.id, players.Find(0), LookOf(resident.id));
        target.player_info.account_name = resident.name;
        target.player_info.account_level = resident.level;
        target.player_info.explorer_rank = ExplorerRankOf(players, resident.id);
        target.player_info.equip_title = 6'000'000'001 + number;
        target.last_login = LastLoginOf(players, resident.id);
        return target;
    }
    // With what he owns, from this character on.
    target_field_player_information_struct Outline(std::uint32_t id, const Player& player, std::size_t first) {
        constexpr std::uint32_t kDecks = 3, kMembers = 10;
        target_field_player_information_struct target;
        const auto& owned = player.belongings.inventory.character.characters;
        auto& characters = target.player_info.characters_info;
        characters.assign(owned.begin() + static_cast<std::ptrdiff_t>(first % owned.size()), owned.end());
        const auto& leader = characters.front();
        target.player_info.account_id = id;
        target.player_info.display_id = DisplayIdOf(id);
        target.player_info.leader_character = {leader.code, 0, leader.level.level};
        target.player_info.norwend_experience = player.belongings.wagon.exp;
        for (std::uint32_t deck = 1; deck <= kDecks; ++deck) {
            auto& team = target.teams.emplace_back(colosseum_team_struct{deck, "Deck " + std::to_string(deck), {}});
            for (std::uint32_t slot = 1; slot <= kMembers; ++slot) {
                const std::size_t member = deck - 1 + slot;
                team.slots.push_back({deck, slot, member < characters.size() ? characters[member].serial : 0});
            }
        }
        target.active_team_id = 1;
        target.colosseumrank_info = {{1240, 7, 4, 0, 3}, {860, 3, 5, 1, 2}};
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
        for (const Player* other : players.Connected())
            add(Describe(player, other->id));
        for (const Resident& resident : kResidents)
            add(Describe(resident));
        add(Describe(kStroller));
        player.sender.A2C_request_search_player(0, found);
    }
    static std::string Lower(std::string text) {
        for (char& letter : text)
            letter = letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
        return text;
    }
    void OnSearchName(Player& player, const std::string& name) {
        Search(player, [&](const auto& info) {
            return !name.empty() && Lower(info.account_name).find(Lower(name)) != std::string::npos;
        });
    }
    void OnSearchId(Player& player, const std::string& id) {
        Search(player, [&](const auto& info) { return info.display_id == id; });
    }

    void OnName(Player& player, const std::string& name) {
        player.name = name;
        player.ShowFigure();
        player.sender.A2C_response_name_update(0, name);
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

    // ---- Rewards of the seasons, as these have ended for everybody. Whoever has come since then was in none; but
    // clients always offer that of the tower.

    std::map<std::uint32_t, std::uint32_t> RewardsOf(Player& player) const {  // their states by type
        using Type = contents_reward_type;
        using Status = contents_reward_status;
        std::map<std::uint32_t, std::uint32_t> rewards{{Type::duel, Status::norecieve},
                                                       {Type::colosseum, Status::nojoin},
                                                       {Type::tower, Status::norecieve},
                                                       {Type::dailyboss, Status::norecieve},
                                                       {Type::guildevent, Status::join}};
        const std::int64_t first = player.belongings.flags[OwnFlags::kFirstSeason][0];
        const bool isNew = first >= static_cast<std::int64_t>(EndOfSeason());
        for (auto& [type, status] : rewards)
            if (player.belongings.flags[OwnFlags::kSeasonRewards][type])
                status = Status::join;
            else if (isNew && type != Type::tower)
                status = Status::nojoin;
        return rewards;
    }
    void OnRewards(Player& player, std::uint32_t filter) {
        std::vector<contents_reward_status_struct> rewards;
        for (const auto& [type, status] : RewardsOf(player))
            if (type != contents_reward_type::tower)  // which clients list by themselves
                rewards.push_back({type, status});
        player.sender.A2C_response_contents_reward_list(filter, rewards);
    }
    void OnClaim(Player& player, std::uint32_t type) {
        constexpr std::uint64_t kPotion = 20'000'000'001;
        if (RewardsOf(player)[type] != contents_reward_status::norecieve)
            return player.sender.A2C_response_get_contents_reward(enum_result_state::error_invalid, type, {}, {});
        player.belongings.flags[OwnFlags::kSeasonRewards][type] = 1;
        player.belongings.Give(kPotion, 3);
        player.sender.A2C_response_get_contents_reward(0, type, {}, {{kPotion, 3}});
    }
};
TOPIC(Profiles);

}  // namespace LocalWorld
