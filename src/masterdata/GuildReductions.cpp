/*
 * Picks the privilege row that a guild's level has reached when constructed, then takes that row's
 * percentages off gold and mana prices. Without a row, prices come back unchanged.
 */
#include "GuildReductions.h"

#include <algorithm>
#include <cmath>

#include "masterdata/CampaignType.h"
#include "masterdata/GuildPrivilegeData.h"
#include "masterdata/Rows.h"

namespace Norwend::Zoz {

GuildReductions::GuildReductions(const NorwendData::List<NorwendData::GuildPrivilegeData>& table,
                                 std::uint32_t guildLevel) {
    // The last match wins, so the table must be sorted by rising limit: with limits 1, 5 and 10,
    // level 7 gets the row of 5.
    const auto reached =
        AllRows(table, [=](const NorwendData::GuildPrivilegeData& row) { return row.lowerLevelLimit <= guildLevel; });
    if (!reached.empty())
        row_ = reached.back();
}

static std::uint32_t PercentFor(NorwendData::CampaignType growth, const NorwendData::GuildPrivilegeData& row) {
    using enum NorwendData::CampaignType;
    switch (growth) {
        case CharacterEvolution:
            return row.evolution;
        case CharacterLimitBreak:
            return row.limitbreak;
        case Skill:
            return row.skillLevelUp;
        case LevelUp:
            return row.levelUp;
        case RuneBoard:
            return row.equipEnhancement;
        default:
            return 0;
    }
}

// Reckoned in single precision, with halves rounded to even.
static std::uint64_t Without(std::uint32_t percent, std::uint64_t price) {
    constexpr double kPlaces = 1e5;
    const float share = static_cast<float>(percent) / 100 * static_cast<float>(price);
    // Rounding to five places keeps a float just under a whole number from losing one in the cast,
    // which drops the fraction: 15% of 1250 is 187.5, so 187 comes off and 1063 remains.
    const double rounded = std::nearbyint(double{share} * kPlaces) / kPlaces;
    // The cap keeps the unsigned subtraction from wrapping when the share exceeds the price.
    return price - std::min(price, static_cast<std::uint64_t>(rounded));
}
std::uint64_t GuildReductions::GoldFor(NorwendData::CampaignType growth, std::uint64_t gold) const {
    return row_ ? Without(PercentFor(growth, *row_), gold) : gold;
}
std::uint32_t GuildReductions::Mana(std::uint32_t mana) const {
    return row_ ? static_cast<std::uint32_t>(Without(row_->mana, mana)) : mana;
}

}  // namespace Norwend::Zoz
