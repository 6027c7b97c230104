/*
 * Turns taps, held presses and automatic fire into shots of the player's weapons, and moves the
 * sight along with them. InitializeFireSystem needs the Norwend to be there; it fills the buttons
 * and chooses the first armed one. From then on two paths lead to RequestFireSkillbutton: the
 * chosen weapon fires directly, while Fire takes the slot in turn and moves the turn on. OnFrame
 * counts down one timer, currentAutoFireChangeTime_, which serves the pause between shots, the
 * wait of a held button and the return of the turn to the chosen weapon.
 */
#include "NorwendBattleHUDFire.h"

#include <algorithm>

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAim.h"
#include "NorwendBattleHUDAutoAim.h"
#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleTuning.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattlePartActionType.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "ui/widgets/UIObjectShakeController.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

COMPONENT(NorwendBattleHUDFire);

using Norwend::Zoz::Config;
using NorwendData::NorwendBattlePartActionType;
using enum NorwendData::NorwendBattleBulletType;
using AimState = NorwendBattleHUDAutoAim::AutoAimState;

// A missing part counts as one without an action mode.
static bool HasActionMode(Ptr<const NorwendData::NorwendBattlePartsData> part) {
    return part && part->actionMode != NorwendBattlePartActionType::Noth;
}

// The index in this array is the slot number, on which InitializeFireSystem, Fire and
// IsEnemyInSight rely, so the order must stay.
std::array<Ref<UINorwendBattleHUDSkillButton>, 3> NorwendBattleHUDFire::AttackButtons() const {
    return {primarySkillButton.Get(), secondarySkillButton.Get(), tertiarySkillButton.Get()};
}
bool NorwendBattleHUDFire::IsSkillButton(const SceneObject& touched) const {
    // The finger may meet a child of a button, so its place in the hierarchy is asked and not its
    // identity.
    const auto isTouched = [&](const SceneObject& button) { return touched.IsBelow(button); };
    return isTouched(*fireButtonRootObj) || isTouched(actionSkillButton->GetObject()) ||
           isTouched(primarySkillButton->GetObject()) || isTouched(secondarySkillButton->GetObject()) ||
           isTouched(tertiarySkillButton->GetObject());
}

// ---- The player's Norwend

void NorwendBattleHUDFire::OnShown() {
    centerTargetSightHitMarker->SetActive(false);
    if (!Battle())
        return;
    Follow(Battle()->Hits->onSelfHit, &NorwendBattleHUDFire::ShowHitMarker);
    Follow(Battle()->onChangeCameraMode, &NorwendBattleHUDFire::OnChangeCameraMode);
    // Following brings the later changes; the mode already in force is applied here, or scope and
    // sight would keep their old state until the next one.
    OnChangeCameraMode(Battle()->CurrentCameraMode());
}
void NorwendBattleHUDFire::OnHidden() {
    // A hold cut off by hiding would otherwise still count afterwards, and the next press would
    // fire without its wait.
    isPressed_ = isTapedFireButton_ = false;
}
void NorwendBattleHUDFire::OnChangeCameraMode(NorwendBattleCameraMode mode) {
    UIUtility::SetActive(scopeShakeController, mode == NorwendBattleCameraMode::SniperPlay);
    aimSightRootWidget->SetActive(mode == NorwendBattleCameraMode::NormalPlay);
}
void NorwendBattleHUDFire::OnOptionUpdate() {
    auto& config = Config::GetGameConfig();
    // A tutorial keeps the fire button whatever the player has set; without a battle the setting
    // stands.
    noneFireButtonMode_ = config.NorwendBattleNoneFireButtonMode.value() && !(Battle() && Battle()->IsTutorial());
    fullAutoFireMode_ = config.NorwendBattleFullAutoFireMode.value();
    fireButtonRootObj->SetActive(!noneFireButtonMode_);
}

