#include "UICharacterLibraryUserReviewList.h"

#include <algorithm>

#include "core/ComponentExtensions.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIReviewColumn);
COMPONENT(UICharacterLibraryUserReviewList);

using namespace Norwend::Zoz;
using Vote = CharacterLibraryReview::ReviewData;

// ---- One review

void UIReviewColumn::SetUp(const Review& review, std::optional<bool> isLiked) {
    review_ = review;
    isLiked_ = isLiked.value_or(false);
    reviewerNameLabel->text = review.reviewer;
    reviewLabel->text = review.review;
    UIUtility::SetActive(deleteButton, review.accountid == Norwend::Models::UserInfoModel::Get().AccountId);
    ShowVote();
}
void UIReviewColumn::ShowVote() {
    scoreLabel->text = std::to_string(review_.score);
    UIUtility::SetActive(goodMark, isLiked_);
}
void UIReviewColumn::Like(bool isLiked) {
    if (std::exchange(isLiked_, isLiked) != isLiked)
        review_.score += isLiked ? 1 : -1;
    ShowVote();
}

// ---- The list

void UICharacterLibraryUserReviewList::OnShown() {
    UIUtility::SetActive(fetchMoreButton, false);
    UIUtility::SetActive(emptyMessage, false);
    if (const auto library = CharacterLibraryManager::GetInstance()) {
        Follow(library->OnReviewLoaded, &Me::OnReviewLoaded);
        Follow(library->OnReviewSubmissionFailed, &Me::OnReviewAnswered);
        if (!std::exchange(hearsVotes_, true))  // for life: an answer may come when the window has closed
            library->OnRatingSubmissionFailed.Add(this, &Me::OnRatingAnswered);
    }
}
void UICharacterLibraryUserReviewList::OnHidden() {
    UIUtility::DeleteObjects(reviews_);
}

void UICharacterLibraryUserReviewList::SetUp(std::uint64_t libraryCode) {
    if (std::exchange(libraryCode_, libraryCode) != libraryCode) {  // it was about somebody else
        sentText_.clear();
        reviewInput->SetValue("", false);
    }
    UIUtility::DeleteObjects(reviews_);
    scrollView->ResetPosition();
    Load();
}
// Some servers tell the next ones, others always from the first one on: whoever asks for those, too, gets more of both.
void UICharacterLibraryUserReviewList::Ask(bool looksAhead) {
    isLookingAhead_ = looksAhead;
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->LoadReview(libraryCode_, static_cast<std::uint32_t>(reviews_.size()) + itemsPerRequest);
}
// The server needs a moment for what has just been sent.
void UICharacterLibraryUserReviewList::ReloadReviews() {
    constexpr float kSeconds = 1;
    UIUtility::DeleteObjects(reviews_);
    UIUtility::SetActive(fetchMoreButton, false);
    ComponentExtensions::Delay(*this, kSeconds, {this, &Me::Load});
}

UIReviewColumn* UICharacterLibraryUserReviewList::Find(std::uint32_t reviewId) const {
    const auto column = std::find_if(reviews_.begin(), reviews_.end(),
                                     [=](const auto& shown) { return shown->ReviewId() == reviewId; });
    return column == reviews_.end() ? nullptr : column->Get();
}

static void Fill(UIReviewColumn& column, const UIReviewColumn::Review& review) {
    const auto votes = Config::GetGameConfig().LibraryReviewData.Value().reviewDataList;
    const auto vote =
        std::find_if(votes.begin(), votes.end(), [&](const Vote& kept) { return kept.reviewId == review.id; });
    column.SetUp(review, vote == votes.end() ? std::nullopt : std::optional(vote->isReview));
}
// Those that are there already are brought up to date. How many come at once is up to the server: only the next answer
// tells whether there are more.
void UICharacterLibraryUserReviewList::OnReviewLoaded(std::uint64_t code, const Reviews& reviews) {
    if (code != libraryCode_)  // who was looked at before
        return;
    Reviews others;
    for (const auto& review : reviews)
        if (auto* column = Find(review.id))
            Fill(*column, review);
        else
            others.push_back(review);
    if (!std::exchange(isLookingAhead_, false))
        return ShowMore(others);
    ahead_ = others;
    UIUtility::SetActive(fetchMoreButton, !ahead_.empty());
}
void UICharacterLibraryUserReviewList::ShowMore(const Reviews& reviews) {
    for (const auto& review : reviews) {
        auto* column = UIUtility::Instantiate(reviewTable, reviewColumnBase);
        column->OnActionReview = {this, &Me::OnActionReview};
        column->OnActionDelete = {this, &Me::OnActionDelete};
        Fill(*column, review);
        reviews_.emplace_back(column);
    }
    UIUtility::SetActive(fetchMoreButton, false);
    UIUtility::SetActive(emptyMessage, reviews_.empty());
    if (!reviews.empty())
        Ask(true);
}

// ---- Votes

void UICharacterLibraryUserReviewList::KeepVote(const Vote& vote) {
    auto& setting = Config::GetGameConfig().LibraryReviewData;
    auto votes = setting.Value();
    std::erase_if(votes.reviewDataList, [&](const Vote& kept) { return kept.reviewId == vote.reviewId; });
    votes.reviewDataList.push_back(vote);
    setting.SetValue(votes);
}

void UICharacterLibraryUserReviewList::OnActionReview(UIReviewColumn& column) {
    const auto library = CharacterLibraryManager::GetInstance();
    if (!library || !NetworkManager::ExistSender())
        return;
    column.Like(!column.IsLiked());
    const Vote vote{column.ReviewId(), column.IsLiked()};
    KeepVote(vote);
    sent_.push_back(vote);
    library->SubmitRating(vote.reviewId, vote.isReview ? 1 : -1);
}

void UICharacterLibraryUserReviewList::OnRatingAnswered(std::uint32_t result) {
    if (sent_.empty())
        return;
    const Vote vote = sent_.front();
    sent_.pop_front();
    if (!result)
        return;
    KeepVote({vote.reviewId, !vote.isReview});
    if (auto* column = Find(vote.reviewId))
        column->Like(!vote.isReview);
    CommonDialogManager::Open_Ok(TextOf("DIC_LIBRARY_REVIEW_SEND_FAILED"));
}

// ---- The player's own reviews

void UICharacterLibraryUserReviewList::OnActionDelete(UIReviewColumn& column) {
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->RetractRating(column.ReviewId());
    ReloadReviews();
}

void UICharacterLibraryUserReviewList::OnClickSubmitReview() {
    const std::string text = reviewInput->Value();
    const auto library = CharacterLibraryManager::GetInstance();
    if (text.empty() || !library)
        return;
    if (NgwordTableHelper::IsNameContainNGWord(text))
        return CommonDialogManager::Open_Ok(TextOf("DIC_LIBRARY_REVIEW_SEND_FAILED_NG_WORD"));
    library->SubmitReview(libraryCode_, text);
    sentText_ = text;
    reviewInput->SetValue("");
    ReloadReviews();
}
// Whoever is refused can change what he has written.
void UICharacterLibraryUserReviewList::OnReviewAnswered(std::uint32_t result) {
    const std::string text = std::exchange(sentText_, "");
    if (!result)
        return;
    CommonDialogManager::Open_Ok(TextOf("DIC_LIBRARY_REVIEW_SEND_FAILED"));
    if (reviewInput->Value().empty())
        reviewInput->SetValue(text);
}
