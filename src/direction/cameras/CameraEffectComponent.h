#pragma once
#include <memory>
#include <string>
#include <vector>

#include "direction/cameras/CameraEffects.h"
#include "engine/Component.h"

// On the main camera: what moves it a little out of its place, all effects together.
class CameraEffectComponent : public Component {
public:
    static constexpr const char *VibrationName = "Vibration", *ZoomName = "Zoom";

    bool AddCameraEffect(const std::string& effectName, std::unique_ptr<CameraEffect> effect);  // false: it has one
    CameraEffect* GetCameraEffect(const std::string& effectName) const;

    void StartVibration(VIBRATION_TYPE type);
    void ZoomStart(float zoomTime, float moveDistance);
    void ZoomEnd(std::optional<float> zoomTime = {});
    void Reset();

private:
    void OnFirstFrame() override;
    void OnLateFrame() override;
    std::vector<std::pair<std::string, std::unique_ptr<CameraEffect>>> effects_;
};
