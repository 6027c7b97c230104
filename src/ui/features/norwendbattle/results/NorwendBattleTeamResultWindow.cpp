/*
 * Fills the score tables of a battle, both while it runs and at its end. RequestOpen subscribes to
 * the battle's answer and asks the round for the results; ShowResults then splits them into allies
 * and enemies or keeps them in one list, depending on the game mode. A list sorts its own copy and
 * makes one cell for each player, and the cell remembers the player's character so that a click
 * can mark or watch him. The isInterval flag is handed down all the way and decides on the
 * handler, the layout, the tags and the cell template.
 */
#include "NorwendBattleTeamResultWindow.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattleDifficultyIcon.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using NorwendData::NorwendBattleGameMode;

COMPONENT(UINorwendBattleTeamResultMemberCell);
COMPONENT(NorwendBattleTeamResultMemberList);
COMPONENT(NorwendBattleTeamResultWindow);

// ---- One player

void UINorwendBattleTeamResultMemberCell::Setup(const Result& result) {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto& player = result.player_Struct;
    // Without a running battle nobody counts as the player himself, and the name takes the default
    // colour.
    const bool isSelf = battle && player.accountid == battle->SelfAccountID;
    nameLabel->text = player.name;
    nameLabel->color = isSelf ? mynameColor.Get() : nameDefaultColor.Get();
    killLabel->text = AmountText(result.Kill.count);
    deathLabel->text = AmountText(result.Dead.count);
    surppotLabel->text = AmountText(result.Help.count);
    badgeIcon->Setup(player.equipment_badgecode);
    // Both counts share one column: 2 objects and 1 area are shown as 3.
    UIUtility::SetLabelText(objLabel, result.ObjectKill.count + result.ConquestArea.count);
    UIUtility::SetLabelText(scoreLabel, player.connected ? AmountText(result.ScoreTotal) : "--");
    ShowStatus(player);
}
// The order of the cases matters. A disconnected player has no linked character, so he's dealt
// with first. An opponent gets a question mark, which doesn't give away whether he's alive; only
// one's own side is told apart by IsDead(). A connected player without a character leaves the
// label as it was.
void UINorwendBattleTeamResultMemberCell::ShowStatus(
    const Norwend::Network::mission_protocol::norwendbattle_player_struct& player) {
    const auto show = [this](const std::string& text, bool isWell) {
        UIUtility::SetLabelText(statusLabel, text);
        UIUtility::SetLabelColor(statusLabel, isWell ? statusLabelAliveColor.Get() : statusLabelDeadColor.Get());
    };
    const auto battle = NorwendBattleManager::GetInstance();
    // Kept for later clicks. It's null for a disconnected player, so a click on his cell does
    // nothing.
    linkedCharaBase = battle && player.connected ? battle->GetFieldPlayerNorwendByAccountId(player.accountid) : nullptr;
    if (!player.connected)
        show(TextOf("DIC_KVB_PLAYER_RETIRED"), false);
    else if (linkedCharaBase && !NorwendBattleManager::IsSelfTeam(linkedCharaBase->BattleData->TeamId))
        show("?", true);
    else if (linkedCharaBase)
        show(TextOf(linkedCharaBase->IsDead() ? "DIC_KVB_STATUS_RESPAWNING" : "DIC_KVB_STATUS_ALIVE"),
             !linkedCharaBase->IsDead());
}
// Whoever watches sees him from now on; whoever fights marks a friend.
void UINorwendBattleTeamResultMemberCell::OnClickCellInVisit() {
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle || !linkedCharaBase)
        return;
    // A fighter's click ends in this block even when nobody was marked, so it can't reach the
    // change of view below.
    if (!battle->IsVisitor) {
        if (NorwendBattleManager::IsSelfTeam(linkedCharaBase->BattleData->TeamId))
            battle->SetHighLightTargetObjectID(linkedCharaBase->ObjectId);
        return;
    }
    // The battle wants the position within FieldNorwendCharacters, not the id, so the entries are
    // counted up to the match: the third one gives 2. If the character is no longer among them,
    // the view stays as it is.
    int index = 0;
    for (const auto& [id, norwend] : battle->FieldNorwendCharacters) {
        if (id == linkedCharaBase->ObjectId)
            return battle->UpdateVisitTargetIndex(index);
        ++index;
    }
}

// ---- Several

