#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Widget.h"

class Camera;

// Holds its object at a side of what a camera sees, as far away as it is.
class CameraAnchor : public Component {
public:
    Bound<Camera> uiCamera{"uiCamera", Absent};
    Setting<Pivot> side{"side", Pivot::Center};
    Setting<Vector2> pixelOffset{"pixelOffset"};

private:
    void OnLateFrame() override;
};

// Parts of layouts that look for a camera by its name, since it stands in another layout. They look again at the first
// frame, for cameras that come with it.
class ZodoCameraHelper : public NorwendBehaviour {
public:
    Setting<std::string> m_cameraName{"m_cameraName"};

    static Camera* FindCamera(const std::string& name);  // among those that are shown
    static Camera* FindMainCamera();
    Camera* GetCamera() const { return FindCamera(m_cameraName); }

protected:
    virtual Bound<Camera>* Target() const = 0;  // what gets the camera; null without the component for it

private:
    void OnWake() override { Link(); }
    void OnFirstFrame() override;
    void Link();
};

class AnchorHelper : public ZodoCameraHelper {
    Bound<Camera>* Target() const override;
};
class ViewPortHelper : public ZodoCameraHelper {
    Bound<Camera>* Target() const override;
};
