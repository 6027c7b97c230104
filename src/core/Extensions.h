#pragma once
#include <string>
#include <string_view>

// The two Japanese syllabaries write the same words.
struct Extensions {
    static std::string ToHiragana(std::string_view s);
    static std::string ToKatakana(std::string_view s);
};
