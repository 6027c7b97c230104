/*
 * Turns the characters of a side into classes that can be stored, and back into protocol
 * structures. The constructors go down from side to character to items, and Revert goes the same
 * way and gathers what the items give back. Stored arrays can be absent where the protocol has
 * plain lists, so the way back decides for each one whether absence means empty, stays absent or
 * is an error. The tables at the end tie the members to their stored names for ObjectWriter and
 * ObjectReader.
 */
#include "RecordPlayerInfoData.h"

#include "protocol/colosseum_characterinformation_struct.h"

namespace Norwend::Network {

using namespace mission_protocol;
using Character = RecordPlayerInfoData::RecordCharacterData;
using Equip = Character::EquipItemClass;
using Accessory = Character::AccessoryItemClass;
using Anima = Character::AnimaEnhanceItemClass;

namespace {

// Builds each element of one array from the element of the other.
template <class To, class From>
std::vector<To> Each(const std::vector<From>& from) {
    // The range constructor calls the constructor of To that takes a From, which for characters
    // leads to further calls of Each for their items. An empty list gives an empty array, not an
    // absent one.
    return {from.begin(), from.end()};
}

}  // namespace

// Keeps just the normal part of the open slots and the item code of each auxiliary slot. The code
// array is made present first, so it is stored as empty rather than null when there are no slots.
Equip::EquipItemClass(const equip_item_struct& data)
    : itemcode(data.itemcode),
      openslot(data.openslot.normal),
      level(data.limitbreakcount),
      aux_equipment_itemcode(std::in_place),
      enhanceLevel(data.enhance_level) {
    for (const aux_equipment_item_struct& slot : data.aux_equipment)
        aux_equipment_itemcode->push_back(slot.itemcode);
}

// Not const, because it may create the missing array. Revert is therefore not const either, and an
// object written after it can differ from the one that was read.
equip_item_struct Equip::GetEquipItemStruct() {
    if (!aux_equipment_itemcode)  // absent at first, an empty one from here on
        aux_equipment_itemcode.emplace();
    equip_item_struct item;
    item.itemcode = itemcode;
    // No list and an empty list look the same from here on.
    item.openslot.normal = openslot.value_or(std::vector<std::uint64_t>());
    item.limitbreakcount = level;
    for (const std::uint64_t code : *aux_equipment_itemcode)
        item.aux_equipment.push_back({code});
    item.enhance_level = enhanceLevel;
    return item;
}

// Splits the effects into two arrays that belong together by index: the pairs (11, 5) and (12, 7)
// become the codes 11, 12 and the values 5, 7.
Accessory::AccessoryItemClass(const accessory_item_struct& data)
    : inventoryslotid(data.inventoryslotid),
      itemcode(data.itemcode),
      experience(data.experience),
      accessoryabilitycodes(std::in_place),
      effectvalues(std::in_place) {
    for (const accessory_ability_struct& effect : data.effects) {
        accessoryabilitycodes->push_back(effect.accessoryabilitycode);
        effectvalues->push_back(effect.effectvalue);
    }
}

accessory_item_struct Accessory::GetAccessoryItemStruct() const {
    accessory_item_struct item;
    item.inventoryslotid = inventoryslotid;
    item.itemcode = itemcode;
    item.experience = experience;
    // The codes set the length. If either array is absent where it is needed, value() throws, and
    // at() throws if there are fewer values than codes; surplus values are ignored. These are
    // standard exceptions, not StoredObjectError.
    item.effects.resize(accessoryabilitycodes.value().size());
    for (std::size_t i = 0; i < item.effects.size(); ++i) {
        item.effects[i].accessoryabilitycode = (*accessoryabilitycodes)[i];
        item.effects[i].effectvalue = effectvalues.value().at(i);
    }
    return item;
}

Anima::AnimaEnhanceItemClass(const anima_enhance_checkpoint_struct& data)
    : checkpoint_code(data.checkpoint_code), passive_skill_code(data.passive_skill_code) {}

anima_enhance_checkpoint_struct Anima::GetAnimaEnhanceItemStruct() const {
    anima_enhance_checkpoint_struct checkpoint;
    checkpoint.checkpoint_code = checkpoint_code;
    checkpoint.passive_skill_code = passive_skill_code;
    return checkpoint;
}

// The two numbers of the level are stored flat, beside the rest. All three item lists become
// present, even when they are empty.
Character::RecordCharacterData(const colosseum_characterinformation_struct& data)
    : serial(data.serial),
      code(data.code),
      experience(data.level.expericence),
      limitBreakCount(data.level.limitbreakcount),
      avatar(data.avatar),
      equipment(Each<EquipItemClass>(data.equipment)),
      accessories(Each<AccessoryItemClass>(data.accessories)),
      animaEnhanceItems(Each<AnimaEnhanceItemClass>(data.anima_enhance_checkpoints)),
      passiveSkill(data.passiveskill),
      activeskill(data.activeskill),
      defaultskill(data.defaultskill) {}

// Builds the protocol structure anew, and may fill in missing arrays of its equipment on the way.
colosseum_characterinformation_struct Character::Revert() {
    colosseum_characterinformation_struct data;
    data.serial = serial;
    data.code = code;
    data.level.expericence = experience;
    data.level.limitbreakcount = limitBreakCount;
    data.avatar = avatar.value_or(std::vector<std::uint64_t>());
    // Equipment is required: value() throws if it is absent. Accessories and anima items may be
    // missing and then give empty lists.
    for (EquipItemClass& item : equipment.value())
        data.equipment.push_back(item.GetEquipItemStruct());
    if (accessories)
        for (const AccessoryItemClass& item : *accessories)
            data.accessories.push_back(item.GetAccessoryItemStruct());
    if (animaEnhanceItems)
        for (const AnimaEnhanceItemClass& item : *animaEnhanceItems)
            data.anima_enhance_checkpoints.push_back(item.GetAnimaEnhanceItemStruct());
    data.passiveskill = passiveSkill.value_or(std::vector<std::uint32_t>());
    data.activeskill = activeskill.value_or(std::vector<std::uint64_t>());
    data.defaultskill = defaultskill;
    return data;
}

RecordPlayerInfoData::RecordPlayerInfoData(const std::vector<colosseum_characterinformation_struct>& data)
    : playerDataArray(Each<RecordCharacterData>(data)) {}

StoredArray<colosseum_characterinformation_struct> RecordPlayerInfoData::Revert() {
    // Here absence is kept, so that the caller can tell a side without data from one with no
    // characters.
    if (!playerDataArray)
        return std::nullopt;
    std::vector<colosseum_characterinformation_struct> data;
    for (RecordCharacterData& character : *playerDataArray)
        data.push_back(character.Revert());
    return data;
}

// The writer stores the fields in this order. The reader goes by name but wants the same number of
// them, so a field added or removed here makes it refuse objects stored before.
static constexpr StoredField kEquipFields[] = {
    MakeStoredField<&Equip::itemcode>("itemcode"),
    MakeStoredField<&Equip::openslot>("openslot"),
    MakeStoredField<&Equip::level>("level"),
    MakeStoredField<&Equip::aux_equipment_itemcode>("aux_equipment_itemcode"),
    MakeStoredField<&Equip::enhanceLevel>("enhanceLevel"),
};
// The plus signs join nested classes to their outer ones. The reader compares the whole text, so
// the name has to stay even if the C++ class gets another.
constexpr StoredClass Equip::kStored{"Norwend.Network.RecordPlayerInfoData+RecordCharacterData+EquipItemClass",
                                     kEquipFields};

static constexpr StoredField kAccessoryFields[] = {
    MakeStoredField<&Accessory::inventoryslotid>("inventoryslotid"),
    MakeStoredField<&Accessory::itemcode>("itemcode"),
    MakeStoredField<&Accessory::experience>("experience"),
    MakeStoredField<&Accessory::accessoryabilitycodes>("accessoryabilitycodes"),
    MakeStoredField<&Accessory::effectvalues>("effectvalues"),
};
constexpr StoredClass Accessory::kStored{"Norwend.Network.RecordPlayerInfoData+RecordCharacterData+AccessoryItemClass",
                                         kAccessoryFields};

static constexpr StoredField kAnimaFields[] = {
    MakeStoredField<&Anima::checkpoint_code>("checkpoint_code"),
    MakeStoredField<&Anima::passive_skill_code>("passive_skill_code"),
};
constexpr StoredClass Anima::kStored{"Norwend.Network.RecordPlayerInfoData+RecordCharacterData+AnimaEnhanceItemClass",
                                     kAnimaFields};

// Upper and lower case count: passiveSkill and activeskill are spelled differently, and the reader
// would reject either in the other's style.
static constexpr StoredField kCharacterFields[] = {
    MakeStoredField<&Character::serial>("serial"),
    MakeStoredField<&Character::code>("code"),
    MakeStoredField<&Character::experience>("experience"),
    MakeStoredField<&Character::limitBreakCount>("limitBreakCount"),
    MakeStoredField<&Character::avatar>("avatar"),
    MakeStoredField<&Character::equipment>("equipment"),
    MakeStoredField<&Character::accessories>("accessories"),
    MakeStoredField<&Character::animaEnhanceItems>("animaEnhanceItems"),
    MakeStoredField<&Character::passiveSkill>("passiveSkill"),
    MakeStoredField<&Character::activeskill>("activeskill"),
    MakeStoredField<&Character::defaultskill>("defaultskill"),
};
constexpr StoredClass Character::kStored{"Norwend.Network.RecordPlayerInfoData+RecordCharacterData", kCharacterFields};

// The way into the other tables: from the elements of this one array the reader gets to know the
// character class, and from there those of its items.
static constexpr StoredField kSideFields[] = {
    MakeStoredField<&RecordPlayerInfoData::playerDataArray>("playerDataArray")};
constexpr StoredClass RecordPlayerInfoData::kStored{"Norwend.Network.RecordPlayerInfoData", kSideFields};

}  // namespace Norwend::Network
