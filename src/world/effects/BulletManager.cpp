#include "BulletManager.h"

#include <algorithm>

#include "engine/Time.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "protocol/enum_battle_bullet_type.h"
#include "protocol/enum_battle_tracking_target_type.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Network::mission_protocol;
using Type = enum_battle_bullet_type;

static std::unique_ptr<BulletBase> Make(const BulletBase::Shot& shot) {
    const bool isHoming = enum_battle_tracking_target_type::hit == shot.action.trackingTarget;
    switch (shot.action.bulletType) {
        case Type::normal:
            if (!isHoming)
                return std::make_unique<StraightLineBullet>(shot);
            [[fallthrough]];
        case Type::tracking_normal:
            return std::make_unique<HomingBullet>(shot, shot.target);
        case Type::reverse_normal:
            return std::make_unique<HomingBullet>(shot, shot.owner);
        case Type::point:
            return std::make_unique<PointBullet>(shot, isHoming);
        case Type::tracking_point:
            return std::make_unique<PointBullet>(shot, true);
        case Type::parabola_object:
        case Type::parabola_point:
            return std::make_unique<ParabolaBullet>(shot, shot.target, isHoming);
        case Type::tracking_parabola_object:
        case Type::tracking_parabola_point:
            return std::make_unique<ParabolaBullet>(shot, shot.target, true);
        case Type::reverse_parabola_object:
        case Type::reverse_parabola_point:
            return std::make_unique<ParabolaBullet>(shot, shot.owner, true);
        case Type::world_point:
            return std::make_unique<WorldPointBullet>(shot);
        default:
            return nullptr;
    }
}

void BulletManager::CreateBullet(NorwendObjectData& shooter, Ptr<const NorwendData::SkillData> skill,
                                 const NorwendData::SkillActionData& action, Ref<NorwendObjectData> target,
                                 std::optional<Vector3> targetPosition) {
    if (const auto manager = GetInstance())
        manager->Add({shooter, skill && skill->modelScaleOn, action, target, targetPosition});
}

// There is one effect of a whole place at a time, and it isn't begun anew.
void BulletManager::Add(const BulletBase::Shot& shot) {
    if (Type::world_point == shot.action.bulletType) {
        std::erase_if(bullets_, [&](const auto& bullet) {
            const auto& other = bullet->Action();
            return Type::world_point == other.bulletType && other.bulletEffectID != shot.action.bulletEffectID;
        });
        if (std::any_of(bullets_.begin(), bullets_.end(),
                        [](const auto& bullet) { return Type::world_point == bullet->Action().bulletType; }))
            return;
    }
    if (auto bullet = Make(shot))
        bullets_.push_back(std::move(bullet));
}

void BulletManager::OnUpdate() {
    std::erase_if(bullets_, [](const auto& bullet) { return !bullet->Update(Time::Delta()); });
}
