#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Playable;

// One running effect: all that plays on its object and below. It removes itself at its end, unless somebody waits for
// that.
class EffectController : public NorwendBehaviour {
public:
    int EffectId = 0;
    bool isSelfDestruct = true;
    Callback<EffectController&> OnFinished;

    void Begin(bool loop, float playSpeed);
    void KickTriggerLater(int trigger, float seconds);  // leads to another part of the effect
    bool IsPlaying() const;
    bool IsDormancy() const { return isOver_; }
    void Pause();
    void Restart();        // after a pause
    void OnDormancy();     // its end
    void RequestDelete();  // without telling anybody

private:
    void OnFrame() override;
    Routine KickTrigger(int trigger, float seconds);
    std::vector<Playable*> Parts() const;
    bool isPaused_ = false, isOver_ = false;
};

// Makes the effects of a scene by their numbers.
class EffectRootController : public NorwendBehaviour {
public:
    static Ref<EffectRootController> FindEffectRoot();  // null outside of the game's scenes

    // Over the interface. `onResult` gets null for an effect that there isn't, or that the player has switched off.
    void CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber, float playSpeed,
                               const Callback<Ref<EffectController>>& onResult);

private:
    void OnWake() override;
};
