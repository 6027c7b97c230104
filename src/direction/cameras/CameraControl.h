#pragma once
#include <optional>
#include <string>
#include <vector>

#include "direction/cameras/CameraAttributeHolder.h"
#include "engine/Camera.h"
#include "engine/OrNull.h"

class Animation;
class Collider;
class NorwendObjectData;
class SphereCollider;
struct ActionCameraEffectData;
struct RaycastHit;

// Whoever moves the camera of the world: one for the field, for each kind of battle and for scenes. The CameraComponent
// makes it and steps it.
class CameraControl : public Tracked {
public:
    static constexpr float PINCHED_NON_ACTIVE_TIME = 0.3f;  // seconds in which a finger that is left doesn't drag

    explicit CameraControl(SceneObject& cameraRoot);
    virtual ~CameraControl() = default;
    virtual void OnUpdate() = 0;  // late in each frame
    virtual bool LoadCameraData(const CameraAttributeHolder& attributes) = 0;
    virtual void InitializeCameraPosition() = 0;  // at once, from where the target is
    virtual void AttachInputControlEvent();       // hears the player's fingers from now on, or no more
    virtual void DetachInputControlEvent() { following_.End(); }
    virtual void AttachCollider(SphereCollider& /*collider*/) {}  // that is pushed by walls
    virtual void DetachCollider() {}
    virtual void FinalizeCameraControl() {}
    // A skill has a camera of its own in battles: chosen when its action begins, which may also say when.
    virtual void PreparationSkillCameraAnimation(NorwendObjectData&, const ActionCameraEffectData&, float& /*time*/) {}
    virtual void StartSkillCameraAnimation(NorwendObjectData&, const ActionCameraEffectData&) {}
    virtual float GetBlockEffectRate() const { return 0; }  // how far effects of a map have come, 0 to 1
    virtual void StopCameraAnimation(const std::string& /*clipName*/) {}
    virtual void EndFlights() {}  // whatever flies the camera is over: somebody puts it away
    virtual void OnTriggerBegin(Collider& /*other*/) {}
    virtual void OnTriggerStay(Collider& /*other*/) {}
    virtual void OnTriggerEnd(Collider& /*other*/) {}

    // ---- What it looks at
    void SetTargetObject(ObjectOrNull target) { target_ = target.Get(); }
    bool IsTargetObject(const SceneObject& target) const { return target_ == &target; }
    Ref<SceneObject> cameraTargetObject() const { return target_; }
    Vector3 CameraTargetPositionOffset;
    Vector3 GetCameraTargetPosition() const;
    Vector3 GetLookAtPosition(Vector3 position) const { return GetLookAtPosition(position, Depth); }
    Vector3 GetLookAtPosition(Vector3 position, float depth) const;
    // Between it and whom it sees. What fades while it hides somebody is none.
    static std::optional<RaycastHit> FirstWall(const Ray& ray, float radius, float length);
    // In metres. Whoever has a wall behind him that leaves less is seen from above.
    static constexpr float kNearest = 2;

    // ---- Where it is, and how it sees
    SceneObject& Root() const { return *root_; }
    float Depth = 0, HorizontalAngle = 0, VerticalAngle = 0;
    float FieldOfView();
    void SetFieldOfView(float degrees);  // of every camera beside the main one
    void SyncFieldOfView();
    void UpdateCameraDistance(float scrolled);  // above 0: nearer
    void UpdateCameraFOV(float scrolled);
    float FieldOfViewSetTo = 0;

    CameraAttributeHolder Attribute;
    std::optional<CameraDirectAttributeHolder> DirectCameraData;
    bool IsPinched() const { return PinchedDuration > 0; }  // just now, by two fingers
    bool EnableInteractive = true, IsMove = true, UseSkill = false;

protected:
    // Of what has the camera go a part of the way in each of sixty frames a second: the part for this frame.
    static float InThisFrame(float part);
    static float PartIn(float part, float seconds);
    Animation& Player();                    // of flights
    bool HasClip(const std::string& name);  // loads it at the first time

    Following following_;  // of the fingers
    virtual void OnPressed(SceneObject* /*ui*/, bool /*pressed*/, Vector2) {}
    virtual void OnDragged(SceneObject* /*startUi*/, SceneObject* /*hoverUi*/, Vector2 /*delta*/, Vector2) {}
    virtual void OnDraggedMouseRightButton(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta,
                                           Vector2 position) {
        OnDragged(startUi, hoverUi, delta, position);
    }
    virtual void OnDragEnd() {}
    virtual void OnPinched(SceneObject* /*startUi*/, Vector2 /*first*/, Vector2 /*second*/) {}
    virtual void OnScrolled(SceneObject* /*ui*/, float /*amount*/) {}
    // In pixels.
    Vector2 DragTo(Vector2 delta, Vector2 position);  // the way since the step before
    void BeginPinch();                                // whichever finger is left goes on from where it is
    bool IsDragging = false;
    std::optional<Vector2> PressStartPosition;
    Vector2 LastDragPosition;
    float LastPinchedDistance = 0, LastPinchedAngle = 0, PinchedDuration = 0;

private:
    void SetupCamera();
    Ref<SceneObject> root_, target_;
    std::vector<Ref<Camera>> cameras_;
    float fieldOfView_ = 0;
};
