#include "FieldStories.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/events/EventSceneManager.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/FlagHold.h"
#include "engine/Log.h"
#include "engine/Until.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/lookups/Quests.h"
#include "models/chat/ChatLogModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/AccountModel.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "models/story/StoryMode.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/tutorial/UITutorialControl.h"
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

// ---- One at a time

// While it is told. However it ends, nothing of it goes on, and what was seen again had its own sky.
struct FieldStories::Telling {
    Telling(FieldStories& stories, const Options& options) : stories(stories), isOfArrival(options.noStopRoutine) {
        StoryMode::IsDramaMemories = options.isMemory;
    }
    ~Telling() {
        if (const auto scenes = EventSceneManager::GetInstance())
            scenes->FinalizeEvent();
        const auto weather = WeatherManager::GetInstance();
        if (std::exchange(StoryMode::IsDramaMemories, false) && weather)
            weather->ReloadWeatherData();
        if (!isOfArrival)  // that clears the screen itself
            stories.BringBackScreen(isOver ? kPatience : 0);
    }
    static constexpr double kPatience = 10;
    FieldStories& stories;
    const bool isOfArrival;
    bool isOver = false;
    const FlagHold told{stories.isTold_};
};

void FieldStories::Stop() {
    running_.Stop();
    ofArrival_.Stop();
    comeBack_.Stop();
    owedMap_.reset();
}

void FieldStories::BringBackMap(std::uint32_t mapCode, bool isForced) {
    owedMap_ = {mapCode, isForced};
    BringBackScreen();
}
void FieldStories::BringBackScreen(double patience) {
    comeBack_.Stop();
    comeBack_ = scene_.Start(ComeBack(patience));
}
Routine FieldStories::ComeBack(double patience) {
    co_await NextFrame();
    if (owedMap_) {
        const FlagHold coming(isMapComingBack_);
        co_await SceneSurroundings::RestoreBlock(owedMap_->code, owedMap_->isForced);
        owedMap_.reset();
    }
    const auto scenes = NorwendSceneManager::GetInstance();
    if (!co_await Until([&] { return !scenes->IsLoading() || scenes->IsSceneBeingChanged(); }, patience))
        co_await scenes->FadeAndStopLoading();
}

void FieldStories::PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, const Options& options) {
    RoutineHandle& story = options.noStopRoutine ? ofArrival_ : running_;
    story.Stop();
    story = scene_.Start(Run(eventCode, onResult, options));
}

// The server lets the screen clear once a place is built. If it wants the story before that, it says nothing.
Routine FieldStories::UntilArrived() {
    if (IsArriving())
        co_await UntilSeen(&FieldStories::IsArriving);
}
bool FieldStories::IsArriving() const {
    return scene_.IsArriving();
}
Routine FieldStories::UntilSeen(bool (FieldStories::*isBusy)() const) {
    constexpr double kPatience = 3;
    const auto isLoading = [] {
        const auto scenes = NorwendSceneManager::GetInstance();
        return scenes && scenes->IsLoading();
    };
    do {
        co_await Until([&] { return !(this->*isBusy)(); });
        co_await Until([&] { return (this->*isBusy)() || !isLoading(); }, kPatience);
    } while ((this->*isBusy)());
}

// What the player reads comes first, and what he is about to. What waits for the field doesn't come before that is
// back.
Routine FieldStories::WaitForWindows() {
    const auto waiting = WaitUIProcessController::GetInstance();
    if (!waiting)
        co_return;
    if (scene_.IsArriving() || scene_.IsBattleScene())
        co_await waiting->WaitForNextProcessStart(WindowIndex::Drama);
    else
        co_await waiting->WaitForAnnounced(WindowIndex::Drama);
}

