#pragma once
#include <optional>

#include "engine/Callback.h"
#include "engine/Maths.h"

class EffectController;
class NorwendObjectData;
class SceneObject;

// An effect as somebody wants it:
//
//     root->CreateEffectToController({.id = EffectID::MissHit, .position = place}, {});
//     root->CreateTransformEffectToController({.id = 7, .loop = true, .targetObjectData = data}, {this, &Torch::Take});
struct EffectRequest {
    int id = 0;  // 0: none
    bool loop = false;
    float triggerInvocationTime = 0;  // seconds until the part with the next number begins
    int triggerNumber = 0;
    float playSpeed = 1;

    // Where an effect of the world stands. Without a place nobody sees it until its owner puts it somewhere.
    std::optional<Vector3> position{}, lookAt{};

    // What an effect follows. Without a target it is the object, with its own height and size.
    Ref<NorwendObjectData> targetObjectData{};
    Ref<SceneObject> target{};
    float targetHeight = 0, fxScale = 1;
    Vector3 positionOffSet{};
};

// Who gets an effect, inside the call or some frames later; null when there isn't one or the player has switched it
// off. What comes for somebody who is gone meanwhile ends at once.
class EffectLoadNotification {
public:
    EffectLoadNotification() = default;  // nobody: it plays to its end
    template <class O, class F>
    EffectLoadNotification(O* owner, F onResult) : owner_(owner->GetLife()), onResult_(owner, onResult) {}
    void ResultController(Ref<EffectController> effect) const;

private:
    Life owner_;
    Callback<Ref<EffectController>> onResult_;
};
