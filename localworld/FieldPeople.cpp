#include "FieldPeople.h"

#include "engine/Contains.h"
#include "localworld/ExplorerRanks.h"
#include "localworld/FieldBlocks.h"
#include "localworld/Players.h"
#include "localworld/Residents.h"
#include "protocol/enum_autopilot_mode.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static blockobject_struct Body(std::uint32_t account, std::uint64_t character, const std::string& name,
                               std::uint32_t level, const Spot& spot) {
    blockobject_struct body;
    body.state = enum_blockobjectstate_type::normal;
    body.baseinformatin = ObjectAt(spot, Player::ObjectIdOf(account), enum_baseobject_type::player, character, name);
    body.baseinformatin.level = level;
    return body;
}
static field_player_display_information Display(Players& players, const Player& player) {
    field_player_display_information display;
    display.account_id = player.id;
    display.account_level = player.belongings.inventory.character.characters.front().level.level;
    display.explorer_rank = ExplorerRankOf(player);
    display.aimode = player.aiMode;
    display.pilotmode = player.pilotMode;
    display.account_name = player.ShownName();
    display.account_title = player.title;
    display.displayercharacter = player.Walker();
    display.blockobject = Body(player.id, display.displayercharacter.code, display.account_name, display.account_level,
                               players.whereabouts.Of(player));
    return display;
}
static void ShowGuild(Players& players, field_another_playerinformation_struct& another, std::uint32_t account) {
    if (const Guild* guild = players.guilds.Of(account)) {
        another.guildinfo.guild = players.guilds.HeadOf(*guild);
        another.guildinfo.setting = guild->setting;
    }
}

field_self_playerinformation_struct SelfOf(Players& players, Player& player) {
    field_self_playerinformation_struct self;
    self.displayinfo = Display(players, player);
    self.servantinfo = player.Companion();
    self.colosseumrankinfo = player.colosseum.Ranks();
    self.colosseumhistoryinfo = {player.colosseum.favourites, player.colosseum.history};
    self.norwendinfo = player.belongings.wagon;
    self.boosts = player.boosts;
    self.guildinfo = players.guilds.Tell(player.id);
    self.be_kickout_guild_flag = Contains(players.guilds.expelled, player.id);
    self.friendinfo = FriendsOf(players, player);
    self.enigmainfo.new_result_exists = players.enigmaResults.contains(player.id);
    self.raid_join_num = player.hunts.JoinsToday();
    return self;
}

field_another_playerinformation_struct AnotherOf(Players& players, const Player& player) {
    field_another_playerinformation_struct another;
    another.displayinfo = Display(players, player);
    another.servantinfo = player.Companion();
    ShowGuild(players, another, player.id);
    const auto& wagon = player.belongings.wagon;
    another.norwendinfo = {wagon.main_body_code, wagon.main_cover_code, 1, wagon.equipparts};
    return another;
}

field_another_playerinformation_struct ResidentAt(Players& players, const Resident& one, const Spot& spot) {
    const auto& characters = players.Find(0).belongings.inventory.character.characters;
    field_another_playerinformation_struct another;
    auto& display = another.displayinfo;
    display.account_id = one.id;
    display.account_level = one.level;
    display.explorer_rank = ExplorerRankOf(players, one.id);
    display.account_name = one.name;
    display.displayercharacter = characters[LookOf(one.id)];
    display.pilotmode = enum_autopilot_mode::off;
    display.blockobject = Body(one.id, display.displayercharacter.code, one.name, one.level, spot);
    ShowGuild(players, another, one.id);
    return another;
}

}  // namespace LocalWorld
