#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "protocol/norwen_parts_grid_struct.h"

class Camera;
class Toggle;

namespace Norwend::Zoz {
class NorwendPartsFieldData;
}

// Puts a part of the Norwend where the player touches its body or another part. It follows the nearest bone from then
// on.
class UINorwendPartsController : public NorwendBehaviour {
public:
    using NorwendPartsFieldData = Norwend::Zoz::NorwendPartsFieldData;
    enum class CONTROLLER_MODE { X_ROTATE, Y_ROTATE, Z_ROTATE };

    Ref<NorwendPartsFieldData> FieldData;  // the part; null while none is being placed
    CONTROLLER_MODE currentControlMode = CONTROLLER_MODE::X_ROTATE;
    bool IsInstallNorwendBody = false;  // else it stands on another part

    // Touches of the background place it; `operatingAction` hears of each new place, and whether that is on the body.
    void Begin(SceneObject& colliderObject, NorwendPartsFieldData& fieldData, SceneObject& norwendModel,
               Camera& targetCamera, const Callback<NorwendPartsFieldData&, bool>& operatingAction);
    void End();
    void MoveParts(Vector2 positionOnScreen);
    void MoveParts(Vector3 vec);   // slides it, as the camera sees it
    void TurnParts(Vector3 turn);  // about its own axes
    Norwend::Network::mission_protocol::norwen_parts_grid_struct GetPartsEditInfo() const;

private:
    void OnShown() override;
    void OnHidden() override { End(); }
    void OnScreenTapped(SceneObject* ui, Vector2 positionOnScreen);
    Quaternion NorwendRotation() const;
    Quaternion Standing(Vector3 normal) const;  // upright on what has this normal, as the Norwend is turned now
    bool Place(const Ray& ray);
    SceneObject* GetClosestBoneTransform(Vector3 hitPosition) const;
    bool isAllowedRotatePartsOnMove() const;
    void SwitchIsAllowedRotatePartsOnMove();

    Setting<int> norwendPartsInstallSe{"norwendPartsInstallSe", 132000};
    Bound<Toggle> checkBoxForAllowedRotateParts{"checkBoxForAllowedRotateParts", Absent};
    Handler switchIsAllowedRotatePartsOnMove_{"SwitchIsAllowedRotatePartsOnMove", this,
                                              &UINorwendPartsController::SwitchIsAllowedRotatePartsOnMove, Absent};

    Ref<Camera> norwendPartsCamera;
    Ref<SceneObject> uiBack;
    std::vector<Ref<SceneObject>> CacheNorwendBone;
    Ref<SceneObject> ClosestBone;
    Ref<SceneObject> norwendModel_;
    Vector3 normal_;           // of what the part stands on, as the Norwend has it
    Quaternion CurrentRotate;  // all turns of this part, in their order
    Callback<NorwendPartsFieldData&, bool> OperatingAction;
};
