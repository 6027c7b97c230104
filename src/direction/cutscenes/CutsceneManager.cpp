#include "CutsceneManager.h"

#include "app/NorwendSceneManager.h"
#include "core/assets/ResourcesManager.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/weather/WeatherManager.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"

namespace Norwend::Zoz {

bool CutsceneManager::IsPlaying() {
    const auto manager = GetInstance();
    return manager && manager->Player && manager->Player->IsPlaying;
}

void CutsceneManager::FinalizeManager() {
    GiveFieldBack();
    Clear();
    RemoveInstance();
}

void CutsceneManager::Clear() {
    loopSeListBeforeCutscene.clear();
    CallOnce(OnResult);
}

void CutsceneManager::OnUninitialize() {
    if (const auto sounds = SoundManager::GetInstance())
        sounds->StopAllSe(loopSeListBeforeCutscene);
    Clear();
}

Routine CutsceneManager::PlayFromLoadScreen(int chapter, int race, bool isFinishWithLoadScreen, bool canSkip) {
    struct GivenBack {  // also when whoever waits for it is stopped
        Ref<CutsceneManager> manager;
        ~GivenBack() {
            if (manager)
                manager->GiveFieldBack();
        }
    } const givenBack{this};
    const auto scenes = NorwendSceneManager::GetInstance();
    const auto showProgress = [scenes](float progress) {
        if (scenes)
            scenes->SetLoadingProgress(progress, false);
    };
    if (scenes)
        co_await scenes->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, true);
    showProgress(0.5f);
    co_await OnInitialize(chapter, race, isFinishWithLoadScreen);
    showProgress(0.99f);
    co_await Setup(canSkip);
    if (scenes)
        co_await scenes->FadeAndStopLoading();
    co_await Play();
    OnUninitialize();
}

// ---- Its file: one for everybody, or one for each people

Routine CutsceneManager::OnInitialize(int chapter, int race, bool isFinishWithLoadScreen, Callback<> onResult) {
    CommonDialogManager::ForceClose();
    GiveFieldBack();
    Clear();
    if (const auto sounds = SoundManager::GetInstance())
        loopSeListBeforeCutscene = sounds->GetAllActiveLoopSe();
    CommunicationWaiting::Hold wait;
    wait.Begin();
    co_await Load(chapter, 0);
    if (!LoadedTemplate)
        co_await Load(chapter, race);
    if (!LoadedTemplate)
        Log::Warning("There is no cutscene " + std::to_string(chapter));
    race_ = race;
    isFinishWithLoadScreen_ = isFinishWithLoadScreen;
    OnResult = onResult;
}

Routine CutsceneManager::Load(int chapter, int race) {
    bool isAnswered = false;
    const Waiter waiter;
    ResourcesManager::GetInstance().LoadCutsceneData(ResourcesPath::GetCutsceneFilePath(chapter, race),
                                                     {&waiter, [&](const Shared<Asset>& asset) {
                                                          LoadedTemplate = std::dynamic_pointer_cast<Prefab>(asset);
                                                          isAnswered = true;
                                                      }});
    co_await Until([&] { return isAnswered; });
}

// ---- Before it is seen. Whatever fails there or later, the field comes back and the caller goes on.

Routine CutsceneManager::Setup(bool canSkip) {
    bool hasFailed = false;
    try {
        co_await Prepare(canSkip);
    } catch (...) {
        Log::Caught("the beginning of a cutscene");
        hasFailed = true;
    }
    if (hasFailed)
        GiveFieldBack();
}

Routine CutsceneManager::Prepare(bool canSkip) {
    if (!LoadedTemplate)
        co_return;
    FieldManager::ForceSelfMoveStop(true);
    CutsceneInstance = LoadedTemplate->Make(currentScene->Root(), false);
    Player = CutsceneInstance->Find<CutscenePlayer>();
    if (!Player) {
        GiveFieldBack();
        co_return;
    }
    Player->Race = race_;
    Player->CanSkip = canSkip;
    CutsceneInstance->SetActive(true);
    NowBlockModelID = SceneSurroundings::NowMap();
    field_.HideWorld();
    field_.HideWindows();
    if (const auto graphics = GraphicsConfig::Instance(); graphics && !Player->IsBGDistanceClip) {
        beforeDistanceObjectClip = std::exchange(graphics->DistanceClip, GraphicsConfig::DistanceObjectClip::None);
        graphics->OnApply.Raise(*graphics);
    }
    CommonDialogManager::ForceClose();
    isMapOwed_ = true;
    co_await Player->Setup();

    constexpr float kStep = 1 / 60.0f;
    Player->CurrentFrame = 0;
    Player->PreviousFrame = -1;
    Player->PlayerStatus = CutscenePlayer::ePlayerStatus::PlayingMode_Play;
    while (Player->CurrentFrame < static_cast<float>(Player->StartFrame))
        Player->OnUpdate(kStep);
    Player->PlayerStatus = CutscenePlayer::ePlayerStatus::PlayingMode_Pause;
}

// ---- While it is seen

Routine CutsceneManager::Play() {
    if (!Player)
        co_return;
    try {
        co_await PlayToEnd();
    } catch (...) {
        Log::Caught("a cutscene");
    }
    GiveFieldBack();
    if (auto* camera = CameraUtil::Control<FieldCameraControl>())
        camera->InitializeCameraPosition();  // behind the player: else whoever has told it may stand before him
}

Routine CutsceneManager::PlayToEnd() {
    Player->PlayerStatus = CutscenePlayer::ePlayerStatus::PlayingMode_Play;
    co_await Until([this] { return !Player || !Player->IsPlaying; });
    if (Player) {
        Player->SetBlackout(true);
        Player->PlayEnd();
    }
    CommonDialogManager::ForceClose();
    if (const auto scenes = NorwendSceneManager::GetInstance(); scenes && isFinishWithLoadScreen_)
        co_await scenes->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, true);
    co_await SceneSurroundings::RestoreMap(NowBlockModelID);
    isMapOwed_ = false;
}

void CutsceneManager::GiveFieldBack() {
    if (CutsceneInstance) {
        CutsceneInstance->DestroyNow();  // and its cameras, to which the rain has gone
        if (const auto weather = WeatherManager::GetInstance())
            weather->ActiveRainfallEffect();
    }
    CutsceneInstance = nullptr;
    LoadedTemplate = nullptr;
    field_.End();
    if (std::exchange(isMapOwed_, false))
        SceneSurroundings::BringBackMap(NowBlockModelID, false);
    if (const auto graphics = GraphicsConfig::Instance(); graphics && beforeDistanceObjectClip)
        graphics->DistanceClip = *beforeDistanceObjectClip;
    beforeDistanceObjectClip.reset();
}

}  // namespace Norwend::Zoz
