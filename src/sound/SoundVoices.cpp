/*
 * Plays spoken lines for SoundManager and reports their end. PlayVoice reuses a stopped entry of
 * VoicePlayList or adds one, loads the prefab if the entry has no controller yet, and hands over
 * to StartVoice. Once an entry has a controller, it counts as stopped when that object is
 * inactive; before that LoadCancel decides. MonitorVoiceList has to be called regularly, because
 * it tells callers of voices that ran out and from time to time drops the stopped entries.
 */
#include "SoundManager.h"
#include "VoiceController.h"
#include "core/assets/PathPieces.h"
#include "core/assets/ResourcesManager.h"
#include "engine/Sound.h"
#include "engine/Time.h"

// Any number of voices speak at once: whoever wants silence for one stops the others. Who asked for one hears of its
// end exactly once, also when it never began.

namespace Norwend::Zoz {

using Game::NewResources::LoadNotification;
using Game::NewResources::ResourcesManager;

struct SoundManager::PlayVoiceInfo {
    int VoiceID = 0;
    float Volume = 1;
    Ref<VoiceController> Ctrl;
    bool LoadCancel = false;  // it was stopped before it was there, or there is none
    Ref<SceneObject> ZodoObject;
    SoundManager::OnFinishVoice OnFinishVoice;
    Shared<LoadNotification<>> loadNotification;

    bool IsLoading() const { return loadNotification && loadNotification->IsLoading(); }
    bool IsStopped() const { return Ctrl ? !Ctrl->GetObject().IsActive() : LoadCancel; }
    void Finish() { CallOnce(OnFinishVoice, ZodoObject, VoiceID); }
    void Stop() {
        if (Ctrl)
            Ctrl->Stop();
        // If the prefab is still loading, its result finds this set and makes no object.
        LoadCancel = true;
        Finish();
    }
};

// Ids above 2147483647 turn negative here: 4294967295 is passed on as -1.
bool SoundManager::IsClassifiedVocie(std::uint32_t id) {
    return IsClassifiedVoice(static_cast<std::int32_t>(id));
}

void SoundManager::PlayVoice(int id, float volume, Ref<SceneObject> zodoObject, const OnFinishVoice& onFinishVoice) {
    Shared<PlayVoiceInfo> voice;
    for (const auto& known : VoicePlayList)
        if (!voice && known->VoiceID == id && known->IsStopped())
            voice = known;
    // The callback is replaced below, so the former caller has to hear of his end first.
    if (voice)
        voice->Finish();
    else
        voice = VoicePlayList.emplace_back(Shared<PlayVoiceInfo>::Make());
    voice->VoiceID = id;
    // Set anew for each request, so that the rate StartVoice multiplies in doesn't pile up on
    // reuse. A volume rate of 0.8 and a volume of 1 give 0.4; a table rate of 0.5 then makes it
    // 0.2.
    voice->Volume = VoiceVolumeRate() * volume * 0.5f;
    voice->ZodoObject = zodoObject;
    voice->OnFinishVoice = onFinishVoice;
    voice->LoadCancel = !ShouldPlayConfigVolume(SoundSourceType::VOICE);  // it ends with this frame
    // A load that was cancelled but still runs serves this request as well: its result reads the
    // fields set above.
    if (voice->LoadCancel || voice->IsLoading())
        return;
    if (voice->Ctrl)
        return StartVoice(*voice);
    voice->loadNotification = Shared<LoadNotification<>>::Make();
    voice->loadNotification->OnResult = {this, [this, voice](Shared<Asset> asset) {
                                             const auto prefab = std::dynamic_pointer_cast<Prefab>(asset);
                                             if (voice->LoadCancel || !prefab) {
                                                 // Without a controller this flag makes the entry
                                                 // count as stopped, so MonitorVoiceList reports its
                                                 // end.
                                                 voice->LoadCancel = true;
                                                 return;
                                             }
                                             auto& object = prefab->Make(VoiceRoot(), false);
                                             object.name = "Vo_" + std::to_string(voice->VoiceID);
                                             voice->Ctrl = object.Require<VoiceController>();
                                             voice->Ctrl->Setup(voice->VoiceID);
                                             StartVoice(*voice);
                                         }};
    ResourcesManager::GetInstance().LoadVoice(id, voice->loadNotification);
}

void SoundManager::StartVoice(PlayVoiceInfo& voice) {
    float volumeRate = 1, pitchRate = 1;
    voice.Ctrl->SetZodoObject(voice.ZodoObject);
    if (!ReflectionSourceTable(voice.Ctrl->Source.Get(), static_cast<std::uint32_t>(voice.VoiceID),
                               SoundSourceType::VOICE, volumeRate, pitchRate))
        return;  // it stays hidden, and so is over
    voice.Volume *= volumeRate;
    voice.Ctrl->Source->pitch = pitchRate;
    voice.Ctrl->Play(voice.Volume);
}

void SoundManager::StopVoice(int id) {
    const auto voices = VoicePlayList;  // whoever hears of an end may ask for the next one
    for (const auto& voice : voices)
        if (voice->VoiceID == id && !voice->IsStopped())
            return voice->Stop();
}
void SoundManager::StopVoiceAll() {
    const auto voices = VoicePlayList;
    for (const auto& voice : voices)
        voice->Stop();
}
bool SoundManager::IsPlaying(int id) const {
    // A voice that is still loading has no controller and counts as not playing.
    for (const auto& voice : VoicePlayList)
        if (voice->VoiceID == id)
            return voice->Ctrl && voice->Ctrl->IsPlaying();
    return false;
}

void SoundManager::MonitorVoiceList() {
    const auto voices = VoicePlayList;
    for (const auto& voice : voices)
        if (voice->IsStopped())
            voice->Finish();
    workVoiceListAdjustmentTime -= Time::UnscaledDelta();
    if (workVoiceListAdjustmentTime > 0)
        return;
    // Between two clearings a stopped entry keeps its controller, so the same id can speak again
    // without another load.
    workVoiceListAdjustmentTime = voiceListAdjustmentTime;
    std::erase_if(VoicePlayList, [](const Shared<PlayVoiceInfo>& voice) {
        // A cancelled entry stays while its load runs, so that a new request can still take it
        // over.
        if (!voice->IsStopped() || voice->IsLoading())
            return false;
        if (voice->Ctrl)
            voice->Ctrl->Delete();
        return true;
    });
}

}  // namespace Norwend::Zoz
