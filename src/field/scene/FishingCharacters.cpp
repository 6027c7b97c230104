#include "FishingCharacters.h"

#include <algorithm>

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/FieldFishPlayerCharacter.h"
#include "characters/parts/FishingLine.h"
#include "core/NetworkManager.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "field/scene/FieldManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FishCharaType.h"
#include "masterdata/FishCharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Fishing.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/FieldFishCharcterData.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using NorwendData::FishCharaType;

FishingCharacters::FishingCharacters(FieldManager& field) : field_(field) {
    field_.OnDeleteObject.Add(this, &FishingCharacters::OnCheckFishCharcterDeleted);
}

static bool IsFairy(const NorwendData::FishCharacterData& row) {
    return row.fisherType == FishCharaType::Fairy;
}

// ---- The player's own

bool FishingCharacters::IsInPlaceOfPlayer() const {
    return selfRow_ && !IsFairy(*selfRow_);
}
void FishingCharacters::HideSelfCharacter(bool hide) {
    if (field_.Self)
        field_.Self->GetObject().SetActive(!hide);
}

void FishingCharacters::SetFishCharaObjActive(bool active) {
    if (!active) {
        if (self_)
            self_->GetObject().SetActive(false);
        return;
    }
    if (self_ && !self_->IsCostumeChanged()) {
        self_->GetObject().SetActive(true);
        self_->linkedFieldObjectData = *field_.Self;  // who may be another one than the last time
        return OnSelfLoaded();
    }
    DeleteSelfFishCharacter();
    CreateFishingCharacter();
}
void FishingCharacters::ReSelfCreateFishingCharacter() {
    DeleteSelfFishCharacter();
    CreateFishingCharacter();
}
void FishingCharacters::DeleteSelfFishCharacter() {
    if (const auto gone = std::exchange(self_, nullptr))
        gone->DeleteThisObject();
    selfRow_ = nullptr;
}

bool FishingCharacters::IsUsable(const NorwendData::FishCharacterData& row) {
    const auto& inventory = Models::ItemInventoryModel::Get();
    if (row.isNpc)
        return true;
    if (IsFairy(row))
        return !row.requiredItemCode || inventory.HasItem(row.requiredItemCode);
    return row.fisherType == FishCharaType::Character && inventory.GetCharacterFromBase(row.baseCode);
}

// None when the player has nobody of that kind.
static std::optional<FieldFishPlayerCharacter::Record> FisherOf(std::uint32_t tableCode) {
    const auto row = FishingTableHelper::GetFishCharacterData(tableCode);
    if (!row || !FishingCharacters::IsUsable(*row))
        return std::nullopt;
    FieldFishPlayerCharacter::Record fisher{.row = row};
    fisher.rodCode = static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentRod.value());
    const auto owned = Models::ItemInventoryModel::Get().GetCharacterFromBase(row->baseCode);
    const bool isOwnFigure = owned && CharacterTableHelper::IsAvatar(owned->Data);
    if (!owned || (row->isNpc && !isOwnFigure)) {
        fisher.characterCode = OrEmpty(CharacterTableHelper::GetBaseCharacterData(row->baseCode)).code;
        return fisher;
    }
    fisher.characterCode = OrEmpty(owned->Data).code;
    fisher.costumeCode = owned->CostumeCode();
    if (isOwnFigure)
        fisher.avatar = owned->Avatars;
    return fisher;
}

// Whoever has left the player meanwhile makes room for the usual one.
void FishingCharacters::CreateFishingCharacter() {
    auto& chosen = Config::GetGameConfig().CurrentFishCharacterTableCode;
    auto fisher = FisherOf(static_cast<std::uint32_t>(chosen.value()));
    if (!fisher) {
        chosen.Delete();
        fisher = FisherOf(static_cast<std::uint32_t>(chosen.value()));
    }
    if (!fisher || !field_.Self)
        return;
    selfRow_ = fisher->row;
    self_ = FieldFishPlayerCharacter::MakePlayerCharacter(*fisher,
                                                          {this, [this](ObjectStateController&) { OnSelfLoaded(); }});
    self_->linkedFieldObjectData = *field_.Self;
    field_.characterRoot->AddSelfCharacter(self_->GetObject());
    UpdateFishTransfrom(*self_, *selfRow_, *field_.Self);
    if (self_->MotionCtrl)  // at once, before anybody could know it
        OnSelfLoaded();
}
void FishingCharacters::OnSelfLoaded() {
    if (!self_ || !field_.Self)
        return;
    UpdateFishTransfrom(*self_, *selfRow_, *field_.Self);
    SendNotifyChangeToFishMode();
    OnSelfReady();
}
void FishingCharacters::SendNotifyChangeToFishMode() const {
    NetworkManager::SenderCL([&](auto& sender) {
        const auto rod = static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentRod.value());
        sender.C2A_request_fishing_mode(selfRow_->code, rod, self_->costumeCode);
    });
}

