/*
 * Times the mixing of 64 or 128 voices that all share one buffer of samples.
 */
#include <benchmark/benchmark.h>

#include "art/Sounds.h"
#include "engine/SoundMixer.h"

// A second of what is heard, with so many sources at once.
static void Mixing(benchmark::State& state) {
    const auto samples = std::make_shared<SoundSamples>(SoundSamples{48'000, 1, std::vector<float>(96'000, 0.1f)});
    std::vector<SoundMixer::Voice> voices;
    // The varied factor runs from 0.90 to 1.09 and starts again at i = 20.
    for (int i = 0; i < state.range(0); ++i)
        voices.push_back({static_cast<std::uint64_t>(i + 1), samples, 0, 0.9f + 0.01f * static_cast<float>(i % 20),
                          0.1f, 0.2f, true});
    SoundMixer mixer;
    mixer.SetVoices(voices);
    std::vector<float> pairs(2 * 1024);
    // Whole blocks only: a frequency of 48000, say, would give 46 and drop the rest.
    for (auto _ : state)
        for (int block = 0; block < SoundMixer::kFrequency / 1024; ++block)
            mixer.Mix(pairs);
}
BENCHMARK(Mixing)->Arg(64)->Arg(128)->Unit(benchmark::kMillisecond);
