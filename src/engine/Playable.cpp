#include "Playable.h"

#include "ComponentType.h"
#include "Maths.h"
#include "Scene.h"

COMPONENT(Playable);

void Playable::SetPlaying(bool playing) {
    if (std::exchange(playing_, playing) == playing)
        return;
    if (playing)
        GetScene().onAnimation.Add(this, &Playable::Advance);
    else
        GetScene().onAnimation.Remove(this, &Playable::Advance);
}

void Playable::PlayDelayed(float seconds) {
    if (!IsShown())
        return;
    delay_ = seconds;
    paused_ = false;
    started_ = started_ || seconds <= 0;
    SetPlaying(true);
}

void Playable::Pause() {
    paused_ = paused_ || playing_;
    SetPlaying(false);
}

void Playable::UnPause() {
    if (std::exchange(paused_, false))
        SetPlaying(true);
}

void Playable::Stop() {
    SetPlaying(false);
    paused_ = started_ = false;
    time = 0;
}

void Playable::OnShown() {
    if (playOnAwake)
        Play();
}

void Playable::OnHidden() {
    Stop();
}

void Playable::Advance() {
    const Clock& clock = GetScene().GetClock();
    float seconds = IgnoresTimeScale() ? clock.unscaledDelta : clock.delta;
    const float waited = std::min(delay_, seconds);
    delay_ -= waited;
    seconds -= waited;
    if (delay_ > 0)
        return;
    started_ = true;
    const float from = time, length = Length();
    time += seconds * Speed();
    if (time >= 0 && time < length) {
        OnPassed(from, time);
    } else if (loop && length > 0) {
        time = Maths::Repeat(time, length);
        const float beginning = time;
        OnPassed(from, kEnd);
        OnPassed(0, beginning);
    } else {
        Stop();
        OnPassed(from, kEnd);
    }
}
