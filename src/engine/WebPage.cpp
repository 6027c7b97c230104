#include "WebPage.h"

#include <algorithm>
#include <cmath>

#include "ComponentType.h"
#include "Interface.h"
#include "Painter.h"
#include "Panel.h"
#include "TextLayout.h"
#include "Texture.h"

COMPONENT(WebPage);

using Kind = PagePart::Kind;

// ---- What has been laid out

std::shared_ptr<const WebPage::Content> WebPage::Content::Read(std::string_view answer) {
    const auto texts = PackedTexts::Read(answer);
    if (texts.size() != 2 || texts[0].size() % sizeof(PagePart) != 0)
        throw std::runtime_error("this is no page");
    auto content = std::make_shared<Content>();
    content->parts.resize(texts[0].size() / sizeof(PagePart));
    if (!texts[0].empty())
        std::memcpy(content->parts.data(), texts[0].data(), texts[0].size());
    content->texts = texts[1];
    return content;
}

std::string_view WebPage::Content::TextOf(PageText part) const {
    return part.start <= texts.size() ? std::string_view(texts).substr(part.start, part.length) : std::string_view();
}

const PagePart* WebPage::Content::Find(Kind kind, std::string_view text) const {
    const auto found = std::find_if(parts.begin(), parts.end(), [&](const PagePart& part) {
        return part.kind == kind && (text.empty() || TextOf(part.text) == text);
    });
    return found == parts.end() ? nullptr : &*found;
}

Vector2 WebPage::Content::Size() const {
    constexpr int kFarthest = 1'000'000;
    int width = 0, height = 0;
    for (const PagePart& part : parts)
        if (part.kind != Kind::Background) {
            width = std::max(width, part.seen.Right());
            height = std::max(height, part.seen.Bottom());
        }
    return {static_cast<float>(std::min(width, kFarthest)), static_cast<float>(std::min(height, kFarthest))};
}

static Color ToColor(std::uint32_t color) {
    const auto part = [&](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), part(24)};
}

// What is wider than the screen gets smaller, as far as one can still read it.
void WebPage::Show(std::shared_ptr<const Content> content, float width) {
    constexpr float kSmallest = 0.6f, kMargin = 8;
    content_ = std::move(content);
    near_.clear();
    nearTop_ = nearBottom_ = 0;
    corners_.clear();
    const Vector2 size = content_ ? content_->Size() : Vector2();
    const PagePart* ground = content_ ? content_->Find(Kind::Background) : nullptr;
    ground_ = ground ? ToColor(ground->color) : Color::Clear();
    zoom_ = kPageZoom * Maths::Clamp(width / kPageZoom / std::max(size.x, 1.0f), kSmallest, 1);
    SetSize(static_cast<int>(width), static_cast<int>((size.y + kMargin) * zoom_));
}

Rect WebPage::PlaceOf(const PageBox& box) const {
    const Rect page = LocalRect();
    const auto scaled = [&](int length) { return static_cast<float>(length) * zoom_; };
    return {page.x + scaled(box.x), page.y + page.height - scaled(box.Bottom()), scaled(box.width), scaled(box.height)};
}

const PagePart* WebPage::TappedAt(Vector2 worldPosition) const {
    if (!content_)
        return nullptr;
    const Vector2 point(GetObject().ToLocal(worldPosition));
    constexpr float kFinger = 14;  // beside a line is near enough
    const PagePart* nearest = nullptr;
    float nearestDistance = kFinger;
    for (const PagePart& part : content_->parts) {
        if (!part.link.length && part.kind != Kind::Film)
            continue;
        const Rect place = PlaceOf(part.seen);
        const float x = std::max({place.x - point.x, point.x - place.x - place.width, 0.0f});
        const float y = std::max({place.y - point.y, point.y - place.y - place.height, 0.0f});
        if (place.width > 0 && std::max(x, y) <= nearestDistance) {
            nearest = &part;
            nearestDistance = std::max(x, y);
        }
    }
    return nearest;
}

// ---- Drawing

