/*
 * Keeps deeds among the player's flags, summed by deed and by what it was done to, until they are
 * raised as events and forgotten.
 */
#include "Deeds.h"

#include <iterator>

#include "localworld/OwnFlags.h"
#include "localworld/Players.h"

namespace LocalWorld {

void Deeds::Note(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
    player.belongings.flags[OwnFlags::kDeedsToCount + deed][what] += count;
    if (player.enigma)
        player.belongings.flags[OwnFlags::kEnigmaOfDeeds][0] = player.enigma;
}

// Those with the highest numbers first: a victory comes before whom he has beaten in it.
void Deeds::Count(const Players& players, Player& player) {
    auto& flags = player.belongings.flags;
    while (!flags.empty() && flags.rbegin()->first >= OwnFlags::kDeedsToCount) {
        // The entry leaves the map before its handlers run, so they may note further deeds: the
        // loop looks at the map's end anew and counts those, too.
        const auto noted = flags.extract(std::prev(flags.end()));
        const auto deed = static_cast<std::uint32_t>(noted.key() - OwnFlags::kDeedsToCount);
        for (const auto& [what, count] : noted.mapped())
            players.OnDeed.Raise(player, deed, what, static_cast<std::uint32_t>(count));
    }
    flags.erase(OwnFlags::kEnigmaOfDeeds);
}

}  // namespace LocalWorld
