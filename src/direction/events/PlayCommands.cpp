#include "PlayCommands.h"

#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/Log.h"
#include "engine/Until.h"
#include "field/scene/FieldStories.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::FieldStories;

namespace EventScene {

Routine PlayCutscene::TimeStopProcess() {
    const int code = static_cast<int>(CutCode);
    const FieldStories::Options options;
    CurrentSystem().SetActiveAllCharacter(false);
    co_await FieldStories::PlayCutscene(CutscenePlayer::ConvCutsceneCodeToChapter(code), CutscenePlayer::RaceOf(code),
                                        options);
    CurrentSystem().SetActiveAllCharacter(true);
}

// ---- Dramas

// The one that takes as long as the player likes: a jump past its end closes it.
Routine PlayDrama::TimeStopProcess() {
    drama_ = UIDrama::Play(DramaCode, DramaIndex, {.reset = false, .stopMove = false});
    co_await Until([this] {
        const auto jump = CurrentSystem().SkipCommandTime;
        return !UIDrama::IsPlaying(drama_) || (jump && *jump > EndTime);
    });
    GiveBack();
}
void PlayDrama::GiveBack() {
    if (UIDrama::IsPlaying(std::exchange(drama_, 0)))
        UIDrama::Stop();
}

// ---- Scenes within this one

Routine PlayEventScene::TimeStopProcess() {
    if (CurrentSystem().IsPlayedAround(EventId)) {
        Log::Warning("event scene " + std::to_string(EventId) + " plays itself");
        co_return;
    }
    SubEventScene = EventSceneSystem::Create();
    co_await SubEventScene->SceneStart(EventId, CurrentSystem());
    while (SubEventScene && SubEventScene->IsPlaying()) {
        SubEventScene->OnUpdate();
        co_await NextFrame();
    }
    GiveBack();
}
void PlayEventScene::GiveBack() {
    if (const auto scene = std::exchange(SubEventScene, nullptr)) {
        scene->End();
        scene->DeleteThisObject();
    }
}

// ---- Films

Routine PlayMovie::TimeStopProcess() {
    co_await UIMoviePlayer::PlayAlone(MovieFileName);
}

}  // namespace EventScene
