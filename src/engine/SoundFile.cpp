#include "SoundFile.h"

#include "MediaFile.h"

SoundForm ReadSoundForm(std::string_view file) {
    try {
        const MediaFile media(file, AVMEDIA_TYPE_AUDIO);
        return {static_cast<float>(media.Seconds()), media.Form().sample_rate};
    } catch (const std::runtime_error&) {
        return {};
    }
}

template <class T>
static void Append(const AVFrame& frame, float scale, float zero, SoundSamples& samples) {
    const int channels = frame.ch_layout.nb_channels;
    const bool isPlanar = av_sample_fmt_is_planar(static_cast<AVSampleFormat>(frame.format));
    const auto* first = reinterpret_cast<const T*>(frame.extended_data[0]);
    for (int i = 0; i < frame.nb_samples; ++i)
        for (int channel = 0; channel < samples.channels; ++channel) {
            const T value =
                isPlanar ? reinterpret_cast<const T*>(frame.extended_data[channel])[i] : first[i * channels + channel];
            samples.values.push_back((static_cast<float>(value) - zero) * scale);
        }
}

SoundSamples ReadSoundSamples(std::string_view file) {
    MediaFile media(file, AVMEDIA_TYPE_AUDIO);
    SoundSamples samples;
    samples.frequency = media.Form().sample_rate;
    const int channels = media.Form().ch_layout.nb_channels;
    samples.channels = std::min(channels, 2);  // the front ones
    while (media.Next()) {
        const AVFrame& frame = media.Frame();
        if (frame.ch_layout.nb_channels != channels)
            continue;  // damaged
        switch (av_get_packed_sample_fmt(static_cast<AVSampleFormat>(frame.format))) {
            case AV_SAMPLE_FMT_U8:
                Append<std::uint8_t>(frame, 1 / 128.0f, 128, samples);
                break;
            case AV_SAMPLE_FMT_S16:
                Append<std::int16_t>(frame, 1 / 32768.0f, 0, samples);
                break;
            case AV_SAMPLE_FMT_S32:
                Append<std::int32_t>(frame, 1 / 2147483648.0f, 0, samples);
                break;
            case AV_SAMPLE_FMT_FLT:
                Append<float>(frame, 1, 0, samples);
                break;
            case AV_SAMPLE_FMT_DBL:
                Append<double>(frame, 1, 0, samples);
                break;
            default:
                throw std::runtime_error("a sound of an unknown form");
        }
    }
    return samples;
}
