#pragma once
#include <array>

#include "masterdata/Rows.h"

// What it takes to raise a character's place for equipment by some levels: gold, crystals, and pieces that were made
// for the same place of the same character.
struct SlotEnhanceNeeds {
    static constexpr std::int32_t kRarities[] = {4, 5, 6};  // of the pieces

    SlotEnhanceNeeds() = default;
    SlotEnhanceNeeds(std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level,
                     std::uint32_t targetLevel);
    // Those that can be spent, of any rarity.
    static Norwend::Zoz::Rows<NorwendData::ItemData> KindsOf(std::uint64_t baseCharacterCode, std::uint32_t slot);
    static std::optional<std::size_t> IndexOf(std::int32_t rarity);  // none for pieces that nobody wants here

    bool IsPossible = false;  // there are such levels
    std::uint64_t Gold = 0;
    std::uint32_t Crystals = 0;
    std::array<std::uint32_t, std::size(kRarities)> Pieces{};
    float EnhanceRate = 0;  // of the last level
};
