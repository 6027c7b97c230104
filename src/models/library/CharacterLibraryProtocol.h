#pragma once
#include "models/ServerListener.h"
#include "protocol/dictionary_review_struct.h"
#include "protocol/directory_bitfield_struct.h"

namespace Norwend::Models {

// What the collection asks of the server: which entries are open, and what players write about them. It hears the
// answers for as long as it lives.
class CharacterLibraryProtocol : public ServerListener {
public:
    using Records = std::vector<Network::mission_protocol::directory_bitfield_struct>;
    using Reviews = std::vector<Network::mission_protocol::dictionary_review_struct>;

    CharacterLibraryProtocol();

    Event<const Records&> OnCharacterLibraryLoaded;
    Event<std::uint64_t, const Reviews&> OnReviewLoaded;              // of a character
    Event<std::uint32_t> OnSubmitReviewFailed, OnSubmitRatingFailed;  // with any result, also success

    void SendRequestCharacterLibrary();
    void SendRequestReview(std::uint64_t code, std::uint32_t count);
    void SendSubmitReview(std::uint64_t code, const std::string& text);
    void SendSubmitRating(std::uint32_t reviewId, std::int32_t rating);
    void SendRetractRating(std::uint32_t reviewId);

private:
    void OnLibrary(const Records& open) { OnCharacterLibraryLoaded.Raise(open); }
    void OnReviews(std::uint64_t code, const Reviews& reviews) { OnReviewLoaded.Raise(code, reviews); }
    void OnReviewSubmitted(std::uint32_t result) { OnSubmitReviewFailed.Raise(result); }
    void OnRatingSubmitted(std::uint32_t result) { OnSubmitRatingFailed.Raise(result); }
};

}  // namespace Norwend::Models
