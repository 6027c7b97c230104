#pragma once
#include <array>

#include "models/colosseum/ColosseumFormation.h"

namespace Norwend::Models {

// The deck that the player has put together out of those whom a duel lends him. It stays on the device, for one season.
struct SelectDuelTeamInfo {
    static constexpr const char* TeamPrefsKey = "selectduel.team";
    static constexpr std::size_t kSlots = 10;

    std::uint64_t SelectDuelSeasonId = 0;
    std::array<std::uint64_t, kSlots> SelectDuelTeam{};  // codes; 0: nobody

    // Whoever has chosen nobody for this season yet has the first ones that its regulation lends.
    static SelectDuelTeamInfo Load(std::uint64_t seasonId, std::uint64_t regulationId);
    void Save() const;
    void Update(const ColosseumFormationTeam& team);
    bool IsFull() const;
    // With that one team, as the season's regulation lends its members.
    ColosseumFormation CreateFormation(std::uint64_t regulationId) const;
};

}  // namespace Norwend::Models
