/*
 * Turns the server's record of a team member into what the boss screens show. In a party, the
 * person comes from the party's own data; alone, Myself builds him from the field, the guild and
 * the active team. A team named in the record then replaces the one found that way.
 */
#include "LegendaryBossDisplayFormationInfo.h"

#include "field/scene/FieldManager.h"
#include "models/formation/BattleFormationModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/enum_legendaryboss_team_member_status.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using Status = Norwend::Network::mission_protocol::enum_legendaryboss_team_member_status;

// Who is alone is known from the field, with the team that he walks with.
static FieldPartyMemberInfo Myself() {
    const auto field = Norwend::Zoz::FieldManager::GetInstance();
    FieldPartyMemberInfo self = field && field->Self ? FieldPartyMemberInfo(*field->Self) : FieldPartyMemberInfo();
    if (const auto& guild = GuildModel::Get(); guild.IsBelongingGuild())
        self.guildInfo.emplace(guild.GuildInfo->GuildId, guild.GuildInfo->GuildName,
                               guild.GuildSettingInfo ? guild.GuildSettingInfo->FlagID : 0);
    if (const auto team = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam()) {
        self.FormationCode = team->FormationCode;
        // Slots without a character are skipped, so the list has no gaps and its positions needn't
        // match the slots.
        for (const auto& slot : team->FormationSlots)
            if (const auto character = slot.InventoryInfo())
                self.PartyCharacters.push_back({character->ItemCode, character->Level});
    }
    return self;
}

LegendaryBossDisplayFormationInfo::LegendaryBossDisplayFormationInfo(
    const Norwend::Network::mission_protocol::legendaryboss_team_member_struct& record)
    : Status(record.status) {
    if (const auto& party = FieldPartyModel::Get().fieldPartyInfo) {
        IsSelf = record.accountid == UserInfoModel::Get().AccountId;
        IsPartyLeader = record.accountid == party->LeaderId;
        // If the party doesn't know the account, Member keeps its defaults.
        if (const auto member = party->GetMember(record.accountid))
            Member = *member;
    } else {
        // Without a party the record can only be the player's own, and he leads himself.
        IsSelf = IsPartyLeader = true;
        Member = Myself();
    }
    // Has to come after Member is filled, which would overwrite it. With formation code 0 the team
    // found above stays.
    if (record.formation.formation_code) {
        Member.FormationCode = record.formation.formation_code;
        Member.PartyCharacters = record.formation.characters;
    }
}
bool LegendaryBossDisplayFormationInfo::IsReady() const {
    // The leading colons reach the alias of this file, because the field Status hides it here.
    return Status == ::Status::ready;
}
bool LegendaryBossDisplayFormationInfo::MayFight() const {
    return IsReady() || Status == ::Status::ready_wait;
}
