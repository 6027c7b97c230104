#pragma once
#include "ui/windows/WindowBase.h"

// Plays a story in the field.
class UIDrama : public WindowBase {
public:
    static inline bool IsDramaMode = false;  // a story is being played
    static bool IsDramaModeAndUIActived();
    // The player's character stops for it. `result` comes at its end, and closes the window.
    static void Play(std::int32_t drama_code, std::int32_t drama_index, const Callback<>& result);
};
