#pragma once
// Only for the screen: draws widgets with SDL.
#include <SDL2/SDL.h>

#include <map>
#include <vector>

#include "Glyphs.h"
#include "Interface.h"
#include "Painter.h"

class ScreenPainter : public Painter {
public:
    explicit ScreenPainter(SDL_Renderer* renderer) : renderer_(renderer), glyphs_(renderer) {}
    ~ScreenPainter() override;

    bool Draw(Scene& scene);                    // false when it looks as before, and nothing was drawn
    void DrawAgain() { drawn_.parts.clear(); }  // whatever it looks like

    void FillRect(const Rect& place, const Color& color) override;
    void DrawText(Vector2 topLeft, std::string_view text, const TextFont& font, const TextStyle& style,
                  const Color& color) override;
    void DrawSprite(std::string_view atlas, std::string_view name, const Rect& place,
                    const std::vector<Vector2>& outline, const Color& color) override;
    void DrawTexture(const Texture& texture, const Rect& place, const Rect& part, const Color& color) override;

private:
    struct CachedPicture {
        SDL_Texture* picture = nullptr;
        std::int64_t lastUse = 0;
        int changes = -1;  // of the texture, when it was taken over
    };
    // All that is seen of a frame, in the order that it is drawn.
    struct Part {
        SDL_Texture* picture;
        SDL_Rect clip;
        int vertexCount, indexCount;  // no indices: upright rectangles, of four vertices each
    };
    struct Picture {
        std::vector<Part> parts;
        std::vector<SDL_Vertex> vertices;
        std::vector<int> indices;  // of a part's own vertices
    };
    using Corners = std::vector<SDL_Vertex>;  // of a convex outline
    void Add(SDL_Texture* picture, const Corners& corners);
    void PaintWorld(const Scene& scene);
    void Render();
    void RenderRectangle(SDL_Texture* picture, const SDL_Vertex* corners);
    Vector2 ToPixels(Vector2 local) const;
    SDL_Color Faded(const Color& color) const;
    Corners CornersOf(const Rect& place, const std::vector<Vector2>& outline, const Rect& part,
                      const Color& color) const;
    void DrawPart(SDL_Texture* picture, const Rect& place, const std::vector<Vector2>& outline, const Rect& part,
                  const Color& color);
    void DrawWhole(SDL_Texture* picture, const Rect& place, const Rect& part, const Color& color);
    // `column` and `row`: where the next pixel of its picture comes, to the right and downwards.
    void DrawGlyph(const Glyphs::Glyph& glyph, Vector2 middle, Vector2 column, Vector2 row, const Color& color);
    SDL_Texture* PictureOf(const Texture& texture);
    void Clip(const Panel* panel);
    void DropUnused();

    SDL_Renderer* const renderer_;
    const InterfaceRoot* root_ = nullptr;
    const SceneObject* object_ = nullptr;
    SDL_Rect clip_{};
    float alpha_ = 1;
    bool hasMovingPicture_ = false;  // which looks otherwise than in the last frame
    Picture picture_, drawn_;
    std::int64_t frame_ = 0;
    Glyphs glyphs_;
    std::map<std::pair<std::uint32_t, std::uint32_t>, CachedPicture> pictures_;  // by the life of the texture
};
