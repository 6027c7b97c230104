/*
 * Receives from the server how a battle ended and how its clocks run, and holds what is needed to
 * show the outcome. The plain structs carry the data of one result. For bosses, towers, wars and
 * arenas, paired handlers meet in one Add method and differ there by a flag, so a change to that
 * method touches both. What is to be shown waits as a callable in reserved_, put there by Reserve
 * and dropped by Clear.
 */
#pragma once
#include <functional>

#include "models/ServerListener.h"
#include "protocol/bonus_value_struct.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/result_character_param_struct.h"
#include "protocol/result_item_struct.h"
#include "protocol/towerbattle_result_struct.h"
#include "protocol/war_character_struct.h"

class BattleManager;

// What the player gets for a battle that is won.
struct DataResultWin {
    using Items = std::vector<Norwend::Network::mission_protocol::result_item_struct>;
    using Bonuses = std::vector<Norwend::Network::mission_protocol::bonus_value_struct>;

    std::uint32_t effectid = 0;
    // Lists of single bonuses, not totals. Both have the same type, so CalcBonusValue takes
    // either.
    Bonuses gotExps{}, gotGolds{};
    Items gotItems{}, gotPartyBonusItems{};
    Items overItems{};  // there was no room for them
    std::vector<Norwend::Network::mission_protocol::result_character_param_struct> resultCharacters{};
    Norwend::Network::mission_protocol::drama_struct drama{};
    Norwend::Network::mission_protocol::characterinformation_struct dropmonster{};  // that wants to join; or none
};
struct DataResultLose {
    std::uint32_t type = 0;
    std::uint32_t recover_expense = 0;  // stones to go on
    std::uint32_t timeout = 0;          // seconds to decide
    std::uint32_t buff_count = 0, buff_limit = 0;
};
// OnRecvWarBattleResultWin and OnRecvWarBattleResultLose fill this by position. The three lists
// share a type, and so do the two numbers, so reordering them here would still compile and mix up
// the values.
struct DataWarBattleResult {
    using Characters = std::vector<Norwend::Network::mission_protocol::war_character_struct>;
    Characters alreadyDead{}, dead{}, live{};
    std::uint32_t hpDecrease = 0, score = 0;
};
// Filled by position too: an arena notice with current 1200 and earned 30 gives CurrentScore 1200
// and EarnedScore 30.
struct DataArenaBattleResult {
    std::uint32_t CurrentScore = 0, EarnedScore = 0;
};

// How a battle ends, as the server tells, and its clocks. The last result of a frame is shown in the next one.
class BattleResults : public Norwend::Models::ServerListener {
public:
    explicit BattleResults(BattleManager& battle);
    void OnUpdate();  // each frame
    // Drops a result that still waits, so it won't be shown, and marks that no tower battle goes
    // on.
    void Clear() {
        reserved_ = nullptr;
        towerStart_ = 0;
    }
    std::uint64_t TowerStart() const { return towerStart_; }  // when a battle in a tower began; 0: none goes on

    static std::uint32_t CalcBonusValue(const DataResultWin::Bonuses& bonuses);

private:
    using Items = DataResultWin::Items;
    using Tower = Norwend::Network::mission_protocol::towerbattle_result_struct;
    using WarCharacters = DataWarBattleResult::Characters;
    // Replaces whatever waited before. The callable outlives the handler that made it, so it must
    // capture its data by value: references to the handler's parameters would dangle by the time
    // it runs. It must be copyable, as std::function demands.
    template <class F>
    void Reserve(F show) {
        reserved_ = show;
    }
    void BeginToShow(const Event<>* end);