void NorwendBattleHUDFire::InitializeFireSystem() {
    const auto self = Self();
    if (!self)
        return;
    auto& data = *self->BattleData;
    // OnClickSkill takes a click on the chosen button for a second one and leaves early. Without
    // this reset, a Norwend set up again could leave the input with its former skill and part.
    selectedSkillButton_ = nullptr;
    bool isActionPossible = false;
    const auto buttons = AttackButtons();
    for (std::size_t slot = 0; slot < buttons.size(); ++slot) {
        const auto place = static_cast<SkillButton::PartsSlot>(slot);
        auto* parts = data.FieldPartsController.get();
        buttons[slot]->Setup(place, parts ? parts->GetPartCharacter(place) : nullptr, data.SkillDataDict[slot],
                             {this, &NorwendBattleHUDFire::OnClickSkill});
        buttons[slot]->ClearBuffEffect();
        isActionPossible |= HasActionMode(buttons[slot]->PartsData);
    }
    actionSkillButton->Setup(data.ActionSkill, {this, &NorwendBattleHUDFire::OnClickActionButton});
    partActionModeBtnSprite->SetActive(isActionPossible);
    // The lowest slot with a skill is chosen; where none has one, the selection stays null.
    const auto armed = std::find_if(buttons.begin(), buttons.end(), [](const auto& one) { return one->SkillData; });
    if (armed != buttons.end())
        OnClickSkill(**armed);
}

// A first click chooses a weapon; a second on the same one fires it, but only in the mode without
// a fire button. Either way the turn starts again from this slot. The selection has to be stored
// before ResetAutoFireSlotId, which reads the slot from it.
void NorwendBattleHUDFire::OnClickSkill(SkillButton& button) {
    auto& input = *Battle()->Input;
    if (input.IsSelfChangingToAction())
        return;
    if (selectedSkillButton_ == &button) {
        if (noneFireButtonMode_) {
            RequestFireSelectingSkill();
            ResetAutoFireSlotId();
        }
        return;
    }
    if (button.IsSelectableSkill())
        return;
    selectedSkillButton_ = button;
    for (const auto& one : AttackButtons())
        one->OnSkillSelected(button);
    input.SetupCurrentSkill(button.SkillData, button.PartsData);
    ResetAutoFireSlotId();
    // Asked only after the input has the new part: when that part has no action mode, an aim still
    // held from the former weapon is given up.
    if (input.UsablePartActionMode() == NorwendBattlePartActionType::Noth && input.IsSelfCharaAdsMode())
        input.RequestChangeAdsMode(false);
    UIUtility::SetActive(centerTargetSightShakeController, button.SkillData->bulletType != Sniper);
}

// If the current part has no action mode, the first slot with both a skill and such a part is
// chosen before the request is made. Where no slot is able, nothing is requested.
void NorwendBattleHUDFire::OnClickPartActionMode() {
    auto& input = *Battle()->Input;
    if (input.UsablePartActionMode() == NorwendBattlePartActionType::Noth) {
        const auto buttons = AttackButtons();
        const auto able = std::find_if(buttons.begin(), buttons.end(),
                                       [](const auto& one) { return one->SkillData && HasActionMode(one->PartsData); });
        if (able == buttons.end())
            return;
        OnClickSkill(**able);
    }
    input.RequestActivePartActionMode();
}

// ---- What the battle asks

void NorwendBattleHUDFire::ReloadMagazineAttackSkills(float percentage) {
    for (const auto& button : AttackButtons())
        button->ReloadMagazine(percentage);
}
bool NorwendBattleHUDFire::IsConsumedBullet() const {
    const auto buttons = AttackButtons();
    return std::any_of(buttons.begin(), buttons.end(), [](const auto& one) { return one->IsConsumedBullet(); });
}
void NorwendBattleHUDFire::ResetAllSkills() {
    for (const auto& button : AttackButtons())
        button->ResetSkill();
    actionSkillButton->ResetSkill();
}
void NorwendBattleHUDFire::SetSniperBulletTargetCache() {
    if (!selectedSkillButton_ || !selectedSkillButton_->SkillData)
        return;
    // SlotInTurn returns this slot while the player aims through the scope, so the fire button
    // keeps to the weapon whose bullet size the stored target was found with.
    adsFireSlotId_ = static_cast<std::uint32_t>(selectedSkillButton_->Slot);
    Battle()->StraightShotTarget = Menu().aim->GetStraightTargetPos(selectedSkillButton_->SkillData->bulletSize);
}

