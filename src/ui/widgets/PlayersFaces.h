#pragma once
#include <map>
#include <vector>

#include "art/Icons.h"
#include "models/Model.h"
#include "protocol/Forward.h"

namespace Norwend::Zoz {

struct PlayerModelData;

// How the own characters of other players look, by whatever the server tells of them: their portraits show it.
class PlayersFaces : public Models::Model<PlayersFaces> {
public:
    PlayersFaces();
    std::optional<Icons::Face> Of(std::uint32_t accountId) const;  // none: nobody has told it
    static Icons::Face FaceOf(const PlayerModelData& look);

private:
    using Character = Network::mission_protocol::characterinformation_struct;
    using Self = Network::mission_protocol::field_self_playerinformation_struct;
    using Others = std::vector<Network::mission_protocol::field_another_playerinformation_struct>;
    void OnArea(const Network::mission_protocol::field_menu_struct& menu,
                const Network::mission_protocol::area_data_struct& area, const Self& self, const Others& others);
    void OnBlock(const Network::mission_protocol::block_data_struct& block, const Self& self, const Others& others);
    void OnInView(const Others& others);
    void OnChange(std::uint32_t objectId, const Character& character);
    void OnProfile(std::uint32_t result,
                   const Network::mission_protocol::target_field_player_information_struct& player);
    void OnJoinsBattle(const Network::mission_protocol::battle_playerinformation_struct& player,
                       const std::vector<Network::mission_protocol::battle_characterinformation_struct>& characters);
    void Note(std::uint32_t accountId, const Character& character);

    std::map<std::uint32_t, Icons::Face> faces_;
};

}  // namespace Norwend::Zoz
