#include "ScreenPainter.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <type_traits>

#include "Camera.h"
#include "Font.h"
#include "Panel.h"
#include "SceneGuard.h"
#include "ScreenOrder.h"
#include "TextLayout.h"
#include "Texture.h"
#include "Utf8.h"
#include "WorldShapes.h"

static constexpr std::int64_t kFramesKept = 120;  // of a picture that nobody draws any more

ScreenPainter::~ScreenPainter() {
    for (const auto& [life, picture] : pictures_)
        SDL_DestroyTexture(picture.picture);
}

template <class T>
static bool IsSame(const std::vector<T>& a, const std::vector<T>& b) {
    static_assert(std::has_unique_object_representations_v<T> || std::is_same_v<T, SDL_Vertex>);
    return a.size() == b.size() && (a.empty() || std::memcmp(a.data(), b.data(), a.size() * sizeof(T)) == 0);
}

bool ScreenPainter::Draw(Scene& scene) {
    ++frame_;
    picture_ = {};
    hasMovingPicture_ = false;
    root_ = scene.Find<InterfaceRoot>();
    PaintWorld(scene);
    for (const SeenWidget& seen : SeenWidgets(scene.Root())) {
        object_ = &seen.widget->GetObject();
        alpha_ = seen.widget->Alpha() > 0 ? seen.alpha / seen.widget->Alpha() : 0;
        Clip(seen.panel);
        Guard("Paint", *seen.widget, [&] { seen.widget->Paint(*this); });  // the others are drawn all the same
    }
    const bool changes =
        hasMovingPicture_ || !IsSame(picture_.parts, drawn_.parts) || !IsSame(picture_.vertices, drawn_.vertices);
    if (changes)
        Render();
    std::swap(drawn_, picture_);
    DropUnused();
    return changes;
}

// The corners of a rectangle with the lowest and with the highest coordinates.
static std::pair<SDL_Vertex, SDL_Vertex> EndsOf(const SDL_Vertex* corners) {
    const auto [low, high] = std::minmax_element(corners, corners + 4, [](const SDL_Vertex& a, const SDL_Vertex& b) {
        return a.position.x + a.position.y < b.position.x + b.position.y;
    });
    return {*low, *high};
}

// From the pixel whose middle lies inside to the last such one.
static SDL_Rect Between(SDL_FPoint low, SDL_FPoint high) {
    const int x = static_cast<int>(std::lround(low.x)), y = static_cast<int>(std::lround(low.y));
    return {x, y, static_cast<int>(std::lround(high.x)) - x, static_cast<int>(std::lround(high.y)) - y};
}

void ScreenPainter::RenderRectangle(SDL_Texture* picture, const SDL_Vertex* corners) {
    const auto [low, high] = EndsOf(corners);
    const SDL_Color color = low.color;
    const SDL_Rect place = Between(low.position, high.position);
    if (SDL_RectEmpty(&place))
        return;
    if (!picture) {
        SDL_SetRenderDrawColor(renderer_, color.r, color.g, color.b, color.a);
        SDL_RenderFillRect(renderer_, &place);
        return;
    }
    int width = 0, height = 0;
    SDL_QueryTexture(picture, nullptr, nullptr, &width, &height);
    const auto w = static_cast<float>(width), h = static_cast<float>(height);
    SDL_Rect part = Between({low.tex_coord.x * w, low.tex_coord.y * h}, {high.tex_coord.x * w, high.tex_coord.y * h});
    part.w = std::max(part.w, 1);
    part.h = std::max(part.h, 1);
    SDL_SetTextureColorMod(picture, color.r, color.g, color.b);
    SDL_SetTextureAlphaMod(picture, color.a);
    SDL_RenderCopy(renderer_, picture, &part, &place);
    SDL_SetTextureColorMod(picture, 255, 255, 255);
    SDL_SetTextureAlphaMod(picture, 255);
}

