#pragma once
#include "engine/Sound.h"

// What is heard wherever no file brings a sound. The same number always sounds the same, and no two alike, so that
// people and tests know what they hear.
namespace MadeSounds {

float TempoOf(int tune);  // beats a minute

Shared<AudioClip> Tune(int number);    // eight bars, to be repeated
Shared<AudioClip> Effect(int number);  // half a second
Shared<AudioClip> Voice(int number);   // some syllables in two seconds

}  // namespace MadeSounds
