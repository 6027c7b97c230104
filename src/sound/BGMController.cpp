/*
 * Loads a track of music, plays it and moves its volume between silence and the product of the
 * source's own, the table's and the master volume. FadeIn and FadeOut set a target through
 * BeginFade and start the Fade routine, which has the source's volume to itself while
 * fadeTargetVolume holds a value. Outside a fade VolumeUpdate applies changes at once, unless the
 * track is paused.
 */
#include "BGMController.h"

#include <limits>

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Sound.h"
#include "engine/Time.h"

COMPONENT(Norwend::Zoz::BGMController);

namespace Norwend::Zoz {

using Game::NewResources::ResourcesManager;

void BGMController::LoadBGM(int id, SceneObject& parent, const Func<bool>& OnLoadResult,
                            const Callback<Ref<BGMController>>& OnResult) {
    // There are three outcomes: without a prefab the answer is null, a track no longer wanted is
    // unloaded with no answer at all, and otherwise the new controller is handed over. A caller
    // whose OnLoadResult returns false must not wait for OnResult.
    const auto onLoaded = [&parent, id, OnLoadResult, OnResult](Shared<Asset> asset, Callback<> unload) {
        const auto prefab = std::dynamic_pointer_cast<Prefab>(asset);
        if (!prefab)
            return OnResult(nullptr);
        if (OnLoadResult && !OnLoadResult())
            return unload();
        auto& object = prefab->Make(parent);
        object.name = "Bgm_" + std::to_string(id);
        auto& controller = object.Require<BGMController>();
        controller.release_ = unload;
        controller.Setup(id);
        OnResult(controller);
    };
    ResourcesManager::GetInstance().LoadBGM(id, {&parent, onLoaded});
}

void BGMController::OnWake() {
    if (!loopSource)
        loopSource.Set(&GetObject());
}

void BGMController::Setup(int id) {
    bgmId = id;
    if (loopSource) {
        loopSource->Stop();
        // The source's present volume becomes the base, so this has to run before a product is
        // written to it. With 0.8 in the prefab and a master volume of 0.5 the source gets 0.4; a
        // second Setup would take that 0.4 as the base and end at 0.2.
        baseVolume = loopSource->volume;
    }
}

void BGMController::SetTableVolume(float volume) {
    tableVolume = volume;
    VolumeUpdate();
}
void BGMController::SetMasterVolume(float volume) {
    masterVolume = volume;
    VolumeUpdate();
}
void BGMController::VolumeUpdate() {
    // A fade-in is steered to the new volume, while a fade-out keeps its target of 0. A paused
    // track is left alone here and gets its volume in UnPause.
    if (fadeTargetVolume && isFadingIn_)
        fadeTargetVolume = Volume();  // a mute in the middle of it holds
    else if (!fadeTargetVolume && !isPaused_ && loopSource)
        loopSource->volume = Volume();
}

bool BGMController::Play(float delay) {
    if (!loopSource || IsPlaying())
        return false;
    loopSource->volume = Volume();
    loopSource->PlayDelayed(std::max(delay, 0.0f));
    return true;
}
bool BGMController::IsPlaying() const {
    return loopSource && loopSource->IsPlaying();
}
bool BGMController::Pause() {
    const bool playing = IsPlaying();
    if (playing)
        loopSource->Pause();
    // A second Pause finds nothing playing and must not clear the mark of the first, or UnPause
    // would do nothing.
    isPaused_ |= playing;
    return playing;
}
void BGMController::UnPause(bool isfade) {
    if (!loopSource || !std::exchange(isPaused_, false))
        return;
    loopSource->UnPause();
    if (isfade)
        return FadeIn(true, 1, 0);
    if (fadeTargetVolume)  // else it would fall silent after all
        StopRoutines();
    fadeTargetVolume.reset();
    VolumeUpdate();
}
bool BGMController::Stop() {
    const bool playing = IsPlaying();
    if (playing)
        loopSource->Stop();
    return playing;
}

void BGMController::DestroyBGM() {
    Stop();
    // Listeners hear of it while the object still exists; the asset is released after them and the
    // object deleted last.
    OnDestroyed.Raise();
    OnDestroyed.Clear();
    CallOnce(release_);
    DeleteThisObject();
}

// ---- Fades

void BGMController::FadeIn(bool isPaused, float fadeSecond, float delay) {
    // Drops the DestroyBGM that an interrupted fade-out may have left, which would otherwise
    // delete the track at the end of this fade.
    onFadeFinish = {};
    if (!isPaused)
        Play(delay);
    isFadingIn_ = true;
    BeginFade(fadeSecond, delay, Volume());
    // Follows Play, which sets the full volume, and precedes Fade, which takes the volume it finds
    // as its start.
    if (loopSource)
        loopSource->volume = 0;
    Start(Fade());
}

void BGMController::FadeOut(bool is_delete, float fadeSecond) {
    onFadeFinish = is_delete ? Callback<>(this, &BGMController::DestroyBGM) : Callback<>();
    isFadingIn_ = false;
    // A track faded out but kept counts as paused: volume changes don't make it heard again, and
    // UnPause can bring it back.
    isPaused_ = !is_delete;
    BeginFade(fadeSecond, 0, 0);
    Start(Fade());
}

void BGMController::BeginFade(float fadeSecond, float delay, float target) {
    if (fadeTargetVolume)
        StopRoutines();
    // The speed is in parts of the fade a second: 2 seconds give 0.5. With no duration the first
    // frame in which time passes reaches the target.
    fadeSpeed = fadeSecond > 0 ? 1 / fadeSecond : std::numeric_limits<float>::max();
    delaySecond = delay;
    fadeTargetVolume = target;
}

Routine BGMController::Fade() {
    if (delaySecond > 0)
        co_await Seconds(delaySecond);
    if (!loopSource || !fadeTargetVolume)
        co_return;
    const float start = loopSource->volume;
    for (float part = 0; part <= 1;) {
        co_await NextFrame();
        if (!loopSource)
            co_return;
        part += Time::Delta() * fadeSpeed;
        // The target is read anew in each frame, so a change by VolumeUpdate takes effect midway.
        // The step that passes 1 sets the target exactly.
        loopSource->volume = part > 1 ? *fadeTargetVolume : Maths::Lerp(start, *fadeTargetVolume, part);
    }
    fadeTargetVolume.reset();
    // Must stay last, since it may be DestroyBGM, which deletes this object.
    CallOnce(onFadeFinish);
}

void BGMController::WakeUp(int watchFrameCount) {
    Start(WatchSource(watchFrameCount));
}

Routine BGMController::WatchSource(int watchFrameCount) {
    if (!IsPlaying())
        co_return;
    const double since = Time::UnscaledNow();
    const int samples = loopSource->TimeSamples();
    for (int frame = 0; frame < watchFrameCount; ++frame) {
        co_await NextFrame();
        if (!loopSource || IsPlaying())
            continue;
        if (const auto clip = loopSource->clip.Get()) {
            // The track resumes where it would have been by now: 0.5 seconds after WakeUp at 44100
            // samples a second it is 22050 samples further on, held to the clip's last sample.
            // Unscaled time keeps this right when the game's clock is slowed.
            const double passed = (Time::UnscaledNow() - since) * clip->frequency;
            loopSource->Play();
            loopSource->SetTimeSamples(
                std::clamp(samples + static_cast<int>(passed), 0, std::max(clip->Samples() - 1, 0)));
        }
        co_return;
    }
}

}  // namespace Norwend::Zoz
