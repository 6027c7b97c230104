/*
 * Loads, steps and ends one event scene at a time. OnInitializeEvent clears away the last scene
 * and starts the loading; OnUpdate steps first the loading, then the scene, and calls
 * FinalizeEvent once it no longer plays. isOwed_ marks that sounds, shake and post effect still
 * have to be put back.
 */
#include "EventSceneManager.h"

#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "models/announce/DailyAnnounceModel.h"
#include "sound/SoundManager.h"

using namespace Norwend::Zoz;

bool EventSceneManager::IsEvent() {
    const auto manager = GetInstance();
    return manager && manager->EventSystem;
}

Routine EventSceneManager::OnInitializeEvent(std::uint64_t eventCode, Callback<> onResult) {
    // Comes first, so that an earlier scene is ended with its own OnResult before that is
    // overwritten below.
    FinalizeEvent();
    if (const auto sounds = SoundManager::GetInstance())
        loopSeListBeforeEventscene = sounds->GetAllActiveLoopSe();
    CameraUtil::SetPostEffectSceneType(PostEffectSceneType::EventScene);
    OnResult = onResult;
    isOwed_ = true;
    hasBegun_ = false;
    EventSystem = EventSceneSystem::Create();
    // The manager holds the loading itself and steps it in OnUpdate; the caller merely waits, so
    // the loading goes on without him.
    loading_ = HeldRoutine(EventSystem->SceneStart(eventCode, nullptr));
    loading_.Step();
    co_await Until([this] { return !loading_.IsRunning(); });
}

void EventSceneManager::OnUpdate() {
    if (loading_.Step())
        return;
    if (EventSystem && !EventSystem->IsLoadingSceneFile) {
        if (!std::exchange(hasBegun_, true))
            StartEventSceneEvent.Raise();
        EventSystem->OnUpdate();
    }
    // EventSystem is looked at again, as the scene's own update may have led to FinalizeEvent.
    if (!EventSystem || EventSystem->IsLoadingSceneFile || !EventSystem->IsPlaying())
        FinalizeEvent();
}

void EventSceneManager::FinalizeEvent() {
    loading_.Stop();
    // Emptied before End runs, so a nested call finds no scene to end twice.
    if (const auto scene = std::exchange(EventSystem, nullptr)) {
        scene->End();
        scene->DeleteThisObject();
    }
    if (!isOwed_)
        return;
    OnUninitialize();
    CallOnce(OnResult);
    if (const auto field = FieldScene::GetInstance(); field && field->GetObject().IsActiveInHierarchy())
        field->Start(Norwend::Models::DailyAnnounceModel::GetInstance().AnnounceFlagGacha());
}

void EventSceneManager::OnUninitialize() {
    if (!std::exchange(isOwed_, false))
        return;
    if (const auto sounds = SoundManager::GetInstance())
        sounds->StopAllSe(loopSeListBeforeEventscene);
    if (CameraUtil::IsAttachedShakeEffectComponent())
        CameraUtil::GetShakeEffectComponent()->StopEffect();
    CameraUtil::EndPostEffectSceneType();
}

void EventSceneManager::FinalizeManager() {
    FinalizeEvent();
    RemoveInstance();
}
