/*
 * Holds the players by object id next to the server's count of places, two records that are
 * updated separately: SetCurrentPlayersInfo fills the first, UpdateBattlePlayersInfo replaces the
 * second and tells listeners. The questions about numbers are answered from info_ alone and never
 * by counting the map. Messages reach the private handlers, which change both and leave work on
 * the field to the routines Join and Leave.
 */
#pragma once
#include "models/OrderedMap.h"
#include "models/ServerListener.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/battle_playerinformation_struct.h"

class BattleManager;

// Other players in the battle: they join it or watch it, and leave again while it goes on.
class BattlePlayers : public Norwend::Models::ServerListener {
public:
    using Player = Norwend::Network::mission_protocol::battle_playerinformation_struct;
    using JoinInfo = Norwend::Network::mission_protocol::battle_join_info_struct;

    explicit BattlePlayers(BattleManager& battle);
    void SetCurrentPlayersInfo(const std::vector<Player>& players);
    // Raises OnBattlePlayersChange after storing, so listeners that ask for the numbers get the
    // new ones.
    void UpdateBattlePlayersInfo(const JoinInfo& info);
    OrderedMap<std::uint32_t, Player> CurrentPlayersInfo;  // by object id
    bool IsPlayerExist(std::uint32_t playerId) const;

    // ---- How many there are, and may be
    std::uint32_t PlayerEntryLimit() const { return info_.limit_join_num; }
    std::uint32_t PlayerVisitLimit() const { return info_.limit_visit_num; }
    std::uint32_t CurrentPlayers() const { return Taken(info_.limit_join_num, info_.remain_join_num); }
    std::uint32_t CurrentVisitors() const { return Taken(info_.limit_visit_num, info_.remain_visit_num); }
    // True while at least one place is left; the list of players has no say in it.
    bool IsBattleEnterable() const { return info_.remain_join_num; }
    bool IsBattleVisitable() const { return info_.remain_visit_num; }

    // ---- For who watches
    void SendVisitorEntryBattle();  // takes part from now on
    static void SendVisitorLeaveBattle(std::uint32_t d);

private:
    using Characters = std::vector<Norwend::Network::mission_protocol::battle_characterinformation_struct>;
    using NorwendRecord = Norwend::Network::mission_protocol::battle_norwend_struct;
    // The server sends what is left, so the places taken are the difference: limit 4 and left 1
    // give 3. If left is the larger, as 5 of 4, the unsigned subtraction would wrap to a huge
    // number; the result is 0 instead.
    static std::uint32_t Taken(std::uint32_t limit, std::uint32_t left) { return limit > left ? limit - left : 0; }

    void OnRecvJoinPlayer(const Player& player, const Characters& characters, const NorwendRecord& norwend,
                          const JoinInfo& info);
    void OnRecvLeavePlayer(const Player& player, const Characters& characters, const NorwendRecord& norwend,
                           const JoinInfo& info);
    Routine Join(Player player, Characters characters, NorwendRecord norwend);
    // Carries its own copy of info, as the numbers are only applied once the wait is over.
    Routine Leave(Player player, Characters characters, NorwendRecord norwend, JoinInfo info);
    void OnRecvBattlePlayerRecover(
        std::uint32_t ownerId,
        const std::vector<Norwend::Network::mission_protocol::battle_character_recovery_struct>& characters);
    void OnRecvBattleUpdatePlayerOrder(
        const std::vector<Norwend::Network::mission_protocol::battle_player_order>& orders);
    void OnRecvVisitorEntryBattle(std::uint32_t result);

    BattleManager& battle_;
    JoinInfo info_;
    bool isEntering_ = false;  // he has asked to take part
};
