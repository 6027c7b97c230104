#include "UIDailyBossScoreCells.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIDailyBossScoreCell);
COMPONENT(UILegendaryBossAllPlayerScoreMemberCell);
COMPONENT(UILegendaryBossAllPlayerScoreCell);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

static std::string RankText(std::uint32_t rank) {
    return FormatText(TextOf("DIC_DAILYBOSSMENU_RANKING_FORMAT"), rank);
}

// A guild has no player's name, so its own one stands there.
void UIDailyBossScoreCell::Show(const std::string& name, const std::string& guild, std::uint64_t flag,
                                const Color& color) {
    nameLabel->text = name.empty() ? guild : name;
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildLabel,
                                      guild.empty() ? nullptr : GuildFlagTableHelper::Get(flag),
                                      name.empty() ? "" : guild);
    for (Label* label : {rankLabel.Get(), nameLabel.Get(), guildLabel.Get(), pointLabel.Get()})
        label->color = color;
}
void UIDailyBossScoreCell::Set(const DailyBossRankingInventory& rankData, const Color& labelColor) {
    rankLabel->text = RankText(rankData.Rank);
    pointLabel->text = AmountText(rankData.DamagePoint);
    Show(rankData.Name, rankData.GuildName, rankData.GuildFlagId, labelColor);
}
void UIDailyBossScoreCell::SetNoneRankData(const Color& labelColor) {
    const auto& guild = GuildModel::Get();
    rankLabel->text = TextOf("DIC_DAILYBOSSMENU_RANKING_CELL_NO_RANK");
    pointLabel->text = TextOf("DIC_DAILYBOSSMENU_RANKING_CELL_NO_POINT");
    Show(Norwend::Models::UserInfoModel::Get().Name, guild.GuildInfo ? guild.GuildInfo->GuildName : "",
         guild.GuildSettingInfo ? guild.GuildSettingInfo->FlagID : 0, labelColor);
}

void UILegendaryBossAllPlayerScoreMemberCell::Set(const std::string& guildName, const std::string& playerName) {
    guildNameLabel->text = guildName;
    playerNameLabel->text = playerName;
}

void UILegendaryBossAllPlayerScoreCell::Set(Ptr<const LegendaryBossAllPlayerRankingInventory> rankData) {
    const std::uint64_t seconds = rankData ? rankData->ClearTime / 1000 : 0;
    rankLabel->text = rankData ? RankText(rankData->Rank) : TextOf("DIC_DAILYBOSSMENU_RANKING_CELL_NO_RANK");
    clearTimeLabel->text =
        rankData ? FormatText(TextOf("DIC_CMN_TIME_FORMAT2"), seconds / 60, seconds % 60) : std::string();
    scoreLabel->text = rankData ? AmountText(rankData->DamagePoint) : std::string();
    for (std::size_t i = 0; i < memberCells.size(); ++i) {
        const bool isThere = rankData && i < rankData->TeamMemberData.size();
        memberCells[i].Set(isThere ? rankData->TeamMemberData[i].guildinfo.guild_name : "",
                           isThere ? rankData->TeamMemberData[i].name : "");
    }
}
