/*
 * Shows the season's ranking under three tabs, with the player's own guild or own entry in a
 * separate cell. OnShown subscribes and then asks the model for the data; the answer is copied
 * into the window, and both it and a click on a tab lead to UpdateRankingCells. From there
 * ShowRows fills the table for either row type, and the cell's two SetUp functions share
 * CommonSetUp and SetRankChangeObj.
 */
#include "UIEnigmaRankingWindow.h"

#include "UIEnigmaSeasonTime.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIEnigmaRankingCell);
COMPONENT(UIEnigmaRankingWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

std::string EnigmaRankText(std::uint32_t rank) {
    return rank ? FormatText(TextOf("DIC_CMN_RANKING_FORMAT"), rank) : TextOf("DIC_CMN_EMPTY_NUM");
}

// ---- A place

void UIEnigmaRankingCell::SetUp(const Guild& guild, bool isHighLight) {
    CommonSetUp(guild.guild_name, guild.rank, guild.score, isHighLight);
    const auto flag = GuildFlagTableHelper::Get(guild.flag_id);
    guildFlagIcon->GetObject().SetActive(flag != nullptr);
    if (flag)
        guildFlagIcon->Set(flag->icon);
    // A guild has no member class, so both parts are switched off in case the cell showed a member
    // before.
    UIUtility::SetActive(memberClassIcon, false);
    memberClassLabel->GetObject().SetActive(false);
    SetRankChangeObj(guild.rank, guild.previous_rank);
}
void UIEnigmaRankingCell::SetUp(const Player& member, bool isHighLight) {
    CommonSetUp(member.name, member.rank, member.score, isHighLight);
    guildFlagIcon->GetObject().SetActive(false);
    // Find gives null for an account that isn't in the dictionary; the cell then shows name, rank
    // and score without a class. What it points to is itself a pointer, hence the double step to
    // AuthLevel.
    const auto* known = GuildModel::Get().GuildMemberInfoDict.Find(member.account_id);
    UIUtility::SetActive(memberClassIcon, known);
    memberClassLabel->GetObject().SetActive(known);
    if (known)
        GuildModel::SetRankIcon((*known)->AuthLevel, memberClassIcon, memberClassLabel);
    // Zeros switch off all three marks of change.
    SetRankChangeObj(0, 0);
}
void UIEnigmaRankingCell::CommonSetUp(const std::string& name, std::uint32_t rank, std::uint32_t score,
                                      bool isHighLight) {
    nameLabel->text = name;
    rankLabel->text = EnigmaRankText(rank);
    scoreLabel->text = AmountText(score);
    nameLabel->color = rankLabel->color = isHighLight ? highlighetLabelColor.Get() : normalLabelColor.Get();
}
void UIEnigmaRankingCell::SetRankChangeObj(std::uint32_t currentRank, std::uint32_t previousRank) {
    // A smaller number is a better place: from 5 to 3 shows the up arrow, from 3 to 5 the down
    // arrow, and 3 after 3 the hyphen. If either rank is 0 there is nothing to compare and all
    // three are hidden.
    const bool hadBoth = currentRank && previousRank;
    upArrowObj->SetActive(hadBoth && currentRank < previousRank);
    downArrowObj->SetActive(hadBoth && currentRank > previousRank);
    stayHyphenObj->SetActive(hadBoth && currentRank == previousRank);
}

// ---- All of them

void UIEnigmaRankingWindow::SetUp() {
    seasonTime->Show();
}
void UIEnigmaRankingWindow::OnShown() {
    WindowBase::OnShown();
    // Subscribed before the request, so that an answer can't come unheard.
    Follow(Model::Get().OnUpdateEnigmaRanking, &UIEnigmaRankingWindow::OnUpdateEnigmaRanking);
    Model::Get().RequestEnigmaRanking();
}
void UIEnigmaRankingWindow::OnUpdateEnigmaRanking(const Model::Score& score, const Model::GuildRanking& topInfos,
                                                  const Model::GuildRanking& myGuildInfos,
                                                  const Model::PlayerRanking& playerInfos) {
    // Copies are kept because a change of tab draws from them without a new request.
    scoreInfo = score;
    topRankingInfos = topInfos;
    myGuildRankingInfos = myGuildInfos;
    guildMemberRankingInfos = playerInfos;
    UpdateRankingCells();
}

void UIEnigmaRankingWindow::OnClickTab() {
    // Without a chosen tab the list stays as it is.
    if (const auto type = ChosenTab<RankingType>(rankingTab)) {
        currentRankingType = *type;
        UpdateRankingCells();
    }
}
void UIEnigmaRankingWindow::UpdateRankingCells() {
    // The row types differ, so the id to compare goes along as a pointer to member.
    if (currentRankingType == guildMember)
        ShowRows(guildMemberRankingInfos, OwnMember(), &Player::account_id);
    else
        ShowRows(currentRankingType == myGuild ? myGuildRankingInfos : topRankingInfos, OwnGuild(), &Guild::guild_id);
}

// `own` stands below, unless it is among the rows.
template <class Row>
void UIEnigmaRankingWindow::ShowRows(const std::vector<Row>& rows, Row own, std::uint32_t Row::*id) {
    cells_.Show(table, rankingCellBase, rows, [&](UIEnigmaRankingCell& cell, const Row& row) {
        // An own id of 0 means there is none, so it must not match a row that has 0 as well.
        const bool isOwn = own.*id && row.*id == own.*id;
        cell.SetUp(row, isOwn);
        // The row replaces the entry made up from local data because it holds more: OwnMember
        // gives 0 for rank and score, and OwnGuild sets no previous_rank. The lambda changes the
        // parameter by reference, so Show has to run it for the rows before myRankingCell is
        // filled.
        if (isOwn)
            own = row;
    });
    myRankingCell->GetObject().SetActive(true);
    myRankingCell->SetUp(own, true);
    ListPlace::StartUnlessSeen(*scrollView, ListOf(currentRankingType));
}
UIEnigmaRankingWindow::Guild UIEnigmaRankingWindow::OwnGuild() const {
    const auto& model = GuildModel::Get();
    Guild own;
    if (model.GuildInfo) {
        own.guild_id = model.GuildInfo->GuildId;
        own.guild_name = model.GuildInfo->GuildName;
        // Score and rank come from the last ranking answer, not from the guild model.
        own.score = scoreInfo.score;
        own.rank = scoreInfo.rank;
    }
    if (model.GuildSettingInfo)
        own.flag_id = model.GuildSettingInfo->FlagID;
    return own;
}
UIEnigmaRankingWindow::Player UIEnigmaRankingWindow::OwnMember() const {
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    // Rank and score are 0 here; the real ones come from the member's row in ShowRows, if there is
    // one.
    return self ? Player{self->AccountId, self->Name, 0, 0} : Player();
}
void UIEnigmaRankingWindow::OnClickClose() {
    OpenPreviousWindow();
    Close();
}
