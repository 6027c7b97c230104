#include "TeamGains.h"

#include "localworld/WorldTables.h"
#include "masterdata/Records.h"
#include "models/card/CardInventoryInfo.h"
#include "protocol/enum_effecttype.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Sets of one attribute and blessings aren't counted. A good deck makes a team a quarter stronger.
TeamGains::TeamGains(Player& player, const battleformation_struct& team) : formation_(team.formation_code) {
    constexpr std::uint32_t kOfAll = 20;  // the part that each hero gets
    const auto own = player.belongings.teams.cards.find(team.formation_id);
    const formation_card_struct& deck = own == player.belongings.teams.cards.end() ? team.formation_card : own->second;
    std::vector<std::uint32_t> serials = deck.sub_card_serials;
    serials.push_back(deck.main_card_serial);
    std::uint32_t allHealth = 0, allAttack = 0;
    for (const std::uint32_t serial : serials)
        if (const auto* card = serial ? player.belongings.FindCard(serial) : nullptr) {
            const Norwend::Models::CardInventoryInfo values(*card);
            allHealth += values.HP();
            allAttack += std::max(values.PhysicsAttack(), values.MagicAtack());
        }
    health = static_cast<std::int32_t>(allHealth / kOfAll);
    attack = static_cast<std::int32_t>(allAttack / kOfAll);
}

TeamGains::Gain TeamGains::At(std::uint32_t slot) const {
    const auto row = WorldTables().BattleFormationTable.Find(formation_);
    if (!row || !slot || slot > row->characterInfo.size())
        return {};
    const auto& place = row->characterInfo[slot - 1];
    const float times = 1 + place.effectValue / 100;
    switch (place.effect) {
        case enum_effecttype::rate_hp:
            return {.health = times};
        case enum_effecttype::rate_physics_attack:
        case enum_effecttype::rate_magic_attack:
            return {.attack = times};
        case enum_effecttype::rate_physics_defence:
        case enum_effecttype::rate_magic_defence:
            return {.defence = times};
    }
    return {};
}

}  // namespace LocalWorld
