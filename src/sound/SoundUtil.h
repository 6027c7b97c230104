#pragma once
#include <optional>

namespace Norwend::Zoz {

// Times of music in bars of four beats.
struct SoundUtil {
    static constexpr float TimeToMeasure(float time, float bpm) { return time / (240 / bpm); }
    static constexpr float MeasureToTime(float measure, float bpm) { return 240 / bpm * measure; }
    // Where a track begins that goes on in time with another one.
    static constexpr std::optional<float> CrossFadeSeekTime(float fromBpm, float toBpm, float syncAdjustMeasure,
                                                            float playedTime) {
        if (fromBpm == 0 || toBpm == 0)
            return {};
        return MeasureToTime(TimeToMeasure(playedTime, fromBpm) + syncAdjustMeasure, toBpm);
    }
};

}  // namespace Norwend::Zoz
