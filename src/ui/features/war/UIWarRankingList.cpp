/*
 * Runs the war's rankings: the tabs and the species list choose a ranking, the model requests it,
 * and the answer fills the rows in OnCompleteRcvRankingData. The chosen type and species live in
 * the shared WarRankingModel, so the list reads them back when it is shown again. The player's own
 * rank comes from WarModel, or for guilds from the received places.
 */
#include "UIWarRankingList.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/ShortAbsence.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_war_ranking_type.h"
#include "sound/ChoiceSounds.h"
#include "ui/features/guild/UIGuildDetailWindow.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIWarRankingCell);
COMPONENT(UIWarRankingList);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_war_ranking_type;
using Species = WarModel::Species;

static std::string RankText(std::uint32_t rank) {
    return FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT"), rank);
}

// ---- A place

void UIWarRankingCell::Set(const Row& rankData, const Color& labelColor, bool isGuildMode) {
    // Both ids are kept along with the mode, because a click decides by the mode which profile to
    // open.
    currentAccountId_ = rankData.account_id;
    currentGuildId_ = rankData.guild_id;
    isGuild_ = isGuildMode;
    rankLabel->text = RankText(rankData.ranking);
    nameLabel->text = isGuildMode ? rankData.guild_name : rankData.account_name;
    scoreLabel->text = AmountText(rankData.score);
    // Without a guild name there is no flag to look up, so null is passed. In the guild ranking
    // the name already stands in nameLabel, and an empty text here keeps it from showing twice.
    GuildModel::SetupGuildFlagAndName(
        guildFlagIcon, guildLabel, rankData.guild_name.empty() ? nullptr : GuildFlagTableHelper::Get(rankData.flag_id),
        isGuildMode ? "" : rankData.guild_name);
    for (Label* label : {rankLabel.Get(), nameLabel.Get(), guildLabel.Get(), scoreLabel.Get()})
        label->color = labelColor;
    // The species is cast straight to a race, so the numbers of both enums have to agree. A
    // guild's place shows no race.
    raceIcon->SetRace(isGuildMode ? UIRaceIcon::Race::None : static_cast<UIRaceIcon::Race>(rankData.species));
}
void UIWarRankingCell::OnClickRankingCell() {
    // An id of 0 opens nothing, in either mode.
    if (isGuild_ && currentGuildId_)
        UIGuildDetailWindow::Show(currentGuildId_);
    else if (!isGuild_ && currentAccountId_)
        UIUserInformation::Show(currentAccountId_);
}

// ---- What is ranked

static constexpr std::uint32_t kTypes[] = {Type::all, Type::guild, Type::friends};  // of the tabs

// Species::None, like a value that matches no case, gives the ranking of all players.
std::uint32_t UIWarRankingList::ConvSpeciesToRankingType(WarModel::Species species) {
    return species == Species::Human   ? Type::human
           : species == Species::Elf   ? Type::elf
           : species == Species::Dwarf ? Type::dwarf
           : species == Species::Ork   ? Type::ork
                                       : Type::all;
}

void UIWarRankingList::OnShown() {
    auto& model = WarRankingModel::Get();
    // Following comes before the early return and before the request, so the answer finds its
    // listener in both cases.
    Follow(model.OnCompleteRcvRankingData, &UIWarRankingList::OnCompleteRcvRankingData);
    Follow(WarModel::Get().OnUpdateTopInformation, &UIWarRankingList::OnWarGoesOn);
    if (ShortAbsence::IsOver(&GetObject()))  // from somebody's profile: the player finds what he has left
        return OnWarGoesOn();
    const std::uint32_t type = model.SelectedRankingType;
    // The first tab also stands for the rankings by species: Type::elf equals none of kTypes, so
    // the first tab is set and the other two are not.
    for (std::size_t i = 0; i < tabs.size(); ++i)
        tabs[i].Set(type == kTypes[i] || (!i && type != Type::guild && type != Type::friends), false);
    SetRankingOptionPopupList();
    myRankLabel->text = "";
    model.RequestRanking();
}

void UIWarRankingList::OnWarGoesOn() {
    // The last round's ranking isn't requested again when the war goes on.
    if (!WarRankingModel::Get().IsOfLastRound())
        WarRankingModel::Get().RequestRanking();
}

void UIWarRankingList::OnChangeTab() {
    const auto tab = ChosenTab<std::size_t>(tabs);
    if (!tab)
        return;
    auto& model = WarRankingModel::Get();
    // The first tab goes back to the species chosen earlier: after Elf, a visit to the guilds and
    // a return, it asks for Type::elf and not Type::all.
    model.RequestRanking(*tab ? kTypes[*tab]
                              : ConvSpeciesToRankingType(static_cast<Species>(model.SelectedRankingSpecies)));
    SetRankingOptionPopupList();
}

