/*
 * Builds a Norwend with its body, cover and parts in a model view of its own, and turns it. The
 * wish is kept in look_ and parts_, apart from the models, so it outlives hiding and reloading.
 * Load clears the models and starts a new Norwend; OnMakeNorwend receives it and passes the noted
 * parts to ShowPart, which loads them one by one. Whenever a part or the body changes, MountParts
 * places all parts again. Models arrive later than they are asked for, so each routine tests
 * norwend_ again after waiting.
 */
#include "UINorwendBattleEquipLoadCharacter.h"

#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/ModelPreviews.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/looks/PartsOnBody.h"
#include "characters/parts/CharaMaterialControl.h"
#include "core/LayerUtility.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "engine/Viewport.h"
#include "masterdata/EnumNames.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/norwendbattle/NorwendBattleFieldPartInfo.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleEquipLoadCharacter);

// ---- Its view

void UINorwendBattleEquipLoadCharacter::OnShown() {
    ResetNorwendTransform();
    const auto manager = UIModelViewManager::GetInstance();
    NorwendView = manager ? manager->ModelViewRoot().AddUIModelView() : nullptr;
    if (!NorwendView)
        return;
    NorwendView->AddCharacterRootController();
    auto& camera = *GetCamera();
    // Off until OnMakeNorwend has something to show.
    camera.SetEnabled(false);
    camera.fieldOfView = fieldOfView;
    picture->sourceCamera.Set(&camera.GetObject());
    if (look_.body)
        Load();  // it only made room for another window
}

void UINorwendBattleEquipLoadCharacter::OnHidden() {
    const auto manager = UIModelViewManager::GetInstance();
    // The manager may be gone already, and the view may never have been made.
    if (manager && NorwendView)
        manager->ModelViewRoot().RemoveUIModelView(*NorwendView);
    NorwendView = nullptr;
    norwend_ = nullptr;
    BonePosDict.clear();
}

Camera* UINorwendBattleEquipLoadCharacter::GetCamera() const {
    return NorwendView ? NorwendView->GetCamera() : nullptr;
}

// In parts of the screen.
Rect UINorwendBattleEquipLoadCharacter::StageOnScreen() const {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (!root)
        return {0, 0, 1, 1};
    // Two opposite corners are enough. From 200 to 1000 on a screen 1600 wide gives x 0.125 and a
    // width of 0.5.
    const auto corners = stage->WorldCorners();
    const auto onScreen = [&](Vector3 corner) { return root->ToScreen(Vector2(root->GetObject().ToLocal(corner))); };
    const Vector2 low = onScreen(corners[0]), high = onScreen(corners[2]), screen = Display::Size();
    return {low.x / screen.x, low.y / screen.y, (high.x - low.x) / screen.x, (high.y - low.y) / screen.y};
}

// ---- The Norwend

void UINorwendBattleEquipLoadCharacter::LoadNorwend(const Preset& preset) {
    look_ = {preset.NorwendBodyCode, preset.NorwendBaseCode, preset.NorwendCoverCode};
    Load();
    // While norwend_ is null, ShowPart only notes the part; OnMakeNorwend loads it later.
    for (const auto& [slot, part] : preset.EquipSetDataDict)
        ShowPart(part);
}

void UINorwendBattleEquipLoadCharacter::Load() {
    // The routines stop before the models go, or a late one could still add to a Norwend that is
    // being replaced. The infos in parts_ stay, for OnMakeNorwend to show again.
    loading_.Stop();
    changing_.Stop();
    for (auto& [slot, part] : parts_) {
        part.loading.Stop();
        UIUtility::DeleteObject(part.model);
        part.model = nullptr;
    }
    UIUtility::DeleteObject(norwend_);
    norwend_ = nullptr;
    BonePosDict.clear();
    const auto body = NorwendTableHelper::GetNorwendTableData(look_.body);
    // Without a view nothing is loaded, but look_ is kept and OnShown loads it then.
    if (!body || !NorwendView)
        return;
    constexpr std::uint32_t kObjectId = 0x80000050;
    loading_ = Start(ModelPreviews::MakeNorwendCharacter(NorwendModelData(body, static_cast<std::uint32_t>(look_.base)),
                                                         "", kObjectId, look_.cover, {},
                                                         {this, &UINorwendBattleEquipLoadCharacter::OnMakeNorwend}));
}

