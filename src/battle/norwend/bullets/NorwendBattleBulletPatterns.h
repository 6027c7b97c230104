#pragma once
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"

class NorwendBattleFieldCharacterController;

// Shots that fire others, of a second skill. They hit nobody themselves.
class NorwendBattleBulletMulti : public NorwendBattleBulletBase {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

protected:
    void Fire(Vector3 start, Vector3 way, Vector3 target, Ref<NorwendBattleBattleData> leapsTo = nullptr) const;
    Ref<NorwendBattleFieldCharacterController> ownerCtrl;
    Ptr<const NorwendData::NorwendBattleSkillData> usingSkillData;  // null: there is none, or it would never end
};

// Down to the four sides, from high above.
class NorwendBattleBulletMulti_AllDirection4Way : public NorwendBattleBulletMulti {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    bool bulletCreated_ = false;
};

// Pairs that open like a fan.
class NorwendBattleBulletMulti_FrontRandomLength : public NorwendBattleBulletMulti {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void FireTo(float angle) const;
    float fireLeftTime_ = 0;
    std::uint64_t bulletFireTimes_ = 0;
    Vector3 ownerForward_;
};

// Lobs to anywhere around the shooter.
class NorwendBattleBulletMulti_RandomAllDirectionInternal : public NorwendBattleBulletMulti {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    void FireSomewhere() const;
    float chargeTimeLeft_ = 0, nextFireTimeLeft_ = 0;
};

// Five lobs at the player of the client that runs the shooter.
class RightSide5Way : public NorwendBattleBulletMulti {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    void OnUpdate(float seconds) override;
    static void CreateMuzzleFlashEffect(Vector3 position, Vector3 way);
    bool bulletCreated_ = false;
};

// It stops at the first whom it hits, and leaps from there to the next ones.
class NorwendBattleBulletMulti_SingleHoverChain : public NorwendBattleBulletMulti {
public:
    void SetupBullet(NorwendBattleBattleData& owner, const Shot& shot) override;

private:
    enum class MoveState { Moving, Chain, RequestDelete };
    void OnUpdate(float seconds) override;
    void OnBulletHit(const RaycastHit& hit) override;
    void CheckWay();
    void PopNextTarget();
    Ref<NorwendBattleBattleData> FindNextTarget(Vector3 from) const;
    void RequestDelete();

    MoveState moveState_ = MoveState::Moving;
    std::vector<std::uint32_t> chainedObjectIdList_;
    std::uint64_t chainCnt_ = 0;
    float chainMoveTime_ = 0, chainMoveTimeInterval_ = 0, deleteDelay_ = 0;
    Ref<NorwendBattleBattleData> nextTarget_;
};
