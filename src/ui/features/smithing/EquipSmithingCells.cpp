#include "EquipSmithingCells.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEquipSmithingSelectMaterialTypeCell);
COMPONENT(UIEquipSmithingEquipmentCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- Materials

void UIEquipSmithingSelectMaterialTypeCell::SetupBaseInfo(const EquipSmithingMaterialInfo& materialInfo) {
    MaterialInfo = materialInfo;
    Show(materialInfo);
    SetupMaterial({});
}
void UIEquipSmithingSelectMaterialTypeCell::ShowRarity(bool isRarity) {
    UIUtility::SetActive(chosenRoot, !isRarity);
    UIUtility::SetActive(rarityRoot, isRarity);
}
void UIEquipSmithingSelectMaterialTypeCell::SetupMaterial(const Materials& materials) {
    ShowRarity(false);
    SelectedMaterialInfoList = materials;
    ShowCount(CurrentCount(), MaterialInfo->Amount);
    pointLabel->text = AmountText(MaterialPoint()) + TextOf("DIC_RAID_HISTORY_REWARD_SCORE_PT");
}
void UIEquipSmithingSelectMaterialTypeCell::SetupUIAsDuplicateMode() {
    SetupMaterial({});
    const auto& allowed = EquipSmithingModel::Get().GetSelectedMaterialTypeRarityInfo(MaterialInfo->MaterialType);
    ShowRarity(true);
    rarityLabel->text = FormatText(TextOf("DIC_COLOSSEUMBATTLE_RARITY_FORMAT"), allowed.CurrentRarity);
}

std::uint32_t UIEquipSmithingSelectMaterialTypeCell::CurrentCount() const {
    std::uint32_t count = 0;
    for (const auto& material : SelectedMaterialInfoList)
        count += material.amount;
    return count;
}
std::uint32_t UIEquipSmithingSelectMaterialTypeCell::MaterialPoint() const {
    std::uint32_t points = 0;
    for (const auto& material : SelectedMaterialInfoList)
        points += material.item->productPoint * material.amount;
    return points;
}
bool UIEquipSmithingSelectMaterialTypeCell::IsFilled() const {
    return CurrentCount() && CurrentCount() >= MaterialInfo->Amount;
}

// ---- Products

void UIEquipSmithingEquipmentCell::Setup(const std::array<Item, 2>& items) {
    for (std::size_t i = 0; i < items.size(); ++i) {
        const Item& item = items[i];
        UIUtility::SetActive(positions[i], static_cast<bool>(item));
        if (item)
            positions[i].Setup(*item);
        if (auto* name = nameLabels.Get(i))
            name->text = OrEmpty(item).name.Str();
    }
}
void UIEquipSmithingEquipmentCell::SetRate(float rate) {
    constexpr float kPercent = 100;
    rateLabel->text = FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), FormatText("{0:0.0}", rate * kPercent));
}

// ---- Campaign

std::uint32_t SmithingCampaign::Show(UICampaignBand& band) {
    const auto campaign = EquipSmithingModel::IsValidSmithingProductLevelCampaign()
                              ? CampaignModel::Get().GetNowFirstData(NorwendData::CampaignType::SmithingProductLevel)
                              : nullptr;
    band.SetUp(campaign);
    return campaign ? campaign->Code : 0;
}
