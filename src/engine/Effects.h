#pragma once
#include "AnimationClip.h"
#include "Event.h"
#include "Interface.h"
#include "Playable.h"
#include "Rendering.h"

// The ways in which an effect can look.
enum class EffectLook { Hit, Slash, Heal, Bolt, Ring, Flame, Smoke, Marker, Aura, Rain, Splash, Ripples, Dust, Gate };

// What is seen of an effect while it plays. All looks fit any length: they come to an end with it, or go on as long as
// it loops. One metre is the scale of its object.
class SeenEffect : public Playable {
public:
    Setting<EffectLook> look{"look"};
    Setting<Color> tint{"tint"};  // multiplied into the colours of its look

    static const std::vector<SeenEffect*>& AllShown();  // of all scenes
    // Several may hide it, each with flags of its own; it is seen when none does.
    void SetEnable(bool enable, int flags) { disableFlags_ = enable ? disableFlags_ & ~flags : disableFlags_ | flags; }
    bool IsSeen() const { return HasStarted() && !disableFlags_; }
    const InterfaceRoot* Interface() const;                              // that it stands in; null in the world
    void AddSparks(std::vector<Spark>& sparks, const Pose& pose) const;  // as it looks now, seen from there

protected:
    void OnShown() override;
    void OnHidden() override;
    void OnPassed(float from, float to) override;

private:
    float played_ = 0;  // seconds since its beginning, over all loops
    int disableFlags_ = 0;
};

class ParticleSystem : public SeenEffect {
public:
    Setting<float> duration{"duration", 1}, simulationSpeed{"simulationSpeed", 1};
    float Length() const override { return duration; }

private:
    float Speed() const override { return simulationSpeed; }
};

// What an effect tells while it plays: "se 10010 1 0.8" at a certain time.
struct EffectEvent {
    Ref<SceneObject> object;  // of the effect
    std::string kind;
    std::vector<double> numbers;
};

// Where an effect meets the world: it asks whoever knows the world.
struct EffectRay {
    Vector3 start, end;
    Vector3 hitPosition{}, hitNormal{};  // only after a hit
};

// One effect of the kind that artists compose in a tool of its own. Its clip tells how long it lasts and what it tells
// meanwhile. Triggers lead to other parts of an effect; here they are only remembered.
class EffectInstance : public SeenEffect {
public:
    static inline Event<const EffectEvent&> onEvent;                 // of all effects
    static inline bool (*collisionCheck)(EffectRay& ray) = nullptr;  // whether there is something between the two ends

    // The file of an effect by its name, from wherever the game has it; null when it has none. A clip is found by its
    // path without that.
    static inline Shared<TextAsset> (*loadFile)(const std::string& name) = nullptr;
    // How many files stay loaded for the next effect of their kind. Four times as many effects play at a time: a
    // further one has ended as soon as it begins.
    static void SetMostFiles(int count);
    static bool IsFileLoaded(const std::string& name);

    ~EffectInstance() override { Leave(); }

    Setting<float> duration{"duration", 1};  // without a clip
    Setting<std::string> clip{"clip"};       // the name of a file, or the path of an animation
    Setting<float> playSpeed{"playSpeed", 1};

    float Length() const override;
    void KickTrigger(int trigger);
    bool IsKickedTrigger(int trigger) const;

private:
    void OnShown() override;
    void OnHidden() override;
    float Speed() const override { return playSpeed; }
    void OnPassed(float from, float to) override;
    void Leave();

    Shared<AnimationClip> loaded_;
    std::vector<int> kicked_;  // since it started
    bool isCounted_ = false;
};
