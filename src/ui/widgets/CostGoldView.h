/*
 * Keeps the label of a cost and its two colours, while the caller works out whether there is too
 * little gold.
 */
#pragma once
#include "engine/Label.h"

class CostGoldView : public Component {
public:
    Bound<Label> label{"label"};
    Bound<SceneObject> price{"price", Absent};  // told once there is something to pay for
    Setting<Color> lackOfGoldLabelColor{"lackOfGoldLabelColor", {1, 0, 0, 1}};
    Setting<Color> defaultLabelColor{"defaultLabelColor", {0.5333f, 0.345f, 0.1647f, 1}};
    void SetCostLabelText(std::uint32_t cost);
    void UpdateLabelColor(bool isLack);
};
