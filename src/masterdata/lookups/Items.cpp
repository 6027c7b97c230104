/*
 * Finds stacked items, equipment, premium equipment and avatar parts, and does the arithmetic on
 * armour values. For an item of any kind, the token within its code selects the function that
 * fetches the row. Conversions and reinforcements link groups of items, so they lead from group to
 * group, and for equipment a second step picks the item of one character. Unknown stacked items
 * can be replaced by dummies, which are kept for later calls; the functions hold no other state of
 * their own here.
 */
#include "Items.h"

#include <cmath>
#include <map>

#include "engine/Contains.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemCodes.h"
#include "masterdata/ItemData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/PremiumEquipmentData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StackedItemConvertData.h"
#include "masterdata/StackedItemReinforceData.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using Token = Network::mission_protocol::enum_item_code_token;

// ---- Stacked items

Ptr<const StackItem> StackedItemTableHelper::GetStackItem(std::uint64_t code, bool returnDummy) {
    const auto row = Tables().StackedItemTable.Find(code);
    if (row || !returnDummy)
        return row;
    struct Dummy {
        std::string name;
        StackItem item;
    };
    // Dummies are kept for the life of the program because callers receive pointers to them. A
    // std::map doesn't move its entries when it grows, so earlier pointers stay valid; a container
    // that relocates its elements wouldn't do.
    static std::map<std::uint64_t, Dummy> dummies;
    // A code asked for again finds its entry, and the block below is skipped, so the same dummy
    // comes back.
    const auto [dummy, isNew] = dummies.try_emplace(code);
    if (isNew) {
        dummy->second.name = "not found : " + std::to_string(code);
        dummy->second.item.id = code;
        dummy->second.item.name = dummy->second.name;
        // A shared default icon, so that code which reads the icon of an item finds a row instead
        // of null.
        dummy->second.item.icon = &kStart<IconData>;
    }
    return &dummy->second.item;
}

Rows<StackItem> StackedItemTableHelper::GetStackItemsByGroupId(std::uint64_t groupId) {
    return RowsBy<&StackItem::groupId>(Tables().StackedItemTable, groupId);
}
Rows<StackItem> StackedItemTableHelper::GetStackItemsByRarity(std::uint32_t rarity) {
    return AllRows(Tables().StackedItemTable,
                   [&](const StackItem& row) { return static_cast<std::uint32_t>(row.rarity) == rarity; });
}
Rows<StackItem> StackedItemTableHelper::GetStackItems(std::uint64_t materialType) {
    return AllRows(Tables().StackedItemTable, &StackItem::materialType, materialType);
}
Rows<StackItem> StackedItemTableHelper::GetRuneItems() {
    return AllRows(Tables().StackedItemTable, [](const StackItem& row) { return static_cast<int>(row.category) == 5; });
}
Rows<StackItem> StackedItemTableHelper::GetStackItemsByEffectType(std::uint32_t effectType) {
    return AllRows(Tables().StackedItemTable, &StackItem::effectType, effectType);
}

bool StackedItemTableHelper::IsUniqueItem(std::uint64_t code) {
    // Asking for the dummy makes the row readable without a null check. A single shop, mixing or
    // help flag is enough to make the item not unique.
    const auto row = GetStackItem(code, true);
    return !row->shopGuild && !row->shopRaid && !row->shopHero && !row->shopTower && !row->shopColosseum &&
           !row->shopDuel && !row->shopDungeon && !row->shopWar && !row->shopEnigma && !row->mixFacility &&
           !row->guildHelp;
}

float StackedItemTableHelper::GetItemStonePrice(std::uint64_t code) {
    // No dummy is requested here, so an unknown code simply has the price 0.
    const auto row = GetStackItem(code);
    return row ? row->stonePrice : 0;
}
Ptr<const StackItem> StackedItemTableHelper::GetCrystalData() {
    // The code is fixed, and with the dummy allowed the result is never null.
    return GetStackItem(NorwendData::kCrystal, true);
}

Ptr<const StackedItemConvertData> StackedItemConvertTableHelper::GetStackedItemConvertData(std::uint64_t groupId) {
    return Tables().StackedItemConvertTable.Find(groupId);
}
bool StackedItemConvertTableHelper::IsConvertableItem(std::uint64_t groupId) {
    return Tables().StackedItemConvertTable.Contains(groupId);
}

static const StackedItemConvertData& Conversion(std::uint64_t groupId) {
    const auto row = StackedItemConvertTableHelper::GetStackedItemConvertData(groupId);
    // An unknown group gets the shared default row, so the getters below can read their field
    // without a null check. The reference points to lasting data in either case.
    return row ? *row : kStart<StackedItemConvertData>;
}

