/*
 * Each call writes new random tilings and offsets for grain and scratches into the material, so
 * the picture flickers from call to call. Place, drift and vertical tiling of the scratches
 * outlast a call in the fields, until a countdown has run out.
 */
#include "FilmGrain.h"

#include "engine/Random.h"
#include "engine/Rendering.h"
#include "engine/Time.h"

void FilmGrain::Renew(Material& film) {
    constexpr auto chance = &Random::Value;
    constexpr float kAspect = 16.0f / 9, kScratchesASecond = 6, kJitter = 0.01f;
    film.textureScales["_GrainTex"] = {kAspect * Random::Range(12.0f, 16.0f), Random::Range(12.0f, 16.0f)};
    film.textureOffsets["_GrainTex"] = {chance(), chance()};

    if (scratchTimeLeft_ <= 0) {
        // A chance() of 0.5 gives 2 * 0.5 / 6, about 0.17 seconds. The countdown starts at 0, so
        // the first call already draws scratches.
        scratchTimeLeft_ = 2 * chance() / kScratchesASecond;
        scratchOffset_ = {chance(), chance()};
        scratchTilingY_ = Random::Range(0.05f, 0.1f);
        scratchScrollSpeed_ = {Random::Range(-0.02f, 0.02f), Random::Range(-0.1f, 0.1f)};
    }
    const float seconds = Time::Delta();
    scratchTimeLeft_ -= seconds;
    scratchOffset_ += scratchScrollSpeed_ * seconds;
    const Vector2 tiling{Random::Range(10.0f, 30.0f), scratchTilingY_ + chance() * kJitter};
    film.textureScales["_ScratchTex"] = tiling;
    film.textureOffsets["_ScratchTex"] = {0.5f - tiling.x * (scratchOffset_.x + chance() * kJitter),
                                          scratchOffset_.y - tiling.y * chance() * kJitter};
    film.Set("_NoiseIntensity", Vector4{Random::Range(0.2f, 0.3f), Random::Range(0.7f, 1.0f), 0, 0});
}
