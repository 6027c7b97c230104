#pragma once

// What the game asks of the camera that shows the world.
struct CameraUtil {
    enum class RendererDisableFlag { None, Movie, SceneLoad };  // for whose sake the world isn't drawn
    static void RenderingEnabled(RendererDisableFlag flag, bool enable);
    static void SetEffectBlurEnabled(bool enabled);  // of the background, behind menus
};
