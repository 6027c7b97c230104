#pragma once
#include "engine/OrNull.h"

class Camera;
class CameraComponent;
class CameraControl;
class CameraEffectComponent;
class CameraRootComponent;
class ShakeEffectComponent;

// What the game asks of the camera that shows the world. Without one, nothing happens and nothing is found.
struct CameraUtil {
    enum class RendererDisableFlag { None, Movie, SceneLoad };  // for whose sake the world isn't drawn
    static void RenderingEnabled(RendererDisableFlag flag, bool enable);
    static void SetEffectBlurEnabled(bool enabled);  // of the background, behind menus

    static Ref<CameraRootComponent> FindCameraRoot();
    static Ref<CameraComponent> FindCameraComponent();
    static CameraControl* GetCameraControl();
    static Ref<CameraEffectComponent> FindCameraEffectComponent();
    static Ref<ShakeEffectComponent> GetShakeEffectComponent();
    static void SetTargetObject(ObjectOrNull target);
    static void SetTargetOffset(Vector3 offset);
    static void SetCameraEnableInteractive(bool enable);  // the player may turn it
    static void SwitchEventCamera(bool isSwitch);
};
