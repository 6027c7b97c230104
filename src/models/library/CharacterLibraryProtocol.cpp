/*
 * Turns the collection's requests into calls on the sender, and the server's answers into events.
 * The constructor ties four answers to private handlers, which pass their arguments on unchanged.
 * Nothing here pairs an answer with its request, so listeners have to look at the code or result
 * they are given.
 */
#include "CharacterLibraryProtocol.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

CharacterLibraryProtocol::CharacterLibraryProtocol() {
    On(&DispatcherClient::A2C_response_dictionaries, &CharacterLibraryProtocol::OnLibrary);
    On(&DispatcherClient::A2C_response_dictionary_review, &CharacterLibraryProtocol::OnReviews);
    On(&DispatcherClient::A2C_response_write_dictionary_review, &CharacterLibraryProtocol::OnReviewSubmitted);
    On(&DispatcherClient::A2C_response_dictionary_review_score, &CharacterLibraryProtocol::OnRatingSubmitted);
    OnSetupReceiver();
}

void CharacterLibraryProtocol::SendRequestCharacterLibrary() {
    Send([](SenderClient& sender) { sender.C2A_request_dictionaries(0); });
}
void CharacterLibraryProtocol::SendRequestReview(std::uint64_t code, std::uint32_t count) {
    Send([=](SenderClient& sender) { sender.C2A_request_dictionary_review(code, count); });
}
void CharacterLibraryProtocol::SendSubmitReview(std::uint64_t code, const std::string& text) {
    // Takes the text by reference where the other requests copy their arguments, so it needs Send
    // to call the function before returning.
    Send([&](SenderClient& sender) { sender.C2A_request_write_dictionary_review(code, text); });
}
void CharacterLibraryProtocol::SendSubmitRating(std::uint32_t reviewId, std::int32_t rating) {
    Send([=](SenderClient& sender) { sender.C2A_request_dictionary_review_score(reviewId, rating); });
}
void CharacterLibraryProtocol::SendRetractRating(std::uint32_t reviewId) {
    // The constructor binds no answer to this request, so a retraction raises no event of its own.
    Send([=](SenderClient& sender) { sender.C2A_request_dictionary_review_delete(reviewId); });
}

}  // namespace Norwend::Models
