/*
 * Keeps a model view of its own in which the player's Norwend stands with its core, and draws it
 * through the picture on the screen. Two loaders build the models and answer through
 * OnMakeNorwendModel and OnMakeNorwendCoreModel, so between request and answer NorwendModel can be
 * null, and the methods that use it check for that. The view is made once, hidden and shown with
 * this object, and given back in OnRemoved. Dragging moves the view's root, while turning changes
 * the model itself, so its rotation is carried over to the next model in currentNorwendQuaternion.
 */
#include "UINorwend.h"

#include <algorithm>
#include <cmath>

#include "characters/actions/MotionController.h"
#include "characters/looks/PartsOnBody.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Rendering.h"
#include "engine/Tween.h"
#include "engine/Viewport.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "models/TheField.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIModelViewManager.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendPartsController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwend);

// ---- Coming and going

void UINorwend::OnShown() {
    IsOperation = true;
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    Follow(input->ScreenPinched, &UINorwend::OnPinched);
    Follow(input->ScreenDragEnd, &UINorwend::OnScreenDragEnd);
    Follow(input->ScreenDragged, &UINorwend::OnScreenDragged);
    Follow(input->ScreenDraggedMouseRightButton, &UINorwend::OnDraggedMouseRightButton);
    if (const auto field = FieldManager::GetInstance())
        Follow(field->Norwends->NotifyResetUINorwendModel, &UINorwend::ResetUIModel);
    // At the first showing isStarted is still false and OnFirstFrame makes the view; at later ones
    // there is no first frame any more, so it happens here.
    if (isStarted)
        MakeView();
}

void UINorwend::OnFirstFrame() {
    isStarted = true;
    MakeView();
}

// On an upright screen it stands above the buttons, else between them; and always below its figures, flag and all.
void UINorwend::OnFrame() {
    constexpr float kHalfWidth = 0.45f;  // of the Norwend, from that far away
    constexpr Vector2 kRaised{0, -0.155f}, kLowered{0, 0.025f};
    const Vector2 screen = Display::Size();
    auto* camera = GetCamera();
    if (!camera)
        return;
    // The tangent of half the width, times height over width, is that of half the height, so the
    // angle grows as the screen gets narrower. At 1920 x 1080 it comes to about 28 degrees and a
    // fieldOfView of 40 wins; at 1080 x 1920 it is 2 * atan(0.8), about 77 degrees.
    camera->fieldOfView =
        std::max<float>(fieldOfView, 2 * std::atan(kHalfWidth * screen.y / screen.x) / Maths::kDegreesToRadians);
    camera->lensShift = Display::IsUpright() ? kRaised : kLowered;
}

// The view and its models are kept, so the next MakeView only has to switch them on and compare.
void UINorwend::OnHidden() {
    if (NorwendView)
        NorwendView->GetObject().SetActive(false);
}

// The view hangs under the manager's root and not under this object, so it has to be taken away by
// hand. The manager may be gone before this.
void UINorwend::OnRemoved() {
    const auto manager = UIModelViewManager::GetInstance();
    if (manager && NorwendView)
        manager->ModelViewRoot().RemoveUIModelView(*NorwendView);
}

void UINorwend::MakeView() {
    constexpr std::uint32_t kNorwendObjectId = 0x80000030, kCoreObjectId = 0x80000041;
    const auto manager = UIModelViewManager::GetInstance();
    // Without a body nothing is made; the next showing tries again.
    if (!manager || !FieldNorwends::NorwendBodyInfo())
        return;
    if (!NorwendView) {
        NorwendView = manager->ModelViewRoot().AddUIModelView();
        if (!NorwendView)
            return;
        NorwendView->AddCharacterRootController();
        auto& camera = *NorwendView->GetCamera();
        // The camera stays off until OnMakeNorwendModel has something for it to show.
        camera.SetEnabled(false);
        picture->sourceCamera.Set(&camera.GetObject());
        NorwendLoader = GetObject().AddChild("NorwendLoader").Add<UIModelLoader>();
        NorwendLoader->Initialize(kNorwendObjectId, {this, &UINorwend::OnMakeNorwendModel});
        FacilityModelLoader = GetObject().AddChild("FacilityModelLoader").Add<UIModelLoader>();
        FacilityModelLoader->Initialize(kCoreObjectId, {this, &UINorwend::OnMakeNorwendCoreModel});
        // Place and rotation are set only when the view is made, so what the player has moved and
        // turned stays so when he comes back.
        NorwendView->ModelRoot->SetLocalPosition(norwendViewPosition);
        currentNorwendQuaternion = Quaternion::Euler(norwendRotation);
    }
    NorwendView->GetObject().SetActive(true);
    ShowOwn();
    CreateNorwendCore();
}

// ---- The Norwend

Camera* UINorwend::GetCamera() const {
    return NorwendView ? NorwendView->GetCamera() : nullptr;
}

