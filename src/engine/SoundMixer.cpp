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
        playing.voice.left = playing.voice.right = 0;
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
            const double length = old->voice.samples->Frames();
            double off = std::abs(old->place - wanted);
            if (playing.voice.loop)  // across its end it is near, too
                off = std::min(off, std::abs(length - off));
            if (old->voice.samples == playing.voice.samples) {
                playing.left = old->left;
                playing.right = old->right;
                if (off <= kMostSecondsOff * playing.voice.samples->frequency)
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
    for (Playing& playing : playing_)
        Add(playing, pairs);
    for (float& value : pairs)
        value = std::clamp(value, -1.0f, 1.0f);
}

// The innermost loop of all sound: between two samples of the source lies the straight line.
template <int channels>
static std::int64_t AddSamples(const float* samples, std::int64_t place, std::int64_t step, float* out, int count,
                               float& left, float& right, float leftStep, float rightStep) {
    constexpr float kPart = 1 / 4294967296.0f;
    float l = left, r = right;
    for (int i = 0; i < count; ++i, place += step, l += leftStep, r += rightStep) {
        const float* at = samples + (place >> 32) * channels;
        const float part = static_cast<float>(static_cast<std::uint32_t>(place)) * kPart;
        const float first = at[0] + (at[channels] - at[0]) * part;
        const float second = channels > 1 ? at[1] + (at[channels + 1] - at[1]) * part : first;
        out[2 * i] += first * l;
        out[2 * i + 1] += second * r;
    }
    left = l;
    right = r;
    return place;
}

void SoundMixer::Add(Playing& playing, std::span<float> pairs) {
    const Voice& voice = playing.voice;
    const SoundSamples& samples = *voice.samples;
    const int total = static_cast<int>(pairs.size() / 2), last = samples.Frames() - 1;
    const double step = static_cast<double>(voice.pitch) * samples.frequency / kFrequency;
    if (last < 1 || step <= 0 || (playing.left == 0 && playing.right == 0 && voice.left == 0 && voice.right == 0)) {
        playing.place += step * total;
        return;
    }
    const float leftStep = (voice.left - playing.left) / static_cast<float>(total),
                rightStep = (voice.right - playing.right) / static_cast<float>(total);
    constexpr double kOne = 4294967296.0;
    for (int done = 0; done < total;) {
        if (playing.place >= last) {
            if (!voice.loop)
                break;
            playing.place = std::fmod(playing.place, last);
        }
        const int count = std::min(total - done, static_cast<int>(std::ceil((last - playing.place) / step)));
        const auto add = samples.channels > 1 ? &AddSamples<2> : &AddSamples<1>;
        const auto place = static_cast<std::int64_t>(playing.place * kOne);
        const auto fixedStep = static_cast<std::int64_t>(step * kOne);
        add(samples.values.data(), place, fixedStep, pairs.data() + 2 * done, count, playing.left, playing.right,
            leftStep, rightStep);
        playing.place += step * count;
        done += count;
    }
    playing.left = voice.left;
    playing.right = voice.right;
}
