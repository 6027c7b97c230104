/*
 * Works out a character's status values for a level and how equipment, passive skills and battle
 * limits change them. Base values are multiplied by the growth factors of the level; flat changes
 * then go in through Add and rates through Multiply, both of which return a new object and leave
 * their input alone. Equipment and skill effects are first translated into such changes. For a
 * battle limit the growth is worked out anew at the limit's level and handed to the
 * CharacterInventoryInfo, which puts its bonuses on top. A level without a growth row gives null,
 * and this null is passed on through the limit functions.
 */
#include "CharacterParameterInfo.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/AmountText.h"
#include "engine/Maths.h"
#include "engine/TextFormat.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterGlowData.h"
#include "masterdata/ParameterLimit.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/STATUS.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterInventoryInfo.h"
#include "protocol/enum_effecttype.h"

namespace Norwend::Models {

using Info = CharacterParameterInfo;
using Change = AddCharacterParameterInfo;
using Effect = Network::mission_protocol::enum_effecttype;

namespace {

// The values that are whole numbers, with what changes them. Speed is none.
struct Value {
    std::int32_t Info::*value;
    float Change::*change;
};
// Add and Multiply walk this table, so a whole-number value missing here would pass through both
// unchanged. They handle Speed on their own because it keeps its fraction.
constexpr Value kValues[] = {{&Info::Hp, &Change::Hp},
                             {&Info::PhysicsAttack, &Change::PhysicsAttack},
                             {&Info::PhysicsDefense, &Change::PhysicsDefense},
                             {&Info::MagicAttack, &Change::MagicAttack},
                             {&Info::MagicDefense, &Change::MagicDefense},
                             {&Info::Intellect, &Change::Intellect}};

// Those that a battle may limit.
constexpr std::int32_t Info::*kLimited[] = {&Info::Hp, &Info::PhysicsAttack, &Info::MagicAttack, &Info::PhysicsDefense,
                                            &Info::MagicDefense};

// Cuts towards zero: 12.9 becomes 12 and -12.9 becomes -12.
std::int32_t Truncated(float value) {
    return static_cast<std::int32_t>(value);
}

}  // namespace

// Needs an object that still has its ExpCode; the results of Add and Multiply have it set to 0.
Ptr<const NorwendData::CharacterExpData> CharacterParameterInfo::ExpData() const {
    return Zoz::CharacterExpTableHelper::GetCharacterLevelParam(ExpCode).Find(Level);
}

// ---- Growth

Shared<const Info> CharacterParameterInfo::GetCharacterParameterInfo(const NorwendData::CharacterData& data,
                                                                     std::uint32_t level) {
    const auto growth = Zoz::CharacterGlowHelper::GetGlows(data.glowCode).Find(level);
    if (!growth)
        return nullptr;
    const auto& status = Zoz::OrEmpty(data.statusParam);
    // The fraction is dropped for each value: a factor of 1.5 on a base of 101 gives 151.
    const auto grown = [](float factor, std::uint32_t value) { return Truncated(factor * static_cast<float>(value)); };
    auto info = std::make_shared<Info>();
    info->Level = level;
    info->Hp = grown(growth->glowHp, status.hp);
    info->PhysicsAttack = grown(growth->glowPhysicsAtk, status.physicsAttack);
    info->MagicAttack = grown(growth->glowMagicAtk, status.magicAttack);
    info->PhysicsDefense = grown(growth->glowPhysicsDef, status.physicsDefense);
    info->MagicDefense = grown(growth->glowMagicDef, status.magicDefense);
    // Speed and Intellect do not grow: they are the base values at every level.
    info->Speed = status.speed;
    info->Intellect = static_cast<std::int32_t>(status.intellect);
    info->ExpCode = data.expCode;
    return std::shared_ptr<const Info>(std::move(info));
}
Shared<const Info> CharacterParameterInfo::GetCharacterParameterInfo(const CharacterInventoryInfo& info) {
    return GetCharacterParameterInfo(info, info.Level);
}
Shared<const Info> CharacterParameterInfo::GetCharacterParameterInfo(const CharacterInventoryInfo& info,
                                                                     std::uint32_t level) {
    return info.Data ? GetCharacterParameterInfo(*info.Data, level) : nullptr;
}

// ---- Changes

Info CharacterParameterInfo::Add(const Info& info, Adders adderList) {
    Info sum = info;
    sum.ExpCode = 0;
    // Each adder is cut to a whole number before it is summed, so two adders of 0.6 add 0, not 1.
    // Speed adds up with its fractions.
    for (const auto& adder : adderList) {
        for (const auto& [value, change] : kValues)
            sum.*value += Truncated(adder.*change);
        sum.Speed += adder.Speed;
    }
    return sum;
}

// Rates add up instead of compounding: 1.1 and 1.2 give 1.3, not 1.32. A factor of 1 changes
// nothing, and an empty list leaves the values as they are. Unlike Add, the whole numbers are
// rounded here, once, after all rates are summed.
Info CharacterParameterInfo::Multiply(const Info& info, Multipliers multiplierList) {
    const auto rate = [&](float Change::*factor) {
        float total = 1;
        for (const auto& multiplier : multiplierList)
            total += multiplier.*factor - 1;
        return total;
    };
    Info product = info;
    product.ExpCode = 0;
    for (const auto& [value, factor] : kValues)
        product.*value = Maths::RoundToInt(rate(factor) * static_cast<float>(info.*value));
    product.Speed = info.Speed * rate(&Change::Speed);
    return product;
}

CharacterParameterAdderInfo CharacterParameterInfo::GetEquipmentParameterAdderInfo(
    const EquipmentInventoryInfo& equipment) {
    using enum NorwendData::STATUS;
    const auto value = [&](NorwendData::STATUS status) {
        return static_cast<float>(equipment.NowArmorParam.Get(status));
    };
    CharacterParameterAdderInfo adder;
    adder.Hp = value(MAX_HP);
    adder.PhysicsAttack = value(ATK);
    adder.PhysicsDefense = value(DEF);
    adder.MagicAttack = value(MATK);
    adder.MagicDefense = value(MDEF);
    adder.Speed = value(AGI);
    adder.Intellect = value(INT);
    return adder;
}

// The effects that change a value, those with rates in the same order.
static constexpr float Change::*kEffects[] = {
    &Change::Hp,           &Change::PhysicsAttack, &Change::MagicAttack, &Change::PhysicsDefense,
    &Change::MagicDefense, &Change::Speed,         &Change::Intellect};
static float Change::*ChangedBy(std::uint32_t type, std::int32_t firstType) {
    // The subtraction is unsigned, so a type below firstType wraps to a huge index and the one
    // comparison rejects it as well. With a firstType of 10, type 12 gives index 2, MagicAttack,
    // while type 9 gives null.
    const std::uint32_t index = type - static_cast<std::uint32_t>(firstType);
    return index < std::size(kEffects) ? kEffects[index] : nullptr;
}

PassiveSkillParameterInfo CharacterParameterInfo::GetPassiveSkillParameterInfo(std::uint32_t passiveSkillCode) {
    constexpr double limit = std::numeric_limits<float>::max();
    PassiveSkillParameterInfo info;
    for (const auto& effect : Zoz::PassiveSkillTableHelper::GetPassiveSkillAllData(passiveSkillCode)) {
        // An effect with a nonzero sourceType counts neither as an adder nor as a rate.
        if (effect.sourceType)
            continue;
        // Clamped while still a double, since converting a number beyond the range of float is
        // undefined.
        const auto value = static_cast<float>(std::clamp(effect.effectValue, -limit, limit));
        if (const auto added = ChangedBy(effect.effectType, Effect::add_hp))
            info.Adder.*added += value;
        // Rates are percentages: effects of 10 and 5 on the same value raise its factor by 0.15
        // together.
        if (const auto raised = ChangedBy(effect.effectType, Effect::rate_hp))
            info.Multiplier.*raised += value / 100;
    }
    return info;
}
// For a single effect, so the value is assigned rather than summed. A type outside both ranges
// leaves the result as it was created.
PassiveSkillParameterInfo CharacterParameterInfo::GetPassiveSkillParameterInfo(std::uint32_t type, float effectValue) {
    constexpr float limit = std::numeric_limits<float>::max();
    const float value = std::clamp(effectValue, -limit, limit);
    PassiveSkillParameterInfo info;
    if (const auto added = ChangedBy(type, Effect::add_hp))
        info.Adder.*added = value;
    if (const auto raised = ChangedBy(type, Effect::rate_hp))
        info.Multiplier.*raised = ConvertToMultiplieValue(value);
    return info;
}

// Holds rises only: a value that fell or stayed has no entry, so an empty result does not mean
// that both are equal. Hp going from 120 to 150 is entered as the text for 30.
Info::Rises operator-(const Info& after, const Info& before) {
    using enum CharacterStats::AbilityItems;
    static constexpr std::pair<CharacterStats::AbilityItems, std::int32_t Info::*> items[] = {
        {HP, &Info::Hp},
        {PhysicalAttack, &Info::PhysicsAttack},
        {MagicAttack, &Info::MagicAttack},
        {PhysicalDefense, &Info::PhysicsDefense},
        {MagicDefense, &Info::MagicDefense},
        {Intelligence, &Info::Intellect}};
    Info::Rises rises;
    for (const auto& [item, value] : items)
        if (after.*value > before.*value)
            rises[item] = AmountText(after.*value - before.*value);
    if (after.Speed > before.Speed)
        rises[Speed] = FormatText("{0}", after.Speed - before.Speed);
    return rises;
}

// ---- Limits

// What the character would be with the rarity and level of the limit, by growth alone.
static Shared<const Info> LimitedGrowth(const NorwendData::CharacterData& data,
                                        const NorwendData::ParameterLimit& limit) {
    // When the character exists in the limit's rarity, that row alone decides: if it has no growth
    // for the level, the result is null and the estimate below is not tried.
    if (const auto sameRarity = Zoz::CharacterTableHelper::GetBaseCharacterDataByRarity(
            data.baseCharacterCode, static_cast<std::int32_t>(limit.rarity)))
        return Info::GetCharacterParameterInfo(*sameRarity, limit.level);
    const auto own = Info::GetCharacterParameterInfo(data, limit.level);
    if (!own)
        return nullptr;
    auto lowered = std::make_shared<Info>(*own);
    // One division per rarity step, cut each time: from rarity 5 to 3 there are two, and at a rate
    // of 1.5 a value of 100 would become 66, then 44. A character at or below the limit's rarity
    // is not changed, and Speed and Intellect are left out.
    for (std::int32_t rarity = data.rarity; rarity > static_cast<std::int32_t>(limit.rarity); --rarity)
        for (const auto value : kLimited)
            (*lowered).*value = Truncated(static_cast<float>((*lowered).*value) / Info::RARITY_UP_STATUS_INCREASE_RATE);
    return std::shared_ptr<const Info>(std::move(lowered));
}

Shared<const Info> CharacterParameterInfo::GetParameterLimitInfo(Ptr<const CharacterInventoryInfo> info,
                                                                 const NorwendData::ParameterLimit& limit) {
    if (!info || !info->Data || !limit.IsValid())
        return nullptr;
    const auto growth = LimitedGrowth(*info->Data, limit);
    if (!growth)
        return nullptr;
    // The equipment adds nothing to the limited values.
    auto limited = std::make_shared<Info>(info->CalcAnimaEnhanceInvokedParameter(*growth));
    // The limit does not touch Speed and Intellect, so they are taken from the character as it is
    // now, if its level has values.
    if (const auto own = info->AnimaEnhanceInvokedParameterInfo()) {
        limited->Speed = own->Speed;
        limited->Intellect = own->Intellect;
    }
    // Set again because Add and Multiply clear it, and ExpData() looks up its table by this code.
    limited->ExpCode = info->Data->expCode;
    return std::shared_ptr<const Info>(std::move(limited));
}

// True as soon as one of the five limited values would drop: Hp of 5000 against 4200 is enough,
// even if the other four would be higher. Equal values do not count, and neither does a character
// or limit for which nothing can be worked out.
bool CharacterParameterInfo::IsParameterLimit(Ptr<const CharacterInventoryInfo> info,
                                              const NorwendData::ParameterLimit& limit) {
    const auto own = info ? info->AnimaEnhanceInvokedParameterInfo() : nullptr;
    const auto limited = own ? GetParameterLimitInfo(info, limit) : nullptr;
    return limited && std::any_of(std::begin(kLimited), std::end(kLimited),
                                  [&](const auto value) { return (*limited).*value < (*own).*value; });
}

}  // namespace Norwend::Models
