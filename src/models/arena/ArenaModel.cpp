/*
 * Keeps the player's arena state and turns the server's answers into it. A request stores its
 * callback and goes out through Ask; the matching handler, bound in the constructor, calls
 * Answered, updates the shared members and then calls back, so a callback already finds the new
 * state. The top information comes first: it brings the season, the list of characters who have
 * attacked and the defending teams, on which the team methods and the opponent windows rely.
 * Defending teams exist twice, as stored and as edited, and the server's answer decides which copy
 * replaces the other.
 */
#include "ArenaModel.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/OrNull.h"
#include "engine/TextFormat.h"
#include "masterdata/ArenaDefenseDeckSetData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/arena_battle_history_struct.h"
#include "protocol/arena_enemy_deck_information.h"
#include "protocol/arena_ranking_struct.h"
#include "protocol/arena_season_information_struct.h"
#include "protocol/arena_season_result_information_struct.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using Network::mission_protocol::enum_result_state;
using Zoz::BattlePowerUtility;
using Zoz::StringTableHelper;
using Zoz::TextOf;

// Binds one handler to each kind of answer. The start of a battle has two outcomes with separate
// messages: a refusal goes to OnBattleRefused, while A2C_battle_initialize merely ends the
// waiting.
ArenaModel::ArenaModel() {
    On(&DispatcherClient::A2C_response_arena_top_information, &ArenaModel::OnTopInformation);
    On(&DispatcherClient::A2C_response_arena_previous_season_information, &ArenaModel::OnPreviousSeason);
    On(&DispatcherClient::A2C_response_arena_ranking, &ArenaModel::OnRanking);
    On(&DispatcherClient::A2C_response_arena_enemy_decks, &ArenaModel::OnOpponents);
    On(&DispatcherClient::A2C_response_arena_battle_start, &ArenaModel::OnBattleRefused);
    OnEndOfWaiting(&DispatcherClient::A2C_battle_initialize);  // it begins
    On(&DispatcherClient::A2C_response_arena_update_self_defense_deck, &ArenaModel::OnDefenseStored);
    On(&DispatcherClient::A2C_response_arena_battle_history, &ArenaModel::OnHistory);
}

// ---- The season

bool ArenaModel::SendRequestDefaultTopArenaInfo(const Callback<>& onRecv) {
    onRecvRequestDefaultTopArenaInfo = onRecv;
    return Ask([](SenderClient& sender) { sender.C2A_request_arena_top_information(0); });
}

// Rebuilds everything that depends on the season from one answer. The callback comes last because
// windows opened by it read the members set here.
void ArenaModel::OnTopInformation(const arena_season_information_struct& season, const std::vector<std::uint32_t>& used,
                                  const BattleFormation::Records& defense,
                                  const std::vector<arena_season_result_information_struct>& lastResults) {
    Answered();
    CurrentArenaInfo = std::make_shared<ArenaInfo>(season);
    CalculateBp();
    SeasonResultInfo.reset();
    // Only the first result is kept; with an empty list the optional stays empty, and OnReOpen
    // then has no result to show.
    if (!lastResults.empty())
        SeasonResultInfo.emplace(lastResults.front());
    ParticipatedCharacaterList.clear();
    ParticipatedHeroCount = 0;
    // Serials that the inventory no longer knows are dropped. Monsters go into the list like
    // everybody else but don't raise the hero count.
    for (const std::uint32_t serial : used)
        if (const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(serial)) {
            ParticipatedCharacaterList.push_back(serial);
            ParticipatedHeroCount += !character->IsMonster;
        }
    if (CurrentArenaInfo->IsEntried() && !defense.empty()) {
        // The new object takes over the active team of the old one, so that a refresh doesn't
        // switch the player's selection; the first time it is team 1.
        const std::uint32_t active = DefenseFormation ? DefenseFormation->ActiveFormationId : 1;
        DefenseFormation = std::make_shared<BattleFormation>(ArenaDeckMaxMember, active, defense);
        DefenseFormation->CheckNullSlots();
        DefenseFormation->SortTeamsByFormationId();
    } else {
        DefenseFormation = nullptr;
        // An empty list is not the same as no list: it counts as known, so the check below doesn't
        // send anything for a player without defending teams.
        SelfDefenseBPList.emplace();
    }
    // Any unsaved changes end here, since the edited copy starts again from what the server has
    // sent.
    EditDefenseFormation = CopyBattleFormation(DefenseFormation);
    if (EditDefenseFormation && !SelfDefenseBPList)
        RequestEditDefenseTeam({});  // the server wants to know how strong they are by now
    CallOnce(onRecvRequestDefaultTopArenaInfo);
}

