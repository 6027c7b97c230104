#pragma once
#include <memory>

#include "engine/Callback.h"

class EffectController;
struct EffectRequest;

// One effect that somebody keeps: asked for, perhaps still on its way, then playing. A new one takes its place, and it
// ends with its holder:
//
//     HeldEffect ripples_;
//     ripples_.Play({.id = row->waterSurfaceEffect, .loop = true, .position = place});
//     if (auto* effect = ripples_.Get())  // not yet there, over, or gone to somebody else: null
//         effect->GetObject().SetPosition(place);
class HeldEffect {
public:
    HeldEffect();
    ~HeldEffect();
    HeldEffect(HeldEffect&&) noexcept;
    HeldEffect& operator=(HeldEffect&&) noexcept;

    // `onArrived` may place it before it is seen. `onEnd` always comes, also for an effect that is missing, switched
    // off or taken away; but not for one that its holder ends or replaces.
    void Play(const EffectRequest& request, const Callback<EffectController&>& onArrived = {},
              const Callback<>& onEnd = {});
    void PlayOn(const EffectRequest& request, const Callback<EffectController&>& onArrived = {},
                const Callback<>& onEnd = {});  // it follows the target of the request
    void PlayOnScreen(const EffectRequest& request, const Callback<EffectController&>& onArrived = {},
                      const Callback<>& onEnd = {});  // over the interface
    void Hold(EffectController& effect);              // one that somebody else has asked for
    void End();                                       // what is still on its way is never seen

    EffectController* Get() const;
    bool IsPending() const;
    explicit operator bool() const { return IsPending() || Get(); }

private:
    struct Use;
    enum class Kind { Normal, Transform, Screen };
    void Start(Kind kind, const EffectRequest& request, const Callback<EffectController&>& onArrived,
               const Callback<>& onEnd);
    std::unique_ptr<Use> use_;
};
