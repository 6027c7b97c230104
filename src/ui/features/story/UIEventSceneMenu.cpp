/*
 * Lays one window over the running event scenes and shows what they report. Set hooks the handlers
 * to a scene and opens the window, Remove unhooks them, and the window closes once no scene is
 * left. Lines and skips are kept as lists of running commands in the order they started, and the
 * last one counts. Race events switch their contents on and off or go on to the ranking views.
 */
#include "UIEventSceneMenu.h"

#include "direction/events/EventSceneSystem.h"
#include "direction/events/FaceCommands.h"
#include "direction/events/FrameCommands.h"
#include "engine/Animation.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "masterdata/CutsceneTalkTableData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "ui/features/story/UIEventRaceRanking.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using EventScene::EventSkip;
using EventScene::TalkCharacter;

COMPONENT(UIEventSceneMenu);

// ---- The scenes that have it

template <class Change>
void UIEventSceneMenu::ChangeHandlers(EventSceneSystem& scene, Change change) {
    using Menu = UIEventSceneMenu;
    // Set adds and Remove takes away through this same list, so a new event needs its line only
    // here.
    change(scene.OnStartTalkCommand, &Menu::OnStartTalkCommand);
    change(scene.OnEndTalkCommand, &Menu::OnEndTalkCommand);
    change(scene.OnStartSkipCommand, &Menu::OnStartSkipCommand);
    change(scene.OnEndSkipCommand, &Menu::OnEndSkipCommand);
    change(scene.OnStartDisplayProgressBar, &Menu::OnStartDisplayProgressBar);
    change(scene.OnEndDisplayProgressBar, &Menu::OnEndDisplayProgressBar);
    change(scene.OnStartDisplayRaceRanking, &Menu::OnStartDisplayRaceRanking);
    change(scene.OnEndDisplayRaceRanking, &Menu::OnEndDisplayRaceRanking);
    change(scene.OnStartDisplayRaceResult, &Menu::OnStartDisplayRaceResult);
    change(scene.OnEndDisplayRaceResult, &Menu::OnEndDisplayRaceResult);
    change(scene.OnStartDisplayRaceResultEffect, &Menu::OnStartDisplayRaceResultEffect);
    change(scene.OnEndDisplayRaceResultEffect, &Menu::OnEndDisplayRaceResultEffect);
    change(scene.OnStartChangePlayerRanking, &Menu::OnStartChangePlayerRanking);
    change(scene.OnStartSetUpRaceRanking, &Menu::OnStartSetUpRaceRanking);
    change(scene.OnStartSetUpRaceResultRanking, &Menu::OnStartSetUpRaceResultRanking);
}

template <class T>
static bool Has(const std::vector<Ref<T>>& list, const T& one) {
    return std::any_of(list.begin(), list.end(), [&one](const Ref<T>& each) { return each.Get() == &one; });
}
// With those that have gone meanwhile.
template <class T>
static void Drop(std::vector<Ref<T>>& list, const T* one) {
    std::erase_if(list, [one](const Ref<T>& each) { return !each || each.Get() == one; });
}

void UIEventSceneMenu::Set(EventSceneSystem& eventScene) {
    // A scene set twice would otherwise get each handler twice.
    if (!Has(CurrentEventScenes, eventScene)) {
        CurrentEventScenes.emplace_back(eventScene);
        ChangeHandlers(eventScene, [this](auto& event, auto handler) { event.Add(this, handler); });
    }
    // A second scene joins an open window without disturbing the contents of the first; a window
    // that is already closing is emptied and opened again.
    if (IsOpen() && !isDuringCloseAnimation())
        return;
    for (const auto* content :
         {&progressBarContent, &raceRankingContent, &raceResultContent, &raceWinEffectContent, &raceLoseEffectContent})
        (*content)->SetActive(false);
    ShowTalk();
    ShowSkip(false);
    Open();
}

void UIEventSceneMenu::Remove(EventSceneSystem& eventScene) {
    if (Has(CurrentEventScenes, eventScene)) {
        ChangeHandlers(eventScene, [this](auto& event, auto handler) { event.Remove(this, handler); });
        ResetFlashAnimation(false);
    }
    Drop(CurrentEventScenes, &eventScene);
    // A question still open would outlast its scene.
    CommonDialogManager::ForceClose();
    if (CurrentEventScenes.empty())
        Close();
}

void UIEventSceneMenu::Open() {
    WindowBase::Open();
    // Forced, because without it the reset comes only while a clip is playing.
    ResetFlashAnimation(true);
}
// CurrentEventScenes stays as it is; only Set and Remove change it. With the commands cleared, the
// next Set starts without a line.
void UIEventSceneMenu::Close() {
    CurrentTalkCommands.clear();
    CurrentSkipCommands.clear();
    WindowBase::Close();
}

// ---- Dark and light

