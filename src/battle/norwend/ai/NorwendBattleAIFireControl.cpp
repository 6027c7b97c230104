/*
 * Decides when a computer-driven character fires, with which weapon and how exactly.
 * OnUpdateSkillControll runs the cooldowns and, while there is a target, makes a decision now and
 * then: the first weapon in weapons_ that is ready, affordable and in reach gets its shot from Aim
 * and goes out through Fire. Requests of the server skip that decision and its costs but go
 * through the same Aim and Fire, so they start cooldowns too. The two subclasses below differ in
 * what limits them: magazines that are refilled, or energy that comes back with time.
 */
#include "NorwendBattleAIFireControl.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleNorwendPartsSlot;
using SkillType = Norwend::Network::mission_protocol::enum_norwendbattle_skill_type;
using NorwendData::NorwendBattleBulletType;

// Both are kept as references, so the AI and the character have to outlive this controller.
NorwendBattleAIFireController::NorwendBattleAIFireController(NorwendBattleAIBase& ai, Character& owner)
    : ai_(ai), owner_(owner) {}
NorwendBattleBattleData& NorwendBattleAIFireController::Data() const {
    return *owner_.BattleData;
}

// ---- Whom he fires at

void NorwendBattleAIFireController::SetupFireTarget(Character& target) {
    // The target is both stored and looked at; ReleaseFireTarget undoes the two together, so
    // FireTargetCharacter shouldn't be set by itself.
    FireTargetCharacter = target;
    ai_.SetLookAtTransform(&target.BattleData->GetObject());
}
void NorwendBattleAIFireController::ReleaseFireTarget() {
    FireTargetCharacter = nullptr;
    ai_.FreeLookAt();
    if (const auto order = ai_.ExcutingOrder())
        ai_.ExcuteOrder(*order);
}

// ---- When, and with what

bool NorwendBattleAIFireController::IsFireDue() {
    constexpr int ai_param_random_max = 1000;
    constexpr float kUsual = 1;
    // The frame that brings the wait to zero or below still answers no; the decision falls in the
    // frame after it.
    if (untilNextDecision_ > 0) {
        untilNextDecision_ -= Time::Delta();
        return false;
    }
    const float interval = owner_.BattleData->IsMob() ? owner_.AICharacterData->fireUpdateInterval : kUsual;
    // Adding to the remainder instead of setting it keeps the rhythm even: with -0.01 left over
    // and an interval of 1 the next wait is 0.99. An interval shorter than a frame is raised to
    // the length of the frame.
    untilNextDecision_ += std::max(interval, Time::Delta());
    // The aggression is a chance in a thousand: 700 lets about seven of ten decisions pass. One
    // that fails still uses up the interval.
    return Random::Range(0, ai_param_random_max) < static_cast<int>(owner_.AIAggression);
}

void NorwendBattleAIFireController::OnUpdateSkillControll() {
    // Energy and cooldowns go on before the target is looked at, so he recovers and reloads with
    // nobody to fire at.
    Recover(Time::Delta());
    const auto cool = [this](Slot& slot) {
        // Calls OnReady just once, in the frame where the time crosses zero: 0.01 less a frame of
        // 0.016 is below zero, and from then on the first condition fails. A slot whose countDown
        // was never above zero gets no OnReady.
        if (slot.countDown > 0 && (slot.countDown -= Time::Delta()) <= 0)
            OnReady(slot);
    };
    std::for_each(weapons_.begin(), weapons_.end(), cool);
    if (jump_)
        cool(*jump_);
    if (!FireTargetCharacter)
        return;
    if (!ai_.CanFireToTarget || FireTargetCharacter->IsDead())
        return ReleaseFireTarget();
    // IsFireDue has to be asked first, because it also runs the timer; so the decisions keep their
    // rhythm while firing is disabled.
    if (!IsFireDue() || isDisabled_)
        return;
    // The order in weapons_ is the order of preference, and one decision gives at most one shot. A
    // weapon that is cooling, too dear or out of reach makes way for the next one.
    for (Slot& slot : weapons_) {
        const auto shot =
            slot.countDown <= 0 && CanAfford(slot) ? Aim(slot, *FireTargetCharacter->BattleData) : std::nullopt;
        if (!shot)
            continue;
        // Only a shot he chose himself is paid for; those the server asks for go straight to Fire.
        Pay(slot);
        return Fire(slot, *shot);
    }
}

