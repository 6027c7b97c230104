#include "UIDuvarShopWindow.h"

#include "FacilitySalesman.h"
#include "engine/ComponentType.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/shop/UIListingShopWindow.h"

COMPONENT(UIDuvarShopWindow);

// Without a place for it on the Norwend he may still choose the shop.
void UIDuvarShopWindow::OnClickGacha() {
    FacilitySalesman::OpenLotteryWindow();
    if (Norwend::Models::NorwendFacilityInstallModel::Get().Granted().IsLotteryFacility)
        Close();
}
void UIDuvarShopWindow::OnClickListingShop() {
    UIListingShopWindow::OpenWindow();
    Close();
}
