#pragma once
#include <string_view>
#include <vector>

#include "Maths.h"

class Camera;
class Texture;
struct TextStyle;

struct TextFont {
    int size;
    float spacing = 0;           // between characters
    std::string_view file = {};  // of its typeface; empty: that of the interface
    float edge = 0;              // around the letters, in a colour of its own
    Color edgeColor = {};
};

// What widgets draw themselves with. Places are in the space of the widget, y upwards; whoever draws the screen has set
// transform, clip and fading before.
class Painter {
public:
    virtual ~Painter() = default;

    virtual void FillRect(const Rect& place, const Color& color) = 0;
    // One line; its characters stand as LayOutText places them.
    virtual void DrawText(Vector2 topLeft, std::string_view text, const TextFont& font, const TextStyle& style,
                          const Color& color) = 0;
    // The part of a picture (see FindSprite) inside an outline, whose points are fractions of the picture from its
    // bottom left and which is seen whole from the first of them. A place of negative width or height mirrors it. The
    // colour is multiplied into it; a picture that nobody has is a plain plate of that colour.
    virtual void DrawSprite(std::string_view atlas, std::string_view name, const Rect& place,
                            const std::vector<Vector2>& outline, const Color& color) = 0;
    virtual void DrawTexture(const Texture& texture, const Rect& place, const Rect& part, const Color& color) = 0;
    // What a camera sees of the world, with nothing behind it.
    virtual void DrawWorld(const Camera& camera, const Rect& place, float fullSize) = 0;
};
