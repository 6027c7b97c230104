#pragma once
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"

// Shots that hit whoever is in a place. The player is warned while he stands where one is to come.
class NorwendBattleBulletZone : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

protected:
    virtual bool IsInWarningArea(Vector3 position) const;
    void UpdateWarning();
    void EndWarning() { SetWarning(false); }
    void HitAround(Vector3 place, float distance) const;

private:
    void SetWarning(bool isInside);
    bool isWarned_ = false;
};

// A ring that grows around the shooter and hits everybody once.
class NorwendBattleBulletArea : public NorwendBattleBulletZone {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void Charge(float seconds);
    void CheckRing();
    std::optional<Damage> CheckDamage(NorwendBattleFieldCharacterBase& character);

    float currentRadius_ = 0, chargeTimeLeft_ = 0, skillFireTimeLeft_ = 0;
    std::set<std::uint32_t> victims_;
};

// A mark follows its target over the ground; then lightning strikes all around it.
class NorwendBattleBulletBloodThunder : public NorwendBattleBulletZone {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void Chase(float seconds);
    void CreateThunderEffect();
    void Strike() const;

    float currentChaseTime_ = 0, exploTimeLeft_ = 0;
    HeldEffect BulletEffect2_;
};

// Explosions all over a sector of a ring in front of the shooter.
class NorwendBattleBulletSectorExplo : public NorwendBattleBulletZone {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    bool IsInWarningArea(Vector3 position) const override;
    Vector3 GetRandomPosition() const;
    void Explode() const;

    float exploTimeLeft_ = 0, warningTimeLeft_ = 0, damageAngleHalf_ = 0;
};
