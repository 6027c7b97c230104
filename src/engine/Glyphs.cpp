#include "Glyphs.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

static constexpr const char* kFontFile = "/usr/share/fonts/truetype/vlgothic/VL-PGothic-Regular.ttf";

Glyphs::~Glyphs() {
    for (const Sheet& sheet : sheets_)
        Canvas::Delete(sheet.picture);
    for (const auto& [size, font] : fonts_)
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
    const auto [entry, isNew] = fonts_.try_emplace({typeface, size});
    if (isNew) {
        const std::string& file = typefaces_.at(static_cast<std::size_t>(typeface));
        const auto mark = file.find('#');
        const int place = mark == file.npos ? 0 : std::atoi(file.c_str() + mark + 1);
        entry->second = TTF_OpenFontIndex(file.substr(0, mark).c_str(), size, place);
        if (!entry->second)
            entry->second = TTF_OpenFont(kFontFile, size);
    }
    return entry->second;
}

const Glyphs::Glyph& Glyphs::Find(std::string_view character, int typeface, int size, int look, std::int64_t frame) {
    const auto found = glyphs_.find(Key(character, typeface, size, look));
    const Glyph& glyph = found != glyphs_.end() ? found->second : [&]() -> const Glyph& {
        const Key key(character, typeface, size, look);
        return glyphs_.emplace(key, Draw(key)).first->second;
    }();
    if (glyph.sheet)
        glyph.sheet->lastUse = frame;
    return glyph;
}

Glyphs::Glyph Glyphs::Draw(const Key& key) {
    const auto& [character, typeface, size, look] = key;
    auto* font = FontOf(typeface, size);
    if (!font)
        return {};
    TTF_SetFontStyle(font, look);
    SDL_Surface* const drawn = TTF_RenderUTF8_Blended(font, character.c_str(), {255, 255, 255, 255});
    if (!drawn)
        return {};
    Glyph glyph;
    glyph.lineHeight = TTF_FontHeight(font);
    glyph.place = {0, 0, std::min(drawn->w, kSheetSize), std::min(drawn->h, kSheetSize)};
    glyph.sheet = &SheetFor(glyph.place.w, glyph.place.h);
    glyph.place.x = glyph.sheet->x;
    glyph.place.y = glyph.sheet->y;
    Canvas::Update(*glyph.sheet->picture, &glyph.place, drawn->pixels, drawn->pitch);
    SDL_FreeSurface(drawn);
    glyph.sheet->x += glyph.place.w + 1;  // a free column, so that no neighbour shines through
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
