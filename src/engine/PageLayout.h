#pragma once
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// What the game and the program "pagelayout" tell each other. Both are built together and run on one machine, so
// numbers go over as they lie in memory. Lengths are pixels of the page, from its top left corner; those of the
// interface are kPageZoom times as many, so that a page's usual letters can be read on a phone.
inline constexpr float kPageZoom = 1.625f;
inline constexpr float kBoldSpacing = 0.035f;  // between bold letters, in parts of their size

struct PageBox {
    std::int32_t x = 0, y = 0, width = 0, height = 0;
    int Right() const { return x + width; }
    int Bottom() const { return y + height; }
};

struct PageText {  // a part of the answer's texts
    std::uint32_t start = 0, length = 0;
};

struct PagePart {
    enum class Kind : std::int32_t {
        Plate,    // a rectangle
        Ring,     // a frame with round corners
        Text,     // a line, or what of it looks the same
        Picture,  // its text is the address
        Film,     // likewise
        Anchor,   // the place of this name
        Title,
        Background,    // the colour of the whole page
        MissingStyle,  // what the page wants, too: its text is the address
        MissingPicture,
    };
    enum Look : std::int32_t {
        kBold = 1,
        kItalic = 2,
        kUnderline = 4,
        kStrike = 8,
        kRepeatsAcross = 1,
        kRepeatsDown = 2
    };
    Kind kind = Kind::Plate;
    PageBox place, seen;      // seen: what lies outside is cut off
    std::uint32_t color = 0;  // 0xAARRGGBB
    std::int32_t size = 0;    // of letters, or the radius of corners
    std::int32_t look = 0;    // or how thick a ring is
    PageText text, link;      // link: where a tap leads
};

// A row of texts in one.
class PackedTexts {
public:
    static void Add(std::string& packed, std::string_view text) {
        const std::uint64_t length = text.size();
        packed.append(reinterpret_cast<const char*>(&length), sizeof length);
        packed += text;
    }
    static std::vector<std::string_view> Read(std::string_view packed) {
        std::vector<std::string_view> texts;
        while (!packed.empty()) {
            std::uint64_t length = 0;
            if (packed.size() >= sizeof length)
                std::memcpy(&length, packed.data(), sizeof length);
            if (packed.size() < sizeof length || packed.size() - sizeof length < length)
                throw std::runtime_error("a text breaks off");
            texts.push_back(packed.substr(sizeof length, length));
            packed.remove_prefix(sizeof length + length);
        }
        return texts;
    }
};

// The question: a PageQuestion, the page's address and its text; then the address and the content of each further file,
// which is "WIDTH HEIGHT" for a picture and empty for what can't be had. The answer: all PageParts, and their texts.
struct PageQuestion {
    std::int32_t width = 0, height = 0;  // of the view
};
