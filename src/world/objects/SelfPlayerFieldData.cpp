/*
 * Keeps the player's own character in step with the record it is given: the record decides which
 * character, avatar and scale are shown, and state changes and the end of equipment setup decide
 * which weapon slots are visible. Each frame, while enabled, it works out the fall velocity and
 * then counts down the colliders it has switched off on characters it touched. Level and battle
 * power are kept as cached values that change only through their own setters and recalculation.
 */
#include "SelfPlayerFieldData.h"

#include <algorithm>

#include "characters/actions/ActionIds.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "core/Utility.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "world/effects/EquipmentEffectController.h"
#include "world/objects/Places.h"
#include "world/states/ObjectStateController.h"

COMPONENT(Norwend::Zoz::SelfPlayerFieldData);

namespace Norwend::Zoz {

using ObjectState::OBJECT_STATE;
using Settings = GameSettingsHelper;

// ---- Who is shown

void SelfPlayerFieldData::Initialize(const Record& info) {
    IsVisible = true;
    PlayerInfo = info;
    // BaseInfo() reads from PlayerInfo, so the record has to be stored before this.
    Initialize(BaseInfo());
    UpdateInformation(info);
    // The handlers are added on each call, which is why Initialize may run only once; later
    // records go through UpdateInformation.
    if (StateCtrl) {
        StateCtrl->OnChangeState.Add(this, &SelfPlayerFieldData::OnChangeState);
    }
    if (EquipmentEffectCtrl) {
        EquipmentEffectCtrl->OnEndSetup.Add(this, &SelfPlayerFieldData::OnEndSetup);
    }
}

void SelfPlayerFieldData::UpdateInformation(const Record& info) {
    PlayerInfo = info;
    Name = BaseInfo().name;
    if (info.norwendinfo.main_body_serial)  // otherwise it has nothing new to tell
        NorwendInfo = info.norwendinfo;
    SetDisplayedCharacter(DisplayerCharacter(), BaseInfo().scale.x);
    SetActions(ACTION_ID::F_IDLE, ACTION_ID::F_RUN);
}

// All characters of the player fit through the same gaps.
void SelfPlayerFieldData::SetCharaData(std::uint64_t code, const Codes& avatar, float svModelScale,
                                       std::uint64_t costumeCode) {
    // The base goes first, since the radius and height below replace what it has set. A radius of
    // 0.4 at a scale of 1.5 gives a BodyRadius of 0.6. Only monsters get the fixed height as well.
    FieldCharacterData::SetCharaData(code, avatar, svModelScale, costumeCode);
    BaseBodyRadius = Settings::FieldCharacterRadiusPhysique();
    BodyRadius = BaseBodyRadius * SvModelScale;
    if (CharacterData && CharacterTableHelper::IsMonster(CharacterData->baseCharacterCode))
        ColliderHeight = Settings::FieldCharacterHeightPhysique();
}

std::uint64_t SelfPlayerFieldData::GetChangeStaffExpiredTime() const {
    return IsInUseChangeStaff() && !ChangeStaff().is_infinite ? ChangeStaff().expired_at : 0;
}
const std::vector<std::uint64_t>& SelfPlayerFieldData::CharacterAvatar() const {
    return IsInUseChangeStaff() ? ChangeStaff().avatar : DisplayerCharacter().avatar;
}

void SelfPlayerFieldData::OnUpdateAvatar(const CharacterInformation& characterInfo, std::uint64_t useItemCode) {
    // Stored before the character is rebuilt, because CharacterAvatar() and the other getters read
    // it from here.
    PlayerInfo.displayinfo.displayercharacter = characterInfo;
    Models::UserInfoModel::Get().FieldDisplayCharacterSerial = characterInfo.serial;
    SetDisplayedCharacter(characterInfo, BaseInfo().scale.x);
    if (StateCtrl)
        StateCtrl->ForceChangeStateAndUpdate(OBJECT_STATE::IDLE);
    ClearAttachedEffect();
    FieldSelfPlayerCharacter::RemakePlayerCharacter(*this, {.waitLoad = true});
    if (useItemCode)
        ShowChange();
}

void SelfPlayerFieldData::OnEndSetup() {
    UpdateSlotShowState();
    CallOnce(OnEndLoadingModels);
}

void SelfPlayerFieldData::SetVisible(bool visible) {
    // The base is called only when the value really changes; repeated calls with the same one end
    // here.
    if (std::exchange(IsVisible, visible) != visible)
        FieldCharacterData::SetVisible(visible);
}

// ---- Weapons. Those that another one hides aren't made.

void SelfPlayerFieldData::ShowSlots(bool all) {
    const std::uint64_t character = CharacterData ? CharacterData->baseCharacterCode : 0;
    // With `all`, the player's choice is passed over and both slots are shown, as during an
    // emotion.
    for (const auto slot : {SlotSwitchType::Main, SlotSwitchType::Sub})
        SwitchSlotShowState(static_cast<int>(slot), all || Utility::GetCharacterSlotShowState(character, slot));
}
void SelfPlayerFieldData::UpdateSlotShowState() {
    ShowSlots(isInEmotion_);
}

void SelfPlayerFieldData::OnRecvEmotion(std::uint32_t emotioncode, std::uint32_t subtargetobjectid) {
    // Set before the update, which reads it to decide whether to show both slots.
    isInEmotion_ = true;
    UpdateSlotShowState();
    FieldCharacterData::OnRecvEmotion(emotioncode, subtargetobjectid);
}
void SelfPlayerFieldData::OnChangeState(ObjectStateController&, OBJECT_STATE state) {
    // REACTION leaves the flag alone. The first other state clears it and restores the player's
    // choice of slots; later changes find it false and do nothing.
    if (state != OBJECT_STATE::REACTION && std::exchange(isInEmotion_, false))
        UpdateSlotShowState();
}

// ---- The Norwend

void SelfPlayerFieldData::SetNorwendExp(std::uint32_t exp) {
    // The same value is skipped only once level data is there; otherwise a first call with 0,
    // which norwendExp_ starts with, would never load it.
    if (NorwendLevelData && exp == norwendExp_)
        return;
    norwendExp_ = exp;
    NorwendLevelData = DatabaseAsset::GetInstance().GetNorwendLevelData(exp);
    NorwendLevel = OrEmpty(NorwendLevelData).level;
    Models::NorwendFacilityInstallModel::Get().NorwendExp = exp;
}

void SelfPlayerFieldData::NorwendExpNotify::Set(std::uint32_t oldExp, std::uint32_t newExp) {
    // The oldest value stays until Clear(): gains from 100 to 150 and then from 150 to 180 are
    // told as 100 to 180.
    if (!OldExp)
        OldExp = oldExp;
    NewExp = newExp;
}

// ---- Battles

std::uint32_t SelfPlayerFieldData::PartyBattlePower() {
    // 0 stands for not yet calculated. Without an active team it stays 0, and the next call tries
    // again; any other value is kept until somebody asks for a recalculation.
    if (partyBattlePower_ == 0)
        RecalculationTotalBattlePower();
    return partyBattlePower_;
}
void SelfPlayerFieldData::RecalculationTotalBattlePower() {
    if (const auto team = Models::BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam())
        partyBattlePower_ = BattlePowerUtility::GetPartyBattlePower(team);
}

bool SelfPlayerFieldData::CanPlayColosseum() {
    if (Models::EnigmaModel::Get().IsNowEnigmaMode() || !BlockManager::GetInstance())
        return false;
    const auto area = Models::UserInfoModel::Get().MasterAreaData();
    return area && area->colosseumStart == 0;
}

// ---- How it moves

bool SelfPlayerFieldData::IsSendMoveEnable() const {
    return IsEnable && !FieldScene::IsPlayingSpecialScene();
}

void SelfPlayerFieldData::OnFrame() {
    if (!IsEnable)
        return;
    UpdateCharacterCtrl();
    UpdateHideColliderInfoList();
}

// Needs a CharacterCtrl, which the caller has checked. The ray is cast only if the controller
// finds no ground and the settings allow it.
bool SelfPlayerFieldData::CheckGrounded() const {
    if (CharacterCtrl->IsGrounded() || !Settings::UseRaycastForMapHitCheck())
        return CharacterCtrl->IsGrounded();
    const Vector3 middle = GetObject().Position() + CharacterCtrl->center;
    return Places::Below(middle, CharacterCtrl->height / 2, CharacterCtrl->height).has_value();
}
void SelfPlayerFieldData::UpdateCharacterCtrl() {
    // Falling from 3 with a gravity of 10 for 0.1 seconds gives 4, up to the limit; ground resets
    // it to 0. While gravity is neglected the value stays as it was.
    if (CharacterCtrl && !IsGravityNeglect)
        FallVelocity = CheckGrounded() ? 0 : std::min(FallVelocity + Time::Delta() * FallGravity, FallVelocityLimit);
}

// ---- Who steps aside

static void SetCollider(const Ref<FieldObjectData>& object, bool isThere) {
    if (object && object->CharacterCtrl)
        object->CharacterCtrl->SetEnabled(isThere);
}

void SelfPlayerFieldData::SetColliderEnable(bool enable) {
    SetCollider(this, enable);
}

void SelfPlayerFieldData::OnTouchCharacter(FieldObjectData& target) {
    const float seconds = target.IsNpc()   ? Settings::FieldCharaHideColliderNpcRecoveryTime()
                          : target.IsMob() ? Settings::FieldCharaHideColliderMobRecoveryTime()
                                           : 0;
    // Whoever is neither NPC nor mob has 0 seconds and keeps its collider. One already listed is
    // not hidden again, even after its time is up, until OnUntouchCharacter removes it.
    if (seconds == 0 || !target.CharacterCtrl || hideColliderInfoList_.contains(target.ObjectID))
        return;
    hideColliderInfoList_[target.ObjectID] = {target, seconds};
    SetCollider(target, false);
}
void SelfPlayerFieldData::OnUntouchCharacter(FieldObjectData& target) {
    // Only a collider that was listed here is switched on again; others may be off for reasons of
    // their own.
    if (hideColliderInfoList_.erase(target.ObjectID))
        SetCollider(target, true);
}

void SelfPlayerFieldData::UpdateHideColliderInfoList() {
    for (auto entry = hideColliderInfoList_.begin(); entry != hideColliderInfoList_.end();) {
        auto& [target, left] = entry->second;
        // The target may have gone in the meantime. erase returns the next entry, so the loop must
        // not advance as well.
        if (!target || !target->CharacterCtrl) {
            entry = hideColliderInfoList_.erase(entry);
            continue;
        }
        // With 0.05 seconds left, a frame of 0.1 brings it to -0.05 and the collider returns. The
        // entry stays, and the first test keeps this from happening twice.
        if (left > 0 && (left -= Time::Delta()) <= 0)
            SetCollider(target, true);
        ++entry;
    }
}
void SelfPlayerFieldData::OnHidden() {
    // The list is emptied and each collider returned at once, without waiting for the remaining
    // time. SetCollider passes over targets that are gone.
    for (const auto& [id, info] : std::exchange(hideColliderInfoList_, {}))
        SetCollider(info.hitTarget, true);
}

std::uint32_t SelfPlayerFieldData::AccountID() const {
    return Models::UserInfoModel::Get().AccountId;
}

}  // namespace Norwend::Zoz