void ArenaModel::RequestPreviousArenaInfo(const Callback<>& onRecv) {
    onRecvPreviousArenaInfo = onRecv;
    Ask([](SenderClient& sender) { sender.C2A_request_arena_previous_season_information(0); });
}
// A refusal leaves the season and rankings that were kept before as they are, and the callback
// isn't called.
void ArenaModel::OnPreviousSeason(std::uint32_t result, const arena_season_information_struct& season) {
    Answered();
    if (TellRefusal(result))
        return;
    PreviosArenaInfo = std::make_shared<ArenaInfo>(season);
    // The rankings are kept by type alone, without the season's code, so those of another season
    // must go before new ones are stored.
    PreviousRankDict.clear();
    CallOnce(onRecvPreviousArenaInfo);
}
// The current season wins if both have the same code. Until the previous season has been fetched
// the answer is false for every code, and rankings are then neither kept nor reused.
bool ArenaModel::IsPreviousSeason(std::uint32_t arenaCode) const {
    const bool isCurrent = CurrentArenaInfo && CurrentArenaInfo->ArenaTableCode == arenaCode;
    return !isCurrent && PreviosArenaInfo && PreviosArenaInfo->ArenaTableCode == arenaCode;
}

bool ArenaModel::IsArenaAvaliable() {
    // Once true it stays true, and the user flag isn't read again. As long as it is false, each
    // call looks at the flag anew.
    isAvailable_ = isAvailable_ || UserFlagModel::GetCategory(UserFlagKey::CategorySnario)
                                           ->GetBitValue(UserFlagKey::IndexSinarioContentsOpenArena) != 0;
    return isAvailable_;
}

// ---- Teams

void ArenaModel::CalculateBp() {
    // Of the codes 10203 and 10405 the second wins, as level 5 beats level 3. Among equal levels
    // the first one stays, and the test for zero lets the first code in even if its level is 0.
    std::uint64_t best = 0;  // the last two digits are its level
    for (const std::uint64_t code : BattleFormationModel::GetBattleFormationModel().OwnBattleFormationList)
        if (!best || code % 100 > best % 100)
            best = code;
    std::vector<std::uint32_t> powers;
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        powers.push_back(BattlePowerUtility::GetCharacterBattlePower(character.get()));
    // Sorted from strong to weak, so that resizing cuts off the weakest. With nine characters the
    // best six remain; with four, two zeros are added, which don't change the sum.
    std::sort(powers.rbegin(), powers.rend());
    powers.resize(ArenaDeckMaxMember);
    std::uint32_t strongest = 0;
    for (const std::uint32_t power : powers)
        strongest += power;
    SelfAttackTeamBP =
        BattlePowerUtility::GetPartyBattlePower(strongest, BattlePowerUtility::GetNorwendBattlePower(), best);
}

// One hero is enough, the team needn't be full. Monsters don't count, even if they are still
// unused.
bool ArenaModel::ExistAttackTeam() const {
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    return std::any_of(owned.begin(), owned.end(),
                       [this](const auto& entry) { return !entry.second->IsMonster && !IsCharacterUsed(entry.first); });
}
bool ArenaModel::IsCharacterUsed(std::uint32_t serial) const {
    const auto& used = ParticipatedCharacaterList;
    return Contains(used, serial);
}
bool ArenaModel::IsBonusChara(Ptr<const NorwendData::CharacterData> character) const {
    return CurrentArenaInfo && CurrentArenaInfo->IsBonusChara(character);
}

