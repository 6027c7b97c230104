/*
 * Loads the parts that a Norwend wears in battle, hangs each on a bone and destroys them again.
 * The controller sorts the part infos into an array indexed by slot, and MakeNorwendParts then
 * makes the models one after another. Loading takes time, in which the owner may vanish or a part
 * be hidden, so both are looked at again after the waits. A place without a model is a normal
 * state that showing, clearing and muzzle queries allow for.
 */
#include "NorwendBattleFieldPartsController.h"

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/PartsOnBody.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "engine/Rendering.h"
#include "masterdata/EnumNames.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartSlotPos.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattlePartsRecommendTransformData.h"
#include "masterdata/NorwendPartsData.h"
#include "protocol/equip_norwend_parts_struct.h"
#include "world/objects/NorwendBattlePartsFieldData.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattlePartSlotPos;

// ---- One place

Routine NorwendBattleFieldPartCharacter::MakeNorwendPart(Ref<NorwendBattleBattleData> owner) {
    // An info without a table row has no model to load; the place keeps the info but stays without
    // a model.
    if (!partInfo->PartsData)
        co_return;
    const NorwendModelCode look{partInfo->PartsData->partModel};
    co_await CharacterModels::Preload(look);
    // The owner may have gone while the model was loading, and then none is made.
    auto* model = owner ? CharacterModels::Make(look) : nullptr;
    if (!model)
        co_return;
    model->name = "NorwendParts_" + NorwendData::EnumName(partInfo->CurrentSlot) + "_" +
                  std::to_string(partInfo->PartsData->code);
    model->SetActive(true);
    fieldPartData = model->Add<NorwendBattlePartsFieldData>();
    fieldPartData->Initialize({}, partInfo->PartsData);
    fieldPartData->ColorCtrl = model->Require<CharacterMaterialColorController>();
    // The part listens to the owner's colour, so both sides need a colour control. Lacking either,
    // it just keeps its own look.
    if (const auto colors = CharaMaterialControl::Find(*model); colors && owner->ColorCtrl)  // a hit is seen on all
        owner->ColorCtrl->SyncMaterialColor.Add(colors.Get(), &CharaMaterialControl::OnUpdateParameter);
    NorwendBattleParts::Mount(*model, owner->GetObject(), *partInfo);
    fieldPartData->SetLayer(LayerUtility::Default.Layer());
    // ShowPart may have come during the loading, when it could only note the wish; now it is
    // carried out.
    ShowPart(IsVisuable);
}

void NorwendBattleFieldPartCharacter::ShowPart(bool show) {
    IsVisuable = show;
    if (fieldPartData)
        fieldPartData->GetObject().SetActive(show);
}
std::optional<Vector3> NorwendBattleFieldPartCharacter::FirePos() const {
    if (!fieldPartData)
        return {};
    Vector3 muzzle;
    // Fewer than three values count as no offset, and the part's own origin serves as muzzle.
    if (const auto row = partInfo->CBPartsData; row && row->muzzleOffset.size() >= 3)
        muzzle = {row->muzzleOffset[0], row->muzzleOffset[1], row->muzzleOffset[2]};
    // The offset is local to the part, so the point follows the bone as it moves and turns.
    return fieldPartData->GetObject().ToWorld(muzzle);
}
void NorwendBattleFieldPartCharacter::Clear() {
    if (fieldPartData)
        fieldPartData->GetObject().Destroy();
    partInfo = nullptr;
    // A hidden place has to forget that, or the next part put there would start unseen.
    IsVisuable = true;
}

// ---- All of them

NorwendBattleFieldPartsController::NorwendBattleFieldPartsController(NorwendBattleBattleData& owner, const Infos& parts)
    : owner_(owner) {
    // An info whose slot lies outside the array is dropped, and of two for one slot the later
    // stays.
    for (const auto& part : parts)
        if (auto* place = GetPartCharacter(part->CurrentSlot))
            place->partInfo = part;
}
Routine NorwendBattleFieldPartsController::MakeNorwendParts() {
    for (auto& place : PartsCharacter)
        if (place.partInfo)
            co_await place.MakeNorwendPart(owner_);
    // The owner is needed below, and any of the waits above may have outlasted him.
    if (!owner_)
        co_return;
    std::vector<PartsOnBody::Part> onBody;
    for (const auto& place : PartsCharacter)
        if (place.fieldPartData)
            onBody.push_back({&place.fieldPartData->GetObject(), place.partInfo->IsPutByHand()});
    PartsOnBody::LetDown(owner_->GetObject(), std::move(onBody));
    // A loop of its own, so that no recoil is prepared before all parts have been through LetDown.
    for (const auto& place : PartsCharacter)
        if (place.fieldPartData)
            place.fieldPartData->InitializeFireRecoil();
}
NorwendBattleFieldPartCharacter* NorwendBattleFieldPartsController::GetPartCharacter(Slot slot) {
    // A negative slot would turn into a huge number here and fail the same test as one past the
    // end.
    const auto place = static_cast<std::size_t>(slot);
    return place < PartsCharacter.size() ? &PartsCharacter[place] : nullptr;
}
void NorwendBattleFieldPartsController::ShowSlot(Slot slot, bool show) {
    if (auto* place = GetPartCharacter(slot))
        place->ShowPart(show);
}
Vector3 NorwendBattleFieldPartsController::GetFirePos(Slot slot) {
    const auto* place = GetPartCharacter(slot);
    // value_or works out the owner's position in any case, so he has to exist even if the part has
    // a muzzle.
    return (place ? place->FirePos() : std::nullopt).value_or(owner_->GetObject().Position());
}
void NorwendBattleFieldPartsController::ClearParts() {
    for (auto& place : PartsCharacter)
        place.Clear();
}

// ---- Mounts

void NorwendBattleParts::Mount(SceneObject& part, SceneObject& norwend,
                               const Norwend::Models::NorwendBattleFieldPartInfo& info) {
    // Gives false before it touches the part, so that another bone can be tried after a miss.
    const auto hang = [&](const std::string& bone, Vector3 offset, Vector3 angles) {
        auto* mount = norwend.FindDescendant(bone);
        if (!mount)
            return false;
        part.SetParent(*mount);
        part.SetLocalPosition(offset);
        part.SetLocalAngles(angles);
        return true;
    };
    // FREE means that the info names the bone itself; for other places the enum value's name is
    // the bone's name.
    const bool isFree = info.CurrentSlotPos == NorwendBattlePartSlotPos::FREE;
    // The first attempt happens inside this condition, and success ends the function. Only a FREE
    // part goes on to the recommendation; one with a fixed place whose bone is missing stays where
    // it is.
    if (hang(isFree ? info.BoneName : NorwendData::EnumName(info.CurrentSlotPos), info.CurrentSlotPositionOffset,
             info.CurrentSlotRotation) ||
        !isFree || !info.CBPartsData || info.CBPartsData->recommendSlotTransformList.empty())
        return;
    const auto& usual = info.CBPartsData->recommendSlotTransformList[0];
    // A list with fewer than three values counts as zeros instead of being read past its end.
    const auto vector = [](const auto& values) {
        return values.size() >= 3 ? Vector3(values[0], values[1], values[2]) : Vector3();
    };
    hang(NorwendData::EnumName(usual.slotPos), vector(usual.positionOffset), vector(usual.rotation));
}
