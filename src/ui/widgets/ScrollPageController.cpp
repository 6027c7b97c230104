/*
 * Keeps a row of marks in step with the pages of a scroll view. Buttons, marks and the timer only
 * ask the `CenterOnChild` to move; its `onCenter` comes back through `OnCenter` to
 * `SetSelectIndex`, which updates the selection, the arrows and the timer. `Initialize` must run
 * first, as selecting does nothing before it.
 */
#include "ScrollPageController.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"

COMPONENT(ScrollPaggerToCenter);
COMPONENT(ScrollPageController);

void ScrollPaggerToCenter::ScrollCenter() {
    if (ceneterSnap && centerObj)
        ceneterSnap->CenterOn(centerObj.Get());
}

void ScrollPageController::Initialize(const std::vector<SceneObject*>& scrollItems) {
    centerSnap->onCenter.Add(this, &ScrollPageController::OnCenter);
    UIUtility::DeleteObjects(scrollPagers_);
    if (auto* grid = centerSnap->GetObject().Find<Grid>())
        grid->Reposition();  // a page is found by its place
    // Marks are made in the order of the pages, so one index serves for both.
    for (auto* page : scrollItems) {
        auto& mark = pageImageTemplate.Copy(pageUIGrid->GetObject());
        mark.ceneterSnap.Set(&centerSnap->GetObject());
        mark.centerObj.Set(page);
        scrollPagers_.emplace_back(mark);
    }
    // The marks need their final places before `SetSelectIndex` puts `selectImage` on one of them.
    pageUIGrid->Reposition();
    isInitialized_ = true;
    SetSelectIndex(0);
    ScrollToIndex(0);
}

void ScrollPageController::SetSelectIndex(int index) {
    if (!isInitialized_)
        return;
    selectedIndex_ = index;
    ResetTimer();
    // This comes before the range check, so an empty list still hides the pager and both buttons.
    UpdateView();
    if (index < 0 || index >= static_cast<int>(scrollPagers_.size()))
        return;
    auto& mark = *scrollPagers_[static_cast<std::size_t>(index)];
    selectImage->SetPosition(mark.GetObject().Position());
    if (selectedEffectNumberLabel) {
        selectedEffectNumberLabel->text = std::to_string(index + 1);
        selectedEffectNumberLabel->GetObject().SetPosition(mark.GetObject().Position());
    }
    OnUpdateSelectEffect.Raise(index, mark);
}

void ScrollPageController::UpdateView() {
    UIUtility::SetActive(pagerRoot, EnableScroll());
    scrollView->SetEnabled(EnableScroll());
    const bool canTurn = goesRound && EnableScroll();
    UIUtility::SetActive(prevButton, canTurn || selectedIndex_ > 0);
    // The cast keeps the subtraction signed: with no pages it gives -1 and not a huge number.
    UIUtility::SetActive(nextButton, canTurn || selectedIndex_ < static_cast<int>(scrollPagers_.size()) - 1);
}

void ScrollPageController::ScrollToIndex(int index) {
    if (index >= 0 && index < static_cast<int>(scrollPagers_.size()))
        scrollPagers_[static_cast<std::size_t>(index)]->ScrollCenter();
}

void ScrollPageController::OnCenter(SceneObject* centeredObject) {
    for (std::size_t i = 0; i < scrollPagers_.size(); ++i)
        if (scrollPagers_[i] && scrollPagers_[i]->centerObj.Get() == centeredObject)
            return SetSelectIndex(static_cast<int>(i));
}

void ScrollPageController::Turn(int step) {
    // Adding `count` keeps a step back from going negative: of 3 pages, 0 - 1 + 3 gives 2, and 2 +
    // 1 + 3 wraps to 0.
    if (const int count = static_cast<int>(scrollPagers_.size()))
        ScrollToIndex((selectedIndex_ + step + count) % count);
}

void ScrollPageController::OnFrame() {
    if (!isInitialized_ || autoScrollSecond <= 0 || !EnableScroll())
        return;
    autoScrollTimer_ += Time::Delta();
    // The timer is reset by `SetSelectIndex`, not here. Until the new page is reported, each frame
    // asks for the same one, since `selectedIndex_` hasn't changed.
    if (autoScrollTimer_ >= autoScrollSecond)
        OnNext();
}