// The team is built once from the season's first defense deck set and then reused, so it may still
// hold somebody who has attacked since; ReqeustStartBattle checks for that. What the player no
// longer owns is removed at each call, because the inventory can change between two calls.
ArenaModel::Formation ArenaModel::GetAttackFormation() {
    if (!AttackFormation) {
        if (!CurrentArenaInfo || CurrentArenaInfo->DefenseDeckSetDataList.empty())
            return nullptr;
        const auto& deck = CurrentArenaInfo->DefenseDeckSetDataList.front();
        AttackFormation = std::make_shared<BattleFormation>();
        AttackFormation->FormationTeams = BattleFormationModel::AutoCreateRecommandBattleFormationForArena(
            {deck.defenseDeckCode}, ParticipatedCharacaterList, 0, true);
    }
    AttackFormation->UpdateActiveFormationId(1);
    if (const auto team = AttackFormation->GetActiveFormation())
        team->RemoveUnowned();
    return AttackFormation;
}
// The pointer leads into AttackFormation, so it mustn't be kept beyond the next
// ReCreateAttackFomration or any other replacement of that member.
Ptr<BattleFormationTeam> ArenaModel::GetAttackFormationTeam() {
    const auto formation = GetAttackFormation();
    return formation && !formation->FormationTeams.empty() ? &formation->FormationTeams.front() : nullptr;
}
bool ArenaModel::ReCreateAttackFomration() {
    // Dropping the old team first is what forces GetAttackFormation to build a new one, with the
    // present list of used characters.
    AttackFormation = nullptr;
    return static_cast<bool>(GetAttackFormationTeam());
}

// Strings the members of all teams together, team after team; where one team ends can't be seen
// from the result. Without a formation it is empty.
std::vector<std::uint32_t> ArenaModel::GetRegisteredDefenseTeamCharacterSerials(bool isEditMode) const {
    std::vector<std::uint32_t> serials;
    if (const auto& formation = isEditMode ? EditDefenseFormation : DefenseFormation)
        for (const auto& team : formation->FormationTeams)
            for (const std::uint32_t serial : team.GetCharacters())
                serials.push_back(serial);
    return serials;
}
// Makes an object of its own, as sharing the pointer would let changes to the edited teams show up
// in the stored ones. Null stays null.
ArenaModel::Formation ArenaModel::CopyBattleFormation(const Formation& formation) {
    return formation ? std::make_shared<BattleFormation>(*formation) : nullptr;
}

// Sends all edited teams, not just the changed ones. Without an edited formation nothing is sent
// and the callback is never called.
void ArenaModel::RequestEditDefenseTeam(const Callback<bool>& onResult) {
    if (!EditDefenseFormation)
        return;
    BattleFormation::Records records;
    std::vector<std::uint32_t> powers;
    // Both lists are filled in the same pass, so the power at an index belongs to the record at
    // that index.
    for (const auto& team : EditDefenseFormation->FormationTeams) {
        records.push_back(BattleFormationModel::ConvertBattleFormationTeamToStruct(&team));
        powers.push_back(BattlePowerUtility::GetPartyBattlePower(&team));
    }
    // From now on the powers count as known, which keeps OnTopInformation from sending them again
    // with each refresh.
    SelfDefenseBPList = powers;
    onRecvRequestEditDefenseTeam = onResult;
    Ask([&](SenderClient& sender) { sender.C2A_request_arena_update_self_defense_deck(records, powers); });
}
// On success the edited teams become the stored ones; on failure the edited copy goes back to the
// stored state. Either way both agree again before the callback learns the outcome.
void ArenaModel::OnDefenseStored(std::uint32_t result) {
    Answered();
    if (result == 0) {
        DefenseFormation = CopyBattleFormation(EditDefenseFormation);
    } else {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ARENA_MENU_DAILOG_FIALED_EDIT_TEAM"));
        EditDefenseFormation = CopyBattleFormation(DefenseFormation);
    }
    CallOnce(onRecvRequestEditDefenseTeam, result == 0);
}

// ---- Rankings, rewards, history

void ArenaModel::SendRequestRankInfo(std::uint32_t arenaCode, std::uint32_t rankingType,
                                     const Callback<const Ranking&>& onRecv) {
    onRecvRequestRankInfo = onRecv;
    // Rankings of the previous season are answered at once from memory, within this call, so a
    // caller must be ready for its callback before it asks.
    const auto kept = PreviousRankDict.find(rankingType);
    if (IsPreviousSeason(arenaCode) && kept != PreviousRankDict.end())
        return onRecv(kept->second);
    Ask([=](SenderClient& sender) { sender.C2A_request_arena_ranking(arenaCode, rankingType, ArenaRequestRankCount); });
}
void ArenaModel::OnRanking(std::uint32_t arenaCode, std::uint32_t rankingType,
                           const std::vector<arena_ranking_struct>& lines) {
    Answered();
    const Ranking ranking(lines.begin(), lines.end());
    // A running season's ranking still changes and is passed on without being kept.
    if (IsPreviousSeason(arenaCode))
        PreviousRankDict.emplace(rankingType, ranking);
    onRecvRequestRankInfo(ranking);
}

