/*
 * Holds one card of the inventory: the server's record joined with the table rows that its code
 * leads to. Initialize must run first, as it finds the rows; the getters then work out level and
 * parameters from Exp at each call, so nothing derived can go stale. Without a row they fall back
 * to plain defaults. CardAttributeBonus does the same kind of lookup for several cards of one
 * attribute.
 */
#include "CardInventoryInfo.h"

#include <cmath>

#include "masterdata/CardAttributeBonusData.h"
#include "masterdata/CardData.h"
#include "masterdata/CardParameterBonusData.h"
#include "masterdata/CardParameterData.h"
#include "masterdata/lookups/Cards.h"

namespace Norwend::Models {

using Zoz::CardTableHelper;

// Resets first, so that an object used again keeps nothing of its former card. An unknown code
// ends it there, before the serial is taken over.
void CardInventoryInfo::Initialize(const Card& card) {
    ResetData();
    Data = CardTableHelper::GetCardData(card.code);
    if (!Data)
        return;
    Serial = card.serial;
    ItemCode = card.code;
    IsFavorite = card.is_favorite;
    Exp = static_cast<std::uint32_t>(card.level.expericence);
    ParameterBonus = card.parameter_bonus;
    RefinePoint = card.refine_point;
    ParameterData = CardTableHelper::GetCardParameterData(Data->parameterCode);
    BonusData = CardTableHelper::GetCardParameterBonusData(Data->cardParameterBonusCode);
    BlessMainData = CardTableHelper::GetCardBlessingData(Data->mainBlessingCode);
    BlessSubData = CardTableHelper::GetCardBlessingData(Data->subBlessingCode);
}

std::string CardInventoryInfo::Name() const {
    return Zoz::OrEmpty(Data).name.Str();
}
std::uint32_t CardInventoryInfo::Rarity() const {
    return Data ? Data->rarity : 1;
}
std::uint32_t CardInventoryInfo::MaxLevel() const {
    return Data ? Data->initialMaxLevel : 1;
}
std::uint32_t CardInventoryInfo::Level() const {
    // The level isn't stored; it follows from the experience, with the card's initial maximum
    // passed along.
    return Data ? CardTableHelper::GetCardLevel(Data->cardLevelCode, Exp, Data->initialMaxLevel) : 1;
}
// Experience never goes down: with 500 kept, 300 changes nothing and 700 is taken. Level follows
// by itself.
void CardInventoryInfo::UpdateExpAndLevel(std::uint32_t exp) {
    if (Data)
        Exp = std::max(Exp, exp);
}

// ---- Parameters

std::uint32_t CardInventoryInfo::Grown(Value base, Value glowCode) const {
    if (!ParameterData)
        return 0;
    // The product is cut off, not rounded: 101 at a magnification of 1.25 is 126.25 and gives 126.
    const float magnification = CardTableHelper::GetGlowMagnification((*ParameterData).*glowCode, Level());
    return static_cast<std::uint32_t>(magnification * static_cast<float>((*ParameterData).*base));
}
using Parameters = NorwendData::CardParameterData;
// Each of these getters pairs a parameter with its own growth code; a mixed-up pair would compile
// just as well.
std::uint32_t CardInventoryInfo::BaseHP() const {
    return Grown(&Parameters::hp, &Parameters::hpGlowCode);
}
std::uint32_t CardInventoryInfo::BasePhysicsAttack() const {
    return Grown(&Parameters::physicsAttack, &Parameters::paGlowCode);
}
std::uint32_t CardInventoryInfo::BaseMagicAtack() const {
    return Grown(&Parameters::magicAttack, &Parameters::maGlowCode);
}
std::uint32_t CardInventoryInfo::BasePhysicsDefense() const {
    return Grown(&Parameters::physicsDefense, &Parameters::pdGlowCode);
}
std::uint32_t CardInventoryInfo::BaseMagicDefense() const {
    return Grown(&Parameters::magicDefense, &Parameters::mdGlowCode);
}
std::uint32_t CardInventoryInfo::SortTotalValue() const {
    // HP counts for a fifth, cut off before adding: 1234 HP add 246.
    return static_cast<std::uint32_t>(static_cast<float>(HP()) * 0.2f) + PhysicsAttack() + MagicAtack() +
           PhysicsDefense() + MagicDefense();
}

// ---- Refining

float CardInventoryInfo::ParameterBonusToProgressBarValue() const {
    const auto& bonus = Zoz::OrEmpty(BonusData);
    // A range without width counts as full, which also avoids dividing by zero.
    return bonus.minValue >= bonus.maxValue ? 1 : (ParameterBonus - bonus.minValue) / (bonus.maxValue - bonus.minValue);
}
float CardInventoryInfo::GetRefineGaugeValue() const {
    const std::uint32_t max = Zoz::OrEmpty(Data).refinePointMax;
    if (!max)
        return 0;
    // 30 points of 40 give 0.75; 50 of 40 stay at 1.
    return RefinePoint < max ? static_cast<float>(RefinePoint) / static_cast<float>(max) : 1;
}

// ---- Sets of one attribute

CardAttributeBonus::CardAttributeBonus(NorwendData::CardAttribute attribute, std::uint32_t setCount) {
    const auto row = CardTableHelper::GetCardAttributeBonusData(attribute);
    if (!row)
        return;
    Attribute = attribute;
    SetCount = setCount;
    Type = static_cast<CardInventoryInfo::CardParameterType>(row->upParameter);
    const std::pair<float, NorwendData::Text> steps[] = {{row->magnification1, row->text1},
                                                         {row->magnification2, row->text2},
                                                         {row->magnification3, row->text3},
                                                         {row->magnification4, row->text4},
                                                         {row->magnification5, row->text5}};
    // A count of 0 uses the first step and 7 uses the fifth, while SetCount keeps the number as
    // given.
    const auto& [magnification, text] = steps[std::clamp(setCount, 1u, 5u) - 1];
    UpPercentage = ToPercentage(magnification);
    Text = std::string(text);
}
float CardAttributeBonus::ToPercentage(float magnification) {
    // Rounds to a tenth of a percent, which removes the float's noise: 1.15 gives 15, 1.125 gives
    // 12.5, and 0.9 gives -10.
    return static_cast<float>(std::nearbyint((double{magnification} - 1) * 1000) / 10);
}

}  // namespace Norwend::Models
