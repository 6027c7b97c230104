#include <algorithm>

#include "localworld/Residents.h"
#include "localworld/SampleInventory.h"
#include "localworld/Topic.h"
#include "protocol/dictionary_review_struct.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The collection, and what players say of its entries.
class Library : public Topic {
public:
    explicit Library(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_dictionaries, &Library::OnEntries);
        On(&DispatcherServer::C2A_request_dictionary_review, &Library::OnReviews);
        On(&DispatcherServer::C2A_request_write_dictionary_review, &Library::OnWrite);
        On(&DispatcherServer::C2A_request_dictionary_review_score, &Library::OnScore);
        On(&DispatcherServer::C2A_request_dictionary_review_delete, &Library::OnDelete);
    }

private:
    using Reviews = std::vector<dictionary_review_struct>;

    void OnEntries(Player& player, std::uint32_t) { player.sender.A2C_response_dictionaries(SampleLibrary()); }

    // Somebody was here before the player.
    Reviews& Of(std::uint64_t code) {
        const auto [reviews, isNew] = reviews_.try_emplace(code);
        if (isNew) {
            Add(reviews->second, kIlse.id, kIlse.name, "Never lost a match with this one beside me.").score = 12;
            Add(reviews->second, kIlse.id, kIlse.name,
                "[b]Bring bread.[/b] It gets tired on long roads, and then it sulks.");
        }
        return reviews->second;
    }
    dictionary_review_struct& Add(Reviews& reviews, std::uint32_t account, const std::string& name,
                                  const std::string& text) {
        return *reviews.insert(reviews.begin(), {++lastId_, account, 1, name, text, 0, NowInSeconds(), {}});
    }

    void OnReviews(Player& player, std::uint64_t code, std::uint32_t count) {
        const Reviews& all = Of(code);
        player.sender.A2C_response_dictionary_review(
            code,
            Reviews(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(std::min<std::size_t>(count, all.size()))));
    }
    void OnWrite(Player& player, std::uint64_t code, const std::string& text) {
        Add(Of(code), player.id, player.name, text);
        player.sender.A2C_response_write_dictionary_review(0);
    }
    void OnScore(Player& player, std::uint32_t id, std::int32_t score) {
        std::uint32_t result = enum_result_state::error_invalid;
        for (auto& [code, reviews] : reviews_)
            for (auto& review : reviews)
                if (review.id == id) {
                    review.score += score;
                    result = 0;
                }
        player.sender.A2C_response_dictionary_review_score(result);
    }
    void OnDelete(Player& player, std::uint32_t id) {
        for (auto& [code, reviews] : reviews_)
            std::erase_if(reviews,
                          [&](const auto& review) { return review.id == id && review.accountid == player.id; });
    }

    std::map<std::uint64_t, Reviews> reviews_;  // by entry
    std::uint32_t lastId_ = 0;
};
TOPIC(Library);

}  // namespace LocalWorld
