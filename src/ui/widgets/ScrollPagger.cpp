/*
 * Builds `pageCount` pages and their marks from templates, for a view that is turned page by page.
 * `Excute` removes the earlier copies before it makes new ones; `SetContainer` alone would add to
 * those that exist.
 */
#include "ScrollPagger.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(ScrollPagger);

void ScrollPagger::OnFirstFrame() {
    if (auto* view = GetObject().Find<ScrollView>())
        view->wheelFactor = 0;  // pages are turned, not rolled
}

void ScrollPagger::Excute() {
    DeleteContainer();
    SetContainer();
}
void ScrollPagger::DeleteContainer() {
    UIUtility::DeleteObjects(container);
    UIUtility::DeleteObjects(marks_);
}
void ScrollPagger::SetContainer() {
    const auto* room = rootContainer->Find<Widget>();
    auto* pages = rootContainer->Find<Grid>();
    auto* marks = rootSelectPage->Find<Grid>();
    // Checked before anything is copied, so a missing part leaves no half-built row.
    if (!room || !pages || !marks)
        return;
    for (int i = 0; i < pageCount; ++i) {
        auto& page = rootChildContainer.Copy(*rootContainer);
        page.GetObject().name = "ItemContainer" + std::to_string(i);
        page.SetSize(room->Width(), room->Height());
        auto& mark = rootSelectChildPage.Copy(*rootSelectPage);
        mark.GetObject().name = "SelectPage" + std::to_string(i);
        // The mark gets the object that holds the `CenterOnChild` and the page to bring there,
        // which is all its click needs.
        mark.ceneterSnap.Set(rootContainer.Get());
        mark.centerObj.Set(&page.GetObject());
        container.emplace_back(page.GetObject());
        marks_.emplace_back(mark.GetObject());
    }
    // A cell as large as the room gives each page the full view; it must be set before
    // `Reposition` lays the pages out.
    pages->cellWidth = static_cast<float>(room->Width());
    pages->cellHeight = static_cast<float>(room->Height());
    pages->Reposition();
    marks->Reposition();
}
