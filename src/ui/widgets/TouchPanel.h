#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Input.h"

class Camera;

// Controls on the screen that follow fingers by themselves, beside the interface's own way: sticks and buttons for
// battles. Only those of the current touch layer are touched.
class TouchPanel : public NorwendBehaviour {
public:
    Setting<int> Layer{"Layer"};
    Setting<std::string> m_CameraName{"m_CameraName"};  // else the main camera
    Setting<bool> TouchEnable{"TouchEnable", true};

    static int CurrentLayer() { return s_currentLayer; }
    static void SetCurrentLayer(int layer);
    static void LockLayer() { s_isLocked = true; }
    static void UnlockLayer() { s_isLocked = false; }

    bool IsTouch() const { return TouchEnable && IsLive() && !Input::Touches().empty(); }
    bool IsTouchJust() const { return IsTouch() && Input::Touches()[0].phase == TouchPhase::Began; }
    bool IsTouch(int fingerId) const { return IsLive() && Input::FindTouch(fingerId); }
    bool IsTouchJust(int fingerId) const {
        return IsTouch(fingerId) && Input::FindTouch(fingerId)->phase == TouchPhase::Began;
    }
    virtual Vector2 GetScreenTouchPos(Vector2 pos) const;  // in the control's space

    // ---- Whether it is pressed, and since when
    bool IsButtonPress() const { return m_bPress; }
    bool IsButtonDown() const { return m_bPressJust; }  // in this frame
    bool IsButtonUp() const { return m_bReleaseJust; }
    int FingerId() const { return m_FingerId; }  // -1: none
    void EnableInput() { m_bEnableInput = true; }
    void DisableInput() { m_bEnableInput = false; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override { FollowFinger(); }
    void OnHidden() override;  // it lets go without a word
    void FollowFinger();
    bool IsLive() const { return Layer == s_currentLayer; }

    virtual bool Hits(Vector2 position) = 0;
    virtual void ButtonPress(Vector2 position) = 0;
    virtual void ButtonRelease();
    virtual void OnButtonDown() {}
    virtual void OnButtonPress() {}  // each frame
    virtual void OnButtonUp() {}
    virtual void OnButtonRelease() {}  // each frame without a finger

    bool m_bPress = false, m_bPressJust = false, m_bReleaseJust = false;

private:
    static inline int s_currentLayer = 0;
    static inline bool s_isLocked = false;
    Ref<Camera> m_Camera;
    bool m_bEnableInput = true;
    int m_FingerId = -1;
};
