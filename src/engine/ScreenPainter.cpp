#include "ScreenPainter.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <type_traits>
#include <typeinfo>

#include "Camera.h"
#include "FittedTexture.h"
#include "Font.h"
#include "Panel.h"
#include "SceneGuard.h"
#include "TextLayout.h"
#include "Texture.h"
#include "Utf8.h"

static constexpr std::int64_t kFramesKept = 120;  // of a picture that nobody draws any more

ScreenPainter::~ScreenPainter() {
    for (const auto& [life, picture] : pictures_)
        Canvas::Delete(picture.picture);
}

template <class T>
static bool IsSame(const std::vector<T>& a, const std::vector<T>& b) {
    static_assert(std::has_unique_object_representations_v<T> || std::is_same_v<T, SDL_Vertex>);
    return a.size() == b.size() && (a.empty() || std::memcmp(a.data(), b.data(), a.size() * sizeof(T)) == 0);
}

WorldPainter& ScreenPainter::World() {
    if (!world_)
        world_.emplace([this](const Texture& texture) { return PictureOf(texture); });
    if (!std::exchange(isWorldCollected_, true))
        world_->Collect();
    return *world_;
}

// Drivers finish their programs when those first draw something: here one triangle of each kind.
void ScreenPainter::PrepareWorld(Scene& scene) {
    auto& stage = scene.Root().AddChild("Stage");
    stage.Add<Light>().range = 0;
    stage.Add<SparkRenderer>();
    const auto opaque = Shared<Material>::Make(), transparent = Shared<Material>::Make(),
               water = Shared<Material>::Make();
    transparent->Set("_Opacity", 0.5f);
    water->shader = "Water";
    for (const auto& material : {opaque, transparent, water}) {
        auto& renderer = stage.AddChild("Triangle").Add<MeshRenderer>();
        renderer.mesh = Shared<Mesh>::Make(std::vector<Vector3>{{0, 0, 2}, {0, 1, 2}, {1, 0, 2}}, std::vector{0, 1, 2});
        renderer.sharedMaterials = {material};
    }
    World().DrawCameras({&stage.Add<Camera>()}, 8, 8);
    stage.DestroyNow();
}

bool ScreenPainter::Draw(Scene& scene, const CanvasTarget* window) {
    ++frame_;
    picture_ = {};
    hasMovingPicture_ = isWorldCollected_ = isWorldHidden_ = false;
    root_ = scene.Find<InterfaceRoot>();
    const int width = static_cast<int>(Display::Size().x), height = static_cast<int>(Display::Size().y);
    const std::vector<Camera*> cameras = Camera::AllDrawing();
    const CanvasTarget* const world = cameras.empty() ? nullptr : World().DrawCameras(cameras, width, height);
    const std::vector<SeenWidget> widgets = SeenWidgets(scene.Root());
    const std::vector<EffectOnScreen> effects = EffectsAmong(widgets);
    auto effect = effects.begin();
    for (std::size_t i = 0; i <= widgets.size(); ++i) {
        for (; effect != effects.end() && effect->widgetsBelow == i; ++effect)
            DrawEffect(*effect);
        if (i < widgets.size())
            DrawWidget(widgets[i]);
    }
    const bool changes = window || isOutdated_ || (world && !isWorldHidden_) || hasMovingPicture_ ||
                         !IsSame(picture_.parts, drawn_.parts) || !IsSame(picture_.vertices, drawn_.vertices);
    if (changes) {
        Canvas::Begin(window, width, height);
        if (world && !isWorldHidden_)
            world->Show(width, height);
        canvas_.Draw(picture_.parts, picture_.vertices, picture_.indices, width, height);
    }
    isOutdated_ = window != nullptr;
    std::swap(drawn_, picture_);
    DropUnused();
    return changes;
}

void ScreenPainter::DrawWidget(const SeenWidget& seen) {
    object_ = &seen.widget->GetObject();
    alpha_ = seen.widget->Alpha() > 0 ? seen.alpha / seen.widget->Alpha() : 0;
    Clip(seen.panel);
    Guard("Paint", *seen.widget, [&] { seen.widget->Paint(*this); });  // the others are drawn all the same
}
void ScreenPainter::DrawEffect(const EffectOnScreen& seen) {
    Clip(seen.panel);
    hasMovingPicture_ |= sparks_.Add(*seen.effect, seen.alpha,
                                     [this](CanvasPicture* picture, const Corners& corners) { Add(picture, corners); });
}

