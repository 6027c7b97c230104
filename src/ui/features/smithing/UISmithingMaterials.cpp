#include "UISmithingMaterials.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UISmithingMaterialIcon);
COMPONENT(UISmithingMaterials);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UISmithingMaterialIcon::Show(const EquipSmithingMaterialInfo& material) {
    icon->Set(material.MaterialTypeIcon);
    nameLabel->text = material.MaterialTypeName;
    countLabel->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT3"), material.Amount);
}
void UISmithingMaterialIcon::ShowCount(std::uint32_t chosen, std::uint32_t required) {
    countLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), chosen, required);
}

// The best of the player's characters would make it.
void UISmithingMaterials::SetUp(const NorwendData::ItemData& item) {
    smith_ = nullptr;
    const bool canProduce = EquipSmithingModel::CheckCanProduce(item.equipBaseCharacterCode, item.code);
    UIUtility::SetActive(smithingMaterials, canProduce);
    UIUtility::SetActive(cantProduceObj, !canProduce);
    if (!canProduce)
        return;
    const auto owners = ItemInventoryModel::Get().GetCharactersFromBase(item.equipBaseCharacterCode);
    const auto best = std::max_element(owners.begin(), owners.end(), [](const auto& a, const auto& b) {
        return OrEmpty(a->Data).rarity < OrEmpty(b->Data).rarity;
    });
    smith_ = best != owners.end()
                 ? std::make_shared<Position>(**best)
                 : std::make_shared<Position>(CharacterTableHelper::GetBaseCharacterData(item.equipBaseCharacterCode));
    const auto& materials = smith_->MaterialInfos;
    for (std::size_t i = 0; i < smithingMaterialTypeCells.size(); ++i) {
        auto& cell = smithingMaterialTypeCells[i];
        const bool isNeeded = materials && i < materials->size();
        UIUtility::SetActive(cell, isNeeded);
        if (isNeeded)
            cell.Show((*materials)[i]);
    }
}
