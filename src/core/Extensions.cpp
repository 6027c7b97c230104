/*
 * Turns the kana of one Japanese syllabary into the other, one code point at a time, and copies
 * every other character as it is.
 */
#include "Extensions.h"

#include "engine/Utf8.h"

static constexpr char32_t kDistance = 0x60;  // from a hiragana to its katakana

template <class Convert>
static std::string Converted(std::string_view text, Convert convert) {
    std::string result;
    // Utf8::Next moves `at` on, so the loop has no step of its own.
    for (std::size_t at = 0; at < text.size();)
        Utf8::Append(result, convert(Utf8::Next(text, at)));
    return result;
}

std::string Extensions::ToHiragana(std::string_view s) {
    // U+30A1 becomes U+3041, for example; the long vowel mark U+30FC lies outside the range and
    // stays.
    return Converted(s, [](char32_t c) { return c >= U'ァ' && c <= U'ヶ' ? c - kDistance : c; });
}
std::string Extensions::ToKatakana(std::string_view s) {
    return Converted(s, [](char32_t c) { return c >= U'ぁ' && c <= U'ゖ' ? c + kDistance : c; });
}
