#pragma once
#include "core/GameTime.h"
#include "engine/Routine.h"
#include "models/Answer.h"
#include "models/ServerManager.h"
#include "models/formation/PlayerPrefsFormation.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/raid_history_detail_struct.h"
#include "protocol/raid_history_part_struct.h"
#include "protocol/raid_history_struct.h"
#include "protocol/raid_information_struct.h"
#include "protocol/raid_ranking_guild_struct.h"
#include "protocol/raid_ranking_struct.h"
#include "protocol/raid_user_history_struct.h"
#include "world/effects/HeldEffect.h"

class NorwendObjectData;
class SceneObject;

namespace Norwend::Zoz {

class FieldObjectData;

// The raid of the area: a boss that everybody there sees, and whom all may fight together. The server tells its phase;
// weather, sky and the boss follow it. Also what became of earlier raids.
class RaidManager : public Models::ServerManager<RaidManager>, public SavedFormations {
public:
    using Information = Network::mission_protocol::raid_information_struct;
    using Raid = NorwendData::RaidData;
    static constexpr const char* RAID_PLAYER_PREFS_KEY = "raid.formation";

    RaidManager();
    void InitializeManager();
    void FinalizeManager();
    void OnUpdate();               // each frame
    void ResetNowBlockRaidData();  // the block is left, and with it the raid
    void DeleteEffectAll();

    // ---- The raid that there is
    Information RaidInfo;  // empty without one
    Ptr<const Raid> RaidTableData;
    DateTime StartPhaseTime, LimitNextPhaseTime;  // local
    std::uint32_t ResultState = 0;                // of the last answer that had one
    Ref<NorwendObjectData> RaidBossData;          // in the field, as soon as it is there
    std::vector<Ref<NorwendObjectData>> RaidBossPartsDataList;
    bool IsLeaving(std::uint32_t objectId) const;  // the boss or a part of it, which shows how it does
    // What hangs over an area before its boss appears; null outside of the field and for an unknown one.
    static Ref<NorwendObjectData> MakeEnigma(std::uint32_t code,
                                             const Network::mission_protocol::vector3_direction_struct& place);
    void DisableRaidBossCharacterCtrl();  // it can't be touched any more
    void SendRequestRaidInformation(std::uint32_t dummy = 0);

    // ---- Joining. A boss in the field is known by its object.
    Event<std::uint32_t, std::uint32_t> OnRecvJoinRaidBattle;  // raid, result
    void SendRequestJoinRaidBattle() { SendRequestJoinRaidBattle(RaidInfo.raid_base.raidid); }
    void SendRequestJoinRaidBattle(std::uint32_t raidId);  // with the player's team
    void SendRequestJoinRaidBattle(std::uint32_t objectId, const Raid& raidData,
                                   const Models::BattleFormationTeam& formationTeam);  // which is saved, too
    static std::uint32_t GetFormationCode(const Raid& raidData);
    using SavedFormations::GetFormationData;
    using SavedFormations::SaveFormationData;
    Shared<Models::BattleFormation> GetFormationData(const Raid& raidData);  // for raids of its kind
    void SaveFormationData(const Raid& raidData, const Models::BattleFormationTeam& team);

    // ---- The player's own damage in the battle
    void ResetBattle() { battleTotalScore_ = 0; }
    std::uint32_t BattleTotalScore() const { return battleTotalScore_; }

