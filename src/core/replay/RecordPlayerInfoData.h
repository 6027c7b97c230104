#pragma once
#include "StoredClass.h"
#include "protocol/Forward.h"

namespace Norwend::Network {

// One side of a recorded battle: as much of its characters as a replay list shows. The names, types and order of the
// fields are those of the replay file.
struct RecordPlayerInfoData {
    struct RecordCharacterData {
        struct EquipItemClass {
            std::uint64_t itemcode = 0;
            StoredArray<std::uint64_t> openslot;
            std::uint32_t level = 0;  // how often its limit was broken
            StoredArray<std::uint64_t> aux_equipment_itemcode;
            std::uint32_t enhanceLevel = 0;

            EquipItemClass() = default;
            explicit EquipItemClass(const mission_protocol::equip_item_struct& data);
            mission_protocol::equip_item_struct GetEquipItemStruct();
            static const StoredClass kStored;
        };
        struct AccessoryItemClass {
            std::uint32_t inventoryslotid = 0;
            std::uint64_t itemcode = 0;
            std::uint32_t experience = 0;
            StoredArray<std::uint32_t> accessoryabilitycodes;
            StoredArray<float> effectvalues;  // one a code

            AccessoryItemClass() = default;
            explicit AccessoryItemClass(const mission_protocol::accessory_item_struct& data);
            mission_protocol::accessory_item_struct GetAccessoryItemStruct() const;
            static const StoredClass kStored;
        };
        struct AnimaEnhanceItemClass {
            std::uint32_t checkpoint_code = 0;
            std::uint32_t passive_skill_code = 0;

            AnimaEnhanceItemClass() = default;
            explicit AnimaEnhanceItemClass(const mission_protocol::anima_enhance_checkpoint_struct& data);
            mission_protocol::anima_enhance_checkpoint_struct GetAnimaEnhanceItemStruct() const;
            static const StoredClass kStored;
        };

        std::uint32_t serial = 0;
        std::uint64_t code = 0;
        std::uint64_t experience = 0;
        std::uint32_t limitBreakCount = 0;
        StoredArray<std::uint64_t> avatar;
        StoredArray<EquipItemClass> equipment;
        StoredArray<AccessoryItemClass> accessories;
        StoredArray<AnimaEnhanceItemClass> animaEnhanceItems;
        StoredArray<std::uint32_t> passiveSkill;
        StoredArray<std::uint64_t> activeskill;
        std::uint64_t defaultskill = 0;

        RecordCharacterData() = default;
        explicit RecordCharacterData(const mission_protocol::colosseum_characterinformation_struct& data);
        mission_protocol::colosseum_characterinformation_struct Revert();
        static const StoredClass kStored;
    };

    StoredArray<RecordCharacterData> playerDataArray;

    RecordPlayerInfoData() = default;
    explicit RecordPlayerInfoData(const std::vector<mission_protocol::colosseum_characterinformation_struct>& data);
    // What isn't stored is zero or empty. Throws where a side lacks what each has.
    StoredArray<mission_protocol::colosseum_characterinformation_struct> Revert();
    static const StoredClass kStored;
};

}  // namespace Norwend::Network
