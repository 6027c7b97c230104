/*
 * Declares static lookups over the item tables: stack items with their conversion, reinforcement
 * and boost records, equipment, premium equipment and avatar parts. The helpers keep no state of
 * their own; a caller passes a code, group id or character code and gets a Ptr to one record or
 * Rows of several. ItemTableHelper serves codes whose table the caller does not know, and hands
 * stack item requests on to StackedItemTableHelper. The functions with bodies only forward to
 * another lookup or test its result.
 */
#pragma once
#include "masterdata/AVATAR_PART.h"
#include "masterdata/Rows.h"
#include "masterdata/Views.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_equipment_slot.h"

namespace Norwend::Zoz {

struct StackedItemTableHelper {
    // A dummy names the code that was not found.
    static Ptr<const NorwendData::StackItem> GetStackItem(std::uint64_t code, bool returnDummy = false);
    static Rows<NorwendData::StackItem> GetStackItemsByGroupId(std::uint64_t groupId);
    static Rows<NorwendData::StackItem> GetStackItemsByRarity(std::uint32_t rarity);
    static Rows<NorwendData::StackItem> GetStackItems(std::uint64_t materialType);
    static Rows<NorwendData::StackItem> GetRuneItems();
    static Rows<NorwendData::StackItem> GetStackItemsByEffectType(std::uint32_t effectType);
    static bool IsUniqueItem(std::uint64_t code);  // sold in no shop, used by no facility or guild help
    // A float holds every whole number exactly only up to 16777216, so compare or sum large prices
    // with that in mind.
    static float GetItemStonePrice(std::uint64_t code);
    static Ptr<const NorwendData::StackItem> GetCrystalData();
};

struct StackedItemConvertTableHelper {
    static Ptr<const NorwendData::StackedItemConvertData> GetStackedItemConvertData(std::uint64_t groupId);
    static bool IsConvertableItem(std::uint64_t groupId);
    static bool IsUseCatalystItem(std::uint64_t groupId);
    static std::uint64_t GetOutgoingId(std::uint64_t groupId);
    static std::uint32_t GetRequiredNumber(std::uint64_t groupId);
    static std::uint32_t GetPrice(std::uint64_t groupId);
    static std::uint32_t GetSuccessRate(std::uint64_t groupId);
    static std::uint32_t GetGreateSuccessRate(std::uint64_t groupId);
    // Runs against the direction of its neighbours: the argument is the group that comes out of a
    // conversion, not the one that goes in.
    static std::uint64_t GetIngoingId(std::uint64_t outGroupId);
    // Takes the general item record, so the result of ItemTableHelper::GetItemData can be passed
    // straight in to get the group id that the other lookups here expect.
    static std::uint64_t GetGroupId(const NorwendData::INorwendItemData& item);
};

// The levels of conversion equipment: each reinforcement leads from one group of items to the next.
struct StackedItemReinforceTableHeler {
    static bool IsReinforcable(std::uint64_t groupId);
    // The result is one piece of equipment rather than a group, which is why a character code is
    // asked for beside the group id.
    static Ptr<const NorwendData::ItemData> GetNextLevelConversionEquipment(std::uint64_t groupId,
                                                                            std::uint64_t baseCharacterCode);
    static Ptr<const NorwendData::ItemData> GetPrevLevelConversionEquipment(std::uint64_t groupId,
                                                                            std::uint64_t baseCharacterCode);
    static Ptr<const NorwendData::StackedItemReinforceData> GetStackedItemReinforceDataByGroupId(std::uint64_t groupId);
};

struct StackedItemBoostTableHelper {
    static Ptr<const NorwendData::StackBoostItem> GetStackBoostItem(std::uint64_t code);
};

// Values run from None at 0 to Passive5 at 7, so Max is 8, the number of real values before it.
// Keep Max last, and note that inserting a value in the middle shifts the numbers after it.
enum class SkillSlotType { None, Normal, Active, Passive1, Passive2, Passive3, Passive4, Passive5, Max };

struct ItemTableHelper {
    // Where the equipment of each slot stands among the codes of a player's appearance.
    struct SlotOfAppearance {
        std::size_t avatarIndex;
        // Signed and 32 bits wide, while the slot overload of IsEquippableItem takes 8 bits: a
        // value of 256 would arrive there as 0.
        std::int32_t equipmentSlot;
    };
    // Pairs the two numberings slot by slot. The array takes its length from its rows, so a loop
    // over it picks up a new slot as soon as a row is added, and a slot without a row is not
    // visited.
    static constexpr SlotOfAppearance EquipmentSlotDic[] = {
        {Network::mission_protocol::enum_avatar_index::slot1, Network::mission_protocol::enum_equipment_slot::slot1},
        {Network::mission_protocol::enum_avatar_index::slot2, Network::mission_protocol::enum_equipment_slot::slot2}};

    // The record of any item code, whatever table holds it; empty when there is none.
    static NorwendData::INorwendItemData GetItemData(std::uint64_t code, bool returnDummy = false);
    // Overload choice depends on the type of the second argument: GetItemData(code, true) asks for
    // a dummy, but GetItemData(code, 1) lands here with token 1 and no dummy.
    static NorwendData::INorwendItemData GetItemData(std::uint64_t code, std::int32_t token, bool returnDummy = false);
    // Relies on returnDummy staying false, because an unknown code must come back as an empty
    // record for the test to fail.
    static bool ExistItemData(std::uint64_t code) { return static_cast<bool>(GetItemData(code)); }

