#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

// One running effect.
class EffectController : public NorwendBehaviour {
public:
    bool isSelfDestruct = false;
    bool IsPlaying() const;
    bool IsDormancy() const;  // it waits for its next use
    void Restart();
    void Pause();
    void OnDormancy();  // it stops, and waits for its next use
    void RequestDelete();
};

// Makes the effects of the game by their numbers, and keeps them for the next use.
class EffectRootController : public NorwendBehaviour {
public:
    static Ref<EffectRootController> FindEffectRoot();  // null outside of the game's scenes
    void CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber, float playSpeed,
                               const Callback<Ref<EffectController>>& onResult);
};
