/*
 * Follows a battle from the count-down to its result, mostly by answering what the server sends.
 * Begin clears the state, OnSelfRoundReady reports that this client is ready, the server's
 * count-down fixes the times and wakes the waiting callback, and OnRoundStart turns the phase to
 * Play. The end comes as a message too, one for a lesson and one for other battles, and goes
 * through the manager's OnRoundEnd before a result window opens. Times and scores are kept as the
 * server last sent them; only the seconds left are worked out here.
 */
#include "NorwendBattleRound.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "core/ServerTime.h"
#include "core/constants/EffectID.h"
#include "direction/cameras/CameraUtil.h"
#include "field/scene/FieldScene.h"
#include "field/scene/NorwendBattleEntry.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/TextOf.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwendbattle_team_result_struct.h"
#include "protocol/norwendbattle_team_score.h"
#include "sound/SoundManager.h"
#include "ui/features/norwendbattle/NorwendBattleTutorialManager.h"
#include "ui/features/norwendbattle/results/NorwendBattleResultWindow.h"
#include "ui/features/norwendbattle/results/UINorwendBattlePVEWinCutscene.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Models::DispatcherClient;
using Models::SenderClient;

// The header merely declares this name, so whoever includes it needs no definition of the base.
// Being an aggregate with a base, it is filled with double braces, the inner pair for the base.
struct NorwendBattleRound::Result : NorwendBattleResult {};

// The update of the game time goes straight to SetRoundTime: the server can move the end in the
// middle of a round without waking the start callback again.
NorwendBattleRound::NorwendBattleRound(NorwendBattleManager& battle) : battle_(battle) {
    On(&DispatcherClient::T2C_norwendbattle_start_countdown, &NorwendBattleRound::OnRecvStartCountDown);
    On(&DispatcherClient::T2C_norwendbattle_update_gametime, &NorwendBattleRound::SetRoundTime);
    On(&DispatcherClient::T2C_norwendbattle_update_score, &NorwendBattleRound::OnRecvScores);
    On(&DispatcherClient::T2C_norwendbattle_response_result, &NorwendBattleRound::OnRecvTeamResult);
    On(&DispatcherClient::T2C_norwendbattle_pve_battle_end, &NorwendBattleRound::OnRecvBattleEnd);
    On(&DispatcherClient::T2C_norwendbattle_turotial_battle_end, &NorwendBattleRound::OnRecvTutorialEnd);
    On(&DispatcherClient::T2C_norwendbattle_response_sucide, &NorwendBattleRound::OnRecvSuicide);
}

// SelfTeamID and SelfAccountID must be set in the manager before this, since ownership and
// leadership are settled here by comparing with them. A team listed twice counts once, with its
// first record: 1, 2, 1 gives two entries.
void NorwendBattleRound::Begin(const std::vector<TeamRecord>& teams) {
    roundStartTime_ = roundEndTime_ = 0;
    // A callback left from an earlier battle must not answer the count-down of this one.
    onStart_ = {};
    isLeaving_ = false;
    teamScores.clear();
    IsSelfTeamLeader = false;
    for (const TeamRecord& team : teams) {
        if (GetTeamScoreInfo(team.teamid))
            continue;
        const bool isOurs = team.teamid == battle_.SelfTeamID;
        teamScores.emplace_back(team, isOurs);
        if (isOurs)
            IsSelfTeamLeader = team.ownerid == battle_.SelfAccountID;
    }
}

// ---- How it begins

