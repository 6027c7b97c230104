#pragma once
#include <map>
#include <set>

#include "Component.h"
#include "Interface.h"

struct Touch;

// Stands on what can only be tapped: a drag that begins there is one over the world behind it.
class DragsPassThrough : public Component {};

// Brings fingers and mouse to what lies under them: the interface first, then what the camera sees of the world. What
// is written then goes to the selected field. One stands on the top object of a scene with a screen, or of a test that
// taps.
class PointerRouter : public Component {
public:
    static constexpr float kFingerSlip = 20, kMouseSlip = 4;  // pixels: moved less far, a touch is still a click
    static constexpr double kDoubleClickSeconds = 0.35;

    static inline float wheelSpeed = 1;  // as the player likes it

    // What would be touched at a point of the screen; null for nothing.
    static SceneObject* ObjectAt(Vector2 pixels);

    // A touch that has done something while it was held is no click any more: whoever acts so names the object below
    // it.
    static void SpendTouch(const SceneObject& pressed) { spent_ = pressed; }

    // How many fingers drag something now.
    int DragCount() const;

private:
    void OnWake() override;
    void Route();
    void Follow(const Touch& touch, bool isMouse);
    void Begin(Pointer& contact);
    static void LeaveToWorld(Pointer& contact);
    void Move(Pointer& contact, Vector2 delta);
    void End(Pointer& contact, bool cancelled);
    void Click(SceneObject& object);
    bool IsSecondClick() const;  // if it hits the same
    // The second half of a double click is meant for what the first one has hit, not for what stands there since.
    bool IsMeantForOther(Vector2 place) const;
    bool IsInARow(double now, float way) const;
    void NoteRow();
    void FollowMouse();

    std::map<int, Pointer> contacts_;
    std::set<int> lost_;  // fingers that touch nothing until they are lifted
    static inline Ref<const SceneObject> spent_;
    Ref<SceneObject> hovered_, clicked_;
    Vector2 clickedPlace_;
    double clickedAt_ = -1;
    bool hasClickedInterface_ = false, wasDoubleClick_ = false;
    bool isRowThere_ = false;  // what is tapped in a row, and was clicked last
    double rowSeenAt_ = -1;
    Vector2 mouse_;         // when it was last looked what lies under it
    int framesAtRest_ = 0;  // since then
};
