#pragma once
// Only for the screen: draws the world, and widgets over it.
#include <SDL2/SDL.h>

#include <map>
#include <optional>
#include <vector>

#include "Canvas.h"
#include "Glyphs.h"
#include "Interface.h"
#include "InterfaceSparks.h"
#include "Painter.h"
#include "ScreenOrder.h"
#include "WorldPainter.h"

class ScreenPainter : public Painter {
public:
    ~ScreenPainter() override;

    // Into the window, or a target in its place. False when it looks as before, and nothing was drawn.
    bool Draw(Scene& scene, const CanvasTarget* window = nullptr);
    void DrawAgain() { isOutdated_ = true; }  // whatever it looks like
    void PrepareWorld(Scene& scene);          // takes a while, and else the first camera would

    void FillRect(const Rect& place, const Color& color) override;
    void DrawText(Vector2 topLeft, std::string_view text, const TextFont& font, const TextStyle& style,
                  const Color& color) override;
    void DrawSprite(std::string_view atlas, std::string_view name, const Rect& place,
                    const std::vector<Vector2>& outline, const Color& color) override;
    void DrawTexture(const Texture& texture, const Rect& place, const Rect& part, const Color& color) override;
    void DrawWorld(const Camera& camera, const Rect& place, float fullSize) override;

private:
    struct CachedPicture {
        CanvasPicture* picture = nullptr;
        std::int64_t lastUse = 0;
        int changes = -1;  // of the texture, when it was taken over
    };
    struct Picture {
        std::vector<Canvas::Part> parts;
        std::vector<SDL_Vertex> vertices;
        std::vector<int> indices;
    };
    using Corners = std::vector<SDL_Vertex>;  // of a convex outline
    void DrawWidget(const SeenWidget& seen);
    void DrawEffect(const EffectOnScreen& seen);
    void Add(CanvasPicture* picture, const Corners& corners);
    bool HidesAll(const CanvasPicture* picture, const SDL_Vertex* corners) const;
    Vector2 ToPixels(Vector2 local) const;
    SDL_Color Faded(const Color& color) const;
    Corners CornersOf(const Rect& place, const std::vector<Vector2>& outline, const Rect& part,
                      const Color& color) const;
    void DrawPart(CanvasPicture* picture, const Rect& place, const std::vector<Vector2>& outline, const Rect& part,
                  const Color& color);
    void DrawWhole(CanvasPicture* picture, const Rect& place, const Rect& part, const Color& color);
    // `column` and `row`: where the next pixel of its picture comes, to the right and downwards.
    void DrawGlyph(const Glyphs::Glyph& glyph, Vector2 middle, Vector2 column, Vector2 row, const Color& color);
    CanvasPicture* PictureOf(const Texture& texture);
    const Texture& Fitted(const Texture& texture, const Rect& place, const Rect& part) const;
    void Clip(const Panel* panel);
    void DropUnused();
    WorldPainter& World();  // as it stands in this frame

    Canvas canvas_;
    std::optional<WorldPainter> world_;
    bool isWorldCollected_ = false;
    const InterfaceRoot* root_ = nullptr;
    const SceneObject* object_ = nullptr;
    SDL_Rect clip_{};
    float alpha_ = 1;
    bool isOutdated_ = true;         // the window shows something else
    bool hasMovingPicture_ = false;  // which looks otherwise than in the last frame
    bool isWorldHidden_ = false;     // by the interface
    Picture picture_, drawn_;
    std::int64_t frame_ = 0;
    Glyphs glyphs_;
    InterfaceSparks sparks_;
    std::map<std::pair<std::uint32_t, std::uint32_t>, CachedPicture> pictures_;  // by the life of the texture
};