// A fairy keeps away from its owner's body.
void FishingCharacters::UpdateFishTransfrom(FieldFishCharcterData& fisher, const NorwendData::FishCharacterData& row,
                                            FieldObjectData& owner) const {
    Vector3 place = owner.GetObject().Position();
    if (IsFairy(row)) {
        const Vector3 offset(row.fairyOffsetX, row.fairyOffsetY, row.fairyOffsetZ);
        const float apart = OrEmpty(owner.charaData()).radiusPhysique + fisher.BodyRadius;
        place += Places::Direction(place, owner.GetObject().ToWorld(offset)) * std::max(apart, offset.Length());
    }
    fisher.GetObject().SetPosition(place);
    fisher.UpdateFishCharacterRotation();
}

void FishingCharacters::LookAtTouchedFishingDropPoint(Vector3 point) const {
    const auto yaw = self_ ? Places::Yaw(self_->GetObject().Position(), point) : std::nullopt;
    if (!yaw)
        return;
    if (self_->StateCtrl)
        self_->StateCtrl->SetFreeRotateAngle(*yaw);
    if (!IsInPlaceOfPlayer() && field_.Self && field_.Self->StateCtrl)
        field_.Self->StateCtrl->SetFreeRotateAngle(*yaw);
}

// ---- Those of others

FieldFishCharcterData* FishingCharacters::GetOtherFishingCharacter(std::uint32_t objectId) const {
    const auto found =
        std::find_if(others_.begin(), others_.end(), [&](const Other& other) { return other.objectId == objectId; });
    return found == others_.end() ? nullptr : found->fisher.Get();
}

void FishingCharacters::OnCharacterChangeToFisher(std::uint32_t objectId, std::uint64_t fishCharaCode,
                                                  std::uint64_t rodCode, std::uint64_t costumeCode) {
    constexpr int kNobody = 2;
    const auto player = field_.FindCharacter(objectId);
    if (!player || Config::GetGameConfig().DisplayAnotherPlayerType.value() == kNobody)
        return;
    if (auto* fisher = GetOtherFishingCharacter(objectId)) {  // his line is in again
        fisher->WaitForMotion(0, {});
        if (auto* line = fisher->GetObject().Find<FishingLine>())
            line->end = std::nullopt;
        if (fisher->ActionCtrl)
            fisher->ActionCtrl->StartAction(ACTION_ID::F_FISH_IDLE);
        fisher->UpdateFishCharacterRotation();
        return;
    }
    const auto row = FishingTableHelper::GetFishCharacterData(static_cast<std::uint32_t>(fishCharaCode));
    if (!row)
        return;
    const std::uint64_t character = OrEmpty(CharacterTableHelper::GetBaseCharacterData(row->baseCode)).code;
    FieldFishPlayerCharacter::Record record{.row = row,
                                            .characterCode = character,
                                            .rodCode = rodCode,
                                            .costumeCode = costumeCode,
                                            .isSelf = false,
                                            .objectId = objectId};
    if (const auto* owner = dynamic_cast<const AnotherPlayerFieldData*>(player.Get()))
        if (const auto& shown = owner->PlayerInfo.displayinfo.displayercharacter; shown.code == character)
            record.avatar = shown.avatar;
    auto& fisher = FieldFishPlayerCharacter::MakePlayerCharacter(
        record, {this, [this, objectId, row](ObjectStateController&) {
                     if (auto* loaded = GetOtherFishingCharacter(objectId))
                         OnOtherLoaded(*loaded, row);
                 }});
    fisher.linkedFieldObjectData = *player;
    field_.characterRoot->AddPlayerCharacter(fisher.GetObject());
    others_.push_back({fisher, row, objectId});
    OnOtherLoaded(fisher, row);
}
void FishingCharacters::OnOtherLoaded(FieldFishCharcterData& fisher, Row row) {
    const auto& player = fisher.linkedFieldObjectData;
    if (!player)
        return;
    UpdateFishTransfrom(fisher, *row, *player);
    if (!IsFairy(*row))
        player->GetObject().SetActive(false);
    const bool isFirst = fisher.IsVisibleInField != player->IsVisibleInField;
    fisher.IsVisibleInField = player->IsVisibleInField;
    fisher.GetObject().SetActive(player->IsVisibleInField);
    const auto effects = EffectRootController::FindEffectRoot();
    if (effects && isFirst && player->IsVisibleInField)
        effects->CreateEffectToController({.id = EffectID::FishingTransform, .position = fisher.GetObject().Position()},
                                          {});
}

