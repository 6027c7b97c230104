/*
 * Draws the reach of attacks and the size of bodies into a running battle, and can hang the camera
 * above one fighter. Initialize makes two shapes for each fighter present and sorts the fighters
 * into two lists. OnLateFrame then brings the shapes and the camera up to date each frame,
 * following the flags that the window's buttons switch. Clear takes everything back, and only
 * after it does Initialize gather fighters again.
 */
#include "UIBattleDebugMonitor.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/BodyShapes.h"
#include "battle/party/CircularSectorMeshRenderer.h"
#include "direction/cameras/CameraComponent.h"
#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"

COMPONENT(UIBattleDebugMonitor);

static CameraComponent* BattleCamera() {
    // Looked up by name at each call rather than kept; callers have to expect null, as the root or
    // its component may not be there.
    auto* root = currentScene->FindObject("NormalCameraRoot");
    return root ? root->Find<CameraComponent>() : nullptr;
}

void UIBattleDebugMonitor::Initialize() {
    constexpr float kAlpha = 0.302f;
    const auto battle = BattleManager::GetInstance();
    // Filled shapes mean the work is done: a second call adds no doubles, but fighters who joined
    // since are not picked up until after Clear.
    if (!shapes_.empty() || !battle)
        return;
    for (const auto& [id, one] : battle->CharacterList) {
        if (!one)
            continue;
        // Whoever is not a player counts as an enemy here, in list and colour alike.
        const bool isPlayer = one->IsPlayer();
        (isPlayer ? playerList_ : enemyList_).emplace_back(one);
        auto& attack = GetScene().Root().AddChild("AttackArea").Add<CircularSectorMeshRenderer>();
        attack.color = isPlayer ? Color{0, 0, 1, kAlpha} : Color{1, 0, 0, kAlpha};
        auto& body = GetScene().Root().AddChild("BodyArea").Add<CapsuleController>();
        body.target = one->GetObject();
        body.color = isPlayer ? Color{0, 1, 0.565f, kAlpha} : Color{0.706f, 0.322f, 0, kAlpha};
        // Width and depth are the diameter: a radius of 0.5 and a height of 1.8 give a scale of
        // (1, 1.8, 1).
        body.GetObject().SetLocalScale({2 * one->BodyRadius, one->ColliderHeight, 2 * one->BodyRadius});
        shapes_.push_back({one, attack, body});
    }
    // Only a first choice: the camera stays as it is, since isFromAbove_ is not set here.
    if (!playerList_.empty())
        target_ = playerList_[0];
}

void UIBattleDebugMonitor::Clear() {
    // Gives the camera back first; otherwise it would stay stopped with nobody left to move it.
    InvalidCamera();
    // The shapes hang on the scene's root, not on this object, and so would remain if they were
    // not destroyed one by one.
    for (const auto& [one, attack, body] : std::exchange(shapes_, {})) {
        if (attack)
            attack->GetObject().Destroy();
        if (body)
            body->GetObject().Destroy();
    }
    playerList_.clear();
    enemyList_.clear();
    isShowAttackCollision_ = isShowBodyCollision_ = false;
}

// ---- From above

void UIBattleDebugMonitor::SetTargetBattleObjectData(BattleObjectData& data) {
    target_ = data;
    isFromAbove_ = true;
    // The camera's own control has to rest, for OnLateFrame sets its place from now on.
    if (auto* camera = BattleCamera())
        camera->Stop = true;
}

void UIBattleDebugMonitor::InvalidCamera() {
    // Frees the camera only if it was taken here, so a call without a choice before it leaves Stop
    // untouched.
    if (!std::exchange(isFromAbove_, false))
        return;
    if (auto* camera = BattleCamera())
        camera->Stop = false;
}

void UIBattleDebugMonitor::OnLateFrame() {
    constexpr float kHeight = 15, kSpeed = 5;
    for (const auto& shapes : shapes_) {
        if (shapes.body)
            shapes.body->GetObject().Get<MeshRenderer>().SetEnabled(isShowBodyCollision_);
        if (shapes.attack)
            ShowAttack(shapes);
    }
    // Without the view from above, a target or a camera, the frame ends with the shapes.
    auto* camera = isFromAbove_ && target_ ? BattleCamera() : nullptr;
    if (!camera)
        return;
    auto& eye = camera->GetObject();
    const Vector3 place = target_->GetObject().Position() + Vector3(0, kHeight, 0);
    // Covers a share of the remaining way each frame: at 0.02 seconds it is 0.1. The limit of 1
    // holds for frames longer than 0.2 seconds, which would otherwise carry the camera past its
    // place.
    eye.SetPosition(Lerp(eye.Position(), place, std::min(kSpeed * Time::Delta(), 1.0f)));
    eye.SetAngles({90, 0, 0});
}

// ---- What an attack reaches: as players are shown it, else as it is

void UIBattleDebugMonitor::ShowAttack(const Shapes& shapes) const {
    using Shape = CircularSectorMeshRenderer::Shape;
    constexpr std::uint32_t kFirstWithoutPlace = 3, kLastWithoutPlace = 5;  // kinds of damage
    auto& attack = *shapes.attack;
    const auto& one = shapes.one;
    const bool isAttacking = isShowAttackCollision_ && one && one->IsAttackRemote();
    const auto skill = isAttacking ? one->GetSkillData() : nullptr;
    const auto action = isAttacking ? one->GetPlayingSkillActionData() : nullptr;
    // Damage types 3, 4 and 5 show no reach; 2 and 6 do.
    const bool isShown =
        skill && action && !(action->damageType >= kFirstWithoutPlace && action->damageType <= kLastWithoutPlace);
    // Switched before the return, so the shape of the last attack disappears as soon as the attack
    // is over.
    attack.GetObject().Require<MeshRenderer>().SetEnabled(isShown);
    if (!isShown)
        return;
    // One display value other than 0 is enough to take arc, ranges and offsets from the skill,
    // even those that are 0. The box width comes from the action in both cases.
    const bool isTold = skill->displayArcPointOffsetX || skill->displayArcPointOffsetZ || skill->displayArc ||
                        skill->displayArcRangeNear || skill->displayArcRange;
    // Types above 2 are treated as 2, which keeps the cast within 0 to 2.
    const auto type = static_cast<Shape::CollisionType>(std::min(action->collisionType, 2u));
    attack.shape =
        isTold ? Shape{type, skill->displayArc, skill->displayArcRangeNear, skill->displayArcRange, action->boxWidth}
               : Shape{type, action->arc, action->collisionRangeNear, action->collisionRangeFar, action->boxWidth};
    // The arc's own angle is applied after the fighter's rotation, so it counts from where he
    // faces: 90 points to his side.
    const Quaternion turn = one->GetObject().WorldPose().rotation;
    attack.target = one->GetObject();
    attack.targetOffset = isTold ? Vector3(skill->displayArcPointOffsetX, 0.05f, skill->displayArcPointOffsetZ)
                                 : Vector3(action->arcPointOffsetX, 0.05f, action->arcPointOffsetZ);
    attack.GetObject().SetRotation(turn *
                                   Quaternion::Euler(0, isTold ? skill->displayArcOffset : action->arcOffset, 0));
}
