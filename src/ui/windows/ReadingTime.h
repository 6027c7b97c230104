#pragma once
#include <algorithm>
#include <string_view>

#include "engine/Animation.h"
#include "engine/Utf8.h"

// How many seconds somebody needs for a text that he hasn't expected.
inline float SecondsToRead(std::string_view text) {
    constexpr float kToLook = 1, kForLetter = 0.06f;
    return kToLook + kForLetter * static_cast<float>(Utf8::Utf16Length(text));
}
// Clips that show it last as long, however fast they would like to be.
inline void SetReadingSpeed(Animation& animation, std::string_view text, float fastest = 1) {
    for (const auto& name : animation.ClipNames()) {
        auto& state = *animation.GetState(name);
        state.speed = std::min(fastest, state.Length() / SecondsToRead(text));
    }
}
