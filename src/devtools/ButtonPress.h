#pragma once
#include <optional>
#include <string>

#include "engine/Maths.h"
#include "engine/Ref.h"

class Component;
class HitBox;
class SceneObject;

// A finger that presses a button by its name, as a player does: it waits until the button stands still with nothing
// over it, and taps it.
//
//     ButtonPress press(scene.Root(), "UIShopWindow.OnClickBuy");
//     while (!press.IsDone())
//         scene.Frame(seconds);
//
// Meant is whatever calls that handler of a shown component when it is touched, or bears that name below it, such as
// "CommonDialog.Ok", or "UIOptionMenuWindow.soundMute/toggles1" where several bear it.
class ButtonPress : public Tracked {
public:
    ButtonPress(const SceneObject& top, std::string_view target);
    ~ButtonPress();

    bool IsDone();                                               // asked once before each frame: it moves the finger
    const std::string& Hindrance() const { return hindrance_; }  // why it still waits

    // Where a finger reaches what can be touched; else what keeps it off.
    static std::optional<Vector2> FreePlace(const HitBox& box, std::string& hindrance);

private:
    std::optional<Vector2> FindPlace();
    void OnTap(SceneObject* object);

    const SceneObject& top_;
    const std::string target_;
    std::string hindrance_;
    Ref<SceneObject> button_;
    std::optional<Vector2> place_;
    int stillFrames_ = 0, touchFrames_ = 0;
    bool isDone_ = false;
};