void NorwendBattleAIFireController::Fire(Slot& slot, const Shot& shot) {
    owner_.BattleCharacterController->RequestFire(shot);
    OnFired(slot);
}
void NorwendBattleAIFireController::UseActionSkill() {
    // The jump is requested last, once all else allows it, and OnFired follows only if it was
    // accepted, so a refused jump starts no cooldown.
    if (jump_ && jump_->countDown <= 0 && jump_->skill->skillType == SkillType::action_jump &&
        owner_.OnRequestJump(false))
        OnFired(*jump_);
}

float NorwendBattleAIFireController::GetNearestFireSlotFarRange() const {
    // Takes the shortest reach, so that at this distance no weapon is out of range: 30, 12 and 50
    // give 12.
    float nearest = Physics::kEndless;
    for (const Slot& slot : weapons_)
        nearest = std::min(nearest, slot.skill->baseFireRangeFar);
    return nearest;
}

// ---- Taking aim

static Vector3 AnyDirection(bool isFlat) {
    const auto any = [] { return Random::Range(-1.0f, 1.0f); };
    // The length is brought to one, so the caller's factor alone says how far off the aim goes. A
    // flat direction has no height and shifts a point along the ground.
    const float x = any(), y = isFlat ? 0 : any(), z = any();
    return Vector3(x, y, z).Normalized();
}

// None where the weapon doesn't reach.
std::optional<NorwendBattleAIFireController::Shot> NorwendBattleAIFireController::Aim(
    const Slot& slot, const NorwendBattleBattleData& target) const {
    auto shot = Aim(slot, target.GetObject().Position());
    // A monster's lob gets no targetData, while every other shot carries the one it is meant for.
    const bool isLobOfMonster = Data().IsMob() && slot.skill->bulletType == NorwendBattleBulletType::Parabola;
    if (shot && !isLobOfMonster)  // which comes down on a place
        shot->targetData = const_cast<NorwendBattleBattleData&>(target);
    return shot;
}
std::optional<NorwendBattleAIFireController::Shot> NorwendBattleAIFireController::Aim(const Slot& slot,
                                                                                      Vector3 feet) const {
    // The share by which he may miss: an accuracy of 0.8 leaves 0.2, full accuracy leaves nothing.
    const float spread = 1 - ai_.EffectiveAccuracy();
    Shot shot;
    shot.skillData = slot.skill;
    shot.partsData = slot.part;
    shot.IsLocal = true;
    if (slot.skill->bulletType == NorwendBattleBulletType::Parabola) {
        const float speed = slot.part ? slot.part->GetBulletSpeed() : slot.skill->bulletSpeed;
        shot.startPosition = LobPos();
        // A lob misses on the ground, in proportion to its blast: a spread of 0.2 and a
        // damageRange of 5 put it 1 beside the feet.
        shot.targetPosition = feet + AnyDirection(true) * (spread * slot.skill->damageRange);
        // Speed and gravity have to be the ones SetupBullet gives the bullet. With others it would
        // fly a different curve from the one solved here and come down elsewhere.
        const auto way = NorwendBattleHits::ReversParabolaLine(shot.startPosition, shot.targetPosition, speed,
                                                               NorwendBattleBulletBase::GetBulletGravity(*slot.skill));
        if (!way)
            return {};
        shot.direction = *way;
        return shot;
    }
    constexpr float ai_fire_distance_random_check_rate = 0.5f, ai_fire_range_random_check_limit = 4;
    shot.startPosition = FirePos();
    const Vector3 chest = feet + NorwendBattleBattleData::visable_check_world_offset, way = chest - shot.startPosition;
    // The reach is measured from the muzzle to the chest, before any spread is added.
    if (way.Length() > slot.skill->baseFireRangeFar)
        return {};
    // A homing bullet is aimed right at the chest, whatever his accuracy.
    if (slot.skill->bulletType == NorwendBattleBulletType::HomingStraight) {
        shot.direction = way;
        shot.targetPosition = chest;
        return shot;
    }
    const float checked =
        static_cast<float>(owner_.AICharacterData->aiTargetSearchRange) * ai_fire_distance_random_check_rate;
    // Adds a sideways push to a long forward vector, so the error is an angle and grows with the
    // distance. With a search range of 40 the forward part is 20; an accuracy of 0.5 pushes by 0.5
    // * 4 = 2, which turns the shot by 6 degrees at most.
    shot.direction =
        (way.Normalized() * checked + AnyDirection(false) * (spread * ai_fire_range_random_check_limit)).Normalized();
    // The target point is moved onto the turned direction, as far away as the chest was, so that
    // the two agree.
    shot.targetPosition = shot.startPosition + shot.direction * way.Length();
    return shot;
}

