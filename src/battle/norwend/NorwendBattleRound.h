#pragma once
#include <array>

#include "engine/Callback.h"
#include "models/ServerListener.h"
#include "models/norwendbattle/NorwendBattleResultInfos.h"
#include "protocol/norwendbattle_award_struct.h"
#include "protocol/norwendbattle_team_member_result_struct.h"

class NorwendBattleManager;

// The course of a battle between Norwends: its time, its teams and their scores, and how it ends.
class NorwendBattleRound : public Norwend::Models::ServerListener {
public:
    using Team = Norwend::Models::NorwendBattleTeamScoreInfo;
    using TeamRecord = Norwend::Network::mission_protocol::norwendbattle_team_information_struct;
    using Score = Norwend::Network::mission_protocol::norwendbattle_team_score;
    using MemberResult = Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct;

    explicit NorwendBattleRound(NorwendBattleManager& battle);
    void Begin(const std::vector<TeamRecord>& teams);
    void OnUpdateTime();  // each frame

    // ---- How it begins. Times are milliseconds of the server.
    void OnSelfRoundReady(const Callback<std::uint64_t, std::uint64_t>& onStart);  // when it begins and ends
    void OnRoundStart();                                                           // the count-down is over
    void SetRoundTime(std::uint64_t start, std::uint64_t end);
    std::uint64_t RoundTimeLeft() const;  // whole seconds; before the start those of the whole round

    // ---- Teams
    std::vector<Team> teamScores;
    bool IsSelfTeamLeader = false;
    void CheckTeam(std::uint32_t teamId, std::optional<std::uint32_t> score = {});  // one that isn't known yet is now
    void OnRecvScores(const std::vector<Score>& scores);
    std::uint32_t SelfTeamScore() const;
    std::uint32_t EnemyTeamScore() const;  // the highest
    const Team* GetTeamScoreInfo(std::uint32_t teamId) const;
    void RequestTeamResult();  // as it is now

    // ---- How it ends
    void RequestSendSucide();
    void RequestLeaveBattle();
    bool IsLeaving() const { return isLeaving_; }
    void SendEndOfResult();  // the player has seen it

private:
    using Rewards = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    using Awards = std::vector<Norwend::Network::mission_protocol::norwendbattle_award_struct>;
    struct Result;
    void OnRecvStartCountDown(std::uint64_t startTime, std::uint64_t endTime);
    void OnRecvTeamResult(
        const std::vector<Norwend::Network::mission_protocol::norwendbattle_team_result_struct>& teams);
    void OnRecvBattleEnd(std::uint32_t gameCode, std::uint32_t beforeExp, std::uint32_t rewardExp, const Awards& awards,
                         const std::vector<MemberResult>& members, const std::vector<std::uint64_t>& badges,
                         const Rewards& rewards);
    void OnRecvTutorialEnd();
    void OnRecvSuicide(std::uint32_t result);
    void CreateRoundStartEffect() const;
    void OnRoundEndCutscene(const Result& result);
    static void ShowResult(const Result& result, bool showBackground);

    NorwendBattleManager& battle_;
    Callback<std::uint64_t, std::uint64_t> onStart_;
    std::uint64_t roundStartTime_ = 0, roundEndTime_ = 0;
    bool isLeaving_ = false;  // the player has asked for it: the end of a lesson isn't shown
};
