/*
 * Runs the end screen of a battle as a timed sequence: the effect for won, lost or drawn, the
 * player's scores, then the awards with the closing buttons. Setup copies the result, finds the
 * player's own scores and rank and starts Show, whose timed steps wait in Phase on the shared
 * currentTimeLeft; a skip merely shortens that value. Beside it OnFrame counts
 * returnToRoomTimeLeft down and closes the window when it runs out. SetupSimple takes a shorter
 * path without game data, and other methods recognise it by the null gameData.
 */
#include "NorwendBattleResultWindow.h"

#include <algorithm>

#include "NorwendBattleTeamResultWindow.h"
#include "UINorwendBattleAwardView.h"
#include "UINorwendBattleResultSelfScoreView.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "sound/SoundManager.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattleDifficultyIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;
using NorwendData::NorwendBattleGameMode;
using ScoreType = Norwend::Network::mission_protocol::enum_norwendbattle_personalscore_type;

COMPONENT(NorwendBattleResultWindow);

// The first entry of the wanted type counts, and a missing one gives 0, just like a real score of
// 0. A royal battle without a rank entry therefore leaves selfRank at 0, which TypeOf doesn't take
// for a win.
static std::uint32_t ScoreOf(const Norwend::Network::mission_protocol::norwendbattle_team_member_result_struct& member,
                             std::int32_t type) {
    for (const auto& score : member.scores)
        if (score.scoretype == static_cast<std::uint32_t>(type))
            return score.score;
    return 0;
}

// The order matters: the rank needs both the mode from gameData and the selfScores that the loop
// fills, and Show comes last because it reads them all.
void NorwendBattleResultWindow::Setup(const NorwendBattleResult& result, bool showBackground) {
    CloseDisplay();
    // Copied, since Show reads it over many frames, when the caller's object may be gone.
    result_ = result;
    gameData = NorwendBattleTableHelper::GetNorwendBattleGameData(result.gamecode);
    // Emptied first, so that a player who isn't among the members doesn't keep the scores of an
    // earlier battle.
    selfScores = {};
    resultList.clear();
    const auto battle = NorwendBattleManager::GetInstance();
    for (const auto& member : result.memberscores) {
        const std::uint32_t account = member.playerdata.accountid;
        if (account == result.selfId)
            selfScores = member;
        // The team is looked up now and stored with the scores for the team result window. Without
        // a running battle it's 0.
        resultList.emplace_back(member, battle ? battle->GetFieldPlayer(account).teamid : 0);
    }
    const bool isRoyal = OrEmpty(gameData).gameMode == NorwendBattleGameMode::BattleRoyal;
    selfRank = isRoyal ? ScoreOf(selfScores, ScoreType::battleroyal_rank) : 0;

    gameTitleLabel->text = gameData ? gameData->GameName() : "";
    if (gameData)
        difficultyIcon->Setup(*gameData);
    UIUtility::SetActive(background, showBackground);
    constexpr std::uint32_t kForTheWay = 3;
    // With the default settings this is 5 + 10 + 3 + 10 + 3 = 31 seconds. The timed steps of Show
    // take 18 of them, which leaves about 13 for the awards. A skip doesn't shorten the total; it
    // only brings the awards sooner.
    returnToRoomTimeLeft = static_cast<float>(effectTimeLimit.Get() + playerScoreTimeLimit +
                                              playerScoreResultTimeLimit + playerPerformanceTimeLimit + kForTheWay);
    // An earlier sequence has to end first, as both would count down the same currentTimeLeft.
    show_.Stop();
    show_ = Start(Show());
}
void NorwendBattleResultWindow::SetupSimple() {
    CloseDisplay();
    // Null marks the simple form: ShowButtons then hides the team results and the difficulty and
    // shows simpleFinishObj, and PlayResultEffect hides its label.
    gameData = nullptr;
    gameTitleLabel->text = "";
    // Keeps OnFrame idle; here ShowSimple closes the window after its own time limit.
    returnToRoomTimeLeft = 0;
    show_.Stop();
    show_ = Start(ShowSimple());
}
// Both ways of setting up begin here, so that parts of an earlier sequence don't stay visible.
// Show turns them on again one after the other.
void NorwendBattleResultWindow::CloseDisplay() {
    WindowManager::Close({WindowIndex::NorwendBattleFieldMenu, WindowIndex::NorwendBattleOptionMenu,
                          WindowIndex::NorwendBattleCountDownWindow});
    UIUtility::SetActive(resultLabel, false);
    UIUtility::SetActive(outcomeObj, false);
    UIUtility::SetActive(selfScoreView, false);
    UIUtility::SetActive(awardView, false);
}

