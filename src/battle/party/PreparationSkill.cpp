#include "PreparationSkill.h"

#include <cmath>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/CircularSectorMeshRenderer.h"
#include "battle/party/FightNotices.h"
#include "battle/party/SkillArea.h"
#include "core/LayerUtility.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "masterdata/SkillData.h"
#include "protocol/enum_manual_target_type.h"
#include "protocol/enum_select_target_type.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "world/effects/EffectRequest.h"
#include "world/states/ConditionController.h"

using Norwend::EffectID;
using Norwend::Zoz::Config;
using Manual = Norwend::Network::mission_protocol::enum_manual_target_type;
using Target = Norwend::Network::mission_protocol::enum_select_target_type;

static Vector3 WayTo(Vector3 from, Vector3 to) {
    const Vector3 way{to.x - from.x, 0, to.z - from.z};
    return way.SquaredLength() > 1e-10f ? way.Normalized() : Vector3();
}

bool PreparationSkill::IsPreparing(const BattleObjectData& owner, const BattleSkillParam& skill) const {
    return owner_ == &owner && skill.NormalId() == skillId_;
}
BattleObjectData::TargetType PreparationSkill::PreparationSkillTargetType() const {
    return owner_ ? BattleObjectData::TargetType(row_->selectTargetType) : std::nullopt;
}
bool PreparationSkill::IsAimedAtSomebody() const {
    return owner_ && row_->manualTargetType == Manual::obj;
}
float PreparationSkill::Scale() const {
    return row_->modelScaleOn ? owner_->SvModelScale : 1;
}

// ---- From the button into the world

void PreparationSkill::OnSkillButtonPressedDown(BattleObjectData& owner, BattleSkillParam& skill) {
    const bool isAgain = owner_ == &owner;
    CancelPreparationSkill(0);
    if (isAgain || !skill.GetSkillData())
        return;
    owner_ = owner;
    skillId_ = skill.NormalId();
    row_ = skill.GetSkillData();
    draggingPoint_.reset();
    hideTime_.reset();
    if (!arcPoint_) {
        arcPoint_ = currentScene->Root().AddChild("SkillTargetPoint");
        cursorPoint_ = currentScene->Root().AddChild("TargetCursorPoint");
        arc_ = arcPoint_->AddChild("Range").Add<CircularSectorMeshRenderer>();
    }
    HoldCamera();
    const auto& body = owner.GetObject();
    if (row_->manualTargetType == Manual::position)
        UpdatePreparationSkillArcPoint(body.Position() + body.Forward() * (Scale() * row_->targetRange * 0.01f), {});
    else if (row_->manualTargetType == Manual::direction)
        UpdatePreparationSkillArcPoint(body.Position(), body.Position() + body.Forward() * row_->targetRange * Scale());
    FightNotices::SendPauseAi(owner.ObjectID, true);
}

void PreparationSkill::Aim(Vector2 position) {
    auto& pointer = *battle_.Pointer;
    if (IsAimedAtSomebody())
        pointer.UpdateHoverCharacter(position, owner_->GetTargetableLayerMask(PreparationSkillTargetType()));
    if (IsAimedAtSomebody() && pointer.HoverCharacterIsTarget())
        draggingPoint_ = pointer.HoverCharacter()->CollisionRootTransform().Position();
    else if (const auto point = pointer.GetDraggingPoint(position))
        draggingPoint_ = point;
}
void PreparationSkill::OnScreenDragged(SceneObject* hoverUi, bool hasLeftButton, Vector2 position) {
    if (hasLeftButton && !std::exchange(isDragged_, true))
        SetupBattleCircularSectorMesh();
    finger_ = hoverUi ? std::nullopt : std::optional(position);
}
void PreparationSkill::OnScreenPressedUp(SceneObject* ui, Vector2 position) {
    if (!ui) {
        Aim(position);
        SendUseSkillNotifyFromPreparation(false);
    } else if (const auto* button = ui->FindAbove<UIActionSkillButton>()) {
        const auto* skill = button->Skill();
        SendUseSkillNotifyFromPreparation(skill && button->Owner() && IsPreparing(*button->Owner(), *skill));
    }
}

// ---- What it is used on

