#pragma once
#include "direction/cameras/CameraControl.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct MapInfo;
}

// Slides along a narrow map behind the player's character, never past its ends, and rises as the character walks away.
class RailCameraControl : public CameraControl {
public:
    using CameraControl::CameraControl;
    void SetMapInfo(const NorwendData::MapInfo& map);
    Rect MapRect;  // its ground: y and height lie along z

    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void InitializeCameraPosition() override;

private:
    float positionXMin_ = 0, positionXMax_ = 0;
};