    // The parameters come in the order of the fields of DataResultWin. Neighbours of the same
    // type, such as experience and gold or the three item lists, can be swapped without an error
    // from the compiler.
    void OnRecvResultWin(
        std::uint32_t effectId, const DataResultWin::Bonuses& experience, const DataResultWin::Bonuses& gold,
        const Items& items, const Items& partyBonusItems, const Items& overItems,
        const std::vector<Norwend::Network::mission_protocol::result_character_param_struct>& characters,
        const Norwend::Network::mission_protocol::drama_struct& drama,
        const Norwend::Network::mission_protocol::characterinformation_struct& monster);
    // Five numbers of one type, in the order of the fields of DataResultLose.
    void OnRecvResultLose(std::uint32_t type, std::uint32_t recoverExpense, std::uint32_t timeout,
                          std::uint32_t buffCount, std::uint32_t buffLimit);
    void OnRecvResultForceEnd();
    void OnRecvRaidBattleResult(std::uint32_t result);
    void OnRecvDailyBossBattleResult(std::uint32_t type, std::uint64_t highest, std::uint64_t damage) {
        AddBossBattleResult(type, highest, damage, false);
    }
    void OnRecvLegendaryBossBattleResult(std::uint32_t type, std::uint64_t highest, std::uint64_t damage) {
        AddBossBattleResult(type, highest, damage, true);
    }
    // Serves the daily and the legendary boss, whose notices carry the same three values;
    // isLegendary tells them apart.
    void AddBossBattleResult(std::uint32_t type, std::uint64_t highest, std::uint64_t damage, bool isLegendary);
    void OnRecvAreaBossBattleResult(std::uint32_t type, const Items& dropItems, const Items& overItems);
    void OnRecvTowerBattleResultWin(std::uint32_t tower, std::uint32_t floor, const Tower& result) {
        AddTowerBattleResult(tower, floor, result, true);
    }
    void OnRecvTowerBattleResultLose(std::uint32_t tower, std::uint32_t floor, const Tower& result) {
        AddTowerBattleResult(tower, floor, result, false);
    }
    void AddTowerBattleResult(std::uint32_t tower, std::uint32_t floor, const Tower& result, bool isWin);
    // The braces copy the lists into a temporary that lives until AddWarBattleResult returns. What
    // is shown later needs a copy of its own.
    void OnRecvWarBattleResultWin(const WarCharacters& alreadyDead, const WarCharacters& dead,
                                  const WarCharacters& live, std::uint32_t hpDecrease, std::uint32_t score) {
        AddWarBattleResult({alreadyDead, dead, live, hpDecrease, score}, true);
    }
    void OnRecvWarBattleResultLose(const WarCharacters& alreadyDead, const WarCharacters& dead,
                                   const WarCharacters& live, std::uint32_t hpDecrease, std::uint32_t score) {
        AddWarBattleResult({alreadyDead, dead, live, hpDecrease, score}, false);
    }
    void AddWarBattleResult(const DataWarBattleResult& result, bool isWin);
    void OnRecvArenaBattleResultWin(std::uint32_t current, std::uint32_t earned) {
        AddArenaBattleResult({current, earned}, true);
    }
    void OnRecvArenaBattleResultLose(std::uint32_t current, std::uint32_t earned) {
        AddArenaBattleResult({current, earned}, false);
    }
    void AddArenaBattleResult(const DataArenaBattleResult& result, bool isWin);
    void TakeItems(const DataResultWin& result) const;

    void OnRecvResultEscape();
    void OnEnigmaCharacterNotAvailable();

    // ---- Clocks
    void OnRecvBattleUpdateLimitTime(std::uint64_t limit);
    // The daily, legendary and area bosses have the same three timer notices: one value to set,
    // one to start, two to pause. The two values of a pause share a type, so their order matters.
    void OnRecvDailyBossTimerSet(std::uint64_t left);
    void OnRecvDailyBossTimerStart(std::uint64_t end);
    void OnRecvDailyBossTimerPause(std::uint64_t pause, std::uint64_t end);
    void OnRecvLegendaryBossTimerSet(std::uint64_t left);
    void OnRecvLegendaryBossTimerStart(std::uint64_t end);
    void OnRecvLegendaryBossTimerPause(std::uint64_t pause, std::uint64_t end);
    void OnRecvAreaBossTimerSet(std::uint64_t left);
    void OnRecvAreaBossTimerStart(std::uint64_t end);
    void OnRecvAreaBossTimerPause(std::uint64_t pause, std::uint64_t end);
    void OnRecvTowerTimerStart(std::uint64_t start);

    // Held by reference, so the battle must outlive this listener.
    BattleManager& battle_;
    // Empty when nothing waits, as after Clear. Calling an empty std::function throws, so it has
    // to be tested first.
    std::function<void()> reserved_;  // shows the result
    std::uint64_t towerStart_ = 0;
};
