#include <ctime>

#include "localworld/Topic.h"
#include "protocol/subscription_data_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Everybody has the first pass, from yesterday on.
class Passes : public Topic {
public:
    explicit Passes(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_subscription_list, &Passes::OnList);
    }

private:
    void OnList(Player& player, std::uint32_t) {
        constexpr std::uint64_t kDay = 24 * 60 * 60;
        const auto now = static_cast<std::uint64_t>(std::time(nullptr));
        subscription_data_struct pass;
        pass.code = 1;
        pass.activated_at = now - kDay;
        pass.nextactivated_at = pass.ended_at = now + 29 * kDay;
        pass.nowday = 2;
        player.sender.A2C_response_subscription_list({pass});
    }
};
TOPIC(Passes);

}  // namespace LocalWorld