// The list offers all species but the chosen one.
void UIWarRankingList::SetRankingOptionPopupList() {
    const auto& model = WarRankingModel::Get();
    const bool isOfPlayers = model.SelectedRankingType != Type::guild && model.SelectedRankingType != Type::friends;
    rankingOptionPopupList->GetObject().SetActive(isOfPlayers);
    if (!isOfPlayers)
        return;
    const auto textOf = [](Species species) {
        return species == Species::None ? TextOf("DIC_WAR_MENU_TAB_ALL_PLAYER") : WarModel::SpeciesLabel(species);
    };
    const auto selected = static_cast<Species>(model.SelectedRankingSpecies);
    rankingOptionPopupList->Clear();
    // With Elf chosen, the list offers None, Human, Dwarf and Ork, and Elf itself stands as the
    // value.
    for (const Species species : {Species::None, Species::Human, Species::Elf, Species::Dwarf, Species::Ork})
        if (species != selected)
            rankingOptionPopupList->AddItem(textOf(species), species);
    rankingOptionPopupList->SetValue(textOf(selected), false);
}
void UIWarRankingList::OnChangeRankingOptionPopupList() {
    PlayChoiceSounds();
    // This form of any_cast gives null instead of throwing when the data holds no Species; that is
    // then taken as None, all players.
    const auto* chosen = std::any_cast<Species>(&rankingOptionPopupList->Data());
    auto& model = WarRankingModel::Get();
    // Stored before the popup list is built anew, which reads it to leave out the chosen species.
    // OnChangeTab needs it later as well.
    model.SelectedRankingSpecies = static_cast<int>(chosen ? *chosen : Species::None);
    model.RequestRanking(ConvSpeciesToRankingType(chosen ? *chosen : Species::None));
    SetRankingOptionPopupList();
}

// ---- The places

std::string UIWarRankingList::MyRank(const Ranking& ranking) {
    // For every type but guilds the rank is the one WarModel holds; the received places aren't
    // searched.
    std::uint32_t rank = WarModel::Get().SelfRanking;
    if (WarRankingModel::Get().SelectedRankingType == Type::guild) {
        const auto& guild = GuildModel::Get();
        const auto own = std::find_if(ranking.InfoList.begin(), ranking.InfoList.end(), [&](const auto& place) {
            // Membership is tested first, so GuildInfo is not touched for a player without a
            // guild. He matches no place, gets rank 0 and sees the text for not found.
            return guild.IsBelongingGuild() && place.guild_id == guild.GuildInfo->GuildId;
        });
        rank = own == ranking.InfoList.end() ? 0 : own->ranking;
    }
    return rank ? RankText(rank) : TextOf("DIC_WAR_MENU_RANKING_NOTFOUND");
}
void UIWarRankingList::OnCompleteRcvRankingData(const Ranking& ranking) {
    // An empty answer is shown as a ranking still being added up: the notice replaces the table
    // and also stands in for the player's rank.
    const bool isEmpty = ranking.InfoList.empty();
    const std::string aggregating = TextOf("DIC_WAR_MENU_RANKING_AGGREGATING");
    aggregatingLavel->text = isEmpty ? aggregating : "";
    aggregatingLavel->GetObject().SetActive(isEmpty);
    myRankLabel->text = isEmpty ? aggregating : MyRank(ranking);
    rankingScrollView->SetActive(!isEmpty);
    const bool isGuild = WarRankingModel::Get().SelectedRankingType == Type::guild;
    const auto& guild = GuildModel::Get();
    const std::uint32_t account = UserInfoModel::Get().AccountId,
                        ownGuild = guild.GuildInfo ? guild.GuildInfo->GuildId : 0;
    rows_.Show(
        *playerRankingTableView, rankingCell, ranking.InfoList,
        [=, this](UIWarRankingCell& cell, const auto& row) {
            // Ids of 0 are ruled out first. A player without a guild has ownGuild 0, and without
            // the test each row with guild_id 0 would be lit as his own.
            const bool isOwn =
                (row.account_id && row.account_id == account) || (row.guild_id && row.guild_id == ownGuild);
            cell.Set(row, isOwn ? RankingLabelHighlightColor : RankingLabelDefaultColor, isGuild);
        },
        ListOf(WarRankingModel::Get().SelectedRankingType));
}
