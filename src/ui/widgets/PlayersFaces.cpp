#include "PlayersFaces.h"

#include "art/People.h"
#include "characters/looks/CharacterModelData.h"
#include "masterdata/GENDER.h"
#include "models/TheField.h"
#include "protocol/DispatcherClient.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_playerinformation_struct.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

PlayersFaces::PlayersFaces() {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_area_initialize, &PlayersFaces::OnArea);
    On(&Server::A2C_war_area_initialize, &PlayersFaces::OnArea);
    On(&Server::A2C_enigma_area_initialize, &PlayersFaces::OnArea);
    On(&Server::A2C_block_change, &PlayersFaces::OnBlock);
    On(&Server::A2C_area_pop_player, &PlayersFaces::OnInView);
    On(&Server::A2C_update_avatar, &PlayersFaces::OnChange);
    On(&Server::A2C_response_field_player_information, &PlayersFaces::OnProfile);
    On(&Server::A2C_battle_join_player, &PlayersFaces::OnJoinsBattle);
}

std::optional<Icons::Face> PlayersFaces::Of(std::uint32_t accountId) const {
    const auto found = faces_.find(accountId);
    return found == faces_.end() ? std::nullopt : std::optional(found->second);
}

void PlayersFaces::OnArea(const field_menu_struct&, const area_data_struct&, const Self&, const Others& others) {
    OnInView(others);
}
void PlayersFaces::OnBlock(const block_data_struct&, const Self&, const Others& others) {
    OnInView(others);
}
void PlayersFaces::OnInView(const Others& others) {
    for (const auto& other : others)
        Note(other.displayinfo.account_id, other.displayinfo.displayercharacter);
}
void PlayersFaces::OnChange(std::uint32_t objectId, const characterinformation_struct& character) {
    if (const auto one = Models::TheField::Find(objectId); one && one->IsAnother())
        Note(one->AccountID(), character);
}
void PlayersFaces::OnProfile(std::uint32_t, const target_field_player_information_struct& player) {
    for (const auto& character : player.player_info.characters_info)
        Note(player.player_info.account_id, character);
}
void PlayersFaces::OnJoinsBattle(const battle_playerinformation_struct& player,
                                 const std::vector<battle_characterinformation_struct>& characters) {
    for (const auto& character : characters)
        Note(player.playerid, character.characterinfo);
}

// Heroes have a body of their own, and tell nothing of whom they follow.
void PlayersFaces::Note(std::uint32_t accountId, const characterinformation_struct& character) {
    if (character.avatar.empty())
        return;
    PlayerModelData look;
    look.SetPlayerInfo(character.code, false, character.avatar, {});
    if (look.body && !look.IsFullBodyModel())
        faces_[accountId] = FaceOf(look);
}
Icons::Face PlayersFaces::FaceOf(const PlayerModelData& look) {
    return {.isWoman = look.gender == NorwendData::GENDER::FEMALE,
            .face = look.face,
            .hair = look.hairstyle,
            .eyes = static_cast<int>(look.eyeColor.value_or(1)),
            .hairColor = look.haircolor,
            .costume = People::CostumeOf(true, static_cast<int>(look.body / 100 % 1'000), 0)};
}

}  // namespace Norwend::Zoz
