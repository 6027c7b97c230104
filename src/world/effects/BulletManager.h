#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "core/Instances.h"
#include "world/effects/SkillBullet.h"

// What flies through a battle. It is only seen: the server decides whom it hits. Whoever runs the battle steps it.
class BulletManager : public Game::Manager::ManagerBase<BulletManager> {
public:
    // Does nothing without a manager.
    static void CreateBullet(NorwendObjectData& shooter, Ptr<const NorwendData::SkillData> skill,
                             const NorwendData::SkillActionData& action, Ref<NorwendObjectData> target,
                             std::optional<Vector3> targetPosition);
    void OnUpdate();
    void DestroyAll() { bullets_.clear(); }
    std::size_t BulletCount() const { return bullets_.size(); }

private:
    void Add(const BulletBase::Shot& shot);
    std::vector<std::unique_ptr<BulletBase>> bullets_;
};
