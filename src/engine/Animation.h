#pragma once
#include <map>

#include "AnimationClip.h"
#include "Component.h"
#include "Event.h"

// One clip of an Animation as it runs. Code may move its time by hand, at speed 0.
class AnimationState : public Tracked {
public:
    std::string name;
    Shared<AnimationClip> clip;
    float time = 0, speed = 1, weight = 1;
    WrapMode wrap = WrapMode::Default;
    bool enabled = false;  // it moves its object
    float Length() const { return clip ? clip->length : 0; }
    float NormalizedTime() const { return Length() > 0 ? time / Length() : 1; }

private:
    friend class Animation;
    float fade = 0;  // change of the weight a second
};

// Plays clips on its object. It stands still while the object is hidden.
//
// Where no layout has given it clips it knows every name: each is a short clip that shows nothing and ends, so that
// whoever waits for an end goes on.
class Animation : public Component {
public:
    enum class Culling { AlwaysAnimate, BasedOnRenderers };
    static constexpr float kDefaultLength = 0.1f;

    Setting<std::vector<std::string>> clips{"clips"};  // paths of assets; the first one is the default
    Setting<bool> playAutomatically{"playAutomatically"};
    Setting<bool> ignoresTimeScale{"ignoresTimeScale"};
    Setting<Culling> cullingType{"cullingType"};  // kept as it is asked for: time goes on either way

    Event<const std::string&> onFinished;  // a clip that doesn't repeat has reached its end

    void AddClip(Shared<AnimationClip> clip, const std::string& name);
    void RemoveClip(const std::string& name) { states_.erase(name); }
    Ref<AnimationState> GetState(const std::string& name);  // null without such a clip
    bool HasClip(const std::string& name) { return static_cast<bool>(GetState(name)); }
    const std::string& DefaultClip() const { return defaultClip_; }
    std::vector<std::string> ClipNames() const;

    bool Play(const std::string& name = {});  // in place of what plays, from where it stands; false without such a clip
    bool CrossFade(const std::string& name, float seconds = 0.3f);
    void Stop();  // and back to their beginnings
    void Stop(const std::string& name);
    void Rewind(const std::string& name);
    bool IsPlaying(const std::string& name = {}) const;  // any, without a name
    void Sample();                                       // shows the state of things now

private:
    void OnDefaultBuild() override { invents_ = true; }
    void OnWake() override;
    void OnShown() override;
    void Advance();
    void Step(AnimationState& state, float seconds);
    void Call(const AnimationClip& clip, float from, float to);

    std::map<std::string, std::unique_ptr<AnimationState>> states_;
    std::string defaultClip_;
    Setting<bool> invents_{"inventsClips"};
};
