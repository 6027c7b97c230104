/*
 * Keeps the tabs of a shop and remembers which one is chosen. Begin sets the shop, page and first
 * category; Show then turns the goods into sorted rows, and ShowPage makes a tab for each row of
 * one page. A touch goes from UIShopTab::OnChange to Choose, which changes current_ and raises
 * OnChosen. Show itself doesn't raise it, so its caller has to draw the chosen tab.
 */
#include "UIShopTabs.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "tutorial/TutorialManager.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIShopTab);
COMPONENT(UIShopTabs);

using namespace Norwend::Zoz;
using NorwendData::SHOP_CATEGORY;

static bool Is(std::uint32_t category, SHOP_CATEGORY meant) {
    return category == static_cast<std::uint32_t>(meant);
}

// ---- One of them

void UIShopTab::SetUp(std::uint32_t category, const std::string& title) {
    category_ = category;
    titleLabel->text = title;
}
void UIShopTab::OnChange() {
    // Only the tab that was switched on reports, not the one that was switched off for it.
    if (toggle->IsOn())
        onChosen(category_);
}

// ---- All

void UIShopTabs::Begin(std::uint32_t shopCode, std::uint32_t category) {
    shopCode_ = shopCode;
    initCategory_ = category;
    currentPageNumber_ = ShopTableHelper::GetPageNumber(shopCode, category);
    maxPageNumber_ = ShopTableHelper::GetMaxPageNumber(shopCode);
    current_ = nullptr;
    rows_.clear();
    UIUtility::DeleteObjects(tabs_);
    UIUtility::SetActive(pageRoot, maxPageNumber_ > 1);
}

// For the points of lotteries there is a window of its own, which tells how long they last.
static bool IsForLotteryPoints(std::uint32_t category) {
    // Both ends belong to it, so the categories between them have to be lottery points too.
    return category >= static_cast<std::uint32_t>(SHOP_CATEGORY::LOTTERY_POINT1) &&
           category <= static_cast<std::uint32_t>(SHOP_CATEGORY::LOTTERY_POINT5);
}

// Parts of the Norwend are sold to those who know what to do with them.
void UIShopTabs::Show(const Goods& goods) {
    rows_.clear();
    for (const auto& [category, ofIt] : goods) {
        const bool isTooEarly =
            Is(category, SHOP_CATEGORY::NORWEND_PARTS) &&
            !TutorialManager::IsTutorialEnd(Norwend::Models::UserFlagKey::IndexTutorialNorwendExterior);
        // A category without a row in the master data gets no tab, even if there are goods for it.
        if (const auto row = ShopTableHelper::GetShopTabLineUpData(shopCode_, category);
            row && !isTooEarly && !IsForLotteryPoints(category))
            rows_.push_back(row);
    }
    // Rows of equal priority keep the order in which the goods came.
    std::stable_sort(rows_.begin(), rows_.end(),
                     [](const auto& a, const auto& b) { return a->priority < b->priority; });
    if (!initCategory_ && !rows_.empty())
        initCategory_ = rows_.front()->tabCategory;
    // After a reload the player keeps his page and tab; the first category counts only while none
    // is chosen.
    ShowPage(currentPageNumber_, current_ ? current_->tabCategory : initCategory_);
}

// What some tabs take can't be earned at once.
static void WarnOf(std::uint32_t category) {
    if (Is(category, SHOP_CATEGORY::MEMORIES) && !ConditionalExpressionTableHelper::IsConditionalExpression(2))
        CommonDialogManager::Open_Ok(TextOf("DIC_MEMORIES_SHOP_TAB_DONT_GAME"));
}

// Makes the page's tabs anew and chooses the given category, or the page's first if it isn't
// there. With 3, 5 and 7 on the page, 5 gives 5, while 9 or no category gives 3. A page without
// rows leaves current_ null.
void UIShopTabs::ShowPage(std::uint32_t page, std::optional<std::uint32_t> category) {
    currentPageNumber_ = page;
    currentPageLabel->text = std::to_string(page);
    maxPageLabel->text = std::to_string(maxPageNumber_);
    UIUtility::DeleteObjects(tabs_);
    const auto before = std::exchange(current_, nullptr);
    for (const auto& row : rows_) {
        if (row->pageNumber != page)
            continue;
        auto& made = *UIUtility::Instantiate(tabTable, tab);
        made.GetObject().name = "Tab" + std::to_string(row->tabCategory);
        made.GetObject().SetActive(true);
        made.SetUp(row->tabCategory, row->title.Str());
        made.onChosen = {this, &UIShopTabs::Choose};
        tabs_.emplace_back(made);
        if (!current_ || row->tabCategory == category)
            current_ = row;
    }
    // Needs a loop of its own: current_ is final only after all rows have been seen.
    for (const auto& made : tabs_)
        made->toggle->Set(made->Category() == current_->tabCategory, false);
    // A reload that ends on the same row doesn't warn again.
    if (current_ && current_ != before)
        WarnOf(current_->tabCategory);
}
void UIShopTabs::Choose(std::uint32_t category) {
    // Stands before the check, so touching the present tab repeats the warning though nothing else
    // happens.
    WarnOf(category);
    if (current_ && current_->tabCategory == category)
        return;
    current_ = ShopTableHelper::GetShopTabLineUpData(shopCode_, category);
    OnChosen();
}

void UIShopTabs::OnClickChangePage() {
    // Goes round: of 3 pages, 2 leads to 3 and 3 leads to 1. The lower bound of 1 keeps the
    // remainder from dividing by 0.
    const std::uint32_t next = currentPageNumber_ % std::max(maxPageNumber_, 1u) + 1;
    const auto category = ShopTableHelper::GetCategoryShowOnChangePage(shopCode_, next);
    ShowPage(next, category ? std::optional(static_cast<std::uint32_t>(*category)) : std::nullopt);
    OnChosen();
}

// Looks only among the tabs of the page that is shown; null for a category on another page.
Ref<UIShopTab> UIShopTabs::Find(std::uint32_t category) const {
    const auto found =
        std::find_if(tabs_.begin(), tabs_.end(), [=](const auto& made) { return made->Category() == category; });
    return found == tabs_.end() ? nullptr : *found;
}
