#include <cstdint>

#include "TextLayout.h"

static bool IsHalfWide(char32_t code) {
    return code < 0x250 || (code >= 0xff61 && code <= 0xff9f);
}

// Letters are as wide as the typeface of the interface has them, a little closer together; f, i, l and t have less room
// than there, and m more. A table serves tests and screens alike, and the fonts of other languages differ little.
static float WidthOf(char32_t character) {
    static constexpr std::uint8_t kLetters[] = {
        // in hundredths, from the space on
        27, 33, 40, 68, 57, 82, 72, 24, 39, 39, 53, 74, 31, 47, 29, 51, 63, 63, 63, 63, 63, 63, 63, 63,
        63, 63, 37, 39, 67, 76, 67, 63, 83, 67, 60, 62, 66, 59, 57, 69, 68, 32, 53, 62, 58, 82, 69, 72,
        60, 75, 62, 56, 64, 66, 67, 88, 65, 65, 62, 47, 51, 47, 64, 57, 28, 54, 58, 50, 58, 53, 48, 57,
        57, 27, 36, 56, 27, 85, 57, 56, 58, 58, 45, 50, 48, 56, 55, 79, 55, 55, 54, 52, 35, 52, 70,
    };
    static constexpr std::uint8_t kMoreLetters[] = {
        // from the hard space on
        39, 33, 55, 65, 68, 66, 35, 52, 45, 83, 65, 72, 66, 47, 83, 47, 40, 76, 39, 39, 27, 57, 63, 29,
        42, 39, 65, 72, 83, 83, 83, 62, 70, 70, 70, 70, 70, 70, 86, 70, 59, 59, 59, 59, 32, 32, 32, 32,
        75, 72, 80, 80, 80, 80, 80, 61, 81, 69, 69, 69, 69, 67, 61, 60, 55, 55, 55, 55, 55, 55, 89, 52,
        56, 56, 56, 56, 32, 32, 31, 31, 56, 57, 57, 57, 57, 57, 57, 74, 58, 56, 56, 56, 56, 56, 58, 56,
    };
    if (constexpr char32_t kDash = 0x2013; character == kDash)
        return WidthOf(char32_t{'-'});
    constexpr float kCloser = 0.04f;
    const auto found = [&](const auto& table, char32_t first) {
        return static_cast<float>(table[character - first]) / 100 - kCloser;
    };
    if (character >= 0x20 && character < 0x7F)
        return found(kLetters, 0x20);
    if (character >= 0xA0 && character < 0x100)
        return found(kMoreLetters, 0xA0);
    if (character >= 0x2018 && character <= 0x201F)  // quotation marks
        return character < 0x201C ? 0.28f : 0.44f;
    if (character >= 0x2160 && character <= 0x2162)  // Roman numbers, which follow words without a space
        return 0.6f + 0.3f * static_cast<float>(character - 0x2160);
    return IsHalfWide(character) ? 0.5f : 1;
}

float WidthOf(char32_t character, int fontSize) {
    return static_cast<float>(fontSize) * WidthOf(character);
}

float AdvanceOf(char32_t character, int fontSize) {
    const bool isOpen = character == 'f' || character == 'r' || character == 't' || character == 'F';  // on their right
    return static_cast<float>(fontSize) * (WidthOf(character) - (isOpen ? 0.05f : 0));
}
