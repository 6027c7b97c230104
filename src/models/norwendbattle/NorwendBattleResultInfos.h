#pragma once
#include "masterdata/Forward.h"
#include "protocol/norwendbattle_personalscore_struct.h"
#include "protocol/norwendbattle_player_struct.h"
#include "protocol/norwendbattle_team_information_struct.h"
#include "protocol/stack_item_struct.h"

// How a battle between Norwends stands, and how it ended.

namespace Norwend::Models {

// What one player has done. A score of which the server has told nothing is all 0.
class NorwendBattleTeamMemberResultInfo {
public:
    using PersonalScore = Network::mission_protocol::norwendbattle_personalscore_struct;

    NorwendBattleTeamMemberResultInfo(const Network::mission_protocol::norwendbattle_team_member_result_struct& result,
                                      std::uint32_t teamId);

    Network::mission_protocol::norwendbattle_player_struct player_Struct;
    PersonalScore Kill, Dead, ObjectKill, BossKill, Help, ConquestArea;
    std::vector<Network::mission_protocol::stack_item_struct> extra_rewards;
    std::uint32_t ScoreTotal = 0;
    bool isAlly = false;

private:
    void Add(const PersonalScore& score);
};

// An award of a result, and who has earned it.
struct NorwendBattleAwardInfo {
    using Player = Network::mission_protocol::norwendbattle_player_struct;
    NorwendBattleAwardInfo(const Player& player, std::uint32_t score,
                           Ptr<const NorwendData::NorwendBattleAwardData> data)
        : Data(data), Players{player}, Score(score) {}

    Ptr<const NorwendData::NorwendBattleAwardData> Data;
    std::vector<Player> Players;
    std::uint32_t Score;
};

// The score of a team while the battle goes on.
struct NorwendBattleTeamScoreInfo {
    NorwendBattleTeamScoreInfo(std::uint32_t teamId, bool isSelfTeam) : TeamId(teamId), IsSelfTeam(isSelfTeam) {}
    NorwendBattleTeamScoreInfo(const Network::mission_protocol::norwendbattle_team_information_struct& team,
                               bool isSelfTeam)
        : TeamId(team.teamid), IsSelfTeam(isSelfTeam), Ownerid(team.ownerid), TeamName(team.name) {}

    std::uint32_t TeamId;
    bool IsSelfTeam;
    std::uint32_t Score = 0;
    std::uint32_t Ownerid = 0;  // the account that leads it
    std::string TeamName;
};

}  // namespace Norwend::Models