// Only what differs from what is seen is built anew.
void UINorwend::ShowOwn() {
    const auto body = FieldNorwends::NorwendBodyInfo();
    const auto self = Norwend::Models::TheField::Self();
    if (!NorwendView || !body || !body->Data || !self)
        return;
    const auto& own = self->NorwendInfo;
    // The look is noted when a model is requested, not when it arrives. So it can match while
    // NorwendModel is still null, and there is nothing to repair; the whole is then loaded.
    if (NorwendModel && look == Look{body->Data->code, own.main_cover_code})
        NorwendLoader->RepairNorwend(*NorwendView->ModelRoot, 0, own.equipparts);
    else
        ResetUIModel(body->Data->code, self->NorwendLevel, own.main_cover_code, own.equipparts);
}

void UINorwend::ResetUIModel(std::uint64_t itemCode, std::uint32_t /*norwendLevel*/, std::uint64_t coverCode,
                             const Parts& partsStructs) {
    if (!NorwendView)
        return;
    if (NorwendModel) {
        // Taken before the model is destroyed, so that its successor faces the same way.
        currentNorwendQuaternion = NorwendModel->LocalRotation();
        NorwendModel->Destroy();
        NorwendModel = nullptr;
        cashedNorwendFieldData = nullptr;
    }
    // These colliders sat on the old model. With the list empty, NorwendEditOperation makes new
    // ones for the next.
    NorwendMeshCollider.clear();
    look = {itemCode, coverCode};
    NorwendLoader->LoadNorwend(0, itemCode, coverCode, partsStructs, "");
}

void UINorwend::OnMakeNorwendModel(std::uint32_t /*index*/, SceneObject* model, Component* /*motionController*/) {
    // Nobody else takes a model that arrives without a view, so it is destroyed here.
    if (!NorwendView)
        return model->Destroy();
    // When the same model is handed in again, its present rotation counts; otherwise the older one
    // saved here would turn it back.
    if (NorwendModel == model)
        currentNorwendQuaternion = model->LocalRotation();
    NorwendModel = *model;
    cashedNorwendFieldData = model->Get<NorwendFieldData>();
    NorwendView->AddModel(*model);
    NorwendView->GetCamera()->SetEnabled(true);
    model->SetLocalRotation(currentNorwendQuaternion);
    // Listeners read the model, its field data and the camera, so all three must be in place
    // before the events are raised.
    NotifyCreateEvolutionUI.Raise();
    NotifyCreateNorwendModel.Raise(*this);
    CreateNorwendCore();
}

// ---- Its core

Ptr<const NorwendData::NorwendLevelTableData> UINorwend::GetNorwendLevelData() {
    const auto self = Norwend::Models::TheField::Self();
    return FieldNorwends::NorwendBodyInfo() && self ? self->NorwendLevelData : nullptr;
}

void UINorwend::CreateNorwendCore() {
    const auto row = GetNorwendLevelData();
    if (!row || !NorwendView)
        return;
    // The core models are compared and not the rows: a new level with the same core loads nothing.
    // If the same core is neither there nor on its way, it is requested again.
    const bool isSame = norwendLevelData && norwendLevelData->coreModel == row->coreModel;
    if (isSame && (Core.HasModel() || FacilityModelLoader->IsLoading(0)))
        return;
    norwendLevelData = row;
    FacilityModelLoader->LoadNorwendFacility(0, row->coreModel);
}

void UINorwend::OnMakeNorwendCoreModel(std::uint32_t /*index*/, SceneObject* model, Component* /*motionController*/) {
    if (!NorwendView)
        return model->Destroy();
    Core.OnLoadModel(*NorwendView, *model);
    auto& body = model->Add<CapsuleCollider>();  // a finger finds it, small as it is here
    // Around a centre at height 1, a height of 2.2 reaches from -0.1 to 2.1 in the model's own
    // measure, before norwendCoreScale makes it smaller.
    body.center = {0, 1, 0};
    body.radius = 0.9f;
    body.height = 2.2f;
    Core.Root->SetLocalPosition(norwendCorePosition);
    Core.Root->SetLocalScale(norwendCoreScale);
}

// Before there is a view, this is the place where MakeView will put it.
Vector3 UINorwend::Place() const {
    return NorwendView ? NorwendView->ModelRoot->LocalPosition() : norwendViewPosition.Get();
}
void UINorwend::MoveTo(Vector3 place, float seconds) {
    if (!NorwendView)
        return;
    auto& way = TweenPosition::Begin(*NorwendView->ModelRoot, seconds, place);
    if (seconds > 0)
        return;
    // For 0 seconds the tween is switched off and the place set directly, so the root already
    // stands there when the call returns.
    way.SetEnabled(false);
    NorwendView->ModelRoot->SetLocalPosition(place);
}

// ---- Gestures

