#include <algorithm>

#include "localworld/Fight.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AreaBossDifficultyData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/DropData.h"
#include "masterdata/DropItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "protocol/areaboss_battle_list_struct.h"
#include "protocol/areaboss_create_setting_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/enum_areaboss_filter_state.h"
#include "protocol/enum_areaboss_penetration_state.h"
#include "protocol/enum_areaboss_result_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/result_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Bosses of the field, which are fought in rooms: those of players, and of people of this world, who open a new one
// whenever the last has ended.
class AreaBosses : public Topic {
public:
    explicit AreaBosses(Players& players) : Topic(players, "areaboss") {
        On(&DispatcherServer::C2A_request_areaboss_battle_list, &AreaBosses::OnList);
        On(&DispatcherServer::C2A_request_areaboss_create_battle_instance, &AreaBosses::OnCreate);
        On(&DispatcherServer::C2A_request_areaboss_penetrate_battle, &AreaBosses::OnJoin);
        On(&DispatcherServer::C2A_request_areaboss_visit_battle, &AreaBosses::OnWatch);
        On(&DispatcherServer::C2A_request_initialize_data, &AreaBosses::OnField);
        RefuseLine("nobody gets into a room any more");
    }

private:
    using Access = enum_areaboss_penetration_state;
    static constexpr std::uint32_t kMostPlayers = 4, kMostWatchers = 10;
    struct Room {
        std::uint32_t host, difficulty, access, players;
        std::uint64_t minutes;  // that it lasts
    };
    static constexpr Room kRooms[] = {{kResidents[0].id, 1, Access::anyone, 2, 70},
                                      {kResidents[1].id, 2, Access::anyone, kMostPlayers, 30},
                                      {kResidents[2].id, 1, Access::impossible, 1, 3}};

    struct Opened : Room {
        std::uint32_t boss;
        std::uint64_t end;
    };
    std::vector<Opened> opened_;  // by players

    static const NorwendData::AreaBossDifficultyData* RowOf(std::uint32_t boss, std::uint32_t difficulty) {
        for (const auto& row : WorldTables().PartialData2->AreaBossDifficultyTable)
            if (row.legendaryBossCode == boss && row.difficulty == difficulty)
                return &row;
        return nullptr;
    }
    std::vector<Opened> RoomsOf(std::uint32_t boss) {
        std::erase_if(opened_, [](const Opened& room) { return room.end <= Now(); });
        std::vector<Opened> rooms;
        for (const Room& room : kRooms) {
            const std::uint64_t length = room.minutes * 60'000;
            rooms.push_back({room, boss, (Now() / length + 1) * length});
        }
        for (const Opened& room : opened_)
            if (room.boss == boss)
                rooms.push_back(room);
        return rooms;
    }

    void OnList(Player& player, std::uint32_t boss, std::uint32_t filter, std::uint32_t difficulty, bool withClosed) {
        std::vector<areaboss_battle_list_struct> list;
        for (const Opened& room : RoomsOf(boss)) {
            if ((difficulty && room.difficulty != difficulty) || !RowOf(boss, room.difficulty) ||
                (!IsOpen(room) && !withClosed) || !IsMeant(player, room.host, filter))
                continue;
            list.push_back({room.host,
                            {boss, room.difficulty, players.NameOf(room.host), room.access},
                            room.end,
                            {kMostPlayers - room.players, kMostPlayers, kMostWatchers, kMostWatchers}});
        }
        player.sender.A2C_response_areaboss_battle_list(0, list);
    }
    static bool IsOpen(const Room& room) { return room.access != Access::impossible && room.players < kMostPlayers; }
    // By what the player looks for, or by whom its host lets in: both are numbered alike.
    bool IsMeant(const Player& player, std::uint32_t host, std::uint32_t filter) {
        using Filter = enum_areaboss_filter_state;
        const auto guild = players.guilds.Of(player.id);
        const bool isFriend = player.company.IsFriend(host), isOfGuild = guild && guild->Find(host);
        return filter == Filter::friend_only       ? isFriend
               : filter == Filter::guild_only      ? isOfGuild
               : filter == Filter::friend_or_guild ? isFriend || isOfGuild
               : filter == Filter::party_only
                   ? player.party && players.IsPlaying(host) && players.Find(host).party == player.party
                   : true;
    }

