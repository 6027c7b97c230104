#include "SampleTeams.h"

#include <algorithm>

#include "SampleInventory.h"
#include "masterdata/DataUtility.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr std::uint32_t kTeams = 12, kMembers = 6, kHeroes = 7;

std::vector<std::uint64_t> SampleFormations() {
    return {100101, 100201};
}

// Heroes first, since they lead.
static std::vector<std::uint32_t> Fighters() {
    std::vector<characterinformation_struct> characters = SampleInventory().character.characters;
    std::stable_partition(characters.begin(), characters.end(), [](const auto& character) {
        return Norwend::Zoz::DataUtility::ToCodeToken(character.code) == enum_item_code_token::character;
    });
    std::vector<std::uint32_t> serials;
    for (const auto& character : characters)
        serials.push_back(character.serial);
    return serials;
}

Teams::Teams() {
    const auto fighters = Fighters();
    shapes = SampleFormations();
    for (std::uint32_t id = 1; id <= kTeams; ++id) {
        const auto member = [&](std::uint32_t slot) {  // each is led by somebody else
            return fighters.empty() ? 0 : fighters[(id + slot - 2) % std::min<std::size_t>(fighters.size(), kHeroes)];
        };
        battleformation_struct team{id, SampleFormations()[0], member(1), {}, {id, 0, {0, 0, 0, 0}}};
        const std::size_t members = id <= 2 ? kMembers : id <= 6 ? 4 : 1;
        for (std::uint32_t slot = 1; slot <= kMembers; ++slot)
            team.slots.push_back({id, slot, slot <= std::min(members, fighters.size()) ? member(slot) : 0});
        formations.push_back(team);
    }
}

}  // namespace LocalWorld
