#pragma once
#include "devtools/DebugOverlay.h"
#include "ui/widgets/CellList.h"

class Label;

// The number and name of everybody who fights, or lives in the field, above him.
class DebugNames : public DebugOverlay<DebugNames> {
    void OnFrame() override;
    Template<Label> label{"label"};
    CellList<Label> labels_;
};
