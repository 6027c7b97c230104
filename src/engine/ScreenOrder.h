#pragma once
#include <vector>

#include "Widget.h"

class SeenEffect;

// How high a panel lies: by its layer, then by its depth.
struct PanelHeight {
    int layer = 0, depth = 0;
    auto operator<=>(const PanelHeight&) const = default;
};

// What is on the screen, from the back to the front: by layer, then panel, then widget.
struct SeenWidget {
    Widget* widget;
    Panel* panel;  // null: none above
    float alpha;   // with all that fades it from above, its own included
    PanelHeight height;
};
std::vector<SeenWidget> SeenWidgets(const SceneObject& top);

// The effects of interfaces, in the same order: each lies over all widgets of its panel's height. One without a panel
// lies over everything.
struct EffectOnScreen {
    const SeenEffect* effect;
    const Panel* panel;
    float alpha;
    PanelHeight height;
};
std::vector<EffectOnScreen> EffectsOnScreen();

// The hit boxes under a point in the world of the interface, the front-most first.
std::vector<HitBox*> HitBoxesAt(const SceneObject& top, Vector3 worldPosition);
HitBox* HitBoxAt(const SceneObject& top, Vector3 worldPosition);  // null when there is none
