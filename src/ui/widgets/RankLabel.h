#pragma once
#include "engine/Label.h"

// The number of a place in a ranking, in any wording. The first three are medals.
class RankLabel : public Label {
public:
    void Paint(Painter& painter) const override;

private:
    void OnShown() override;
};
