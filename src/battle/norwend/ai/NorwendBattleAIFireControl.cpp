#include "NorwendBattleAIFireControl.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleHits.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/Records.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/Enums.h"

using Norwend::Network::mission_protocol::enum_norwendbattle_skill_type;
using Norwend::Zoz::NorwendBattleTableHelper;
using NorwendData::NorwendBattleBulletType;

static constexpr Vector3 visable_check_world_offset{0, 1.5f, 0};

Shared<NorwendBattleAIFireControllerBase> NorwendBattleAIFireControllerBase::Make(NorwendBattleAIBase& ai) {
    if (ai.Owner().BattleData->IsMob())
        return Shared<NorwendBattleAIMobFireControl>::Make(ai);
    return Shared<NorwendBattleAINorwendFireControl>::Make(ai);
}
NorwendBattleAIFireControllerBase::NorwendBattleAIFireControllerBase(NorwendBattleAIBase& ai) : aiBase(ai) {
    if (const auto skill = BattleData().ActionSkill)
        actionSlot_ = {.SkillData = skill};
}
NorwendBattleBattleData& NorwendBattleAIFireControllerBase::BattleData() const {
    return *aiBase.Owner().BattleData;
}

// ---- Whom he fires at

void NorwendBattleAIFireControllerBase::SetupFireTarget(Controller& target) {
    FireTargetCharacter = target;
    aiBase.LookAtFireTarget(target.GetObject());
    aiBase.CanFireToTarget = true;
}
void NorwendBattleAIFireControllerBase::ReleaseFireTarget() {
    FireTargetCharacter = nullptr;
    aiBase.FreeLookAt();
    aiBase.ExcuteOrderAgain();
}

void NorwendBattleAIFireControllerBase::OnUpdateSkillControll() {
    for (auto* slots : {&slots_, &serverSlots_})
        for (WeaponSlot& slot : *slots)
            slot.countDownTimeLeft -= Time::Delta();
    if (actionSlot_)
        actionSlot_->countDownTimeLeft -= Time::Delta();
    if (!FireTargetCharacter)
        return;
    if (!aiBase.CanFireToTarget || FireTargetCharacter->IsDead())
        ReleaseFireTarget();
    else if (AggressionFirable() && !isDisabled_)
        FireAtTarget();
}
// He makes up his mind every now and then, the oftener for firing the wilder he is.
bool NorwendBattleAIFireControllerBase::AggressionFirable() {
    constexpr int ai_param_random_max = 1000;
    attackFireCheckTimeLeft_ -= Time::Delta();
    if (attackFireCheckTimeLeft_ > 0)
        return false;
    attackFireCheckTimeLeft_ += AttackCheckInterval;
    return Random::Range(0, ai_param_random_max) < static_cast<int>(aiBase.Owner().AIAggression);
}
void NorwendBattleAIFireControllerBase::FireAtTarget() {
    const auto target = FireTargetCharacter->BattleData;
    for (WeaponSlot& slot : slots_)
        if (slot.countDownTimeLeft <= 0 && CanAfford(slot) && Fire(slot, target->GetObject().Position(), target))
            return Spend(slot);
}

// ---- How he aims

static Vector3 RandomDirection(bool isFlat) {
    const auto any = [] { return Random::Range(-1.0f, 1.0f); };
    const float x = any(), y = isFlat ? 0 : any();
    return Vector3(x, y, any()).Normalized();
}

std::optional<NorwendBattleAIFireControllerBase::Shot> NorwendBattleAIFireControllerBase::Lob(const WeaponSlot& slot,
                                                                                             Vector3 target) const {
    const auto& skill = *slot.SkillData;
    target += RandomDirection(true) * ((1 - aiBase.EffectiveAccuracy()) * skill.damageRange);
    const float speed = slot.CbPartData ? slot.CbPartData->GetBulletSpeed() : skill.bulletSpeed;
    const auto way = NorwendBattleHits::ReversParabolaLine(StartPosition(), target, speed,
                                                           NorwendBattleBulletBase::GetBulletGravity(skill));
    if (!way)
        return {};
    return Shot{.skillData = &skill, .startPosition = StartPosition(), .direction = *way, .targetPosition = target};
}
std::optional<NorwendBattleAIFireControllerBase::Shot> NorwendBattleAIFireControllerBase::TakeAim(
    const WeaponSlot& slot, Vector3 target, Ref<Data> targetData) const {
    constexpr float ai_fire_distance_random_check_rate = 0.5f, ai_fire_range_random_check_limit = 4;
    const auto& skill = *slot.SkillData;
    if (skill.bulletType == NorwendBattleBulletType::Parabola)
        return Lob(slot, target);
    const Vector3 start = StartPosition(), way = target + visable_check_world_offset - start;
    if (way.Length() > skill.baseFireRangeFar)
        return {};
    Shot shot{.skillData = &skill, .startPosition = start, .targetData = targetData};
    shot.direction = way;
    if (skill.bulletType != NorwendBattleBulletType::HomingStraight || slot.CbPartData) {
        const Vector3 aim = way.Normalized() * (aiBase.TargetSearchRange() * ai_fire_distance_random_check_rate) +
                            RandomDirection(false) *
                                ((1 - aiBase.EffectiveAccuracy()) * ai_fire_range_random_check_limit);
        shot.direction = aim.Normalized();
    }
    shot.targetPosition = start + shot.direction.Normalized() * way.Length();
    return shot;
}