// An upright rectangle lies on whole pixels. Where it is stretched out of a larger picture, it takes in nothing of its
// neighbours there.
static void Align(SDL_Vertex* corners, const CanvasPicture* picture) {
    const SDL_Vertex &low = corners[0], &high = corners[2];
    const auto isSame = [](float a, float b) { return std::abs(a - b) < 0.01f; };
    if (!isSame(low.position.x, corners[1].position.x) || !isSame(corners[1].position.y, high.position.y) ||
        !isSame(high.position.x, corners[3].position.x) || !isSame(corners[3].position.y, low.position.y))
        return;
    const auto inset = [](float from, float to, int size, float pixels) {
        const float points = (to - from) * static_cast<float>(size);
        const float half = Maths::Clamp(points / 2, -0.5f, 0.5f) / static_cast<float>(size);
        return std::abs(std::abs(points) - std::abs(pixels)) > 0.6f ? half : 0;
    };
    if (picture) {
        const float u = inset(low.tex_coord.x, high.tex_coord.x, picture->width, high.position.x - low.position.x);
        const float v = inset(low.tex_coord.y, high.tex_coord.y, picture->height, high.position.y - low.position.y);
        for (int i = 0; i < 4; ++i) {
            corners[i].tex_coord.x += i < 2 ? u : -u;
            corners[i].tex_coord.y += i % 3 == 0 ? v : -v;
        }
    }
    for (int i = 0; i < 4; ++i)
        corners[i].position = {std::round(corners[i].position.x), std::round(corners[i].position.y)};
}

// An upright rectangle over the whole screen that lets nothing through.
bool ScreenPainter::HidesAll(const CanvasPicture* picture, const SDL_Vertex* corners) const {
    const SDL_FPoint &low = corners[0].position, &high = corners[2].position;
    const int width = static_cast<int>(Display::Size().x), height = static_cast<int>(Display::Size().y);
    const auto covers = [](float a, float b, int size) {
        return std::min(a, b) <= 0 && std::max(a, b) >= static_cast<float>(size);
    };
    return (!picture || picture->isFull) && clip_.w == width && clip_.h == height && covers(low.x, high.x, width) &&
           covers(low.y, high.y, height) && corners[1].position.x == low.x && corners[1].position.y == high.y &&
           corners[3].position.x == high.x && corners[3].position.y == low.y &&
           std::all_of(corners, corners + 4, [](const SDL_Vertex& corner) { return corner.color.a == 255; });
}

