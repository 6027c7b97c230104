/*
 * Turns an accessory record from the server into an object that holds its abilities and answers
 * questions about level, rarity and place. The constructor gives each ability the accessory's
 * level and two callbacks; if the caller brings none, the callbacks lead back to this object and
 * judge an ability among its unlocked ones. Level and rarity are worked out from experience and
 * master data on each call, and the slot is looked up on the wearer in the inventory.
 */
#include "AccessoryInventoryInfo.h"

#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/lookups/Accessories.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/accessory_item_struct.h"

namespace Norwend::Models {

AccessoryInventoryInfo::AccessoryInventoryInfo(const Network::mission_protocol::accessory_item_struct& record,
                                               Ability::OverLimitPredicator overLimitPredicate,
                                               Ability::AvailableEffectValueCalculator availableEffectValueCalculator,
                                               std::uint32_t equippedCharacterSerial)
    : ItemInventoryInfo(record.inventoryslotid, record.itemcode),
      GetedAt(record.geted_at),
      favorite(record.favorite != 0),
      mark(record.mark),
      Exp(record.experience),
      EquippedCharacterSerial(equippedCharacterSerial) {
    // Both defaults capture this, so they work only as long as this object lives at its address.
    if (!overLimitPredicate)
        overLimitPredicate = {this, [this](const Ability& ability) {
                                  // A locked ability isn't in the list, but unlocked ones with the
                                  // same effect may exceed the limit; without the first test it
                                  // would be reported along with them.
                                  return ability.IsUnlocked() &&
                                         Ability::IsOverLimit(UnlockedAbilities(), ability.EffectType());
                              }};
    if (!availableEffectValueCalculator)
        availableEffectValueCalculator = {
            this, [this](const Ability& ability) {
                return AccessoryAbilityTotalEffectCalculationModel::GetAvailableEffectValue(UnlockedAbilities(),
                                                                                            ability);
            }};
    // Needs ItemCode and Exp, which the initializers above have set.
    const std::uint32_t level = Level();
    // Entries with code 0 are skipped and take up no index: codes 7, 0, 9 become abilities 0 and
    // 1. The index decides the unlock level, so it must be the position in Abilities, not in the
    // record.
    for (const auto& effect : record.effects)
        if (effect.accessoryabilitycode)
            Abilities.push_back(std::make_shared<Ability>(effect.accessoryabilitycode, effect.effectvalue,
                                                          static_cast<std::uint32_t>(Abilities.size()), level,
                                                          overLimitPredicate, availableEffectValueCalculator));
}

Ptr<const NorwendData::AccessoryEquipmentData> AccessoryInventoryInfo::Data() const {
    return Zoz::AccessoryEquipmentTableHelper::GetItem(ItemCode);
}
std::int32_t AccessoryInventoryInfo::Rarity() const {
    return Zoz::OrEmpty(Data()).rarity;
}
std::uint32_t AccessoryInventoryInfo::Level() const {
    // Experience may go beyond the last level that this item can reach, so the level is capped.
    return std::min(AccessoryLevelHelper::GetLevel(Exp), Zoz::OrEmpty(Data()).maxLevel);
}
bool AccessoryInventoryInfo::IsMaxLevel() const {
    return Level() >= Zoz::OrEmpty(Data()).maxLevel;
}

// A new list on each call, but with the same ability objects, which GetAvailableEffectValue relies
// on to find its target by address.
AccessoryInventoryInfo::Ability::List AccessoryInventoryInfo::UnlockedAbilities() const {
    Ability::List unlocked;
    for (const auto& ability : Abilities)
        if (ability->IsUnlocked())
            unlocked.push_back(ability);
    return unlocked;
}

// Abilities are compared as pointers, so a record read anew with abilities of its own doesn't
// match the older one. Only the length that both lists share is compared: with 2 and 3 abilities
// the third is ignored, and if one list is empty the serials and item code decide.
bool AccessoryInventoryInfo::IsSameAccessory(const AccessoryInventoryInfo& other) const {
    const std::size_t common = std::min(Abilities.size(), other.Abilities.size());
    return Serial == other.Serial && EquippedCharacterSerial == other.EquippedCharacterSerial &&
           ItemCode == other.ItemCode &&
           std::equal(Abilities.begin(), Abilities.begin() + static_cast<std::ptrdiff_t>(common),
                      other.Abilities.begin());
}

// A record that is out of date has no place any more: whoever shows it longer keeps the one that it had.
std::uint32_t AccessoryInventoryInfo::EquippedSlotId() const {
    constexpr std::uint32_t kNowhere = ~0u;
    // An accessory that nobody wears has serial 0, which leads to the same answer as a wearer who
    // is gone.
    const auto* wearer = ItemInventoryModel::Get().CharacterInventoryInfoDic.Find(EquippedCharacterSerial);
    if (!wearer)
        return kNowhere;
    const auto& slots = (*wearer)->Accessories();
    // Empty slots are null and still count: worn in the third slot with the first two empty, the
    // result is 2.
    const auto slot = std::find_if(slots.begin(), slots.end(),
                                   [this](const auto& worn) { return worn && worn->IsSameAccessory(*this); });
    return slot == slots.end() ? kNowhere : static_cast<std::uint32_t>(slot - slots.begin());
}

}  // namespace Norwend::Models
