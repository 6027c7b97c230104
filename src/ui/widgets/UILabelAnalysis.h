#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// Expands the commands in all texts that a label is given.
class UILabelAnalysis : public NorwendBehaviour {
private:
    void OnWake() override;
    Bound<Label> targetUILabel{"targetUILabel"};
};
