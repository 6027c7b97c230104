#include "SlotEnhanceNeeds.h"

#include <algorithm>

#include "masterdata/EquipmentSlotEnhanceData.h"
#include "masterdata/EquipmentSlotEnhanceGroupData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"

using namespace Norwend::Zoz;

static std::uint32_t CountOf(std::uint32_t groupId) {
    return groupId
               ? OrEmpty(EquipmentSlotEnhanceGroupTableHelper::GetEquipmentSlotEnhanceGroupData(groupId)).requredNumber
               : 0;
}

SlotEnhanceNeeds::SlotEnhanceNeeds(std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level,
                                   std::uint32_t targetLevel) {
    for (const auto& step :
         EquipmentSlotEnhanceTableHelper::GetEquipmentSlotEnhanceDatas(baseCharacterCode, slot, level, targetLevel)) {
        IsPossible = true;
        Gold += step->requiredGold;
        Crystals += CountOf(step->crystleItemCGroupId);
        const std::uint32_t groups[] = {step->rarity4GroupId, step->rarity5GroupId, step->rarity6GroupId};
        for (std::size_t i = 0; i < Pieces.size(); ++i)
            Pieces[i] += CountOf(groups[i]);
        EnhanceRate = step->enhanceRate;
    }
}

Rows<NorwendData::ItemData> SlotEnhanceNeeds::KindsOf(std::uint64_t baseCharacterCode, std::uint32_t slot) {
    auto kinds = ItemTableHelper::GetCharacterEquippableItems(baseCharacterCode);
    std::erase_if(kinds, [&](const auto& kind) {
        return kind->equipSlot != slot || !kind->Synthesizable() ||
               ItemTableHelper::GetConversionEquipmentData(kind->conversionEquipmentId);
    });
    std::sort(kinds.begin(), kinds.end(), [](const auto& a, const auto& b) { return a->code < b->code; });
    return kinds;
}

std::optional<std::size_t> SlotEnhanceNeeds::IndexOf(std::int32_t rarity) {
    const auto found = std::find(std::begin(kRarities), std::end(kRarities), rarity);
    return found == std::end(kRarities) ? std::nullopt : std::optional(std::size_t(found - std::begin(kRarities)));
}