// ---- Won or lost

const NorwendBattleResultWindow::Look& NorwendBattleResultWindow::LookOf(ResultType type) {
    // The order must be that of ResultType, whose value is the index: Lost is 1 and takes the
    // second entry.
    static constexpr Look kLooks[] = {{Norwend::EffectID::ColosseumWin, 120, "DIC_COLOSSEUM_WIN"},
                                      {Norwend::EffectID::ColosseumLose, 340, "DIC_COLOSSEUM_LOSE"},
                                      {Norwend::EffectID::ColosseumDraw, 140, "DIC_COLOSSEUM_DRAW"}};
    return kLooks[static_cast<std::size_t>(type)];
}

NorwendBattleResultWindow::ResultType NorwendBattleResultWindow::TypeOf(
    const NorwendData::NorwendBattleGameData& game) const {
    const auto hasFelledBoss = [](const auto& member) { return ScoreOf(member, ScoreType::destruction_boss) != 0; };
    // One member with the score is enough for everybody: with 0, 0 and 1 the whole group has won.
    if (game.gameMode == NorwendBattleGameMode::Boss)
        return std::any_of(result_.memberscores.begin(), result_.memberscores.end(), hasFelledBoss) ? ResultType::Win
                                                                                                    : ResultType::Lost;
    const auto battle = NorwendBattleManager::GetInstance();
    // Apart from Boss, only PvP can end in a win or a draw here, and the team scores below need
    // the battle to be there.
    if (game.gameType != NorwendData::NorwendBattleGameType::PvP || !battle)
        return ResultType::Lost;
    if (game.gameMode == NorwendBattleGameMode::BattleRoyal)
        return selfRank == 1 ? ResultType::Win : ResultType::Lost;
    // 3 to 1 is a win, 2 to 2 a draw and 1 to 3 a loss.
    const std::uint32_t ours = battle->Round->SelfTeamScore(), theirs = battle->Round->EnemyTeamScore();
    return ours > theirs ? ResultType::Win : ours == theirs ? ResultType::Draw : ResultType::Lost;
}
// What his side has reached, and the other one.
std::string NorwendBattleResultWindow::OutcomeText() const {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto& game = OrEmpty(gameData);
    const std::string text = TextOf(LookOf(TypeOf(game)).text);
    // Only PvP between teams has two scores to set against each other, shown as a second line such
    // as 3 : 1. Otherwise the word stands alone.
    const bool hasTeams = battle && game.gameType == NorwendData::NorwendBattleGameType::PvP &&
                          game.gameMode != NorwendBattleGameMode::BattleRoyal;
    return hasTeams
               ? FormatText("{0}\n{1} : {2}", text, battle->Round->SelfTeamScore(), battle->Round->EnemyTeamScore())
               : text;
}
void NorwendBattleResultWindow::PlayResultEffect(ResultType type) {
    const Look& look = LookOf(type);
    UIUtility::SetActive(resultLabel, gameData != nullptr);
    UIUtility::SetLabelText(resultLabel, OutcomeText());
    resultEffect_.PlayOnScreen({.id = look.effect, .target = *resultEffectRoot});
    SoundManager::PlayBGM(look.music);
}

// ---- One after the other

Routine NorwendBattleResultWindow::Phase(std::uint32_t seconds) {
    // OnClickSkip writes to this same field, so a skip reaches whichever phase is waiting. The
    // check itself takes the time off: with 5 seconds and half a second a frame it ends at the
    // eleventh check, because 0 isn't yet below 0.
    currentTimeLeft = static_cast<float>(seconds);
    co_await Until([this] { return (currentTimeLeft -= Time::Delta()) < 0; });
}
Routine NorwendBattleResultWindow::Show() {
    const auto battle = NorwendBattleManager::GetInstance();
    ShowButtons(false);
    // A visitor passes over the effect and the scores and begins with the awards.
    if (!battle || !battle->IsVisitor) {
        PlayResultEffect(TypeOf(OrEmpty(gameData)));
        co_await Phase(effectTimeLimit);
        resultEffect_.End();
        UIUtility::SetActive(resultLabel, false);
        UIUtility::SetLabelText(outcomeLabel, OutcomeText());
        UIUtility::SetActive(outcomeObj, true);
        UIUtility::SetActive(selfScoreView, true);
        selfScoreView->StartScoreView(result_.before_exp, result_.reward_exp, selfScores);
        co_await Phase(playerScoreTimeLimit);
        // Reached when the time is up or the player has skipped. The view is asked to skip what
        // remains, and the next phase keeps it in sight a while, 3 seconds by default.
        selfScoreView->RequestSkip();
        co_await Phase(playerScoreResultTimeLimit);
        UIUtility::SetActive(selfScoreView, false);
    }
    UIUtility::SetActive(awardView, true);
    awardView->Setup(result_.awards, result_.rewards, OrEmpty(gameData), result_.extralRewards);
    ShowButtons(true);
}
Routine NorwendBattleResultWindow::ShowSimple() {
    ShowButtons(true);
    PlayResultEffect(ResultType::Draw);
    co_await Phase(simpleFinishTimeLimit);
    // Has to stay the last step, as OnClickClose leads to Close(), which stops this very routine.
    OnClickClose();
}

