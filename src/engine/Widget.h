#pragma once
#include <array>

#include "Callback.h"
#include "SceneObject.h"

class Anchors;
class Painter;
class Panel;

// A rectangle of the interface, which widgets and panels have in common. Lengths are virtual pixels: the screen is
// always as high as its InterfaceRoot says, and (0, 0) is its centre.
class RectWidget : public Component {
public:
    virtual Rect LocalRect() const = 0;               // as seen from its object
    virtual void SetLocalRect(const Rect& rect) = 0;  // moves and resizes; anchors call it
    std::array<Vector3, 4> LocalCorners() const;      // bottom left, top left, top right, bottom right
    std::array<Vector3, 4> WorldCorners() const;

    // What keeps its sides at those of other objects; made when there is none yet.
    Anchors& GetAnchors();
    void ResetAndUpdateAnchors();  // brings its place up to date at once
    // Keeps all four sides at those of the target, with these distances.
    void SetAnchor(SceneObject* target, int left = 0, int bottom = 0, int right = 0, int top = 0);
};

enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
inline Vector2 FractionOf(Pivot pivot) {  // of the width from the left, of the height from the top
    const int place = static_cast<int>(pivot);
    return {static_cast<float>(place % 3) / 2, static_cast<float>(place / 3) / 2};
}

// Whatever is seen of the interface. A bare one shows nothing but takes its place, fades what is below it, and can be
// touched when it has a HitBox.
class Widget : public RectWidget {
public:
    Setting<int> depth{"depth"};  // higher ones cover lower ones of the same panel
    Setting<Pivot> pivot{"pivot", Pivot::Center};
    Setting<Color> color{"color"};  // its alpha also fades the widgets below this one

    virtual int Width() const { return width_; }
    virtual int Height() const { return height_; }
    void SetWidth(int width) { SetSize(width, height_); }
    void SetHeight(int height) { SetSize(width_, height); }
    void SetSize(int width, int height);
    Callback<> onChangeSize;  // at the first frame, and at each change from then on
    float Alpha() const { return color->a; }
    void SetAlpha(float alpha);
    // The size of what it shows: of the picture, or of the whole text. Nothing changes while that isn't known.
    virtual void MakeNativeSize() {}

    Rect LocalRect() const override;
    void SetLocalRect(const Rect& rect) override;

    Panel* GetPanel() const;   // the nearest one above, which draws it
    float FinalAlpha() const;  // with what fades it from above
    bool IsVisible() const;    // shown, and not faded out; it may still lie outside the screen or a clip

    // Draws itself in its own space: the painter has its place, alpha and clip already.
    virtual void Paint(Painter& /*painter*/) const {}

protected:
    void OnFirstFrame() override;
    Setting<int> width_{"width", 100}, height_{"height", 100};
};

// Where fingers and the mouse meet an object. Disabling it leaves the look as it is.
class HitBox : public Component {
public:
    Setting<bool> followsWidget{"followsWidget", true};  // takes the place of the widget on the same object
    Setting<Vector2> center{"center"}, size{"size"};

    Rect LocalRect() const;
};
