#pragma once
#include "models/norwendbattle/NorwendBattleModel.h"

enum class RecomendAccessoryType { Light, Half, Heavy };  // fast, a bit of both, or hard to destroy

// What the game would take for the Norwend.
struct RecommendedAccessories {
    using Part = Norwend::Models::NorwendBattleModel::PartInfo;
    using Parts = std::vector<Part>;

    RecomendAccessoryType type;
    std::size_t count;         // of the places
    std::size_t halfHpPlaces;  // so many first places are for health, where it takes a bit of both

    Parts Order(const Parts& parts, std::size_t place) const;  // the best one for this place first
    std::uint64_t Cover() const;                               // of those that the player owns; 0 for none
};
