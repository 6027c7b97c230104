#pragma once
#include <memory>

#include "core/NorwendBehaviour.h"
#include "direction/cameras/FieldCameraControl.h"

// The camera of the world, with whoever moves it now. A new map brings another one, or new data for this one.
class CameraComponent : public NorwendBehaviour {
public:
    Bound<Camera> mainCamera{"mainCamera", Absent};
    Bound<SphereCollider> cameraCollider{"cameraCollider", Absent};

    void AttachCameraControl(CameraAttributeHolder attributes);  // as the map asks
    void SetDirectAttribute(const CameraDirectAttributeHolder& attributes);
    void SetCameraControl(std::shared_ptr<CameraControl> control);
    void DetachCameraControl();
    template <class T = CameraControl>
    T* GetCameraControl() const {  // null without one of that kind
        return dynamic_cast<T*>(control_.get());
    }
    std::shared_ptr<CameraControl> Control() const { return control_; }
    std::shared_ptr<CameraControl> BeforeEventControl;  // comes again after a scene
    std::shared_ptr<FieldCameraControl> FieldControl;   // the only one, kept from map to map
    bool Stop = false;                                  // nobody moves it but scenes

    void SetTargetObject(ObjectOrNull target);
    void SetTargetOffset(Vector3 offset);
    Vector3 GetCameraTargetPosition() const;
    void StopCameraAnimation(const std::string& clipName);

private:
    void OnLateFrame() override;
    void OnHidden() override;
    void OnRemoved() override;
    void OnTriggerBegin(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerEnd(Collider& other) override;
    std::shared_ptr<CameraControl> MakeControl(CameraControlType type);
    std::shared_ptr<CameraControl> control_;
    Vector2 screen_;  // which may be turned
};
