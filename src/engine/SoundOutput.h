#pragma once
#include <cstdint>

#include "Ref.h"
#include "SoundMixer.h"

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
    void Open();
    void Update();

    Scene& scene_;
    SoundMixer mixer_;
    std::uint32_t device_ = 0;  // of SDL; 0: none
};
