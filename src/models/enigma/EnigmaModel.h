#pragma once
#include <deque>
#include <map>

#include "masterdata/Rows.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/enigma/EnigmaHistoryData.h"
#include "models/enigma/FieldEnigmaBossData.h"
#include "models/formation/BattleFormation.h"
#include "models/formation/FormationCharacterHpData.h"
#include "protocol/enigma_ally_information_struct.h"
#include "protocol/enigma_order_struct.h"
#include "protocol/enigma_progress_information_struct.h"
#include "protocol/enigma_status_information_struct.h"
#include "protocol/enigma_time_information_struct.h"

namespace Norwend::Models {

// One Enigma of the season, as its menu shows it.
struct EnigmaTopMenuInformation {
    Ptr<const NorwendData::EnigmaData> enigmaData;
    Network::mission_protocol::enigma_status_information_struct statusData;
    Network::mission_protocol::enigma_progress_information_struct progressData;
};

// The Enigmas of a season: areas that a guild clears together. In such an area this knows its bosses, the orders that
// are given there and who is on which side's passive effects; outside of it, how the guild does, the team that the
// player sends there, and what has happened so far.
class EnigmaModel : public Model<EnigmaModel> {
public:
    using Order = Network::mission_protocol::enigma_order_struct;
    using Ally = Network::mission_protocol::enigma_ally_information_struct;
    using Allies = OrderedMap<std::uint32_t, Ally>;  // by account
    using Progress = Network::mission_protocol::enigma_progress_information_struct;
    using Score = Network::mission_protocol::enigma_score_information_struct;
    using Time = Network::mission_protocol::enigma_time_information_struct;
    using Statuses = std::vector<Network::mission_protocol::enigma_status_information_struct>;
    using Treasures = std::vector<Network::mission_protocol::enigma_treasure_information_struct>;
    using GuildRanking = std::vector<Network::mission_protocol::enigma_guild_ranking_struct>;
    using PlayerRanking = std::vector<Network::mission_protocol::enigma_player_ranking_struct>;
    using History = EnigmaHistoryData::History;
    using HistoryAccount = EnigmaHistoryData::Account;

    EnigmaModel();
    void OnRemoveReceiver() override;

    // ---- The area that the player is in
    bool isNowEnigmaMode = false;
    bool IsNowEnigmaMode() const { return isNowEnigmaMode; }
    std::uint32_t CurrentEnigmaCode = 0, CurrentEnigmaScore = 0;
    Ptr<const NorwendData::MobData> DisplayBossData;
    Allies AllyPlayerList;
    std::vector<std::uint32_t> AllyPassiveCodeList, EnemyPassiveCodeList;  // in force
    std::uint64_t ForceExitTime = 0;  // when everybody has to leave; 0 before it is cleared
    bool IsCleared() const { return ForceExitTime != 0; }
    bool IsPlayingCoreBrokenCutScene = false;

    Event<const Allies&> OnUpdateFieldAllyAccountData;
    Event<std::uint32_t> OnUpdateEnigmaScore;
    Event<std::uint64_t> OnUpdateEnigmaForceExitTime;

    void OnInitializeEnigmaArea(const Network::mission_protocol::enigma_area_initialize_struct& area);
    void OnAreaInitialize();  // any other area

    // ---- The season, by the times that the server has told last
    std::uint32_t CurrentEnigmaSeasonCode = 0;
    bool IsEnigmaChallengeablePeriod() const;
    std::optional<std::uint64_t> EnigmaSeasonEndTime() const;
    void SetRemainingTime(const Callback<std::uint64_t>& beforeStartTimeEvent,
                          const Callback<std::uint64_t>& afterStartTimeEvent, const Callback<>& timeInfoNotFound) const;
    Ptr<const NorwendData::EnigmaSeasonData> CurrentSeasonData()
        const;  // of the current Enigma; null for an unknown one
    std::uint32_t CurrentSeasonCode() const;

    // ---- Orders: what the guild is to do there. The player follows one.
    OrderedMap<std::uint32_t, Order> EnigmaOrderList;  // those that are accepted, by code
    std::deque<Order> NotificationQueue;               // not yet announced
    Event<Ptr<const Order>> OnUpdateActiveEnigmaOrder;
    Event<const Order&> OnUpdateAchievedEnigmaOrder;
    Event<bool> OnUpdateAcceptedTimeLimitEnigmaOrder;  // whether some order has a time limit
    Ptr<const Order> TargetEnigmaOrder() const;        // null without one
    void SetActiveEnigmaOrder();
    void SetActiveEnigmaOrder(std::uint32_t orderCode);
    void UpdateAcceptedTimeLimitEnigmaOrder();
    bool IsOrderTargetEnemy(const Zoz::MobFieldData& mob) const;

