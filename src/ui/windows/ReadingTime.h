#pragma once
#include <string_view>

#include "engine/Utf8.h"

// How many seconds somebody needs for a text that he hasn't expected.
inline float SecondsToRead(std::string_view text) {
    constexpr float kToLook = 1, kForLetter = 0.06f;
    return kToLook + kForLetter * static_cast<float>(Utf8::Utf16Length(text));
}
