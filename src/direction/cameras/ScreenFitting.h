#pragma once
#include "engine/SceneObject.h"

class Camera;
class MeshRenderer;
class RenderTarget;

// Planes that show what a camera sees, and fit the screen.

// As large as the screen, in pixels.
class AdjustToScreenResizer : public Component {
private:
    void OnFrame() override;
};

// Fits the picture of its material to the shape of what a camera draws on.
class TextureScaleResizer : public Component {
public:
    Setting<std::string> cameraName{"cameraName", "Main Camera"};

private:
    void OnFrame() override;
    Ref<Camera> camera3D_;
};

// Lets a camera draw on a part of the screen: as high as the screen is, by its width, or the same upright.
class ViewPortRectResizer : public Component {
public:
    Setting<std::string> cameraName{"cameraName", "Main Camera"};

private:
    void OnFrame() override;
};

// As large as the picture of a camera without perspective: one unit of the plane is one pixel.
class PixelPerfectResizer : public Component {
public:
    Bound<Camera> camera2D{"camera2D", Absent};  // without one the main camera
    Setting<Vector3> planeSize{"planeSize", {1, 1, 1}};

private:
    void OnLateFrame() override;
};

// Lets a camera draw into the picture that code gives.
class ChangeTargetTexture : public Component {
public:
    Setting<std::string> cameraName{"cameraName", "Main Camera"};
    Shared<RenderTarget> targetTexture;

private:
    void OnFirstFrame() override;
};

// Lets a camera draw into a picture, and shows that on a plane below itself.
class PlaneLoader : public Component {
public:
    Template<MeshRenderer> plane{"plane", Absent};
    Setting<std::string> shader{"shader"};
    Setting<std::string> cameraName{"cameraName", "Main Camera"};

private:
    void OnFirstFrame() override;
};
