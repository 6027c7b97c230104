#include "UIAnimaConverterCompleteWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIAnimaConverterCompleteWindow);

using namespace Norwend::Zoz;
using Norwend::Models::InventoryRequests;
using Norwend::Models::ItemInventoryModel;

void UIAnimaConverterCompleteWindow::Setup(std::uint64_t itemCode, std::uint32_t count,
                                           const std::string& titleTextKey) {
    titleLabel->text = TextOf(titleTextKey);
    descriptionLabel->text = TextOf("DIC_CMN_CACHE_CLEAN_DIALOG");
    const std::int64_t owned = ItemInventoryModel::Get().GetPossessionCount(itemCode);
    Show(itemCode, owned - count, owned);
}
void UIAnimaConverterCompleteWindow::SetupDismantleItem(std::uint64_t itemCode, std::int32_t getCount) {
    titleLabel->text = TextOf("DIC_CMN_RESULT");
    descriptionLabel->text = TextOf("DIC_EQUIPMENT_DISMANTLE_COMPLETE");
    const std::int64_t owned = InventoryRequests::Get().DismantlingPartsHaveCount;
    Show(itemCode, owned, owned + getCount);
}
void UIAnimaConverterCompleteWindow::SetUpDismantleNorwendParts(std::uint64_t itemCode, std::int32_t getCount) {
    SetupDismantleItem(itemCode, getCount);
    descriptionLabel->text = TextOf("DIC_NORWEND_PARTS_DISMANTLE_COMPLETE");
}

void UIAnimaConverterCompleteWindow::Show(std::uint64_t itemCode, std::int64_t before, std::int64_t after) {
    const auto item = ItemTableHelper::GetItemData(itemCode, true);
    const auto part = item.As<NorwendData::NorwendPartsData>();
    UIInventoryCellBase::ShowIcon(*AnimaCharaIcon,
                                  {.Data = item, .Level = part ? std::optional(part->level) : std::nullopt});
    BeforeNum->text = AmountText(before);
    AfterNum->text = AmountText(after);
}