void FishingCharacters::OnRecvOtherFishCharaStart(std::uint32_t objectId, Vector3 target) {
    auto* fisher = GetOtherFishingCharacter(objectId);
    if (!fisher || !fisher->IsVisibleInField || !fisher->linkedFieldObjectData)
        return;
    const auto move = [fisher](MOTION_ID motion) {
        if (fisher->MotionCtrl)
            fisher->MotionCtrl->RequestMotion(motion);
    };
    const auto lay = [fisher](std::optional<Vector3> end) {
        if (auto* line = fisher->GetObject().Find<FishingLine>())
            line->end = end;
    };
    move(MOTION_ID::F_FISH_THROW);
    lay(std::nullopt);
    fisher->WaitForMotion(GameSettingsHelper::FishCastingTime() / 1000, {fisher, [move, lay, target] {
                                                                             move(MOTION_ID::F_FISH_WAIT);
                                                                             if (Places::IsNumber(target))
                                                                                 lay(target);
                                                                         }});
    auto& player = *fisher->linkedFieldObjectData;
    const auto yaw = Places::IsNumber(target) ? Places::Yaw(player.GetObject().Position(), target) : std::nullopt;
    if (!yaw)
        return;
    if (fisher->StateCtrl)
        fisher->StateCtrl->SetFreeRotateAngle(*yaw);
    if (player.StateCtrl && player.GetObject().IsActiveInHierarchy())
        player.StateCtrl->SetFreeRotateAngle(*yaw);
}

void FishingCharacters::Remove(std::uint32_t objectId, bool isPlayerBack) {
    const auto found =
        std::find_if(others_.begin(), others_.end(), [&](const Other& other) { return other.objectId == objectId; });
    if (found == others_.end())
        return;
    const auto fisher = found->fisher;
    others_.erase(found);
    if (!fisher)
        return;
    if (isPlayerBack && fisher->linkedFieldObjectData)
        fisher->linkedFieldObjectData->GetObject().SetActive(true);
    fisher->DeleteThisObject();
}
void FishingCharacters::OnCheckFishCharcterDeleted(FieldObjectData& one) {
    Remove(one.ObjectID, false);
}
void FishingCharacters::OnCheckFishCharacterMoved(std::uint32_t objectId) {
    Remove(objectId, true);
}
void FishingCharacters::UpdateOtherFishCharacter() {
    for (const auto& other : std::vector<Other>(others_)) {
        if (!other.fisher || !other.fisher->linkedFieldObjectData) {
            Remove(other.objectId, false);
            continue;
        }
        const bool isVisible = other.fisher->linkedFieldObjectData->IsVisibleInField;
        if (std::exchange(other.fisher->IsVisibleInField, isVisible) == isVisible)
            continue;
        if (!isVisible)
            other.fisher->UpdateFishCharacterRotation();
        other.fisher->GetObject().SetActive(isVisible);
    }
}
void FishingCharacters::DeleteOtherFishCharacter() {
    while (!others_.empty())
        Remove(others_.back().objectId, false);
}

}  // namespace Norwend::Zoz
