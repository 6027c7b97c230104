#pragma once
#include "engine/Component.h"

// Lets developers fly with the mouse: the wheel goes ahead and back, the middle button pushes the view, the right one
// turns it.
class SceneViewCameraController : public Component {
public:
    enum class ViewMode { GameView, SceneView };
    static inline ViewMode CameraContorlViewMode = ViewMode::GameView;  // in the other one, nobody flies
    Setting<float> wheelSpeed{"wheelSpeed", 1}, moveSpeed{"moveSpeed", 0.3f}, rotateSpeed{"rotateSpeed", 0.3f};

private:
    void OnFrame() override;
    Vector2 mousePosition_;
};
