/*
 * Fills the list of one war group's members. ShowPlayerList turns the server's species into the
 * client's and compares it with the ally's, and each cell gets the result along with its member. A
 * cell keeps only the player's id, with which a click asks WarModel for his defence deck.
 */
#include "UIWarPlayerListWindow.h"

#include "UIWarFieldEffect.h"
#include "UIWarSide.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIWarPlayerListCell);
COMPONENT(UIWarPlayerListWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIWarPlayerListCell::Set(const Member& member, bool isEnemy) {
    defensePlayerId_ = member.defense_player_id;
    playerNameLabel->text = member.account_info.account_name;
    MarkedPortrait::Mark(*playerIcon, member.account_info.account_id);
    playerIcon->SetupOnlyIcon({member.icon.type, member.icon.code, member.icon.frame});
    playerIcon->SetupLevel(true, static_cast<int>(member.account_info.account_level), false);

    const auto& guild = member.guild_info;
    // A guild id of 0 hides this part, though its icon, flag and name are still set below.
    guildObject->SetActive(guild.guild_id != 0);
    GuildModel::SetRankIcon(guild.guild_authlevel, guildRankIcon, guildRankLabel);
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildNameLabel, GuildFlagTableHelper::Get(guild.guild_flag_id),
                                      guild.guild_name);

    recordLabel->text = WarModel::GetBattleRecordString2(member.record.win_count, member.record.lose_count);
    rankingPointLabel->text = AmountText(member.score);
    bpLabel->text = AmountText(member.bp);
    aliveCharacterCountObject->SetActive(isEnemy);
    aliveCharacterCountLabel->text =
        WarModel::GetRemaingingPeopleString(member.chara_count_info.live_count, member.chara_count_info.total_count);
    const auto& effect = member.effect;
    // Needs both an enemy and a passive code other than 0; an ally's effect stays hidden.
    buffEffectObject->SetActive(isEnemy && effect.passive_code);
    buffEffect->Show(effect.passive_code, effect.effect_id, effect.enable);
}
void UIWarPlayerListCell::OnClickShowDefenseDeck() {
    WarModel::Get().RequestMemberDefenseTeamDeck(defensePlayerId_);
}

void UIWarPlayerListWindow::ShowPlayerList(const std::string& groupName, std::uint32_t species,
                                           const Members& members) {
    const auto side = WarModel::ConvSvSpeciesToClSpecies(species);
    group->Show(side, groupName);
    // Whatever isn't the ally's species counts as enemy, so the model must know the ally group
    // before this call.
    const bool isEnemy = side != WarModel::Get().AllyGroupSpecies;
    // The flag is captured by value, so a cell can still be filled after this method has returned.
    rows_.Show(*playerListTableView, playerListCell, members,
               [=](UIWarPlayerListCell& cell, const auto& member) { cell.Set(member, isEnemy); });
}
