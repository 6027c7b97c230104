/*
 * Starts sounds, music and spoken lines when their clips are entered, and ends those that last as
 * long as the clip. Looped sounds and talk keep a handle from the start for use in OnLeave, while
 * music and mixer changes are handed to SoundManager and outlast the clip. PreloadPath names the
 * sound or voice a clip will need, or is empty if there is none.
 */
#include "SoundClips.h"

#include "core/assets/ResourcesPath.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/ComponentType.h"
#include "engine/Sound.h"
#include "masterdata/CutsceneTalkTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "sound/SEController.h"
#include "sound/SoundManager.h"

// What is heard of a cutscene, and what its people say.

using namespace Norwend::Zoz;

// A sound that comes with the layout.
class ClipData_Sound : public ClipData {
    Setting<Shared<AudioClip>> Clip{"Clip"};
    Ref<AudioSource> Source;
    bool IsFixed() const override { return true; }

    void OnAwake() override {
        // An existing Source is kept, so a second call does not add another one to the target.
        if (!Clip.Get() || Source)
            return;
        Source = Target().Add<AudioSource>();
        Source->Stop();
        Source->playOnAwake = false;
        Source->clip = Clip;
    }
    void OnEnter(float frame) override {
        // Frames become seconds at 60 each. A sound of 2 seconds is not started at frame 120 or
        // later; entered earlier, it plays from its beginning and not from the middle.
        if (!Source || Source->Length() <= frame / 60)
            return;
        Source->time = 0;
        Source->Play();
    }
};

class ClipData_PlayBGM : public ClipData {
    Setting<int> TableId{"TableId"};  // 0: silence
    Setting<bool> IsCrossFade{"IsCrossFade"};
    Setting<float> FadeTime{"FadeTime", 0.1f};
    bool IsFixed() const override { return true; }

    void OnEnter(float /*frame*/) override {
        // FadeTime counts for silence and for cross-fades; a plain change of music does not use
        // it.
        if (TableId == 0)
            SoundManager::StopBGM(IsCrossFade, FadeTime);
        else if (IsCrossFade)
            SoundManager::PlayCrossFadeBGM(TableId, 1, FadeTime, 0, 0, 0);
        else
            SoundManager::PlayBGM(TableId);
    }
};

class ClipData_PlaySE : public ClipData {
    Setting<int> TableId{"TableId"};
    Setting<float> Volume{"Volume", 1}, Pitch{"Pitch", 1};
    Setting<bool> Loop{"Loop"};  // until the clip ends
    Setting<float> FadeTime{"FadeTime", 1};
    Ref<SEController> m_Controller;

    std::string PreloadPath() const override { return TableId ? ResourcesPath::GetSEResourcePath(TableId) : ""; }
    void OnEnter(float /*frame*/) override {
        // A single sound is placed where the target is now and leaves no controller, so OnLeave
        // has nothing to fade.
        if (!Loop)
            return SoundManager::OneShotSE(TableId, Target().Position(), {}, Volume, Pitch);
        m_Controller = nullptr;
        // The controller arrives through OnPlaying, perhaps after the clip has ended. Until then
        // m_Controller is null, and End does nothing.
        SoundManager::LoopSE(TableId, Target(), Volume, Pitch, true, SoundManager::SoundKind::Environmental,
                             {this, &ClipData_PlaySE::OnPlaying});
    }
    void OnLeave(float /*frame*/) override { End(); }
    void OnPlaying(Ref<SEController> controller) {
        m_Controller = controller;
        if (!IsRunning())  // it was loaded when it was over
            End();
    }
    void End() {
        // FadeOut gets the reciprocal of the time: 2 seconds become 0.5. The lower limit turns a
        // time of 0 into 100 instead of a division by zero.
        if (m_Controller)
            m_Controller->FadeOut(1 / std::max(FadeTime.Get(), 0.01f));
        m_Controller = nullptr;
    }
};

void ClipData_ChangeAudioMixer::OnEnter(float /*frame*/) {
    // The snapshot stays when the clip ends; a later clip has to change it back.
    SoundManager::ChangeMixerSnapshot(Snapshot, ReachTime);
}

// A line of the table of cutscene talk.
class ClipData_Talk : public ClipData {
    Setting<std::uint64_t> TableCode{"TableCode"};
    Setting<unsigned> Kind{"Kind"};
    Setting<float> VoiceVolume{"VoiceVolume", 1};

    std::string PreloadPath() const override {
        const auto row = DatabaseAsset::GetInstance().GetCutsceneTalkTableData(TableCode, Kind);
        return row && row->voiceID ? ResourcesPath::GetVoiceResourcePath(static_cast<int>(row->voiceID)) : "";
    }
    void OnEnter(float /*frame*/) override { line_ = Player().TalkStart(TableCode, Kind, VoiceVolume, Target()); }
    void OnLeave(float /*frame*/) override { Player().TalkEnd(line_); }
    // The number from TalkStart, kept so that TalkEnd closes this line and not another.
    int line_ = 0;
};

COMPONENT(ClipData_Sound);
COMPONENT(ClipData_PlayBGM);
COMPONENT(ClipData_PlaySE);
COMPONENT(ClipData_ChangeAudioMixer);
COMPONENT(ClipData_Talk);
