#include <algorithm>
#include <iterator>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "protocol/channel_detail_struct.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Each area has two: whoever wants to be among fewer people goes to the other one. Those whom nobody plays stay in the
// first, unless they travel with somebody.
class Channels : public Topic {
public:
    explicit Channels(Players& players) : Topic(players, "channel") {
        On(&DispatcherServer::C2A_request_channel_list, &Channels::OnList);
        On(&DispatcherServer::C2A_request_channel_move, &Channels::OnMove);
        RefuseLine("there is no room for whoever changes channels next");
    }

private:
    static constexpr std::uint32_t kChannels = 2;

    void OnList(Player& player) {
        std::vector<channel_detail_struct> channels{{1, {}}, {2, {}}};
        for (const Player* other : players.Connected())
            if (other->area == player.area) {
                auto& users = channels[other->channel - 1].users;
                users.push_back(other->id);
                std::ranges::copy(other->fellows, std::back_inserter(users));
            }
        if (player.area == players.Find(0).area)
            for (const Resident& one : kResidents)
                if (!players.IsTravelling(one.id))
                    channels.front().users.push_back(one.id);
        player.sender.A2C_response_channel_list(channels);
    }
    // To his own one, too: he arrives there anew.
    void OnMove(Player& player, std::uint32_t channel) {
        using Result = enum_result_state;
        const bool isElsewhere = player.enigma || player.isInWar || player.isFighting || Blocks::IsDungeon(player.area);
        if (!channel || channel > kChannels || isElsewhere)
            return player.sender.A2C_request_channel_move(Result::error_channelmove_noinstance);
        if (std::exchange(refuses_, false))
            return player.sender.A2C_request_channel_move(Result::error_channelmove_full);
        players.OnChannel.Raise(player, channel);
    }
};
TOPIC(Channels);

}  // namespace LocalWorld
