/*
 * Chooses the enemy that the weapons follow and works out which attack buttons could hit him. The
 * state goes from AutoAimOff to Untargeting, where it searches, and to Targeting, where target_ is
 * locked on. In each frame it notes whom the sight rests on, lets a long enough look change the
 * target, updates the buttons, and then drops a lost target or searches for a new one. The results
 * go out through the buttons' IsCanAutoFire and FireDirection and through Target, which the aim
 * reads. Marks and warning arrows share one calculation of an oval around the sight.
 */
#include "NorwendBattleHUDAutoAim.h"

#include <algorithm>
#include <cmath>

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAim.h"
#include "NorwendBattleHUDFire.h"
#include "UINorwendBattleFieldMenuObjArrow.h"
#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/LayerUtility.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Physics.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(NorwendBattleHUDAutoAim);

using Norwend::Zoz::Config;
using enum NorwendBattleHUDAutoAim::AutoAimState;

// Without a camera the point counts as the middle of the screen.
static Vector2 SeenAt(Vector3 point) {
    const auto* camera = Camera::Main();
    return camera ? Vector2(camera->WorldToViewportPoint(point)) : Vector2{0.5f, 0.5f};
}

// ---- On and off

void NorwendBattleHUDAutoAim::InitializeAutoAimSystem() {
    constexpr float target_search_interval = 0.5f;
    const auto self = Self();
    if (!self)
        return;
    // Holds back the first search for half a second of Untargeting.
    targetSearchAngleTimeLeft_ = target_search_interval;
    targetSearchDistance_ = static_cast<float>(self->RoleData->targetSearchRange);
    autoAimTargetingAimTimeLeft_ = 0;
    // The oval and the arrows are measured from this stored place and not from the sight itself,
    // so it has to be set before the first frame uses them.
    Battle()->ReticleViewPortPosCache = ViewportOf(Menu().fire->Sight());
    if (Config::GetGameConfig().NorwendBattleAutoAimAtBattleStart.value())
        SetAutoAimOn();
    else
        SetAutoAimOff();
    UIUtility::DeleteObjects(warningArrows_);
}
void NorwendBattleHUDAutoAim::OnHidden() {
    // The state may stay at Targeting here. Target then gives null, and the next UpdateTarget goes
    // back to Untargeting.
    Release();
    lookingAt_ = nullptr;
    lookingAtSameTargetTimePast_ = 0;
}
void NorwendBattleHUDAutoAim::OnOptionUpdate() {
    // UpdateAutoAimTargetInReticle reads this copy, so a changed option has no effect on it until
    // this is called.
    allowChangeTargetReticle_ = Config::GetGameConfig().NorwendBattleAllowChangeTargetReticle.value();
}

void NorwendBattleHUDAutoAim::SetState(AutoAimState state) {
    // Entering Targeting needs no cleaning up. In the other states nobody is locked, so what the
    // buttons and the arrow showed about the last target must go.
    autoAimState_ = state;
    if (state == Targeting)
        return;
    for (const auto& button : Menu().fire->AttackButtons())
        button->SetupTargetCanFireAuto(false);
    ShowTargetMarks(false);
    UIUtility::SetActive(autoAimTargetArrow, false);
}
void NorwendBattleHUDAutoAim::Release() {
    // The flag sits on the character, so it has to be cleared while target_ still points to him,
    // or he would stay marked as locked on.
    if (target_)
        target_->IsLockedOn = false;
    target_ = nullptr;
}
void NorwendBattleHUDAutoAim::SetAutoAimOn() {
    Release();
    // Starts without a target, and UpdateTarget finds one in a later step.
    SetState(Untargeting);
    autoAimOnObj->SetActive(true);
    nextTargetButtonObj->SetActive(true);
}
void NorwendBattleHUDAutoAim::SetAutoAimOff() {
    Release();
    SetState(AutoAimOff);
    autoAimOnObj->SetActive(false);
    nextTargetButtonObj->SetActive(false);
}
void NorwendBattleHUDAutoAim::OnClickAutoAimOnOff() {
    if (!IsPlaying())
        return;
    if (autoAimState_ == AutoAimOff)
        SetAutoAimOn();
    else
        SetAutoAimOff();
}

// ---- Whom it aims at

