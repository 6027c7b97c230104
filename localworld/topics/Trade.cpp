
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/Enums.h"
#include "protocol/eventtrade_exhibit_charcter_struct.h"
#include "protocol/eventtrade_exhibit_information_struct.h"
#include "protocol/eventtrade_history_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Beasts change hands. Whatever the player looks for, Ilse has it, and wants a Mossling of the same rarity for it; for
// a Mossling she wants an Ember Fox. Nobody ever takes the player's own offer.
class Trade : public Topic {
public:
    explicit Trade(Players& players) : Topic(players, "trade") {
        On(&DispatcherServer::C2A_request_eventtrade_information, &Trade::OnInformation);
        On(&DispatcherServer::C2A_request_eventtrade_exhibit_list, &Trade::OnOffers);
        On(&DispatcherServer::C2A_request_eventtrade_exhibit_character, &Trade::OnExhibit);
        On(&DispatcherServer::C2A_request_eventtrade_bid_character, &Trade::OnBid);
        On(&DispatcherServer::C2A_request_eventtrade_history, &Trade::OnHistory);
        Line("end", "the time of everybody's offer is over", &Trade::End);
    }

private:
    using Status = enum_eventtrade_exhibit_status;
    static constexpr std::uint32_t kIlse = 900'001;  // an account that nobody has
    static constexpr std::uint64_t kMossling = 610'000'001, kEmberFox = 610'000'002, kRarities = 100, kHour = 3600;

    struct Stall {
        eventtrade_exhibit_information_struct offer;
        std::uint64_t wanted = 0;  // the last beast that the player has looked for
        std::vector<eventtrade_history_struct> deals;
    };

    // How an offer has ended is told once.
    void OnInformation(Player& player, std::uint64_t) {
        auto& offer = stalls_[player.id].offer;
        player.sender.A2C_response_eventtrade_information(offer, {});
        if (offer.status != Status::exhibit_now)
            offer = {.exhibit_cooltime = offer.exhibit_cooltime, .bid_cooltime = offer.bid_cooltime};
    }

    void OnOffers(Player& player, std::uint64_t code) {
        stalls_[player.id].wanted = code;
        const std::uint64_t other = code / kRarities == kMossling ? kEmberFox : kMossling;
        player.sender.A2C_response_eventtrade_exhibit_list(
            {{kIlse, other * kRarities + code % kRarities, "Ilse", NowInSeconds() + 25 * kHour}});
    }

    void OnExhibit(Player& player, std::uint32_t serial, std::uint64_t code) {
        auto& offer = stalls_[player.id].offer;
        auto* beast = player.belongings.FindCharacter(serial ? serial : offer.exhibit_character_serial);
        if (!beast)
            return player.sender.A2C_response_eventtrade_exhibit_character(enum_result_state::error_invalid, serial,
                                                                           code, offer);
        constexpr std::uint32_t kLocked = 1u << enum_character_status_flag::trade;
        beast->statusflag = serial ? beast->statusflag | kLocked : beast->statusflag & ~kLocked;
        if (serial)
            offer = {Status::exhibit_now, beast->code, serial, code, NowInSeconds() + 24 * kHour, 0, 0, 0};
        else
            offer = {};
        player.sender.A2C_response_eventtrade_exhibit_character(0, serial, code, offer);
    }

    void OnBid(Player& player, std::uint32_t id, std::uint32_t serial) {
        auto& stall = stalls_[player.id];
        const auto* given = player.belongings.FindCharacter(serial);
        if (!given || !stall.wanted)
            return player.sender.A2C_response_eventtrade_bid_character(enum_result_state::error_invalid, id, serial);
        const std::uint64_t code = given->code;
        stall.deals.push_back({stall.deals.size() + 1, kIlse, "Ilse", stall.wanted, player.id, player.name, code});
        player.belongings.Remove(code, serial);
        player.belongings.Give(stall.wanted);
        player.sender.A2C_response_eventtrade_bid_character(0, id, serial);
    }
    void OnHistory(Player& player, std::uint32_t) {
        player.sender.A2C_response_eventtrade_history(stalls_[player.id].deals);
    }

    void End(std::istream&) {
        for (auto& [account, stall] : stalls_)
            if (stall.offer.status == Status::exhibit_now)
                stall.offer.status = Status::timeout;
    }

    std::map<std::uint32_t, Stall> stalls_;  // by account
};
TOPIC(Trade);

}  // namespace LocalWorld
