#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

struct SoundSamples;

// Adds up what plays. The game says once a frame what that is; the thread of the sound device asks for the sum. Between
// two frames, and while the program is busy, everything goes on by itself.
class SoundMixer {
public:
    static constexpr int kFrequency = 48'000;

    struct Voice {
        std::uint64_t player;  // whoever plays it: the same one goes on where it is
        std::shared_ptr<const SoundSamples> samples;
        double time;  // in seconds; one that is further off than this is moved there
        float pitch, left, right;
        bool loop;
        float echo = 0;  // how much of it the walls give back
    };
    static constexpr double kMostSecondsOff = 0.1;

    void SetVoices(std::vector<Voice> voices);
    void Mix(std::span<float> pairs);  // left and right, one moment after the other

private:
    // What walls give back: the sum of all that reaches them, again and again, duller each time.
    class Echo {
    public:
        void Add(std::span<const float> moments, std::span<float> pairs);
        bool IsHeard() const { return silentMoments_ < kLongest; }

    private:
        struct Way {  // to a wall and back
            std::vector<float> values;
            std::size_t place = 0;
            float dull = 0;
        };
        static constexpr int kLongest = 3 * kFrequency;  // until nothing is left
        std::array<Way, 4> ways_;
        int silentMoments_ = kLongest;
    };
    struct Playing {
        Voice voice;
        double place;                         // in samples of its own
        float left = 0, right = 0, echo = 0;  // now: volumes glide, so that nothing clicks
    };
    void Add(Playing& playing, std::span<float> pairs);

    std::mutex mutex_;
    std::vector<Playing> playing_;
    Echo echo_;
    std::vector<float> toWalls_;
};
