#include "GrowthPrice.h"

#include <cmath>

#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/promotion/CampaignModel.h"

namespace Norwend::Models {

// What the player's guild takes off, in percent.
static NorwendData::GuildPrivilegeData GuildReductions() {
    const auto& guild = GuildModel::Get();
    return guild.IsBelongingGuild() ? OrEmpty(Zoz::GuildPrivilegeTableHelper::Get(guild.GuildInfo->GuildLevel))
                                    : NorwendData::GuildPrivilegeData();
}
static std::uint32_t GuildReduction(GrowthPrice::Type type) {
    using enum NorwendData::CampaignType;
    const auto reductions = GuildReductions();
    switch (type) {
        case CharacterEvolution:
            return reductions.evolution;
        case CharacterLimitBreak:
            return reductions.limitbreak;
        case Skill:
            return reductions.skillLevelUp;
        case LevelUp:
            return reductions.levelUp;
        case RuneBoard:
            return reductions.equipEnhancement;
        default:
            return 0;
    }
}

// The server reckons in single precision and rounds halves to even.
static std::uint64_t Share(std::uint64_t gold, std::uint32_t percent) {
    constexpr double kPlaces = 1e5;
    const float share = static_cast<float>(percent) / 100 * static_cast<float>(gold);
    const double rounded = std::nearbyint(double{share} * kPlaces) / kPlaces;
    return std::min(gold, static_cast<std::uint64_t>(rounded));
}

GrowthPrice::GrowthPrice(std::uint64_t gold, Type type, std::uint64_t baseCharacterCode)
    : gold(gold), campaign(CampaignModel::Get().GetNowData(type, baseCharacterCode)) {
    if (campaign)
        this->gold = Zoz::CampaignTableHelper::GetRateAppliedValue(gold, campaign->Rate);
    this->gold -= Share(this->gold, GuildReduction(type));
}

std::uint32_t GuildManaPrice(std::uint32_t mana) {
    return mana - static_cast<std::uint32_t>(Share(mana, GuildReductions().mana));
}

}  // namespace Norwend::Models
