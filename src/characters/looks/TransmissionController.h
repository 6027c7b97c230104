#pragma once
#include "core/NorwendBehaviour.h"

class NorwendObjectData;

// Lets the player look through a large object while it hides somebody. Each kind says whom, and how often it looks.
class TransmissionController : public NorwendBehaviour {
public:
    void SwitchShader();  // to one that can fade
    void FadeOut();
    void FadeIn();

protected:
    struct Manner {
        float pause;  // seconds from look to look
        float alpha;  // what is left of it
        float fadeSpeed;
    };
    explicit TransmissionController(Manner usual)
        : pause_(usual.pause), fadeSpeed_(usual.fadeSpeed), alpha("alpha", usual.alpha) {}
    void OnShown() override;
    virtual bool HidesSomebody() const = 0;

    Ref<NorwendObjectData> objectData_;

private:
    void OnFrame() override;

    const float pause_, fadeSpeed_;
    Setting<float> alpha;
    float nextLook_ = 0;
    bool isFaded_ = false;
};
