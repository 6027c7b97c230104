/*
 * Turns the server's result for one team member into a total and one score per kind. The
 * constructor copies the player and rewards, then passes the scores one by one to Add.
 */
#include "NorwendBattleResultInfos.h"

#include "models/TheField.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "protocol/norwendbattle_team_member_result_struct.h"

namespace Norwend::Models {

using Result = NorwendBattleTeamMemberResultInfo;

NorwendBattleTeamMemberResultInfo::NorwendBattleTeamMemberResultInfo(
    const Network::mission_protocol::norwendbattle_team_member_result_struct& result, std::uint32_t teamId)
    : player_Struct(result.playerdata),
      extra_rewards(result.extra_rewards),
      isAlly(TheField::IsOwnNorwendTeam(teamId)) {
    for (const PersonalScore& score : result.scores)
        Add(score);
}

void NorwendBattleTeamMemberResultInfo::Add(const PersonalScore& score) {
    using Type = Network::mission_protocol::enum_norwendbattle_personalscore_type;
    const auto type = static_cast<std::int32_t>(score.scoretype);
    // These two kinds are neither added to the total nor stored.
    if (type == Type::damage_boss || type == Type::rank_bonus)
        return;
    // Comes before the table, so a kind without a member there still counts towards the total.
    ScoreTotal += score.score;
    // Maps each kind to its member. Two records of one kind scoring 100 and 50 add 150 to the
    // total, but the member keeps the 50.
    static constexpr std::pair<std::int32_t, PersonalScore Result::*> kinds[] = {
        {Type::destruction_normal, &Result::Kill},
        {Type::destruction_object, &Result::ObjectKill},
        {Type::destruction_boss, &Result::BossKill},
        {Type::destroyed, &Result::Dead},
        {Type::help, &Result::Help},
        {Type::conquestarea, &Result::ConquestArea}};
    for (const auto& [kind, member] : kinds)
        if (kind == type)
            this->*member = score;
}

}  // namespace Norwend::Models
