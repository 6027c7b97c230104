#pragma once
#include <array>
#include <vector>

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleObjectStates.h"

class NorwendBattleAIBase;
class NorwendBattleFieldCharacterBase;
class NorwendBattleFieldCharacterController;

// How somebody whom the computer drives uses his weapons: whom he fires at, with which one, and how well he aims.
class NorwendBattleAIFireControllerBase : public Tracked {
public:
    using Controller = NorwendBattleFieldCharacterController;

    static Shared<NorwendBattleAIFireControllerBase> Make(NorwendBattleAIBase& ai);
    explicit NorwendBattleAIFireControllerBase(NorwendBattleAIBase& ai);
    virtual ~NorwendBattleAIFireControllerBase() = default;
    virtual void OnUpdateSkillControll();  // each frame

    Ref<Controller> FireTargetCharacter;
    void SetupFireTarget(Controller& target);
    void ReleaseFireTarget();  // he does again what he was told

    void UseActionSkill();  // gets out of the way, if he can
    void OnRequestFire(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets, Vector3 position);
    void OnRequestFireCount(std::uint64_t skillCode, std::uint32_t count);  // at anybody within its range
    float GetNearestFireSlotFarRange() const;
    void DisableFire(bool disable) { isDisabled_ = disable; }

protected:
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;
    using Data = NorwendBattleBattleData;
    struct WeaponSlot {
        Ptr<const NorwendData::NorwendBattleSkillData> SkillData;
        Ptr<const NorwendData::NorwendBattlePartsData> CbPartData{};  // null for monsters
        std::uint32_t CurrentBulletLeft = 0;
        float countDownTimeLeft = 0;  // until it can fire
    };

    virtual Vector3 StartPosition() const = 0;
    virtual bool CanAfford(const WeaponSlot& /*slot*/) const { return true; }
    virtual void Spend(const WeaponSlot& /*slot*/) {}  // for what he has chosen himself
    virtual void OnFired(WeaponSlot& slot) = 0;
    virtual bool CHeckTargetTeam(const Data& other, const WeaponSlot& slot) const;
    virtual std::optional<Shot> TakeAim(const WeaponSlot& slot, Vector3 target, Ref<Data> targetData) const;
    std::optional<Shot> Lob(const WeaponSlot& slot, Vector3 target) const;
    Data& BattleData() const;

    NorwendBattleAIBase& aiBase;
    std::vector<WeaponSlot> slots_;        // that he chooses from
    std::vector<WeaponSlot> serverSlots_;  // that only the server asks for
    std::optional<WeaponSlot> actionSlot_;
    float AttackCheckInterval = 1;

private:
    bool AggressionFirable();
    void FireAtTarget();
    bool Fire(WeaponSlot& slot, Vector3 target, Ref<Data> targetData);
    WeaponSlot* GetWeaponSlotFromSkillCode(std::uint64_t code);

    bool isDisabled_ = false;
    float attackFireCheckTimeLeft_ = 0;
};

// With the weapons of a Norwend, which have magazines.
class NorwendBattleAINorwendFireControl : public NorwendBattleAIFireControllerBase {
public:
    explicit NorwendBattleAINorwendFireControl(NorwendBattleAIBase& ai);

private:
    void OnUpdateSkillControll() override;
    Vector3 StartPosition() const override;
    void OnFired(WeaponSlot& slot) override;
    std::optional<Shot> TakeAim(const WeaponSlot& slot, Vector3 target, Ref<Data> targetData) const override;
};

// With the skills of a monster, which take energy. Whoever has used it up waits until he has all of it again.
class NorwendBattleAIMobFireControl : public NorwendBattleAIFireControllerBase {
public:
    explicit NorwendBattleAIMobFireControl(NorwendBattleAIBase& ai);

private:
    void OnUpdateSkillControll() override;
    Vector3 StartPosition() const override;
    bool CanAfford(const WeaponSlot& slot) const override;
    void Spend(const WeaponSlot& slot) override;
    void OnFired(WeaponSlot& slot) override;
    bool CHeckTargetTeam(const Data& other, const WeaponSlot& slot) const override;

    float CurrentEnergy = 0, ReloadMinEnergy = 0;
    bool IsReloading = false;
};
