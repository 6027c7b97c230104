/*
 * Adds up what missing items cost in stones and asks the player before going on. SetUp fills the
 * list and the total in one pass, and OnClickConfirm compares that total with the stones owned to
 * choose the dialog: one leads to OnConfirmed, the other to the shop. The window takes no stones
 * itself; on agreement it closes and runs the callback given to SetUp.
 */
#include "UIEvolveUseStoneWindow.h"

#include <cmath>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIShortageItem);
COMPONENT(UIEvolveUseStoneWindow);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

void UIShortageItem::SetUp(const ShortageItemData& shortage) {
    const auto& item = shortage.NorwendItemData;
    // Rounded up per item after the multiplication: at 0.25 each, 5 missing cost 1.25, so 2
    // stones. Two such items cost 4 together, not 3.
    StoneCost = static_cast<std::uint32_t>(
        std::ceil(StackedItemTableHelper::GetItemStonePrice(item.Code) * static_cast<float>(shortage.ShortageCount)));
    shortageCountLabel->text = item.Name.Str() + " x " + AmountText(shortage.ShortageCount);
    stoneCostLabel->text = AmountText(StoneCost);
    icon->Setup(item);
}

void UIEvolveUseStoneWindow::SetUp(std::vector<ShortageItemData> shortages, std::uint32_t crystals,
                                   const Callback<>& playEvolution) {
    PlayEvolution = playEvolution;
    // Missing crystals become one more entry, so they are listed and priced like the items.
    if (const auto row = StackedItemTableHelper::GetCrystalData(); row && crystals)
        shortages.push_back({*row, crystals});
    // The rows add to it below, so without this a second SetUp would count on from the old total.
    cost_ = 0;
    items_.Show(shortageItemGrid, shortageItemTemplate, shortages,
                [this](UIShortageItem& item, const ShortageItemData& shortage) {
                    item.SetUp(shortage);
                    cost_ += item.StoneCost;
                });
    needStoneCountLabel->text = AmountText(cost_);
    possessionStoneCountLabel->text = AmountText(ItemInventoryModel::Get().GetStoneCount());
    classificationLabel->text = ItemInventoryModel::Get().GetStoneClassificationText();
}

void UIEvolveUseStoneWindow::OnClickConfirm() {
    // Read anew, since the count may have changed after SetUp. Owning exactly the cost is enough.
    const std::uint32_t owned = ItemInventoryModel::Get().GetStoneCount();
    if (owned >= cost_)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_EVOLUTION_CONFIM_OK_DIALOG_FACILITY_USE_STONE"),
                                           {this, &Me::OnConfirmed});
    else
        CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_CMN_STONE_NOT_ENOUGH_FORMAT"), owned, cost_),
                                           {this, &Me::OnClickPossessionStone});
}
void UIEvolveUseStoneWindow::OnConfirmed() {
    Close();
    CallOnce(PlayEvolution);
}
// The shop opens and this window closes without the callback being run.
void UIEvolveUseStoneWindow::OnClickPossessionStone() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone);
    Close();
}
