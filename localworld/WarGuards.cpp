/*
 * Makes up the characters of the guards on demand from the sample inventory, so that only their
 * serials need to be remembered elsewhere. Team and place choose the hero, and the guard's account
 * sets his level, from which PowerOf and Power add up the strength.
 */
#include "WarGuards.h"

#include <algorithm>
#include <iterator>

#include "localworld/Levels.h"
#include "localworld/Residents.h"
#include "localworld/SampleInventory.h"
#include "masterdata/DataUtility.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

characterinformation_struct WarGuard::CharacterAt(std::uint32_t team, std::uint32_t place) const {
    std::vector<characterinformation_struct> heroes = SampleInventory().character.characters;
    std::erase_if(heroes, [](const auto& one) {
        return Norwend::Zoz::DataUtility::ToCodeToken(one.code) != enum_item_code_token::character;
    });
    // Guard 1 takes the heroes from index 3 on, guard 2 from 6 on, wrapping round at the end; the
    // list must not be empty. Both may thus have the same hero, and the serial tells them apart:
    // index 6 is 90111 for one and 90201 for the other.
    auto character = heroes[(number * 3 + team * kMembers + place) % heroes.size()];
    character.serial = SerialAt(team, place);
    GrowTo(character, FindResident(account)->level);
    return character;
}
std::uint32_t WarGuard::PowerOf(std::uint32_t team) const {
    std::uint32_t power = 0;
    for (std::uint32_t place = 0; place < kMembers; ++place)
        power += PowerAt(CharacterAt(team, place).level.level);
    return power;
}
std::uint32_t WarGuard::Power() const {
    std::uint32_t power = 0;
    for (std::uint32_t team = 0; team < kTeams; ++team)
        power += PowerOf(team);
    return power;
}

// Undoes ObjectId: 7901 leads to guard 901.
const WarGuard* FindWarGuard(std::uint32_t objectId) {
    const auto found = std::ranges::find(kWarGuards, objectId, &WarGuard::ObjectId);
    return found == std::end(kWarGuards) ? nullptr : found;
}

}  // namespace LocalWorld
