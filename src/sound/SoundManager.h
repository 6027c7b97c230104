#pragma once
#include <map>
#include <optional>

#include "core/Instances.h"
#include "core/constants/SEID.h"
#include "core/constants/SoundManagerSoundKind.h"
#include "core/constants/SoundManagerSoundSourceType.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Asset;
class AudioListener;
class AudioMixer;
class AudioSource;

namespace NorwendData {
struct SoundFadeTableData;
struct SoundSyncFadeData;
}  // namespace NorwendData

namespace Norwend::Zoz {

class BGMController;
class SEController;
class VoiceController;

// Everything that the game lets the player hear: one track of music, effects and voices, with their volumes.
//
//     SoundManager::PlayBGM(12);
//     SoundManager::OneShotSE(Sound::SEID::Decided);
//     SoundManager::OneShotSE(id, enemy.Position(), enemy.name, 1, 1, true);  // not heard from far away
//
// The static operations do nothing while there is no manager.
class SoundManager : public ComponentInstance<SoundManager> {
public:
    using SoundSourceType = SoundManagerSoundSourceType;  // BGM, SE, VOICE
    using SoundKind = SoundManagerSoundKind;
    using OnEffect = Callback<Ref<SEController>>;           // null when nothing plays
    using OnFinishVoice = Callback<Ref<SceneObject>, int>;  // what the voice followed, and its id

    static constexpr float BGMFadeDefalutSecond = 0.1f;
    static constexpr int INVALID_SOUND_ID = 0;
    // Below these nothing is started at all.
    static constexpr float MinMasterVolumeLimit = 0.01f, MinSeVolumeLimit = 0.005f, MinVoiceVolumeLimit = 0.005f;
    static constexpr std::size_t SeSufferNum = 2;                                     // of each effect in a frame
    static constexpr float SeCacheAdjustmentTime = 10, voiceListAdjustmentTime = 10;  // seconds between two sweeps
    static constexpr const char* MASTER_VOLUME_KEY = "MasterVolume";

    // ---- Music. It goes on from one scene to the next; a track that plays isn't begun anew.
    static void PlayBGM(int id, float volume = 1);
    static void PlayCrossFadeBGM(int id, float volume, float fadeOutSecond, float delay, float fadeInSecond,
                                 std::optional<float> startTime = {}, bool forceLoopFlag = false);
    static void PlayCrossFadeBGM(int id, float volume, const NorwendData::SoundFadeTableData& row,
                                 std::optional<float> startTime = {});
    static void StopBGM(bool isfade, float fadeSecond);
    static void PauseBGM(bool isfade, float fadeSecond);
    static void UnPauseBGM(bool isfade);
    static void WakeUpBGM();  // where assets were released under it
    // For a while, such as a battle: the track before it goes on where it was when it is asked for again. 0: none.
    static void PlayStateBGM(std::uint32_t id);

    void _PlayBGM(int id, float volume, float fadeOutSecond, float delay, float fadeInSecond,
                  std::optional<float> startTime, bool forceLoopFlag);
    void _StopBGM(bool isfade, float fadeSecond);
    void _PauseBGM(bool isfade, float fadeSecond);
    void _UnPauseBGM(bool isfade);
    void _WakeUpBGM();
    bool _IsPlayingBGM() const;
    int PlayBGMID = 0;  // the one that was asked for last
    int PreviousPlayBGMID = 0;
    float PreviousPlayBGMTime = 0;

    // ---- Effects. An id is that of the sound with a variant behind it.
    static constexpr int SEID(int id, int template_value = 0) { return id * 10 + template_value; }
    static void OneShotSE(int id, Vector3 point = {}, const std::string& objectName = {}, float volume = 1,
                          float pitch = 1, bool enableListener = false, SoundKind kind = SoundKind::None);
    // Follows an object, and fades when that goes.
    static void LoopSE(int id, Ref<SceneObject> zodoObject, float volume, float pitch, bool enableListener,
                       SoundKind kind, const OnEffect& callback = {});
    static void ClearCache();  // of effects that aren't heard
    static void ClearSeCache() { ClearCache(); }

    void RegisterOneShotSE(int id, Vector3 point, const std::string& objectName, float volume, float pitch,
                           bool enableListener, SoundKind kind);
    // At once, and whoever asks gets the effect.
    void DirectSE(int id, float volume, float pitch, bool enableListener, Vector3 point, SoundKind kind,
                  const OnEffect& callback);
    void DirectSE(int id, float volume, float pitch, bool enableListener, Vector3 point, const OnEffect& callback) {
        DirectSE(id, volume, pitch, enableListener, point, SoundKind::None, callback);
    }
    void RegisterLoopSE(int id, Ref<SceneObject> zodoObject, float volume, float pitch, bool enableListener,
                        SoundKind kind, const OnEffect& callback);
    void RegisterCustomerLoopSE(int id, float volume, float pitch, bool enableListener, SoundKind kind,
                                const OnEffect& callback);  // who fades it out
    using Effects = std::vector<Ref<SceneObject>>;
    void StopAllSe(const Effects& except = {});
    Effects GetAllActiveSe(bool loopSeOnly) const;
    Effects GetAllActiveLoopSe() const { return GetAllActiveSe(true); }
    bool IsDisabledSeCulling = false;  // whatever is far away is heard
    float DistanceScale = 0;           // how far sounds carry on the map where the player is; 0: as usual