void UIEventSceneMenu::ResetFlashAnimation(bool forceRefresh) {
    if (forceRefresh || flashAnimation->IsPlaying())
        flashAnimation->Play("DramaFlashReset");
}
void UIEventSceneMenu::PlayFlash(const std::string& animationClipName, const Callback<>& onComplete) {
    if (flashAnimation->Play(animationClipName))
        Start(WaitForFlash(flashAnimation->GetState(animationClipName), onComplete));
    else
        onComplete();
}
// Both arguments come by value, since the coroutine outlives the call in PlayFlash.
Routine UIEventSceneMenu::WaitForFlash(Ref<AnimationState> clip, Callback<> onComplete) {
    // A clip that holds its last picture may go on counting as playing, so a normalized time of 1,
    // one full run, ends the wait too. A clip that is stopped early ends it as well.
    co_await Until(
        [&] { return !flashAnimation->IsPlaying(clip->name) || clip->NormalizedTime() >= 1; });  // dark stays
    onComplete();
}

// ---- Who speaks

void UIEventSceneMenu::OnStartTalkCommand(TalkCharacter& command) {
    // A command without its row has no text to show, so it never enters the list.
    if (!command.TalkTableData)
        return;
    CurrentTalkCommands.emplace_back(command);
    ShowTalk();
}
void UIEventSceneMenu::OnEndTalkCommand(TalkCharacter& command) {
    Drop(CurrentTalkCommands, &command);
    ShowTalk();
}
void UIEventSceneMenu::ShowTalk() {
    // With A and then B running, B is shown; when B ends, A comes back, and when A ends first, B
    // stays.
    const Ref<TalkCharacter> talk = CurrentTalkCommands.empty() ? nullptr : CurrentTalkCommands.back();
    (talkObject ? *talkObject : talkTextLavel->GetObject()).SetActive(static_cast<bool>(talk));
    if (talk)
        talkTextLavel->text = UITextAnalysis::Analysis(std::string(talk->TalkTableData->text));
}

// ---- What the player may pass over

void UIEventSceneMenu::ShowSkip(bool isShown) {
    skipObject->SetActive(isShown);
}
void UIEventSceneMenu::OnStartSkipCommand(EventSkip& command) {
    if (!Has(CurrentSkipCommands, command))
        CurrentSkipCommands.emplace_back(command);
    ShowSkip(true);
}
void UIEventSceneMenu::OnEndSkipCommand(EventSkip& command) {
    Drop(CurrentSkipCommands, &command);
    // The button and an open question stay while another skip is running.
    if (!CurrentSkipCommands.empty())
        return;
    CommonDialogManager::ForceClose();
    ShowSkip(false);
}
bool UIEventSceneMenu::IsSkipPressed() const {
    const auto* button = skipObject->Find<Button>();
    return button && button->GetState() == Button::State::Pressed;
}
void UIEventSceneMenu::OnClickSkip() {
    CommonDialogManager::Open_YesNo(TextOf("DIC_CUTSCENE_SKIP_DIALOG"), {this, &UIEventSceneMenu::Skip});
}
void UIEventSceneMenu::Skip() {
    // The command may have ended or gone by the time the question is answered. It is dropped by
    // OnEndSkipCommand, not here.
    if (!CurrentSkipCommands.empty() && CurrentSkipCommands.back())
        CurrentSkipCommands.back()->SkipFromUI();
}
void UIEventSceneMenu::TemporirityDisplay(bool show) {
    // Coming back shows the button only if a skip still runs; the list is kept while the window is
    // hidden.
    ShowSkip(show && !CurrentSkipCommands.empty());
    WindowBase::TemporirityDisplay(show);
}

// ---- Races

void UIEventSceneMenu::OnStartDisplayProgressBar() {
    progressBarContent->SetActive(true);
}
void UIEventSceneMenu::OnEndDisplayProgressBar() {
    progressBarContent->SetActive(false);
}
void UIEventSceneMenu::OnStartDisplayRaceRanking() {
    raceRankingContent->SetActive(true);
}
void UIEventSceneMenu::OnEndDisplayRaceRanking() {
    raceRankingContent->SetActive(false);
}
void UIEventSceneMenu::OnStartDisplayRaceResult() {
    raceResultContent->SetActive(true);
}
void UIEventSceneMenu::OnEndDisplayRaceResult() {
    raceResultContent->SetActive(false);
}
void UIEventSceneMenu::OnStartDisplayRaceResultEffect(bool isWin) {
    // Sets both, so that a change of outcome also hides the other effect.
    raceWinEffectContent->SetActive(isWin);
    raceLoseEffectContent->SetActive(!isWin);
}
void UIEventSceneMenu::OnEndDisplayRaceResultEffect() {
    raceWinEffectContent->SetActive(false);
    raceLoseEffectContent->SetActive(false);
}
void UIEventSceneMenu::OnStartChangePlayerRanking(int rank) {
    // Only joins the queue; the cells move in a later frame, after the changes that were asked for
    // before.
    eventRaceRanking->ChangePlayerRankRequest(rank);
}
void UIEventSceneMenu::OnStartSetUpRaceRanking(int playerRank, const std::vector<std::uint64_t>& orderByRankingCodes) {
    // Also drops rank changes still waiting from before.
    eventRaceRanking->SetUp(playerRank, orderByRankingCodes);
}
void UIEventSceneMenu::OnStartSetUpRaceResultRanking(int playerRank,
                                                     const std::vector<std::uint64_t>& orderByRankingCodes) {
    ventRaceResultRanking->SetUp(playerRank, orderByRankingCodes);
}
