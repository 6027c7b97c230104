/*
 * Receives how a battle ended and what its clocks say. An ending isn't shown when it arrives: its
 * handler packs the data into a function for reserved_, and OnUpdate runs that once the field
 * scene exists and no event scene is playing. The function then tidies up, mostly through
 * BeginToShow, and hands the data to the scene's BattleEnd. Clocks go the direct way: the battle's
 * state is set first, then an event tells the listeners. The refusals only speak to the battle
 * display, if there is one.
 */
#include "BattleResults.h"

#include <cmath>
#include <limits>

#include "battle/party/BattleCourse.h"
#include "battle/party/BattleManager.h"
#include "core/GameTime.h"
#include "field/managers/DailyBossManager.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/FieldScene.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Items.h"
#include "models/arena/ArenaModel.h"
#include "models/chat/ChatLogModel.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/inventory/AutoSellModel.h"
#include "models/inventory/GetRareItemInformationModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/battle/UIBattleMain.h"

using namespace Norwend;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DailyBossManager;
using Norwend::Zoz::FieldScene;

BattleResults::BattleResults(BattleManager& battle) : battle_(battle) {
    using Server = Models::DispatcherClient;
    using R = BattleResults;
    On(&Server::A2C_battle_result_win, &R::OnRecvResultWin);
    On(&Server::A2C_battle_result_lose, &R::OnRecvResultLose);
    On(&Server::A2C_response_battle_escape, &R::OnRecvResultEscape);
    On(&Server::A2C_battle_result_force_end, &R::OnRecvResultForceEnd);
    On(&Server::A2C_raid_battle_result, &R::OnRecvRaidBattleResult);
    On(&Server::A2C_battle_update_limittime, &R::OnRecvBattleUpdateLimitTime);
    On(&Server::A2C_dailybossbattle_result, &R::OnRecvDailyBossBattleResult);
    On(&Server::A2C_dailyboss_timer_set, &R::OnRecvDailyBossTimerSet);
    On(&Server::A2C_dailyboss_timer_start, &R::OnRecvDailyBossTimerStart);
    On(&Server::A2C_dailyboss_timer_pause, &R::OnRecvDailyBossTimerPause);
    On(&Server::A2C_legendarybossbattle_result, &R::OnRecvLegendaryBossBattleResult);
    On(&Server::A2C_legendaryboss_timer_set, &R::OnRecvLegendaryBossTimerSet);
    On(&Server::A2C_legendaryboss_timer_start, &R::OnRecvLegendaryBossTimerStart);
    On(&Server::A2C_legendaryboss_timer_pause, &R::OnRecvLegendaryBossTimerPause);
    On(&Server::A2C_areaboss_timer_set, &R::OnRecvAreaBossTimerSet);
    On(&Server::A2C_areaboss_timer_start, &R::OnRecvAreaBossTimerStart);
    On(&Server::A2C_areaboss_timer_pause, &R::OnRecvAreaBossTimerPause);
    On(&Server::A2C_areabossbattle_result, &R::OnRecvAreaBossBattleResult);
    On(&Server::A2C_towerbattle_result_win, &R::OnRecvTowerBattleResultWin);
    On(&Server::A2C_towerbattle_result_lose, &R::OnRecvTowerBattleResultLose);
    // Shares the handler of a defeat, so both are shown the same way.
    On(&Server::A2C_towerbattle_result_limitover, &R::OnRecvTowerBattleResultLose);
    On(&Server::A2C_tower_timer_start, &R::OnRecvTowerTimerStart);
    On(&Server::A2C_war_battle_result_win, &R::OnRecvWarBattleResultWin);
    On(&Server::A2C_war_battle_result_lose, &R::OnRecvWarBattleResultLose);
    On(&Server::A2C_notify_enigma_character_not_available, &R::OnEnigmaCharacterNotAvailable);
    On(&Server::A2C_arena_battle_result_win, &R::OnRecvArenaBattleResultWin);
    On(&Server::A2C_arena_battle_result_lose, &R::OnRecvArenaBattleResultLose);
}

// ---- From the message to the screen

