#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/equip_norwend_parts_struct.h"
#include "ui/features/norwend/interior/PlacedModel.h"

class Camera;
class MeshCollider;
class UIModelLoader;
class UIModelView;
class Viewport;

namespace NorwendData {
struct NorwendLevelTableData;
}
namespace Norwend::Zoz {
class NorwendFieldData;
class NorwendPartsFieldData;
}  // namespace Norwend::Zoz

// Shows the player's own Norwend from outside, with its core beside it. A drag moves it, the right button and two
// fingers turn it.
class UINorwend : public NorwendBehaviour {
public:
    using NorwendFieldData = Norwend::Zoz::NorwendFieldData;
    using NorwendPartsFieldData = Norwend::Zoz::NorwendPartsFieldData;
    using Parts = std::vector<Norwend::Network::mission_protocol::equip_norwend_parts_struct>;

    Event<> NotifyCreateEvolutionUI;
    Event<UINorwend&> NotifyCreateNorwendModel;

    // ---- What it shows. All of it may be missing, as without a body.
    Ref<UIModelView> NorwendView;
    Ref<SceneObject> NorwendModel;
    Ref<NorwendFieldData> cashedNorwendFieldData;  // its parts
    Camera* GetCamera() const;
    void ResetUIModel(std::uint64_t itemCode, std::uint32_t norwendLevel, std::uint64_t coverCode,
                      const Parts& partsStructs);
    void ShowOwn();  // the Norwend as the server knows it

    // ---- Gestures
    bool IsOperation = true;    // it follows them
    void Turn(Vector3 angles);  // about its own axes

    // ---- For whoever edits it
    void NorwendEditOperation(bool isEdited);              // it stands still, and rays meet its body
    void SwitchNorwendPartsCollider();                     // rays meet all parts again
    void MountParts(const NorwendPartsFieldData* butOne);  // each goes back to its place
    void SetPartsToChild(SceneObject& parts);
    static void SetBlinkParts(NorwendPartsFieldData* partsData, bool isBlink);

    // ---- The core comes near while something new is shown
    void MoveTo(Vector3 place, float seconds);  // of the view's root; 0: at once
    Vector3 Place() const;
    PlacedModel Core{"Core"};

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnRemoved() override;
    void MakeView();
    void OnMakeNorwendModel(std::uint32_t index, SceneObject* model, Component* motionController);
    void CreateNorwendCore();
    void OnMakeNorwendCoreModel(std::uint32_t index, SceneObject* model, Component* motionController);
    static Ptr<const NorwendData::NorwendLevelTableData> GetNorwendLevelData();

    void OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta);
    void OnDraggedMouseRightButton(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta);
    void OnPinched(SceneObject* startUi, Vector2 pos1, Vector2 pos2);
    void OnScreenDragEnd() { LastPinchedAngle.reset(); }
    bool Follows(const SceneObject* startUi) const;
    void TurnAround(float degrees);

    Bound<Viewport> picture{"picture"};  // fills the screen, from which touches count
    BoundList<SceneObject> draggableObjects{"draggableObjects", 1};
    Setting<Vector3> norwendViewPosition{"norwendViewPosition", {0, -1.45f, 11}};
    Setting<Vector3> norwendCorePosition{"norwendCorePosition", {2.6f, 0, 1}};
    Setting<Vector3> norwendRotation{"norwendRotation", {0, -140, 0}};
    Setting<Vector3> norwendCoreScale{"norwendCoreScale", {0.5f, 0.5f, 0.5f}};
    Setting<float> fieldOfView{"fieldOfView", 40};  // on wide screens; on others as much as shows all of it

    Ref<UIModelLoader> NorwendLoader, FacilityModelLoader;
    Ptr<const NorwendData::NorwendLevelTableData> norwendLevelData;  // whose core is loaded
    std::vector<Ref<MeshCollider>> NorwendMeshCollider;              // of the body
    Quaternion currentNorwendQuaternion;                             // of the next model
    struct Look {
        std::uint64_t body = 0, cover = 0;
        bool operator==(const Look&) const = default;
    };
    Look look;                              // that is shown, or on its way
    std::optional<float> LastPinchedAngle;  // while two fingers twist it
    bool isStarted = false;
};