// ---- Whose turn it is

bool NorwendBattleHUDFire::CanFire() const {
    return IsPlaying() && !Battle()->IsVisitor && !Battle()->IsSelfDead();
}
void NorwendBattleHUDFire::ResetAutoFireSlotId() {
    currentAutoFireSlotId_ = selectedSkillButton_ ? static_cast<std::uint32_t>(selectedSkillButton_->Slot) : 0;
}
// The aimed slot replaces the turn only while the part's mode is AdsMode and the camera is in
// SniperPlay. The turn itself is kept apart in currentAutoFireSlotId_, and Fire moves it on even
// then.
std::uint32_t NorwendBattleHUDFire::SlotInTurn() const {
    const bool isAiming = Battle()->Input->UsablePartActionMode() == NorwendBattlePartActionType::AdsMode &&
                          Battle()->CurrentCameraMode() == NorwendBattleCameraMode::SniperPlay;
    return isAiming ? adsFireSlotId_ : currentAutoFireSlotId_;
}

void NorwendBattleHUDFire::OnFrame() {
    constexpr float max_auto_fire_index_reset_time = -3;
    hitMarkerTimeLeft_ -= Time::Delta();
    if (hitMarkerTimeLeft_ <= 0)
        centerTargetSightHitMarker->SetActive(false);
    UpdateCenterSightScale();
    if (!IsPlaying())
        return;
    // The timer rests once it has reached -3, so the turn is put back once in a pause and not in
    // each frame. From -2.99, a frame of 0.02 s gives -3.01: the slot is reset now, and the next
    // frame skips this block.
    if (currentAutoFireChangeTime_ > max_auto_fire_index_reset_time) {
        currentAutoFireChangeTime_ -= Time::Delta();
        // The press has outlasted its wait; from here on FireSkillAuto fires for it until the
        // button is let go.
        if (currentAutoFireChangeTime_ < 0 && isPressed_) {
            isPressed_ = false;
            isTapedFireButton_ = true;
        }
        if (currentAutoFireChangeTime_ <= max_auto_fire_index_reset_time)
            ResetAutoFireSlotId();
    }
    UpdateFullAutoFire();
}

void NorwendBattleHUDFire::OnPressingFire(bool isHeld) {
    if (isHeld)
        FireSkillAuto(false, true);
    else
        isPressed_ = isTapedFireButton_ = false;
}
// A held button comes here each frame. With the timer below 0, the first call only marks the press
// and sets the timer to 0.5 s; OnFrame turns the mark into isTapedFireButton_ when that has run
// out, and later calls fire whenever the timer is at 0 or less. A press of 0.3 s therefore fires
// nothing on this path. Automatic fire passes isPressing as false and skips the wait.
void NorwendBattleHUDFire::FireSkillAuto(bool isBaseOnAutoAim, bool isPressing) {
    constexpr float start_check_time = 0.5f;
    if (!isPressing || isTapedFireButton_) {
        if (CanFire() && currentAutoFireChangeTime_ <= 0)
            Fire(true, isBaseOnAutoAim);
    } else if (currentAutoFireChangeTime_ < 0) {
        isPressed_ = true;
        currentAutoFireChangeTime_ = start_check_time;
    }
}

