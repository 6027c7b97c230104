#pragma once
#include "AnimationClip.h"
#include "Event.h"
#include "Interface.h"
#include "Playable.h"
#include "Rendering.h"

// The ways in which an effect can look.
enum class EffectLook {
    Hit,
    Slash,
    Heal,
    Bolt,
    Ring,
    Flame,
    Smoke,
    Marker,
    Aura,
    Rain,
    Splash,
    Ripples,
    Dust,
    Gate,
    Glow
};

// What is seen of an effect while it plays. All looks fit any length: they come to an end with it, or go on as long as
// it loops. One metre is the scale of its object. What hides something, such as smoke, takes the light of the world:
// that of the sun times "_FxLight" and that of the sky times "_FxAmbient", two globals of RenderSettings.
class SeenEffect : public Playable {
public:
    Setting<EffectLook> look{"look"};
    Setting<Color> tint{"tint"};  // multiplied into the colours of its look
    Color light;                  // the same, by whoever plays it

    static const std::vector<SeenEffect*>& AllShown();  // of all scenes
    // Several may hide it, each with flags of its own; it is seen when none does.
    void SetEnable(bool enable, int flags) { disableFlags_ = enable ? disableFlags_ & ~flags : disableFlags_ | flags; }
    bool IsSeen() const { return HasStarted() && !disableFlags_; }
    const InterfaceRoot* Interface() const;                              // that it stands in; null in the world
    void AddSparks(std::vector<Spark>& sparks, const Pose& pose) const;  // as it looks now, seen from there

    struct Cost {  // of its last picture
        int sparks = 0;
        float milliseconds = 0;
    };
    const Cost& LastCost() const { return cost_; }

protected:
    void OnShown() override;
    void OnHidden() override;
    void OnPassed(float from, float to) override;

private:
    void AddLook(std::vector<Spark>& sparks, const Pose& pose) const;

    float played_ = 0;  // seconds since its beginning, over all loops
    int disableFlags_ = 0;
    mutable Cost cost_;
};

class ParticleSystem : public SeenEffect {
public:
    Setting<float> duration{"duration", 1}, simulationSpeed{"simulationSpeed", 1};
    float Length() const override { return duration; }

private:
    float Speed() const override { return simulationSpeed; }
};

// Triggers lead to other parts of an effect. In its file each stands on an object of its own, those of later triggers
// "off", and tells by which triggers it is seen; what has no such word is always there.
//
//     Light = Object
//       : EffectPart last=1
//       : EffectInstance look=Aura loop=yes
//     Burst = Object off
//       : EffectPart first=2
//       : EffectInstance look=Ring
class EffectPart : public Component {
public:
    Setting<int> first{"first"}, last{"last", std::numeric_limits<int>::max()};  // 0: before any trigger

    static void Show(const SceneObject& effect, int trigger);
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
// meanwhile.
class EffectInstance : public SeenEffect {
public:
    static inline Event<const EffectEvent&> onEvent;                 // of all effects
    static inline bool (*collisionCheck)(EffectRay& ray) = nullptr;  // whether there is something between the two ends

    // The file of an effect by its name, from wherever the game has it; null when it has none. A clip is found by its
    // path without that.
    static inline Shared<TextAsset> (*loadFile)(const std::string& name) = nullptr;
    // What stays loaded for the next effect of its kind, and how many play at a time: a further one has ended as soon
    // as it begins.
    struct Limits {
        int files = 150, effects = 600;
        std::size_t bytes = 6 << 20;  // of files
    };
    static const Limits& GetLimits();
    static void SetLimits(const Limits& limits);
    static void SetMostFiles(int count);  // and accordingly many effects
    static void ForgetFiles();
    struct File {
        std::string name;
        Shared<AnimationClip> clip;
        std::size_t bytes;
    };
    static const std::vector<File>& Files();  // the last one used stands last
    static bool IsFileLoaded(const std::string& name);

    ~EffectInstance() override { Leave(); }

    Setting<float> duration{"duration", 1};  // without a clip
    Setting<std::string> clip{"clip"};       // the name of a file, or the path of an animation
    Setting<float> playSpeed{"playSpeed", 1};

    float Length() const override;

private:
    void OnShown() override;
    void OnHidden() override;
    float Speed() const override { return playSpeed; }
    void OnPassed(float from, float to) override;
    void Leave();

    Shared<AnimationClip> loaded_;
    bool isCounted_ = false;
};