bool NorwendBattleAIFireControllerBase::Fire(WeaponSlot& slot, Vector3 target, Ref<Data> targetData) {
    auto shot = TakeAim(slot, target, targetData);
    if (!shot)
        return false;
    shot->partsData = slot.CbPartData;
    shot->IsLocal = true;
    aiBase.Owner().BattleCharacterController->RequestFire(*shot);
    OnFired(slot);
    return true;
}

// ---- What the server asks for, whether or not he is ready

NorwendBattleAIFireControllerBase::WeaponSlot* NorwendBattleAIFireControllerBase::GetWeaponSlotFromSkillCode(
    std::uint64_t code) {
    for (auto* slots : {&slots_, &serverSlots_})
        for (WeaponSlot& slot : *slots)
            if (slot.SkillData->code == code)
                return &slot;
    return nullptr;
}
void NorwendBattleAIFireControllerBase::OnRequestFire(std::uint64_t skillCode,
                                                      const std::vector<std::uint32_t>& targets, Vector3 position) {
    const auto battle = NorwendBattleManager::GetInstance();
    auto* slot = GetWeaponSlotFromSkillCode(skillCode);
    if (!slot || !battle)
        return;
    for (const std::uint32_t id : targets)
        if (const auto target = battle->GetFieldCharacter(id); target && !target->IsDead())
            Fire(*slot, target->BattleData->GetObject().Position(), target->BattleData);
    if (!(position == Vector3()))
        Fire(*slot, position, nullptr);
}
void NorwendBattleAIFireControllerBase::OnRequestFireCount(std::uint64_t skillCode, std::uint32_t count) {
    const auto battle = NorwendBattleManager::GetInstance();
    auto* slot = GetWeaponSlotFromSkillCode(skillCode);
    if (!slot || !battle)
        return;
    const Vector3 here = BattleData().GetObject().Position();
    const float range = slot->CbPartData ? slot->CbPartData->GetSkillFireRange() : slot->SkillData->baseFireRangeFar;
    std::vector<Ref<Data>> all;
    for (const auto& one : battle->Everybody())
        if (!one->IsDead() && Distance(one->BattleData->GetObject().Position(), here) <= range &&
            CHeckTargetTeam(*one->BattleData, *slot))
            all.push_back(one->BattleData);
    while (count && !all.empty()) {
        const auto next = all.begin() + Random::Range(0, static_cast<int>(all.size()));
        const auto target = *next;
        all.erase(next);
        count -= Fire(*slot, target->GetObject().Position(), target);
    }
}
bool NorwendBattleAIFireControllerBase::CHeckTargetTeam(const Data& other, const WeaponSlot&) const {
    return other.TeamId != BattleData().TeamId;
}

void NorwendBattleAIFireControllerBase::UseActionSkill() {
    if (actionSlot_ && actionSlot_->countDownTimeLeft <= 0 &&
        actionSlot_->SkillData->skillType == enum_norwendbattle_skill_type::action_jump &&
        aiBase.Owner().OnRequestJump(false))
        actionSlot_->countDownTimeLeft = actionSlot_->SkillData->baseCT;
}
float NorwendBattleAIFireControllerBase::GetNearestFireSlotFarRange() const {
    float range = Physics::kEndless;
    for (const WeaponSlot& slot : slots_)
        range = std::min(range, slot.SkillData->baseFireRangeFar);
    return range;
}

// ---- Norwends