void NorwendBattleRound::OnSelfRoundReady(const Callback<std::uint64_t, std::uint64_t>& onStart) {
    // The phase has to be set here, since OnRoundStart goes on from ReadyCountDown alone.
    battle_.CurrentPhase = NorwendBattleGamePhase::ReadyCountDown;
    battle_.Input->InitializeInteractive();
    // The callback is kept only if the message went out. Otherwise a later count-down still sets
    // the times but calls nobody.
    if (Send([](SenderClient& sender) { sender.C2T_norwendbattle_end_initialize(0); }))
        onStart_ = onStart;
    if (battle_.IsTutorial())
        NorwendBattleTutorialManager::Initialize();
}
void NorwendBattleRound::OnRecvStartCountDown(std::uint64_t startTime, std::uint64_t endTime) {
    // The times are stored first, so that the callback can already ask for RoundTimeLeft.
    SetRoundTime(startTime, endTime);
    CallOnce(onStart_, startTime, endTime);
}
void NorwendBattleRound::OnRoundStart() {
    if (battle_.CurrentPhase != NorwendBattleGamePhase::ReadyCountDown)
        return;  // it has ended meanwhile
    // Set before the event is raised, so that whoever follows it already finds IsRoundStart true.
    battle_.CurrentPhase = NorwendBattleGamePhase::Play;
    if (!battle_.IsTutorial())
        CreateRoundStartEffect();
    battle_.onRoundStart.Raise();
}
// Without an effect root the sound is left out as well. The camera effect serves both kinds of
// battle; the picture depends on the kind, and only a battle that isn't PvE adds the sound.
void NorwendBattleRound::CreateRoundStartEffect() const {
    const auto effects = EffectRootController::FindEffectRoot();
    if (!effects)
        return;
    effects->CreateTransformEffectToController(
        {.id = Norwend::EffectID::NorwendBattleBattleStartCameraEffect, .target = CameraUtil::FindMainCameraObject()},
        {});
    const bool isPvE = OrEmpty(battle_.CurrentGameData).gameType == NorwendData::NorwendBattleGameType::PvE;
    effects->CreateOneShotUIEffect(isPvE ? Norwend::EffectID::NorwendBattleBattleStartShowEffect
                                         : Norwend::EffectID::NorwendBattleBattleStartUIEffectPVP,
                                   false, 0, 0, 1, {});
    if (!isPvE)
        SoundManager::OneShotSE(Sound::SEID::NorwendBattleRoundStartPvP);
}

// ---- Its time

void NorwendBattleRound::SetRoundTime(std::uint64_t start, std::uint64_t end) {
    roundStartTime_ = start;
    roundEndTime_ = end;
}
std::uint64_t NorwendBattleRound::RoundTimeLeft() const {
    // Before the start the clock is held at the start. With start 10000 and end 190000, a server
    // time of 4000 gives 180 seconds, and so does 10000; 189500 gives 0, since the rest of a
    // second is dropped. Comparing before subtracting keeps the unsigned difference from wrapping
    // once the end has passed.
    const std::uint64_t now = std::max(NetworkManager::GetInstance()->ServerTime()->Now(), roundStartTime_);
    return now < roundEndTime_ ? (roundEndTime_ - now) / 1000 : 0;
}
void NorwendBattleRound::OnUpdateTime() {
    const auto hurry = static_cast<std::uint32_t>(OrEmpty(battle_.CurrentGameData).bgmHurry);
    const auto sound = SoundManager::GetInstance();
    // This runs each frame, so music that is already playing must not be started again. A game
    // whose bgmHurry is 0 has none. The limit itself is still too early: with a limit of 60, the
    // change comes at 59.
    if (sound && hurry && sound->PlayBGMID != static_cast<int>(hurry) &&
        static_cast<float>(RoundTimeLeft()) < GameSettingsHelper::NorwendBattleHurryBgmPlaySecTime())
        SoundManager::PlayStateBGM(hurry);
}

// ---- Teams