void UINorwendBattleEquipLoadCharacter::OnMakeNorwend(SceneObject* model, Component* /*motionController*/) {
    // The view may have closed while the model was made; nobody else would take the model then.
    if (!NorwendView)
        return model->Destroy();
    norwend_ = *model;
    NorwendView->AddModel(*model);
    // The model itself stays unturned, because OnFrame turns the root above it.
    model->SetLocalRotation({});
    GetCamera()->SetEnabled(true);
    // The names of the enum are also the names of the bones. A bone that the model lacks gets no
    // entry.
    for (const auto& value : NorwendData::kEnumValues<SlotPos>)
        if (auto* bone = model->FindDescendant(value.name))
            BonePosDict[static_cast<SlotPos>(value.value)] = *bone;
    PrepareBody();
    NorwendCharacter::SetZodoEffect(model->Get<NorwendObjectData>(), static_cast<std::uint32_t>(look_.base));
    // A copy, because ShowPart assigns to the very info that it would otherwise be reading from.
    // The models were cleared by Load, so each part with a model is loaded anew.
    for (const auto& [slot, part] : parts_)
        ShowPart(PartInfo(part.info));
}

// A finger meets the body itself.
void UINorwendBattleEquipLoadCharacter::PrepareBody() {
    if (const auto colors = CharaMaterialControl::Find(*norwend_))
        colors->charaMaterialControlType = CharaMaterialControlType::UI;
    // TouchBody needs these colliders for its ray. Since this runs again after a change of body,
    // renderers that have one are passed over.
    for (auto* body : norwend_->FindAllBelow<SkinnedRenderer>(true))
        if (!body->GetObject().Find<MeshCollider>())
            body->GetObject().Add<MeshCollider>().mesh = body->mesh;
}

void UINorwendBattleEquipLoadCharacter::ShowBody(std::uint64_t bodyCode) {
    look_.body = bodyCode;
    // Without a Norwend there is no body to exchange, so all of it is loaded; one that is on its
    // way with the old body is stopped by that.
    if (!norwend_)
        return Load();
    changing_.Stop();
    changing_ = Start(ChangeBody());
}
Routine UINorwendBattleEquipLoadCharacter::ChangeBody() {
    const auto row = NorwendTableHelper::GetNorwendTableData(look_.body);
    if (!row)
        co_return;
    const NorwendModelData model(row, static_cast<std::uint32_t>(look_.base));
    co_await CharacterModels::Preload(model);
    // The Norwend may have gone during the wait.
    auto* body = norwend_ ? CharacterModels::RecreateBodyModel(*norwend_, model) : nullptr;
    if (!body)
        co_return;
    // What was done for the old body is done again for the new one: the layer and colliders, then
    // the parts, then the cover.
    UIUtility::SetLayer(body, norwend_->layer);
    PrepareBody();
    MountParts();
    ShowCover(look_.cover);
}

void UINorwendBattleEquipLoadCharacter::ShowCover(std::uint64_t coverCode) {
    look_.cover = coverCode;
    if (norwend_)
        NorwendCharacter::CreateCoverMaterial(*norwend_, 0, coverCode);
    else
        Load();
}

// ---- Its parts

static std::uint32_t ModelOf(const UINorwendBattleEquipLoadCharacter::PartInfo& part) {
    // 0 stands for no model: an empty place, or a part without data.
    return part.ExtendData && !part.IsEmpty() ? OrEmpty(part.ExtendData->NorwendPartData).partModel : 0;
}

void UINorwendBattleEquipLoadCharacter::ShowPart(const PartInfo& info) {
    // A new place is entered with this same info, so isSame holds for it; having neither model nor
    // routine, it still goes on to the loading below.
    Part& part = parts_.try_emplace(info.Slot, Part{info, {}, {}}).first->second;
    const bool isSame = ModelOf(part.info) == ModelOf(info);
    part.info = info;
    if (isSame && part.model)
        return MountParts();
    // The running routine reads part.info again when it mounts, so a new position is taken up
    // without a restart.
    if (isSame && part.loading.IsRunning())
        return;
    part.loading.Stop();
    UIUtility::DeleteObject(part.model);
    part.model = nullptr;
    if (norwend_ && ModelOf(info))
        part.loading = Start(LoadPart(info.Slot));
    else if (norwend_)
        MountParts();  // what stood on it has lost its ground
}

Routine UINorwendBattleEquipLoadCharacter::LoadPart(Slot slot) {
    // The reference stays good across the wait: a map does not move its entries, and none is ever
    // erased from parts_.
    Part& part = parts_.at(slot);
    const NorwendModelCode look{ModelOf(part.info)};
    co_await CharacterModels::Preload(look);
    auto* model = norwend_ ? CharacterModels::Make(look) : nullptr;
    if (!model)
        co_return;
    model->name = "NorwendParts_" + NorwendData::EnumName(slot);
    model->SetActive(true);
    part.model = *model;
    MountParts();
}

