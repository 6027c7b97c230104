#pragma once
#include <deque>

#include "core/settings/ConfigRecords.h"
#include "protocol/dictionary_review_struct.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class ScrollView;

// What a player says of an entry of the collection, and how many liked it.
class UIReviewColumn : public NorwendBehaviour {
public:
    using Review = Norwend::Network::mission_protocol::dictionary_review_struct;
    Callback<UIReviewColumn&> OnActionReview, OnActionDelete;

    void SetUp(const Review& review, std::optional<bool> isLiked);  // none: the player has never voted
    std::uint32_t ReviewId() const { return review_.id; }
    bool IsLiked() const { return isLiked_; }
    void Like(bool isLiked);  // and counts it

private:
    void ShowVote();
    void OnClickSubmitRating() { OnActionReview(*this); }
    void OnClickDeleteReview() { OnActionDelete(*this); }

    Bound<Label> reviewerNameLabel{"reviewerNameLabel"}, reviewLabel{"reviewLabel"}, scoreLabel{"scoreLabel"};
    Bound<Button> goodButton{"goodButton"};
    Bound<SceneObject> goodMark{"goodMark", Absent};  // the player likes it
    Bound<SceneObject> deleteButton{"deleteButton"};
    Handler onClickRating_{"OnClickSubmitRating", this, &UIReviewColumn::OnClickSubmitRating, Absent},
        onClickDelete_{"OnClickDeleteReview", this, &UIReviewColumn::OnClickDeleteReview, Absent};
    Review review_;
    bool isLiked_ = false;
};

// What players say of an entry of the collection. The server keeps it; which ones the player likes is kept here.
class UICharacterLibraryUserReviewList : public WindowBase {
public:
    void SetUp(std::uint64_t libraryCode);

private:
    using Reviews = std::vector<UIReviewColumn::Review>;
    using Votes = Norwend::Zoz::CharacterLibraryReview;

    void OnShown() override;
    void OnHidden() override;
    void Load() { Ask(false); }
    void Ask(bool looksAhead);
    void ShowMore(const Reviews& reviews);
    void OnClickReadMore() { ShowMore(std::exchange(ahead_, {})); }
    void ReloadReviews();
    void OnReviewLoaded(std::uint64_t code, const Reviews& reviews);
    void OnReviewAnswered(std::uint32_t result);
    void OnRatingAnswered(std::uint32_t result);
    void OnActionReview(UIReviewColumn& column);
    void OnActionDelete(UIReviewColumn& column);
    UIReviewColumn* Find(std::uint32_t reviewId) const;
    static void KeepVote(const Votes::ReviewData& vote);

    void OnClickSubmitReview();
    void OnClickClose() { Close(); }

    Bound<SceneObject> reviewTable{"reviewTable"};
    Template<UIReviewColumn> reviewColumnBase{"reviewColumnBase"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<InputField> reviewInput{"reviewInput"};
    Bound<SceneObject> fetchMoreButton{"fetchMoreButton"}, emptyMessage{"emptyMessage", Absent};
    Setting<unsigned> itemsPerRequest{"itemsPerRequest", 20};
    using Me = UICharacterLibraryUserReviewList;
    Handler onClickSubmit_{"OnClickSubmitReview", this, &Me::OnClickSubmitReview, Absent},
        onClickMore_{"OnClickReadMore", this, &Me::OnClickReadMore, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::uint64_t libraryCode_ = 0;
    std::string sentText_;  // of a review that the server hasn't answered
    std::vector<Ref<UIReviewColumn>> reviews_;
    bool isLookingAhead_ = false;
    Reviews ahead_;  // the next ones, until the player wants to read them
    bool hearsVotes_ = false;
    std::deque<Votes::ReviewData> sent_;  // votes that the server hasn't answered; it names none
};