// Neighbours with the same picture and clip become one part. What is hidden by this one is left out.
void ScreenPainter::Add(CanvasPicture* picture, const Corners& corners) {
    if (corners.size() < 3)
        return;
    auto& parts = picture_.parts;
    if (parts.empty() || parts.back().picture != picture || !SDL_RectEquals(&parts.back().clip, &clip_))
        parts.push_back({picture, clip_, 0});
    const int first = static_cast<int>(picture_.vertices.size());
    for (int i = 2; i < static_cast<int>(corners.size()); ++i)
        picture_.indices.insert(picture_.indices.end(), {first, first + i - 1, first + i});
    parts.back().indexCount += 3 * (corners.size() - 2);
    picture_.vertices.insert(picture_.vertices.end(), corners.begin(), corners.end());
    if (corners.size() != 4)
        return;
    SDL_Vertex* const added = &picture_.vertices[static_cast<std::size_t>(first)];
    Align(added, picture);
    if (HidesAll(picture, added)) {
        picture_ = {{{picture, clip_, 6}}, {added, added + 4}, {0, 1, 2, 0, 2, 3}};
        isWorldHidden_ = true;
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
        const auto edge = [](float place) { return static_cast<int>(std::lround(place)); };  // as Align
        const SDL_Rect part{edge(topLeft.x), edge(topLeft.y), edge(bottomRight.x) - edge(topLeft.x),
                            edge(bottomRight.y) - edge(topLeft.y)};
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

void ScreenPainter::DrawPart(CanvasPicture* picture, const Rect& place, const std::vector<Vector2>& outline,
                             const Rect& part, const Color& color) {
    Add(picture, CornersOf(place, outline, part, color));
}

static const std::vector<Vector2> kWhole{{0, 0}, {0, 1}, {1, 1}, {1, 0}};

void ScreenPainter::DrawWhole(CanvasPicture* picture, const Rect& place, const Rect& part, const Color& color) {
    DrawPart(picture, place, kWhole, part, color);
}

void ScreenPainter::FillRect(const Rect& place, const Color& color) {
    DrawPart(nullptr, place, kWhole, {}, color);
}

void ScreenPainter::DrawSprite(std::string_view atlas, std::string_view name, const Rect& place,
                               const std::vector<Vector2>& outline, const Color& color) {
    const auto texture = FindSprite(std::string(atlas), std::string(name));
    if (texture && outline == kWhole)
        DrawWhole(PictureOf(Fitted(*texture, place, {0, 0, 1, 1})), place, {0, 0, 1, 1}, color);
    else
        DrawPart(texture ? PictureOf(*texture) : nullptr, place, outline, {0, 0, 1, 1}, color);
}

void ScreenPainter::DrawTexture(const Texture& texture, const Rect& place, const Rect& part, const Color& color) {
    if (auto* picture = PictureOf(Fitted(texture, place, part)))
        DrawWhole(picture, place, part, color);
}

const Texture& ScreenPainter::Fitted(const Texture& texture, const Rect& place, const Rect& part) const {
    const bool isPlain = typeid(texture) == typeid(Texture);  // nearly all are
    const auto* const fitted = isPlain ? nullptr : dynamic_cast<const FittedTexture*>(&texture);
    if (!fitted)
        return texture;
    const Vector2 size = ToPixels({place.x + place.width, place.y + place.height}) - ToPixels({place.x, place.y});
    const auto whole = [](float pixels, float seen) {
        return static_cast<int>(std::lround(std::abs(pixels / std::max(seen, 0.01f))));
    };
    return fitted->For(whole(size.x, part.width), whole(size.y, part.height));
}

void ScreenPainter::DrawWorld(const Camera& camera, const Rect& place, float fullSize) {
    const Vector2 size = ToPixels({place.x + place.width, place.y + place.height}) - ToPixels({place.x, place.y});
    const int width = static_cast<int>(std::lround(std::abs(size.x)));
    const int height = static_cast<int>(std::lround(std::abs(size.y)));
    if (width < 1 || height < 1 || !camera.layers)
        return;
    hasMovingPicture_ = true;
    DrawWhole(World().DrawView(camera, width, height, fullSize), place, {0, 0, 1, 1}, {alpha_, alpha_, alpha_, 1});
}

CanvasPicture* ScreenPainter::PictureOf(const Texture& texture) {
    if (const auto* target = dynamic_cast<const RenderTarget*>(&texture)) {
        hasMovingPicture_ = true;
        return world_ ? world_->PictureOf(*target) : nullptr;
    }
    auto& cached = pictures_[{texture.GetLife().slot, texture.GetLife().generation}];
    if (!cached.picture && texture.Width()) {
        const bool isIcon = texture.Width() == texture.Height() && texture.Width() >= 100 && texture.Width() <= 256;
        const int copies = isIcon ? 3 : 0;  // icons are seen in all sizes, down to a sixth of their own
        cached.picture = Canvas::NewPicture(texture.Width(), texture.Height(), true, copies);
    }
    if (cached.picture && cached.changes != texture.Changes()) {
        hasMovingPicture_ |= cached.changes >= 0;
        cached.changes = texture.Changes();
        Canvas::Update(*cached.picture, nullptr, texture.Pixels().data(), texture.Width() * 4);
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
    const auto drawLetters = [&](int edge, const Color& ofLetters) {
        x = topLeft.x;
        for (std::size_t at = 0; at < text.size();) {
            const std::size_t start = at;
            const char32_t code = Utf8::Next(text, at);
            if (code != ' ') {
                const auto& glyph = glyphs_.Find(text.substr(start, at - start), typeface, size, look, edge, frame_);
                const Vector2 middle = ToPixels({x + WidthOf(code, font.size) / 2, topLeft.y - fontSize / 2});
                DrawGlyph(glyph, middle, column, row, ofLetters);
            }
            x += AdvanceOf(code, font.size) + font.spacing;
        }
    };
    if (font.edge > 0) {  // a whole pixel at least, or it shows in some places and is lost in others
        const float edge = std::max(font.edge * scale / zoom, 1.0f);
        drawLetters(static_cast<int>(std::lround(edge * Glyphs::kEdgeSteps)), font.edgeColor);
    }
    drawLetters(font.edge > 0 ? Glyphs::kClear : 0, color);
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
    Vector2 corner = middle - column * glyph.middle -
                     row * (static_cast<float>(glyph.lineHeight) / 2 + static_cast<float>(glyph.above));
    float step = 0;
    if (column.y == 0 && row.x == 0) {  // upright: on whole pixels, or thin lines get lost
        const auto steps = static_cast<float>(glyph.steps);
        const float place = std::round(corner.x * steps) / steps;
        corner = {std::floor(place), std::round(corner.y)};
        step = (place - corner.x) * steps;
        across.x = std::round(across.x);
        down.y = std::round(down.y);
    }
    constexpr float kSheet = Glyphs::kSheetSize;
    const float u = (static_cast<float>(glyph.place.x) + step * width) / kSheet,
                v = static_cast<float>(glyph.place.y) / kSheet;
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
            Canvas::Delete(entry.second.picture);
        return unused;
    });
}
