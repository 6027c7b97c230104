/*
 * Shows whose an area is and how far an invader has come, on a sign that hangs over the area.
 * UpdateInfo takes in the state, and OnFrame lets the fill grow by itself between such calls and
 * drives the warning ring. FollowArea puts the sign where the area is seen and sets its alpha and
 * scale. ShowLike lets a second sign show the same as this one.
 */
#include "UINorwendBattleConquestAreaInfo.h"

#include <algorithm>

#include "NorwendBattleHUDGuide.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/KVBConquestSettingData.h"
#include "masterdata/TextOf.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleConquestAreaInfo);

using enum NorwendBattleConquestAreaState;

void UINorwendBattleConquestAreaInfo::InitializeAsFiledUI(NorwendBattleConquestArea& area) {
    constexpr float base_max_fill_time = 10;
    TargetConquestArea = area;
    // Milliseconds become seconds. At least 1 is kept, because the fill is divided by this; it has
    // to be set before UpdateInfo, which may do so at once.
    currentMaxFillTime_ = area.conquestData ? std::max(static_cast<float>(area.conquestData->conquestTime) / 1000, 1.0f)
                                            : base_max_fill_time;
    UpdateInfo(area.CurrentState(), 0);
    UpdateTeamInfo("");
}
void UINorwendBattleConquestAreaInfo::ShowLike(const UINorwendBattleConquestAreaInfo& other) {
    currentMaxFillTime_ = other.currentMaxFillTime_;
    state_ = other.state_;
    ShowOwner(other.isOwnerAlly_);
    ShowInvader(other.isInvaderAlly_);
    // The fill comes last, since ShowOwner has just emptied it.
    invaderSprite->fillAmount = other.invaderSprite->fillAmount.Get();
}
void UINorwendBattleConquestAreaInfo::SetUIAcive(bool active) {
    objectRoot->SetActive(active);
}
void UINorwendBattleConquestAreaInfo::UpdateTeamInfo(const std::string& ownerName) {
    UIUtility::SetLabelText(
        ownerNameLabel,
        ownerName.empty() ? "" : FormatText(Norwend::Zoz::TextOf("DIC_KVB_CONQUEST_OWNER_NAME"), ownerName));
}

// ---- Whose it is

Color UINorwendBattleConquestAreaInfo::ColorOf(std::optional<bool> isAlly) const {
    // Three cases: no value for nobody, true for the player's side, false for the enemy.
    return !isAlly ? noneColor : *isAlly ? allyColor : enemyColor;
}
void UINorwendBattleConquestAreaInfo::ShowOwner(std::optional<bool> isAlly) {
    isOwnerAlly_ = isAlly;
    // To show an owner is to end an attack: the tween that runs during one stops and the invader's
    // fill is emptied.
    alphaTween->SetEnabled(false);
    ownerSprite->color = ColorOf(isAlly);
    invaderSprite->fillAmount = 0;
}
void UINorwendBattleConquestAreaInfo::ShowInvader(bool isAlly) {
    isInvaderAlly_ = isAlly;
    invaderSprite->color = ColorOf(isAlly);
}

void UINorwendBattleConquestAreaInfo::UpdateInfo(State state, float seconds) {
    if (state == Blue || state == Red || state == None) {  // whose it is now, and nobody takes it
        // Blue counts as the player's side. The settled states are all kept as Idle, so an Idle
        // that comes afterwards changes nothing.
        state_ = Idle;
        return ShowOwner(state == None ? std::optional<bool>() : state == Blue);
    }
    // A repeated state is dropped, so its seconds don't correct a fill that OnFrame is already
    // moving. A change to Standing passes but meets no branch below: the fill stays where it is
    // and stops growing.
    if (std::exchange(state_, state) == state)
        return;
    if (state == Idle) {
        // Back to the owner remembered from before the attack.
        ShowOwner(isOwnerAlly_);
    } else if (state == AdvantageBlue || state == AdvantageRed) {
        ShowInvader(state == AdvantageBlue);
        // The seconds are those still left: with 10 in all and 4 left the fill begins at 0.6.
        invaderSprite->fillAmount = Maths::Clamp01((currentMaxFillTime_ - seconds) / currentMaxFillTime_);
        alphaTween->Play(true);
    }
}