// The map is filled from the table at the first call and shared by all callers, so a later call
// for another season changes the marks that an earlier caller sees through its reference.
const ArenaModel::Rewards& ArenaModel::GetArenaRewardInfo(const ArenaInfo& arena) {
    Rewards& rewards = Get().rewards_;
    if (rewards.empty())
        for (const auto& [score, lotteryCode] : Zoz::Tables().PartialData->ArenaScoreRewardTable)
            rewards.try_emplace(score, score, lotteryCode);
    if (arena.IsEntried()) {
        // Looks for the first score strictly above the player's total. With rewards at 300, 500
        // and 800, a total of 500 marks 800, and a total of 800 marks none. The loop also takes
        // the mark off the reward that had it before.
        const auto next = rewards.upper_bound(arena.SelfTotalScore());
        for (auto& [score, reward] : rewards)
            reward.Activing = next != rewards.end() && score == next->first;
    }
    return rewards;
}

void ArenaModel::RequestBattleHistory(std::uint32_t historyType,
                                      const Callback<std::uint32_t, const History&>& onRecv) {
    onRecvRequestBattleHistory = onRecv;
    Ask([=](SenderClient& sender) { sender.C2A_request_arena_battle_history(historyType); });
}
void ArenaModel::OnHistory(std::uint32_t historyType, const std::vector<arena_battle_history_struct>& battles) {
    Answered();
    onRecvRequestBattleHistory(historyType, History(battles.begin(), battles.end()));
}

// ---- Opponents

void ArenaModel::SetupNextOpponentRefreshTime() {
    // The setting can lengthen the wait but not push it below the minimum: 5 gives 10 seconds, 30
    // gives 30.
    refreshOpponentTime_ = GameTime::Now().AddSeconds(
        std::max<double>(Zoz::GameSettingsHelper::ArenaOpponentRefreshTime(), opponentRefreshMinTime));
}
void ArenaModel::SendRequestEnemyDeck(const Callback<const Opponents&>& onRecv) {
    onRecvRequestOpponentDeckInfo = onRecv;
    Ask([this](SenderClient& sender) { sender.C2A_request_arena_enemy_decks(SelfAttackTeamBP); });
}
// Also starts the wait for the next refresh and keeps the offer, both before the callback, so that
// RequestOpenOpponentWindow can show the same opponents without asking again. After a refusal the
// earlier offer stays and the callback isn't called.
void ArenaModel::OnOpponents(std::uint32_t result, const std::vector<arena_enemy_deck_information>& decks) {
    Answered();
    if (TellRefusal(
            result,
            {{enum_result_state::error_arena_not_season, "DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_OFF_SEASON"},
             {enum_result_state::error_arena_high_load, "DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_BUSY"}})) {
        ReopenArenaOpponentWnd = false;
        return;
    }
    Opponents opponents;
    for (const auto& deck : decks)
        opponents.emplace_back(deck, SelfAttackTeamBP);
    SetupNextOpponentRefreshTime();
    PrevOpponentDeckInfoList = opponents;
    onRecvRequestOpponentDeckInfo(opponents);
}

