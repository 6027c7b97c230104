#pragma once
#include "direction/cutscenes/ClipData.h"

// Changes to another of up to ten cameras. One that lasts longer than a frame lets the old picture fade.
class ClipData_SwitchCamera : public ClipData {
public:
    static constexpr std::size_t kCameras = 10;
    Setting<int> CameraTarget{"CameraTarget", 1};   // the root of which: "1_CameraRoot" to "10_CameraRoot"
    bool IsFixed() const override { return true; }  // a longer one fades from camera to camera

private:
    void OnAwake() override;
    void OnEnter(float frame) override;
    void OnUpdate(float frame) override;
    void OnLeave(float frame) override;
    float FadeLength() const { return Length() - 1; }
    bool HasCameras() const { return RefCamera[0] && RefCamera[1] && RefCamera[2]; }  // else it switches nothing
    std::vector<Ref<SceneObject>> RefCamera = std::vector<Ref<SceneObject>>(kCameras);
};
