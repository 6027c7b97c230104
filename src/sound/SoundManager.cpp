/*
 * Keeps the volumes, mutes and mixer that the rest of the sound code relies on, and applies the
 * table of sounds to a source. The player's choices live in the game config and are read back from
 * there, so the music and effect setters store a value before they refresh what is playing. The
 * master volume goes to the mixer, which is loaded at first use, while the music and effect
 * volumes go to controllers. Mute and Unmute silence the mixer itself and are separate from the
 * three mute flags, which turn the rates to 0.
 */
#include "SoundManager.h"

#include "SEController.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Movie.h"
#include "engine/Random.h"
#include "engine/Sound.h"
#include "masterdata/Rows.h"
#include "masterdata/SoundTableData.h"

// Volumes, mixer and the table of sounds. Music, effects and voices have files of their own beside this one.

COMPONENT(Norwend::Zoz::SoundManager);

namespace Norwend::Zoz {

void SoundManager::OnWake() {
    SetInstance(this);
    Game::NewResources::ResourcesManager::OnReleased.Add(this, &SoundManager::_WakeUpBGM);
}

void SoundManager::OnFrame() {
    UpdateSE();
    MonitorVoiceList();
    auto& config = Config::GetGameConfig();
    // The temporary mute is left out because it is set while a film is shown and would silence
    // that film. Otherwise the two settings multiply: 0.8 and 0.5 give 0.4.
    Movie::volume = MuteAtConfig() || _MuteAtPcFocus ? 0 : config.MasterVolume.value() * config.MovieVolume.value();
}

void SoundManager::OnRemoved() {
    SeCacheList.clear();
    loopSeControllers.clear();
    RemoveInstance();
}

SceneObject& SoundManager::Root(Ref<SceneObject>& root, const char* name) {
    // Made at first use, and made again if the object has been destroyed since.
    if (!root)
        root = GetObject().AddChild(name);
    return *root;
}

Ref<AudioListener> SoundManager::Listener() const {
    const auto* camera = Camera::Main();
    return camera ? &camera->GetObject().Require<AudioListener>() : nullptr;
}

void SoundManager::DeleteAudio(Ref<AudioSource>& source) {
    // The caller's reference is emptied first, so a second call with it does nothing.
    if (const auto audio = std::exchange(source, nullptr)) {
        audio->Stop();
        audio->GetObject().Destroy();
    }
}

// ---- Volumes

float SoundManager::MasterVolumeRate() const {
    return IsMute() ? 0 : Config::GetGameConfig().MasterVolume.value();
}
float SoundManager::BgmVolumeRate() const {
    return IsMute() ? 0 : Config::GetGameConfig().BGMVolume.value();
}
float SoundManager::SeVolumeRate() const {
    return IsMute() ? 0 : Config::GetGameConfig().SEVolume.value();
}
float SoundManager::VoiceVolumeRate() const {
    return IsMute() ? 0 : Config::GetGameConfig().VoiceVolume.value();
}

void SoundManager::SetMasterVolumeRate(float rate) {
    WriteMasterVolume(rate);
    Config::GetGameConfig().MasterVolume.SetValue(rate);
}
void SoundManager::SetBgmVolumeRate(float rate) {
    // Stored first, because UpdateBgmVolume reads the rate back from the config.
    Config::GetGameConfig().BGMVolume.SetValue(rate);
    UpdateBgmVolume();
}
void SoundManager::SetSeVolumeRate(float rate) {
    Config::GetGameConfig().SEVolume.SetValue(rate);
    UpdateSeVolume();
}
void SoundManager::SetVoiceVolumeRate(float rate) {
    Config::GetGameConfig().VoiceVolume.SetValue(rate);
}
void SoundManager::SetTempBgmVolumeRate(float rate) {
    _tempBgmVolumeRate = rate;
    UpdateBgmVolume();
}

bool SoundManager::MuteAtConfig() const {
    return Config::GetGameConfig().IsMute.value();
}
void SoundManager::SetMuteAtConfig(bool muted) {
    // The choice is stored even without a manager; just the refresh needs one.
    Config::GetGameConfig().IsMute.SetValue(muted);
    if (const auto manager = GetInstance())
        manager->UpdateMute();
}
void SoundManager::SetMuteAtTemporary(bool muted) {
    if (const auto manager = GetInstance()) {
        manager->_MuteAtTemporary = muted;
        manager->UpdateMute();
    }
}
void SoundManager::SetMuteAtPcFocus(bool muted) {
    // The volumes are refreshed when the state really changes, so repeated calls with the same
    // value cost little.
    if (const auto manager = GetInstance(); manager && std::exchange(manager->_MuteAtPcFocus, muted) != muted)
        manager->UpdateMute();
}
void SoundManager::UpdateMute() {
    UpdateBgmVolume();
    UpdateSeVolume();
}
void SoundManager::UpdateSeVolume() {
    // Idle controllers are updated too, not just those that sound.
    for (const auto& [id, controllers] : SeCacheList)
        for (const auto& controller : controllers)
            if (controller)
                controller->VolumeUpdate();
}

bool SoundManager::ShouldPlayConfigVolume(SoundSourceType type) const {
    // Any mute makes the master rate 0 and so refuses every type. Music has no limit of its own
    // here: with its volume at 0 it may still start, and be turned up later.
    return MasterVolumeRate() >= MinMasterVolumeLimit &&
           (type != SoundSourceType::SE || SeVolumeRate() >= MinSeVolumeLimit) &&
           (type != SoundSourceType::VOICE || VoiceVolumeRate() >= MinVoiceVolumeLimit);
}

// ---- The mixer

static constexpr float kSilence = -80;  // decibels

Shared<AudioMixer> SoundManager::Mixer() {
    if (!mixer) {
        // A failed load leaves mixer null, and the next call tries again.
        mixer = std::dynamic_pointer_cast<AudioMixer>(Game::NewResources::ResourcesManager::GetInstance().LoadMixer(1));
        if (mixer) {
            mixer->Use();
            // WriteMasterVolume calls Mixer() in turn. That ends at once because mixer is already
            // set; writing the volume before the assignment would recurse.
            WriteMasterVolume(Config::GetGameConfig().MasterVolume.value());
        }
    }
    return mixer;
}

void SoundManager::WriteMasterVolume(float volume) {
    // Linear in decibels: 0 gives -80, 0.5 gives -42 and 1 gives -4. Higher values count as 1 and
    // negative ones as silence.
    const float decibels = volume < 0 ? kSilence : std::min(volume, 1.0f) * 76 + kSilence;
    if (isMuted)  // heard once that is over
        masterValue = decibels;
    else if (const auto desk = Mixer())
        desk->SetFloat(MASTER_VOLUME_KEY, decibels);
}

void SoundManager::Mute() {
    const auto manager = GetInstance();
    // A second Mute must stop here, or it would save the silence as the value to return to.
    const auto desk = manager && !manager->isMuted ? manager->Mixer() : nullptr;
    if (!desk)
        return;
    manager->isMuted = true;
    manager->masterValue = desk->GetFloat(MASTER_VOLUME_KEY);
    desk->SetFloat(MASTER_VOLUME_KEY, kSilence);
}
void SoundManager::Unmute() {
    const auto manager = GetInstance();
    // The mixer can be used unchecked, since isMuted is set only after Mute has got one.
    if (manager && std::exchange(manager->isMuted, false))
        manager->mixer->SetFloat(MASTER_VOLUME_KEY, manager->masterValue);
}

void SoundManager::ChangeMixerSnapshot(const std::string& name, float changeTime) {
    if (const auto manager = GetInstance())
        manager->_ChangeMixerSnapshot(name, changeTime);
}
void SoundManager::ChangeBackMixerSnapshot(float changeTime) {
    if (const auto manager = GetInstance())
        manager->_ChangeBackMixerSnapshot(changeTime);
}
std::string SoundManager::MixerSnapshot() {
    const auto manager = GetInstance();
    const auto desk = manager ? manager->Mixer() : nullptr;
    return desk ? desk->Snapshot() : std::string();
}
void SoundManager::_ChangeMixerSnapshot(const std::string& name, float changeTime) {
    const auto desk = name.empty() ? nullptr : Mixer();
    if (!desk || !desk->HasSnapshot("Default") || desk->Snapshot() == name)
        return;
    // Read before the transition and remembered only if that succeeds. Changing back goes through
    // here too, so it swaps the two names: from Default to another and back, the other one is now
    // the previous snapshot.
    const std::string before = desk->Snapshot();
    if (desk->TransitionTo(name, changeTime))
        PreviosMixerSnapShot = before;
}

// ---- The table of sounds

template <class T, class V>
static void Apply(Setting<T>& setting, const std::optional<V>& value) {
    // An empty cell in the table leaves the setting that the source already has.
    if (value)
        setting = static_cast<T>(*value);
}
static float RandomRate(const std::optional<float>& low, const std::optional<float>& high) {
    // Both bounds are needed; with one missing the rate stays 1.
    return low && high ? Random::Range(*low, *high) : 1;
}

bool SoundManager::ReflectionSourceTable(AudioSource* audio, std::uint32_t id, SoundSourceType type,
                                         float& randomVolumeRate, float& randomPitchRate, bool forceLoopFlag) {
    // Set before the first return, so callers that ignore a false result multiply by 1.
    randomVolumeRate = randomPitchRate = 1;
    if (!audio || !DatabaseAsset::Initialized())
        return false;
    const auto& rows = Tables().SoundTable.Find(static_cast<std::uint8_t>(type));
    // An id without a row of its own falls back to row 0 of the same type.
    const auto own = rows.Find(id), row = own ? own : rows.Find(0);
    if (!row)
        return false;
    // A group that has no name or isn't found in the mixer leaves the source's group as it was.
    if (const auto desk = row->mixerGroup.IsEmpty() ? nullptr : Mixer())
        if (auto group = desk->FindGroup(row->mixerGroup); !group.empty())
            audio->mixerGroup = std::move(group);
    Apply(audio->playOnAwake, row->playOnAwake);
    if (forceLoopFlag)
        audio->loop = true;
    else
        Apply(audio->loop, row->loop);
    Apply(audio->priority, row->priority);
    // The rates are handed back and not written to the source; the caller combines them with its
    // own volume and pitch.
    randomVolumeRate = RandomRate(row->randomVolumeMin, row->randomVolumeMax);
    randomPitchRate = RandomRate(row->randomPitchMin, row->randomPitchMax);
    Apply(audio->stereoPan, row->stereoPan);
    Apply(audio->spatialBlend, row->spatialBlend);
    Apply(audio->reverbZoneMix, row->reverbZoneMix);
    Apply(audio->dopplerLevel, row->dopplerLevel);
    Apply(audio->spread, row->spread);
    Apply(audio->rolloff, row->volumeRolloff);
    Apply(audio->minDistance, row->minDistance);
    Apply(audio->maxDistance, row->maxDistance);
    audio->distanceScale = DistanceScale != 0 ? DistanceScale : 1;
    return true;
}

}  // namespace Norwend::Zoz