void ScreenPainter::Render() {
    SDL_SetRenderDrawColor(renderer_, 24, 28, 40, 255);
    SDL_RenderClear(renderer_);
    int vertex = 0, index = 0;
    for (const Part& part : picture_.parts) {
        SDL_RenderSetClipRect(renderer_, &part.clip);
        const SDL_Vertex* const vertices = &picture_.vertices[static_cast<std::size_t>(vertex)];
        if (part.indexCount == 0)
            for (int i = 0; i < part.vertexCount; i += 4)
                RenderRectangle(part.picture, vertices + i);
        else
            SDL_RenderGeometry(renderer_, part.picture, vertices, part.vertexCount,
                               &picture_.indices[static_cast<std::size_t>(index)], part.indexCount);
        vertex += part.vertexCount;
        index += part.indexCount;
    }
    SDL_RenderSetClipRect(renderer_, nullptr);
}

// Whether this is a rectangle along the axes, of one colour and with its picture upright. Without a graphics card, SDL
// draws those in less than half the time that triangles take.
static bool IsUprightRectangle(const std::vector<SDL_Vertex>& corners) {
    if (corners.size() != 4)
        return false;
    const auto [low, high] = EndsOf(corners.data());
    if (low.tex_coord.x > high.tex_coord.x || low.tex_coord.y > high.tex_coord.y)
        return false;  // mirrored
    return std::all_of(corners.begin(), corners.end(), [&, low = low, high = high](const SDL_Vertex& corner) {
        const auto isAt = [](float place, float picture, float end, float pictureEnd) {
            return std::abs(place - end) < 0.01f && std::abs(picture - pictureEnd) < 1e-5f;
        };
        const auto& [x, y] = corner.position;
        const auto& [u, v] = corner.tex_coord;
        return std::memcmp(&corner.color, &low.color, sizeof low.color) == 0 &&
               (isAt(x, u, low.position.x, low.tex_coord.x) || isAt(x, u, high.position.x, high.tex_coord.x)) &&
               (isAt(y, v, low.position.y, low.tex_coord.y) || isAt(y, v, high.position.y, high.tex_coord.y));
    });
}

// Neighbours with the same picture and clip become one part.
void ScreenPainter::Add(SDL_Texture* picture, const Corners& corners) {
    if (corners.size() < 3)
        return;
    auto& parts = picture_.parts;
    const bool isRectangle = IsUprightRectangle(corners);
    if (parts.empty() || parts.back().picture != picture || (parts.back().indexCount == 0) != isRectangle ||
        !SDL_RectEquals(&parts.back().clip, &clip_))
        parts.push_back({picture, clip_, 0, 0});
    Part& part = parts.back();
    for (int i = 2; i < static_cast<int>(corners.size()) && !isRectangle; ++i) {
        const int first = part.vertexCount;
        picture_.indices.insert(picture_.indices.end(), {first, first + i - 1, first + i});
        part.indexCount += 3;
    }
    part.vertexCount += static_cast<int>(corners.size());
    picture_.vertices.insert(picture_.vertices.end(), corners.begin(), corners.end());
}

void ScreenPainter::PaintWorld(const Scene& scene) {
    const auto* camera = Camera::Main();
    if (!camera)
        return;
    clip_ = {0, 0, static_cast<int>(Display::Size().x), static_cast<int>(Display::Size().y)};
    alpha_ = 1;
    for (const WorldShape& shape : SeenShapes(scene, *camera, Display::Size())) {
        std::vector<SDL_Vertex> corners;
        for (const Vector2 pixels : shape.outline)
            corners.push_back({{pixels.x, Display::Size().y - pixels.y}, Faded(shape.color), {0, 0}});
        Add(nullptr, corners);
    }
}

// ---- Places

Vector2 ScreenPainter::ToPixels(Vector2 local) const {
    const Vector3 world = object_->ToWorld(local);
    const Vector2 pixels =
        root_ ? root_->ToScreen(Vector2(root_->GetObject().ToLocal(world))) : Vector2(world) + Display::Size() / 2;
    return {pixels.x, Display::Size().y - pixels.y};
}