void PreparationSkill::SendUseSkillNotifyFromPreparation(bool isClickSkillButton) {
    if (!owner_)
        return;
    const bool isTakenBack = isDragged_ && isClickSkillButton;
    const auto shot = isTakenBack ? std::nullopt : Choose(isClickSkillButton);
    if (shot) {
        const std::uint32_t user = owner_->ObjectID;  // without a server the skill is used at once, and he is let go
        battle_.Notices->SendUseSkillNotify(user, skillId_, shot->target, shot->position, shot->isAutomatic);
        PreparationSkillAction.Raise(user);
    }
    constexpr float kSeconds = 3;
    CancelPreparationSkill(isTakenBack ? 0 : kSeconds);
}

std::optional<PreparationSkill::Shot> PreparationSkill::Choose(bool isClick) {
    const auto& body = owner_->GetObject();
    switch (row_->manualTargetType) {
        case Manual::immediate_position:
            return Shot{0, owner_->CollisionRootTransform().Position(), isClick};
        case Manual::immediate_self:
            return Shot{owner_->ObjectID, {}, isClick};
        case Manual::direction:
            return ChooseDirection(isClick);
        case Manual::obj:
            if (battle_.Pointer->HoverCharacterIsTarget()) {
                const auto target = battle_.Pointer->HoverCharacter();
                return Shot{target->ObjectID, target->CollisionRootTransform().Position(), isClick};
            }
            return isClick ? std::optional(Shot{0, body.Position() + body.Forward(), true}) : std::nullopt;
        case Manual::position:
            return ChoosePosition(isClick);
        default:
            return std::nullopt;
    }
}
PreparationSkill::Shot PreparationSkill::ChooseDirection(bool isClick) {
    const auto& body = owner_->GetObject();
    if (draggingPoint_) {
        const Vector3 way = WayTo(body.Position(), *draggingPoint_);
        const bool isFar = (*draggingPoint_ - body.Position()).Length() > arcRange_ / 2;
        if (isFar && Config::GetGameConfig().IsUseBattleNewDirectionSkill.value())
            return {0, directionOrderPosition_ + way * row_->moveRange, false};
        return {0, body.Position() + way, isClick};
    }
    const auto target = SelectSkillTarget();
    return {0, target ? target->CollisionRootTransform().Position() : body.Position() + body.Forward(), isClick};
}
std::optional<PreparationSkill::Shot> PreparationSkill::ChoosePosition(bool isClick) {
    if (draggingPoint_)
        return Shot{row_->autoTargetType ? 0 : owner_->ObjectID, *draggingPoint_, isClick};
    const auto target = SelectSkillTarget();
    if (!target)
        return std::nullopt;
    const Vector3 there = target->CollisionRootTransform().Position();
    UpdatePreparationSkillArcPoint(there, {});
    return Shot{0, there, isClick};
}

// The least score wins; of equals the first.
Ref<BattleObjectData> PreparationSkill::SelectSkillTarget() const {
    enum { kSelf = 0, kAtReach = 2, kWeakest, kHealthiest, kSickest };
    if (row_->autoTargetType == kSelf)
        return owner_;
    const Vector3 here = owner_->CollisionRootTransform().Position();
    const auto score = [&](const BattleObjectData& one) -> float {
        const float distance = (one.CollisionRootTransform().Position() - here).Length();
        switch (row_->autoTargetType) {
            case kAtReach:
                return std::abs(distance - Scale() * row_->targetRange);
            case kWeakest:
                return static_cast<float>(one.PercentageHP());
            case kHealthiest:
                return static_cast<float>(-one.PercentageHP());
            case kSickest:
                return static_cast<float>(-one.ConditionCtrl->GetBadStatusPoints());
            default:
                return distance;
        }
    };
    Ref<BattleObjectData> best;
    float least = 0;
    for (const auto& [id, one] : battle_.CharacterList) {
        if (!one || one->IsDead() || !owner_->CanTarget(*one, PreparationSkillTargetType()) ||
            (row_->autoTargetType == kSickest && !one->ConditionCtrl))
            continue;
        if (const float points = score(*one); !best || points < least) {
            best = one;
            least = points;
        }
    }
    return best;
}

// ---- What is seen of it