NorwendBattleAINorwendFireControl::NorwendBattleAINorwendFireControl(NorwendBattleAIBase& ai)
    : NorwendBattleAIFireControllerBase(ai) {
    auto* parts = BattleData().FieldPartsController.get();
    for (std::size_t i = 0; i < BattleData().SkillDataDict.size(); ++i) {
        const auto skill = BattleData().SkillDataDict[i];
        const auto* place = parts ? &parts->PartsCharacter[i] : nullptr;
        if (!skill || !place || !place->partInfo || !place->partInfo->CBPartsData)
            continue;
        const auto part = place->partInfo->CBPartsData;
        slots_.push_back({.SkillData = skill, .CbPartData = part});
    }
}
Vector3 NorwendBattleAINorwendFireControl::StartPosition() const {
    return BattleData().GetObject().Position() + visable_check_world_offset;
}
std::optional<NorwendBattleAIFireControllerBase::Shot> NorwendBattleAINorwendFireControl::TakeAim(
    const WeaponSlot& slot, Vector3 target, Ref<Data> targetData) const {
    auto shot = NorwendBattleAIFireControllerBase::TakeAim(slot, target, targetData);
    if (shot && slot.SkillData->bulletType == NorwendBattleBulletType::Parabola) {
        shot->startPosition =
            BattleData().FieldPartsController->GetFirePos(NorwendBattleFieldPartsController::Slot::Main_Weapon);
        shot->targetData = targetData;
    }
    return shot;
}
void NorwendBattleAINorwendFireControl::OnFired(WeaponSlot& slot) {
    constexpr float min_reload_time = 0.1f;
    if (slot.CurrentBulletLeft == 0)
        return;  // it reloads already
    const bool isEmpty = --slot.CurrentBulletLeft == 0;
    slot.countDownTimeLeft =
        isEmpty ? std::max(slot.CbPartData->reloadTime, min_reload_time) : slot.CbPartData->GetSkillCT();
}
void NorwendBattleAINorwendFireControl::OnUpdateSkillControll() {
    for (WeaponSlot& slot : slots_)
        if (slot.CurrentBulletLeft == 0 && slot.countDownTimeLeft <= 0)
            slot.CurrentBulletLeft = std::max(slot.CbPartData->magazineSize, 1u);
    NorwendBattleAIFireControllerBase::OnUpdateSkillControll();
}

// ---- Monsters

NorwendBattleAIMobFireControl::NorwendBattleAIMobFireControl(NorwendBattleAIBase& ai)
    : NorwendBattleAIFireControllerBase(ai) {
    const Data& data = BattleData();
    for (const auto& skill : data.SkillDataDict)
        if (skill) {
            const auto cost = static_cast<float>(skill->energyCost);
            ReloadMinEnergy = slots_.empty() ? cost : std::min(ReloadMinEnergy, cost);
            slots_.push_back({.SkillData = skill});
        }
    for (const std::uint64_t code : data.SvSkillCodes)
        if (const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(code))
            serverSlots_.push_back({.SkillData = skill});
    CurrentEnergy = static_cast<float>(data.MaxEnergy);
    if (const auto row = ai.Owner().AICharacterData)
        AttackCheckInterval = row->fireUpdateInterval;
}
void NorwendBattleAIMobFireControl::OnUpdateSkillControll() {
    const auto most = static_cast<float>(BattleData().MaxEnergy);
    CurrentEnergy = std::min(CurrentEnergy + BattleData().EneryRecoverSpeed * Time::Delta(), most);
    IsReloading = IsReloading && CurrentEnergy < most;
    NorwendBattleAIFireControllerBase::OnUpdateSkillControll();
}
Vector3 NorwendBattleAIMobFireControl::StartPosition() const {
    return BattleData().GetMobFrontFirePos();
}
bool NorwendBattleAIMobFireControl::CanAfford(const WeaponSlot& slot) const {
    return !IsReloading && static_cast<float>(slot.SkillData->energyCost) <= CurrentEnergy;
}
void NorwendBattleAIMobFireControl::OnFired(WeaponSlot& slot) {
    slot.countDownTimeLeft = slot.SkillData->baseCT;
}
void NorwendBattleAIMobFireControl::Spend(const WeaponSlot& slot) {
    CurrentEnergy = std::max(CurrentEnergy - static_cast<float>(slot.SkillData->energyCost), 0.0f);
    IsReloading = IsReloading || CurrentEnergy <= ReloadMinEnergy;
}
bool NorwendBattleAIMobFireControl::CHeckTargetTeam(const Data& other, const WeaponSlot& slot) const {
    const bool isFriend = other.TeamId == BattleData().TeamId;
    if (slot.SkillData->skillType == enum_norwendbattle_skill_type::recover)
        return isFriend && other.ObjectID != BattleData().ObjectID;
    return slot.SkillData->skillType == enum_norwendbattle_skill_type::damage && !isFriend;
}