void ScreenPainter::Clip(const Panel* panel) {
    SDL_Rect clip{0, 0, static_cast<int>(Display::Size().x), static_cast<int>(Display::Size().y)};
    for (; panel;
         panel = panel->GetObject().GetParent() ? panel->GetObject().GetParent()->FindAbove<Panel>() : nullptr) {
        if (!panel->clips)
            continue;
        const SceneObject* const drawn = std::exchange(object_, &panel->GetObject());
        const Rect region = panel->ClipRegion();
        const Vector2 topLeft = ToPixels({region.x, region.y + region.height});
        const Vector2 bottomRight = ToPixels({region.x + region.width, region.y});
        object_ = drawn;
        const SDL_Rect part{static_cast<int>(topLeft.x), static_cast<int>(topLeft.y),
                            static_cast<int>(bottomRight.x - topLeft.x), static_cast<int>(bottomRight.y - topLeft.y)};
        if (!SDL_IntersectRect(&clip, &part, &clip))
            clip = {-1, -1, 1, 1};
    }
    clip_ = clip;
}

SDL_Color ScreenPainter::Faded(const Color& color) const {
    const auto byte = [](float part) { return static_cast<Uint8>(Maths::Clamp01(part) * 255 + 0.5f); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a * alpha_)};
}

// ---- Pictures

ScreenPainter::Corners ScreenPainter::CornersOf(const Rect& place, const std::vector<Vector2>& outline,
                                                const Rect& part, const Color& color) const {
    Corners corners;
    for (const Vector2 point : outline) {
        const Vector2 pixels = ToPixels({place.x + place.width * point.x, place.y + place.height * point.y});
        const float u = part.x + part.width * point.x, v = 1 - (part.y + part.height * point.y);
        corners.push_back({{pixels.x, pixels.y}, Faded(color), {u, v}});
    }
    return corners;
}

void ScreenPainter::DrawPart(SDL_Texture* picture, const Rect& place, const std::vector<Vector2>& outline,
                             const Rect& part, const Color& color) {
    Add(picture, CornersOf(place, outline, part, color));
}

static const std::vector<Vector2> kWhole{{0, 0}, {0, 1}, {1, 1}, {1, 0}};

// Turned ones in pieces, since SDL's renderer without a graphics card miscounts in large textured triangles.
void ScreenPainter::DrawWhole(SDL_Texture* picture, const Rect& place, const Rect& part, const Color& color) {
    if (const Corners corners = CornersOf(place, kWhole, part, color); IsUprightRectangle(corners))
        return Add(picture, corners);
    constexpr float kLargest = 256;
    const Vector2 size = ToPixels({place.x + place.width, place.y + place.height}) - ToPixels({place.x, place.y});
    const int columns = std::max(1, static_cast<int>(std::ceil(std::abs(size.x) / kLargest)));
    const int rows = std::max(1, static_cast<int>(std::ceil(std::abs(size.y) / kLargest)));
    for (int i = 0; i < columns * rows; ++i) {
        const float left = static_cast<float>(i % columns) / static_cast<float>(columns);
        const float right = static_cast<float>(i % columns + 1) / static_cast<float>(columns);
        const float bottom = static_cast<float>(i / columns) / static_cast<float>(rows);
        const float top = static_cast<float>(i / columns + 1) / static_cast<float>(rows);
        DrawPart(picture, place, {{left, bottom}, {left, top}, {right, top}, {right, bottom}}, part, color);
    }
}

void ScreenPainter::FillRect(const Rect& place, const Color& color) {
    DrawPart(nullptr, place, kWhole, {}, color);
}

void ScreenPainter::DrawSprite(std::string_view atlas, std::string_view name, const Rect& place,
                               const std::vector<Vector2>& outline, const Color& color) {
    const auto texture = FindSprite(std::string(atlas), std::string(name));
    if (texture && outline == kWhole)
        DrawWhole(PictureOf(*texture), place, {0, 0, 1, 1}, color);
    else
        DrawPart(texture ? PictureOf(*texture) : nullptr, place, outline, {0, 0, 1, 1}, color);
}

void ScreenPainter::DrawTexture(const Texture& texture, const Rect& place, const Rect& part, const Color& color) {
    if (auto* picture = PictureOf(texture))
        DrawWhole(picture, place, part, color);
}

