#include "SoundCommands.h"

#include "direction/events/EventSceneSystem.h"
#include "sound/SoundManager.h"

using Norwend::Zoz::SoundManager;

namespace EventScene {

static constexpr float kSnapshotSeconds = 1;

void PlayBgm::OnEnable() {
    CurrentSystem().Outermost().IsMusicPaused = false;
    if (IsCrossFade)
        SoundManager::PlayCrossFadeBGM(Id, Volume, 0, 0, 0);
    else
        SoundManager::PlayBGM(Id, Volume);
}
void PauseBGM::OnEnable() {
    if (!SoundManager::isValid() || !SoundManager::GetInstance()->_IsPlayingBGM())
        return;
    CurrentSystem().Outermost().IsMusicPaused = true;
    SoundManager::PauseBGM(true, FadeTime);
}
void UnPauseBGM::OnEnable() {
    CurrentSystem().Outermost().IsMusicPaused = false;
    SoundManager::UnPauseBGM(isFade);
}

void PlaySe::OnEnable() {
    constexpr float kSamePlace = 1e-5f;
    SoundManager::OneShotSE(Id, Point, "EventSe", Volume, Pitch, Point.Length() >= kSamePlace);
}
void PlayVoice::OnEnable() {
    if (const auto sounds = SoundManager::GetInstance())
        sounds->PlayVoice(Id, Volume);
}

void ChangeAudioMixerSnapshot::OnEnable() {
    const EventSceneSystem::SnapshotChange change(CurrentSystem());
    SoundManager::ChangeMixerSnapshot(snapshotName, kSnapshotSeconds);
}
void ChangeBackAudioMixerSnapshot::OnEnable() {
    const EventSceneSystem::SnapshotChange change(CurrentSystem());
    SoundManager::ChangeBackMixerSnapshot(kSnapshotSeconds);
}

}  // namespace EventScene
