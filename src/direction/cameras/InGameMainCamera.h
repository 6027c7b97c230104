#pragma once
#include "engine/PictureEffects.h"

class Camera;

// Stands on the camera that shows the world: whether it does, and how it looks behind menus.
class InGameMainCamera : public Component {
public:
    bool IsCameraMaskLock = false;  // what it sees may not be changed now

    // The world is blurred behind a menu. As the player has chosen, that is one still picture, and nothing else is
    // drawn.
    void OnOpenMenu();
    void OnCloseMenu();
    bool IsOpenMenu() const { return background_ != Background::None; }
    void RebootFxBlur();  // after a change of the picture's size

    void SwitchRederingEnable(bool enable);
    void RequestSwitchRenderingEnable(int flag, bool enable);  // the last one that changes anything decides

private:
    enum class Background { None, Live, Taken, Still };
    void OnWake() override;
    void OnBeforeDrawing(Camera& camera);
    void OnAfterDrawing(Camera& camera);

    Background background_ = Background::None;
    Shared<RenderTarget> picture_, still_;
    int layers_ = 0;  // what the camera sees when it isn't switched off
    int flags_ = 0;
};
