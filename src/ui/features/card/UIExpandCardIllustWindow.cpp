#include "UIExpandCardIllustWindow.h"

#include "engine/ComponentType.h"
#include "masterdata/CardData.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIExpandCardIllustWindow);

void UIExpandCardIllustWindow::Initialize(Card data, const Cards& displayingList, const Callback<Card>& onChange) {
    list_ = displayingList;
    const auto place = std::find(list_.begin(), list_.end(), data);
    if (place == list_.end())
        list_ = {data};
    currentIndex_ = place == list_.end() || list_.size() == 1 ? 0 : static_cast<int>(place - list_.begin());
    onChange_ = onChange;
    isShowVertical_ = true;
    Setup();
}

void UIExpandCardIllustWindow::Setup() {
    UIUtility::SetActive(varticalCardIllustTexture, isShowVertical_);
    UIUtility::SetActive(horizontalCardIllustTexture, !isShowVertical_);
    if (const Card card = list_.at(static_cast<std::size_t>(currentIndex_)))
        (isShowVertical_ ? varticalCardIllustTexture : horizontalCardIllustTexture)->Set(card->icon);
}

void UIExpandCardIllustWindow::OnClickChangeDisplay() {
    isShowVertical_ = !isShowVertical_;
    Setup();
}

void UIExpandCardIllustWindow::Turn(int step) {
    const int next = currentIndex_ + step;
    if (next < 0 || next >= static_cast<int>(list_.size()))
        return;
    currentIndex_ = next;
    Setup();
    onChange_(list_[static_cast<std::size_t>(next)]);
}

// ---- Swipes

std::optional<UIExpandCardIllustWindow::DragDirection> UIExpandCardIllustWindow::DirectionOf(Vector2 delta) {
    if (delta.x * delta.x + delta.y * delta.y < DragThresholdSqr)
        return {};
    if (std::abs(delta.x) > std::abs(delta.y))
        return delta.x < 0 ? DragDirection::Left : DragDirection::Right;
    return delta.y < 0 ? DragDirection::Down : DragDirection::Up;
}

void UIExpandCardIllustWindow::OnPress(bool down) {
    const auto direction = down ? std::nullopt : DirectionOf(dragged_);
    dragged_ = {};
    if (direction == (isShowVertical_ ? DragDirection::Left : DragDirection::Down))
        SetNextData();
    if (direction == (isShowVertical_ ? DragDirection::Right : DragDirection::Up))
        SetPrevData();
}