Routine FieldStories::Run(std::uint64_t eventCode, Callback<> onResult, Options options) {
    struct Answer {  // however it ends
        Callback<> onResult;
        ~Answer() { onResult(); }
    } const answer{onResult};
    if (!options.noStopRoutine)
        co_await UntilArrived();
    Telling telling(*this, options);
    WindowManager::Close(WindowIndex::WebViewWindow);
    if (const auto battle = BattleManager::GetInstance(); battle && scene_.IsBattleScene())
        battle->StopAiming();
    else
        FieldManager::ForceSelfMoveStop(true);
    co_await WaitForWindows();
    UIDrama::Stop();
    const auto scenes = EventSceneManager::GetInstance();
    switch (ToEventSceneToken(eventCode)) {
        case EventSceneToken::Unused:
        case EventSceneToken::Event: {
            const Callback<> onEnd(this, [eventCode] {
                Models::QuestActiveFeedModel::PushQueueIfNeed(
                    QuestActiveTableHelper::GetManualActiveQuestCodeFromEventSceneCode(eventCode),
                    kSecondsUntilTheOffer);
            });
            if (!scenes) {
                onEnd();
                break;
            }
            co_await scenes->OnInitializeEvent(eventCode, onEnd);
            co_await Until([] { return !EventSceneManager::IsEvent(); });
            if (auto* camera = CameraUtil::Control<FieldCameraControl>())
                camera->MoveCameraPastOthers();  // whoever has told it may stand before him
            break;
        }
        case EventSceneToken::Cutscene: {
            const int code = CutEventSceneToken(eventCode);
            co_await PlayCutscene(CutscenePlayer::ConvCutsceneCodeToChapter(code), CutscenePlayer::RaceOf(code),
                                  options);
            break;
        }
        case EventSceneToken::Chapter:
            co_await PlayCutscene(CutEventSceneToken(eventCode), 0, options);
            break;
        default:
            Log::Warning("There is no scene " + std::to_string(eventCode));
    }
    telling.isOver = true;
    OnEndEventScene.Raise();
}

Routine FieldStories::PlayCutscene(int chapter, int race, Options options) {
    const auto cutscenes = CutsceneManager::GetInstance();
    if (!cutscenes || Models::AccountModel::Get().IsInReview)
        co_return;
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
    news_.push_back(eventCode);
    if (!waiting_.IsRunning())
        waiting_ = scene_.Start(TellNews());
}
// What waits follows the player to other places and through battles. Who comes while a story is told takes its place.
Routine FieldStories::TellNews() {
    while (true) {
        co_await UntilFree();
        const std::uint64_t code = news_.front();
        news_.pop_front();
        PlayEventScene(code, {this, [code] { Send([code](auto& sender) { sender.C2A_end_eventscene(code); }); }}, {});
        if (news_.empty())
            co_return;
        co_await Until([this] { return !running_.IsRunning(); });
    }
}
// Lessons end first, since the player couldn't touch either of them, and so does what he reads or is about to.
Routine FieldStories::UntilFree() {
    do {
        co_await UntilArrived();
        co_await Until([] { return !UITutorialControl::HoldsWorld(); });
        co_await WaitForWindows();
    } while (scene_.IsArriving() || UITutorialControl::HoldsWorld());
}

void FieldStories::OnRecvTutorialStart(std::uint32_t tutorialCode) {
    lesson_.Stop();  // the newest one counts
    lesson_ = scene_.Start(Teach(tutorialCode));
}
// The player hears how a chapter has ended, and finds its chest.
static bool IsChapterEnding() {
    return WindowManager::IsActiveWindow([](WindowIndex window) {
        using enum WindowIndex;
        return window == StoryStartEndWindow || window == TutorialStoryQuestReward || window == StoryWindow;
    });
}
// It would lie over a scene, which goes on below it, or over the loading screen. Whoever is led elsewhere meanwhile
// learns it there. Matches of cards have lessons, too.
bool FieldStories::CantTeach() const {
    return isTold_ || comeBack_.IsRunning() || scene_.IsBuilding() || scene_.Arrival->IsFading() ||
           scene_.IsBattleScene() || IsChapterEnding();
}
Routine FieldStories::Teach(std::uint32_t tutorialCode) {
    co_await UntilSeen(&FieldStories::CantTeach);
    UITutorialControl::RequestFieldTutorial(tutorialCode, {this, [tutorialCode] { SendTutorialEnd(tutorialCode); }});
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
