#pragma once
#include <vector>

#include "engine/Event.h"
#include "engine/OrNull.h"

class Camera;
class CameraComponent;
class CameraControl;
class CameraEffectComponent;
class CameraRootComponent;
class ShakeEffectComponent;
enum class PostEffectSceneType;

// What the game asks of the camera that shows the world. Without one, nothing happens and nothing is found.
struct CameraUtil {
    enum class RendererDisableFlag { None, Movie, SceneLoad };  // for whose sake the world isn't drawn
    static void RenderingEnabled(RendererDisableFlag flag, bool enable);
    static void SetEffectBlurEnabled(bool enabled);  // of the background, behind menus
    static bool EffectBlurEnabled();
    static void RebootBlur();
    // The colours of the picture (PostEffectCamera.h).
    static void SetPostEffect(std::uint32_t effectCode, PostEffectSceneType type, bool isSetSceneType);
    static void SetPostEffectSceneType(PostEffectSceneType type);
    static void EndPostEffectSceneType(bool isBattleOver = false);

    static Ref<SceneObject> FindMainCameraObject();
    static Ref<Camera> FindEventCamera();
    static Ref<Camera> FindCameraFromName(const std::string& name);  // among those that draw
    static Ref<CameraRootComponent> FindCameraRoot();
    static Ref<CameraComponent> FindCameraComponent();
    static CameraControl* GetCameraControl();
    template <class T>
    static T* Control() {  // null while the camera is led in another way
        return dynamic_cast<T*>(GetCameraControl());
    }
    static Ref<CameraEffectComponent> FindCameraEffectComponent();
    static Ref<ShakeEffectComponent> GetShakeEffectComponent();
    static bool IsAttachedShakeEffectComponent();
    static void SetTargetObject(ObjectOrNull target);
    static void SetTargetOffset(Vector3 offset);
    static void SetCameraEnableInteractive(bool enable);  // the player may turn it
    static void SwitchEventCamera(bool isSwitch);
    static void Deactivate();
    // Of the cameras of a cutscene, that one alone; then everybody hears of the main camera that results.
    static void SwitchCutsceneCamera(const std::vector<Ref<SceneObject>>& cameras, std::size_t activeCameraIndex);
    static inline Event<Camera*> OnSwitchCamera;
};
