#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "battle/norwend/characters/NorwendBattleObjectStates.h"
#include "masterdata/Forward.h"

class NorwendBattleAIBase;
class NorwendBattleBattleData;
class NorwendBattleFieldCharacterBase;

// How somebody whom the computer drives uses his weapons: whom he fires at, when, with what, and how well he aims. What
// a shot costs him is the matter of his kind.
class NorwendBattleAIFireController : public Tracked {
public:
    using Character = NorwendBattleFieldCharacterBase;
    using Skill = NorwendData::NorwendBattleSkillData;

    static std::unique_ptr<NorwendBattleAIFireController> Make(NorwendBattleAIBase& ai, Character& owner);
    virtual ~NorwendBattleAIFireController() = default;

    Ref<Character> FireTargetCharacter;
    void SetupFireTarget(Character& target);
    void ReleaseFireTarget();      // he goes on with his order
    void OnUpdateSkillControll();  // each frame
    void UseActionSkill();         // jumps out of the way, where he can
    void DisableFire(bool disable) { isDisabled_ = disable; }
    // The server has him fire, whether or not he is ready: at each of these and at a place, unless it is (0, 0, 0), or
    // at no more than so many of those in range.
    void OnRequestFire(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets, Vector3 position);
    void OnRequestFireCount(std::uint64_t skillCode, std::uint32_t count);
    float GetNearestFireSlotFarRange() const;  // endless without a weapon

protected:
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;
    struct Slot {
        Ptr<const Skill> skill;
        Ptr<const NorwendData::NorwendBattlePartsData> part{};  // null for monsters
        std::uint32_t bulletsLeft = 1;
        float countDown = 0;  // seconds until it can fire again
    };
    NorwendBattleAIFireController(NorwendBattleAIBase& ai, Character& owner);
    NorwendBattleBattleData& Data() const;

    virtual void Recover(float /*seconds*/) {}
    virtual bool CanAfford(const Slot& /*slot*/) const { return true; }
    virtual void Pay(const Slot& /*slot*/) {}
    virtual void OnFired(Slot& slot) = 0;
    virtual void OnReady(Slot& /*slot*/) {}  // its time is over
    virtual Vector3 FirePos() const = 0;
    virtual Vector3 LobPos() const { return FirePos(); }

    std::optional<Slot> jump_;
    std::vector<Slot> weapons_;      // the first one that can fire does
    std::vector<Slot> serverSlots_;  // that only the server asks for

private:
    std::optional<Shot> Aim(const Slot& slot, const NorwendBattleBattleData& target) const;
    std::optional<Shot> Aim(const Slot& slot, Vector3 feet) const;
    Slot* Find(std::uint64_t skillCode);
    void Fire(Slot& slot, const Shot& shot);
    bool IsFireDue();
    std::vector<Shared<Character>> TargetsOf(const Slot& slot) const;

    NorwendBattleAIBase& ai_;
    Character& owner_;
    float untilNextDecision_ = 0;
    bool isDisabled_ = false;
};