// ---- What the server has him do

std::vector<Shared<NorwendBattleFieldCharacterBase>> NorwendBattleAIFireController::TargetsOf(const Slot& slot) const {
    const auto type = slot.skill->skillType;
    // Only a monster's recover skill looks for his own side. His skills that neither recover nor
    // damage find nobody, and whoever isn't a monster gets opponents whatever the skill.
    const bool helps = Data().IsMob() && type == SkillType::recover;
    if (Data().IsMob() && !helps && type != SkillType::damage)
        return {};
    auto all = NorwendBattleManager::GetInstance()->Everybody();
    // Leaves out himself, the dead, those out of range and the wrong side: when helping that is
    // the other team, otherwise his own.
    std::erase_if(all, [&](const auto& one) {
        return one.get() == &owner_ || one->IsDead() || (one->BattleData->TeamId == Data().TeamId) != helps ||
               Distance(one->BattleData->GetObject().Position(), Data().GetObject().Position()) >
                   NorwendBattleHits::FireRange(*slot.skill, slot.part);
    });
    // Shuffles from the end, swapping each place with a random one at or before it, so that a
    // limited count of shots doesn't keep going to the same first few.
    for (std::size_t i = all.size(); i > 1; --i)
        std::swap(all[i - 1], all[static_cast<std::size_t>(Random::Range(0, static_cast<int>(i)))]);
    return all;
}
// The pointer leads into one of the vectors and holds until that vector grows; here both are
// filled in the constructors. If a code is in both, the weapon is found first.
NorwendBattleAIFireController::Slot* NorwendBattleAIFireController::Find(std::uint64_t skillCode) {
    for (auto* slots : {&weapons_, &serverSlots_})
        for (Slot& slot : *slots)
            if (slot.skill->code == skillCode)
                return &slot;
    return nullptr;
}
void NorwendBattleAIFireController::OnRequestFireCount(std::uint64_t skillCode, std::uint32_t count) {
    if (Slot* slot = Find(skillCode))
        for (const auto& target : TargetsOf(*slot))
            if (const auto shot = count ? Aim(*slot, *target->BattleData) : std::nullopt) {
                Fire(*slot, *shot);
                // Only a shot that went out counts. With a count of 2 and a first target that
                // can't be reached, the second and third get theirs; at zero the rest of the loop
                // does nothing.
                --count;
            }
}
void NorwendBattleAIFireController::OnRequestFire(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets,
                                                  Vector3 position) {
    Slot* slot = Find(skillCode);
    if (!slot)
        return;
    const auto fire = [&](const std::optional<Shot>& shot) {
        if (shot)
            Fire(*slot, *shot);
    };
    // Each target gets its own shot and its own OnFired, so three of them take up to three bullets
    // from a magazine. Ids that are unknown or dead are passed over.
    for (const std::uint32_t id : targets)
        if (const auto target = NorwendBattleManager::GetInstance()->GetFieldCharacter(id); target && !target->IsDead())
            fire(Aim(*slot, *target->BattleData));
    if (position != Vector3() && Places::IsNumber(position))
        fire(Aim(*slot, position));
}

// ---- Norwends have magazines