void NorwendBattleHUDFire::Fire(bool isAutoFire, bool isBaseOnAutoAim) {
    const auto buttons = AttackButtons();
    auto& button = *buttons[SlotInTurn() % buttons.size()];
    // Fire that relies on auto aim needs a weapon that allows it and a state other than
    // Untargeting; other calls pass without either.
    const bool isAimed = !isBaseOnAutoAim || (button.IsCanAutoFire && Menu().autoAim->State() != AimState::Untargeting);
    if (button.SkillData && isAimed) {
        RequestFireSkillbutton(button, isAutoFire);
        // The pause starts even if RequestFireSkillbutton declines, as when the weapon cannot fire
        // yet. A slot that is passed over starts none, so the next one can be tried at the next
        // call.
        currentAutoFireChangeTime_ = NorwendBattleTuning::max_auto_fire_change_interval;
    }
    // The turn moves on even when nothing was fired, so one slot cannot hold up the others.
    // Counting up to 3 and not 2 lets a single weapon find itself again: with only slot 2 armed,
    // the steps give 0, 1 and then (2 + 3) % 3 = 2.
    for (std::uint32_t next = 1; next <= buttons.size(); ++next) {
        const std::uint32_t slot = (currentAutoFireSlotId_ + next) % buttons.size();
        if (buttons[slot]->SkillData) {
            currentAutoFireSlotId_ = slot;
            return;
        }
    }
}
void NorwendBattleHUDFire::OnClickFireButton() {
    // A tap does not look at the timer, so it can fire between two automatic shots.
    if (CanFire())
        Fire(false, false);
}

void NorwendBattleHUDFire::UpdateFullAutoFire() {
    constexpr float autoAimObstacleCheckHeight = 10;
    const auto self = Self();
    if (!fullAutoFireMode_ || !self || Battle()->Input->IsTaught())
        return;
    const auto& autoAim = *Menu().autoAim;
    if (autoAim.State() == AimState::AutoAimOff) {
        if (IsEnemyInSight())
            FireSkillAuto(false, false);
        return;
    }
    const Vector3 eye = self->BattleData->GetObject().Position() + Vector3::Up() * autoAimObstacleCheckHeight;
    // Without a target no line of sight is tested, and Fire decides by the state of the auto aim.
    // With one, nothing is fired while an obstacle lies between it and a point 10 above the
    // player's position.
    if (const auto target = autoAim.Target();
        !target || !NorwendBattleHUDAim::IsExistAimObstacle(eye, target->GetObject().Position()))
        FireSkillAuto(true, false);
}
bool NorwendBattleHUDFire::IsEnemyInSight() const {
    const auto button = AttackButtons()[SlotInTurn() % 3];
    if (!button->SkillData)
        return false;
    const auto type = button->SkillData->bulletType;
    // These four types also need an enemy before the muzzle; for the others it is enough that the
    // sight rests on somebody.
    const bool isStraight = type == Straight || type == ShotGun || type == Sniper || type == ChainDamage;
    return (!isStraight || Menu().aim->IsEnemyBeforeMuzzle(*button)) && Menu().autoAim->IsLookingAtTarget();
}

// ---- One shot

void NorwendBattleHUDFire::RequestFireSelectingSkill() {
    if (CanFire() && selectedSkillButton_)
        RequestFireSkillbutton(*selectedSkillButton_, false);
}

// Shots of the three weapons end here, whether tapped, held or automatic. The result of AimShot
// decides: TooFar leaves the weapon unused and shows nothing, Aimed sends the shot and marks the
// skill as used, and NotFiredHere does neither but still shows the shot.
void NorwendBattleHUDFire::RequestFireSkillbutton(SkillButton& button, bool isAutoFire) {
    const auto self = Self();
    if (!self || !button.IsSkillCanFire())
        return;
    NorwendBattleHUDAim::Shot shot{.skillData = button.SkillData,
                                   .partsData = button.PartsData,
                                   .slotId = static_cast<std::uint32_t>(button.Slot),
                                   .startPosition = NorwendBattleHUDAim::MuzzleOf(button),
                                   .IsLocal = true};
    switch (Menu().aim->AimShot(button, isAutoFire, shot)) {
        case NorwendBattleHUDAim::Result::TooFar:
            return;
        case NorwendBattleHUDAim::Result::Aimed:
            self->BattleCharacterController->RequestFire(shot);
            button.OnUsedSkill();
            break;
        case NorwendBattleHUDAim::Result::NotFiredHere:
            break;
    }
    ShowShot(button, shot.startPosition, shot.direction);
}

