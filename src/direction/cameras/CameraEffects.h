#pragma once
#include <optional>

#include "engine/Maths.h"
#include "engine/Ref.h"

class SceneObject;

enum class VIBRATION_TYPE { NONE, MICRO, FINE, USUALLY, MEDIUM, LARGE, YSHAKE1, YSHAKE2, XSHAKE1, XSHAKE2 };

// Moves the main camera a little out of its place, together with all others that are valid.
class CameraEffect {
public:
    virtual ~CameraEffect() = default;
    virtual bool IsValid() const = 0;
    virtual void OnStart() {}
    virtual void OnUpdate() = 0;  // late in each frame
    virtual void Reset() {}
    virtual void StartVibration(VIBRATION_TYPE /*type*/) {}
    virtual void ZoomStart(float /*zoomTime*/, float /*targetDistance*/) {}
    virtual void ZoomEnd(std::optional<float> /*zoomTime*/) {}
    Vector3 InfluencedPosition;
};

// A tremble that fades. Weaker ones don't disturb it.
class VibrationCameraEffect : public CameraEffect {
public:
    bool IsValid() const override { return isVibrating_; }
    void OnUpdate() override;
    void StartVibration(VIBRATION_TYPE type) override;
    void SetVibrationParams(int swings, float seconds, float moveX, float moveY);

private:
    bool isVibrating_ = false;
    VIBRATION_TYPE type_{};
    int swings_ = 37;
    float seconds_ = 2, passed_ = 0, moveX_ = 1.7f, moveY_ = 1.7f;
};

// A push along the view, and back.
class ZoomCameraEffect : public CameraEffect {
public:
    bool IsValid() const override { return state_ != Standby; }
    void OnUpdate() override;
    void ZoomStart(float zoomTime, float targetDistance) override;
    void ZoomEnd(std::optional<float> zoomTime) override;

private:
    enum { Standby, ZoomIn, Zoomed, ZoomOut } state_ = Standby;
    float zoomTime_ = 0, distance_ = 0;
};

// Lags behind its parent from side to side.
class DelayCameraEffect : public CameraEffect {
public:
    explicit DelayCameraEffect(SceneObject& camera) : camera_(camera) {}
    bool IsValid() const override;
    void OnStart() override;
    void OnUpdate() override;
    void Reset() override;

private:
    Ref<SceneObject> camera_;
    Vector3 lastPosition_;
};
