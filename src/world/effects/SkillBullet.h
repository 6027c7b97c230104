#pragma once
#include <optional>

#include "engine/Maths.h"
#include "masterdata/SkillActionData.h"
#include "world/effects/HeldEffect.h"

class NorwendObjectData;

// One thing that a skill sends on its way: an effect, and how it flies.
class BulletBase : public Tracked {
public:
    struct Shot {
        Ref<NorwendObjectData> owner;
        bool isScaled;                        // as large as its owner
        NorwendData::SkillActionData action;  // its own: tables may change while it flies
        Ref<NorwendObjectData> target;        // null: nobody in particular
        std::optional<Vector3> targetPosition{};
    };
    virtual ~BulletBase() = default;
    bool Update(float seconds);  // false: it has arrived, or there is nothing to be seen
    const NorwendData::SkillActionData& Action() const { return shot_.action; }

protected:
    BulletBase(const Shot& shot, bool isLoop);
    virtual bool Fly(float seconds) = 0;
    virtual bool WaitsForEffect() const { return true; }

    float Scale() const;
    bool AimsAtTarget() const;                        // not just where it looks
    void StartAt(Ref<NorwendObjectData> around);      // its muzzle
    static Vector3 AimOf(NorwendObjectData& target);  // what it flies to
    void LookAlong(Vector3 way);

    Shot shot_;
    Vector3 startPosition_, position_;
    Quaternion rotation_;

private:
    void MoveBullet();
    const bool isLoop_;
    HeldEffect effect_;
    bool hasBegun_ = false;
};

class StraightLineBullet : public BulletBase {
public:
    explicit StraightLineBullet(const Shot& shot);

private:
    bool Fly(float seconds) override;
    bool WaitsForEffect() const override { return false; }
    Vector3 moveVector_;  // a second
    float moveLength_ = 0, movingLength_ = 0;
};

// Follows whom it flies to: the target, or back to its owner.
class HomingBullet : public BulletBase {
public:
    HomingBullet(const Shot& shot, Ref<NorwendObjectData> goal);

private:
    bool Fly(float seconds) override;
    Ref<NorwendObjectData> goal_;
};

// Thrown. The end of its way may follow somebody.
class ParabolaBullet : public BulletBase {
public:
    ParabolaBullet(const Shot& shot, Ref<NorwendObjectData> goal, bool isHoming);

private:
    bool Fly(float seconds) override;
    bool WaitsForEffect() const override { return !isHoming_; }
    Vector3 SampleParabola(float part) const;
    Ref<NorwendObjectData> goal_;
    const bool isHoming_;
    Vector3 endPosition_;
    float maxHeight_ = 0, elapsedTime_ = 0, eraseTime_ = 0;
};

// An effect at the target, as long as it plays.
class PointBullet : public BulletBase {
public:
    PointBullet(const Shot& shot, bool isHoming);

private:
    bool Fly(float seconds) override;
    Vector3 Goal() const;
    void Place();
    const bool isHoming_;
};

// The same at a place of the map.
class WorldPointBullet : public BulletBase {
public:
    explicit WorldPointBullet(const Shot& shot);

private:
    bool Fly(float /*seconds*/) override { return true; }
};