// What begins on a button or another window isn't meant for it.
bool UINorwend::Follows(const SceneObject* startUi) const {
    if (!IsOperation || !NorwendView)
        return false;
    // The very object on which the gesture began must be in the list; a null startUi matches none.
    for (const SceneObject& one : draggableObjects)
        if (&one == startUi)
            return true;
    return false;
}

void UINorwend::OnScreenDragged(SceneObject* startUi, SceneObject* /*hoverUi*/, Vector2 delta) {
    constexpr float kPerPixel = 0.015f, xLimit = 3, zFrontLimit = 9, zBackLimit = 14;
    if (!Follows(startUi))
        return;
    const Vector3 place = Place();
    // Sideways movement goes to x, upward movement to z, and the height stays. From x = 0, 100
    // pixels to the right give 1.5; 200 more would give 4.5 and are held at 3.
    NorwendView->ModelRoot->SetLocalPosition({Maths::Clamp(place.x + delta.x * kPerPixel, -xLimit, xLimit), place.y,
                                              Maths::Clamp(place.z + delta.y * kPerPixel, zFrontLimit, zBackLimit)});
}

void UINorwend::OnDraggedMouseRightButton(SceneObject* startUi, SceneObject* /*hoverUi*/, Vector2 delta) {
    if (Follows(startUi))
        TurnAround(Config::GetGameConfig().IsReverseCameraOperationLR.value() ? delta.x : -delta.x);
}

void UINorwend::OnPinched(SceneObject* startUi, Vector2 pos1, Vector2 pos2) {
    if (!Follows(startUi))
        return;
    const Vector2 line = pos1 - pos2;
    // The angle jumps where atan2 passes 180 degrees, which does no harm: from 179 to -179 the
    // difference is -358, and that is the same rotation as 2.
    const float angle = -std::atan2(line.y, line.x) / Maths::kDegreesToRadians;
    // The first call of a twist only notes the angle. OnScreenDragEnd forgets it, or the next
    // twist would begin with a leap.
    if (LastPinchedAngle)
        TurnAround(angle - *LastPinchedAngle);
    LastPinchedAngle = angle;
}

// Multiplied from the left, the rotation is about the parent's upright axis, however the model is
// tilted. Turn multiplies from the right and so uses the model's own axes.
void UINorwend::TurnAround(float degrees) {
    if (NorwendModel)
        NorwendModel->SetLocalRotation(Quaternion::Euler(0, degrees, 0) * NorwendModel->LocalRotation());
}
void UINorwend::Turn(Vector3 angles) {
    if (NorwendModel)
        NorwendModel->SetLocalRotation(NorwendModel->LocalRotation() * Quaternion::Euler(angles));
}

// ---- Editing

// They stand on the model itself: so a ray that meets the body finds what is known of it.
void UINorwend::NorwendEditOperation(bool isEdited) {
    if (!NorwendModel)
        return;
    // Made at the first call for a model and then only switched on and off.
    if (NorwendMeshCollider.empty())
        for (const auto* body : PartsOnBody::Bodies(*NorwendModel)) {
            auto& collider = NorwendModel->Add<MeshCollider>();
            collider.mesh = body->mesh;
            NorwendMeshCollider.emplace_back(collider);
        }
    for (const auto& collider : NorwendMeshCollider)
        collider->SetEnabled(isEdited);
    if (auto* motion = NorwendModel->Find<MotionController>())
        isEdited ? motion->PauseMotion() : motion->RestartMotion();
}

void UINorwend::SwitchNorwendPartsCollider() {
    if (!cashedNorwendFieldData)
        return;
    for (const auto& part : cashedNorwendFieldData->NorwendPartsData)
        if (auto* collider = part ? part->GetObject().Find<MeshCollider>() : nullptr)
            collider->SetEnabled(true);
}

// Undoes for each part what moving switches off, its mount and its collider. With null no part is
// left out.
void UINorwend::MountParts(const NorwendPartsFieldData* butOne) {
    if (!cashedNorwendFieldData)
        return;
    for (const auto& part : cashedNorwendFieldData->NorwendPartsData) {
        if (!part || part == butOne)
            continue;
        if (auto* mount = part->GetObject().Find<NorwendPartsController>())
            mount->SetEnabled(true);
        if (auto* collider = part->GetObject().Find<MeshCollider>())
            collider->SetEnabled(true);
    }
}

// As a child of the model, the part turns along with it.
void UINorwend::SetPartsToChild(SceneObject& parts) {
    if (NorwendModel)
        parts.SetParent(*NorwendModel);
}

void UINorwend::SetBlinkParts(NorwendPartsFieldData* partsData, bool isBlink) {
    auto* colors = partsData ? partsData->GetObject().Find<CharacterMaterialColorController>() : nullptr;
    if (colors && isBlink)
        colors->Add(Norwend::CharacterMaterialColorID::NorwendPartsSelected);
    else if (colors)
        colors->Delete(Norwend::CharacterMaterialColorID::NorwendPartsSelected);
}
