#pragma once
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"

class LineRenderer;

// Shots that fly straight on and test what they touch on the way.

// It pierces those whom it hits until it is too weak, and ends at the first wall.
class NorwendBattleBulletStraightLine : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void OnBulletInActive() override { CheckWay(); }  // the last piece of its way
    void CheckWay();
};

// The same with a broad front.
class NorwendBattleBulletTransformStraightLine : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    Vector3 bulletSize_;
};

// A cone that begins at the muzzle.
class NorwendBattleBulletShotGun : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void CheckHitShotgun();
    float coneRate_ = 0;  // its radius for each metre
};

// Whoever fires it is the shot himself.
class NorwendBattleBulletRushStraight : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
};

// A streak of light that leaves the muzzle.
class NorwendBattleBulletShortBeam : public NorwendBattleBulletBase {
public:
    ~NorwendBattleBulletShortBeam() override;
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void CreateBulletEffect() override;
    void DrawLine();
    Ref<LineRenderer> line_;
};
