#include "SoundMixer.h"

#include <algorithm>
#include <cmath>

#include "Sound.h"

void SoundMixer::SetVoices(std::vector<Voice> voices) {
    const auto byPlayer = [](const Voice& a, const Voice& b) { return a.player < b.player; };
    std::sort(voices.begin(), voices.end(), byPlayer);
    std::vector<std::shared_ptr<const SoundSamples>> freed;  // by this thread, and after the lock
    const std::lock_guard lock(mutex_);
    std::vector<Playing> next;
    next.reserve(playing_.size() + voices.size());
    auto old = playing_.begin();
    const auto leave = [&](Playing& playing) {  // it is faded out by the next mix
        const bool isSilent = playing.left == 0 && playing.right == 0;
        playing.voice.left = playing.voice.right = playing.voice.echo = 0;
        if (isSilent)
            freed.push_back(std::move(playing.voice.samples));
        else
            next.push_back(std::move(playing));
    };
    for (Voice& voice : voices) {
        while (old != playing_.end() && old->voice.player < voice.player)
            leave(*old++);
        const double wanted = voice.time * voice.samples->frequency;
        Playing playing{std::move(voice), wanted};
        if (old != playing_.end() && old->voice.player == playing.voice.player) {
            double off = old->place - wanted;
            if (playing.voice.loop)  // across its end it is near, too
                off = std::remainder(off, old->voice.samples->Frames());
            if (old->voice.samples == playing.voice.samples) {
                playing.left = old->left;
                playing.right = old->right;
                playing.echo = old->echo;
                if (std::abs(off) <= kMostSecondsOff * playing.voice.samples->frequency)
                    playing.place = old->place;
            }
            freed.push_back(std::move(old->voice.samples));
            ++old;
        }
        next.push_back(std::move(playing));
    }
    while (old != playing_.end())
        leave(*old++);
    playing_.swap(next);
}

void SoundMixer::Mix(std::span<float> pairs) {
    std::fill(pairs.begin(), pairs.end(), 0.0f);
    const std::lock_guard lock(mutex_);
    toWalls_.assign(pairs.size() / 2, 0.0f);
    for (Playing& playing : playing_)
        Add(playing, pairs);
    echo_.Add(toWalls_, pairs);
    for (float& value : pairs)
        value = std::clamp(value, -1.0f, 1.0f);
}

namespace {

struct Volumes {
    float left, right, echo;
};

// The innermost loop of all sound: between two samples of the source lies the straight line.
template <int channels, bool hasEcho>
std::int64_t AddSamples(const float* samples, std::int64_t place, std::int64_t step, float* out, float* toWalls,
                        int count, Volumes& volumes, const Volumes& steps) {
    constexpr float kPart = 1 / 4294967296.0f;
    auto [l, r, e] = volumes;
    for (int i = 0; i < count; ++i, place += step, l += steps.left, r += steps.right) {
        const float* at = samples + (place >> 32) * channels;
        const float part = static_cast<float>(static_cast<std::uint32_t>(place)) * kPart;
        const float first = at[0] + (at[channels] - at[0]) * part;
        const float second = channels > 1 ? at[1] + (at[channels + 1] - at[1]) * part : first;
        out[2 * i] += first * l;
        out[2 * i + 1] += second * r;
        if constexpr (hasEcho) {
            toWalls[i] += (first + second) * e;
            e += steps.echo;
        }
    }
    volumes = {l, r, e};
    return place;
}

}  // namespace

void SoundMixer::Add(Playing& playing, std::span<float> pairs) {
    const Voice& voice = playing.voice;
    const SoundSamples& samples = *voice.samples;
    const int total = static_cast<int>(pairs.size() / 2), last = samples.Frames() - 1;
    const double step = static_cast<double>(voice.pitch) * samples.frequency / kFrequency;
    Volumes now{playing.left, playing.right, playing.echo};
    const Volumes wanted{voice.left, voice.right, voice.echo * (voice.left + voice.right) / 4};
    if (last < 1 || step <= 0 || (now.left == 0 && now.right == 0 && wanted.left == 0 && wanted.right == 0)) {
        playing.place += step * total;
        return;
    }
    const auto glide = [total](float from, float to) { return (to - from) / static_cast<float>(total); };
    const Volumes steps{glide(now.left, wanted.left), glide(now.right, wanted.right), glide(now.echo, wanted.echo)};
    const bool hasEcho = now.echo > 0 || wanted.echo > 0;
    const auto add = samples.channels > 1 ? hasEcho ? &AddSamples<2, true> : &AddSamples<2, false>
                     : hasEcho ? &AddSamples<1, true>
                                          : &AddSamples<1, false>;
    constexpr double kOne = 4294967296.0;
    for (int done = 0; done < total;) {
        if (playing.place >= last) {
            if (!voice.loop)
                break;
            playing.place = std::fmod(playing.place, last);
        }
        const int count = std::min(total - done, static_cast<int>(std::ceil((last - playing.place) / step)));
        const auto place = static_cast<std::int64_t>(playing.place * kOne);
        const auto fixedStep = static_cast<std::int64_t>(step * kOne);
        add(samples.values.data(), place, fixedStep, pairs.data() + 2 * done, toWalls_.data() + done, count, now,
            steps);
        playing.place += step * count;
        done += count;
    }
    playing.left = wanted.left;
    playing.right = wanted.right;
    playing.echo = wanted.echo;
}

// Four ways of lengths that have no common measure, so that no note rings. One ear hears their differences, the other
// their sum: it comes from all around.
void SoundMixer::Echo::Add(std::span<const float> moments, std::span<float> pairs) {
    constexpr std::array<std::size_t, 4> kLengths = {1687, 2053, 2389, 2903};
    constexpr float kKept = 0.8f, kDull = 0.35f, kLoudness = 0.3f;
    if (std::any_of(moments.begin(), moments.end(), [](float value) { return value != 0; }))
        silentMoments_ = 0;
    else if (!IsHeard())
        return;
    else
        silentMoments_ += static_cast<int>(moments.size());
    for (std::size_t w = 0; w < ways_.size(); ++w) {
        Way& way = ways_[w];
        way.values.resize(kLengths[w]);
        const float side = w % 2 ? -1.0f : 1.0f;
        for (std::size_t i = 0; i < moments.size(); ++i) {
            float& value = way.values[way.place];
            const float back = value;
            way.dull += (back - way.dull) * (1 - kDull);
            value = moments[i] * kLoudness + way.dull * kKept;
            way.place = way.place + 1 == kLengths[w] ? 0 : way.place + 1;
            pairs[2 * i] += back;
            pairs[2 * i + 1] += back * side;
        }
    }
}
