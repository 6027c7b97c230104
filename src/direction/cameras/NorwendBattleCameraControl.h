#pragma once
#include "battle/norwend/NorwendBattleManager.h"
#include "direction/cameras/CameraControl.h"

namespace NorwendData {
struct NorwendBattleSkillData;
}

// The camera of the battle between Norwends: behind the player's own one, over its barrel when he aims through the
// sights, around whomever he watches, or anywhere. Shots push it back, and hits shake it. It hears the battle instead
// of fingers.
class NorwendBattleCameraControl : public CameraControl {
public:
    using CameraControl::CameraControl;
    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void InitializeCameraPosition() override;
    void FinalizeCameraControl() override { DetachInputControlEvent(); }
    void AttachInputControlEvent() override;
    void InitializeShakeController();  // the player's own Norwend is there

    Vector3 TargetPosition() const;  // that it looks at
    float AimHeight() const { return aimHeight_; }

private:
    float HeightOfAim() const;
    void OnUpdateCameraAngles(Vector2 delta);
    void OnChangeCameraMode(NorwendBattleCameraMode mode, Ref<SceneObject> target);
    void UpdateCameraPositionOnFreeWatch(float forward, float right);
    void OnSelfFired(const NorwendData::NorwendBattleSkillData& skill);
    void OnSelfDamaged(Vector3 from, std::uint32_t damage);
    void OnSelfBumped();

    bool IsFollowing() const;
    float HeadingBehindTarget() const;
    Vector3 RequestCameraPos();
    void UpdateCameraPosition(bool isImmediate);
    void UpdateFieldOfView();
    void Shake();

    NorwendBattleCameraMode mode_ = NorwendBattleCameraMode::BattleStartShow;
    Following damage_;
    float nextVerticalAngle_ = 0;
    float aimHeight_ = 0;                  // over the barrel
    float fovBefore_ = 0, recoilFov_ = 0;  // degrees
    float recoilRoll_ = 0;
    float shakeLeft_ = 0, shakeMagnitude_ = 0;
};