// They are looked for again once the page has been scrolled by a few screens.
const std::vector<const PagePart*>& WebPage::PartsNear(int top, int bottom) const {
    if (top < nearTop_ || bottom > nearBottom_) {
        const int height = bottom - top;
        nearTop_ = top - 2 * height;
        nearBottom_ = bottom + 2 * height;
        near_.clear();
        for (const PagePart& part : content_->parts)
            if (part.kind <= Kind::Film && part.seen.width > 0 && part.seen.Bottom() > nearTop_ &&
                part.seen.y < nearBottom_)
                near_.push_back(&part);
    }
    return near_;
}

static Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

void WebPage::Paint(Painter& painter) const {
    const Panel* panel = GetPanel();
    if (!content_ || !panel)
        return;
    const auto corners = panel->WorldCorners();
    const Vector2 from(GetObject().ToLocal(corners[0])), to(GetObject().ToLocal(corners[2]));
    const Rect view{from.x, from.y, to.x - from.x, to.y - from.y}, page = LocalRect();
    const auto row = [&](float y) { return static_cast<int>((page.y + page.height - y) / zoom_); };
    if (ground_.a > 0)
        painter.FillRect(view, ground_);

    int left = 20'000;  // letters, plates and tiles: a page may heap any number of them onto one place
    const float pixel = InterfaceRoot::Above(GetObject()) ? InterfaceRoot::Above(GetObject())->PixelSize() : 1;
    const auto toLine = [&](float length) {  // thin ones are whole pixels, so that all look the same
        constexpr float kThin = 4;
        const float pixels = length / pixel;
        return pixels > kThin ? length : std::max(1.0f, std::round(pixels)) * pixel;
    };
    for (const PagePart* part : PartsNear(row(to.y), row(from.y))) {
        const Rect place = PlaceOf(part->place);
        const Rect seen = Common(PlaceOf(part->seen), view);
        if (seen.width <= 0 || seen.height <= 0 || (left -= 1 + static_cast<int>(part->text.length)) < 0)
            continue;
        const Color tint = ToColor(part->color);
        const auto radius = static_cast<float>(part->size) * zoom_, thickness = static_cast<float>(part->look) * zoom_;
        switch (part->kind) {
            case Kind::Plate:
                if (part->size > 0)
                    PaintRounded(painter, place, radius, 0, tint);
                else
                    painter.FillRect({seen.x, seen.y, toLine(seen.width), toLine(seen.height)}, tint);
                break;
            case Kind::Ring:
                PaintRounded(painter, place, radius, toLine(thickness), tint);
                break;
            case Kind::Text:
                PaintText(painter, *part, place);
                break;
            case Kind::Picture:
                PaintPicture(painter, *part, seen, left);
                break;
            case Kind::Film:
                PaintFilm(painter, place);
                break;
            default:
                break;
        }
    }
}

void WebPage::PaintText(Painter& painter, const PagePart& part, const Rect& place) const {
    TextStyle style;
    style.bold = part.look & PagePart::kBold;
    style.italic = part.look & PagePart::kItalic;
    style.underline = part.look & PagePart::kUnderline;
    style.strike = part.look & PagePart::kStrike;
    const float size = static_cast<float>(part.size) * zoom_;
    painter.DrawText({place.x, place.y + place.height}, content_->TextOf(part.text),
                     {static_cast<int>(std::lround(size)), style.bold ? size * kBoldSpacing : 0}, style,
                     ToColor(part.color));
}

