#include "Glyphs.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>
#include <vector>

#include "Utf8.h"

static constexpr const char* kFontFile = "/usr/share/fonts/truetype/vlgothic/VL-PGothic-Regular.ttf";
static constexpr int kFiner = 4;            // columns of a font's picture for each pixel
static constexpr int kLargestStepped = 48;  // larger letters may stand half a pixel off

Glyphs::~Glyphs() {
    for (const Sheet& sheet : sheets_)
        Canvas::Delete(sheet.picture);
    for (const auto& [typeface, font] : fonts_)
        TTF_CloseFont(font);
}

int Glyphs::TypefaceOf(std::string_view file) {
    if (typefaces_.empty())
        typefaces_.emplace_back(kFontFile);
    if (file.empty())
        return 0;
    const auto known = std::find(typefaces_.begin(), typefaces_.end(), file) - typefaces_.begin();
    if (known == std::ssize(typefaces_))
        typefaces_.emplace_back(file);
    return static_cast<int>(known);
}

TTF_Font* Glyphs::FontOf(int typeface, int size) {
    const auto [entry, isNew] = fonts_.try_emplace(typeface);
    TTF_Font*& font = entry->second;
    if (isNew) {
        const std::string& file = typefaces_.at(static_cast<std::size_t>(typeface));
        const auto mark = file.find('#');
        const int place = mark == file.npos ? 0 : std::atoi(file.c_str() + mark + 1);
        font = TTF_OpenFontIndex(file.substr(0, mark).c_str(), size, place);
        if (!font)
            font = TTF_OpenFont(kFontFile, size);
        if (font)
            TTF_SetFontHinting(font, TTF_HINTING_LIGHT);  // only upwards: widths are as the font has them
    }
    constexpr unsigned kDpi = 72;  // where a point is a pixel
    if (font)
        TTF_SetFontSizeDPI(font, size, kDpi * kFiner, kDpi);
    return font;
}

const Glyphs::Glyph& Glyphs::Find(std::string_view character, int typeface, int size, int look, int edge,
                                  std::int64_t frame) {
    const Key key(character, typeface, size, look, edge);
    const auto found = glyphs_.find(key);
    const Glyph& glyph = found != glyphs_.end() ? found->second : glyphs_.emplace(key, Draw(key)).first->second;
    if (glyph.sheet)
        glyph.sheet->lastUse = frame;
    return glyph;
}

// How much of each pixel is covered, from 0 to 255.
struct Cover {
    Cover(int wide, int high)
        : width(wide), height(high), parts(static_cast<std::size_t>(wide) * static_cast<std::size_t>(high)) {}
    std::uint8_t& At(int x, int y) { return parts[static_cast<std::size_t>(y * width + x)]; }
    std::uint8_t At(int x, int y) const { return parts[static_cast<std::size_t>(y * width + x)]; }
    int width, height;
    std::vector<std::uint8_t> parts;
};

// Half covered pixels of small light letters let the dark edge below shine through, and fill the gaps between strokes.
static void MakeClear(Cover& cover) {
    constexpr int kNothing = 50, kAll = 190;
    for (std::uint8_t& part : cover.parts)
        part = static_cast<std::uint8_t>(std::clamp((part - kNothing) * 255 / (kAll - kNothing), 0, 255));
}

// The same, with round edges that stand out by so many pixels. Pictures `each` wide stand beside each other.
static Cover Widened(const Cover& cover, int each, float edge) {
    const int reach = static_cast<int>(std::ceil(edge));
    const auto isInside = [&](int x, int y) {  // what stands around it reaches further
        return x % each && x % each < each - 1 && y && y < cover.height - 1 &&
               std::min({cover.At(x - 1, y), cover.At(x + 1, y), cover.At(x, y - 1), cover.At(x, y + 1)}) == 255;
    };
    Cover wider = cover;
    for (int y = 0; y < cover.height; ++y)
        for (int x = 0; x < cover.width; ++x) {
            const float part = cover.At(x, y);
            if (part == 0 || isInside(x, y))
                continue;
            const int left = x - x % each;
            for (int toY = std::max(0, y - reach); toY <= std::min(cover.height - 1, y + reach); ++toY)
                for (int toX = std::max(left, x - reach); toX <= std::min(left + each - 1, x + reach); ++toX) {
                    const float away = std::hypot(static_cast<float>(toX - x), static_cast<float>(toY - y));
                    const auto reached = static_cast<std::uint8_t>(part * std::clamp(edge + 1 - away, 0.0f, 1.0f));
                    wider.At(toX, toY) = std::max(wider.At(toX, toY), reached);
                }
        }
    return wider;
}

