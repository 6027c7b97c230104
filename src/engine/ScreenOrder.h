#pragma once
#include <vector>

#include "Widget.h"

class SeenEffect;

// What is on the screen, from the back to the front: by layer, then panel, then widget.
struct SeenWidget {
    Widget* widget;
    Panel* panel;  // null: none above
    float alpha;   // with all that fades it from above, its own included
};
std::vector<SeenWidget> SeenWidgets(const SceneObject& top);

// The effects of interfaces: each lies over all widgets of its panel, and under the panels that come after that.
struct EffectOnScreen {
    const SeenEffect* effect;
    const Panel* panel;
    float alpha;
    std::size_t widgetsBelow;
};
std::vector<EffectOnScreen> EffectsAmong(const std::vector<SeenWidget>& widgets);  // from the back to the front

std::vector<Panel*> SeenPanels(const SceneObject& top);  // those that lie in front first

// The hit boxes under a point in the world of the interface, the front-most first.
std::vector<HitBox*> HitBoxesAt(const SceneObject& top, Vector3 worldPosition);
HitBox* HitBoxAt(const SceneObject& top, Vector3 worldPosition);  // null when there is none
