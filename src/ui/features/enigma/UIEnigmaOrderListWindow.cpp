/*
 * Lists the orders of the Enigma and lets one be made the active order. The window copies the
 * orders from the model, sorts them and fills a cell for each; the cell adds an icon and the
 * passive effect to what the base class shows. A click writes the choice to the model and then
 * closes the window through a callback.
 */
#include "UIEnigmaOrderListWindow.h"

#include <algorithm>

#include "UIEnigmaPassiveInfo.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "field/scene/FieldManager.h"
#include "field/scene/ObjectsInView.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "world/objects/MobFieldData.h"

COMPONENT(UIEnigmaOrderCell);
COMPONENT(UIEnigmaOrderListWindow);

using namespace Norwend::Zoz;
using Norwend::Models::EnigmaModel;

// ---- One of them

// Its own icon, else that of whom it is about.
static Ptr<const NorwendData::IconData> IconOf(const UIEnigmaOrderBase::Order& order) {
    if (const auto data = EnigmaOrderTableHelper::GetEnigmaOrderData(order.order_code); data && data->icon)
        return &*data->icon;
    // The mob is sought among the objects in the field: without a field, or without data for the
    // index, the result is null and the cell shows blankIcon.
    const auto field = FieldManager::GetInstance();
    const auto mob = field ? field->Objects->GetMobFieldData(order.icon_npc_index) : nullptr;
    return mob ? mob->Icon() : nullptr;
}
void UIEnigmaOrderCell::Setup(const Order& order) {
    // The name must be qualified, since this Setup hides the base's and would call itself.
    UIEnigmaOrderBase::Setup(order);
    orderCode = order.order_code;
    const auto icon = IconOf(order);
    targetIcon->GetObject().SetActive(icon != nullptr);
    blankIcon->SetActive(!icon);
    if (icon)
        targetIcon->SetupOnlyIcon(*icon);
    buffInfoRoot->SetActive(passiveInfo->Set(order));
}
void UIEnigmaOrderCell::OnClickActivate() {
    EnigmaModel::Get().SetActiveEnigmaOrder(orderCode);
    OnCloseOrderList();
}

// ---- All of them

// The one that ends last comes first, and those without an end behind the others.
void UIEnigmaOrderListWindow::Setup() {
    const auto& model = EnigmaModel::Get();
    std::vector<EnigmaModel::Order> orders;
    for (const auto& [code, order] : model.EnigmaOrderList)
        orders.push_back(order);
    const auto target = model.TargetEnigmaOrder();
    const std::uint32_t targetCode = target ? target->order_code : 0;
    // Pairs compare by end time first, then by being the target, both descending: ends of 300, 0
    // and 500 come out as 500, 300, 0, and of two orders ending at 300 the followed one leads.
    // Other ties keep the order of the model's list.
    std::stable_sort(orders.begin(), orders.end(), [=](const auto& a, const auto& b) {
        return std::pair(a.expired_at, a.order_code == targetCode) >
               std::pair(b.expired_at, b.order_code == targetCode);
    });
    orderCells.Show(orderGrid, orderCellTemplate, orders, [this](UIEnigmaOrderCell& cell, const auto& order) {
        cell.OnCloseOrderList = {this, &UIEnigmaOrderListWindow::OnClickClose};
        cell.Setup(order);
    });
    scrollView->ResetPosition();
}
