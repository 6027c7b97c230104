#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Event.h"

class AudioSource;

namespace Norwend::Zoz {

// One track of music, with its fades.
class BGMController : public NorwendBehaviour {
public:
    // Answers with null when there is no such track. `OnLoadResult` tells whether it is still wanted.
    static void LoadBGM(int id, SceneObject& parent, const Func<bool>& OnLoadResult,
                        const Callback<Ref<BGMController>>& OnResult);
    void Setup(int id);

    Bound<AudioSource> loopSource{"loopSource", Absent};
    int bgmId = 0;
    Event<> OnDestroyed;

    float TableVolume() const { return tableVolume; }
    void SetTableVolume(float volume);
    float MasterVolume() const { return masterVolume; }
    void SetMasterVolume(float volume);
    float Volume() const { return masterVolume * baseVolume * tableVolume; }
    void VolumeUpdate();  // a fade has the volume to itself

    bool Play(float delay);
    bool IsPlaying() const;
    bool Pause();
    void UnPause(bool isfade);
    bool Stop();
    void FadeIn(bool isPaused, float fadeSecond, float delay);
    void FadeOut(bool is_delete, float fadeSecond);
    void DestroyBGM();
    void WakeUp(int watchFrameCount);  // plays on where it was, if it is silenced within these frames

private:
    void OnWake() override;
    void BeginFade(float fadeSecond, float delay, float target);
    Routine Fade();
    Routine WatchSource(int watchFrameCount);

    float tableVolume = 1, masterVolume = 1, baseVolume = 1;
    float fadeSpeed = 0.5f, delaySecond = 0;
    std::optional<float> fadeTargetVolume;  // while a fade runs
    bool isFadingIn_ = false;
    bool isPaused_ = false;  // also by a fade: then it runs on unheard
    Callback<> onFadeFinish;
    Callback<> release_;  // of what it was loaded from
};

}  // namespace Norwend::Zoz
