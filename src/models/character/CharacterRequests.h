#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

// What windows ask of the server about a character. What has changed comes as an update of the inventory.
struct CharacterRequests {
    using Record = Network::mission_protocol::characterinformation_struct;
    using IndividualValue = Network::mission_protocol::individual_value_struct;

    static Answer Wear(std::uint32_t serial, std::uint64_t costume);
    // What he is afterwards.
    static AnswerOf<std::uint32_t, std::uint64_t, std::uint64_t, const Record&> UseSphere(std::uint32_t serial,
                                                                                          std::uint64_t itemCode);
    // The values that were drawn for an item. He has them once they are kept.
    static AnswerOf<std::uint32_t, std::uint64_t, std::uint32_t, std::uint32_t, const IndividualValue&> DrawValues(
        std::uint32_t serial, std::uint64_t itemCode);
    static Answer KeepValues(std::uint32_t serial);
    static Answer EnhanceSlot(
        std::uint32_t serial, std::uint32_t slot, std::uint32_t level,
        const std::vector<Network::mission_protocol::equipment_slot_enhance_material_struct>& materials);
    static Answer UseStaff(std::uint64_t staff, std::uint64_t character,
                           std::uint64_t costume);  // turns the player into it
    static Answer Recycle(const std::vector<std::uint32_t>& beasts, std::uint32_t campaignCode);
};

}  // namespace Norwend::Models