    static Ptr<const NorwendData::ItemData> GetEquipment(std::uint64_t code);
    // Passes no returnDummy, so the default of false applies; a caller who wants a dummy has to go
    // to StackedItemTableHelper directly.
    static Ptr<const NorwendData::StackItem> GetStackItem(std::uint64_t code) {
        return StackedItemTableHelper::GetStackItem(code);
    }
    // Returned by reference, so binding it to a const reference avoids copying the rows; the
    // overload with a slot below returns its own Rows by value instead.
    static const Rows<NorwendData::ItemData>& GetItemByGroupId(std::uint64_t groupId);
    static const Rows<NorwendData::ItemData>& GetCharacterEquippableItems(std::uint64_t baseCharacterCode);
    static Rows<NorwendData::ItemData> GetCharacterEquippableItems(std::uint64_t baseCharacterCode, std::uint32_t slot);
    static Rows<NorwendData::ItemData> GetCharacterProducibleItems(std::uint64_t baseCharacterCode);
    static std::uint32_t GetEquipmentModelId(std::uint64_t code);
    static bool IsEquippableItem(Ptr<const NorwendData::ItemData> item, std::uint64_t baseCharacterCode);
    static bool IsEquippableItem(Ptr<const NorwendData::ItemData> item, std::uint64_t baseCharacterCode,
                                 std::uint8_t slot);
    static std::vector<std::uint64_t> GetEquipmentsGroupID();

    static NorwendData::ArmorParam GetTotalArmorParam(const NorwendData::ItemData& item);
    static NorwendData::ArmorParam GetAuxiliaryArmorParam(const NorwendData::ItemData& item);
    static NorwendData::ArmorParam AddArmorParam(const NorwendData::ArmorParam& a, const NorwendData::ArmorParam& b);
    static NorwendData::ArmorParam SubtractArmorParam(const NorwendData::ArmorParam& a,
                                                      const NorwendData::ArmorParam& b);

    static std::vector<SkillSlotType> GetEquipmentSkillSlotTypes(std::uint64_t code);
    static int GetEquipmentSkillInfoCount(std::uint64_t code);
    // Tests for anything but zero, so it agrees with GetEquipmentSkillInfoCount by construction
    // and needs no rule of its own.
    static bool HaveEquipmentSkillInfo(std::uint64_t code) { return GetEquipmentSkillInfoCount(code) != 0; }
    static SkillSlotType GetEquipmentSkillSlotType(std::uint64_t code, int slot);

    // The id has 32 bits, unlike the 64-bit item codes around it. An item code passed by mistake
    // is cut silently: 4294967301 would look up id 5.
    static Ptr<const NorwendData::ConversionEquipmentData> GetConversionEquipmentData(std::uint32_t id);
    static Rows<NorwendData::ConversionEquipmentData> GetConversionEquipments(std::uint64_t baseCharacterCode);
    static bool HasConversionEquipment(std::uint64_t baseCharacterCode);
    // Gives ItemData rows instead of ConversionEquipmentData, so the results fit the functions
    // here that take an item, such as GetTotalArmorParam.
    static Rows<NorwendData::ItemData> GetConversionEquipmentsAsItemData(std::uint64_t baseCharacterCode);
};

struct PremiumEquipmentTableHelper {
    static Ptr<const NorwendData::PremiumEquipmentData> GetData(std::uint64_t code);
    static Rows<NorwendData::PremiumEquipmentData> GetDataListFromBaseCharacterCode(std::uint64_t baseCharacterCode);
};

struct AvatarItemTableHelper {
    using Part = NorwendData::AVATAR_PART;
    using Gender = NorwendData::GENDER;
    static Ptr<const NorwendData::AvatarItemData> GetAvatarItemData(std::uint64_t code);
    static std::uint32_t GetColorCode(std::uint64_t code);
    static Ptr<const NorwendData::AvatarItemData> GetAvatarGenderChangeItem(Gender gender, std::uint32_t species);
    static Ptr<const NorwendData::AvatarItemData> GetAvatarItemDataWithFlagIndex(Gender gender, std::uint64_t flagIndex,
                                                                                 std::int32_t bitCount);
    // `initial`: only what a new player may choose.
    static Rows<NorwendData::AvatarItemData> GetAvatarItemData(Part part, Gender gender, std::uint32_t species,
                                                               bool initial);
    // This getter and the three after it differ only in the Part they fix. Gender, species and
    // initial pass through unchanged, so a change to the filter in GetAvatarItemData reaches all
    // four.
    static Rows<NorwendData::AvatarItemData> GetHairStyles(Gender gender, std::uint32_t species, bool initial) {
        return GetAvatarItemData(Part::HAIRSTYLE, gender, species, initial);
    }
    static Rows<NorwendData::AvatarItemData> GetHairColors(Gender gender, std::uint32_t species, bool initial) {
        return GetAvatarItemData(Part::HAIRCOLOR, gender, species, initial);
    }
    static Rows<NorwendData::AvatarItemData> GetFaces(Gender gender, std::uint32_t species, bool initial) {
        return GetAvatarItemData(Part::FACE, gender, species, initial);
    }
    static Rows<NorwendData::AvatarItemData> GetEyeColors(Gender gender, std::uint32_t species, bool initial) {
        return GetAvatarItemData(Part::EYECOLOR, gender, species, initial);
    }
};

}  // namespace Norwend::Zoz
