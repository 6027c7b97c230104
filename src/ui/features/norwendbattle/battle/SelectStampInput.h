#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

// A wheel of pictures. A finger that goes in the direction of one of them chooses it when it leaves.
class SelectStampInput : public NorwendBehaviour {
public:
    static constexpr int notSelectNum = -1;
    Callback<> onBegin;      // a finger is on it
    Callback<int> onSelect;  // which one, clockwise from the top; notSelectNum for none of them

    // A finger that is down already goes on here: directions count from where it is.
    void TakeFinger();
    void TakeMouse();  // the same without a finger
    bool FollowsMouse() const { return followsMouse_; }
    void OnPress(bool isDown) override;

private:
    void OnShown() override;
    void OnFrame() override;
    Vector3 Pointer() const;
    int GetSelectNum() const;
    void Grow(int selected);

    BoundList<SceneObject> stamps{"stamps", 4}, selectingTextObjects{"selectingTextObjects", 4};
    Vector3 from_;
    bool isPressing_ = false, followsMouse_ = false;
    int lastSelectNum_ = notSelectNum;
};
