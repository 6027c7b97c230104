#pragma once
#include <optional>

#include "FacilityZodoEffect.h"
#include "InteractiveLerp.h"
#include "core/NorwendBehaviour.h"
#include "core/constants/EffectID.h"
#include "engine/Event.h"
#include "engine/Rendering.h"

class Collider;
class UIModelLoader;
class UIModelView;
class Viewport;

// The room inside the Norwend as the player looks at it: its ground, and a camera over it. How he left it is kept among
// the settings.
class FacilityStage : public NorwendBehaviour {
public:
    static constexpr float YCameraUnderLimit = 7, YCameraUpperLimit = 20;
    static constexpr float FovUnderLimit = 20, FovUpperLimit = 45;

    Event<SceneObject&> OnGround;  // another one is there

    UIModelView* MakeView();  // or the one that is there; null where nothing can be shown
    UIModelView* View() const { return facilityView_.Get(); }
    bool HasGround() const { return static_cast<bool>(groundObject_); }
    SceneObject* GroundModel() const { return groundModelObject_.Get(); }
    bool IsGround(const Collider* touched) const;
    // Answers by OnGround, at once where that ground is there. `size`: blocks on each side.
    void SetupGround(std::uint32_t modelId, std::uint32_t size);
    bool IsLoading() const;
    void Clear();

    InteractiveLerp GroundTargetPositionLerp, GroundTargetRotationLerp, CameraTargetFovLerp, CameraTargetPositionLerp;
    void ResetGroundAndCamera();  // as tutorials explain it

    // For scenes that show something: the view goes there, and back to how the player had it.
    struct Look {
        float fieldOfView;
        Vector3 cameraPosition;
    };
    void LookAt(const Look& look);
    void LookBack();
    bool IsShowingSomething() const { return players_.has_value(); }

    // The floor is rebuilt under dust.
    void OpenFloorModelUpdateEffect();
    void KickFloorModelUpdateEffectTrigger() { floorModelUpdateEffect_.KickTrigger(2); }
    void DeleteFloorModelUpdateEffect() { floorModelUpdateEffect_.Hide(); }

private:
    struct Ways {  // where all four lead to
        Vector3 groundPosition, groundRotation, fieldOfView, cameraPosition;
    };
    Ways Ends() const;
    void GoTo(const Ways& ends, float speed);
    void OnDefaultBuild() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnGroundLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    void ResetCameraPosition();
    float FieldOfView() const;
    void Turn(float degrees);
    void Raise(float height);
    void OnClickTurnRight() { Turn(45); }
    void OnClickTurnLeft() { Turn(-45); }
    void OnClickTurnUp() { Raise(4); }
    void OnClickTurnDown() { Raise(-4); }

    Bound<Viewport> viewport_{"viewport"};
    Ref<UIModelLoader> groundModelLoader_;
    Ref<UIModelView> facilityView_;
    Ref<SceneObject> groundObject_, groundModelObject_, groundCenterTransform_, dust_;
    std::uint32_t displayGroundModelId_ = 0, loadingGroundModelId_ = 0, size_ = 0;
    std::optional<Ways> players_;  // while a scene has the view
    ShaderValues fieldLight_;      // that the room's own takes the place of
    Vector2 screen_;               // that the camera looks at the room for
    FacilityZodoEffect floorModelUpdateEffect_{Norwend::EffectID::NorwendFacilityReform};

    Handler onClickTurnRight_{"OnClickTurnRight", this, &FacilityStage::OnClickTurnRight};
    Handler onClickTurnLeft_{"OnClickTurnLeft", this, &FacilityStage::OnClickTurnLeft};
    Handler onClickTurnUp_{"OnClickTurnUp", this, &FacilityStage::OnClickTurnUp};
    Handler onClickTurnDown_{"OnClickTurnDown", this, &FacilityStage::OnClickTurnDown};
};
