#include "UIColosseumRankingList.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIColosseumScoreCell);
COMPONENT(UIColosseumRankingList);

void UIColosseumScoreCell::SetUp(const Row& row) {
    rankLabel->text = FormatText(TextOf("DIC_COLOSSEUMMENU_RANKING_FORMAT"), row.rank);
    nameLabel->text = row.name;
    pointLabel->text = AmountText(row.point);
    UIUtility::SetLabelText(guildLabel, row.guildName == row.name ? "" : row.guildName);
}

void UIColosseumRankingList::OnShown() {
    Follow(ColosseumMenuModel::Get().OnCompleteRcvRankingData, &UIColosseumRankingList::Refresh);
    if (!ShortAbsence::IsOver(&GetObject()))  // from somebody's profile: the player finds what he has left
        Refresh();
}

void UIColosseumRankingList::Refresh() {
    const auto& model = ColosseumMenuModel::Get();
    const auto& ranking = guildToggle->IsOn()    ? model.GuildRankingInventoryList
                          : friendToggle->IsOn() ? model.FriendRankingInventoryList
                                                 : model.AllRankingInventoryList;
    rows_.Show(
        *tableView, scoreCell, ranking,
        [this](UIColosseumScoreCell& cell, const Row& row) {
            cell.SetUp(row);
            cell.onChosen = {this, [this, id = row.accountId] { ShowProfile(id); }};
        },
        ListOf(guildToggle->IsOn(), friendToggle->IsOn()));
    ShowSelf();
}
void UIColosseumRankingList::ShowSelf() {
    const auto& model = ColosseumMenuModel::Get();
    const auto& guild = GuildModel::Get();
    const bool hasGuild = guild.IsBelongingGuild();
    UIUtility::SetLabelText(myRankLabel, model.GetRankingString());
    UIUtility::SetLabelText(myScoreLabel, AmountText(model.RankingMyScore.value_or(0)));
    UIUtility::SetLabelText(myNameLabel, UserInfoModel::Get().Name);
    const auto flag =
        hasGuild && guild.GuildSettingInfo ? GuildFlagTableHelper::Get(guild.GuildSettingInfo->FlagID) : nullptr;
    GuildModel::SetupGuildFlagAndName(myGuildFlag, myGuildNameLabel, flag, hasGuild ? guild.GuildInfo->GuildName : "");
}

void UIColosseumRankingList::ShowProfile(std::uint32_t accountId) {
    using First = UIUserInformation::FirstOpenWindowType;
    const First first = ColosseumKind::Of(kind).Has(ColosseumKind::Duel) ? First::Duel : First::Colosseum;
    if (accountId && !guildToggle->IsOn())
        UIUserInformation::Show(accountId, false, first);
}
