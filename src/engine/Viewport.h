#pragma once
#include "Widget.h"

class Camera;

// Shows in its place of the interface what a camera sees of the world.
class Viewport : public Widget {
public:
    Bound<Camera> sourceCamera{"sourceCamera", Absent};  // else the one on the same object
    Setting<float> fullSize{"fullSize", 1};              // how much of the world fits in: smaller is nearer

    Camera* GetCamera() const;
    void Paint(Painter& painter) const override;

private:
    void OnDefaultBuild() override { SetSize(400, 400); }
};