    // ---- Bosses
    std::map<std::uint32_t, FieldEnigmaBossData::Records> EnigmaBossList;  // by their place in the block
    std::vector<FieldEnigmaBossData> GetFieldEnigmaBossList() const;       // those in view
    std::optional<FieldEnigmaBossData> GetMatchFieldEnigmaBossData(const Zoz::MobFieldData& mob) const;

    // ---- Menu, ranking, board and results (EnigmaGuild.cpp)
    Event<const std::vector<Ally>&> OnUpdateGuildMemberData;
    Event<const Progress&> OnUpdateEnigmaProgressInformation;
    Event<const Score&, const GuildRanking&, const GuildRanking&, const PlayerRanking&> OnUpdateEnigmaRanking;
    Event<bool> OnUpdateEnigmaBoardNewMessage;
    void OpenEnigmaTopMenu();
    void OpenEnigmaSeasonResult();
    void UpdateLatestBoardMessageTime();
    void ReuqestEnigmaTopInformation();
    void RequestEnigmaProgress(std::uint32_t enigmaCode);
    void RequestEnigmaRanking();
    void RequestEnigmaResultInformation();
    void RequestEnigmaBoard();
    void RequestGuildMemberInfo();
    static std::uint64_t LastCheckedEnigmaBoardTime();  // seconds
    static void SetLastCheckedEnigmaBoardTime(std::uint64_t milliseconds);
    // Asks for the progress of one Enigma after the other. Without a connection it only ends.
    Routine GetEnigmaTopMenuInformationRoutine(Statuses statusInfos,
                                               Callback<const std::vector<EnigmaTopMenuInformation>&> onComplete);

    // ---- The team, and how often each character may still go (EnigmaFormation.cpp)
    static constexpr std::uint32_t kMaxMember = 3;
    Shared<BattleFormation> battleFormation;  // null until the server has told it
    std::vector<Zoz::EnigmaFormationCharacterHpData> CharacterHpList;
    void RequestGetFormation();
    void ReuqestUpdateFormation(const BattleFormation& formation);
    void OnInitializeAreaImmediatelyFollowing();
    void OnFinishInitializeArea();
    bool IsEmptyBattleFormation() const;
    bool IsOrganizedEvenOnce() const;              // for the current Enigma
    Shared<BattleFormation> GetFormation() const;  // a copy that may be changed; made of the normal team at first
    static BattleFormation CopyDefaultFormation();
    bool IsAvailableCharacter(std::uint32_t serial) const;
    struct UseCount {
        std::uint32_t left = 0, max = 0;
    };
    std::optional<UseCount> GetUseCount(const CharacterInventoryInfo& character) const;  // none outside of a season
    std::int32_t GetRemainingUseCountForSort(std::uint64_t characterSerial, bool isDescending) const;

    // ---- What has happened (EnigmaHistories.cpp). Account 0 stands for all.
    static constexpr std::uint32_t OnceHistoryRequestNum = 10;
    static constexpr const char* SawHistoryPrefsKey = "Enigma.SawHistoryIndexes";
    std::map<std::uint32_t, EnigmaHistoryData> EnigmaHistoryDict;  // by Enigma
    Event<const History&> OnUpdateEnigmaHistory;                   // the entry to show; an empty one when there is none
    void RequestEnigmaHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t startIndex,
                              std::uint32_t rangeBefore, std::uint32_t rangeAfter);
    void RequestDefaultHistory();
    void RequestLatestHistory(std::uint32_t enigmaCode, std::uint32_t accountId);
    void RequestNextHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t currentIndex);
    void RequestPrevHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t currentIndex);
    void RequestOldestHistory(std::uint32_t enigmaCode, std::uint32_t accountId);
    History GetLatestHistory(std::uint32_t enigmaCode, std::uint32_t accountId) const;
    std::optional<History> GetHistory(std::uint32_t enigmaCode, std::uint32_t index, std::uint32_t accountId) const;
    History GetNeareastHistory(std::uint32_t enigmaCode, std::uint32_t index, bool isPrev,
                               std::uint32_t accountId) const;
    std::vector<EnigmaHistoryLogData> GetAllPrevHistoryLogs(std::uint32_t enigmaCode, std::uint32_t index,
                                                            std::uint32_t accountId) const;
    bool IsEmptyHistory(std::uint32_t enigmaCode) const { return GetLatestHistory(enigmaCode, 0) == History(); }
    std::map<std::uint32_t, HistoryAccount> GetJoinedAccounts(std::uint32_t enigmaCode) const;
    HistoryAccount GetJoinedAccout(std::uint32_t enigmaCode, std::uint32_t accountId) const;
    static void SaveSawHistoryIndex(std::uint32_t enigmaCode, std::uint32_t index);  // the player has seen it
    bool IsSawHistory(std::uint32_t enigmaCode, std::uint32_t index) const;  // true while it is new to the player

