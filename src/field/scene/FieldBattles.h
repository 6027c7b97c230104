#pragma once
#include <map>
#include <vector>

#include "models/ServerListener.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_playerinformation_struct.h"
#include "world/effects/HeldEffect.h"

namespace Norwend::Models {
class BattleFormationTeam;
}

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;

// Battles seen from the field: those of others, marked where they are fought, and what the server asks the player
// before his own begin.
class FieldBattles : public Models::ServerListener {
public:
    using Player = Network::mission_protocol::battle_playerinformation_struct;
    struct BattleInfo {
        std::uint32_t MobObjectId = 0;
        std::vector<Player> PlayerInfos{};
        std::uint32_t RemainingPlayer = 0;  // so many more may join
    };

    explicit FieldBattles(FieldManager& field);
    void Clear();  // another place is shown
    void DeleteAllInBattleEffects();
    void OnInitializeBattleImmediatelyFollowing();       // a battle takes the field's place
    std::map<std::uint32_t, BattleInfo> BattleInfoList;  // in view, by the monster's object id

    // ---- What the player has chosen
    using Team = Models::BattleFormationTeam;
    static void VisitBattle(std::uint32_t mode);  // enum_response_battle_visit
    static void SelectTeam(std::uint32_t teamNo);
    static void ChangeAiMode(std::uint32_t mode);  // eunm_battle_ai_mode
    static void Escape();
    static void SendBattleTeamRegulation(const Team& team, std::uint32_t flag);
    void SendBattleMemories(std::uint32_t memoriesCode, const Team& team);
    void SendBattleRetry(std::uint32_t battleCode, const Team& team);
    static void SendBattleTeamFlag(const Team& team);
    static void SendGetBattleTeamFlag();

    // Of its return to the windows of such battles.
    bool IsEndMemoriesBattle = false, IsEndRetryBattle = false;
    int MemoriesBattleCategoryIndex = 0;
    std::uint64_t RetryStoryCode = 0;

    Event<const std::string&, const Player&> NotifyFieldUIEvent;  // battleStart, battleEnd
    Event<> UpdateMiniMapEffect, NotifyUpdateBattlePower, NotifyUpdateExplorerrank;

private:
    using Players = std::vector<Player>;
    using JoinInfo = Network::mission_protocol::battle_join_info_struct;
    void OnRecvNotifyBattleStart(std::uint32_t mob, const Players& players, std::uint32_t remainingJoin);
    void OnRecvNotifyBattleEnd(std::uint32_t mob, const Players& players, std::uint32_t remainingJoin);
    void CreateInBattleEffects(const BattleInfo& info);
    void Mark(std::uint32_t mob, int effectId, FieldObjectData& one, std::optional<Vector3> lookAt = {});
    void SwitchBattleMotion(const BattleInfo& info, bool start);

    void StandStill();
    void OnRecvRequestBattleVisit(const JoinInfo& joinInfo);
    void OnRecvRequestTeamNo();
    void OnRecvBattleTeamRegulation(std::uint32_t battleCode, std::uint64_t regulationCode);
    void OnRecvBattleTeamGetFlag(const std::vector<std::uint32_t>& serials);
    void OnRecvBattleMemories(std::uint32_t result);
    void OnRecvBattleRetry(std::uint32_t result);
    void OnRecvUpdateBattlePower() { NotifyUpdateBattlePower.Raise(); }
    void OnRecvExplorerRankInfo(const Network::mission_protocol::explorer_rank_struct& rank);

    FieldManager& field_;
    std::map<std::uint32_t, std::vector<HeldEffect>> inBattleEffects_;
};

}  // namespace Norwend::Zoz
