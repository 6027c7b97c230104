#include "Sprite.h"

#include "ComponentType.h"
#include "Painter.h"
#include "Texture.h"

// ---- Sprite

void Sprite::MakeNativeSize() {
    if (const auto picture = FindSprite(atlas, spriteName); picture && picture->Width() > 0)
        SetSize(picture->Width(), picture->Height());
}

void Sprite::OnShown() {
    FindSprite(atlas, spriteName);
}

// Where a ray from a point of the unit square leaves it; the angle goes clockwise from the top.
static Vector2 EdgeAt(Vector2 from, float angle) {
    const float radians = angle * Maths::kDegreesToRadians;
    const Vector2 way{std::sin(radians), std::cos(radians)};
    const auto reach = [](float start, float step) {
        return std::abs(step) < 1e-5f ? 2.0f : ((step > 0 ? 1 : 0) - start) / step;
    };
    return from + way * std::min(reach(from.x, way.x), reach(from.y, way.y));
}

// A slice of the unit square around a point.
static std::vector<Vector2> Slice(Vector2 center, float from, float to) {
    std::vector<Vector2> outline{center, EdgeAt(center, from)};
    for (float angle = from + 1; angle < to; ++angle)  // fine enough to meet the corners
        outline.push_back(EdgeAt(center, angle));
    outline.push_back(EdgeAt(center, to));
    return outline;
}

static std::vector<Vector2> FilledOutline(const Sprite& sprite) {
    const float amount = sprite.type == Sprite::Type::Filled ? Maths::Clamp01(sprite.fillAmount) : 1;
    const float start = sprite.invertFill ? 1 - amount : 0, end = start + amount;
    if (amount == 1)
        return {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    switch (sprite.fillDirection) {
        case Sprite::Fill::Horizontal:
            return {{start, 0}, {start, 1}, {end, 1}, {end, 0}};
        case Sprite::Fill::Vertical:
            return {{0, start}, {0, end}, {1, end}, {1, start}};
        case Sprite::Fill::Radial90:
            return Slice({0, 0}, 90 * start, 90 * end);
        case Sprite::Fill::Radial180:
            return Slice({0.5f, 0}, 180 * start - 90, 180 * end - 90);
        case Sprite::Fill::Radial360:
            return Slice({0.5f, 0.5f}, 360 * start, 360 * end);
    }
    return {};
}

// The outer thirds of the picture keep their size, the middle ones are stretched.
static void PaintSliced(Painter& painter, const Texture& picture, const Rect& place, const Color& color) {
    const float width = std::min(static_cast<float>(picture.Width()) / 3, place.width / 2);
    const float height = std::min(static_cast<float>(picture.Height()) / 3, place.height / 2);
    const float columns[] = {0, width, place.width - width, place.width};
    const float rows[] = {0, height, place.height - height, place.height};
    for (int x = 0; x < 3; ++x)
        for (int y = 0; y < 3; ++y) {
            const Rect part{static_cast<float>(x) / 3, static_cast<float>(y) / 3, 1 / 3.0f, 1 / 3.0f};
            painter.DrawTexture(
                picture, {place.x + columns[x], place.y + rows[y], columns[x + 1] - columns[x], rows[y + 1] - rows[y]},
                part, color);
        }
}

void Sprite::Paint(Painter& painter) const {
    if (texture)
        return painter.DrawTexture(*texture, LocalRect(), textureRect, color);
    Rect place = LocalRect();
    if (type == Type::Sliced)
        if (const auto picture = FindSprite(atlas, spriteName); picture && picture->Width() > 0) {
            PaintSliced(painter, *picture, place, color);
            return;
        }
    if (flip->x < 0)
        place = {place.x + place.width, place.y, -place.width, place.height};
    if (flip->y < 0)
        place = {place.x, place.y + place.height, place.width, -place.height};
    painter.DrawSprite(atlas.Get(), spriteName.Get(), place, FilledOutline(*this), color);
}

// ---- TextureWidget

void TextureWidget::MakeNativeSize() {
    if (texture)
        SetSize(texture->Width(), texture->Height());
}

void TextureWidget::Paint(Painter& painter) const {
    if (texture)
        painter.DrawTexture(*texture, LocalRect(), textureRect, color);
}

COMPONENT(Sprite);
COMPONENT(TextureWidget);
