/*
 * Shows both players before a battle, counts down, and then hands over to the battle window.
 * Initialize follows three manager events, and each of them can end in StartFinalizeUI, which acts
 * only once. The sliding in and out are routines that share one handle, so that starting the
 * second stops the first. The last routine opens the battle window, picks the music and deletes
 * this window.
 */
#include "UIColosseumBeforeStart.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "masterdata/ColosseumNpcData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "sound/SoundManager.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumChatStamp.h"
#include "ui/features/colosseum/battle/UIColosseumPlayerInfo.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumBeforeStart);

using namespace Norwend::Zoz;
using Kind = ColosseumIDAndFlag::Kind;
using Viewer = ColosseumManager::Viewer;

// Whoever watches sees both teams, unless the room hides them. A player doesn't see his opponent's.
static bool IsEnemySeen(const ColosseumIDAndFlag& match) {
    switch (ColosseumManager::Role()) {
        case Viewer::Replay:
            return true;
        case Viewer::Spectator:
            // Bit 0 of the option hides the teams: a value of 2 shows them, 1 or 3 doesn't.
            return !(match.ClOption & 1);
        default:
            return match.ColosseumType == Kind::npcbattle &&
                   OrEmpty(ColosseumNpcTableHelper::Get(match.NpcTeamId)).isVisibleDeck;
    }
}

void UIColosseumBeforeStart::Initialize() {
    const auto manager = ColosseumManager::GetInstance();
    // Comes before the manager is tested, so the matching window goes away even when there is no
    // battle to show.
    WindowManager::Delete(WindowIndex::ColosseumMatchingWindow);
    if (!manager)
        return;
    isFinalizing_ = false;
    countDown_.Add(manager->OnBeforeBattleCountDownTimer, this, &UIColosseumBeforeStart::BeforeBattleCountDown);
    countDown_.Add(manager->OnUpdateColosseumSpawnTimer, this, &UIColosseumBeforeStart::StartFinalizeUI);
    countDown_.Add(manager->OnBattleResult, this, &UIColosseumBeforeStart::StartFinalizeUI);  // it is over already
    const auto& match = *manager->IDAndFlag;
    const std::uint32_t left = match.TeamID ? match.TeamID : 1;
    // A room that hides the teams hides both from a spectator, the left one too. A player sees his
    // own in any case.
    if (manager->Role() == Viewer::Spectator && !IsEnemySeen(match))
        playerInfo->SetInfo(match.PlayerInfo);
    else
        playerInfo->SetInfo(match.PlayerInfo, left, match.PlayerTeamInfo);
    if (IsEnemySeen(match))
        enemyInfo->SetInfo(match.EnemyInfo, 3 - left, match.EnemyTeamInfo);
    else
        enemyInfo->SetInfo(match.EnemyInfo);
    systemLabel->text =
        TextOf(manager->Role() == Viewer::Player ? "DIC_COLOSSEUM_STARTS" : "DIC_COLOSSEUM_STARTS_WATCHED");
    systemLabel->GetObject().SetActive(true);
    countDownLabel->text = "";
    sliding_.Stop();
    // Someone who joins late finds the battle running or decided, so the window goes straight to
    // sliding out. The events are followed before this point, so that StartFinalizeUI can end
    // them.
    if (match.IsAlreadyStart() || match.MatchResult)
        StartFinalizeUI();
    else
        sliding_ = Start(SlideIn());
    WindowManager::CreateAndOpen<UIColosseumChatStamp>([](UIColosseumChatStamp& window) { window.Initialize(); });
}

Routine UIColosseumBeforeStart::SlideIn() {
    windowTween->PlayForward();
    windowTween->ResetToBeginning();
    // The two panels start their own animation only when the window has come to rest.
    co_await Until([this] { return !windowTween->IsPlaying(); });
    playerInfo->PlaySlidInAnime();
    enemyInfo->PlaySlidInAnime();
}

void UIColosseumBeforeStart::BeforeBattleCountDown(std::uint32_t count) {
    constexpr std::uint32_t kSeen = 5;
    // Only the last five seconds are shown: 7 gives an empty label, 5 gives "5", and 0 is empty
    // again.
    countDownLabel->text = count && count <= kSeen ? std::to_string(count) : "";
    countDownTween->PlayForward();
    countDownTween->ResetToBeginning();
    if (count == 0)
        return StartFinalizeUI();
    // At 1 the panels slide out and the notice disappears, a second's count ahead of the window
    // itself, which leaves at 0.
    if (count > 1)
        return;
    playerInfo->PlaySlidOutAnime();
    enemyInfo->PlaySlidOutAnime();
    systemLabel->GetObject().SetActive(false);
}

void UIColosseumBeforeStart::StartFinalizeUI() {
    // The countdown's 0, the spawn timer and the result may all arrive. Without this, each would
    // start SlideOut and open the battle window again.
    if (std::exchange(isFinalizing_, true))
        return;
    countDown_.End();
    // SlideIn may still be waiting for the window's tween. Left alone, it would wake up when the
    // reverse tween ends and slide the panels in again.
    sliding_.Stop();
    sliding_ = Start(SlideOut());
}
Routine UIColosseumBeforeStart::SlideOut() {
    windowTween->PlayReverse();
    co_await Until([this] { return !windowTween->IsPlaying(); });
    WindowManager::CreateAndOpen<UIColosseumBattleMainOnline>(
        [](UIColosseumBattleMainOnline& window) { window.Initialize(); });
    enum { kTutorial = 321, kColosseum = 320, kReplay = 332, kOther = 330 };
    const std::uint32_t type = ColosseumManager::GetInstance()->IDAndFlag->ColosseumType;
    // The type of battle counts before the viewer: a replay of a Kind::colosseum battle gets 320,
    // and only replays of the remaining types get 332.
    SoundManager::PlayBGM(type == Kind::tutorial                       ? kTutorial
                          : type == Kind::colosseum                    ? kColosseum
                          : ColosseumManager::Role() == Viewer::Replay ? kReplay
                                                                       : kOther);
    // Stays last, because the routine belongs to this window and must not touch its members once
    // it is deleted.
    WindowManager::Delete(WindowIndex::ColosseumBeforeStart);
}