// Whole pixels are too coarse for the gaps between small letters: there is a picture for each part of one.
Glyphs::Glyph Glyphs::Draw(const Key& key) {
    const auto& [character, typeface, size, look, edge] = key;
    auto* font = FontOf(typeface, size);
    SDL_Surface* const drawn = font ? TTF_RenderUTF8_Blended(font, character.c_str(), {255, 255, 255, 255}) : nullptr;
    if (!drawn)
        return {};
    std::size_t at = 0;
    int left = 0, advance = 0;
    TTF_GlyphMetrics32(font, Utf8::Next(character, at), &left, nullptr, nullptr, nullptr, &advance);
    const int start = std::max(0, -left);  // of the character's room, in columns of the font's picture as all of these
    const int bolder = look & TTF_STYLE_BOLD ? 1 + size * kFiner / 20 : 0;
    const int leaning = look & TTF_STYLE_ITALIC ? size * kFiner / 10 : 0;  // to the right at the top, to the left below
    const int around = (std::max(edge, 0) + kEdgeSteps - 1) / kEdgeSteps;  // pixels, as all that follows
    const int before = around + (start + leaning + kFiner - 1) / kFiner;
    const int after = around + (drawn->w - start + bolder + leaning + 2 * kFiner - 2) / kFiner;
    Glyph glyph;
    glyph.steps = size > kLargestStepped ? 1 : kFiner;
    glyph.middle = static_cast<float>(before) + static_cast<float>(advance + bolder) / (2 * kFiner);
    glyph.above = around;
    glyph.lineHeight = TTF_FontHeight(font);
    const int width = std::min(before + after, kSheetSize / glyph.steps);
    const int height = std::min(drawn->h + 2 * around, kSheetSize);

    Cover cover{width * glyph.steps, height};
    for (int y = around; y < std::min(height, drawn->h + around); ++y) {
        const auto* row = static_cast<const std::uint32_t*>(drawn->pixels) + (y - around) * (drawn->pitch / 4);
        const int lean = leaning - 2 * leaning * (y - around) / drawn->h;
        for (int x = 0; x < cover.width; ++x) {
            const int first = (x % width - before) * kFiner - x / width + start - lean;
            std::uint32_t sum = 0;
            for (int i = std::max(0, first - bolder); i < std::min(first + kFiner, drawn->w); ++i)
                sum += row[i] >> 24;
            cover.At(x, y) = static_cast<std::uint8_t>(std::min(sum / kFiner, 255u));
        }
    }
    SDL_FreeSurface(drawn);
    if (edge)
        MakeClear(cover);
    if (edge > 0)
        cover = Widened(cover, width, static_cast<float>(edge) / kEdgeSteps);
    std::vector<std::uint32_t> pixels;
    for (const std::uint8_t part : cover.parts)
        pixels.push_back(static_cast<std::uint32_t>(part) << 24 | 0xFFFFFF);
    SDL_Rect all{0, 0, width * glyph.steps, height};
    glyph.sheet = &SheetFor(all.w, all.h);
    all.x = glyph.sheet->x;
    all.y = glyph.sheet->y;
    glyph.place = {all.x, all.y, width, height};
    Canvas::Update(*glyph.sheet->picture, &all, pixels.data(), all.w * 4);
    glyph.sheet->x += all.w + 1;  // a free column, so that no neighbour shines through
    return glyph;
}

// In rows from the top.
Glyphs::Sheet& Glyphs::SheetFor(int width, int height) {
    if (!sheets_.empty()) {
        Sheet& sheet = sheets_.back();
        if (sheet.x + width > kSheetSize) {
            sheet.x = 0;
            sheet.y += std::exchange(sheet.rowHeight, 0) + 1;
        }
        if (sheet.y + height <= kSheetSize) {
            sheet.rowHeight = std::max(sheet.rowHeight, height);
            return sheet;
        }
    }
    Sheet& sheet = sheets_.emplace_back();
    sheet.picture = Canvas::NewPicture(kSheetSize, kSheetSize, false);
    const std::vector<std::uint32_t> nothing(kSheetSize * kSheetSize);
    Canvas::Update(*sheet.picture, nullptr, nothing.data(), kSheetSize * 4);
    sheet.rowHeight = height;
    return sheet;
}

void Glyphs::DropUnused(std::int64_t lastFrame) {
    std::erase_if(sheets_, [&](const Sheet& sheet) {
        if (sheet.lastUse >= lastFrame)
            return false;
        std::erase_if(glyphs_, [&](const auto& entry) { return entry.second.sheet == &sheet; });
        Canvas::Delete(sheet.picture);
        return true;
    });
}
