#include "localworld/Topic.h"
#include "protocol/channel_detail_struct.h"

namespace LocalWorld {

// Everybody is in the first of two.
class Channels : public Topic {
public:
    explicit Channels(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_channel_list, &Channels::OnList);
    }

private:
    void OnList(Player& player) {
        Norwend::Network::mission_protocol::channel_detail_struct everybody{1, {}};
        for (const Player* other : players.Connected())
            everybody.users.push_back(other->id);
        player.sender.A2C_response_channel_list({everybody, {2, {}}});
    }
};
TOPIC(Channels);

}  // namespace LocalWorld