// ---- Each frame

void UINorwendBattleConquestAreaInfo::OnFrame() {
    if (state_ == AdvantageBlue || state_ == AdvantageRed)
        invaderSprite->fillAmount = Maths::Clamp01(invaderSprite->fillAmount + Time::Delta() / currentMaxFillTime_);
    UpdateWarning();
}

// A ring that beats faster the nearer the area is to being taken.
void UINorwendBattleConquestAreaInfo::UpdateWarning() {
    constexpr float warningDurationLow = 0.4f, warningDurationMax = 1.5f, kFastest = 0.6f;
    const bool isTaken = state_ == AdvantageBlue || state_ == AdvantageRed;
    if (isTaken)
        warningSprite->color = ColorOf(state_ == AdvantageBlue);
    // While Standing, the ring stays on or off as it was.
    if (state_ != Standing)
        warningSprite->GetObject().SetActive(isTaken);
    // An empty fill leaves 0.6, which makes a beat of 1.06 seconds. From a fill of 0.6 on nothing
    // is left, and the beat stays at its shortest, 0.4.
    const float left = std::max(kFastest - invaderSprite->fillAmount, 0.0f);
    warningTweenAlpha->duration = warningTweenScale->duration =
        warningDurationLow + (warningDurationMax - warningDurationLow) * left;
}

void UINorwendBattleConquestAreaInfo::FollowArea() {
    constexpr float symbolHeight = 10, kOverFlag = 8, kInCenter = 0.02f, kOutside = 0.3f, kFar = 200, kMiddle = 100;
    const auto battle = NorwendBattleManager::GetInstance();
    const auto* camera = Camera::Main();
    if (!battle || !camera || !TargetConquestArea || !TargetConquestArea->El.active)
        return;
    // A beginner sees it while he takes the flag, and right over that: he has no other sign that tells how far he is.
    const bool isLesson = battle->IsTutorial();
    // In the lesson the sign is of use while the player stands in the area and his team doesn't
    // own it yet.
    const bool isOfUse = !isLesson || (TargetConquestArea->ObjListInArea.contains(battle->SelfObjectID) &&
                                       TargetConquestArea->OwnerTeamId != battle->SelfTeamID);
    const Vector3 top = TargetConquestArea->Position + Vector3::Up() * (isLesson ? kOverFlag : symbolHeight);
    const Vector3 seen = camera->WorldToViewportPoint(top);
    // A negative depth is behind the camera. The sign is hidden by its alpha, not switched off, so
    // its place is still kept up to date.
    const bool isHidden = seen.z < 0 || !isOfUse || !battle->IsRoundStart() || NorwendBattleHUDGuide::Goal();
    // Squared distance again: within about 0.14 of the viewport from the reticle the sign is fully
    // opaque, and fainter outside.
    const bool isInCenter = (Vector2(seen) - Vector2(battle->ReticleViewPortPosCache)).SquaredLength() <= kInCenter;
    const WorldPlace place(top);
    GetObject().SetLocalPosition(isLesson ? place.Inside(GetObject(), NorwendBattleHUDGuide::kBorder)
                                          : place.At(GetObject()));
    objectRootWidget->SetAlpha(isHidden ? 0 : isInCenter || isLesson ? 1 : kOutside);
    // Distance shrinks the sign in steps: at 150 it is drawn at 0.7.
    objectRootWidget->GetObject().SetLocalScale(Vector3::One() * (seen.z < kMiddle ? 1 : seen.z < kFar ? 0.7f : 0.4f));
    UIUtility::SetActive(ownerNameLabel, battle->IsMultiplePlayerTeam());
}
