/*
 * Turns a place on the screen into a ray from the main camera, and the ray into a character or a
 * point on the ground. Results on the ground are held within borders taken from the battle camera.
 * UpdateHoverCharacter looks for somebody under or near the finger, asks IsHoverCharacterIsTarget
 * whether the present order could be meant for him, and SetHoverCharacter moves the ring and the
 * colour. Without a main camera there is no ray, and the lookups find nothing.
 */
#include "BattlePointer.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/PreparationSkill.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/EffectID.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Physics.h"
#include "world/effects/EffectRequest.h"

namespace Layers = Norwend::Zoz::LayerUtility;
using Norwend::CharacterMaterialColorID;
using Norwend::EffectID;

static std::optional<Ray> Through(Vector2 position) {
    const auto eye = CameraUtil::FindMainCameraObject();
    const auto* camera = eye ? eye->Find<Camera>() : nullptr;
    return camera ? std::optional(camera->ScreenPointToRay(position)) : std::nullopt;
}
static std::optional<RaycastHit> Look(Vector2 position, int layers) {
    const auto ray = Through(position);
    return ray ? Physics::Raycast(*ray, Physics::kEndless, layers) : std::nullopt;
}
static Ref<BattleObjectData> CharacterOf(const RaycastHit& hit) {
    auto& object = hit.GetObject();
    if (auto* one = object.Find<BattleObjectData>())
        return one;
    // The collider may sit on a child of the character, so the direct parent is tried too, but
    // nothing higher up.
    return object.GetParent() ? object.GetParent()->Find<BattleObjectData>() : nullptr;
}

Ref<BattleObjectData> BattlePointer::GetPressedBattleObjectData(Vector2 position, int layers) {
    // The map is part of the mask, so ground before a character stops the ray; such a hit yields
    // nobody.
    const auto hit = Look(position, layers | Layers::MapCollision);
    return hit ? CharacterOf(*hit) : nullptr;
}
std::optional<Vector3> BattlePointer::GetDraggingPoint(Vector2 position) const {
    const auto hit = Look(position, Layers::MapCollision);
    return hit ? std::optional(ClampToField(hit->point)) : std::nullopt;
}
std::optional<Vector3> BattlePointer::GetGround(Vector2 position) {
    const auto ray = Through(position);
    // Only a ray that points downwards can meet height 0 ahead of a raised camera. From height 10
    // with a slope of -0.5 it is met at 20, since 10 - 20 * 0.5 = 0.
    return ray && ray->direction.y < 0 ? std::optional(ray->At(-ray->origin.y / ray->direction.y)) : std::nullopt;
}
bool BattlePointer::IsInField(Vector2 position) const {
    const auto hit = Look(position, Layers::MapCollision);
    // Inside means that clamping changed nothing. ClampToField drops the height, so the point is
    // compared without its own.
    return hit && ClampToField(hit->point) == hit->point.Flat();
}
Vector3 BattlePointer::ClampToField(Vector3 point) const {
    constexpr float BATTLE_FIELD_CAMERA_OFFSET = 0.8f;
    const auto* camera = CameraUtil::Control<BattleCameraControl>();
    if (!camera)
        return {point.x, 0, point.z};
    // The borders lie evenly around the origin, and the range's y limits z. A range of 10 by 6
    // gives 10.8 by 6.8, so (12, 3, -7) becomes (10.8, 0, -6.8). Neither half may be negative, or
    // std::clamp is undefined.
    const Vector2 half = camera->MovableRange() + Vector2{BATTLE_FIELD_CAMERA_OFFSET, BATTLE_FIELD_CAMERA_OFFSET};
    return {std::clamp(point.x, -half.x, half.x), 0, std::clamp(point.z, -half.y, half.y)};
}

// ---- Who is under the finger

bool BattlePointer::IsHoverCharacterIsTarget(const BattleObjectData& character) const {
    if (character.IsDead())
        return false;
    // A skill in preparation goes before the chosen heroes: while it has an owner, their own
    // targets don't count. Otherwise one hero who can target him is enough, and with nobody chosen
    // the answer is no.
    if (const auto user = battle_.Preparation->Owner())
        return battle_.Preparation->IsAimedAtSomebody() &&
               user->CanTarget(character, battle_.Preparation->PreparationSkillTargetType());
    const auto selected = battle_.Orders->SelectedCharacters();
    return std::any_of(selected.begin(), selected.end(), [&](const auto& hero) { return hero->CanTarget(character); });
}

void BattlePointer::SetHoverCharacter(Ref<BattleObjectData> character) {
    if (character == hover_)
        return;
    // The old mark must go before hover_ and isTarget_ are overwritten, as they tell whom to
    // clean. Which colour he got isn't kept, so both are deleted.
    if (hover_ && isTarget_ && hover_->ColorCtrl) {
        hover_->ColorCtrl->Delete(CharacterMaterialColorID::BattleTargetEnemyCharacter);
        hover_->ColorCtrl->Delete(CharacterMaterialColorID::BattleTargetFriendCharacter);
    }
    ring_.End();
    hover_ = character;
    isTarget_ = character && IsHoverCharacterIsTarget(*character);
    if (!isTarget_)
        return;
    // The ring goes by the layer of the object, the colour further down by IsMob; they are
    // separate tests.
    const bool isFriend = character->GetObject().layer == Layers::Friend.Layer();
    ring_.PlayOn({.id = isFriend ? EffectID::BattleHoverCharacterIsPlayer : EffectID::BattleHoverCharacterIsOther,
                  .loop = true,
                  .targetObjectData = character.Get()});
    if (character->ColorCtrl)
        character->ColorCtrl->Add(character->IsMob() ? CharacterMaterialColorID::BattleTargetEnemyCharacter
                                                     : CharacterMaterialColorID::BattleTargetFriendCharacter);
}

void BattlePointer::UpdateHoverCharacter(Vector2 position, int layers) {
    const auto hit = Look(position, layers | Layers::MapCollision);
    if (!hit) {
        // Without a skill, the last one stays marked when the ray hits nothing.
        if (battle_.Preparation->Owner())  // a skill isn't meant for the last one any more
            SetHoverCharacter(nullptr);
        return;
    }
    if (const auto one = CharacterOf(*hit); one && IsHoverCharacterIsTarget(*one)) {
        SetHoverCharacter(one);
        return;
    }
    constexpr float kNear = 1.5f;  // squared, beside the body
    SetHoverCharacter(battle_.CharacterList.First([&](const auto& one) {
        // The mask has one bit per layer: the shift brings this character's bit to the lowest
        // place, and he is passed over if it is 0.
        if (!one || one->ColliderRadius() <= 0 || !(layers >> one->GetObject().layer & 1))
            return false;
        // A radius of 0.5 at scale 2 is 1, so the squared limit is 2.5 and the reach about 1.58.
        // The first in the list who fits is taken, not the nearest.
        const float radius = one->ColliderRadius() * one->ModelScale;
        return (one->CollisionRootTransform().Position() - hit->point).SquaredLength() <= radius * radius + kNear &&
               IsHoverCharacterIsTarget(*one);
    }));
}
