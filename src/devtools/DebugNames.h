#pragma once
#include "ui/widgets/CellList.h"

class Label;

// The number and name of everybody who fights, or lives in the field, above him.
class DebugNames : public NorwendBehaviour {
public:
    static bool Switch();  // whether they are shown now

private:
    void OnFrame() override;
    Template<Label> label{"label"};
    CellList<Label> labels_;
};
