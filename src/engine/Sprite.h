#pragma once
#include "Widget.h"

class Texture;

// A picture out of an atlas, by name.
class Sprite : public Widget {
public:
    enum class Type { Simple, Sliced, Tiled, Filled };  // sliced: with corners and edges that keep their size
    enum class Fill { Horizontal, Vertical, Radial90, Radial180, Radial360 };

    Setting<std::string> atlas{"atlas"}, spriteName{"spriteName"};
    Setting<Type> type{"type"};
    Setting<Fill> fillDirection{"fillDirection", Fill::Radial360};
    Setting<float> fillAmount{"fillAmount", 1};  // 0 to 1
    Setting<bool> invertFill{"invertFill"};
    Setting<Vector2> flip{"flip", {1, 1}};  // -1 mirrors
    // A picture that was loaded is shown in place of the one out of the atlas, whole or in part.
    Shared<Texture> texture;
    Setting<Rect> textureRect{"textureRect", {0, 0, 1, 1}};

    void MakeNativeSize() override;
    void Paint(Painter& painter) const override;

private:
    void OnShown() override;  // some pictures have to be drawn first
};

// A picture of its own, mostly one that was loaded. Empty ones show nothing.
class TextureWidget : public Widget {
public:
    Shared<Texture> texture;
    Setting<Rect> textureRect{"textureRect", {0, 0, 1, 1}};  // the part that is shown

    void MakeNativeSize() override;
    void Paint(Painter& painter) const override;
};
