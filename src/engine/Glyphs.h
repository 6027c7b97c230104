#pragma once
// Only for the screen: the pictures of characters, drawn once for each size and look and kept on a few sheets.
#include <SDL2/SDL.h>
#include <SDL2/SDL_ttf.h>

#include <list>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "Canvas.h"

class Glyphs {
public:
    struct Sheet {
        CanvasPicture* picture = nullptr;
        int x = 0, y = 0, rowHeight = 0;  // where the next one goes
        std::int64_t lastUse = 0;
    };
    struct Glyph {
        Sheet* sheet = nullptr;  // null: nothing to be seen
        SDL_Rect place{};
        int steps = 1;       // such pictures beside each other, in each of which it stands a little further right
        float middle = 0;    // of the room that the font gives it, from the left
        int above = 0;       // pixels of its edge over that room
        int lineHeight = 0;  // of the font; a character may reach below it
    };
    static constexpr int kSheetSize = 1024;
    static constexpr int kLargestFont = 400;
    static constexpr int kEdgeSteps = 4;  // widths of an edge in a pixel
    static constexpr int kClear = -1;

    ~Glyphs();

    // The number of a typeface: "NAME.ttc#1" is the second one in a file. 0 is the usual one, which stands in for those
    // that aren't installed.
    int TypefaceOf(std::string_view file);
    // `character` in UTF-8, `size` in pixels, `look` as SDL's font styles; `edge`: how much wider it is on all sides,
    // in such steps, or kClear for what lies on such an edge.
    const Glyph& Find(std::string_view character, int typeface, int size, int look, int edge, std::int64_t frame);
    void DropUnused(std::int64_t lastFrame);

private:
    using Key = std::tuple<std::string, int, int, int, int>;

    Glyph Draw(const Key& key);
    TTF_Font* FontOf(int typeface, int size);
    Sheet& SheetFor(int width, int height);

    std::vector<std::string> typefaces_;
    std::map<int, TTF_Font*> fonts_;  // by typeface
    std::map<Key, Glyph> glyphs_;
    std::list<Sheet> sheets_;  // the last one is being filled
};
