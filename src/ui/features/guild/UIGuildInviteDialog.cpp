#include "UIGuildInviteDialog.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/target_field_player_information_struct.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildInviteDialog);

using namespace Norwend::Zoz;

const char* UIGuildInviteDialog::WhyNot(std::uint32_t accountId, std::uint32_t guildId) {
    using Norwend::Models::GuildModel;
    const auto& guild = GuildModel::Get();
    if (!guild.IsBelongingGuild())
        return "DIC_WHY_INVITE_WITHOUT_GUILD";
    switch (guild.CheckInviteOk(Norwend::Models::UserInfoModel::Get().AccountId, accountId, guildId)) {
        case GuildModel::none:
            return nullptr;
        case GuildModel::member_full:
            return "DIC_GUILD_DIALOG_MEMBAR_FULL";
        case GuildModel::invited:
            return "DIC_GUILD_DIALOG_INVITED";
        case GuildModel::joined:
            return "DIC_GUILD_DIALOG_JOINED";
        default:
            return "DIC_GUILD_DIALOG_ONLY_ACE_HIGHER";
    }
}

void UIGuildInviteDialog::SetUp(
    const Norwend::Network::mission_protocol::target_field_player_information_struct& player) {
    const auto& info = player.player_info;
    const auto outsider = UIGuildMemberCell::Outsider::Make();
    outsider->SetData(info.account_id, info.account_name, info.account_level, player.guild_info.guild_id,
                      player.guild_info.guild_name, "", Norwend::Models::ToLocalDate(player.last_login.time),
                      player.last_login.logined, info.leader_character.code, info.leader_character.gender,
                      info.leader_character.level);
    SetUp(outsider);
}
void UIGuildInviteDialog::SetUp(const UIGuildMemberCell::Outsider& player) {
    memberInfo = player;
    uiGuildMemberCell->SetUp(player, UIGuildMemberCell::CellType::InviteConfirm, true);
    commentInput->SetValue(TextOf("DIC_GUILD_INIT_INVITE_COMMENT"));
    ClosePreviousWindow();
}

void UIGuildInviteDialog::OnClickSend() {
    if (memberInfo)
        Start(Invite());
}
Routine UIGuildInviteDialog::Invite() {
    const Norwend::Models::Answer answer = Norwend::Models::GuildModel::Invite(
        memberInfo->AccountId, memberInfo->AccountName, NgwordTableHelper::AnalysisNGWord(commentInput->Value()));
    co_await answer;
    if (answer.Worked({}, "DIC_GUILD_DIALOG_SEND_INVITE_NG"))
        CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_SEND_INVITE_OK"));
    if (answer.HasCome())  // else he may send it again
        OnClickCancel();
}
void UIGuildInviteDialog::OnClickCancel() {
    Close();
    OpenPreviousWindow();
}
