/*
 * Runs two windows made of the same menu pages: one scrolls through a page for each place at the
 * table, the other holds a single page. Setup has to fill the pages first; cancelling then goes
 * through them before the window closes.
 */
#include "UICookingWindow.h"

#include <numeric>

#include "UICookingMenuPage.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "sound/SoundManager.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

COMPONENT(UICookingWindow);
COMPONENT(UICookingSelfWindow);

using Norwend::Models::CookingModel;

void UICookingWindow::OnShown() {
    WindowBase::OnShown();
    Follow(pages->scrollView->onDragStarted, &UICookingWindow::OnDragStarted);
}
void UICookingWindow::OnDragStarted() {
    Norwend::Zoz::SoundManager::OneShotSE(::Sound::SEID::Swipe);
}

void UICookingWindow::Setup(int index) {
    std::array<int, CookingModel::MaxCharacterCount> places;
    std::iota(places.begin(), places.end(), 0);
    std::vector<SceneObject*> objects;
    // The callback fills objects, so Show has to call it for each place before it returns;
    // Initialize reads the list right afterwards.
    cells_.Show(pages->centerSnap, pageTemplate, places, [&](UICookingMenuPage& page, int place) {
        page.Setup(place);
        objects.push_back(&page.GetObject());
    });
    // exchange gives the old value, so the scroller is initialized by the first Setup alone; a
    // later one refills the pages and scrolls.
    if (!std::exchange(hasPages_, true))
        pages->Initialize(objects);
    pages->ScrollToIndex(index);
}

void UICookingWindow::OnClickCancel() {
    // Before the first Setup there are no cells to index, so the loop is left out and the window
    // just closes.
    for (std::size_t i = 0; hasPages_ && i < CookingModel::MaxCharacterCount; ++i)
        cells_[i].OnClickCancel();
    Close();
}
void UICookingWindow::OnClickHelpPage() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(helpUri));
}

void UICookingSelfWindow::Setup(int index) {
    page->Setup(index);
}
void UICookingSelfWindow::OnClickCancel() {
    page->OnClickCancel();
    Close();
}
void UICookingSelfWindow::OnClickHelpPage() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(helpUri));
}
