#pragma once
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"

// Shots that look for somebody.

// A missile: it climbs, then turns towards its target.
class NorwendBattleBulletHoming : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void GainHeight(float seconds);
    void HomeOnTarget(float seconds);

    std::array<Vector3, 4> bezierPath_;
    float gainHeightTime_ = 0, gainHeightProgress_ = 0, nexUpdateHomingTime_ = 0;
    Vector3 moveDir_;  // shorter than 1 while it turns
};

// A spark that always reaches its target, at the end of its time.
class NorwendBattleBulletChainDamage : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletInActive() override;
    float chainMoveTime_ = 0;
};
