#include "UIGuildInviteDialog.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/target_field_player_information_struct.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildInviteDialog);

using namespace Norwend::Zoz;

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
    if (!memberInfo || !NetworkManager::ExistSender())
        return;
    question_.Ask(&GuildQuestion::DispatcherClient::A2C_guild_invite_result, this, &Me::OnInvited,
                  [this](auto& sender) {
                      sender.C2A_request_guild_invite(memberInfo->AccountId, memberInfo->AccountName,
                                                      NgwordTableHelper::AnalysisNGWord(commentInput->Value()), 0);
                  });
    OnClickCancel();
}
void UIGuildInviteDialog::OnInvited(std::uint32_t accountId, std::uint32_t result, std::uint32_t flag) {
    if (!GuildQuestion::IsAbout(memberInfo->AccountId, accountId, result) || flag)
        return;
    question_.Done();
    CommonDialogManager::Open_Ok(
        TextOf(result ? "DIC_GUILD_DIALOG_SEND_INVITE_NG" : "DIC_GUILD_DIALOG_SEND_INVITE_OK"));
}
void UIGuildInviteDialog::OnClickCancel() {
    Close();
    OpenPreviousWindow();
}