bool StackedItemConvertTableHelper::IsUseCatalystItem(std::uint64_t groupId) {
    // An id alone isn't enough: a catalyst with amount 0 counts as not used.
    return Conversion(groupId).catalystId && Conversion(groupId).catalystAmount;
}
std::uint64_t StackedItemConvertTableHelper::GetOutgoingId(std::uint64_t groupId) {
    return Conversion(groupId).outGroupId;
}
std::uint32_t StackedItemConvertTableHelper::GetRequiredNumber(std::uint64_t groupId) {
    return Conversion(groupId).requiredNumber;
}
std::uint32_t StackedItemConvertTableHelper::GetPrice(std::uint64_t groupId) {
    return Conversion(groupId).price;
}
std::uint32_t StackedItemConvertTableHelper::GetSuccessRate(std::uint64_t groupId) {
    return Conversion(groupId).successRate;
}
std::uint32_t StackedItemConvertTableHelper::GetGreateSuccessRate(std::uint64_t groupId) {
    return Conversion(groupId).greatSuccessRate;
}
std::uint64_t StackedItemConvertTableHelper::GetIngoingId(std::uint64_t outGroupId) {
    // Goes against the direction of the table, from result to ingredient. If several groups lead
    // to the same result, the first row wins; 0 means that none does.
    const auto row = FirstRow(Tables().StackedItemConvertTable, &StackedItemConvertData::outGroupId, outGroupId);
    return row ? row->inGroupId : 0;
}
std::uint64_t StackedItemConvertTableHelper::GetGroupId(const INorwendItemData& item) {
    // Materials, currencies and their like have groups too, but none that is converted.
    const std::int32_t token = INorwendItemDataExtention::GetToken(item);
    // The token is tested before the cast so that other items kept as a StackItem don't pass as
    // convertible. An item that is neither stack nor equipment ends with the group of an empty
    // row.
    const auto stack = token == Token::stack ? item.As<StackItem>() : nullptr;
    const auto equipment = token == Token::equipment ? item.As<ItemData>() : nullptr;
    return stack ? stack->groupId : OrEmpty(equipment).groupId;
}

Ptr<const StackedItemReinforceData> StackedItemReinforceTableHeler::GetStackedItemReinforceDataByGroupId(
    std::uint64_t groupId) {
    return FirstRow(Tables().PartialData3->StackedItemReinforceTable, [&](const StackedItemReinforceData& row) {
        // A row may lack a conversion target, so that is tested before its group is read.
        return row.conversionTarget && row.conversionTarget->groupId == groupId;
    });
}

static Ptr<const ItemData> ItemOfGroup(std::uint64_t groupId, std::uint64_t baseCharacterCode) {
    // A group can hold items for several characters; the first one made for exactly this character
    // is taken.
    for (const auto& item : ItemTableHelper::GetItemByGroupId(groupId))
        if (item->equipBaseCharacterCode == baseCharacterCode)
            return item;
    return nullptr;
}

bool StackedItemReinforceTableHeler::IsReinforcable(std::uint64_t groupId) {
    const auto row = GetStackedItemReinforceDataByGroupId(groupId);
    // A row alone isn't enough: the group it leads to must contain items. Characters aren't
    // considered, so GetNextLevelConversionEquipment may still find nothing for a given one.
    return row && !ItemTableHelper::GetItemByGroupId(row->dstItemGroupId).empty();
}
Ptr<const ItemData> StackedItemReinforceTableHeler::GetNextLevelConversionEquipment(std::uint64_t groupId,
                                                                                    std::uint64_t baseCharacterCode) {
    const auto row = GetStackedItemReinforceDataByGroupId(groupId);
    // Follows the row forward to its destination group. If a row leads from group 10 to group 11,
    // the next level of 10 is sought in 11.
    return row ? ItemOfGroup(row->dstItemGroupId, baseCharacterCode) : nullptr;
}
Ptr<const ItemData> StackedItemReinforceTableHeler::GetPrevLevelConversionEquipment(std::uint64_t groupId,
                                                                                    std::uint64_t baseCharacterCode) {
    // The same link read backward: the row is found by its destination, and its conversion target
    // names the earlier group. For the row from 10 to 11, the previous level of 11 is sought in
    // 10.
    const auto row =
        FirstRow(Tables().PartialData3->StackedItemReinforceTable, &StackedItemReinforceData::dstItemGroupId, groupId);
    return row && row->conversionTarget ? ItemOfGroup(row->conversionTarget->groupId, baseCharacterCode) : nullptr;
}

