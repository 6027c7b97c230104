/*
 * Builds an event's window from two layouts that are loaded separately, one for the title and one
 * for the pages. Setup clears what an earlier event left, then starts both loads, and each
 * callback makes its object and counts up initializeState. Once the pages are there,
 * UIEventInfoPage hands the event code to its buttons and sets up its currencies and lists, and
 * Turn shows the wanted page. The arrows go through Turn as well, so the page range is checked in
 * one place.
 */
#include "UIEventInfoWindow.h"

#include "UIEventInfoButton.h"
#include "UIEventInfoList.h"
#include "engine/AmountText.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIEventInfoCurrency);
COMPONENT(UIEventInfoPage);
COMPONENT(UIEventInfoWindow);

// It is spent in the event's shop, which its pages lead to.
void UIEventInfoCurrency::OnShown() {
    Follow(Norwend::Models::ItemInventoryModel::Get().OnInventoryUpdated, &UIEventInfoCurrency::Setup);
}
void UIEventInfoCurrency::Setup() {
    currencyIcon->Setup(ItemTableHelper::GetItemData(currencyCode, true));
    currencyLabel->text = AmountText(Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(currencyCode));
}

void UIEventInfoPage::Setup(std::uint32_t eventCode) {
    for (auto* currency : GetObject().FindAllBelow<UIEventInfoCurrency>(true))
        currency->Setup();
    for (auto* button : GetObject().FindAllBelow<UIEventInfoButton>(true))
        button->Setup(eventCode);
    for (auto* list : GetObject().FindAllBelow<UIEventInfoList>(true))
        list->Setup();
}
void UIEventInfoPage::ShowPage(std::size_t index) {
    // An index past the end would hide every page, so Turn checks the range before it calls this.
    for (std::size_t i = 0; i < pageObjs.size(); ++i)
        UIUtility::SetActive(pageObjs.Get(i), i == index);
}

// ---- The window

void UIEventInfoWindow::OpenOn(std::uint32_t eventCode, int page) {
    WindowManager::CreateAndOpen<UIEventInfoWindow>([=](UIEventInfoWindow& window) { window.Setup(eventCode, page); });
}

void UIEventInfoWindow::Setup(std::uint32_t eventCode, int page) {
    // Has to come before the page is stored, because Clear sets nowPage back to 0.
    Clear();
    eventCode_ = eventCode;
    nowPage = page;
    titleLoad_ = LoadHandle<Prefab>::Make(
        Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& layout) { OnTitle(layout); }));
    pageLoad_ = LoadHandle<Prefab>::Make(
        Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& layout) { OnPages(layout); }));
    ResourcesManager::GetInstance().LoadEventInfoTitleTemplate(eventCode, titleLoad_);
    ResourcesManager::GetInstance().LoadEventInfoPageTemplate(eventCode, pageLoad_);
}
void UIEventInfoWindow::Clear() {
    titleLoad_ = pageLoad_ = {};
    // The member is emptied before the object is deleted, so it never points at something already
    // gone.
    UIUtility::DeleteObject(std::exchange(objTitle, nullptr));
    UIUtility::DeleteObject(std::exchange(objPage, nullptr));
    pageData = nullptr;
    initializeState = nowPage = 0;
    UIUtility::SetActiveObjects(
        std::initializer_list<SceneObject*>{arrowRightObj.Get(), arrowLeftObj.Get(), emptyLabel.Get()}, false);
}
void UIEventInfoWindow::Closed() {
    Clear();
    WindowBase::Closed();
}

void UIEventInfoWindow::OnTitle(const Shared<Prefab>& layout) {
    if (layout)
        objTitle = layout->Make(*titleRootObj);
    // Counted even when no layout came. IsInitialize therefore means that both loads have
    // answered, not that both gave something.
    ++initializeState;
}
void UIEventInfoWindow::OnPages(const Shared<Prefab>& layout) {
    if (layout)
        objPage = layout->Make(*pageRootObj);
    pageData = objPage ? objPage->FindBelow<UIEventInfoPage>() : nullptr;
    emptyLabel->SetActive(!pageData);
    ++initializeState;
    if (!pageData)
        return;
    pageData->Setup(eventCode_);
    // A step of 0 shows the page that Setup was given and sets the arrows to match.
    Turn(0);
}

void UIEventInfoWindow::Turn(int step) {
    // With three pages and nowPage at 2, a step of 1 gives 3 and is refused, while a step of -1
    // gives 1 and shows both arrows. Without page data the count is 0, so every step is refused.
    const int count = pageData ? static_cast<int>(pageData->GetPageMax()) : 0, page = nowPage + step;
    if (page < 0 || page >= count)
        return;
    nowPage = page;
    pageData->ShowPage(static_cast<std::size_t>(page));
    arrowLeftObj->SetActive(page > 0);
    arrowRightObj->SetActive(page + 1 < count);
}