void NorwendBattleHUDFire::ShowShot(const SkillButton& button, Vector3 from, Vector3 direction) {
    constexpr float scopeShakeDuration = 1, scopeShakeMagnitude = 2;
    const auto& skill = *button.SkillData;
    Battle()->Input->OnSelfSkillFired.Raise(skill);
    // The scope shakes only while it is shown; a sniper shot without it falls to the centre sight,
    // if that is shown.
    if (skill.bulletType == Sniper && scopeShakeController->IsShown())
        scopeShakeController->Shake(scopeShakeDuration, scopeShakeMagnitude);
    else if (centerTargetSightShakeController->IsShown())
        ShakeTargetCenter(skill.fireRecoil);
    const auto effects = EffectRootController::FindEffectRoot();
    // A weapon may have no part; OrEmpty then gives one to read from. An effect id of 0 means no
    // flash.
    const auto& part = OrEmpty(button.PartsData);
    if (!effects || !part.muzzleFlashEffectId)
        return;
    // The scale is copied into the callback, which therefore does not need the part any more, and
    // a flash that could not be made is passed over.
    const auto onFlash = [scale = part.muzzleFlashEffectScale](Ref<EffectController> flash) {
        if (flash)
            flash->GetObject().SetLocalScale(Vector3::One() * scale);
    };
    effects->CreateEffectToController(
        {.id = static_cast<int>(part.muzzleFlashEffectId), .position = from, .lookAt = from + direction},
        {this, onFlash});
}

// Jump and Rush are the two actions handled; another skill does nothing. The skill counts as used
// only if the jump was accepted or the rush was possible, so a refused one costs nothing.
void NorwendBattleHUDFire::OnClickActionButton(SkillButton& button) {
    const auto self = Self();
    if (!self || !CanFire() || !button.IsSkillCanFire())
        return;
    auto& input = *Battle()->Input;
    if (button.SkillData->skillType == Norwend::Network::mission_protocol::enum_norwendbattle_skill_type::action_jump) {
        if (input.RequestJump())
            button.OnUsedSkill();
    } else if (button.SkillData->bulletType == Rush && input.CanRequestRush()) {
        self->BattleCharacterController->RequestFire(
            {.skillData = button.SkillData, .startPosition = self->BattleData->Chest(), .IsLocal = true});
        button.OnUsedSkill();
    }
}

// ---- The sight

void NorwendBattleHUDFire::SetCenterSightAimtarget(bool inSight) {
    centerTargetSightSprite->color = inSight ? Color{1, 0, 0, 1} : Color::White();
}
void NorwendBattleHUDFire::ShakeTargetCenter(float rate) {
    constexpr float centerShakeDuration = 0.2f, centerShakeMagnitue = 3, max_center_scale_value = 2;
    centerTargetSightShakeController->Shake(centerShakeDuration, centerShakeMagnitue);
    // Recoil multiplies what is left of the last one, within 1 and 2. With a rate of 1.5 the first
    // shot gives 1.5, and a second at once gives 2.25, which is cut to 2.
    centerScaleValue_ = Maths::Clamp(centerScaleValue_ * rate, 1, max_center_scale_value);
}
void NorwendBattleHUDFire::UpdateCenterSightScale() {
    // The exact comparison works because the value below is never less than 1 and ends on exactly
    // 1. That last frame still sets the scale; later ones have nothing to do. From 2 it takes one
    // second.
    if (centerScaleValue_ == 1)
        return;
    centerScaleValue_ = std::max(centerScaleValue_ - Time::Delta(), 1.0f);
    centerTargetSightShakeController->GetObject().SetLocalScale(Vector3::One() * centerScaleValue_);
}
void NorwendBattleHUDFire::ShowHitMarker() {
    constexpr float hitMarkerShowDuration = 0.5f;
    // Another hit starts the half second anew and does not add to it.
    hitMarkerTimeLeft_ = hitMarkerShowDuration;
    centerTargetSightHitMarker->SetActive(true);
}
