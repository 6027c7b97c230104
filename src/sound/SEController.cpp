/*
 * Carries one sound effect from its start to its hiding, with Step telling OnFrame what to do. The
 * three kinds of start meet in Begin, which prepares the source and then shows the object. OnFrame
 * hides a finished effect, moves a loop along with its object or lowers a fade; FadeOut merely
 * sets that last one going. SetSource belongs before a start, because Begin takes the volume and
 * pitch to the source it has.
 */
#include "SEController.h"

#include "SoundManager.h"
#include "engine/ComponentType.h"
#include "engine/Sound.h"
#include "engine/Time.h"

COMPONENT(Norwend::Zoz::SEController);

namespace Norwend::Zoz {

void SEController::SetSource(Ref<AudioSource> source) {
    Source = source;
    // Kept apart because Begin and the fades overwrite the source's volume; reading it back later
    // would apply the factors twice.
    SourceVolume = source ? source->volume : 1;
}

void SEController::Begin(PlayStep step, float volume, float pitch, SoundKind kind) {
    RequestVolume = volume;
    Kind = kind;
    if (Source) {
        Source->SetEnabled(true);  // its last loop may have been too far away
        Source->loop = step != PlayStep::OneShot;
        Source->volume = GetBaseVolume();
        Source->pitch = pitch;
    }
    UpdateDeleteTime();
    GetObject().SetActive(true);  // which plays it
    Step = step;
}
void SEController::OneShot(float volume, float pitch, Vector3 position, SoundKind kind) {
    GetObject().SetPosition(position);
    Begin(PlayStep::OneShot, volume, pitch, kind);
}
void SEController::Loop(Ref<SceneObject> obj, float volume, float pitch, SoundKind kind) {
    zodoObject = obj;
    // The object is reused, so the choice of the previous loop must not linger. Whoever wants the
    // abrupt end sets it after the start, as SEGenerator does.
    IsZodoToHide = false;
    if (obj)
        GetObject().SetPosition(obj->Position());
    Begin(PlayStep::Loop, volume, pitch, kind);
}
void SEController::CustomerLoop(float volume, float pitch, SoundKind kind) {
    zodoObject = nullptr;
    Begin(PlayStep::CustomerLoop, volume, pitch, kind);
}
void SEController::FadeOut(float fadeSpeed) {
    if (!GetObject().IsActive())
        return;
    fadeOutTime = 0;
    fadeOutStartVolume = GetBaseVolume();
    fadeOutSpeed = fadeSpeed;
    Step = PlayStep::FadeOut;
}

float SEController::GetBaseVolume() const {
    const auto manager = SoundManager::GetInstance();
    // Without a manager the rate counts as 1.
    return SourceVolume * RequestVolume * (manager ? manager->SeVolumeRate() : 1);
}
void SEController::VolumeUpdate() {
    if (GetObject().IsActive() && Source)
        Source->volume = GetBaseVolume();
}
int SEController::GetPriority() const {
    // Needs a Source, unlike the volume methods, which do without one.
    return Source->priority;
}
float SEController::SqrDistance(Vector3 targetWorldPosition) const {
    return (GetObject().Position() - targetWorldPosition).SquaredLength();
}
void SEController::UpdateDeleteTime(int hours, int minutes, int seconds) {
    // One hour, 2 minutes and 3 seconds give (60 + 2) * 60 + 3 = 3723 seconds from now.
    DeleteTime = Time::UnscaledNow() + (hours * 60 + minutes) * 60 + seconds;
}

void SEController::Hide() {
    GetObject().SetActive(false);
}
void SEController::OnHidden() {
    Step = PlayStep::None;
}

void SEController::OnFrame() {
    if (Step == PlayStep::OneShot) {
        if (!Source || !Source->IsPlaying())
            Hide();
    } else if (Step == PlayStep::Loop) {
        const bool isThere = zodoObject && zodoObject->IsActiveInHierarchy();
        // Once the followed object is gone or hidden, the loop either ends here or fades below
        // over one second. A loop started without an object counts as having lost it.
        if (!Source || (IsZodoToHide && !isThere)) {
            Hide();
        } else if (isThere) {
            GetObject().SetPosition(zodoObject->Position());
        } else {
            // A long loop may have outlived its time, so this is renewed to keep it through the
            // fade.
            UpdateDeleteTime();
            FadeOut(1);
        }
    } else if (Step == PlayStep::FadeOut) {
        fadeOutTime += Time::Delta() * fadeOutSpeed;
        // At a speed of 2 the volume is halved after 0.25 seconds, and the effect is hidden just
        // after 0.5.
        if (Source)
            Source->volume = fadeOutStartVolume * (1 - Maths::Clamp01(fadeOutTime));
        if (fadeOutTime > 1)
            Hide();
    }
}

}  // namespace Norwend::Zoz