SDL_Texture* ScreenPainter::PictureOf(const Texture& texture) {
    auto& cached = pictures_[{texture.GetLife().slot, texture.GetLife().generation}];
    if (!cached.picture && texture.Width()) {
        cached.picture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                           texture.Width(), texture.Height());
        SDL_SetTextureBlendMode(cached.picture, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(cached.picture, SDL_ScaleModeLinear);
    }
    if (cached.picture && cached.changes != texture.Changes()) {
        hasMovingPicture_ |= cached.changes >= 0;
        cached.changes = texture.Changes();
        SDL_UpdateTexture(cached.picture, nullptr, texture.Pixels().data(), texture.Width() * 4);
    }
    cached.lastUse = frame_;
    return cached.picture;
}

// ---- Texts

void ScreenPainter::DrawText(Vector2 topLeft, std::string_view text, const TextFont& font, const TextStyle& style,
                             const Color& color) {
    if (font.size <= 0)
        return;
    const Vector2 right = ToPixels({1, 0}) - ToPixels({0, 0}), down = ToPixels({0, -1}) - ToPixels({0, 0});
    const float scale = down.Length();
    if (scale == 0)
        return;
    // Each character is drawn in the size that it has on the screen, so that it is sharp.
    const auto wanted = static_cast<float>(font.size) * scale;
    const int size = std::clamp(static_cast<int>(std::lround(wanted)), 4, Glyphs::kLargestFont);
    const float zoom = std::abs(wanted - static_cast<float>(size)) < 1 ? 1 : wanted / static_cast<float>(size);
    const Vector2 column = right * (zoom / scale), row = down * (zoom / scale);  // a pixel of the character's picture
    const int look = (style.bold ? TTF_STYLE_BOLD : 0) | (style.italic ? TTF_STYLE_ITALIC : 0);
    const auto fontSize = static_cast<float>(font.size);
    const int typeface =
        glyphs_.TypefaceOf(font.file.empty() && root_ && root_->font ? root_->font->File() : font.file);

    float x = topLeft.x;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        const char32_t code = Utf8::Next(text, at);
        const float advance = AdvanceOf(code, font.size);
        if (code != ' ') {
            const auto& glyph = glyphs_.Find(text.substr(start, at - start), typeface, size, look, frame_);
            const Vector2 middle = ToPixels({x + advance / 2, topLeft.y - fontSize / 2});
            DrawGlyph(glyph, middle, column, row, color);
        }
        x += advance + font.spacing;
    }
    const float thickness = std::max(1 / scale, fontSize / 16);
    if (style.underline)
        FillRect({topLeft.x, topLeft.y - fontSize, x - topLeft.x, thickness}, color);
    if (style.strike)
        FillRect({topLeft.x, topLeft.y - fontSize / 2, x - topLeft.x, thickness}, color);
}

void ScreenPainter::DrawGlyph(const Glyphs::Glyph& glyph, Vector2 middle, Vector2 column, Vector2 row,
                              const Color& color) {
    if (!glyph.sheet)
        return;
    const auto width = static_cast<float>(glyph.place.w), height = static_cast<float>(glyph.place.h);
    Vector2 across = column * width, down = row * height;
    Vector2 corner = middle - across / 2 - row * (static_cast<float>(glyph.lineHeight) / 2);
    if (column.y == 0 && row.x == 0) {  // upright: on whole pixels, or thin lines get lost
        corner = {std::round(corner.x), std::round(corner.y)};
        across.x = std::round(across.x);
        down.y = std::round(down.y);
    }
    constexpr float kSheet = Glyphs::kSheetSize;
    const float u = static_cast<float>(glyph.place.x) / kSheet, v = static_cast<float>(glyph.place.y) / kSheet;
    std::vector<SDL_Vertex> corners;
    for (const Vector2 point : kWhole) {
        const Vector2 place = corner + across * point.x + down * point.y;
        corners.push_back(
            {{place.x, place.y}, Faded(color), {u + width / kSheet * point.x, v + height / kSheet * point.y}});
    }
    Add(glyph.sheet->picture, corners);
}

void ScreenPainter::DropUnused() {
    const std::int64_t lastFrame = frame_ - kFramesKept;
    glyphs_.DropUnused(lastFrame);
    std::erase_if(pictures_, [&](const auto& entry) {
        const bool unused = entry.second.lastUse < lastFrame;
        if (unused)
            SDL_DestroyTexture(entry.second.picture);
        return unused;
    });
}
