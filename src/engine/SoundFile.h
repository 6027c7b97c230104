#pragma once
#include <string_view>

#include "Sound.h"

// Sound files of all common kinds, and the sound of films.

struct SoundForm {
    float seconds = 0;
    int frequency = 48'000;
};
SoundForm ReadSoundForm(std::string_view file);        // of no length for what is no sound
SoundSamples ReadSoundSamples(std::string_view file);  // throws std::runtime_error
