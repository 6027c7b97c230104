#include "localworld/Topic.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Who is seen of the player in the field.
class Figures : public Topic {
public:
    explicit Figures(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_change_fieldavatar, &Figures::OnAvatar);
        On(&DispatcherServer::C2A_request_change_fieldservant, &Figures::OnServant);
        On(&DispatcherServer::C2A_request_use_super_change_staff, &Figures::OnStaff);
        On(&DispatcherServer::C2A_request_recreate_avatar, &Figures::OnSomebodyElse);
        players.OnFigure.Add(this, &Figures::OnChanged);
    }

private:
    static constexpr std::uint32_t kUnknown = enum_result_state::error_injustice_param;

    // He, and all who see him.
    template <class F>
    void Tell(const Player& player, F tell) {
        for (Player* other : players.Around(player))
            tell(other->sender);
    }
    void OnChanged(Player& player, std::uint32_t serial) {
        if (player.Walker().serial == serial)
            Show(player);
        if (player.companion == serial)
            ShowCompanion(player);
    }
    void Show(Player& player) {
        Tell(player, [&](auto& sender) { sender.A2C_update_avatar(player.ObjectId(), player.Walker(), 0); });
    }
    void ShowCompanion(Player& player) {
        Tell(player, [&](auto& sender) { sender.A2C_update_servant(player.ObjectId(), player.Companion()); });
    }
    void OnAvatar(Player& player, std::uint32_t serial) {
        if (!player.belongings.FindCharacter(serial))
            return player.sender.A2C_response_change_fieldavatar(kUnknown);
        player.walker = serial;
        Show(player);
        player.sender.A2C_response_change_fieldavatar(0);
    }
    void OnServant(Player& player, std::uint32_t serial) {  // 0: nobody any more
        if (serial && !player.belongings.FindCharacter(serial))
            return player.sender.A2C_response_change_fieldservant(kUnknown);
        player.companion = serial;
        ShowCompanion(player);
        player.sender.A2C_response_change_fieldservant(0);
    }
    void OnSomebodyElse(Player& player, const std::string& name, std::uint32_t species,
                        const std::vector<std::uint64_t>& look) {
        if (name.empty() || look.size() != enum_avatar_index::end)
            return player.sender.A2C_response_recreate_avatar(kUnknown, name, species, look);
        player.Become(name, species, look);
        players.LeadToField(player);
    }
    void OnStaff(Player& player) { player.sender.A2C_response_use_super_change_staff(0); }
};
TOPIC(Figures);

}  // namespace LocalWorld
