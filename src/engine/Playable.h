#pragma once
#include <limits>

#include "Component.h"

// Something that lasts: a sound, an effect. It runs with the scene's clock, whether or not anybody sees or hears it,
// and ends by itself or by hand. Hiding it ends it.
class Playable : public Component {
public:
    Setting<bool> loop{"loop"};
    Setting<bool> playOnAwake{"playOnAwake", true};  // at each activation
    float time = 0;                                  // seconds from its beginning; code may move it

    void Play() { PlayDelayed(0); }  // goes on from `time`
    void PlayDelayed(float seconds);
    void Pause();
    void UnPause();
    void Stop();                                 // and back to the beginning
    bool IsPlaying() const { return playing_; }  // also while it waits for its delay
    bool HasStarted() const { return started_; }

    virtual float Length() const = 0;

protected:
    virtual float Speed() const = 0;
    virtual bool IgnoresTimeScale() const { return false; }
    // The time has gone from here to there; to kEnd with each end.
    virtual void OnPassed(float /*from*/, float /*to*/) {}
    static constexpr float kEnd = std::numeric_limits<float>::max();
    void OnShown() override;
    void OnHidden() override;

private:
    void Advance();
    void SetPlaying(bool playing);

    bool playing_ = false, started_ = false, paused_ = false;
    float delay_ = 0;
};
