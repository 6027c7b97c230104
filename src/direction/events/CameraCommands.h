#pragma once
#include <memory>
#include <optional>

#include "direction/events/EventSceneCommandBase.h"
#include "direction/events/ScenePath.h"

class CameraControl;
class EventSceneCameraControl;

// The camera of a scene. Only while one has taken it over do the others move it.
namespace EventScene {

class SwitchEventSceneCamera : public EventSceneCommandBase {
public:
    Vector3 Pos, Angles;
    float Fov = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    void GiveBack() override;
    std::shared_ptr<EventSceneCameraControl> Control;
    std::shared_ptr<CameraControl> before_;
    Vector3 PrePos, PreAngles;
    float PreFov = 0;
};

class SetCameraPosition : public EventSceneCommandBase {
public:
    Vector3 Pos, Angles;

private:
    void OnEnable() override;
};

// Goes evenly from its beginning to its end, which holds however the command ends.
class CameraMotion : public EventSceneCommandBase {
protected:
    virtual void Begin(EventSceneCameraControl& /*control*/) {}
    virtual void Apply(EventSceneCameraControl& control, float rate) = 0;

private:
    void OnEnable() override;
    void OnUpdate(bool isEventProcessWait) override;
    void OnDisable() override;
    std::shared_ptr<EventSceneCameraControl> Control;
};

class RotateCamera : public CameraMotion {  // to these angles; 350 to 10 leads past 180
public:
    Vector3 EulerAngles;

private:
    void Begin(EventSceneCameraControl& control) override;
    void Apply(EventSceneCameraControl& control, float rate) override;
    Vector3 StartEulerAngles;
};
class AddRotateCamera : public CameraMotion {
public:
    Vector3 AddEulerAngles;

private:
    void Begin(EventSceneCameraControl& control) override;
    void Apply(EventSceneCameraControl& control, float rate) override;
    Vector3 StartEulerAngles;
};

class ChangeFOV : public CameraMotion {
public:
    std::optional<float> StartFOV;  // none: as it is then
    float EndFOV = 0;

private:
    void Begin(EventSceneCameraControl& control) override;
    void Apply(EventSceneCameraControl& control, float rate) override;
    float from_ = 0;
};

class SimpleMoveCamera : public CameraMotion {
public:
    std::int32_t CurveSplit = 0;
    std::vector<Vector3> MovePoints;

private:
    void Begin(EventSceneCameraControl& control) override;
    void Apply(EventSceneCameraControl& control, float rate) override;
    ScenePath path_;
};

class MoveCamera : public EventSceneCommandBase {  // moves nothing; the scene lasts as long as it does
public:
    std::int32_t CurveSplit = 0;
    std::vector<Vector3> MovePoints;
};

class SetCameraTarget : public EventSceneCommandBase {
public:
    std::uint32_t ObjectId = 0;
    Vector3 OffSet;

private:
    void OnEnable() override;
    void OnDisable() override;
    std::shared_ptr<EventSceneCameraControl> Control;
};

class ActivateCameraEffect : public EventSceneCommandBase {  // it shakes
public:
    std::uint32_t CameraEffectCode = 0;

private:
    void OnEnable() override;
};

class SetPostEffect : public EventSceneCommandBase {
public:
    std::uint32_t PostEffectCode = 0;

private:
    void OnEnable() override;
};

}  // namespace EventScene