private:
    using WorldResult = Network::mission_protocol::enigma_world_result_information_struct;
    using Passives = Network::mission_protocol::enigma_passive_information_struct;
    using Formations = std::vector<Network::mission_protocol::battleformation_struct>;
    using CharacterStates = std::vector<Network::mission_protocol::enigma_character_information_struct>;

    void OnReceiveEnigmaInformation(const Network::mission_protocol::enigma_information_struct& enigma);
    void OnReceiveAllyInformation(const std::vector<Ally>& allies);
    void OnReceivePassiveInformation(const Passives& passives);
    void OnReceiveEnigmaClear(std::uint64_t clearExtendTime);
    void OnReceiveBossInformation(const FieldEnigmaBossData::Records& bosses);

    void OnReceiveOrderInformation(const std::vector<Order>& orders) { UpdateOrders(orders, true); }
    void UpdateOrders(const std::vector<Order>& orders, bool needNotification);
    void OnNoticeOrder(const Order& order);

    void OnReceiveEnigmaTopInformation(std::uint32_t seasonCode, const Statuses& statuses, const Time& time,
                                       const Score& score, const Treasures& treasures);
    void OnReceiveEnigmaProgress(const Progress& progress);
    void OnReceiveEnigmaRaking(const Score& self, const GuildRanking& top, const GuildRanking& around,
                               const PlayerRanking& inGuild);
    void OnReceiveEnigmaResultInformation(std::uint32_t seasonCode, const WorldResult& world, const Score& score,
                                          const Treasures& treasures);
    void OnReceiveEnigmaBoard(const std::vector<Network::mission_protocol::enigma_board_message_struct>& messages);
    void OnReceiveEnigmaGuildMember(const std::vector<Ally>& members);

    // What opens windows (ui/features/enigma/EnigmaModelWindows.cpp)
    static void PlayEnigmaTopMenuTutorial();
    static void ShowTopMenu(std::uint32_t seasonCode, const Statuses& statuses, const Time& time, const Score& score,
                            const Treasures& treasures);
    static void ShowSeasonResult(std::uint32_t seasonCode, const WorldResult& world, const Score& score,
                                 const Treasures& treasures);

    void OnReceiveEnigmaFormation(const Formations& formations, const CharacterStates& characters);
    void OnReceiveUpdateEnigmaFormation(std::uint32_t result, const Formations& formations,
                                        const CharacterStates& characters);
    void OnUpdateInventory(const Network::mission_protocol::inventory_struct& changed,
                           const std::vector<Network::mission_protocol::serial_item_struct>& deleted);
    Ptr<const Zoz::EnigmaFormationCharacterHpData> StateOf(std::uint64_t serial) const;
    bool CanBeUsed(const Zoz::EnigmaFormationCharacterHpData& character) const;

    void OnReceiveEnigmaHistories(const std::vector<History>& histories, const std::vector<HistoryAccount>& accounts);
    void StepHistory(std::uint32_t enigmaCode, std::uint32_t accountId, std::uint32_t currentIndex, bool isPrev);
    const EnigmaHistoryData& HistoriesOf(std::uint32_t enigmaCode) const;  // empty for an unknown one

    Time timeInfo_;
    std::uint32_t targetEnigmaOrderCode_ = 0;
    NorwendData::List<NorwendData::EnigmaBossData> enigmaBossDataList_;  // of the current Enigma

    // What the next answer is for.
    bool shouldOpenEnigmaTopMenu_ = false, shouldOpenEnigmaSeasonResult_ = false,
         shouldUpdateLatestBoardMessageTime_ = false;
    // Answers come in the order of the requests, also those that nobody waits for any more.
    unsigned progressRequests_ = 0, progressAnswers_ = 0;
    Progress lastProgress_;

    struct HistoryRequestParam {
        std::uint32_t EnigmaCode = 0, Index = 0, AccountId = 0;
        bool IsRequestPrev = false;
    };
    std::optional<HistoryRequestParam> historyRequest_;  // the step that waits for more of the history
};

}  // namespace Norwend::Models
