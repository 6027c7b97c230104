#pragma once
#include <optional>

#include "engine/Component.h"

enum class VIBRATION_TYPE { NONE, MICRO, FINE, USUALLY, MEDIUM, LARGE, YSHAKE1, YSHAKE2, XSHAKE1, XSHAKE2 };

// On the main camera: what moves it a little out of its place, all effects together.
class CameraEffectComponent : public Component {
public:
    void StartVibration(VIBRATION_TYPE type);
    void ZoomStart(float zoomTime, float moveDistance);
    void ZoomEnd(std::optional<float> zoomTime = {});
    void Reset();
};
