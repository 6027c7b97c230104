/*
 * Adds up the offsets of all effects that are valid, late in each frame, and puts its object
 * there, relative to its parent. The effects live in a list of named pairs; requests to shake or
 * zoom look one up by name and go on to it, and do nothing if it isn't there.
 */
#include "CameraEffectComponent.h"

#include <algorithm>

#include "engine/ComponentType.h"

COMPONENT(CameraEffectComponent);

void CameraEffectComponent::OnFirstFrame() {
    AddCameraEffect(VibrationName, std::make_unique<VibrationCameraEffect>());
    AddCameraEffect(ZoomName, std::make_unique<ZoomCameraEffect>());
    GetObject().SetLocalPose({});
    // Only effects that are in the list by now are started; AddCameraEffect doesn't start later
    // ones.
    for (const auto& [name, effect] : effects_)
        effect->OnStart();
}

void CameraEffectComponent::OnLateFrame() {
    Vector3 sum;
    bool isMoved = false;
    for (const auto& [name, effect] : effects_) {
        // Asked before the update, because an effect may end within it. Its last offset, zero,
        // then still counts and brings the camera home; otherwise it would stay where the frame
        // before left it.
        const bool isValid = effect->IsValid();
        effect->OnUpdate();
        if (isValid)
            sum += effect->InfluencedPosition;
        isMoved |= isValid;
    }
    // With no valid effect the position is left as it is.
    if (isMoved)
        GetObject().SetLocalPosition(sum);
}

// ---- Its effects

CameraEffect* CameraEffectComponent::GetCameraEffect(const std::string& effectName) const {
    const auto found =
        std::find_if(effects_.begin(), effects_.end(), [&](const auto& one) { return one.first == effectName; });
    return found == effects_.end() ? nullptr : found->second.get();
}
bool CameraEffectComponent::AddCameraEffect(const std::string& effectName, std::unique_ptr<CameraEffect> effect) {
    // The first effect of a name stays, and the refused one is destroyed with the argument.
    if (GetCameraEffect(effectName))
        return false;
    effects_.emplace_back(effectName, std::move(effect));
    return true;
}

void CameraEffectComponent::StartVibration(VIBRATION_TYPE type) {
    if (auto* effect = GetCameraEffect(VibrationName))
        effect->StartVibration(type);
}
void CameraEffectComponent::ZoomStart(float zoomTime, float moveDistance) {
    if (auto* effect = GetCameraEffect(ZoomName))
        effect->ZoomStart(zoomTime, moveDistance);
}
void CameraEffectComponent::ZoomEnd(std::optional<float> zoomTime) {
    if (auto* effect = GetCameraEffect(ZoomName))
        effect->ZoomEnd(zoomTime);
}
void CameraEffectComponent::Reset() {
    for (const auto& [name, effect] : effects_)
        effect->Reset();
}
