#include "Sounds.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr int kFrequency = 24'000;
constexpr int kBars = 8, kBeats = 4;

// Small numbers that look like chance, and are the same for ever.
unsigned Mix(unsigned number, unsigned what) {
    number = (number + 0x9E3779B9u * (what + 1)) * 0x85EBCA6Bu;
    return (number ^ number >> 15) * 0xC2B2AE35u >> 8;
}

float Pitch(int halfTones) {  // above the A below the middle C
    return 220 * std::exp2(static_cast<float>(halfTones) / 12);
}

struct Note {
    float start, seconds, pitch, volume;
    std::array<float, 3> overtones;
};

// What rings on beyond the end is heard at the beginning of the next round.
void Add(const Note& note, std::vector<float>& samples) {
    const auto count = static_cast<std::size_t>(note.seconds * kFrequency);
    const float step = 2 * std::numbers::pi_v<float> * note.pitch / kFrequency;
    std::size_t at = static_cast<std::size_t>(note.start * kFrequency) % samples.size();
    for (std::size_t i = 0; i < count; ++i) {
        const float phase = std::fmod(step * static_cast<float>(i), 2 * std::numbers::pi_v<float>);
        const float age = static_cast<float>(i) / static_cast<float>(count);
        const float rise = std::min(1.0f, static_cast<float>(i) / 200);
        float value = std::sin(phase);
        for (int k = 0; k < 3; ++k)
            value += note.overtones[static_cast<std::size_t>(k)] * std::sin(phase * static_cast<float>(k + 2));
        samples[at] += value * note.volume * rise * (1 - age) * (1 - age);
        at = at + 1 < samples.size() ? at + 1 : 0;
    }
}

constexpr int kMajor[] = {0, 2, 4, 5, 7, 9, 11}, kMinor[] = {0, 2, 3, 5, 7, 8, 10};
constexpr int kChords[][4] = {{0, 5, 3, 4}, {0, 3, 4, 0}, {0, 4, 5, 3}, {5, 3, 0, 4}};  // roots, two bars each

SoundSamples PlayTune(int number) {
    const auto seed = static_cast<unsigned>(number);
    const float beat = 60 / MadeSounds::TempoOf(number);
    const int key = number * 5 % 12;
    const auto& scale = Mix(seed, 0) % 2 ? kMinor : kMajor;
    const auto& chords = kChords[Mix(seed, 1) % std::size(kChords)];
    const auto tone = [&](int step) { return Pitch(key - 12 + scale[step % 7] + step / 7 * 12); };

    SoundSamples samples{kFrequency, 1,
                         std::vector<float>(static_cast<std::size_t>(kBars * kBeats * beat * kFrequency))};
    int melody = 14;
    for (int bar = 0; bar < kBars; ++bar) {
        const int root = chords[bar / 2];
        const float start = static_cast<float>(bar * kBeats) * beat;
        for (const int third : {0, 2, 4})
            Add({start, kBeats * beat * 1.2f, tone(root + third + 7), 0.05f, {0.3f, 0.1f, 0}}, samples.values);
        for (int half = 0; half < 2 * kBeats; ++half) {
            const float time = start + static_cast<float>(half) * beat / 2;
            const unsigned chance = Mix(seed, static_cast<unsigned>(100 + bar % 4 * 8 + half));
            if (half % 2 == 0)  // the beat is what tracks change over by
                Add({time, beat * 0.9f, tone(half % 4 ? root + 4 : root) / 2, half ? 0.14f : 0.2f, {0.5f, 0.2f, 0.1f}},
                    samples.values);
            if (chance % 3 == 0)
                continue;
            melody = std::clamp(melody + static_cast<int>(chance / 3 % 5) - 2, 12, 20);
            const int heard = half % 4 ? melody : root + 14;  // with the chord where it counts
            Add({time, beat * 0.8f, tone(heard), 0.1f, {0.4f, 0.2f, 0.1f}}, samples.values);
        }
    }
    return samples;
}

