#include "CheckGold.h"

#include "UISellGoldItemWindow.h"
#include "models/inventory/ItemInventoryModel.h"

bool CheckGold(std::uint64_t cost) {
    const std::uint64_t owned = Norwend::Models::ItemInventoryModel::Get().GetGoldCount();
    if (owned < cost)
        UISellGoldItemWindow::OpenSellGoldItemWindow(cost - owned);
    return owned >= cost;
}