    // ---- Voices
    static bool IsClassifiedVocie(std::uint32_t id);
    void PlayVoice(std::uint32_t id, float volume, Ref<SceneObject> zodoObject, const OnFinishVoice& onFinishVoice) {
        PlayVoice(static_cast<int>(id), volume, zodoObject, onFinishVoice);
    }
    void PlayVoice(int id, float volume = 1, Ref<SceneObject> zodoObject = {}, const OnFinishVoice& onFinishVoice = {});
    void StopVoice(int id);
    void StopVoiceAll();
    bool IsPlaying(int id) const;

    // ---- Volumes. A rate is what the player has chosen, 0 while anything is muted.
    float MasterVolumeRate() const;
    float BgmVolumeRate() const;
    float SeVolumeRate() const;
    float VoiceVolumeRate() const;
    void SetMasterVolumeRate(float rate);
    void SetBgmVolumeRate(float rate);
    void SetSeVolumeRate(float rate);
    void SetVoiceVolumeRate(float rate);
    float TempBgmVolumeRate() const { return _tempBgmVolumeRate; }
    void SetTempBgmVolumeRate(float rate);
    bool IsMute() const { return MuteAtConfig() || _MuteAtTemporary || _MuteAtPcFocus; }
    bool MuteAtConfig() const;
    bool MuteAtTemporary() const { return _MuteAtTemporary; }
    bool MuteAtPcFocus() const { return _MuteAtPcFocus; }
    static void SetMuteAtConfig(bool muted);
    static void SetMuteAtTemporary(bool muted);  // while a film or a dark screen is shown
    static void SetMuteAtPcFocus(bool muted);
    static void Mute();  // the whole mixer, for what sounds past it
    static void Unmute();
    bool ShouldPlayConfigVolume(SoundSourceType type) const;

    // ---- The mixer, whose snapshots change the volumes of groups
    static void ChangeMixerSnapshot(const std::string& name, float changeTime);
    static void ChangeBackMixerSnapshot(float changeTime);
    static std::string MixerSnapshot();  // the one that holds; empty without a mixer
    void _ChangeMixerSnapshot(const std::string& name, float changeTime);
    void _ChangeBackMixerSnapshot(float changeTime) {
        _ChangeMixerSnapshot(std::string(PreviosMixerSnapShot), changeTime);
    }
    Shared<AudioMixer> Mixer();  // null while it can't be loaded
    std::string PreviosMixerSnapShot = "Default";

    // What the table of sounds says about a source; false when it says nothing. The rates are for its volume and pitch.
    bool ReflectionSourceTable(AudioSource* audio, std::uint32_t id, SoundSourceType type, float& randomVolumeRate,
                               float& randomPitchRate, bool forceLoopFlag = false);

    // ---- Where sounds lie, and who hears them
    SceneObject& BgmRoot() { return Root(bgmRoot, "BGMRoot"); }
    SceneObject& SeRoot() { return Root(seRoot, "SERoot"); }
    SceneObject& VoiceRoot() { return Root(voiceRoot, "VoiceRoot"); }
    Ref<AudioListener> Listener() const;  // null without a main camera
    static void DeleteAudio(Ref<AudioSource>& source);

private:
    struct SoundParam {
        Vector3 point;
        float volume, pitch;
        SoundKind kind;
    };
    struct SEStack {
        std::vector<SoundParam> list;
        int id;
    };
    using Controllers = std::vector<Ref<SEController>>;
    struct PlayVoiceInfo;

    void OnWake() override;
    void OnFrame() override;
    void OnRemoved() override;
    SceneObject& Root(Ref<SceneObject>& root, const char* name);

    void UpdateBgmVolume();
    void UpdateSeVolume();
    void UpdateMute();
    void WriteMasterVolume(float volume);

    static Ptr<const NorwendData::SoundSyncFadeData> GetSyncFadeData(const BGMController* from,
                                                                     const BGMController* to);
    static std::optional<float> CalcSeekTime(const BGMController* from, const BGMController* to,
                                             Ptr<const NorwendData::SoundSyncFadeData> syncFadeData);

    bool IsInvalidSe(float volume, Vector3 point, bool enableListener) const;
    bool IsCullingSe(Vector3 point, bool enableListener) const;
    static Ref<SEController> GetAvailableCache(const Controllers& list);
    // Gives a controller that is free, or a new one as soon as it is loaded; null when there is none.
    void GetSeCache(int id, const OnEffect& use);
    Ref<SEController> InstantiateSe(const Shared<Asset>& resource, int id);
    void PlaySeFromStack(const SEStack& stack);
    void UpdateSE();
    void UpdateLoopSePlayingStates();
    void AdjustmentCache();
    void DeleteInactive(bool evenNewOnes);
    void StartVoice(PlayVoiceInfo& voice);
    void MonitorVoiceList();

    float _tempBgmVolumeRate = 1;
    bool _MuteAtTemporary = false, _MuteAtPcFocus = false, isMuted = false;
    float masterValue = 0;  // of the mixer, while it is muted
    Shared<AudioMixer> mixer;
    Ref<SceneObject> bgmRoot, seRoot, voiceRoot;
    Ref<BGMController> playBGM;
    int missingBGM_ = 0;  // there is none of this id: it isn't looked for ten times a second

    std::vector<SEStack> seStacker;  // of this frame
    std::map<int, Controllers> SeCacheList;
    Controllers loopSeControllers;
    std::size_t prevLoopSeControllerCount = 0;
    Vector3 prevUpdateListenerPosition{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
    double timeCanBeAdjustmentCache = 0;

    std::vector<Shared<PlayVoiceInfo>> VoicePlayList;
    float workVoiceListAdjustmentTime = voiceListAdjustmentTime;
};

}  // namespace Norwend::Zoz
