/*
 * Moves a model in front of a camera, far enough away for its height and width, with some room
 * added, to fit the angle of view. Initialize has to come before Execute, which uses the target
 * without checking it.
 */
#include "PutCharacterInCameraComponent.h"

#include <algorithm>
#include <cmath>

#include "engine/Camera.h"
#include "engine/ComponentType.h"

using Norwend::Zoz::PutCharacterInCameraComponent;

COMPONENT(PutCharacterInCameraComponent);

namespace Norwend::Zoz {

void PutCharacterInCameraComponent::Initialize(SceneObject& moveTarget, const Frame& frame) {
    moveTarget_ = moveTarget;
    frame_ = frame;
}

void PutCharacterInCameraComponent::Execute() {
    const float height = frame_.height * frame_.heightOffsetRate, width = frame_.width * frame_.widthOffsetRate;
    const float distance =
        std::max(GetShortestCameraDistance(GetObject().Get<Camera>(), width, height), frame_.minimumDistance);
    // With the default frame the height becomes 1.25, so the model sinks by 0.5625, and stands at
    // least 5.5 away.
    moveTarget_->SetLocalPosition({0, height * frame_.moveHeightRate, distance * frame_.moveDepthRate});
}

float PutCharacterInCameraComponent::CalcDistance(float height, const Camera& camera) {
    constexpr float kRadians = 0.017453292f;
    // Half the height over the tangent of half the angle: height 2 at 60 degrees gives about 1.73.
    return height / 2 / std::tan(camera.fieldOfView / 2 * kRadians);
}
float PutCharacterInCameraComponent::GetShortestCameraDistance(const Camera& camera, float width, float height) {
    return std::max(CalcDistance(width, camera), CalcDistance(height, camera));
}

}  // namespace Norwend::Zoz
