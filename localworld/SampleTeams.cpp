#include "SampleTeams.h"

#include <algorithm>

#include "SampleInventory.h"
#include "masterdata/DataUtility.h"
#include "protocol/Enums.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr std::uint32_t kTeams = 12, kMembers = 6;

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
        battleformation_struct team{
            id, SampleFormations()[0], fighters.empty() ? 0 : fighters[0], {}, {id, 0, {0, 0, 0, 0}}};
        const std::size_t members = id <= 2 ? kMembers : 1;
        for (std::uint32_t slot = 1; slot <= kMembers; ++slot)
            team.slots.push_back({id, slot, slot <= std::min(members, fighters.size()) ? fighters[slot - 1] : 0});
        formations.push_back(team);
    }
}

}  // namespace LocalWorld
