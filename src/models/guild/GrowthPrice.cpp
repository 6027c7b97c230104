/*
 * Works out prices from the campaign and the guild level at the moment of the call. A GrowthPrice
 * keeps its result, so it has to be made anew when either changes.
 */
#include "GrowthPrice.h"

#include "masterdata/GuildReductions.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/promotion/CampaignModel.h"

namespace Norwend::Models {

// GuildInfo is followed for members alone; others get reductions built without a table.
static Zoz::GuildReductions OwnReductions() {
    const auto& guild = GuildModel::Get();
    return guild.IsBelongingGuild() ? Zoz::GuildReductions(Zoz::GuildPrivilegeTableHelper::GuildPrivilegeTable(),
                                                           guild.GuildInfo->GuildLevel)
                                    : Zoz::GuildReductions();
}

GrowthPrice::GrowthPrice(std::uint64_t gold, Type type, std::uint64_t baseCharacterCode)
    : gold(gold), campaign(CampaignModel::Get().GetNowData(type, baseCharacterCode)) {
    // The plain name gold is the parameter here, so the result must go to this->gold, which the
    // guild's step reads.
    if (campaign)
        this->gold = Zoz::CampaignTableHelper::GetRateAppliedValue(gold, campaign->Rate);
    this->gold = OwnReductions().GoldFor(type, this->gold);
}

std::uint32_t GuildManaPrice(std::uint32_t mana) {
    return OwnReductions().Mana(mana);
}

}  // namespace Norwend::Models