    // ---- Earlier raids. What windows ask for is in the members below once the answer has come.
    Models::Answer SendRequestRaidResultScore();
    void RequestRewards();  // for marks: asks for no more than they need, and not again at once
    Models::Answer SendRequestRaidHistoryDetail(std::uint32_t raidId);
    static Models::Answer SendRequestRaidGetReward(std::uint32_t raidId);
    bool IsSendRequestRaidResultScore = false, IsSendRequestRaidDetailResult = false;
    std::vector<Network::mission_protocol::raid_history_struct> ResultInfoList;
    Event<> OnUpdateRewards;  // the list has come, or a reward was claimed
    static bool HasReward(const Network::mission_protocol::raid_history_struct& raid);  // that the player can claim
    bool HasAnyReward() const;
    std::vector<Network::mission_protocol::raid_user_history_struct> UserHistoryList;
    Network::mission_protocol::raid_history_detail_struct RaidHistoryDetailScore;
    std::uint64_t RaidHistoryDetailCode = 0;
    std::uint32_t RaidHistoryDetailLevel = 0, RaidHistoryDetailNowHp = 0, RaidHistoryDetailMaxHp = 0;
    using Parts = std::vector<Network::mission_protocol::raid_history_part_struct>;
    using PlayerRanking = std::vector<Network::mission_protocol::raid_ranking_struct>;
    using GuildRanking = std::vector<Network::mission_protocol::raid_ranking_guild_struct>;
    Parts RaidHistoryDetailParts;
    PlayerRanking RaidHistoryDetailPlayerRank;
    GuildRanking RaidHistoryDetailGuildRank;
    bool IsViewFeedDoom = false, IsViewFeedEvent = false;  // for the windows of the feed
    static void RequestFeed();                             // which is told as news are

    // ---- Rankings against a kind of boss, and against those of the week, where guilds compete
    using Codes = std::vector<std::uint32_t>;
    static Models::AnswerOf<std::uint64_t, std::uint32_t, std::uint32_t, std::uint32_t, const PlayerRanking&>
    AskRanking(std::uint64_t monsterCode, std::uint32_t places);
    static Models::AnswerOf<std::uint32_t,
                            const std::vector<Network::mission_protocol::raid_event_ranking_user_struct>&>
    AskWeeklyRecord(std::uint32_t code);  // the player's own
    static Models::AnswerOf<std::uint32_t,
                            const std::vector<Network::mission_protocol::raid_event_ranking_guild_struct>&>
    AskWeeklyRanking(std::uint32_t code, std::uint32_t places);
    static Models::AnswerOf<const std::vector<Network::mission_protocol::raid_event_reward_struct>&> AskWeeklyRewards(
        const Codes& codes);
    static Models::Answer ClaimWeeklyReward(std::uint32_t code);

private:
    enum class ENIGMA_CREATE_TYPE { Pop, Idle, Retreat, Death };
    void OnAddObject(FieldObjectData& one);
    void OnRecRaidEvent(std::uint32_t result, const Information& info);
    void OnResponceJoinRaidBattle(std::uint32_t raidid, std::uint32_t result);
    void OnResponseRaidResultScore(std::uint32_t result,
                                   const std::vector<Network::mission_protocol::raid_history_struct>& history);
    void OnResponseRaidUserHistory(const std::vector<Network::mission_protocol::raid_user_history_struct>& histories);
    void OnResponseRaidHistoryDetailResult(std::uint32_t result,
                                           const Network::mission_protocol::raid_history_detail_struct& score,
                                           std::uint32_t raidId, std::uint64_t raidCode, std::uint32_t level,
                                           std::uint32_t hp, std::uint32_t maxHp, const Parts& parts,
                                           const PlayerRanking& playerRanking, const GuildRanking& guildRanking);
    void OnRewardGiven(std::uint32_t result, std::uint32_t raidId);
    void OnRecvDamageNotify(const Network::mission_protocol::battle_damage_struct& damage);

    // ---- What is seen of it (RaidBossActions.cpp)
    void ActionEnigma(ENIGMA_CREATE_TYPE type);
    void PlayEnigmaAction();
    Routine CreateEnigma();
    void OnEnigmaAdvent();
    void CreateRaidBossEncountUI(Vector3 position);
    Routine ActionRaidBoss(std::uint32_t actionId);
    Routine FinishRaidBoss();
    void ResetEnigma();
    void ReserveRemoval();
    bool IsBossModelReady() const;

    std::uint32_t battleTotalScore_ = 0, askedDetail_ = 0;
    GameTime nextRewardsRequest_ = nullptr;
    std::uint32_t lastRaidId_ = 0;  // whose start was announced
    std::vector<std::uint32_t> reserveRemoveObjectIds_;
    HeldRoutine raidBossAction_, creation_;
    ENIGMA_CREATE_TYPE wantedAction_{};  // of what is being created
    HeldEffect encountUi_;               // over the boss
    Ref<SceneObject> enigmaObj_;         // how it appears over the area
    bool isEnigmaReady_ = false;         // it has its body
};

}  // namespace Norwend::Zoz
