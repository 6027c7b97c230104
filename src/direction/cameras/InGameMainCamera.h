#pragma once
#include "engine/Component.h"

// Stands on the camera that shows the world.
class InGameMainCamera : public Component {
public:
    bool IsCameraMaskLock = false;  // what it sees may not be changed now
};
