#pragma once
#include <cstdint>
#include <map>

#include "Ref.h"
#include "SoundMixer.h"

class AudioSource;
class Scene;

// Lets the player hear what the sources of a scene play, from where the main camera is. SDL_AUDIODRIVER=disk
// SDL_DISKAUDIOFILE=heard.raw writes it down: 48,000 pairs of floats a second.
class SoundOutput : public Tracked {
public:
    explicit SoundOutput(Scene& scene, bool opensDevice = true);  // else whoever has it asks for the mix
    ~SoundOutput();
    SoundOutput(const SoundOutput&) = delete;
    void Mix(std::span<float> pairs) { mixer_.Mix(pairs); }

private:
    // What comes nearer sounds higher, and gets ahead of the time that its source tells.
    struct Way {
        float distance, time;
        float pitch = 1;
        double ahead = 0;  // seconds
    };
    void Open();
    void Update();
    Way Follow(const AudioSource& source, float distance) const;

    Scene& scene_;
    SoundMixer mixer_;
    std::map<std::uint64_t, Way> ways_;  // of what sounds from its place
    std::uint32_t device_ = 0;           // of SDL; 0: none
};
