#pragma once
#include "core/GameTime.h"
#include "masterdata/Rows.h"
#include "masterdata/Views.h"
#include "models/formation/BattleFormation.h"
#include "protocol/Forward.h"

// What the arena's windows show, made of the server's records.

namespace Norwend::Models {

using Network::mission_protocol::arena_battle_history_struct;
using Network::mission_protocol::arena_character_struct;
using Network::mission_protocol::arena_enemy_deck_information;
using Network::mission_protocol::arena_ranking_struct;
using Network::mission_protocol::arena_season_information_struct;
using Network::mission_protocol::arena_season_result_information_struct;

struct ArenaSeasonResultInfo {
    explicit ArenaSeasonResultInfo(const arena_season_result_information_struct& result);
    std::uint32_t ArenaCode, Rank, Score;
};

// A line of a ranking.
struct ArenaPlayerRankInfo {
    explicit ArenaPlayerRankInfo(const arena_ranking_struct& line);
    std::uint32_t Rank, Score, AccountId;
    std::string AccountName;
    std::uint32_t GuildId;  // 0: none
    std::string GuildName;
    Ptr<const NorwendData::GuildFlagData> FlagData;
};

// Somebody in a team, who needn't be the player's. Without a code the place is empty.
struct ArenaBattleCharacterInfo {
    explicit ArenaBattleCharacterInfo(const arena_character_struct& character);
    std::uint32_t SerialId = 0, Level = 0;
    std::uint64_t CharacterCode = 0;
    std::uint32_t Gender = 0, Bp = 0;
    Ptr<const NorwendData::CharacterData> CharacterData;
};

// A team that the player may attack.
struct ArenaOpponentDeckInfo {
    ArenaOpponentDeckInfo(const arena_enemy_deck_information& deck, std::uint32_t selfBattlePower);

    std::uint32_t DeckId, Rank, Score, AccountId;
    std::string AccountName;
    std::uint32_t GuildId;
    std::string GuildName;
    Ptr<const NorwendData::GuildFlagData> FlagData;
    std::uint32_t Bp = 0;
    std::uint32_t DefeatScore;     // what a victory is worth
    std::uint64_t CachedDeckTime;  // the server wants it back, to know whether the team is still the same
    std::vector<std::pair<std::uint32_t, ArenaBattleCharacterInfo>> CharactereDict;  // by serial, as they were sent
    BattleFormationTeam Team;
    float BpRate = 0;  // percent of the player's own battle power
    bool IsChallengeBattle = false;
    Ptr<const NorwendData::ArenaSelectEnemyDeckData> LevelData;  // how strong that is

    Ptr<const NorwendData::CharacterData> GetLeaderCharaData() const;
};

// What a score earns.
class ArenaRewardInfo {
public:
    ArenaRewardInfo() = default;
    ArenaRewardInfo(std::uint32_t score, std::uint64_t lotteryCode);

    struct RewardItemInfo {
        NorwendData::INorwendItemData item;
        std::uint32_t count;
    };
    std::uint32_t Score = 0;
    std::uint64_t RewarItemCode = 0;
    std::vector<RewardItemInfo> RewardItemList;
    bool Activing = false;  // the next one to reach
};

struct ArenaBattleHistoryInfo {
    explicit ArenaBattleHistoryInfo(const arena_battle_history_struct& battle);
    std::string BattleTimeString;
    bool IsAttackWon;
    std::string AttackerName, DefenderName;
    std::uint32_t AttackerRank, DefenderRank;
    std::vector<ArenaBattleCharacterInfo> AttackerCharacterList, DefenderCharacterList;
};

// A season, as it stands for the player.
class ArenaInfo {
public:
    ArenaInfo() = default;
    explicit ArenaInfo(const arena_season_information_struct& season);
    explicit ArenaInfo(const NorwendData::ArenaData& season);  // one that is still to come

    std::uint32_t ArenaTableCode = 0;
    Ptr<const NorwendData::ArenaData> ArenaTableData;
    Shared<ArenaInfo> NextArenaInfo;  // after the last battle of this one
    GameTime EntryStartTime, BattleStartTime, BattleEndTime, NowTime;
    GameTime CountDownTime = nullptr;
    std::vector<Ptr<const NorwendData::CharacterData>> BonusCharacterDataList;
    std::uint32_t SeasonPhase = 0;  // enum_arena_season_phase
    std::uint32_t EntryState = 0;   // enum_arena_entry_status
    std::optional<ArenaPlayerRankInfo> SelfRankInfo;
    Ptr<const NorwendData::PassiveSkillData> EnemyPasssiveSkillData;  // of all opponents
    NorwendData::List<NorwendData::ArenaDefenseDeckSetData> DefenseDeckSetDataList;
    std::uint32_t SelfAttackScore = 0, SelfDefenseScore = 0, SelfRank = 0;
    std::string CurrentStateStartStr, CurrentStateEndStr, CurrentStateStr, ToNextStateTimeLeftStr;

    std::uint32_t SelfTotalScore() const { return SelfAttackScore + SelfDefenseScore; }
    bool IsEmpty() const { return !ArenaTableCode || !ArenaTableData; }
    bool IsBeforeEntry() const { return SeasonPhase == 0; }
    bool IsInEntry() const { return SeasonPhase == 1; }
    bool IsInBattle() const { return SeasonPhase == 2; }
    bool IsOver() const { return SeasonPhase == 3; }
    bool IsEntried() const { return EntryState == 1; }
    bool IsBonusChara(Ptr<const NorwendData::CharacterData> data) const;

private:
    void SetupBonusChara();
    void SetupPhase();
};

}  // namespace Norwend::Models