Ptr<const StackBoostItem> StackedItemBoostTableHelper::GetStackBoostItem(std::uint64_t code) {
    return Tables().StackedBoostItemTable.Find(code);
}

// ---- Items of every kind

INorwendItemData ItemTableHelper::GetItemData(std::uint64_t code, bool returnDummy) {
    // Use the overload with a token only if the token is already known; this one derives it from
    // the code.
    return GetItemData(code, DataUtility::ToCodeToken(code), returnDummy);
}

INorwendItemData ItemTableHelper::GetItemData(std::uint64_t code, std::int32_t token, bool returnDummy) {
    const auto row = ItemKind::OfToken(token).row;
    // A token without a row function gives an empty item even when a dummy was asked for, since it
    // is that function that would make the dummy.
    return row ? row(code, returnDummy) : INorwendItemData();
}

Ptr<const ItemData> ItemTableHelper::GetEquipment(std::uint64_t code) {
    return Tables().ItemTable.Find(code);
}
const Rows<ItemData>& ItemTableHelper::GetItemByGroupId(std::uint64_t groupId) {
    return RowsBy<&ItemData::groupId>(Tables().ItemTable, groupId);
}

const Rows<ItemData>& ItemTableHelper::GetCharacterEquippableItems(std::uint64_t baseCharacterCode) {
    // The reference is to rows shared with other callers, which is why the variants below filter a
    // copy.
    return RowsBy<&ItemData::equipBaseCharacterCode>(Tables().ItemTable, baseCharacterCode);
}

Rows<ItemData> ItemTableHelper::GetCharacterEquippableItems(std::uint64_t baseCharacterCode, std::uint32_t slot) {
    // Copied on purpose: the erasing below must not touch the shared list.
    Rows<ItemData> rows = GetCharacterEquippableItems(baseCharacterCode);
    std::erase_if(rows, [&](const auto& row) { return row->equipSlot != slot; });
    return rows;
}
Rows<ItemData> ItemTableHelper::GetCharacterProducibleItems(std::uint64_t baseCharacterCode) {
    Rows<ItemData> rows = GetCharacterEquippableItems(baseCharacterCode);
    // Starts from the items of all slots and drops those marked as not producible.
    std::erase_if(rows, [](const auto& row) { return row->notProducible; });
    return rows;
}

std::uint32_t ItemTableHelper::GetEquipmentModelId(std::uint64_t code) {
    // The equipment table has priority; premium equipment is tried only when the code isn't there,
    // and 0 means neither knows it.
    if (const auto item = GetEquipment(code))
        return item->modelId;
    const auto premium = PremiumEquipmentTableHelper::GetData(code);
    return premium ? premium->modelId : 0;
}

bool ItemTableHelper::IsEquippableItem(Ptr<const ItemData> item, std::uint64_t baseCharacterCode) {
    // A null item is not equippable, and the overload with a slot relies on this check before it
    // reads the item.
    return item && item->equipBaseCharacterCode == baseCharacterCode;
}
bool ItemTableHelper::IsEquippableItem(Ptr<const ItemData> item, std::uint64_t baseCharacterCode, std::uint8_t slot) {
    return IsEquippableItem(item, baseCharacterCode) && item->equipSlot == slot;
}

// The groups of the character whose equipment comes first in the table.
std::vector<std::uint64_t> ItemTableHelper::GetEquipmentsGroupID() {
    std::vector<std::uint64_t> groups;
    // The condition accepts anything, so this is simply the first row. Its character serves as the
    // sample: groups are listed in the order of that character's items, without repeats and
    // without group 0.
    const auto first = FirstRow(Tables().ItemTable, [](const ItemData&) { return true; });
    if (first)
        for (const auto& row : GetCharacterEquippableItems(first->equipBaseCharacterCode))
            if (row->groupId && !Contains(groups, row->groupId))
                groups.push_back(row->groupId);
    return groups;
}

// ---- Armour

ArmorParam ItemTableHelper::GetTotalArmorParam(const ItemData& item) {
    // Works on a copy, so the row in the table keeps its own values. An item without base
    // parameters starts from an empty set.
    ArmorParam total = OrEmpty(item.baseParam);
    const ArmorParam fresh;  // the rates are those of no equipment at all
    total.atk_rate = fresh.atk_rate;
    total.matk_rate = fresh.matk_rate;
    total.def_rate = fresh.def_rate;
    total.mdef_rate = fresh.mdef_rate;
    total.vitality_rate = fresh.vitality_rate;
    // These three are added up when armour is combined, so their neutral value is 0, while the
    // rates above take the defaults of a new ArmorParam.
    total.damage_rate = total.gave_damage_rate = total.summon_status_up_rate = 0;
    return total;
}

