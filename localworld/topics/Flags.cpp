/*
 * Keeps numbers for each player by category and index, and hands a whole category back on request.
 * Writes of a value and of a single bit both end in OnSet, which alone decides whether a category
 * is open to the client. The typed line takes a way of its own through SetFlag.
 */
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "protocol/flag_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What the client has the server remember.
class Flags : public Topic {
public:
    explicit Flags(Players& players) : Topic(players, "flag") {
        On(&DispatcherServer::C2A_request_flag, &Flags::OnFlags);
        On(&DispatcherServer::C2A_request_setflag, &Flags::OnSet);
        On(&DispatcherServer::C2A_request_setbitflag, &Flags::OnSetBit);
        LineForConnected("set CATEGORY INDEX VALUE", "everybody has this flag, as the settings number it",
                         &Flags::SetAll);
    }

private:
    void OnFlags(Player& player, std::uint64_t category) {
        std::vector<flag_struct> flags;
        for (const auto& [index, value] : player.belongings.flags[category])
            flags.push_back({index, value});
        player.sender.A2C_request_flag(category, flags);
    }
    void OnSet(Player& player, std::uint64_t category, std::uint64_t index, std::int64_t value) {
        // Categories from kFirst upward are not the client's to write: such a request is dropped
        // without an answer.
        if (category < OwnFlags::kFirst)
            player.belongings.flags[category][index] = value;
    }
    void OnSetBit(Player& player, std::uint64_t category, std::uint64_t index, std::uint32_t bit, bool value) {
        // The shift is done unsigned so that bit 63 is valid too, and the bit number wraps at 64.
        // With flags 5, setting bit 3 (mask 8) gives 13, and clearing it again gives 5.
        const auto mask = static_cast<std::int64_t>(std::uint64_t{1} << (bit & 63));
        const std::int64_t flags = player.belongings.flags[category][index];
        OnSet(player, category, index, value ? flags | mask : flags & ~mask);
    }

    void SetAll(Player& player, std::uint64_t category, std::uint64_t index, std::int64_t value) {
        player.SetFlag(category, index, value);
    }
};
TOPIC(Flags);

}  // namespace LocalWorld