const NorwendBattleRound::Team* NorwendBattleRound::GetTeamScoreInfo(std::uint32_t teamId) const {
    const auto found =
        std::find_if(teamScores.begin(), teamScores.end(), [=](const Team& team) { return team.TeamId == teamId; });
    // The pointer leads into teamScores. Adding a team may move the entries, so don't hold it
    // across CheckTeam or Begin.
    return found == teamScores.end() ? nullptr : &*found;
}
// Without a score this only makes sure that the team has an entry: a known team with 40 keeps its
// 40, whereas a score of 0 really sets it to 0.
void NorwendBattleRound::CheckTeam(std::uint32_t teamId, std::optional<std::uint32_t> score) {
    if (!GetTeamScoreInfo(teamId))
        teamScores.emplace_back(teamId, teamId == battle_.SelfTeamID);
    // Looked up anew, because the entry may have been added just above. The cast is allowed, as
    // teamScores itself isn't const here.
    if (score)
        const_cast<Team*>(GetTeamScoreInfo(teamId))->Score = *score;
}
// The event comes once, after the whole list, so that nobody sees new scores of some teams beside
// old ones of others.
void NorwendBattleRound::OnRecvScores(const std::vector<Score>& scores) {
    for (const Score& score : scores)
        CheckTeam(score.teamid, score.score);
    battle_.onRecvTeamScoreUpdate.Raise();
}
std::uint32_t NorwendBattleRound::SelfTeamScore() const {
    const Team* ours = GetTeamScoreInfo(battle_.SelfTeamID);
    return ours ? ours->Score : 0;
}
// Rivals aren't added up: 30 and 50 give 50, and without rivals it is 0. Which team is ours was
// settled when its entry was made.
std::uint32_t NorwendBattleRound::EnemyTeamScore() const {
    std::uint32_t highest = 0;
    for (const Team& team : teamScores)
        if (!team.IsSelfTeam)
            highest = std::max(highest, team.Score);
    return highest;
}
void NorwendBattleRound::RequestTeamResult() {
    Send([](SenderClient& sender) { sender.C2T_norwendbattle_request_result(0); });
}
// The teams are flattened into one list in which each member carries his team's id; two teams of
// three give six entries. A team without members leaves no trace in it.
void NorwendBattleRound::OnRecvTeamResult(const std::vector<norwendbattle_team_result_struct>& teams) {
    std::vector<Models::NorwendBattleTeamMemberResultInfo> members;
    for (const auto& team : teams)
        for (const auto& member : team.memberresult)
            members.emplace_back(member, team.teamid);
    battle_.onRecvIntervalTeamResult.Raise(members);
}

// ---- How it ends

static void StopLoading() {
    if (const auto scene = FieldScene::GetInstance())
        scene->NorwendBattleStart->OnBattleEnd();
}
// A boss score that is listed with 0 doesn't count.
static bool HasFelledBoss(const NorwendBattleRound::MemberResult& member) {
    return std::any_of(member.scores.begin(), member.scores.end(), [](const auto& score) {
        return score.scoretype == enum_norwendbattle_personalscore_type::destruction_boss && score.score;
    });
}

void NorwendBattleRound::OnRecvBattleEnd(std::uint32_t gameCode, std::uint32_t beforeExp, std::uint32_t rewardExp,
                                         const Awards& awards, const std::vector<MemberResult>& members,
                                         const std::vector<std::uint64_t>& /*badges*/, const Rewards& rewards) {
    StopLoading();
    battle_.Effects->ClearSelfGuideLine();
    Result result{{gameCode, battle_.SelfAccountID, beforeExp, rewardExp, awards, members, rewards, {}}};
    for (const MemberResult& member : members)
        if (!member.extra_rewards.empty())
            result.extralRewards = member.extra_rewards;
    // It takes both a member who felled the boss and a game with an ending cutscene. The manager's
    // OnRoundEnd then waits until the cutscene is over.
    if (std::any_of(members.begin(), members.end(), HasFelledBoss) && OrEmpty(battle_.CurrentGameData).endingCutscene)
        return OnRoundEndCutscene(result);
    battle_.OnRoundEnd(true);
    ShowResult(result, true);
}

