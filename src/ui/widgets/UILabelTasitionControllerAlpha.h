#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// Fades a label in and out for ever, with the next text every few fades.
class UILabelTasitionControllerAlpha : public NorwendBehaviour {
public:
    Bound<Label> uiLabel{"uiLabel", Absent};
    Setting<float> duration{"duration", 1}, delay{"delay"};
    Setting<int> transitionTime{"transitionTime", 2};
    void Setup(std::vector<std::string> texts);  // none: it stops, transparent

private:
    void OnWake() override;
    void Fade();
    std::vector<std::string> texts_;
    std::size_t displayIndex_ = 0;
    bool fadesIn_ = false;
    int fadesLeft_ = 0;
};
