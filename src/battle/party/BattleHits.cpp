/*
 * Holds the helpers of BattleManager that find a fighter and show what a hit does. The factors and
 * types of a damage become a WeakType and an effect id, CreateHitEffect shows the effect, and
 * MakeDamage and MakeRecovery hand the numbers to UIBattleMarks. Without an effect root or marks
 * nothing is shown.
 */
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattleManager.h"
#include "core/constants/EffectID.h"
#include "field/scene/FieldScene.h"
#include "protocol/enum_damage_type.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend;
using Damage = Network::mission_protocol::enum_damage_type;

Ref<BattleObjectData> BattleManager::FindFighter(std::uint32_t objectId) {
    if (const auto field = Zoz::FieldScene::GetInstance(); field && field->IsColosseumScene())
        return Zoz::ColosseumManager::GetCreatedObjectDataMatchingObjectID(objectId);
    return GetInstance() ? GetInstance()->GetBattleData(objectId) : nullptr;
}

// The tests go in order: a flying factor under 1 outweighs the rest, then comes a product under 1.
// After that the sum relies on the order of the enum: Normal, WeakElement, WeakResist, WeakBoth.
// Resistance 1.5 with element 1 gives Normal + 2, which is WeakResist; 1.5 with 0.5 makes 0.75 and
// so Block; 2 with 0.5 is exactly 1 and gives WeakResist.
BattleManager::WeakType BattleManager::GetWeakType(float resistCoe, float elementCoe, float flyingCoe) {
    if (flyingCoe < 1)
        return WeakType::FlyingHit;
    if (resistCoe * elementCoe < 1)
        return WeakType::Block;
    return static_cast<WeakType>(static_cast<int>(WeakType::Normal) + (resistCoe > 1 ? 2 : 0) +
                                 (elementCoe > 1 ? 1 : 0));
}

// 0 means no effect, and CreateHitEffect drops it. The ids of a kind lie in a row by attribute: a
// magic slash of attribute 2 is HitSlashBase + 2 + HitMagicOffset.
int BattleManager::GetHitEffectID(std::uint32_t hitType, std::uint32_t damageType, std::int32_t attribute) {
    if (Damage::recover == damageType || Damage::condition == damageType)
        return 0;
    enum HitType { kSlash = 1, kBlow, kStab };
    const int base = hitType == kSlash  ? EffectID::HitSlashBase
                     : hitType == kBlow ? EffectID::HitBlowBase
                     : hitType == kStab ? EffectID::HitStabBase
                                        : EffectID::HitNormalBase;
    return base + attribute + (Damage::magic == damageType ? EffectID::HitMagicOffset : 0);
}
int BattleManager::GetElementWeakEffectID(std::int32_t attribute) {
    return EffectID::ElementWeakBase + attribute;
}

bool BattleManager::IsPhysicsDamage(std::uint32_t damageType) {
    return Damage::physics == damageType || Damage::physics_defense == damageType;
}
bool BattleManager::isMagicDamage(std::uint32_t damageType) {
    return Damage::magic == damageType || Damage::magic_defense == damageType;
}

void BattleManager::CreateHitEffect(int id, Vector3 position, std::optional<Vector3> lookAt) {
    if (const auto root = EffectRootController::FindEffectRoot(); root && id)
        root->CreateEffectToController({.id = id, .position = position, .lookAt = lookAt}, {});
}

void BattleManager::MakeDamage(std::int32_t damage, WeakType weakType, Vector3 /*point*/, BattleObjectData& target,
                               OrNull<BattleObjectData> attacker) {
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->ShowDamage(damage, weakType, target, attacker);
}
void BattleManager::MakeRecovery(std::int32_t recovery, Vector3 /*point*/, BattleObjectData& target) {
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->ShowRecovery(recovery, target);
}
