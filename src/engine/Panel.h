#pragma once
#include "Widget.h"

// Draws the widgets below it, as far down as the next panel. Order on the screen: layer, depth of the panel, depth of
// the widget within it.
class Panel : public RectWidget {
public:
    Setting<int> depth{"depth"};
    Setting<bool> staysAboveParent{"staysAboveParent"};  // at least as high as the panel that it lies in
    Setting<float> alpha{"alpha", 1};
    Setting<bool> clips{"clips"};  // hides what lies outside of the clip region
    Setting<Vector2> clipCenter{"clipCenter"}, clipSize{"clipSize", {300, 200}};
    Setting<Vector2> clipOffset{"clipOffset"};  // what scrolls: the region moves against the object

    void SetClipRegion(Vector2 center, Vector2 size);
    Rect ClipRegion() const;  // as seen from its object; the whole screen when it doesn't clip
    Vector2 ViewSize() const;
    float FinalAlpha() const;                    // with that of the panels above
    bool Covers(Vector3 worldPosition) const;    // inside its clip region and those above
    void KeepInside(SceneObject& target) const;  // moves it until its widgets lie within the clip region

    Rect LocalRect() const override { return ClipRegion(); }
    void SetLocalRect(const Rect& rect) override;
};