// The field stays behind the result.
void NorwendBattleRound::OnRoundEndCutscene(const Result& result) {
    // OnRoundEnd comes only after the cutscene, so the phase is ended here; otherwise the round
    // would count as being played all the while.
    battle_.CurrentPhase = NorwendBattleGamePhase::End;
    NorwendBattleManager::CloseWindowsForBattleEnd();
    WindowManager::Delete(WindowIndex::UINorwendBattleFieldUIControllPanel);
    NorwendBattleBulletManager::GetInstance()->DestroyAll();
    // The result is copied, since the reference is no longer valid when the cutscene finishes. The
    // field is kept, and so the result window is asked for no background of its own.
    const Callback<> onFinished(this, [this, result] {
        battle_.OnRoundEnd(false);
        ShowResult(result, false);
        WindowManager::Close(WindowIndex::NorwendBattlePVEWinCutscene);
    });
    WindowManager::CreateAndOpen<UINorwendBattlePVEWinCutscene>(
        [members = result.memberscores, onFinished](UINorwendBattlePVEWinCutscene& window) {
            window.Setup(members, onFinished);
        });
}
void NorwendBattleRound::ShowResult(const Result& result, bool showBackground) {
    WindowManager::CreateAndOpen<NorwendBattleResultWindow>(
        [result, showBackground](NorwendBattleResultWindow& window) { window.Setup(result, showBackground); });
}
void NorwendBattleRound::OnRecvTutorialEnd() {
    StopLoading();
    battle_.OnRoundEnd(true);
    // No window will open that could report the end of the result, so it is reported at once.
    if (isLeaving_)
        return SendEndOfResult();  // there is nothing to praise him for yet
    WindowManager::CreateAndOpen<NorwendBattleResultWindow>(
        [](NorwendBattleResultWindow& window) { window.SetupSimple(); });
}
void NorwendBattleRound::SendEndOfResult() {
    Send([](SenderClient& sender) { sender.C2T_norwendbattle_end_result(0); });
}

// ---- The player gives up

void NorwendBattleRound::RequestSendSucide() {
    // Nothing changes here until the server answers in OnRecvSuicide. The object id is read when
    // the player confirms, not when the dialog opens.
    CommonDialogManager::Open_OkCancel(
        TextOf("DIC_KVB_REQUEST_SUCIDE_DIALOG"),
        {this, [this] {
             Send([this](SenderClient& sender) { sender.C2T_norwendbattle_request_sucide(battle_.SelfObjectID); });
         }});
}
// Only success closes the option menu; after any other result it stays open beneath the message.
void NorwendBattleRound::OnRecvSuicide(std::uint32_t result) {
    if (result == enum_result_state::success)
        WindowManager::Close(WindowIndex::NorwendBattleOptionMenu);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_KVB_REQUEST_SUCIDE_FAILD_DIALOG"));
}

void NorwendBattleRound::RequestLeaveBattle() {
    // A visitor, or a player in the shooting range, leaves as soon as the request is sent. Anyone
    // else stays in the battle until the server's message about its end arrives.
    const bool waitsForEnd = !battle_.IsVisitor && OrEmpty(battle_.CurrentGameData).gameMode !=
                                                       NorwendData::NorwendBattleGameMode::ShootingRange;
    CommonDialogManager::Open_OkCancel(
        TextOf(battle_.IsVisitor ? "DIC_KVB_DIALOG_REQUEST_END_VISIT" : "DIC_KVB_DIALOG_REQUEST_LEAVE_BATTLE"),
        {this, [this, waitsForEnd] {
             const bool isSent = Send([](SenderClient& sender) { sender.C2T_norwendbattle_request_battle_end(0); });
             // If sending fails, the player isn't leaving: the battle goes on, and the end of a
             // lesson would still show its window.
             isLeaving_ = isSent;
             if (isSent && !waitsForEnd)
                 battle_.OnRoundEnd(true);
         }});
}