void BattleResults::OnUpdate() {
    const auto scene = FieldScene::GetInstance();
    // The result stays reserved until a later frame finds the scene ready, so nothing is lost by
    // waiting.
    if (!reserved_ || !scene || scene->IsPlayingEventScene())
        return;
    // The slot is emptied before the function runs: it is shown once, and a result reserved
    // meanwhile isn't wiped out afterwards.
    const auto show = std::exchange(reserved_, nullptr);
    // The reserved function is dropped here, with all that it would have done: no event is raised
    // and no ending is shown, he just leaves the battle.
    if (!battle_.IsBattleInitializeFinished) {  // nobody has seen anything of it
        scene->BattleEnd->RequestLeaveBattle();
        return;
    }
    // An earlier ending that still runs is stopped first, and IsBattleResult is set before show(),
    // so code called from there already sees it.
    scene->BattleEnd->StopBattleResultProcess();
    battle_.IsBattleResult = true;
    show();
}
static Zoz::BattleEnding& Ending() {
    // Doesn't check for the scene. It may be called only from the reserved functions, which
    // OnUpdate runs after it has found one.
    return *FieldScene::GetInstance()->BattleEnd;
}
// The steps shared by the endings that are final. The event is optional: an ordinary win and a
// raid pass null, the others the event of their kind of battle. Listeners are told before the time
// scale returns to its default and before the battle handles the result.
void BattleResults::BeginToShow(const Event<>* end) {
    Models::ChatLogModel::Get().FinalizeBattle();
    if (end)
        end->Raise();
    GameTime::battleTimeScale = {};
    battle_.OnRecvResult();
}

void BattleResults::OnRecvResultWin(std::uint32_t effectId, const DataResultWin::Bonuses& experience,
                                    const DataResultWin::Bonuses& gold, const Items& items,
                                    const Items& partyBonusItems, const Items& overItems,
                                    const std::vector<result_character_param_struct>& characters,
                                    const drama_struct& drama, const characterinformation_struct& monster) {
    const DataResultWin data{effectId, experience, gold, items, partyBonusItems, overItems, characters, drama, monster};
    // Counted on arrival, not in the reserved function, so the victory counts however long the
    // showing is put off.
    Models::EliteDungeonModel::Get().AddVictory();
    // The data is captured by value: the parameters are references into the message, which may be
    // gone when OnUpdate calls this.
    Reserve([this, data] {
        BeginToShow(nullptr);
        TakeItems(data);
        Ending().ShowBattleWinEndProcessing(data);
    });
}
void BattleResults::OnRecvResultLose(std::uint32_t type, std::uint32_t recoverExpense, std::uint32_t timeout,
                                     std::uint32_t buffCount, std::uint32_t buffLimit) {
    const DataResultLose data{type, recoverExpense, timeout, buffCount, buffLimit};
    Reserve([this, data] {
        battle_.OnRecvResult();  // it may go on, by the same clock
        Ending().ShowBattleLoseEndProcessing(data);
    });
}
void BattleResults::OnRecvResultForceEnd() {
    // Like a defeat, this leaves out BeginToShow, so the chat log and the time scale aren't
    // touched here; he leaves without an ending being shown.
    Reserve([this] {
        battle_.OnRecvResult();
        Ending().RequestLeaveBattle();
    });
}
void BattleResults::OnRecvRaidBattleResult(std::uint32_t result) {
    Reserve([this, result] {
        BeginToShow(nullptr);
        Ending().ShowRaidBossEndProcessing(result);
    });
}
void BattleResults::AddBossBattleResult(std::uint32_t type, std::uint64_t highest, std::uint64_t damage,
                                        bool isLegendary) {
    enum { kWin, kLose, kTimeUp };
    // Only 0, 1 and 2 are known; anything else is ignored and reserves nothing. Type 2 reaches the
    // screen as not won and time up, type 1 as neither.
    if (type > kTimeUp)
        return;
    Reserve([=, this] {
        // Legendary bosses raise the same event as daily ones; only the flag given to the screen
        // tells them apart.
        BeginToShow(&battle_.OnDailyBossBattleEnd);
        Ending().ShowDailyBossEndProcessing(highest, damage, type == kWin, type == kTimeUp, isLegendary);
    });
}
void BattleResults::OnRecvAreaBossBattleResult(std::uint32_t type, const Items& dropItems, const Items& overItems) {
    if (type > 2)
        return;
    const bool isWin = type == 0;
    // Items count for a win alone. With type 1 or 2 the lists are replaced by empty ones on
    // arrival, whatever the message held.
    Reserve([=, this, got = isWin ? dropItems : Items(), over = isWin ? overItems : Items()] {
        BeginToShow(&battle_.OnAreaBossBattleEnd);
        Ending().ShowAreaBossEndProcessing(got, over, isWin);
    });
}
void BattleResults::AddTowerBattleResult(std::uint32_t tower, std::uint32_t floor, const Tower& result, bool isWin) {
    Reserve([=, this] {
        BeginToShow(&battle_.OnTowerBattleEnd);
        // Reset after the event, so listeners to the end of the battle run while the start time is
        // still there.
        towerStart_ = 0;
        Ending().ShowTowerEndProcessing(tower, floor, result, isWin);
    });
}
void BattleResults::AddWarBattleResult(const DataWarBattleResult& result, bool isWin) {
    Reserve([=, this] {
        BeginToShow(&battle_.OnWarBattleEnd);
        Ending().ShowWarBattleEndProcessing(result, isWin);
    });
}
void BattleResults::AddArenaBattleResult(const DataArenaBattleResult& result, bool isWin) {
    Reserve([=, this] {
        BeginToShow(&battle_.OnArenaBattleEnd);
        // A defeat, or a win that earned no score, keeps the stored deck of the opponent.
        if (isWin && result.EarnedScore)
            Models::ArenaModel::ClearPrevOpponentDeckInfo();
        Ending().ShowArenaBattleEndProcessing(result, isWin);
    });
}