ArmorParam ItemTableHelper::GetAuxiliaryArmorParam(const ItemData& item) {
    // The share depends on the rarity of the item alone.
    const float rate = Tables().PartialData->AuxiliaryEquipmentRateTable.Find(item.rarity);
    ArmorParam part = GetTotalArmorParam(item);
    // Only these five values are scaled; agility, intelligence, hit and tamer keep their full
    // amount. Rounding goes up: 101 at a rate of 0.5 is 50.5 and becomes 51.
    for (std::int32_t ArmorParam::*value :
         {&ArmorParam::atk, &ArmorParam::matk, &ArmorParam::def, &ArmorParam::mdef, &ArmorParam::vitality})
        part.*value = static_cast<std::int32_t>(std::ceil(rate * static_cast<float>(part.*value)));
    return part;
}

namespace {

// The three lists decide how each field is combined: plain values are added, factors multiplied
// and rates added. A new field of ArmorParam must join one of them, or sums and differences will
// leave it at its default.
constexpr std::int32_t ArmorParam::*kArmorValues[] = {
    &ArmorParam::atk,     &ArmorParam::matk,         &ArmorParam::def, &ArmorParam::mdef, &ArmorParam::vitality,
    &ArmorParam::agility, &ArmorParam::intelligence, &ArmorParam::hit, &ArmorParam::tamer};
// Multiplied rather than added, so two pieces with 1.5 and 2.0 make 3.0.
constexpr float ArmorParam::*kArmorFactors[] = {&ArmorParam::atk_rate, &ArmorParam::matk_rate, &ArmorParam::def_rate,
                                                &ArmorParam::mdef_rate, &ArmorParam::vitality_rate};
// Kept apart from the plain values because these are floats and need another pointer type, though
// they are added as well.
constexpr float ArmorParam::*kArmorRates[] = {&ArmorParam::damage_rate, &ArmorParam::gave_damage_rate,
                                              &ArmorParam::summon_status_up_rate};

}  // namespace

// The order of the two sets doesn't matter, as each field is either added or multiplied.
ArmorParam ItemTableHelper::AddArmorParam(const ArmorParam& a, const ArmorParam& b) {
    ArmorParam sum;
    for (auto value : kArmorValues)
        sum.*value = a.*value + b.*value;
    for (auto factor : kArmorFactors)
        sum.*factor = a.*factor * b.*factor;
    for (auto rate : kArmorRates)
        sum.*rate = a.*rate + b.*rate;
    return sum;
}

// Undoes AddArmorParam: taking b from the sum of a and b gives a again, apart from float rounding.
// A factor of 3.0 divided by 2.0 is 1.5. The factors of b must not be 0, since they are divisors.
ArmorParam ItemTableHelper::SubtractArmorParam(const ArmorParam& a, const ArmorParam& b) {
    ArmorParam rest;
    for (auto value : kArmorValues)
        rest.*value = a.*value - b.*value;
    for (auto factor : kArmorFactors)
        rest.*factor = a.*factor / b.*factor;
    for (auto rate : kArmorRates)
        rest.*rate = a.*rate - b.*rate;
    return rest;
}

// ---- Skills and conversions of equipment

std::vector<SkillSlotType> ItemTableHelper::GetEquipmentSkillSlotTypes(std::uint64_t code) {
    // Filled in a fixed order: normal, active, then passives. Empty skills leave no gap, so a
    // position in this list isn't a fixed kind of skill.
    std::vector<SkillSlotType> types;
    const auto item = GetEquipment(code);
    if (!item)
        return types;
    if (item->equipNormalSkillId)
        types.push_back(SkillSlotType::Normal);
    if (item->equipActiveSkillId)
        types.push_back(SkillSlotType::Active);
    // Passive skills come from the conversion row, not from the item. The type is counted on from
    // Passive1 by position, so ids of 0 and 55 yield Passive2 alone; the passive types must stay
    // consecutive in the enum.
    if (const auto conversion = GetConversionEquipmentData(item->conversionEquipmentId))
        for (std::size_t i = 0; i < conversion->equipPassiveSkillIds.size(); ++i)
            if (conversion->equipPassiveSkillIds[i])
                types.push_back(static_cast<SkillSlotType>(static_cast<std::size_t>(SkillSlotType::Passive1) + i));
    return types;
}
int ItemTableHelper::GetEquipmentSkillInfoCount(std::uint64_t code) {
    return static_cast<int>(GetEquipmentSkillSlotTypes(code).size());
}
SkillSlotType ItemTableHelper::GetEquipmentSkillSlotType(std::uint64_t code, int slot) {
    const auto types = GetEquipmentSkillSlotTypes(code);
    // A negative slot is treated as 0, which also keeps the cast from wrapping. A slot past the
    // end gives None: with two skills, slot 2 is already outside.
    const auto index = static_cast<std::size_t>(std::max(slot, 0));
    return index < types.size() ? types[index] : SkillSlotType::None;
}

