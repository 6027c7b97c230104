/*
 * Lowers what growth costs a player by the privileges of his guild, which is looked up at each
 * call, so a change of guild or level counts from the next price on.
 */
#include "GrowthCosts.h"

#include "masterdata/GuildReductions.h"
#include "masterdata/NorwendDatabase.h"

namespace LocalWorld {

static Norwend::Zoz::GuildReductions ReductionsFor(Players& players, const Player& player) {
    const Guild* guild = players.guilds.Of(player.id);
    // Without a guild, default reductions take the same path, so the callers need no case of their
    // own.
    return guild ? Norwend::Zoz::GuildReductions(WorldTables().GuildPrivilegeTable, guild->head.guild_level)
                 : Norwend::Zoz::GuildReductions();
}

Norwend::Network::mission_protocol::stack_item_struct GrowthGold(Players& players, const Player& player,
                                                                 std::uint64_t price, NorwendData::CampaignType growth,
                                                                 std::uint32_t campaign) {
    return GoldOf(ReductionsFor(players, player).GoldFor(growth, ReducedPrice(price, campaign)));
}
std::uint32_t ManaPrice(Players& players, const Player& player, std::uint32_t mana) {
    return ReductionsFor(players, player).Mana(mana);
}

}  // namespace LocalWorld