    void OnCreate(Player& player, const areaboss_create_setting_struct& wish, const battleformation_struct& team) {
        const auto row = RowOf(wish.boss_code, wish.difficulty);
        if (!row || refuses_)
            return player.sender.A2C_response_areaboss_create_battle_instance(
                enum_result_state::error_injustice_status);
        player.sender.A2C_response_areaboss_create_battle_instance(0);
        OnField(player);
        opened_.push_back({{player.id, wish.difficulty, wish.penetration_state, 1, 0},
                           wish.boss_code,
                           Now() + row->limitTime * 1000});
        Begin(player, team, *row, 0);
    }
    // Nobody gets into a battle that its host has left.
    void OnField(Player& player) {
        std::erase_if(opened_, [&](const Opened& room) { return room.host == player.id; });
    }
    // A room is known by who has opened it.
    void OnJoin(Player& player, std::uint32_t host, const battleformation_struct& team) {
        const auto row = Enterable(player, host);
        player.sender.A2C_response_areaboss_penetrate_battle(row ? 0 : enum_result_state::error_injustice_status);
        if (!row)
            return;
        if (FindResident(host))
            return Begin(player, team, *row, host);
        ++std::find_if(opened_.begin(), opened_.end(), [=](const Opened& room) { return room.host == host; })->players;
        players.OnJoinFight.Raise(player, host, team);
    }
    void OnWatch(Player& player, std::uint32_t host) {
        const auto row = FindResident(host) ? Enterable(player, host, true) : nullptr;
        player.sender.A2C_response_areaboss_visit_battle(row ? 0 : enum_result_state::error_injustice_status);
        if (row)
            players.OnFight.Raise(player, {.code = row->battleCode, .watches = host});
    }
    const NorwendData::AreaBossDifficultyData* Enterable(const Player& player, std::uint32_t host,
                                                         bool onlyWatches = false) {
        constexpr std::uint32_t kFirstBoss = 101;
        for (const Opened& room : RoomsOf(kFirstBoss))
            if (room.host == host && !refuses_ && (onlyWatches || (IsOpen(room) && IsMeant(player, host, room.access))))
                return RowOf(room.boss, room.difficulty);
        return nullptr;
    }

    void Begin(Player& player, const battleformation_struct& team, const NorwendData::AreaBossDifficultyData& row,
               std::uint32_t guest) {
        FightPlan plan{.code = row.battleCode,
                       .ends = [this](Player& one, const Fight& fight, bool isWon) { OnEnd(one, fight, isWon); },
                       .limit = static_cast<double>(row.limitTime),
                       .showsClock =
                           [](auto& to, const FightClock& clock, bool isNew) {
                               using To = FightClock::Sender;
                               clock.Tell(to, isNew, &To::A2C_areaboss_timer_set, &To::A2C_areaboss_timer_start,
                                          &To::A2C_areaboss_timer_pause);
                           }};
        if (guest)
            plan.guests.push_back(guest);
        BeginFight(players, {{&player, team}}, plan);
    }
    // Who has no room for more cards doesn't get this one.
    void OnEnd(Player& player, const Fight& fight, bool isWon) {
        using Result = enum_areaboss_result_type;
        std::erase_if(opened_, [&](const Opened& room) { return room.host == player.id; });
        std::vector<result_item_struct> got, over;
        StackItems rewards;
        const auto& cards = player.belongings.inventory.card;
        const bool isFull = cards.cards.size() >= cards.limit;
        for (const std::uint64_t code : WorldTables().BattleTable.Find(fight.plan.code)->dropCodes)
            if (const auto drop = isWon ? WorldTables().DropTable.Find(code) : nullptr)
                for (const auto& item : drop->items) {
                    const bool isCard = Norwend::Zoz::DataUtility::ToCodeToken(item.code) == enum_item_code_token::card;
                    (isCard && isFull ? over : got).push_back({item.code, item.countMax});
                    if (!isCard || !isFull)
                        rewards.push_back({item.code, item.countMax});
                }
        GiveRewards(player, rewards);
        player.sender.A2C_areabossbattle_result(isWon              ? Result::win
                                                : fight.IsTimeUp() ? Result::timeup
                                                                   : Result::lose,
                                                got, over);
    }
};
TOPIC(AreaBosses);

}  // namespace LocalWorld
