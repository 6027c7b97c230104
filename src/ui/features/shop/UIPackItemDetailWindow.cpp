/*
 * Fills a window with cells from one of two sources: the lottery draws behind a pack's item code,
 * or a ready list of lottery results. Both SetUp overloads Clear the old texts and cells and then
 * Add item by item, so the same window can be filled again. The source also decides what a tap
 * does: cells from results bring their own action, cells from a pack use the item's details.
 */
#include "UIPackItemDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/lottery/UILotteryResultItemCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIPackItemDetailCell);
COMPONENT(UIPackItemDetailWindow);

using namespace Norwend::Zoz;
using Norwend::Models::LotteryModel;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// ---- A thing in it

void UIPackItemDetailCell::SetUp(const NorwendData::INorwendItemData& item, std::uint32_t count,
                                 const Callback<>& onTapOpenDetail) {
    item_ = item;
    onTapOpenDetail_ = onTapOpenDetail;
    UILotteryResultItemCell::ShowItem(*itemIcon, item, count);
    nameLabel->text = item.Name.Str();
}
void UIPackItemDetailCell::OpenDetailInfoWindow() {
    if (onTapOpenDetail_)
        return onTapOpenDetail_();
    // For a character the left side is already true, so ItemDetails::Open isn't tried. For other
    // items the reward view is the fallback when Open returns false.
    if (DataUtility::ToCodeToken(item_.Code) == Token::character || !ItemDetails::Open(item_, {}))
        ItemDetails::OpenAsReward(item_);
}

// ---- All of them

void UIPackItemDetailWindow::SetUp(std::uint64_t itemCode) {
    if (DataUtility::ToCodeToken(itemCode) != Token::packitem)
        return;
    // A pack without an offer gets its texts from OrEmpty, and its contents are still listed
    // below.
    const auto& offer = OrEmpty(ShopTabLineUpItemTableHelper::GetByItemCode(itemCode));
    Clear(offer.name.Str(), offer.description.Str());
    // The pack's item code is also the key of its lottery. The lists of the draws are shown one
    // after the other, so an item found in two draws gets two cells.
    for (const auto& draw : OrEmpty(LotteryTableHelper::GetLotteryData(itemCode)).lotteryDrawList)
        for (const auto& item : LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode))
            Add(item.itemCode, item.itemCount, false);
}
void UIPackItemDetailWindow::SetUp(const LotteryResultItems& items, const std::string& title) {
    Clear(title, TextOf("DIC_LOTTERY_BONUS_DESCRIPTION"));
    for (const LotteryResultItem& item : items)
        Add(item.itemCode, item.itemCount, true);
}

void UIPackItemDetailWindow::Clear(const std::string& title, const std::string& detail) {
    titleLabel->text = title;
    detailLabel->text = detail;
    UIUtility::DeleteObjects(cells_);
    scrollView->ResetPosition();
}
void UIPackItemDetailWindow::Add(std::uint64_t itemCode, std::uint32_t count, bool isDrawn) {
    const auto item = ItemTableHelper::GetItemData(itemCode, true);
    // Left out before a cell is made, so an unknown code leaves no blank cell in the grid.
    if (!item)
        return;
    auto& cell = *UIUtility::Instantiate(itemGrid, itemCell);
    UIUtility::SetActive(cell, true);
    // The code is captured by value because the tap comes long after Add has returned. The empty
    // callback is what the cell tests for before it opens the details itself.
    cell.SetUp(item, count,
               isDrawn ? Callback<>(this, [itemCode] { LotteryModel::OpenDetailInfoWindow(itemCode); }) : Callback<>());
    cells_.emplace_back(cell);
}
