/*
 * Keeps a player's colosseum decks and his standing in each season. Prepare fills in the first
 * decks from the characters he owns, and ActiveDeck calls it before it turns the chosen deck into
 * character codes. Take books a match into a standing, and the class shown for it follows from the
 * highest score through DuelClassAt.
 */
#include "CardDecks.h"

#include <algorithm>

#include "localworld/WorldTables.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

void CardDecks::Prepare(const Belongings& belongings) {
    const auto& owned = belongings.inventory.character.characters;
    for (std::uint32_t id = 1; decks.size() < kDecks; ++id) {
        auto& deck = decks.emplace_back();
        deck.team_id = id;
        deck.team_name = "Deck " + std::to_string(id);
        for (std::uint32_t slot = 1; slot <= kMembers; ++slot) {
            // The first deck takes up to eight characters and leaves the last two slots empty; the
            // others get just the first character. With three owned, deck 1 fills slots 1 to 3.
            // Serial 0 marks an empty slot.
            const bool isThere = slot <= owned.size() && (id == 1 ? slot <= kMembers - 2 : slot == 1);
            deck.slots.push_back({id, slot, isThere ? owned[slot - 1].serial : 0});
        }
    }
}

std::vector<std::uint64_t> CardDecks::ActiveDeck(Belongings& belongings) {
    Prepare(belongings);
    std::vector<std::uint64_t> codes;
    for (const auto& deck : decks)
        if (deck.team_id == active)
            for (const auto& slot : deck.slots) {
                const auto* character = belongings.FindCharacter(slot.serial);
                // An empty slot still adds its 0, so a code's position remains that of its slot.
                codes.push_back(character ? character->code : 0);
            }
    return codes;
}

void CardDecks::Standing::Take(int points, std::uint32_t state) {
    // Reckoned with a sign, so that a loss stops at 0: a score of 10 with -16 gives 0 and doesn't
    // wrap around.
    score = static_cast<std::uint32_t>(std::max(0, static_cast<int>(score) + points));
    highest = std::max(highest, score);
    won += state == enum_colosseum_result_state::win;
    lost += state == enum_colosseum_result_state::lose;
}

colosseum_player_rank_all_information_struct CardDecks::Ranks() const {
    const auto rankIn = [this](std::uint32_t season) {
        const auto found = standings.find(season);
        const auto own = found == standings.end() ? Standing() : found->second;
        return colosseum_player_rank_information_struct{own.score, own.won, own.lost, 0, DuelClassAt(own.highest)};
    };
    return {rankIn(enum_colosseum_type::colosseum), rankIn(enum_colosseum_type::duel)};
}

std::uint32_t DuelClassAt(std::uint32_t points) {
    std::uint32_t best = 1;
    // Keeps the greatest id within reach, so the order of the rows doesn't matter. Class 1 is the
    // answer when no row is reached.
    for (const auto& [id, rank] : WorldTables2().ColosseumRankTable.Find(1))
        if (rank->requiredPoint <= points)
            best = std::max(best, id);
    return best;
}
std::uint32_t RunningSeason(std::uint32_t kind) {
    const auto season = Norwend::Zoz::FirstRow(WorldTables().PartialData->NewDuelSeasonTable,
                                               &NorwendData::NewDuelSeasonData::colosseumType, kind);
    return season ? season->seasonId : 0;
}

}  // namespace LocalWorld
