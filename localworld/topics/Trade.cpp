/*
 * Lets a player trade characters with a resident, Ilse, in two ways: he puts one on offer and she
 * takes it later, or he picks one of hers and pays at once. The player's stall holds all the
 * state: the offer, the code last looked for, and the deals made. No timer runs for an offer; its
 * fate is decided when the client asks for information. OnOffers must come before OnBid, which
 * gives what was looked for last.
 */
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "protocol/enum_character_status_flag.h"
#include "protocol/enum_eventtrade_exhibit_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventtrade_exhibit_charcter_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Beasts change hands. Whatever the player looks for, Ilse has it, and wants a Mossling of the same rarity for it; for
// a Mossling she wants an Ember Fox. She also takes what he offers, but not at once.
class Trade : public Topic {
public:
    explicit Trade(Players& players) : Topic(players, "trade") {
        On(&DispatcherServer::C2A_request_eventtrade_information, &Trade::OnInformation);
        On(&DispatcherServer::C2A_request_eventtrade_exhibit_list, &Trade::OnOffers);
        On(&DispatcherServer::C2A_request_eventtrade_exhibit_character, &Trade::OnExhibit);
        On(&DispatcherServer::C2A_request_eventtrade_bid_character, &Trade::OnBid);
        On(&DispatcherServer::C2A_request_eventtrade_history, &Trade::OnHistory);
        LineForConnected("end", "the time of everybody's offer is over", &Trade::End);
    }

private:
    using Status = enum_eventtrade_exhibit_status;
    // A character's code is its kind times 100 plus its rarity, so dividing by kRarities gives the
    // kind and the remainder gives the rarity.
    static constexpr std::uint64_t kMossling = 610'000'001, kEmberFox = 610'000'002, kRarities = 100, kHour = 3600;
    static constexpr std::uint64_t kOffered = 24 * kHour, kUntilTaken = kHour / 6;

    // Whoever is on offer can't do anything else meanwhile.
    static void Lock(characterinformation_struct* beast, bool isLocked) {
        constexpr std::uint32_t kLocked = 1u << enum_character_status_flag::trade;
        if (beast)
            beast->statusflag = isLocked ? beast->statusflag | kLocked : beast->statusflag & ~kLocked;
    }

    // How an offer has ended is told once.
    void OnInformation(Player& player) {
        auto& offer = player.stall.offer;
        // limittime is the start plus 24 hours, so this holds once more than ten minutes have
        // passed since the offer was made.
        if (offer.status == Status::exhibit_now && offer.limittime < NowInSeconds() + kOffered - kUntilTaken)
            Accept(player);
        player.sender.A2C_response_eventtrade_information(offer, {});
        if (offer.status == Status::exhibit_now)
            return;
        // Once the end is told, the beast is freed and the offer emptied, but for its cooldowns.
        // Unlocking comes first, as it needs the serial that the next line wipes.
        Lock(player.belongings.FindCharacter(offer.exhibit_character_serial), false);
        offer = {.exhibit_cooltime = offer.exhibit_cooltime, .bid_cooltime = offer.bid_cooltime};
    }

    void Accept(Player& player) {
        auto& [offer, wanted, deals] = player.stall;
        const std::uint64_t given = offer.exhibit_character_code, taken = offer.request_character_code;
        // The status is set ahead of Remove, so that an offer whose beast is gone ends as timed
        // out and gives nothing.
        offer.status = Status::timeout;
        if (!player.belongings.Remove(given, offer.exhibit_character_serial))
            return;
        offer.status = Status::traded;
        player.belongings.Give(taken);
        deals.push_back({deals.size() + 1, player.id, player.ShownName(), given, kIlse.id, kIlse.name, taken});
    }

    void OnOffers(Player& player, std::uint64_t code) {
        player.stall.wanted = code;
        // Looking for 61000000203, an Ember Fox of rarity 3, shows a price of 61000000103, the
        // Mossling of rarity 3.
        const std::uint64_t other = code / kRarities == kMossling ? kEmberFox : kMossling;
        player.sender.A2C_response_eventtrade_exhibit_list(
            {{kIlse.id, other * kRarities + code % kRarities, kIlse.name, NowInSeconds() + 25 * kHour}});
    }

    void OnExhibit(Player& player, std::uint32_t serial, std::uint64_t code) {
        auto& offer = player.stall.offer;
        // A serial of 0 takes the offer back, so the beast is then the one on offer. A new offer
        // is refused while the stall still holds a serial, even if the old one has ended but
        // hasn't been told yet.
        auto* beast = player.belongings.FindCharacter(serial ? serial : offer.exhibit_character_serial);
        if (!beast || (serial && offer.exhibit_character_serial))
            return player.sender.A2C_response_eventtrade_exhibit_character(enum_result_state::error_invalid, serial,
                                                                           code, offer);
        Lock(beast, serial != 0);
        if (serial)
            offer = {Status::exhibit_now, beast->code, serial, code, NowInSeconds() + kOffered, 0, 0, 0};
        else
            offer = {};
        player.sender.A2C_response_eventtrade_exhibit_character(0, serial, code, offer);
    }

    void OnBid(Player& player, std::uint32_t id, std::uint32_t serial) {
        auto& stall = player.stall;
        const auto* given = player.belongings.FindCharacter(serial);
        if (!given || !stall.wanted)
            return player.sender.A2C_response_eventtrade_bid_character(enum_result_state::error_invalid, id, serial);
        // The code is copied because Remove ends the record that given points to.
        const std::uint64_t code = given->code;
        stall.deals.push_back(
            {stall.deals.size() + 1, kIlse.id, kIlse.name, stall.wanted, player.id, player.ShownName(), code});
        player.belongings.Remove(code, serial);
        player.belongings.Give(stall.wanted);
        player.sender.A2C_response_eventtrade_bid_character(0, id, serial);
    }
    void OnHistory(Player& player) { player.sender.A2C_response_eventtrade_history(player.stall.deals); }

    void End(Player& player) {
        // Only the status changes here. The beast stays locked until OnInformation tells the end
        // and clears the offer.
        if (player.stall.offer.status == Status::exhibit_now)
            player.stall.offer.status = Status::timeout;
    }
};
TOPIC(Trade);

}  // namespace LocalWorld