SoundSamples PlayEffect(int number) {
    constexpr int kTones[] = {0, 2, 4, 7, 9};
    const auto seed = static_cast<unsigned>(number);
    SoundSamples samples{kFrequency, 1, std::vector<float>(kFrequency / 2)};
    const int first = number % 15, second = first + 1 + static_cast<int>(Mix(seed, 0) % 4);
    const auto tone = [&](int step) { return Pitch(12 + kTones[step % 5] + step / 5 * 12); };
    const float bell = static_cast<float>(Mix(seed, 1) % 8) / 10;
    Add({0, 0.2f, tone(first), 0.3f, {bell, 0.2f, bell / 2}}, samples.values);
    Add({0.09f, 0.4f, tone(second), 0.3f, {bell, 0.2f, bell / 2}}, samples.values);
    return samples;
}

// Feet: a dull blow and what it stirs up. Each ground has its own.
constexpr bool IsStep(int number) {
    return (number > 28000 && number < 28100) || (number > 13000 && number < 13010);
}
SoundSamples PlayStep(int number) {
    const auto seed = static_cast<unsigned>(number);
    SoundSamples samples{kFrequency, 1, std::vector<float>(kFrequency / 5)};
    const float dullness = 0.75f + static_cast<float>(Mix(seed / 2, 0) % 20) / 100;  // both feet sound alike
    const float weight = number < 28000 ? 0.7f : 0.25f;
    float noise = 0;
    for (std::size_t i = 0; i < samples.values.size(); ++i) {
        const float seconds = static_cast<float>(i) / kFrequency;
        const float chance = static_cast<float>(Mix(seed, static_cast<unsigned>(i)) % 2000) / 1000 - 1;
        noise = noise * dullness + chance * (1 - dullness);
        samples.values[i] = noise * std::exp(-seconds * 30) * 0.8f +
                            std::sin(seconds * 2 * std::numbers::pi_v<float> * 70) * std::exp(-seconds * 45) * weight;
    }
    return samples;
}

SoundSamples PlayVoice(int number) {
    const auto seed = static_cast<unsigned>(number);
    SoundSamples samples{kFrequency, 1, std::vector<float>(2 * kFrequency)};
    const float own = Pitch(static_cast<int>(Mix(seed, 0) % 18) - 8);
    float time = 0;
    for (unsigned syllable = 1; time < 1.5f; ++syllable) {
        const unsigned chance = Mix(seed, syllable);
        const float seconds = 0.14f + static_cast<float>(chance % 10) * 0.012f;
        const float pitch = own * (0.92f + static_cast<float>(chance / 10 % 8) * 0.025f);
        const float open = static_cast<float>(chance / 80 % 5) / 4;  // from "oo" to "ah"
        Add({time, seconds * 1.6f, pitch, 0.28f, {0.4f + open * 0.6f, open * 0.8f, 0.1f + open * 0.4f}},
            samples.values);
        time += seconds + (chance % 7 == 0 ? 0.15f : 0.02f);
    }
    return samples;
}

}  // namespace

namespace MadeSounds {

float TempoOf(int tune) {
    return static_cast<float>(84 + std::abs(tune) % 12 * 6);
}

Shared<AudioClip> Tune(int number) {
    return Shared<AudioClip>::Make(kBars * kBeats * 60 / TempoOf(number), kFrequency,
                                   [number] { return PlayTune(std::abs(number)); });
}
Shared<AudioClip> Effect(int number) {
    if (IsStep(number))
        return Shared<AudioClip>::Make(0.2f, kFrequency, [number] { return PlayStep(number); });
    return Shared<AudioClip>::Make(0.5f, kFrequency, [number] { return PlayEffect(std::abs(number)); });
}
Shared<AudioClip> Voice(int number) {
    return Shared<AudioClip>::Make(2.0f, kFrequency, [number] { return PlayVoice(std::abs(number)); });
}

}  // namespace MadeSounds
