/*
 * Keeps the banners in order and lets one at a time be seen. OnFrame counts the seconds of the
 * banner at shown_ and hands over to ShowNextBanner, which starts the old one's slide out and the
 * next one's slide in together. Adding and removing must keep shown_ on the banner that is in
 * sight.
 */
#include "UIBannerTurns.h"

#include <algorithm>

#include "UIBannerCell.h"
#include "engine/Box.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIBannerTurns);

void UIBannerTurns::SetFeedOpenState(OpenState state) {
    UIActiveFeedBannerBase::SetFeedOpenState(state);
    if (state == OpenState::Middle)  // which leaves them as they are
        return;
    isListOpen_ = state == OpenState::Open;
    view->size = Vector2{isListOpen_ ? openedWidth.Get() : closedWidth.Get(), view->size->y};
    Box::ContentChanged(view->GetObject());
    for (const Banner& banner : banners_)
        banner.cell->SetBannerState(isListOpen_, false);
}

void UIBannerTurns::Add(const Banner& banner, std::size_t place) {
    place = std::min(place, banners_.size());
    // Before the first turn a banner put at place 0 takes over the sight; later ones only queue
    // up.
    const bool isSeen = banners_.empty() || (!hasTurned_ && place == 0);
    if (isSeen && !banners_.empty())
        banners_[shown_].cell->Hide();
    banners_.insert(banners_.begin() + static_cast<std::ptrdiff_t>(place), banner);
    // What is inserted at or before the seen banner pushes it back: with shown_ 1 and place 1 it
    // becomes 2.
    if (isSeen)
        shown_ = 0;
    else if (place <= shown_)
        ++shown_;
    if (!isSeen)
        banner.cell->Hide();
    OnBannersChanged();
    banner.cell->SetBannerState(isListOpen_, true);
}
void UIBannerTurns::Remove(std::uint64_t code) {
    const auto found =
        std::find_if(banners_.begin(), banners_.end(), [code](const Banner& banner) { return banner.code == code; });
    if (found == banners_.end())
        return;
    UIUtility::DeleteObject(found->cell);
    banners_.erase(found);
    shown_ = 0;
    seconds_ = 0;
    for (std::size_t i = 0; i < banners_.size(); ++i)
        i == 0 ? banners_[i].cell->Show() : banners_[i].cell->Hide();
    OnBannersChanged();
}
void UIBannerTurns::OnBannersChanged() {
    rightArrow->SetActive(banners_.size() > 1);
    GetObject().SetActive(!banners_.empty());
}

// One that still slides is waited for.
void UIBannerTurns::ShowNextBanner() {
    if (banners_.size() < 2 || banners_[shown_].cell->IsMoving)
        return;
    seconds_ = 0;
    banners_[shown_].cell->PlayEnd();
    hasTurned_ = true;
    // After the last one comes the first: of three, 2 leads to 0.
    shown_ = (shown_ + 1) % banners_.size();
    banners_[shown_].cell->PlayStart();
}
// One that the player points at stays, so that he gets what he has seen.
void UIBannerTurns::OnFrame() {
    const auto* button = view->GetObject().Find<Button>();
    if (banners_.size() < 2 || (button && button->GetState() != Button::State::Normal))
        return;
    // If the banner still slides, ShowNextBanner leaves seconds_ as it is, and the next frame
    // tries again.
    if ((seconds_ += Time::Delta()) >= banners_[shown_].cell->ViewTime)
        ShowNextBanner();
}
// Nor does he get one that slides in below his finger.
void UIBannerTurns::OnClickBanner() {
    // A copy of the callback is called, so that it outlives a change of banners_ during the tap.
    if (!banners_.empty() && !banners_[shown_].cell->IsMoving)
        Callback<>(banners_[shown_].onTap)();
}