Ref<NorwendBattleBattleData> NorwendBattleHUDAutoAim::Target() const {
    // Asked anew each time, so a target that dies counts as gone at once, even before UpdateTarget
    // changes the state.
    return autoAimState_ == Targeting && target_ && !target_->IsDead() ? target_->BattleData : nullptr;
}
// Doesn't look at whether auto aim is on; its callers do. Choosing the same target again is
// harmless to the lock and just restarts the shrinking mark.
void NorwendBattleHUDAutoAim::SetAutoAimTarget(Controller& target) {
    constexpr float auto_aim_change_aim_time = 0.8f;
    Release();
    target_ = target;
    target.IsLockedOn = true;
    autoAimState_ = Targeting;
    autoAimTargetingAimTimeLeft_ = auto_aim_change_aim_time;
}
void NorwendBattleHUDAutoAim::SetNextAimTarget() {
    // With nobody to choose, or no controller on him, the present target and state stay.
    if (const auto next = GetNextTargetCharacter())
        if (auto* controller = next->GetObject().Find<Controller>())
            SetAutoAimTarget(*controller);
}
void NorwendBattleHUDAutoAim::OnClickAutoAimNextTarget() {
    if (autoAimState_ == Targeting)
        SetNextAimTarget();
}

// The next one outwards from the sight; after the last one, the nearest.
Ref<NorwendBattleBattleData> NorwendBattleHUDAutoAim::GetNextTargetCharacter() const {
    std::vector<Ref<BattleData>> seen;
    for (const auto& one : Battle()->Everybody())
        if (const auto& data = one->BattleData; data && data->TeamId != Battle()->SelfTeamID && data->IsUIVisable())
            seen.push_back(data);
    if (seen.empty())
        return nullptr;
    // The values are squared distances, which sort just like the distances themselves.
    std::stable_sort(seen.begin(), seen.end(), [](const auto& a, const auto& b) {
        return a->CenterViewPortDistanceSqr < b->CenterViewPortDistanceSqr;
    });
    const auto now = target_ ? target_->BattleData : nullptr;
    // With enemies at 0.01, 0.04 and 0.09 and the present target at 0.04, this finds 0.09; from
    // 0.09 it finds none and the first is taken again. Without a target the first one matches at
    // once. If the present target is the only one seen, he is chosen again.
    const auto next = std::find_if(seen.begin(), seen.end(), [&](const auto& one) {
        return !now || (one != now && one->CenterViewPortDistanceSqr > now->CenterViewPortDistanceSqr);
    });
    return next == seen.end() ? seen.front() : *next;
}

// ---- Each frame

void NorwendBattleHUDAutoAim::OnFrame() {
    // The order matters: the look comes before the steps that use it, and the buttons are analysed
    // before UpdateTarget asks whether any can hit. While the battle isn't being played only the
    // look stands still, and the marks go on following.
    if (!Battle())
        return;
    if (IsPlaying())
        UpdateLookingAt();
    UpdateWarningArrow();
    UpdateAutoAimTargetInReticle();
    AnalyseSkillButtonCanFireAuto();
    UpdateAutoAimTargetingAimSpr();
    UpdateTarget();
}

void NorwendBattleHUDAutoAim::UpdateLookingAt() {
    constexpr float kWidth = 1;
    const Ray ray = NorwendBattleHUDAim::SightRay(Menu().fire->Sight());
    // Only enemies stop this wide cast, so it also finds one behind a wall. The obstacle check
    // below keeps the time at zero for him.
    const auto hit = Physics::SphereCast(ray, kWidth, targetSearchDistance_, Norwend::Zoz::LayerUtility::Enemy.Mask());
    auto* seen = hit ? hit->GetObject().FindAbove<Controller>() : nullptr;
    const bool isSame = seen && lookingAt_ == seen &&
                        !NorwendBattleHUDAim::IsExistAimObstacle(ray.origin, seen->GetObject().Position());
    // The first frame on somebody gives 0, since lookingAt_ still names the one before, and time
    // adds up from the second on. When nobody is seen, lookingAt_ keeps its old value and only the
    // time is reset.
    lookingAtSameTargetTimePast_ = isSame ? lookingAtSameTargetTimePast_ + Time::Delta() : 0;
    if (seen) {
        lookingAt_ = *seen;
        lookingAtPoint_ = hit->point;
    }
}

// Whoever the sight rests on for long enough is the target.
void NorwendBattleHUDAutoAim::UpdateAutoAimTargetInReticle() {
    constexpr float target_obj_after_looking_at_time = 0.5f;
    // The scope is left out, as are the present target and anybody while auto aim is off.
    const bool isChosenSo = allowChangeTargetReticle_ && autoAimState_ != AutoAimOff && IsLookingAtTarget() &&
                            Battle()->CurrentCameraMode() != NorwendBattleCameraMode::SniperPlay && lookingAt_ &&
                            lookingAt_ != target_;
    lookingAtTargtSpr->GetObject().SetActive(isChosenSo);
    if (!isChosenSo)
        return;
    // The ring fills along with the wait: after 0.25 of the 0.5 seconds it is half full.
    lookingAtTargtSpr->fillAmount = std::min(lookingAtSameTargetTimePast_ / target_obj_after_looking_at_time, 1.0f);
    if (lookingAtSameTargetTimePast_ >= target_obj_after_looking_at_time && !lookingAt_->IsDead())
        SetAutoAimTarget(*lookingAt_);
}

