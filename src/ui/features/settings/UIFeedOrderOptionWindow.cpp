/*
 * Lets the player move the kinds of feed up and down by one place. SetUp() fills the table from
 * FeedModel's order and gives each cell a callback; a click comes back to OnUpdateOrderCell(),
 * which swaps two neighbours, hands the new order to the model and fills the table again. Saving
 * waits for OnClickClose().
 */
#include "UIFeedOrderOptionWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/hud/FeedModel.h"
#include "protocol/enum_feed_type.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFeedOrderOptionCell);
COMPONENT(UIFeedOrderOptionWindow);

using namespace Norwend::Zoz;
using Norwend::Models::FeedModel;
using FeedType = Norwend::Network::mission_protocol::enum_feed_type;

static std::string NameOf(std::uint32_t feedType) {
    switch (feedType) {
        case FeedType::strength_norwend_facility:
            return TextOf("DIC_strength_norwend_facility");
        case FeedType::equip_product:
            return TextOf("DIC_equip_product");
        case FeedType::educate_character:
            return TextOf("DIC_educate_character");
        // A kind without a name here still gets its cell and can be moved; its label stays empty.
        default:
            return "";
    }
}

void UIFeedOrderOptionCell::SetUp(std::uint32_t type, std::size_t index, std::size_t totalCount) {
    feedType = type;
    name->text = NameOf(type);
    // Of three cells the first can only go down and the last only up; a single cell can do
    // neither.
    UIUtility::SetActive(upButton, index > 0);
    UIUtility::SetActive(downButton, index + 1 < totalCount);
}

void UIFeedOrderOptionWindow::OpenFeedOrderOptionWindow() {
    WindowManager::CreateAndOpen<UIFeedOrderOptionWindow>([](UIFeedOrderOptionWindow& window) { window.SetUp(); });
}

// A cell for each kind, in the player's order.
void UIFeedOrderOptionWindow::SetUp() {
    const auto& order = FeedModel::Get().DisplayOrderList;
    std::size_t index = 0;
    cachedCellList.Show(table, feedOrderOptionCell, order, [&](UIFeedOrderOptionCell& cell, std::uint32_t type) {
        cell.updateCellAction = {this, &UIFeedOrderOptionWindow::OnUpdateOrderCell};
        cell.SetUp(type, index++, order.size());
    });
    table->Reposition();
}

void UIFeedOrderOptionWindow::OnUpdateOrderCell(std::uint32_t feedType, int pos) {
    // A copy: the model learns of the new order only through UpdateFeedDisplayOrderList().
    auto order = FeedModel::Get().DisplayOrderList;
    const auto at = std::find(order.begin(), order.end(), feedType) - order.begin();
    const auto to = at + pos;
    // A kind that isn't in the list, or a step past either end, such as 0 - 1, changes nothing.
    if (at == std::ssize(order) || to < 0 || to >= std::ssize(order))
        return;
    std::swap(order[static_cast<std::size_t>(at)], order[static_cast<std::size_t>(to)]);
    FeedModel::Get().UpdateFeedDisplayOrderList(order);
    SetUp();
}

void UIFeedOrderOptionWindow::OnClickClose() {
    FeedModel::Get().SaveFeedDisplayOrder();
    FeedModel::Get().ForceUpdateFeedInfo();
    Close();
}
