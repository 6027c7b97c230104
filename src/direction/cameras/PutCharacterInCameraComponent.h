#pragma once
#include "core/NorwendBehaviour.h"

class Camera;

namespace Norwend::Zoz {

// Beside a camera that shows a model: puts it where all of it is seen.
class PutCharacterInCameraComponent : public NorwendBehaviour {
public:
    // How high and wide the character is, what is left around it, and how far it stands at least.
    struct Frame {
        float height = 1, width = 1;
        float moveHeightRate = -0.45f, moveDepthRate = 1, heightOffsetRate = 1.25f, widthOffsetRate = 1.25f;
        float minimumDistance = 5.5f;
    };
    void Initialize(SceneObject& moveTarget, const Frame& frame);
    void Execute();

    static float CalcDistance(float height, const Camera& camera);  // from which it fills the picture
    static float GetShortestCameraDistance(const Camera& camera, float width, float height);

private:
    Ref<SceneObject> moveTarget_;
    Frame frame_;
};

}  // namespace Norwend::Zoz