void NorwendBattleHUDAutoAim::UpdateTarget() {
    // Comes first, so that a dead or missing target lets the search below begin in the same frame.
    if (autoAimState_ == Targeting && !Target()) {
        Release();
        SetState(Untargeting);
    }
    UIUtility::SetActive(autoAimLockedObj, autoAimState_ == Untargeting);
    if (autoAimState_ == Untargeting) {
        autoAimLockedObj->SetPosition(Menu().fire->Sight().Position());
        targetSearchAngleTimeLeft_ -= Time::Delta();
        // Once the delay has run out, this tries in each playing frame until somebody is found.
        if (targetSearchAngleTimeLeft_ <= 0 && IsPlaying())
            SetNextAimTarget();
    }
    // Asked after the search, so a target found just now gets his marks in this frame.
    const auto target = Target();
    if (!target)
        return;
    const Place place = CaculateAimCrossSightCircle(target->NorwendBattleRealColliderWorldCenter());
    const auto buttons = Menu().fire->AttackButtons();
    const bool canHit = std::any_of(buttons.begin(), buttons.end(), [](const auto& one) { return one->IsCanAutoFire; });
    autoAimLockedObj->SetPosition(PlaceFor(*autoAimLockedObj, place.viewport));
    // Shown on the target only while he is within the oval and no attack button could hit him, for
    // instance because he is out of range.
    autoAimLockedObj->SetActive(place.isInside && !canHit);
    ShowTargetMarks(!place.isBehind);
    autoAimTargetArrow->IsActive = !place.isInside;
    UIUtility::SetActive(autoAimTargetArrow, !place.isInside);
    PointAt(*autoAimTargetArrow, place, !place.isInside);
}

// Measures in fractions of the screen. The oval reaches 0.4 to the sides but 0.4 * 0.7 = 0.28 up
// and down, and a point outside is pulled back to its edge: with the sight at (0.5, 0.5), a point
// at (1.1, 0.5) is put at (0.9, 0.5) and is not inside.
NorwendBattleHUDAutoAim::Place NorwendBattleHUDAutoAim::CaculateAimCrossSightCircle(Vector3 point) const {
    constexpr float auto_aim_valid_cicle_widht = 0.4f, auto_aim_valid_cicle_height_rate = 0.7f;
    const auto* camera = Camera::Main();
    // The depth of -1 makes a missing camera count as a point behind the player, so nothing is
    // taken to be inside.
    const Vector3 seen = camera ? camera->WorldToViewportPoint(point) : Vector3(0.5f, 0.5f, -1);
    const Vector2 sight(Battle()->ReticleViewPortPosCache);
    const bool isBehind = seen.z < 0;
    Vector2 way = Vector2(seen) - sight;
    if (isBehind)
        way.y = -std::abs(way.y);  // the player turns to what is below
    const float length = way.Length();
    // A point exactly on the sight has no direction, and the division below would fail.
    if (length == 0)
        return {sight, !isBehind, isBehind};
    const float edge = auto_aim_valid_cicle_widht *
                       Vector2{way.x / length, way.y / length * auto_aim_valid_cicle_height_rate}.Length();
    const bool isInside = !isBehind && length <= edge;
    return {sight + (isInside ? way : way * (edge / length)), isInside, isBehind};
}

// ---- What could hit him