void PreparationSkill::OnUpdate() {
    if (hideTime_ && (*hideTime_ -= Time::Delta()) <= 0)
        HideArc();
    if (!owner_) {
        if (row_)
            CancelPreparationSkill(0);  // its user has left
        return;
    }
    if (finger_) {  // held at an edge it lets the view go on
        battle_.Orders->MoveTargetWithViewportPointEdge(*finger_);
        Aim(*finger_);
    }
    if (!draggingPoint_)
        return;
    const Vector3 here = owner_->GetObject().Position(), there = *draggingPoint_;
    if (row_->manualTargetType == Manual::position) {
        UpdatePreparationSkillArcPoint(there, {});
    } else if (row_->manualTargetType == Manual::obj) {
        const bool hasTarget = battle_.Pointer->HoverCharacterIsTarget();
        if (hasTarget)
            UpdatePreparationSkillArcPoint(battle_.Pointer->HoverCharacter()->GetObject().Position(), {});
        arcPoint_->SetActive(hasTarget);
        cursorPoint_->SetPosition(there);
        ShowCursor(!hasTarget);
    } else if (row_->manualTargetType == Manual::direction) {
        const Vector3 way = WayTo(here, there);
        const bool isNear = (there - here).Length() <= arcRange_ / 2;
        if (isNear || !Config::GetGameConfig().IsUseBattleNewDirectionSkill.value()) {
            UpdatePreparationSkillArcPoint(here, there);
        } else {
            directionOrderPosition_ = there - way * (arcRange_ / 2);
            UpdatePreparationSkillArcPoint(directionOrderPosition_, there);
        }
    }
}

void PreparationSkill::UpdatePreparationSkillArcPoint(Vector3 position, std::optional<Vector3> lookAt) {
    const Vector3 from = lookAt ? position : owner_->GetObject().Position();
    const Vector3 way = WayTo(from, lookAt.value_or(position));
    arcPoint_->SetPosition(position);
    if (row_->selectTargetType == Target::position)  // ground doesn't turn with its user
        arcPoint_->SetRotation({});
    else if (way.SquaredLength() > 0)
        arcPoint_->LookAt(position + way);
}

void PreparationSkill::SetupBattleCircularSectorMesh() {
    ShapeSkillArea(*arc_, *owner_, *row_, arcRange_);
    arc_->target = arcPoint_;
    arcPoint_->SetActive(true);
}

void PreparationSkill::ShowCursor(bool isShown) {
    if (!isShown)
        cursor_.End();
    else if (!cursor_)
        cursor_.PlayOn({.id = PreparationSkillTargetType() == std::uint32_t{Target::ally}
                                  ? EffectID::BattleTargetCursorFriendry
                                  : EffectID::BattleTargetCursorEnemy,
                        .loop = true,
                        .target = cursorPoint_});
}

void PreparationSkill::HideArc() {
    hideTime_.reset();
    if (arcPoint_)
        arcPoint_->SetActive(false);
}

void PreparationSkill::CancelPreparationSkill(float hideTime) {
    if (hideTime > 0 && arc_ && isDragged_) {
        constexpr float kDim = 0.7f;
        const Color full = arc_->color;
        arc_->color = {full.r * kDim, full.g * kDim, full.b * kDim, full.a * kDim};
        hideTime_ = hideTime;
    } else {
        HideArc();
    }
    cursor_.End();
    if (!row_)
        return;
    ReleaseCamera();
    if (owner_)
        FightNotices::SendPauseAi(owner_->ObjectID, false);
    owner_ = nullptr;
    row_ = nullptr;
    skillId_ = 0;
    isDragged_ = false;
    finger_.reset();
}

// ---- The view waits, too

void PreparationSkill::HoldCamera() {
    auto* camera = CameraUtil::Control<BattleCameraControl>();
    if (!camera)
        return;
    wasAutoPositioning_ = camera->IsAutoPositioning;
    camera->IsAutoPositioning = camera->EnableInteractive = false;
    camera->AutoTrackingTarget = nullptr;
    camera->IsAnimationDisabled = true;
}
void PreparationSkill::ReleaseCamera() {
    auto* camera = CameraUtil::Control<BattleCameraControl>();
    if (!camera || !wasAutoPositioning_)
        return;
    camera->IsAnimationDisabled = camera->IsUseSkillRangeMove = false;
    camera->EnableInteractive = true;
    camera->IsAutoPositioning = *std::exchange(wasAutoPositioning_, std::nullopt);
    battle_.Orders->LookAtFocused();
}
