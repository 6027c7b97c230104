/*
 * Covers part of the view with a square picture. Setup picks its size, place and angle once; after
 * that remainingDuration_ drives OnFrame, first through the change of tint and then, below zero,
 * through the fade. FadeOut starts that fade early by lowering it to zero.
 */
#include "UINorwendBattleConditionTextureEffect.h"

#include <cmath>
#include <limits>

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleConditionData.h"

COMPONENT(UINorwendBattleConditionTextureEffect);

void UINorwendBattleConditionTextureEffect::Setup(const NorwendData::NorwendBattleConditionData& data) {
    Data = &data;
    // Milliseconds become seconds, and 0 means endless: the start tint then stays until FadeOut is
    // called.
    totalDuration_ = remainingDuration_ =
        data.duration ? static_cast<float>(data.duration / 1000) : std::numeric_limits<float>::infinity();
    uITexture->color = startColorTint.Get();
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 screen = root ? root->Size() : Vector2();
    // The side of a square with the chosen share of the area: half of a 1280 by 720 screen gives
    // 678.
    const float side = std::floor(std::sqrt(Random::Range(coverAreaMin, coverAreaMax) * screen.x * screen.y));
    uITexture->SetSize(static_cast<int>(side), static_cast<int>(side));
    const auto anywhere = [&](float length) {
        const float room = std::max(length - side * (0.5f - maxEdgeOverlap), 0.0f) / 2;
        return Random::Range(-room, room);
    };
    const float x = anywhere(screen.x), y = anywhere(screen.y);
    GetObject().SetLocalPosition({x, y});
    GetObject().SetLocalAngles({0, 0, Random::Range(0.0f, 360.0f)});
}

void UINorwendBattleConditionTextureEffect::OnFrame() {
    remainingDuration_ -= Time::Delta();
    if (remainingDuration_ <= -fadeoutTime)
        return GetObject().SetActive(false);
    // At -0.25 with a fade of 0.5 the alpha is half of the end tint's. Endless durations skip the
    // tint below, where infinity divided by infinity would be no number.
    if (remainingDuration_ < 0)
        uITexture->SetAlpha(Maths::Lerp(endColorTint->a, 0, -remainingDuration_ / fadeoutTime));
    else if (std::isfinite(totalDuration_))
        uITexture->color = Lerp(startColorTint, endColorTint, 1 - remainingDuration_ / totalDuration_);
}