class NorwendBattleAINorwendFireControl : public NorwendBattleAIFireController {
public:
    NorwendBattleAINorwendFireControl(NorwendBattleAIBase& ai, Character& owner)
        : NorwendBattleAIFireController(ai, owner) {
        auto* parts = Data().FieldPartsController.get();
        // The index of a skill is also the slot of the part that fires it, and it sets the
        // preference among the weapons. A skill whose part is absent or empty gives no weapon.
        for (std::size_t i = 0; i < Data().SkillDataDict.size(); ++i) {
            const auto* place =
                parts ? parts->GetPartCharacter(static_cast<NorwendBattleNorwendPartsSlot>(i)) : nullptr;
            if (!Data().SkillDataDict[i] || !place || place->IsEmpty())
                continue;
            const auto part = place->partInfo->CBPartsData;
            weapons_.push_back(Filled(Data().SkillDataDict[i], part));
        }
        constexpr std::uint64_t ai_jump_part_code = 21290000000;
        if (Data().ActionSkill)
            jump_ = Filled(Data().ActionSkill, NorwendBattleTableHelper::GetNorwendBattlePartData(ai_jump_part_code));
    }

private:
    static Slot Filled(Ptr<const Skill> skill, Ptr<const NorwendData::NorwendBattlePartsData> part) {
        // At least one bullet, even without a part or with a magazine of 0: OnFired does nothing
        // for an empty slot, so such a weapon would never have to wait.
        return {skill, part, std::max(OrEmpty(part).magazineSize, 1u)};
    }
    Vector3 FirePos() const override { return Data().Chest(); }
    Vector3 LobPos() const override {
        return Data().FieldPartsController->GetFirePos(NorwendBattleNorwendPartsSlot::Main_Weapon);
    }
    void OnFired(Slot& slot) override {
        constexpr float min_reload_time = 0.1f;
        // A shot out of an empty magazine leaves countDown alone; otherwise each request of the
        // server would start the reload again.
        if (slot.bulletsLeft > 0)  // the server may ask for one while it is being filled
            --slot.bulletsLeft;
        else
            return;
        // A magazine of 3 waits the short time after the first two shots and reloadTime after the
        // third. The minimum keeps that wait above zero, without which OnReady would never come
        // and the magazine would stay empty.
        slot.countDown = slot.bulletsLeft ? (slot.part ? slot.part->GetSkillCT() : slot.skill->baseCT)
                         : slot.part      ? std::max(slot.part->reloadTime, min_reload_time)
                                          : min_reload_time;
    }
    void OnReady(Slot& slot) override {
        // The end of the short wait between two shots comes here as well; there are bullets left
        // then and nothing is to be done.
        if (!slot.bulletsLeft)
            slot = Filled(slot.skill, slot.part);
    }
};

// ---- Monsters have energy

class NorwendBattleAIMobFireControl : public NorwendBattleAIFireController {
public:
    NorwendBattleAIMobFireControl(NorwendBattleAIBase& ai, Character& owner)
        : NorwendBattleAIFireController(ai, owner), energy_(static_cast<float>(Data().MaxEnergy)) {
        for (const auto& skill : Data().SkillDataDict)
            if (skill)
                weapons_.push_back({skill});
        // These are kept apart from weapons_, so that Find sees them but his own decisions don't.
        // Codes the table doesn't know are left out.
        for (const std::uint64_t code : Data().SvSkillCodes)
            if (const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(code))
                serverSlots_.push_back({skill});
        if (Data().ActionSkill)
            jump_ = {Data().ActionSkill};
    }

private:
    Vector3 FirePos() const override { return Data().GetMobFrontFirePos(); }
    void Recover(float seconds) override {
        const auto most = static_cast<float>(Data().MaxEnergy);
        energy_ = std::min(energy_ + seconds * Data().EneryRecoverSpeed, most);
        // A rest ends only with full energy, not as soon as one skill could be paid for again.
        isReloading_ = isReloading_ && energy_ < most;
    }
    bool CanAfford(const Slot& slot) const override {
        return !isReloading_ && static_cast<float>(slot.skill->energyCost) <= energy_;
    }
    // Whoever can't afford even his cheapest skill rests until he has all of it again.
    void Pay(const Slot& slot) override {
        // There is always a cheapest one here, as the slot being paid for comes from weapons_
        // itself.
        const auto cheapest = std::min_element(weapons_.begin(), weapons_.end(), [](const Slot& a, const Slot& b) {
            return a.skill->energyCost < b.skill->energyCost;
        });
        energy_ -= static_cast<float>(slot.skill->energyCost);
        // With skills that cost 20 and 30 and an energy of 45, the dearer one leaves 15, less than
        // the 20 of the cheaper, and the rest begins.
        isReloading_ = energy_ <= static_cast<float>(cheapest->skill->energyCost);
    }
    void OnFired(Slot& slot) override { slot.countDown = slot.skill->baseCT; }

    float energy_;
    bool isReloading_ = false;
};

std::unique_ptr<NorwendBattleAIFireController> NorwendBattleAIFireController::Make(NorwendBattleAIBase& ai,
                                                                                   Character& owner) {
    // BattleData has to be in place by now: it decides the kind, and both constructors read their
    // skills from it.
    if (owner.BattleData->IsMob())
        return std::make_unique<NorwendBattleAIMobFireControl>(ai, owner);
    return std::make_unique<NorwendBattleAINorwendFireControl>(ai, owner);
}
