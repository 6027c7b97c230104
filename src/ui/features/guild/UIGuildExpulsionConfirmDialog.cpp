#include "UIGuildExpulsionConfirmDialog.h"

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildExpulsionConfirmDialog);

using Norwend::Zoz::TextOf;

void UIGuildExpulsionConfirmDialog::SetUp(const UIGuildMemberCell::Member& member) {
    memberInfo = member;
    uiGuildMemberCell->SetUp(member, UIGuildMemberCell::CellType::Member, true);
}
void UIGuildExpulsionConfirmDialog::OnClickConfirm() {
    if (memberInfo)
        question_.Ask(&GuildQuestion::DispatcherClient::A2C_guild_member_leave_result, this, &Me::OnMemberLeft,
                      [this](auto& sender) { sender.C2A_request_guild_leave(memberInfo->AccountId); });
    Close();
}
void UIGuildExpulsionConfirmDialog::OnMemberLeft(std::uint32_t accountId, std::uint32_t result) {
    using State = Norwend::Network::mission_protocol::enum_result_state;
    if (!GuildQuestion::IsAbout(memberInfo->AccountId, accountId, result))
        return;
    question_.Done();
    const char* key = !result                                         ? "DIC_GUILD_DIALOG_LEAVE_OK"
                      : result == State::error_guild_in_enigma_season ? "DIC_GUILD_DIALOG_LEAVE_NG_DURING_ENIGMA"
                                                                      : "DIC_GUILD_DIALOG_LEAVE_NG";
    CommonDialogManager::Open_Ok(FormatText(TextOf(key), memberInfo->Name));
}
