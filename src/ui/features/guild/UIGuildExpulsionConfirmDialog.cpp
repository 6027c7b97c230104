#include "UIGuildExpulsionConfirmDialog.h"

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildExpulsionConfirmDialog);

using Norwend::Zoz::TextOf;

void UIGuildExpulsionConfirmDialog::SetUp(const UIGuildMemberCell::Member& member) {
    memberInfo = member;
    uiGuildMemberCell->SetUp(member, UIGuildMemberCell::CellType::Member, true);
}
void UIGuildExpulsionConfirmDialog::OnClickConfirm() {
    Start(Expel());
}
Routine UIGuildExpulsionConfirmDialog::Expel() {
    using State = Norwend::Network::mission_protocol::enum_result_state;
    const Norwend::Models::Answer answer = Norwend::Models::GuildModel::Leave(memberInfo->AccountId);
    co_await answer;
    if (answer.Worked({{State::error_guild_in_enigma_season, "DIC_GUILD_DIALOG_LEAVE_NG_DURING_ENIGMA"}},
                      "DIC_GUILD_DIALOG_LEAVE_NG"))
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_GUILD_DIALOG_LEAVE_OK"), memberInfo->Name));
    Close();
}
