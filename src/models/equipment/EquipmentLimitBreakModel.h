#pragma once
#include "core/constants/UINotificationBadgeBadgeType.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "models/equipment/EquipmentInventoryInfo.h"

namespace Norwend::Models {

// Breaks the limit of a character's equipment, for pieces that are made for it.
class EquipmentLimitBreakModel : public Model<EquipmentLimitBreakModel> {
public:
    using Equipments = std::vector<Shared<EquipmentInventoryInfo>>;
    EquipmentLimitBreakModel();

    Event<std::uint32_t> OnRecvResultEquipmentLimitBreak;
    Event<> OnRecvUpdateInventory;  // the inventory has changed, by this or by anything else

    // 0: no protection item, no campaign.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint64_t, std::uint64_t,
                    const Network::mission_protocol::equip_item_struct&>
    RequestEquipmentLimitBreak(std::uint32_t serial, std::uint32_t slot, std::uint64_t costItemCode,
                               std::uint64_t optionItemCode, std::uint32_t campaignCode);

    // The pieces that a character can spend, owned or not, each with the owned count.
    static Equipments GetCharacterEquipmentList(const NorwendData::CharacterData& charaData);
    static std::uint32_t GetCharacterEquipmentPossessionCount(const NorwendData::CharacterData& charaData);
    static UINotificationBadgeBadgeType CreateEquipLimitBreakBadgeType(const CharacterInventoryInfo& info);

private:
    void OnResponseLimitBreak(std::uint32_t result);
    void OnInventoryUpdated();
};

}  // namespace Norwend::Models
