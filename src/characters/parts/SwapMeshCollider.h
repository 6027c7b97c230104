#pragma once
#include "engine/Component.h"
#include "engine/Mesh.h"

// Gives an object the shape that others meet, where it isn't the one that they see.
class SwapMeshCollider : public Component {
public:
    Setting<Shared<Mesh>> swapMesh{"swapMesh"};

private:
    void OnFirstFrame() override;
};
