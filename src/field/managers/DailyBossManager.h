#pragma once
#include "field/managers/BossBattleTimer.h"
#include "field/managers/RankingSender.h"
#include "models/OrderedMap.h"
#include "models/ServerManager.h"
#include "models/formation/PlayerPrefsFormation.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_player_return_struct.h"
#include "protocol/dailyboss_playerdata_struct.h"
#include "protocol/dailyboss_ranking_guilddata_struct.h"
#include "protocol/dailyboss_ranking_userdata_struct.h"
#include "protocol/legendaryboss_playerdata_struct.h"
#include "protocol/legendaryboss_ranking_guilddata_struct.h"
#include "protocol/legendaryboss_ranking_teamdata_struct.h"
#include "protocol/legendaryboss_ranking_userdata_struct.h"
#include "protocol/legendaryboss_team_member_struct.h"
#include "protocol/result_item_struct.h"

class BattleObjectData;

namespace Norwend::Zoz {

// A player's or a guild's place in the ranking of a boss.
struct DailyBossRankingInventory {
    std::uint32_t Rank = 0;
    std::string Name;  // empty for a guild
    std::uint64_t DamagePoint = 0;
    std::string GuildName;
    std::uint32_t AccountId = 0, GuildId = 0;
    std::uint64_t GuildFlagId = 0;
};
using LegendaryBossRankingInventory = DailyBossRankingInventory;

// A party's.
struct LegendaryBossAllPlayerRankingInventory {
    std::uint32_t Rank = 0;
    std::uint64_t ClearTime = 0, DamagePoint = 0;
    std::vector<Network::mission_protocol::legendaryboss_ranking_teammember_struct> TeamMemberData;
};

// Four kinds of bosses that are fought for points: those of the day and of the week, alone; legendary ones, and the
// challenge against these, also in a party. The server counts what counts; what is counted here is for the display.
class DailyBossManager : public Models::ServerManager<DailyBossManager>,
                         public BossBattleTimer,
                         public SavedFormations {
public:
    using BossType = NorwendData::BossType;
    using BossDifficulty = NorwendData::BossDifficulty;
    using Formation = Network::mission_protocol::battleformation_struct;
    static constexpr const char* DAILY_BOSS_PLAYER_PREFS_KEY = "dailyboss.formation";

    DailyBossManager();
    void InitializeManager();
    void FinalizeManager();

    // ---- The boss in play
    BossType CurrentBossType{};
    std::uint32_t CurrentBossCode = 0;
    BossDifficulty CurrentDifficulty{};
    bool IsBossChallenge = false;
    std::uint64_t CurrentDamagePoint = 0;
    std::uint32_t CurrentTryCount = 0, CurrentExtraTryLimit = 0;
    Ptr<const NorwendData::DailyBossData> CurrentDailyBossData;
    Ptr<const NorwendData::DailyBossDifficultyData> CurrentDailyBossDifficultyData;
    void SetBossType(BossType type);
    void SetDifficulty(BossDifficulty difficulty) { CurrentDifficulty = difficulty; }
    void UpdateLegendaryBossData(std::uint32_t code, BossDifficulty difficulty);
    void RequestDailyBossPlayerData(BossType type);
    void RequestLegendaryBossPlayerData(std::uint32_t bossCode);
    Event<> OnCompleteRcvDailyBossPlayerData, OnCompleteRcvLegendaryBossPlayerData;

    // ---- Into the battle, with the formation that was saved for the boss
    void BattleStart();
    void RequestAddTryLimit();
    Event<> OnCompleteRcvAddTryLimit;
    Event<> OnBattleStarted;            // the server leads into it now
    Event<const std::string&> OnError;  // a battle or a try is refused
    static std::string GetDeckName(const std::string& bossName);
    using SavedFormations::SaveFormationData;
    void SaveFormationData(std::uint32_t bossCode, const std::string& bossName,
                           const Models::BattleFormationTeam& team);
    // The team editor opens for this boss. What it saves is kept, also when no window is there to hear of it.
    void BeginEditing(std::uint32_t bossCode, const std::string& bossName) {
        SavedFormations::BeginEditing(bossCode, GetDeckName(bossName));
    }

    // ---- The party against a legendary boss. Its leader chooses.
    using PartyType = std::uint32_t;  // enum_bosschallenge_multiplay_mode
    using Members = std::vector<Network::mission_protocol::legendaryboss_team_member_struct>;
    std::uint32_t CurrentPartySelectedBossCode = 0;
    BossDifficulty CurrentPartySelectedDifficulty{};
    PartyType CurrentPartyBossType = 0;
    Members LegendaryBossTeamInfoList;
    bool HasUnsafeRegulation = false;  // for the windows of the party
    void ReflectLegendaryBossPartySelectedData();
    void ResetPartyBossType() { CurrentPartyBossType = 0; }
    std::uint32_t MaxMemberCount() const;
    void RequestLegendaryBossTeamData();
    void RequestLegendaryBossChangeStatus(std::uint32_t nextStatus);  // enum_legendaryboss_team_member_status
    void RequestLegendaryBossBeginReady(std::uint32_t bossCode, BossDifficulty difficulty, PartyType partyBossType);
    void RequestLegendaryBossUseFormation(const Formation& formation);
    Event<> OnCompleteRecvLegendaryBossTeamData, OnCompleteRecvUpdateLegendaryBossTeamData;

    // ---- The score of the running battle (DailyBossScore.cpp)
    std::uint64_t BattleTotalScore() const { return battleTotalScore_; }

    // ---- What a boss challenge has brought. It is shown in the field.
    struct BossChallengeDropReward {
        std::vector<Network::mission_protocol::result_item_struct> items;
        OrderedMap<std::uint64_t, std::uint32_t> GetItemCodeAndCountDictionary() const;
        void Clear() { items.clear(); }
    };
    BossChallengeDropReward DropReward;
    void ShowBossChallengeDropRewards();

    // ---- Rankings (DailyBossRankings.cpp). The key is a schedule's, or the code of a legendary boss.
    enum class RankingType { None, User, Guild, Friend };
    enum class RankingOption : std::uint32_t { None, All, SpecificId, Own };
    using Ids = std::vector<std::uint32_t>;
    using Ranking = std::vector<DailyBossRankingInventory>;
    static const RankingSender<std::uint32_t>& DailyRankingSender(RankingType type);
    static const RankingSender<std::uint32_t>& LegendaryRankingSender(RankingType type);
    Ranking AllDailyBossRankingInventoryList, FriendDailyBossRankingInventoryList, GuildDailyBossRankingInventoryList,
        OwnDailyBossRankingInventoryList, OwnDailyBossGuildsRankingInventoryList;
    Ranking FriendLegendaryBossRankingInventoryList, GuildLegendaryBossRankingInventoryList;
    std::vector<LegendaryBossAllPlayerRankingInventory> AllLegendaryBossRankingInventoryList;
    std::optional<LegendaryBossAllPlayerRankingInventory> OwnLegendaryBossRankingInventory;
    // Each list has been filled anew; daily and legendary ones share the first three.
    Event<> OnCompleteRcvAllUserRankingData, OnCompleteRcvFriendRankingData, OnCompleteRcvGuildRankingData,
        OnCompleteRcvOwnDailyRankingData, OnCompleteRcvOwnDailyGuildRankingData;
    Ptr<const DailyBossRankingInventory> OwnDailyBossRank() const;
    Ptr<const DailyBossRankingInventory> OwnDailyBossGuildRank() const;
    static void RequestOwnDailyRanking(std::uint32_t scheduleKey);
    static void RequestDailyGuildRanking(std::uint32_t scheduleKey);  // of the player's guild
    static void RequestDailyRanking(RankingType type, std::uint32_t scheduleKey, std::uint32_t begin,
                                    std::uint32_t end);
    static void RequestDailyRanking(RankingType type, std::uint32_t scheduleKey, const Ids& ids);
    static void RequestOwnLegendaryRanking(std::uint32_t bossCode);
    static void RequestLegendaryRanking(RankingType type, std::uint32_t bossCode, std::uint32_t begin,
                                        std::uint32_t end);
    static void RequestLegendaryRanking(RankingType type, std::uint32_t bossCode, const Ids& ids);

private:
    void FollowBattle();
    void LookUpDailyBoss();
    void RcvDailyBossPlayerData(std::uint32_t result,
                                const Network::mission_protocol::dailyboss_playerdata_struct& data);
    void RcvLegendaryBossPlayerData(std::uint32_t result,
                                    const Network::mission_protocol::legendaryboss_playerdata_struct& data);
    void RcvDailyBossBattleStart(std::uint32_t result);
    void RcvLegendaryBossBattleStart(std::uint32_t result);
    void RcvDailyBossAddTryLimit(std::uint32_t result, std::uint32_t addLimitCount);
    void RcvBattlePlayerReturn(const Network::mission_protocol::battle_player_return_struct& player_return);
    void RcvBossChallengeDropItemResult(const std::vector<Network::mission_protocol::result_item_struct>& items);
    void RcvLegendarybossTeamData(std::uint32_t code, std::uint32_t difficulty, const Members& members, PartyType mode);
    void RcvUpdateLegendarybossTeamData(std::uint32_t code, std::uint32_t difficulty, const Members& members,
                                        PartyType mode);
    void SetLegendaryBossTeamData(std::uint32_t code, std::uint32_t difficulty, const Members& members, PartyType mode);

    void RcvDailyBossUserRanking(std::uint32_t option,
                                 const std::vector<Network::mission_protocol::dailyboss_ranking_userdata_struct>& rows);
    void RcvDailyBossGuildRanking(
        std::uint32_t option, const std::vector<Network::mission_protocol::dailyboss_ranking_guilddata_struct>& rows);
    void RcvLegendaryBossAllUserRanking(
        std::uint32_t option, const Network::mission_protocol::legendaryboss_ranking_teamdata_struct& selfData,
        const std::vector<Network::mission_protocol::legendaryboss_ranking_teamdata_struct>& rankData);
    void RcvLegendaryBossFriendRanking(
        std::uint32_t option,
        const std::vector<Network::mission_protocol::legendaryboss_ranking_userdata_struct>& rows);
    void RcvLegendaryBossGuildRanking(
        std::uint32_t option,
        const std::vector<Network::mission_protocol::legendaryboss_ranking_guilddata_struct>& rows);

    void DailyTimerSet(std::uint64_t limit);
    void LegendaryTimerSet(std::uint64_t limit);
    void ActivateDailyScoreCounter(std::uint64_t damagePoint);
    void ActivateLegendaryScoreCounter(std::uint64_t damagePoint);
    void OnRecvDamageNotify(const Network::mission_protocol::battle_damage_struct& damage);
    void OnRecvConditionDamageNotify(const Network::mission_protocol::battle_condition_damage_struct& damage);
    void RcvFinishInitializeBattleAction();
    void AddBossDamage(const BattleObjectData& target, std::int32_t damage);
    bool IsScoreTarget(const BattleObjectData& target) const;
    void AddScore(const BattleObjectData& target, std::int32_t damage);

    Following battle_;
    float pointRate_ = 1;  // of each point of damage
    std::uint64_t battleTotalScore_ = 0;
    std::uint64_t bossCharacterCode_ = 0;                                      // of whom a daily battle is about
    std::map<std::uint32_t, std::vector<std::int32_t>> unknownTargetDamages_;  // of who isn't there yet
};

}  // namespace Norwend::Zoz
