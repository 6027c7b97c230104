/*
 * Holds what is known of one owned card and of the bonus that a set of cards gives. A card pairs
 * its own values, such as experience and refining, with pointers to its rows in the tables. HP and
 * its four siblings take the matching Base value and pass it through WithBonus, so a change of
 * ParameterBonus shows at the next call without any refresh.
 */
#pragma once
#include "masterdata/Rows.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "protocol/card_struct.h"

namespace Norwend::Models {

// A card that the player owns. Without a row in the tables all of it is empty.
class CardInventoryInfo : public ItemInventoryInfo {
public:
    // None has to stay first: CardAttributeBonus starts its Type with empty braces, which gives
    // the enumerator numbered 0.
    enum class CardParameterType { None, Hp, PAtk, MAtk, PDef, MDef };
    using Card = Network::mission_protocol::card_struct;

    CardInventoryInfo() = default;
    explicit CardInventoryInfo(const Card& card) { Initialize(card); }
    void Initialize(const Card& card);
    // Assigns a newly built card over this one, so inherited fields are reset along with those
    // declared here.
    void ResetData() { *this = {}; }
    // The copy has its own values but points to the same table rows.
    Shared<CardInventoryInfo> Clone() const { return std::make_shared<CardInventoryInfo>(*this); }

    Ptr<const NorwendData::CardData> Data;
    Ptr<const NorwendData::CardParameterData> ParameterData;
    Ptr<const NorwendData::CardParameterBonusData> BonusData;
    Ptr<const NorwendData::CardBlessingData> BlessMainData, BlessSubData;
    bool IsFavorite = false;
    std::uint32_t Exp = 0;
    float ParameterBonus = 0;  // percent
    std::uint32_t RefinePoint = 0;

    std::int32_t ItemCodeToken() const override { return 70; }
    std::string Name() const;
    std::uint32_t Rarity() const;
    std::uint32_t MaxLevel() const;
    std::uint32_t Level() const;
    void UpdateExpAndLevel(std::uint32_t exp);  // which never falls

    // As they grow with the level, and with what refining has added.
    std::uint32_t BaseHP() const;
    std::uint32_t BasePhysicsAttack() const;
    std::uint32_t BaseMagicAtack() const;
    std::uint32_t BasePhysicsDefense() const;
    std::uint32_t BaseMagicDefense() const;
    std::uint32_t HP() const { return WithBonus(BaseHP()); }
    std::uint32_t PhysicsAttack() const { return WithBonus(BasePhysicsAttack()); }
    std::uint32_t MagicAtack() const { return WithBonus(BaseMagicAtack()); }
    std::uint32_t PhysicsDefense() const { return WithBonus(BasePhysicsDefense()); }
    std::uint32_t MagicDefense() const { return WithBonus(BaseMagicDefense()); }
    std::uint32_t SortTotalValue() const;

    float ParameterBonusToScale() const { return ParameterBonus / 100; }
    // The factor for WithBonus: 12.5 percent becomes 0.125 and then 1.125.
    float CulcParameterBonus() const { return ParameterBonusToScale() + 1; }
    float ParameterBonusToProgressBarValue() const;
    float GetRefineGaugeValue() const;

private:
    using Value = std::uint32_t NorwendData::CardParameterData::*;
    std::uint32_t Grown(Value base, Value glowCode) const;
    // The fraction is cut off, not rounded: 333 with 10 percent is 366.3 and gives 366.
    std::uint32_t WithBonus(std::uint32_t base) const {
        return static_cast<std::uint32_t>(CulcParameterBonus() * static_cast<float>(base));
    }
};

// What several cards of one attribute add to a team.
class CardAttributeBonus {
public:
    CardAttributeBonus(NorwendData::CardAttribute attribute, std::uint32_t setCount);

    NorwendData::CardAttribute Attribute{};
    std::uint32_t SetCount = 0;
    CardInventoryInfo::CardParameterType Type{};
    float UpPercentage = 0;
    std::string Text;
    bool IsActive = false;  // for those who show it

    static float ToPercentage(float magnification);  // with one decimal
};

}  // namespace Norwend::Models