void ArenaModel::ReqeustStartBattle(const ArenaOpponentDeckInfo& opponent, const Callback<>& onDetectedParticipateChara,
                                    const Callback<>& onFailed) {
    const auto team = GetAttackFormationTeam();
    if (!team)
        return;
    const auto members = team->GetCharacters();
    const bool isSomebodyUsed =
        std::any_of(members.begin(), members.end(), [this](std::uint32_t serial) { return IsCharacterUsed(serial); });
    // With a listener the attempt ends here and nothing is sent. With an empty callback the battle
    // is requested all the same, used members included.
    if (isSomebodyUsed && onDetectedParticipateChara) {
        onDetectedParticipateChara();
        return;
    }
    const auto record = BattleFormationModel::ConvertBattleFormationTeamToStruct(team);
    // The lambda holds the record and the opponent by reference, so it has to run before this
    // method returns.
    const bool isSent = Ask([&](SenderClient& sender) {
        sender.C2A_request_arena_battle_start(opponent.CachedDeckTime, record, opponent.DeckId,
                                              opponent.IsChallengeBattle);
    });
    if (!isSent)
        return;
    // Set only once the request is out; otherwise the window would be marked for reopening after a
    // battle that was never asked for.
    ReopenArenaOpponentWnd = true;
    ClearNextOpponentRefreshTime();
    onRecvRequestBattleStartError = onFailed;
}
// A battle that starts has no answer: this one means refusal, whatever the result.
void ArenaModel::OnBattleRefused(std::uint32_t result) {
    Answered();
    ClearNextOpponentRefreshTime();
    ReopenArenaOpponentWnd = false;
    // Two results have texts of their own, the rest share the general one. The caller's failure
    // callback is handed to the dialog instead of being called right here.
    CommonDialogManager::Open_Ok(
        TextOfResult(
            result,
            {{enum_result_state::error_arena_deck_updated, "DIC_ARENA_MENU_DAILOG_FIALED_START_BATTLE_UPDATED"},
             {enum_result_state::error_arena_not_season, "DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_OFF_SEASON"}},
            "DIC_ARENA_MENU_DAILOG_FIALED_START_BATTLE"),
        {this, [this] { CallOnce(onRecvRequestBattleStartError); }});
}

// ---- Windows

void ArenaModel::RequestOpenArenaTopMenu() {
    // The player is made to stand still only if the request really went out; without a connection
    // nothing would come to open the menu.
    ArenaModel& arena = Get();
    if (!arena.IsArenaAvaliable())
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ARENA_DIALOG_ARENA_UNOPENED"));
    else if (arena.SendRequestDefaultTopArenaInfo({&arena, &ArenaModel::ShowTop}))
        TheField::StandStill(true);
}
void ArenaModel::RequestOpenOpponentWindow() {
    ArenaModel& arena = Get();
    // A kept offer or a set refresh time is enough to open the window without a request. With a
    // time but no offer, the window gets an empty optional.
    if (arena.PrevOpponentDeckInfoList || arena.refreshOpponentTime_)
        ShowOpponents(arena.PrevOpponentDeckInfoList);
    else
        arena.SendRequestEnemyDeck({&arena, &ArenaModel::ShowOpponents});
}

void ArenaModel::ReOpenArenaMenu() {
    SendRequestDefaultTopArenaInfo({this, &ArenaModel::OnReOpen});
}
// Runs after fresh top information, as the season may have ended during the battle.
// CurrentArenaInfo can't be null here, because OnTopInformation sets it before calling back.
void ArenaModel::OnReOpen() {
    CloseNotice();
    if (!CurrentArenaInfo->IsEmpty() && CurrentArenaInfo->IsInBattle()) {
        RequestOpenOpponentWindow();
        return;
    }
    ReopenArenaOpponentWnd = false;
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_OFF_SEASON"),
                                 {this, [this] {
                                      // The result follows the notice instead of covering it, and
                                      // is forgotten when its window closes.
                                      if (SeasonResultInfo)
                                          ShowSeasonResult({this, [this](WindowBase&) { SeasonResultInfo.reset(); }});
                                  }});
}

std::string ArenaModel::GetRankString(std::uint32_t rank) {
    return FormatText(TextOf("DIC_ARENA_MENU_RANK_SIMPLE"), rank);
}
std::string ArenaModel::GetRankTopString(const ArenaRewardInfo& reward) {
    return FormatText(TextOf("DIC_COLOSSEUMMENU_RANKCELL_POINT"), reward.Score);
}
// Either label may be missing and is then skipped. For an empty entry the rank and score are
// ignored and placeholder texts stand in for them.
void ArenaModel::SetupPlayerBaseDisplayInfo(OrNull<Label> rankLabel, OrNull<Label> scoreLabel, std::uint32_t rank,
                                            std::uint32_t score, bool empty) {
    if (rankLabel)
        rankLabel->text = empty ? FormatText(TextOf("DIC_ARENA_MENU_RANK_SIMPLE"), TextOf("DIC_ARENA_MENU_EMPTY_RANK"))
                                : GetRankString(rank);
    if (scoreLabel)
        scoreLabel->text = empty ? TextOf("DIC_ARENA_MENU_EMPTY_SCORE") : AmountText(score);
}

}  // namespace Norwend::Models
