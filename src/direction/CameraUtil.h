#pragma once

// What the game asks of the camera that shows the world.
struct CameraUtil {
    static void SetEffectBlurEnabled(bool enabled);  // of the background, behind menus
};
