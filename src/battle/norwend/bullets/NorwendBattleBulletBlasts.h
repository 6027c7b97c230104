#pragma once
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"

// Shots that burst, and hit whoever is near.
class NorwendBattleBulletBlast : public NorwendBattleBulletBase {
protected:
    void CheckDamageMulti(Vector3 center) const;
};

// A shell.
class NorwendBattleBulletParabola : public NorwendBattleBulletBlast {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
};

// A mine: it lies where it has landed until somebody comes near, or its time is over.
class NorwendBattleBulletClaymore : public NorwendBattleBulletBlast {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void Explode();
    static constexpr float hit_check_interval_time_overwrite = 0.1f;
    bool isGround_ = false;
    int enemyLayerMask_ = 0;
};

// A missile that comes down on its target from above.
class NorwendBattleBulletTopAttack : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void UpdateMoveFirstCarve(float seconds);
    void UpdateMoveSecondCarve(float seconds);
    void BeginSecondCarve();
    void CheckDamageMulti() const;

    Vector3 firstCarveEndPos_, firstCarveCtrPos1_, firstCarveCtrPos2_, secondCarveCtrPos_;
    float firstCarveTimeValue_ = 0, progressT_ = 0, curveInterval_ = 0;  // parts of the way; a second's
};
