#pragma once
#include "models/Model.h"
#include "models/arena/ArenaInfo.h"

class Label;
class WindowBase;
template <class T>
class OrNull;

namespace Norwend::Models {

// Seasons in which players attack the teams that others have left to defend them. Each character attacks once a season.
class ArenaModel : public Model<ArenaModel> {
public:
    static constexpr std::uint32_t ArenaDeckCount = 3;  // teams that defend the player
    static constexpr std::uint32_t ArenaDeckMaxMember = 6;
    static constexpr std::uint32_t ArenaRequestRankCount = 10;
    static constexpr double opponentRefreshMinTime = 10;

    using Formation = Shared<BattleFormation>;
    using Ranking = std::vector<ArenaPlayerRankInfo>;
    using Opponents = std::vector<ArenaOpponentDeckInfo>;
    using History = std::vector<ArenaBattleHistoryInfo>;
    using Rewards = std::map<std::uint32_t, ArenaRewardInfo>;  // by score

    ArenaModel();

    Shared<ArenaInfo> CurrentArenaInfo;                     // null until the server has told it
    Shared<ArenaInfo> PreviosArenaInfo;                     // null until somebody has asked for it
    std::optional<ArenaSeasonResultInfo> SeasonResultInfo;  // of the last season, as long as it is news
    Formation AttackFormation;                              // one team, made when it is first needed
    Formation DefenseFormation;                             // as the server has it; null without one
    Formation EditDefenseFormation;                         // as the player is changing it
    std::uint32_t SelfAttackTeamBP = 0;                     // of the strongest team that the player could have
    std::optional<std::vector<std::uint32_t>> SelfDefenseBPList;
    std::vector<std::uint32_t> ParticipatedCharacaterList;  // who has attacked this season
    std::uint32_t ParticipatedHeroCount = 0;
    std::map<std::uint32_t, Ranking> PreviousRankDict;  // of the last season, by type: it doesn't change any more
    std::optional<Opponents> PrevOpponentDeckInfoList;  // the last offer
    bool ReopenArenaOpponentWnd = false;                // after the battle

    // ---- Windows
    bool IsArenaAvaliable();
    static void RequestOpenArenaTopMenu();
    static void RequestOpenOpponentWindow();
    void ReOpenArenaMenu();  // after a battle
    void ClearPreviousOpponentPlayerInfo() { ReopenArenaOpponentWnd = false; }
    static void ClearPrevOpponentDeckInfo() { Get().PrevOpponentDeckInfoList.reset(); }
    static std::string GetRankString(std::uint32_t rank);
    static std::string GetRankTopString(const ArenaRewardInfo& reward);
    static void SetupPlayerBaseDisplayInfo(OrNull<Label> rankLabel, OrNull<Label> scoreLabel, std::uint32_t rank,
                                           std::uint32_t score, bool empty);
    static const Rewards& GetArenaRewardInfo(const ArenaInfo& arena);

    // ---- Requests. Each answer goes to the callback of the latest one; without a connection nothing happens.
    bool SendRequestDefaultTopArenaInfo(const Callback<>& onRecv);
    void RequestPreviousArenaInfo(const Callback<>& onRecv);  // a refusal is told to the player
    void SendRequestRankInfo(std::uint32_t arenaCode, std::uint32_t rankingType,
                             const Callback<const Ranking&>& onRecv);
    void SendRequestEnemyDeck(const Callback<const Opponents&>& onRecv);
    static void RequestRefreshEnemyDeck(const Callback<const Opponents&>& onRecv) {
        Get().SendRequestEnemyDeck(onRecv);
    }
    void RequestEditDefenseTeam(const Callback<bool>& onResult);
    // Somebody who has attacked before is told of first, if anybody listens.
    void ReqeustStartBattle(const ArenaOpponentDeckInfo& opponent, const Callback<>& onDetectedParticipateChara,
                            const Callback<>& onFailed);
    void RequestBattleHistory(std::uint32_t historyType, const Callback<std::uint32_t, const History&>& onRecv);

    // ---- When new opponents may be fetched; none: now
    GameTime GetOpponentRefreshTimeLeft() const { return refreshOpponentTime_; }
    void SetupNextOpponentRefreshTime();
    void ClearNextOpponentRefreshTime() { refreshOpponentTime_ = nullptr; }

    // ---- Teams
    bool ExistAttackTeam() const;  // some hero hasn't attacked yet
    bool IsCharacterUsed(std::uint32_t serial) const;
    bool IsBonusChara(Ptr<const NorwendData::CharacterData> character) const;  // of the current season
    Formation GetAttackFormation();                                            // null when none can be made
    Ptr<BattleFormationTeam> GetAttackFormationTeam();
    bool ReCreateAttackFomration();
    std::vector<std::uint32_t> GetRegisteredDefenseTeamCharacterSerials(bool isEditMode) const;
    static Formation CopyBattleFormation(const Formation& formation);
    void CalculateBp();

private:
    void OnTopInformation(const arena_season_information_struct& season, const std::vector<std::uint32_t>& used,
                          const BattleFormation::Records& defense,
                          const std::vector<arena_season_result_information_struct>& lastResults);
    void OnPreviousSeason(std::uint32_t result, const arena_season_information_struct& season);
    void OnRanking(std::uint32_t arenaCode, std::uint32_t rankingType, const std::vector<arena_ranking_struct>& lines);
    void OnOpponents(std::uint32_t result, const std::vector<arena_enemy_deck_information>& decks);
    void OnBattleRefused(std::uint32_t result);
    void OnDefenseStored(std::uint32_t result);
    void OnHistory(std::uint32_t historyType, const std::vector<arena_battle_history_struct>& battles);
    void OnReOpen();
    bool IsPreviousSeason(std::uint32_t arenaCode) const;

    // What opens windows (ui/features/arena/ArenaModelWindows.cpp).
    void ShowTop();
    void ShowSeasonResult(const Callback<WindowBase&>& onClosed);
    static void ShowOpponents(const std::optional<Opponents>& opponents);  // none: the window waits for its time
    static void CloseNotice();

    GameTime refreshOpponentTime_ = nullptr;
    bool isAvailable_ = false;
    Rewards rewards_;
    Callback<> onRecvRequestDefaultTopArenaInfo, onRecvPreviousArenaInfo, onRecvRequestBattleStartError;
    Callback<const Ranking&> onRecvRequestRankInfo;
    Callback<bool> onRecvRequestEditDefenseTeam;
    Callback<const Opponents&> onRecvRequestOpponentDeckInfo;
    Callback<std::uint32_t, const History&> onRecvRequestBattleHistory;
};

}  // namespace Norwend::Models
