#include "FieldStories.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "direction/StoryMode.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/events/EventSceneManager.h"
#include "engine/Log.h"
#include "engine/NotBuilt.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/lookups/Quests.h"
#include "models/chat/ChatLogModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/AccountModel.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "protocol/SenderClient.h"
#include "sound/SoundManager.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

static constexpr float kSecondsUntilTheOffer = 0.5f;

FieldStories::FieldStories(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_play_eventscene, &FieldStories::OnRecvPlayEventscene);
    On(&Server::tutorial_start, &FieldStories::OnRecvTutorialStart);
    On(&Server::play_se, &FieldStories::OnRecvPlaySe);
    On(&Server::play_bgm, &FieldStories::OnRecvPlayBgm);
}

// ---- Scenes by their code

void FieldStories::Stop() {
    running_.Stop();
    EndMemory();
    if (const auto scenes = EventSceneManager::GetInstance())
        scenes->FinalizeEvent();
}

// What was seen again had its own sky.
void FieldStories::EndMemory() {
    if (!std::exchange(StoryMode::IsDramaMemories, false))
        return;
    if (const auto weather = WeatherManager::GetInstance())
        weather->ReloadWeatherData();
}

void FieldStories::Prepare(const Options& options) {
    using enum FieldScene::InternalStateType;
    if (!options.noStopRoutine)
        scene_.StopInitializeRoutine();
    const auto state = scene_.InternalState();
    if (state == AreaInitalize || state == AreaBlockMove || state == AreaScene)
        FieldManager::ForceSelfMoveStop(true);
}

void FieldStories::PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, const Options& options) {
    Prepare(options);
    StoryMode::IsDramaMemories = options.isMemory;
    running_ = scene_.Start(Run(eventCode, onResult, options));
}

// What the player reads comes first.
Routine FieldStories::WaitForWindows() {
    if (const auto waiting = WaitUIProcessController::GetInstance()) {
        co_await waiting->WaitForNextProcessStart(WindowIndex::Drama);
        WindowManager::Close(WindowIndex::Drama);
    }
}

Routine FieldStories::Run(std::uint64_t eventCode, Callback<> onResult, Options options) {
    co_await WaitForWindows();
    const auto scenes = EventSceneManager::GetInstance();
    switch (ToEventSceneToken(eventCode)) {
        case EventSceneToken::Unused:
        case EventSceneToken::Event: {
            // The manager tells the end, also when nobody waits here any more.
            const Callback<> onEnd(this, [eventCode, onResult] {
                Models::QuestActiveFeedModel::PushQueueIfNeed(
                    QuestActiveTableHelper::GetManualActiveQuestCodeFromEventSceneCode(eventCode),
                    kSecondsUntilTheOffer);
                onResult();
            });
            if (!scenes) {
                onEnd();
                break;
            }
            co_await scenes->OnInitializeEvent(eventCode, onEnd);
            co_await Until([] { return !EventSceneManager::IsEvent(); });
            break;
        }
        case EventSceneToken::Cutscene: {
            const int code = CutEventSceneToken(eventCode);
            co_await RunCutscene(CutscenePlayer::ConvCutsceneCodeToChapter(code), CutscenePlayer::RaceOf(code),
                                 onResult, options);
            break;
        }
        default:
            Log::Warning("There is no scene " + std::to_string(eventCode));
            onResult();
    }
    EndMemory();
    OnEndEventScene.Raise();
}

// ---- Cutscenes

void FieldStories::PlayCutscene(int chapter, int race, const Callback<>& onResult, const Options& options) {
    Prepare(options);
    running_ = scene_.Start(RunCutscene(chapter, race, onResult, options));
}

Routine FieldStories::RunCutscene(int chapter, int race, Callback<> onResult, Options options) {
    struct Answer {  // however it ends
        Callback<> onResult;
        ~Answer() { onResult(); }
    } const answer{onResult};
    const auto cutscenes = CutsceneManager::GetInstance();
    if (!cutscenes || Models::AccountModel::Get().IsInReview)
        co_return;
    co_await WaitForWindows();
    WindowManager::Close({WindowIndex::ChatWindow, WindowIndex::BeginnerMissionWindow});
    Models::ChatLogModel::Get().ChatWindowOpend = false;
    co_await cutscenes->PlayFromLoadScreen(chapter, race, options.isFinishWithLoadScreen, options.canSkip);
    Models::QuestActiveFeedModel::PushQueueIfNeed(
        QuestActiveTableHelper::GetManualActiveQuestCodeFromCutsceneCode(chapter), kSecondsUntilTheOffer);
}

// ---- What the server wants

void FieldStories::OnRecvPlayEventscene(std::uint64_t eventCode) {
    if (Models::EnigmaModel::Get().IsPlayingCoreBrokenCutScene)
        return;
    WindowManager::Close(WindowIndex::WebViewWindow);
    if (const auto battle = BattleManager::GetInstance(); battle && scene_.IsBattleScene())
        battle->StopAiming();
    PlayEventScene(eventCode,
                   {this,
                    [eventCode] {
                        Send([eventCode](auto& sender) { sender.C2A_end_eventscene(eventCode); });
                    }},
                   {});
}

void FieldStories::OnRecvTutorialStart(std::uint32_t tutorialCode) {
    NOT_BUILT("UITutorialControl::Play");
    SendTutorialEnd(tutorialCode);  // the server waits for it
}
void FieldStories::SendTutorialEnd(std::uint32_t tutorialCode) {
    if (!GameMainObject::IsOfflineMode())
        Send([tutorialCode](auto& sender) { sender.tutorial_end(tutorialCode); });
}

void FieldStories::OnRecvPlaySe(std::uint32_t id) {
    SoundManager::OneShotSE(static_cast<int>(id), {}, "RecvPlaySe");
}
// 0: the weather chooses the music again, at its next change.
void FieldStories::OnRecvPlayBgm(std::uint32_t id) {
    if (const auto weather = WeatherManager::GetInstance())
        weather->IsBGMEnable = id == 0;
    if (id)
        SoundManager::PlayBGM(static_cast<int>(id));
}

}  // namespace Norwend::Zoz
