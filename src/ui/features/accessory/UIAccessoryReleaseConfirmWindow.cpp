#include "UIAccessoryReleaseConfirmWindow.h"

#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryReleaseConfirmWindow);

using namespace Norwend::Zoz;

void UIAccessoryReleaseConfirmWindow::Create(std::int32_t rarity, const Callback<>& onConfirmed) {
    WindowManager::CreateAndOpen<UIAccessoryReleaseConfirmWindow>(
        [=](UIAccessoryReleaseConfirmWindow& window) { window.Setup(rarity, onConfirmed); });
}

// Nobody knows what an unknown rarity costs.
void UIAccessoryReleaseConfirmWindow::Setup(std::int32_t rarity, const Callback<>& onConfirmed) {
    onConfirmed_ = onConfirmed;
    const auto costs = Tables().PartialData->AccessoryReleaseCostTable.Find(static_cast<std::uint32_t>(rarity));
    bool isPayable = !costs.IsAbsent();
    costs_.Show(costItemGrid, costItemTemplate, costs, [&](UIRequirementItemCell& cell, const auto& cost) {
        const auto owned =
            static_cast<std::uint32_t>(Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(cost.code));
        cell.Setup(ItemTableHelper::GetItemData(cost.code, true), cost.count, owned, false);
        isPayable &= owned >= cost.count;
    });
    WhyGrey::EnableButton(confirmButton, isPayable, "DIC_WHY_LACKING");
}
void UIAccessoryReleaseConfirmWindow::OnConfirmButtonClicked() {
    const auto onConfirmed = std::exchange(onConfirmed_, {});
    Close();
    onConfirmed();
}

static const FeatureGallery::Row kRelease{"Accessory comes off",
                                          [] { UIAccessoryReleaseConfirmWindow::Create(2, {}); }};
