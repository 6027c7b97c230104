#pragma once
#include "direction/cameras/ImageEffects.h"
#include "engine/PictureEffects.h"

class Camera;

// Stands on the camera that shows the world: whether it does, and how it looks behind menus.
class InGameMainCamera : public Component, ImageEffects::RestoreCameraRT {
public:
    bool IsCameraMaskLock = false;  // what it sees may not be changed now

    // The world is blurred behind a menu. As the player has chosen, that is one still picture, and nothing else is
    // drawn.
    void OnOpenMenu();
    void OnCloseMenu();
    bool IsOpenMenu() const { return background_ != Background::None; }
    void RebootFxBlur();  // as the player has it now

    void SwitchRederingEnable(bool enable);
    void RequestSwitchRenderingEnable(int flag, bool enable);  // drawn as long as nobody is against it

    static bool HasPostEffects();  // as the player has chosen

private:
    enum class Background { None, Live, Taken, Still };
    void OnWake() override;
    void OnBeforeDrawing(Camera& camera);
    void OnAfterDrawing(Camera& camera);
    void OnFinishing(Camera& camera, const Shared<RenderTarget>& picture);
    void RestoreRT() override {}  // the camera draws on the screen again by itself

    Background background_ = Background::None;
    Shared<RenderTarget> picture_, still_;
    int layers_ = 0;  // what the camera sees when it isn't switched off
    int against_ = 0;
};
