#pragma once
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"

// Rays that stay where they begin. The player is warned of one that is aimed at him.
class NorwendBattleBulletBeam : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

protected:
    // From the start to its end, with the line of its effect. It is heard where it is nearest.
    void ShowBeam(std::uint32_t id, float scale);
    void DrawBeam(Vector3 end) const;
    HeldEffect Beam;
};

// Draws breath, then shoots a ray that goes on until it meets a wall, and stays there.
class NorwendBattleBulletLaserBeam : public NorwendBattleBulletBeam {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void Charge(float seconds);
    void FollowOwner();
    void AnalyseFireInformation();

    float chargeTimeLeft_ = 0, moveTimeLeft_ = 0;
    Vector3 baseFireOffset_;  // seen from the owner
    bool lockon_ = false, hasFired_ = false;
};

// A ray that rises from the ground to its target, and then sweeps aside.
class NorwendBattleBulletMoveLaserBeam : public NorwendBattleBulletBeam {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override { SendStraightlyDamage(hit); }
    void BeginAttack();
    Vector3 CulculateTargetDirection() const;
    void MoveHitEffect(const std::optional<RaycastHit>& wall);

    float attackStartTime_ = 0;  // what is left of its life then
    bool isAttacking_ = false;
    HeldEffect bulletHitEffect_;
};