// ---- What was found

void BattleResults::TakeItems(const DataResultWin& result) const {
    const auto dungeon = Zoz::DungeonResultManager::GetInstance();
    // The rare item list hears of each code, even one without master data. An unknown code stops
    // after that, since the dungeon's tally and the automatic sale need the item itself.
    const auto take = [&](std::uint64_t code, std::uint32_t count) {
        Models::GetRareItemInformationModel::Get().AddItem(code, count);
        const auto item = Zoz::ItemTableHelper::GetItemData(code);
        if (!item)
            return;
        if (dungeon)
            dungeon->SetItem(item, count);
        // Only items that stack are put down for automatic sale.
        if (const auto stacked = item.As<NorwendData::StackItem>())
            Models::AutoSellModel::Get().ReserveAutoSellItem(*stacked, count);
    };
    // What came as overItems isn't in either list, so it is not counted as taken.
    for (const Items* list : {&result.gotItems, &result.gotPartyBonusItems})
        for (const auto& [code, count] : *list)
            take(code, count);
    // Gold is handled like an item, under the code made from its token. Without any entry there is
    // no call, so no item with count 0 is noted.
    if (!result.gotGolds.empty())
        take(Zoz::DataUtility::TokenToCode(enum_item_code_token::gold), CalcBonusValue(result.gotGolds));
}

// The first value, times all rates. What no number of coins can express is the nearest that does. The server reckons
// with floats, in which 1000 * 1.3 is 1300.
std::uint32_t BattleResults::CalcBonusValue(const DataResultWin::Bonuses& bonuses) {
    // Needed before front(), which is undefined on an empty list.
    if (bonuses.empty())
        return 0;
    // The base values of later entries are ignored, but the first entry's own rate is applied as
    // well: 1000 with rates 1.5 and 2 gives 3000. Keep it a float: the float nearest 1.3 is about
    // 1.29999995, and in doubles 1000 times that would be cut to 1299.
    auto value = static_cast<float>(bonuses.front().basevalue);
    for (const auto& bonus : bonuses)
        value *= bonus.bonusrate;
    // A double, because a float can't hold 4294967295 and would round it up to 4294967296, which
    // no longer fits; converting that is undefined. 5000000000 thus becomes 4294967295.
    constexpr double kMost = std::numeric_limits<std::uint32_t>::max();
    // The comparison is false for NaN as well as for negative values, so both end as 0. Fractions
    // are cut off.
    return value > 0 ? static_cast<std::uint32_t>(std::min<double>(value, kMost)) : 0;
}

