#pragma once
#include <optional>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/SceneObject.h"
#include "world/effects/HeldEffect.h"

class Camera;
struct RaycastHit;

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;

// How the player moves his character: by a tap on the ground, or by a stick under a finger on the left half of the
// screen. This client walks it there, and the server hears where it is.
class SelfMovement : public Tracked {
public:
    explicit SelfMovement(FieldManager& field) : field_(field) {}
    void InitializeInteractive();  // listens to the screen from now on
    void FinalizeInteractive();
    void OnUpdate();  // each frame
    void OnAppFocus(bool hasFocus);

    // What a finger touches: it goes through whatever the player looks through.
    static std::optional<RaycastHit> FirstSeen(const Ray& ray, int layers);

    // Whoever comes out of a gate that he has gone into is in another block.
    static bool LeadsThroughGate(const FieldObjectData& self, const std::vector<Vector3>& way);

    // ---- Moves
    // Along the points, `speed` times as fast as the object usually walks.
    void SendObjectMoveRequest(FieldObjectData& object, const std::vector<Vector3>& targets, float speed);
    void SendObjectMoveStopRequest(FieldObjectData& object, Vector3 target, float afterRot);
    void SelfMoveStop(bool clearSwipeInfo);  // at once, and with it whatever has sent it on its way
    void SelfMoveStop(Vector3 target, float afterRot, bool clearSwipeInfo);
    void ClSelfMoveStop(bool clearSwipeInfo);  // here alone
    void ResetDraggedMoveInfo(bool isStop);    // the stick is let go; whoever walks to a goal goes on
    // Whoever can go nowhere from where he stands is carried away. Where that doesn't help, once is enough.
    bool RescueFromTrap();
    bool IsDirectMove() const { return direction_ != Vector2(); }  // the stick leads somewhere
    bool IsSteering() const { return finger_.has_value(); }        // a finger holds it

    // The stick, for whoever draws it: let go, or where it began, its direction and its power.
    Event<bool, Vector2, Vector2, float> OnDirectMove;

    void ShowMoveTargetMarkerEffect(FieldObjectData& object, Vector3 target);
    void DeleteMoveTargetMarkerEffect();

private:
    static constexpr float kSpeed = 1.25f;  // of taps and of walks that the game makes
    static constexpr float DOUBLE_TAP_INTERVAL_MAX = 0.3f;

    void OnScreenTapped(SceneObject* ui, Vector2 position);
    void OnScreenPressed(SceneObject* ui, bool pressed, Vector2 position);
    void OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position);
    void OnScreenDragOut(SceneObject* startUi, SceneObject* hoverUi, Vector2 position);
    void OnPinched();
    void KeepEarlyTap(const SceneObject* ui, bool pressed, Vector2 position);
    void DoEarlyTap();
    void Steer(Vector2 position);
    void StopDirectMove();
    void FollowKeys();
    void DirectInputMove(Vector2 stick, float power);
    void PhotoMove(SceneObject& view, Vector3 forward, Vector2 stick, float power);

    // What a finger has come down on: the camera may turn before it is lifted.
    struct Aim {
        int finger;
        Ray ray;
        Ref<FieldObjectData> named;
    };
    static Aim AimAt(const Camera& camera, Vector2 position);
    bool InputMove(const Ray& ray, int addMask, bool isTouch);
    void Touch(SceneObject& touched, Vector3 point);
    void TouchSomebody(FieldObjectData& touched);
    void TouchFriend(FieldObjectData& touched);
    std::optional<std::vector<Vector3>> WayTo(Vector3 place) const;
    void WalkAlong(const std::vector<Vector3>& way);
    std::vector<Vector3> ChangeRoute(std::vector<Vector3> way);
    float Multiplier(const FieldObjectData& object) const;

    FieldManager& field_;
    bool isTrapped_ = false;
    HeldEffect marker_;
    Following screen_, arrival_;  // at the mark
    std::optional<Aim> aim_;

    // ---- The stick
    std::optional<int> finger_;
    Vector2 origin_, direction_;  // in pixels; the second is (0, 0) while it rests
    float power_ = 0, untilNext_ = 0;
    Vector3 forwardBefore_;  // away from the camera
    bool isReverse_ = false, isKeyboardMove_ = false;
    bool isNoPinch_ = false;  // the other thumb had turned the camera before
    double stopOverTap_ = -1;

    // ---- Before he may walk
    struct EarlyTap {
        Vector2 position;
        double time;
    };
    bool isPressedEarly_ = false;
    std::optional<EarlyTap> earlyTap_;
};

}  // namespace Norwend::Zoz