Ptr<const ConversionEquipmentData> ItemTableHelper::GetConversionEquipmentData(std::uint32_t id) {
    return Tables().PartialData3->ConversionEquipmentTable.Find(id);
}

Rows<ConversionEquipmentData> ItemTableHelper::GetConversionEquipments(std::uint64_t baseCharacterCode) {
    Rows<ConversionEquipmentData> rows;
    // Goes item by item, so two items that share a conversion id put the same conversion into the
    // list twice.
    for (const auto& item : GetCharacterEquippableItems(baseCharacterCode))
        if (item->conversionEquipmentId)
            rows.push_back(FirstRow(Tables().PartialData3->ConversionEquipmentTable,
                                    &ConversionEquipmentData::conversionEquipmentId, item->conversionEquipmentId));
    return rows;
}
bool ItemTableHelper::HasConversionEquipment(std::uint64_t baseCharacterCode) {
    return !GetConversionEquipments(baseCharacterCode).empty();
}
Rows<ItemData> ItemTableHelper::GetConversionEquipmentsAsItemData(std::uint64_t baseCharacterCode) {
    Rows<ItemData> items;
    // An entry is empty when no conversion row had the item's id, hence the test before it is
    // read. The way back takes the first item with that id, which may belong to another character
    // if they share it.
    for (const auto& conversion : GetConversionEquipments(baseCharacterCode))
        if (conversion)
            if (const auto item =
                    FirstRowBy<&ItemData::conversionEquipmentId>(Tables().ItemTable, conversion->conversionEquipmentId))
                items.push_back(item);
    return items;
}

Ptr<const PremiumEquipmentData> PremiumEquipmentTableHelper::GetData(std::uint64_t code) {
    return Tables().PartialData2->PremiumEquipmentTable.Find(code);
}
Rows<PremiumEquipmentData> PremiumEquipmentTableHelper::GetDataListFromBaseCharacterCode(
    std::uint64_t baseCharacterCode) {
    // Premium equipment names its character in its own table, so this search doesn't go through
    // the ordinary equipment.
    return AllRows(Tables().PartialData2->PremiumEquipmentTable, &PremiumEquipmentData::baseCharacterCode,
                   baseCharacterCode);
}

// ---- Appearance

Ptr<const AvatarItemData> AvatarItemTableHelper::GetAvatarItemData(std::uint64_t code) {
    return Tables().AvatarItemTable.Find(code);
}
std::uint32_t AvatarItemTableHelper::GetColorCode(std::uint64_t code) {
    const auto row = GetAvatarItemData(code);
    // An unknown code gives 0, the same as a row whose color code is 0.
    return row ? row->colorCode : 0;
}
Ptr<const AvatarItemData> AvatarItemTableHelper::GetAvatarGenderChangeItem(Gender gender, std::uint32_t species) {
    return FirstRow(Tables().AvatarItemTable, [&](const AvatarItemData& row) {
        // Only parts of type GENDER qualify, and the gender compared is the one stored in the row.
        return row.gender == gender && row.species == species && row.part == Part::GENDER;
    });
}
Ptr<const AvatarItemData> AvatarItemTableHelper::GetAvatarItemDataWithFlagIndex(Gender gender, std::uint64_t flagIndex,
                                                                                std::int32_t bitCount) {
    return FirstRow(Tables().AvatarItemTable, [&](const AvatarItemData& row) {
        // The flag index isn't enough by itself: gender and bit count must agree as well for a row
        // to match.
        return row.gender == gender && row.flagIndex == flagIndex && row.flagBitCount == bitCount;
    });
}
Rows<AvatarItemData> AvatarItemTableHelper::GetAvatarItemData(Part part, Gender gender, std::uint32_t species,
                                                              bool initial) {
    return AllRows(Tables().AvatarItemTable, [&](const AvatarItemData& row) {
        // With initial set, only parts that can be chosen at the start remain. Without it there is
        // no such limit, and those parts are still included.
        return row.part == part && row.gender == gender && row.species == species &&
               (!initial || row.isInitialSelectable);
    });
}

}  // namespace Norwend::Zoz