// ---- Refusals

void BattleResults::OnRecvResultEscape() {
    // The battle goes on, so nothing is reserved; the display alone is told.
    if (const auto display = UIBattleMain::GetInstance())
        display->DontEscapeReceiveAnotherPlayerJoin();
}
void BattleResults::OnEnigmaCharacterNotAvailable() {
    if (const auto display = UIBattleMain::GetInstance())
        display->OnEnigmaCharacterNotAvailable();
}

// ---- Clocks

static bool IsBossChallenge() {
    // Without a manager the answer is no, and a legendary boss is then treated as no challenge.
    const auto bosses = DailyBossManager::GetInstance();
    return bosses && bosses->IsBossChallenge;
}
void BattleResults::OnRecvBattleUpdateLimitTime(std::uint64_t limit) {
    battle_.SetBattleLimitTime(limit);
}
void BattleResults::OnRecvDailyBossTimerSet(std::uint64_t left) {
    // StartBoss comes before the event, so listeners find the course already started. The other
    // set and start handlers for bosses keep this order.
    battle_.Course->StartBoss(false, true);
    battle_.OnDailyBossTimerSet.Raise(left);
}
void BattleResults::OnRecvDailyBossTimerStart(std::uint64_t end) {
    battle_.Course->StartBoss(false, true);
    battle_.OnDailyBossTimerStart.Raise(end);
}
void BattleResults::OnRecvDailyBossTimerPause(std::uint64_t pause, std::uint64_t end) {
    // A pause sets the flags itself and doesn't call StartBoss.
    battle_.IsDailyBossBattle = battle_.IsDailyBossShowScore = true;
    battle_.OnDailyBossTimerPause.Raise(pause, end);
}
void BattleResults::OnRecvLegendaryBossTimerSet(std::uint64_t left) {
    battle_.Course->StartBoss(IsBossChallenge(), true);
    battle_.OnLegendaryBossTimerSet.Raise(left);
}
void BattleResults::OnRecvLegendaryBossTimerStart(std::uint64_t end) {
    battle_.Course->StartBoss(IsBossChallenge(), true);
    battle_.OnLegendaryBossTimerStart.Raise(end);
}
void BattleResults::OnRecvLegendaryBossTimerPause(std::uint64_t pause, std::uint64_t end) {
    battle_.IsDailyBossBattle = true;
    // A challenge hides the score: with IsBossChallenge true this is false. The battle itself goes
    // under the same flag as a daily boss.
    battle_.IsDailyBossShowScore = !IsBossChallenge();
    battle_.OnLegendaryBossTimerPause.Raise(pause, end);
}
void BattleResults::OnRecvAreaBossTimerSet(std::uint64_t left) {
    battle_.Course->StartBoss(true, false);
    battle_.OnAreaBossTimerSet.Raise(left);
}
void BattleResults::OnRecvAreaBossTimerStart(std::uint64_t end) {
    battle_.Course->StartBoss(true, false);
    battle_.OnAreaBossTimerStart.Raise(end);
}
void BattleResults::OnRecvAreaBossTimerPause(std::uint64_t pause, std::uint64_t end) {
    // The flags of a daily boss are cleared as well, so that they can't stay set next to
    // IsAreaBossBattle.
    battle_.IsDailyBossBattle = battle_.IsDailyBossShowScore = false;
    battle_.IsAreaBossBattle = true;
    battle_.OnAreaBossTimerPause.Raise(pause, end);
}
void BattleResults::OnRecvTowerTimerStart(std::uint64_t start) {
    battle_.IsTowerBattle = true;
    // Kept until the tower's result is shown, where AddTowerBattleResult sets it back to 0; stored
    // before the event, so listeners see the new start.
    towerStart_ = start;
    battle_.OnTowerTimerStart.Raise(start);
}