// Whoever is out of a battle of all against all may watch the others. Who has watched sees its end.
void NorwendBattleResultWindow::ShowButtons(bool isOver) {
    const auto battle = NorwendBattleManager::GetInstance();
    // Once it's over, either closing or watching is offered, not both. In a royal battle a player
    // of rank 5 gets the choice to watch, while ranks 1 and 2 and visitors get the close button.
    const bool mayWatch = isOver && OrEmpty(gameData).gameMode == NorwendBattleGameMode::BattleRoyal && selfRank != 1 &&
                          selfRank != 2 && !(battle && battle->IsVisitor);
    UIUtility::SetActive(skipButtonRootObj, !isOver);
    UIUtility::SetActive(closeButtonRootObj, isOver && !mayWatch);
    UIUtility::SetActive(visitRootObj, mayWatch);
    UIUtility::SetActive(teamResultButton, gameData != nullptr);
    UIUtility::SetActive(difficultyIcon, gameData != nullptr);
    UIUtility::SetActive(simpleFinishObj, !gameData);
    UIUtility::SetActive(returnToRoomTimeLeftLabel, gameData != nullptr);
}

void NorwendBattleResultWindow::OnFrame() {
    // 0 or less means that no countdown runs, as after SetupSimple or Close().
    if (returnToRoomTimeLeft <= 0)
        return;
    returnToRoomTimeLeft -= Time::Delta();
    // The cast drops the fraction, so 12.9 seconds are shown as 12s.
    if (returnToRoomTimeLeft > 0)
        returnToRoomTimeLeftLabel->text = std::to_string(static_cast<int>(returnToRoomTimeLeft)) + "s";
    else
        OnClickClose();
}

// ---- The player

void NorwendBattleResultWindow::OnClickSkip() {
    // Leaves a moment, so that the phase ends through its own check. If no phase is waiting this
    // has no effect, since the next one sets the field anew.
    currentTimeLeft = 0.1f;
}
void NorwendBattleResultWindow::OnClickBack() {
    // The close button's visibility decides: while it's hidden, going back only skips the current
    // step.
    if (closeButtonRootObj->IsActive())
        OnClickClose();
    else
        OnClickSkip();
}
void NorwendBattleResultWindow::OnClickClose() {
    // Read before Close(); after that no member is used any more, only the battle manager.
    const bool isRoyal = OrEmpty(gameData).gameMode == NorwendBattleGameMode::BattleRoyal;
    Close();
    const auto battle = NorwendBattleManager::GetInstance();
    if (battle && isRoyal)
        battle->RequestAbortVisitAndLeave();
    else if (battle)
        battle->Round->SendEndOfResult();
}
// With the countdown at 0 and the routine stopped, neither can close the window again or go on to
// a next step. The team result window goes too, since it's opened from here.
void NorwendBattleResultWindow::Close() {
    returnToRoomTimeLeft = 0;
    show_.Stop();
    resultEffect_.End();
    WindowManager::Close(WindowIndex::NorwendBattleTeamResultWindow);
    WindowBase::Close();
}
void NorwendBattleResultWindow::OnClickVisit() {
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->RequestChangeToVisit();
}
void NorwendBattleResultWindow::OnClickTeamResultDetail() {
    // Uses the list that Setup has built, so unlike RequestOpen it doesn't have to ask the battle
    // and wait.
    WindowManager::CreateAndOpen<NorwendBattleTeamResultWindow>(
        {this, [this](NorwendBattleTeamResultWindow& window) { window.SetupAsResult(resultList); }});
}
