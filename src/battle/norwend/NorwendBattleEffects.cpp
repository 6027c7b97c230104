/*
 * Plays the loose effects of the battle and limits how many are kept. Both kinds of spark go
 * through Add, where the oldest makes way; smoke takes a free slot from a fixed set and is timed
 * by OnUpdateEffect; fire is kept by object id. OnNorwendPartBroken and RemovePartsBreakEffect
 * belong together: the first hides one part, the second puts out the fire and shows all parts
 * again. The effect root and the player's own data are looked up on each call, and what needs them
 * is left out when they are absent.
 */
#include "NorwendBattleEffects.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "core/constants/EffectID.h"
#include "core/constants/EffectTransformID.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/NorwendBattlePartsFieldData.h"

using namespace Norwend::Zoz;

void NorwendBattleEffects::Clear() {
    bulletHits_.clear();
    groundHits_.clear();
    wrecks_ = {};
    broken_.clear();
}

// ---- Sparks

void NorwendBattleEffects::Add(Sparks& sparks, std::uint32_t id, float scale, Vector3 position,
                               std::optional<Vector3> normal) {
    // Id 0 stands for no effect, so callers can pass it on unchecked.
    if (!id)
        return;
    // Empty holders are swept out first, so they do not count towards the limit and push out a
    // spark that still shows.
    std::erase_if(sparks, [](const HeldEffect& spark) { return !spark; });
    if (sparks.size() > kMostSparks)
        sparks.pop_front();
    const auto spark = std::make_shared<Waiter>();  // lives with the callback
    sparks.emplace_back().Play({.id = static_cast<int>(id), .position = position},
                               {spark.get(), [spark, scale, normal](EffectController& effect) {
                                    // Scale and normal are captured by value, so they still hold
                                    // if the effect arrives after Add has returned.
                                    auto& object = effect.GetObject();
                                    object.SetLocalScale(Vector3::One() * scale);
                                    // Turns the effect's up axis onto the surface normal. Bullet
                                    // hits pass no normal and keep the rotation they have.
                                    if (normal)
                                        object.SetRotation(Quaternion::FromTo(Vector3::Up(), *normal));
                                }});
}
void NorwendBattleEffects::CreateBulletHitEffect(std::uint32_t id, float scale, Vector3 position) {
    Add(bulletHits_, id, scale, position, {});
}
void NorwendBattleEffects::CreateGroundHitEffect(std::uint32_t id, float scale, Vector3 position, Vector3 normal) {
    Add(groundHits_, id, scale, position, normal);
}

// ---- Wrecks

void NorwendBattleEffects::CreateNorwendBrokenEffect(const NorwendBattleBattleData& norwend) {
    constexpr int norwend_broken_effect_id = 33500012;
    constexpr float norwend_broken_effect_lifetime = 40;
    // When every slot is in use the new wreck gets no smoke; none of the older ones is cut short
    // for it.
    const auto free = std::find_if(wrecks_.begin(), wrecks_.end(), [](const Smoke& smoke) { return !smoke.effect; });
    if (free == wrecks_.end())
        return;
    free->timeLeft = norwend_broken_effect_lifetime;
    free->effect.Play({.id = norwend_broken_effect_id, .position = norwend.GetObject().Position()});
}
void NorwendBattleEffects::OnUpdateEffect() {
    for (Smoke& smoke : wrecks_)
        if (smoke.effect.Get() && (smoke.timeLeft -= Time::Delta()) <= 0)
            smoke.effect.End();
}

// ---- Broken parts

static NorwendBattleFieldPartsController* PartsOf(const NorwendBattleManager& battle, std::uint32_t objectId) {
    const auto one = battle.GetFieldCharacter(objectId);
    return one && one->BattleData ? one->BattleData->FieldPartsController.get() : nullptr;
}

void NorwendBattleEffects::OnNorwendPartBroken(std::uint32_t objectId, std::uint32_t slotId) {
    auto* parts = PartsOf(battle_, objectId);
    auto* part =
        parts ? parts->GetPartCharacter(static_cast<NorwendBattleFieldPartsController::Slot>(slotId)) : nullptr;
    if (!part || !part->fieldPartData)
        return;
    // Hidden before the limits are checked: the part must vanish even when no fire is made for it.
    part->ShowPart(false);
    if (broken_.size() >= kMostBroken || broken_.contains(objectId))
        return;
    SceneObject& object = part->fieldPartData->GetObject();
    // The fire hangs on a sibling of the hidden part. With the same local pose under the same
    // parent it sits where the part was and follows the body.
    SceneObject& place = object.GetParent()->AddChild("BrokenPart");  // moves on without it
    place.SetLocalPose(object.LocalPose());
    BrokenPart& broken = broken_[objectId];
    broken.place = place;
    broken.effect.PlayOn({.id = Norwend::EffectTransformID::BrokenPartsEffect, .loop = true, .target = place});
}
void NorwendBattleEffects::RemovePartsBreakEffect(std::uint32_t objectId) {
    // Taking the entry out of the map hands its effect to this statement, which lets go of it at
    // the end, after the place is destroyed. An object without a fire has no entry, and nothing
    // happens here.
    if (const auto broken = broken_.extract(objectId); broken && broken.mapped().place)
        broken.mapped().place->Destroy();
    // Done whether or not there was a fire, since a part can be hidden without one.
    if (auto* parts = PartsOf(battle_, objectId))
        for (auto& part : parts->PartsCharacter)
            part.ShowPart(true);
    // Comes after the parts are shown, and only for an object found among the Norwends.
    if (const auto norwend = battle_.FieldNorwendCharacters.Get(objectId); norwend && norwend->BattleData)
        battle_.Fighters->DisplayDecorationForNorwend(*norwend);
}

void NorwendBattleEffects::CreatePopEnemyEffect(NorwendBattleBattleData& popEnemy) {
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateTransformEffectToController(
            {.id = Norwend::EffectTransformID::PopEnemy, .targetObjectData = popEnemy}, {});
}
void NorwendBattleEffects::CreateBattleStartShowEffect() {
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateOneShotUIEffect(Norwend::EffectID::NorwendBattleBattleStartUIEffectPVE, false, 0, 0, 1, {});
    // Stands outside the check, so the round is heard to start even without an effect root.
    SoundManager::OneShotSE(::Sound::SEID::NorwendBattleRoundStartPvE);
}

// ---- The way to a place

void NorwendBattleEffects::RequestGuideToRect(std::uint32_t eventLocationId) {
    const auto self = battle_.SelfBattleData();
    const auto place = battle_.Areas->Find(eventLocationId);
    if (!self || !place || !place->rectInfo.gameObj)
        return;
    auto& line = self->GetObject().Require<MoveLineEffectController>();
    // Any earlier line of this use is removed first, so a new request replaces it instead of
    // adding to it.
    line.Clear(MoveLineEffectController::UseType::TutorialMove);
    line.Set(MoveLineEffectController::UseType::TutorialMove, {place->rectInfo.gameObj->Position()}, true);
}
void NorwendBattleEffects::ClearSelfGuideLine() {
    const auto self = battle_.SelfBattleData();
    // Find may give null where no line was ever requested; then there is nothing to clear.
    if (auto* line = self ? self->GetObject().Find<MoveLineEffectController>() : nullptr)
        line->Clear(MoveLineEffectController::UseType::TutorialMove);
}