void NorwendBattleHUDAutoAim::AnalyseSkillButtonCanFireAuto() {
    const auto target = Target();
    const auto buttons = Menu().fire->AttackButtons();
    // Without a target, the enemy under the sight will do. The buttons can therefore be ready even
    // while auto aim is off or still searching.
    if (Battle()->IsVisitor || !Self() || (!target && !(IsLookingAtTarget() && lookingAt_))) {
        for (const auto& button : buttons)
            button->SetupTargetCanFireAuto(false);
        return;
    }
    // Straight shots go for the middle of the body, or the point the sight touched; lobs go for
    // where he stands.
    const Vector3 hitPos = target ? target->NorwendBattleRealColliderWorldCenter() : lookingAtPoint_;
    const Vector3 targetPos = target ? target->GetObject().Position() : lookingAt_->GetObject().Position();
    const Place place = CaculateAimCrossSightCircle(hitPos);
    for (const auto& button : buttons)
        if (button->SkillData)
            UpdateSkilButtonAutoAimState(*button, hitPos, targetPos, place);
}
void NorwendBattleHUDAutoAim::UpdateSkilButtonAutoAimState(UINorwendBattleHUDSkillButton& button, Vector3 hitPos,
                                                           Vector3 targetPos, const Place& place) {
    const auto* camera = Camera::Main();
    if (!place.isInside || !camera)
        return button.SetupTargetCanFireAuto(false);
    const Vector3 mark = PlaceFor(*autoAimLockedObj, place.viewport);
    // Range is measured from the camera and not from the muzzle, and the limit itself still counts
    // as within reach. FireDirection keeps its full length here.
    if (button.SkillData->bulletType != NorwendData::NorwendBattleBulletType::Parabola) {
        button.FireDirection = hitPos - camera->GetObject().Position();
        button.SetupCanFireAutoSprPos(hitPos, mark);
        return button.SetupTargetCanFireAuto(button.FireDirection.Length() <= button.FireRange());
    }
    // Works back from the target to the direction a lob must leave in. No result means that no
    // such flight reaches him, and that alone decides for lobs; FireRange isn't asked.
    const auto way = NorwendBattleHits::ReversParabolaLine(
        NorwendBattleHUDAim::MuzzleOf(button), targetPos, button.PartsData->GetBulletSpeed(),
        NorwendBattleBulletBase::GetBulletGravity(*button.SkillData));
    button.FireDirection = way.value_or(Vector3());
    button.SetupCanFireAutoSprPos(targetPos, mark);
    button.SetupTargetCanFireAuto(way.has_value());
}
void NorwendBattleHUDAutoAim::ShowTargetMarks(bool show) {
    for (const auto& button : Menu().fire->AttackButtons())
        button->ShowCanFireAutoSpr(show);
}

// ---- Marks

void NorwendBattleHUDAutoAim::UpdateAutoAimTargetingAimSpr() {
    // The first value must match the one in SetAutoAimTarget, or the mark wouldn't start at its
    // full size. It shrinks from 500 through 300 at 0.4 seconds left to 100 at 0, and remains
    // shown until the time left is -0.5.
    constexpr float auto_aim_change_aim_time = 0.8f, auto_aim_change_aim_stay_time = -0.5f;
    constexpr float auto_aim_change_aim_widget_max = 500, auto_aim_change_aim_widget_min = 100;
    auto& object = autoAimTargetingAimSpr->GetObject();
    const auto target = Target();
    const bool isSeen = target && autoAimTargetingAimTimeLeft_ > auto_aim_change_aim_stay_time;
    object.SetActive(isSeen);
    if (!isSeen)
        return;
    autoAimTargetingAimTimeLeft_ -= Time::Delta();
    const float size = Maths::Lerp(auto_aim_change_aim_widget_min, auto_aim_change_aim_widget_max,
                                   autoAimTargetingAimTimeLeft_ / auto_aim_change_aim_time);
    autoAimTargetingAimSpr->SetSize(static_cast<int>(size), static_cast<int>(size));
    object.SetPosition(PlaceFor(object, SeenAt(target->GetObject().Position())));
}

// Reuses an arrow that is no longer active before it copies another, so there are no more arrows
// than were needed at one time. The caller has to set IsActive, or the next call may hand out the
// same arrow again.
UINorwendBattleFieldMenuObjArrow& NorwendBattleHUDAutoAim::GetWarningArrow() {
    std::erase(warningArrows_, nullptr);
    for (const auto& arrow : warningArrows_)
        if (!arrow->IsActive)
            return *arrow;
    return *warningArrows_.emplace_back(objWarningArrowTemplate.Copy(*objWarningArrowRoot));
}
void NorwendBattleHUDAutoAim::UpdateWarningArrow() {
    for (const auto& arrow : warningArrows_)
        if (arrow && arrow->IsActive) {
            const Place place = CaculateAimCrossSightCircle(arrow->TargetObjWorldPos);
            // A shot that comes from within the oval is in plain view, so its arrow isn't shown.
            PointAt(*arrow, place, !place.isInside);
        }
}
// An arrow looks away from the sight.
void NorwendBattleHUDAutoAim::PointAt(UINorwendBattleFieldMenuObjArrow& arrow, const Place& place, bool isSeen) {
    // Both ends are turned into places on the arrow's own layer, so that the direction between
    // them fits what is drawn.
    const Vector3 sight = PlaceFor(arrow.GetObject(), Vector2(Battle()->ReticleViewPortPosCache));
    arrow.PointAt(PlaceFor(arrow.GetObject(), place.viewport), sight, isSeen);
}