void NorwendBattleTeamResultMemberList::Setup(Results results, bool isInterval) {
    // The old cells go first; otherwise the new ones would join them when results come in again.
    UIUtility::DeleteObjects(displayingCells);
    UIUtility::SetActive(intervalTags, isInterval);
    UIUtility::SetActive(resultTags, !isInterval);
    // The highest total comes first. The sort is stable, so equal totals keep the order in which
    // they came: A 30, B 50, C 30 becomes B, A, C. As results is passed by value, the caller's
    // order isn't changed.
    std::stable_sort(results.begin(), results.end(),
                     [](const auto& a, const auto& b) { return a.ScoreTotal > b.ScoreTotal; });
    for (const auto& result : results) {
        Cell& cell = *UIUtility::Instantiate(grid, isInterval ? intervalCellTemplate : resultCellTemplate);
        UIUtility::SetActive(cell, true);
        cell.Setup(result);
        displayingCells.emplace_back(cell);
    }
}

// ---- All of them

void NorwendBattleTeamResultWindow::RequestOpen(bool isInterval) {
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return Close();
    // Drops the handler of an earlier call; otherwise the interval and the result form could both
    // answer to the same results.
    following_.End();
    following_.Add(
        battle->onRecvIntervalTeamResult, this,
        isInterval ? &NorwendBattleTeamResultWindow::SetupAsInterval : &NorwendBattleTeamResultWindow::SetupAsResult);
    // Asked only once the handler is in place, so that the answer can't arrive before anybody
    // listens.
    battle->Round->RequestTeamResult();
}

// The modes in kOneList show everybody in one list. BattleRoyal depends on the moment: one list in
// the interval, two in the final results. A mode such as TeamDeathMatch has two in both cases.
static bool HasTwoTeams(NorwendBattleGameMode mode, bool isInterval) {
    using Mode = NorwendBattleGameMode;
    constexpr Mode kOneList[] = {Mode::Boss, Mode::FreeForAll, Mode::ShootingRange, Mode::TournamentQualifying,
                                 Mode::TournamentFinal};
    return !Contains(kOneList, mode) && (mode != Mode::BattleRoyal || !isInterval);
}
void NorwendBattleTeamResultWindow::ShowResults(const Results& results, bool isInterval) {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto game = battle ? battle->CurrentGameData : nullptr;
    if (!game)
        return;
    const bool hasTwoTeams = HasTwoTeams(game->gameMode, isInterval);
    UIUtility::SetActive(allyMemberList, hasTwoTeams);
    UIUtility::SetActive(enemyMemberList, hasTwoTeams);
    UIUtility::SetActive(singleMemberList, !hasTwoTeams);
    UIUtility::SetActive(goalsNote, !isInterval);
    Results allies, enemies;
    // Split even where a single list is shown, because the extra rewards are read from the allies
    // at the end.
    for (const auto& result : results)
        (result.isAlly ? allies : enemies).push_back(result);
    // All three lists are set up, the unused ones with nothing, which removes cells left there by
    // an earlier showing. In Boss mode, for instance, both team lists are emptied and everybody
    // goes into the single one.
    allyMemberList->Setup(hasTwoTeams ? allies : Results(), isInterval);
    enemyMemberList->Setup(hasTwoTeams ? enemies : Results(), isInterval);
    singleMemberList->Setup(hasTwoTeams ? Results() : results, isInterval);
    gameTitlelabel->text = game->GameName();
    difficultyIcon->Setup(*game);
    SetupExtralReward(allies);
}
void NorwendBattleTeamResultWindow::SetupExtralReward(const Results& allies) {
    // The first ally's rewards stand for the whole side. He's the first in the order received,
    // since the lists have sorted only their copies. Without allies the rewards are empty and
    // their section is hidden.
    const auto rewards = allies.empty() ? decltype(allies.front().extra_rewards)() : allies.front().extra_rewards;
    UIUtility::SetActive(extralRewardRootObj, !rewards.empty());
    for (std::size_t i = 0; i < extralRewardIconArray.size(); ++i) {
        // Null beyond the last reward, and also for a code to which no item is found; in both
        // cases the icon is hidden.
        const auto item =
            i < rewards.size() ? StackedItemTableHelper::GetStackItem(rewards[i].itemcode, true) : nullptr;
        UIUtility::SetActive(extralRewardIconArray[i], item != nullptr);
        if (item)
            extralRewardIconArray[i].Set(item->icon);
    }
    // With 5 rewards and 3 icons, 3 count as shown and the label speaks of 2 more. With 2 rewards
    // nothing is left over and the label is hidden. Taking the smaller number also keeps the
    // unsigned subtraction below from wrapping round.
    const std::size_t shown = std::min(rewards.size(), extralRewardIconArray.size());
    UIUtility::SetActive(exralRewardMoreLabel, rewards.size() > shown);
    exralRewardMoreLabel->text = FormatText(TextOf("DIC_NORWEND_LEVEL_RESULT_ADD_EXP_FORMAT"), rewards.size() - shown);
}