// A plate with round corners; with a thickness only its edge.
void WebPage::PaintRounded(Painter& painter, const Rect& place, float radius, float thickness,
                           const Color& color) const {
    radius = std::min({radius, place.width / 2, place.height / 2});
    const int size = std::clamp(static_cast<int>(std::ceil(radius)), 1, 128);
    const std::pair key{size, static_cast<int>(std::ceil(std::min(thickness, radius) * 4))};
    constexpr std::size_t kMostCorners = 100;  // no honest page has as many
    if (corners_.size() >= kMostCorners && !corners_.contains(key))
        return;
    auto& circle = corners_[key];
    if (!circle) {
        std::vector<std::uint32_t> pixels;
        const auto outer = static_cast<float>(size), inner = thickness > 0 ? outer - thickness : -1;
        for (int y = 0; y < 2 * size; ++y)
            for (int x = 0; x < 2 * size; ++x) {
                const Vector2 point{static_cast<float>(x) + 0.5f - outer, static_cast<float>(y) + 0.5f - outer};
                const float distance = point.Length();
                const float full =
                    Maths::Clamp01(outer - distance + 0.5f) * (inner < 0 ? 1 : Maths::Clamp01(distance - inner + 0.5f));
                pixels.push_back(static_cast<std::uint32_t>(std::lround(full * 255)) << 24 | 0xFFFFFF);
            }
        circle = Shared<Texture>::Make(2 * size, 2 * size, std::move(pixels));
    }
    const float right = place.x + place.width - radius, top = place.y + place.height - radius;
    for (const auto& [x, y, part] : {std::tuple{place.x, place.y, Vector2{0, 0}},
                                     {right, place.y, {0.5f, 0}},
                                     {place.x, top, {0, 0.5f}},
                                     {right, top, {0.5f, 0.5f}}})
        painter.DrawTexture(*circle, {x, y, radius, radius}, {part.x, part.y, 0.5f, 0.5f}, color);
    const float width = place.width - 2 * radius, height = place.height - 2 * radius;
    const float edge = thickness > 0 ? thickness : radius;
    painter.FillRect({place.x + radius, place.y, width, edge}, color);
    painter.FillRect({place.x + radius, place.y + place.height - edge, width, edge}, color);
    painter.FillRect({place.x, place.y + radius, edge, height}, color);
    painter.FillRect({place.x + place.width - edge, place.y + radius, edge, height}, color);
    if (thickness <= 0)
        painter.FillRect({place.x + radius, place.y + radius, width, height}, color);
}

void WebPage::PaintPicture(Painter& painter, const PagePart& part, const Rect& view, int& left) const {
    const auto found = pictures.find(content_->TextOf(part.text));
    const Rect place = PlaceOf(part.place);
    if (found == pictures.end() || !found->second || place.width <= 0 || place.height <= 0)
        return;
    constexpr int kMost = 60;  // in a row; smaller ones are stretched
    const bool across = part.look & PagePart::kRepeatsAcross, down = part.look & PagePart::kRepeatsDown;
    const float width = across ? std::max(place.width, view.width / kMost) : place.width;
    const float height = down ? std::max(place.height, view.height / kMost) : place.height;
    const float first = across ? place.x + std::floor((view.x - place.x) / width) * width : place.x;
    const float low = down ? place.y + std::floor((view.y - place.y) / height) * height : place.y;
    for (float x = first; x < view.x + view.width; x += width) {
        for (float y = low; y < view.y + view.height && --left >= 0; y += height) {
            const Rect seen = Common({x, y, width, height}, view);
            if (seen.width > 0 && seen.height > 0)
                painter.DrawTexture(
                    *found->second, seen,
                    {(seen.x - x) / width, (seen.y - y) / height, seen.width / width, seen.height / height}, {});
            if (!down)
                break;
        }
        if (!across)
            break;
    }
}

// A dark screen that asks to be tapped.
void WebPage::PaintFilm(Painter& painter, const Rect& place) const {
    PaintRounded(painter, place, 12, 0, {0.08f, 0.1f, 0.18f, 1});
    const float size = std::min(place.width, place.height) / 4;
    const Vector2 middle{place.x + place.width / 2, place.y + place.height / 2};
    PaintRounded(painter, {middle.x - size, middle.y - size, 2 * size, 2 * size}, size, 0, {1, 1, 1, 0.2f});
    painter.DrawSprite("", "", {middle.x - size * 0.4f, middle.y - size / 2, size, size}, {{0, 0}, {0, 1}, {1, 0.5f}},
                       {1, 1, 1, 0.95f});
}
