#include "localworld/Topic.h"

namespace LocalWorld {

// Who is seen of the player in the field.
class Figures : public Topic {
public:
    explicit Figures(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_change_fieldavatar, &Figures::OnAvatar);
        On(&DispatcherServer::C2A_request_change_fieldservant, &Figures::OnServant);
        On(&DispatcherServer::C2A_request_use_super_change_staff, &Figures::OnStaff);
    }

private:
    void OnAvatar(Player& player, std::uint32_t) { player.sender.A2C_response_change_fieldavatar(0); }
    void OnServant(Player& player, std::uint32_t) { player.sender.A2C_response_change_fieldservant(0); }
    void OnStaff(Player& player, std::uint64_t, std::uint64_t, std::uint64_t) {
        player.sender.A2C_response_use_super_change_staff(0);
    }
};
TOPIC(Figures);

}  // namespace LocalWorld
