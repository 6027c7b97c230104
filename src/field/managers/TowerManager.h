#pragma once
#include "field/managers/RankingSender.h"
#include "masterdata/Rows.h"
#include "models/Answer.h"
#include "models/ServerManager.h"
#include "models/formation/FormationCharacterHpData.h"
#include "models/formation/PlayerPrefsFormation.h"
#include "protocol/tower_playerdata_struct.h"
#include "protocol/tower_ranking_guilddata_struct.h"
#include "protocol/tower_ranking_userdata_struct.h"
#include "protocol/tower_schedule_data_struct.h"
#include "protocol/tower_skip_floor_struct.h"

namespace Norwend::Zoz {

// The kinds of towers. One of each is open at a time.
enum class TowerType : std::uint32_t { Talonwisp = 0, Elemental = 1, Beast = 2, Other = 3, Babel = 101 };

// How far the player has come in a tower.
struct TowerStructData {
    explicit TowerStructData(const Network::mission_protocol::tower_playerdata_struct& record);

    TowerType Type;
    std::uint32_t TowerCode;
    std::uint32_t FloorCode;  // the next one to fight; 0: none
    std::uint32_t HightestFloorCode;
    std::uint64_t TotalScore, TotalClearTime;
    bool IsAllCleared;
    Rows<NorwendData::TowerFloorData> AllFloorDataList;
    Ptr<const NorwendData::TowerData> TowerData;  // null for one that isn't in the tables
    std::vector<float> EnemyHpRateList;           // of those who wait on the next floor
    std::vector<FormationCharacterHpData> TowerCharacterList;

    Ptr<const NorwendData::TowerFloorData> FloorData(std::uint32_t floor) const;
    bool HasBegun() const;  // a floor is cleared, or somebody on either side is hurt
    bool IsCleared(std::uint32_t floor) const { return IsAllCleared || floor < FloorCode; }
};

// A player's or a guild's place in the ranking of a tower.
struct TowerRankingInventory {
    std::uint32_t Rank = 0;
    std::string Name;  // empty for a guild
    std::uint32_t Point = 0, ClearFloor = 0, TotalTime = 0;
    std::string GuildName;
    std::uint32_t AccountId = 0, GuildId = 0;  // one of them
    std::uint64_t GuildFlagId = 0;
};

// Towers are climbed floor by floor, one battle for each. Windows ask and are told here.
class TowerManager : public Models::ServerManager<TowerManager>, public SavedFormations {
public:
    using Formation = Network::mission_protocol::battleformation_struct;
    using Schedules = std::vector<Network::mission_protocol::tower_schedule_data_struct>;
    static constexpr const char *TOWER_PLAYER_PREFS_KEY = "tower.formation",
                                *TOWER_CHECKED_TOWER_PREFS_KEY = "tower.checkedTower";

    TowerManager();
    void InitializeManager();
    void FinalizeManager();

    // ---- Which towers there are
    std::uint32_t CurrentTowerSelectCode = 0;  // the group that the player chooses from; 0: all
    static void OpenTowerMenu(std::uint32_t towerEventCode);
    static Models::AnswerOf<const Schedules&> AskTowers();
    void RequestOpenTowerSelectWindow(std::uint32_t selectCode);
    void ExtractionSelectedData(Schedules& schedules) const;  // leaves those of the current group
    // Some are closed until the server says otherwise; their opening is shown once.
    static bool IsReleased(std::uint32_t towerSelectCode, std::uint32_t towerCode);
    static bool CanPlayReleaseEffect(std::uint32_t towerSelectCode, std::uint32_t towerCode);
    static void SendReleaseEffectEnd(std::uint32_t towerSelectCode, std::uint32_t towerCode);
    static std::vector<std::uint32_t> GetCheckedTowerList();  // that the player has looked at
    static void AddCheckedTowerList(std::uint32_t towerCode);

    // ---- The tower that is looked at
    std::optional<TowerStructData> Current;
    std::uint32_t SelectedFloor() const;  // the next one, unless the player has chosen another
    void SetSelectedFloor(std::uint32_t floor);
    Ptr<const NorwendData::TowerFloorData> GetCurrentFloorData() const;
    Ptr<const FormationCharacterHpData> GetTowerCharacterData(std::uint32_t serial) const;
    std::size_t GetTowerCharacterCount() const { return Current ? Current->TowerCharacterList.size() : 0; }
    bool IsRetryChallenge = false;  // the battle is on a floor that the player has cleared before
    bool IsAllCleared() const { return Current && Current->IsAllCleared; }
    void ClearCurrentTowerData() { Current.reset(); }

    void RequestTowerPlayerData(std::uint32_t towerEventCode);
    void RequestTowerBattleStart(std::uint32_t towerEventCode, const Formation& formation);
    void RequestTowerSelectedFloorBattleStart(std::uint32_t towerEventCode, std::uint32_t floor,
                                              const Formation& formation);
    void RequestTowerFloorSkip(std::uint32_t towerEventCode, std::uint32_t skipFloorCount);
    void RequestTowerReset(std::uint32_t towerEventCode);
    // The result and its text, which is that of an unknown error also for a success.
    Event<std::uint32_t, const std::string&> OnCompleteRcvTowerPlayerData, OnTowerBattleStart, OnTowerSkipFloor,
        OnTowerReset;
    static std::string GetErrorMessage(std::uint32_t result);

    // ---- Rankings (TowerRankings.cpp)
    enum class RankingType { None, User, Guild, Friend };
    enum class RankingOption : std::uint32_t { None, All, SpecificId, Own };
    using Ids = std::vector<std::uint32_t>;
    static const RankingSender<std::uint32_t>& SenderOf(RankingType type);
    std::vector<TowerRankingInventory> AllTowerRankingInventoryList, FriendTowerRankingInventoryList,
        GuildTowerRankingInventoryList, OwnTowerRankingInventoryList;
    Event<> OnCompleteRcvAllUserRankingData, OnCompleteRcvFriendRankingData, OnCompleteRcvGuildRankingData,
        OnCompleteRcvOwnRankingData;
    std::uint32_t OwnRank(RankingType type) const;  // 0: not known
    static void RequestRanking(RankingType type, std::uint32_t towerCode, std::uint32_t begin, std::uint32_t end);
    static void RequestRanking(RankingType type, std::uint32_t towerCode, const Ids& ids);
    static void RequestOwnRanking(std::uint32_t towerCode);

private:
    using Record = Network::mission_protocol::tower_playerdata_struct;
    void OpenTowerSelectWindow(const Schedules& schedules);
    void LookAt(const Record& towerdata);
    void RcvTowerPlayerData(std::uint32_t result, const Record& towerdata);
    void RcvTowerBattleStart(std::uint32_t result);
    void RcvTowerSkipFloor(std::uint32_t result, std::uint32_t event_type, std::uint32_t skipcount,
                           const Record& towerdata);
    void RcvTowerReset(std::uint32_t result, std::uint32_t event_type, const Record& towerdata);
    void RcvFinishInitializeBattleAction() { Answered(); }
    void RcvTowerUserRanking(std::uint32_t optionData,
                             const std::vector<Network::mission_protocol::tower_ranking_userdata_struct>& rows);
    void RcvTowerGuildRanking(std::uint32_t optionData,
                              const std::vector<Network::mission_protocol::tower_ranking_guilddata_struct>& rows);

    std::map<std::uint32_t, std::uint32_t> selectedFloor_;  // by tower, where it isn't the next one
    bool isOpeningSelectWindow_ = false;
};

}  // namespace Norwend::Zoz
