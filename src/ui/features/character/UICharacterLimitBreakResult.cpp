/*
 * Plays the result scene of a limit break, with the camera and actions that the effect row names:
 * it waits for the camera or a tap, then shows the finish effect and label.
 */
#include "UICharacterLimitBreakResult.h"

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/BuildupEffectData.h"

COMPONENT(UICharacterLimitBreakResult);

using Norwend::EffectID;

UICharacterLimitBreakResult::Staging UICharacterLimitBreakResult::StagingOf(
    const NorwendData::BuildupEffectData& row) const {
    return {row.limitbreakCameraAnim.Str(), row.limitbreakActionFile.Str(), row.limitbreakActionID1,
            row.limitbreakActionID2, row.limitbreakActionID3};
}

// A tap spares the player the rest of the camera's way, and in the end the reading.
Routine UICharacterLimitBreakResult::Play() {
    constexpr float kWayEnd = 60;
    co_await Appear(EffectID::LimitBreakEffect);
    currentPhase = Phase::Phase_100;
    // A tap made during the appearance doesn't count.
    isTap = false;
    SetTimeout(1);
    // Untapped, it takes both a second and a camera at rest.
    co_await Until([&] { return isTap || (IsTimeout() && !IsCameraMoving()); }, kPatience);
    // Kept, as isTap may change later.
    const bool isInHurry = isTap;
    MoveCameraTo(kWayEnd, false);
    PlayFinishEffect(EffectID::LimitBreakFinishEffect);
    if (!isInHurry)
        co_await Seconds(1.0f);
    co_await ActAndFinish(EffectID::LimitBreakFinishLabelEffect);
}
