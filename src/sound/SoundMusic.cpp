/*
 * Plays the music and changes from one track to the next. _PlayBGM notes the wanted id and starts
 * a load; when that ends, its callback stops the old track, takes over the new one as playBGM and
 * decides where it begins. Since loads can end late or out of order, PlayBGMID and the counter of
 * stops tell whether a result is still wanted. A pair of tracks with sync data overlaps and is
 * aligned by tempo, while others follow one another.
 */
#include "BGMController.h"
#include "SoundManager.h"
#include "SoundUtil.h"
#include "engine/Log.h"
#include "engine/Sound.h"
#include "masterdata/SoundFadeTableData.h"
#include "masterdata/SoundSyncFadeData.h"
#include "masterdata/lookups/Seasons.h"

// One track at a time: a new one is loaded first, then the old one fades out and the new one in.

namespace Norwend::Zoz {

static int stops = 0;  // what was asked for before the last one isn't wanted any more

void SoundManager::PlayBGM(int id, float volume) {
    PlayCrossFadeBGM(id, volume, 0, 0, 0);
}
void SoundManager::PlayCrossFadeBGM(int id, float volume, float fadeOutSecond, float delay, float fadeInSecond,
                                    std::optional<float> startTime, bool forceLoopFlag) {
    if (const auto manager = GetInstance())
        try {
            manager->_PlayBGM(id, volume, fadeOutSecond, delay, fadeInSecond, startTime, forceLoopFlag);
        } catch (...) {  // whatever asked for music goes on without
            Log::Caught("music");
        }
}
void SoundManager::PlayCrossFadeBGM(int id, float volume, const NorwendData::SoundFadeTableData& row,
                                    std::optional<float> startTime) {
    PlayCrossFadeBGM(id, volume, row.fadeout_time, row.delay_crossfade_time, row.fadein_time, startTime);
}
void SoundManager::StopBGM(bool isfade, float fadeSecond) {
    if (const auto manager = GetInstance())
        manager->_StopBGM(isfade, fadeSecond);
}
void SoundManager::PauseBGM(bool isfade, float fadeSecond) {
    if (const auto manager = GetInstance())
        manager->_PauseBGM(isfade, fadeSecond);
}
void SoundManager::UnPauseBGM(bool isfade) {
    if (const auto manager = GetInstance())
        manager->_UnPauseBGM(isfade);
}
void SoundManager::WakeUpBGM() {
    if (const auto manager = GetInstance())
        manager->_WakeUpBGM();
}

void SoundManager::PlayStateBGM(std::uint32_t id) {
    const auto manager = GetInstance();
    if (!manager)
        return;
    if (manager->playBGM) {
        // With track 12 at 35 seconds, PlayStateBGM(40) stores 12 and 35; a later PlayBGM(12)
        // without a start time then seeks to 35.
        manager->PreviousPlayBGMID = manager->playBGM->bgmId;  // another one may be on its way
        manager->PreviousPlayBGMTime = manager->playBGM->loopSource ? manager->playBGM->loopSource->time : 0;
    }
    if (id)
        manager->_PlayBGM(static_cast<int>(id), 1, 0, 0, 0, {}, false);
    else
        manager->_StopBGM(true, BGMFadeDefalutSecond);
}

void SoundManager::_PlayBGM(int id, float volume, float fadeOutSecond, float delay, float fadeInSecond,
                            std::optional<float> startTime, bool forceLoopFlag) {
    if (playBGM && playBGM->bgmId == id)
        _UnPauseBGM(true);  // whoever asks for it wants to hear it
    // PlayBGMID may be ahead of playBGM: while the old track still sounds and this id is loading,
    // a repeated request ends here and doesn't load twice. After a stop playBGM is null, so the
    // same id is loaded again.
    if (PlayBGMID == id && (playBGM || (id && missingBGM_ == id)))
        return;
    PlayBGMID = id;
    missingBGM_ = 0;
    // Even a plain PlayBGM therefore fades the old track for 0.1 seconds, and the new one waits
    // that long.
    if (fadeOutSecond == 0)
        fadeOutSecond = BGMFadeDefalutSecond;

    // The counter is copied at the time of the request. If it was 3 and a stop makes it 4, the
    // load is no longer wanted although PlayBGMID still matches. The last test covers going back
    // to the playing track while another was on its way.
    const auto isWanted = [this, id, before = stops] {
        return PlayBGMID == id && before == stops && !(playBGM && playBGM->bgmId == id);
    };
    const auto onLoaded = [=, this](Ref<BGMController> controller) {
        if (!controller && PlayBGMID != id)
            return;  // nobody wants it any more, and the music is somebody else's
        // Remembered so that repeated requests for this id return early, until another id is asked
        // for or ClearCache resets it. The old track is stopped below all the same.
        if (!controller)
            missingBGM_ = id;
        // Both have to be worked out before _StopBGM, which empties playBGM, because they need the
        // old track and its current time.
        const auto sync = GetSyncFadeData(playBGM.Get(), controller.Get());
        const auto seek = CalcSeekTime(playBGM.Get(), controller.Get(), sync);
        const float fadeIn = sync ? sync->fadeSecond : fadeInSecond;
        // Synced tracks start together with the fade-out. Otherwise the new one waits for it: a
        // fade of 2 seconds and a delay of 0.5 make 2.5.
        const float playDelay = sync ? 0 : fadeOutSecond + delay;
        _StopBGM(true, sync ? sync->fadeSecond : fadeOutSecond);
        // Must follow _StopBGM, which would otherwise stop the new track.
        playBGM = controller;
        if (!controller || !controller->loopSource)
            return;
        AudioSource& source = *controller->loopSource;
        float volumeRate = 1, pitchRate = 1;
        ReflectionSourceTable(&source, static_cast<std::uint32_t>(id), SoundSourceType::BGM, volumeRate, pitchRate,
                              forceLoopFlag);
        controller->SetTableVolume(volumeRate);
        controller->SetMasterVolume(volume * BgmVolumeRate() * TempBgmVolumeRate());
        source.pitch = pitchRate;
        if (fadeIn > 0)
            controller->FadeIn(false, fadeIn, playDelay);
        else
            controller->Play(playDelay);
        // The synced place comes first, then the caller's start time, then the place remembered by
        // PlayStateBGM.
        if (seek)
            source.Seek(*seek);
        else if (startTime)
            source.Seek(*startTime);
        else if (PlayBGMID == PreviousPlayBGMID) {
            source.Seek(PreviousPlayBGMTime);
            // The remembered place is used once; the next time this track begins at its start.
            PreviousPlayBGMID = -1;
        }
    };
    BGMController::LoadBGM(id, BgmRoot(), {this, isWanted}, {this, onLoaded});
}

void SoundManager::_StopBGM(bool isfade, float fadeSecond) {
    // Counted even when nothing plays, so that a track still loading doesn't start after the stop.
    ++stops;
    // From here on the fading track is no longer playBGM, so later pauses and volume changes don't
    // reach it.
    const auto controller = std::exchange(playBGM, nullptr);
    if (!controller)
        return;
    if (isfade)
        controller->FadeOut(true, fadeSecond);
    else
        controller->DestroyBGM();
}
void SoundManager::_PauseBGM(bool isfade, float fadeSecond) {
    // Unlike a stop, this keeps playBGM, so _UnPauseBGM can bring the same track back.
    if (playBGM)
        isfade ? playBGM->FadeOut(false, fadeSecond) : static_cast<void>(playBGM->Pause());
}
void SoundManager::_UnPauseBGM(bool isfade) {
    if (playBGM)
        playBGM->UnPause(isfade);
}
void SoundManager::_WakeUpBGM() {
    if (playBGM)
        playBGM->WakeUp(10);
}
bool SoundManager::_IsPlayingBGM() const {
    return playBGM && playBGM->IsPlaying();
}
void SoundManager::UpdateBgmVolume() {
    if (playBGM)
        playBGM->SetMasterVolume(BgmVolumeRate() * TempBgmVolumeRate());
}

Ptr<const NorwendData::SoundSyncFadeData> SoundManager::GetSyncFadeData(const BGMController* from,
                                                                        const BGMController* to) {
    // The pair is looked up by direction, from the old id to the new one; with no old track there
    // is nothing to sync.
    return from && to && DatabaseAsset::Initialized() ? SoundSyncFadeTableHelper::GetItem(from->bgmId, to->bgmId)
                                                      : nullptr;
}
std::optional<float> SoundManager::CalcSeekTime(const BGMController* from, const BGMController* to,
                                                Ptr<const NorwendData::SoundSyncFadeData> syncFadeData) {
    // An empty result leaves the starting place to the caller's start time or the remembered one.
    if (!from || !to || !syncFadeData || !from->loopSource)
        return {};
    return SoundUtil::CrossFadeSeekTime(syncFadeData->fromBpm, syncFadeData->toBpm, syncFadeData->syncAdjustMeasure,
                                        from->loopSource->time);
}

}  // namespace Norwend::Zoz