// As in the battle; what finds no place there stands in the middle.
void UINorwendBattleEquipLoadCharacter::MountParts() const {
    // Needs norwend_. All parts go in together, each with whether it was put by hand, since
    // LetDown works on the whole list.
    std::vector<PartsOnBody::Part> onBody;
    for (const auto& [slot, part] : parts_)
        if (part.model)
            onBody.push_back({part.model.Get(), Mount(part)});
    PartsOnBody::LetDown(*norwend_, std::move(onBody));
}
bool UINorwendBattleEquipLoadCharacter::Mount(const Part& part) const {
    Norwend::Models::NorwendBattleFieldPartInfo place;
    place.CurrentSlot = part.info.Slot;
    place.CurrentSlotPos = part.info.SlotPos;
    place.BoneName = part.info.BoneName;
    place.CurrentSlotPositionOffset = part.info.CurrentSlotPositionOffset;
    place.CurrentSlotRotation = part.info.CurrentSlotRotation;
    // ExtendData is there: a part has a model only while ModelOf gives something other than 0,
    // which needs it.
    place.CBPartsData = part.info.ExtendData->NorwendBattlePartData;
    part.model->SetParent(*norwend_);
    // Back to a neutral pose first, so that mounting a part again does not start from its last
    // place.
    part.model->SetLocalPose({{}, {}, Vector3::One()});
    NorwendBattleParts::Mount(*part.model, *norwend_, place);
    UIUtility::SetLayer(part.model, norwend_->layer);
    return place.IsPutByHand();
}

SceneObject* UINorwendBattleEquipLoadCharacter::GetPart(Slot slot) const {
    const auto found = parts_.find(slot);
    return found == parts_.end() ? nullptr : found->second.model.Get();
}

SceneObject* UINorwendBattleEquipLoadCharacter::FindBoneObj(Vector3 position) const {
    float nearest = 100;
    SceneObject* found = nullptr;
    // A bone that is gone counts as far as the nearest so far, and so never wins. Nothing at 100
    // or beyond is found.
    for (const auto& [place, bone] : BonePosDict)
        if (const float distance = bone ? Distance(bone->Position(), position) : nearest; distance < nearest) {
            nearest = distance;
            found = bone.Get();
        }
    return found;
}

std::optional<Vector3> UINorwendBattleEquipLoadCharacter::TouchBody(Vector2 pixels) const {
    const auto* camera = GetCamera();
    // The ray meets one layer only, so other things in the scene do not get in the way.
    const auto hit =
        camera ? Physics::Raycast(camera->ScreenPointToRay(pixels), Physics::kEndless, LayerUtility::UiModel.Mask())
               : std::nullopt;
    return hit ? std::optional(hit->point) : std::nullopt;
}

// ---- How it turns

void UINorwendBattleEquipLoadCharacter::ResetNorwendTransform() {
    position_ = norwendViewPosition;
    rotation_ = norwendRotation;
}
void UINorwendBattleEquipLoadCharacter::UpdateNorwendTransform(Slot slot) {
    for (const auto& place : transformInfoList)
        if (place.slot == slot) {
            position_ = place.norwendPos;
            rotation_ = place.norwendRot;
            return;
        }
}

void UINorwendBattleEquipLoadCharacter::SetupHorizonalRotation(float speed) {
    potentialHorizonalRotSpeed = speed;
    // Loses the whole speed within one second: 6 degrees a frame are 3 after half a second.
    HorizonalRotDecreaseSpeed = -speed;
}
void UINorwendBattleEquipLoadCharacter::OnDrag(Vector2 delta) {
    constexpr float kPerPixel = -0.3f;
    // Each drag replaces the speed: 10 pixels to the right give -3 degrees a frame, and a drag
    // without sideways movement stops the turn.
    SetupHorizonalRotation(delta.x * kPerPixel);
}

void UINorwendBattleEquipLoadCharacter::OnFrame() {
    if (potentialHorizonalRotSpeed != 0) {
        const float speed = potentialHorizonalRotSpeed + HorizonalRotDecreaseSpeed * Time::Delta();
        // A changed sign means that the speed has passed zero, and it ends there instead of
        // turning back: 0.05 less 0.1 gives 0, not -0.05.
        potentialHorizonalRotSpeed = speed * potentialHorizonalRotSpeed > 0 ? speed : 0;
        rotation_.y += potentialHorizonalRotSpeed;
    }
    auto* camera = GetCamera();
    if (!camera)
        return;
    // Taken anew each frame, so the picture follows the stage when the layout moves.
    camera->part = StageOnScreen();
    camera->GetObject().SetLocalPosition(cameraPosition);
    NorwendView->ModelRoot->SetLocalPosition(position_);
    NorwendView->ModelRoot->SetLocalAngles(rotation_);
}
