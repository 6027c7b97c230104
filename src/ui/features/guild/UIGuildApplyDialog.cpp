/*
 * Shows a guild, offers a ready-made text to edit, and hands the words to whoever opened the
 * dialog; it sends nothing to the server itself.
 */
#include "UIGuildApplyDialog.h"

#include "UIGuildCellView.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/TextOf.h"

COMPONENT(UIGuildApplyDialog);

void UIGuildApplyDialog::SetUp(const Norwend::Models::GuildInfo& guild,
                               const Norwend::Models::GuildSettingInfo& setting,
                               const Callback<const std::string&>& onOk) {
    uiGuildCell->Setup(guild, setting, setting.Comment);
    commentInput->SetValue(Norwend::Zoz::TextOf("DIC_GUILD_INIT_APPLY_COMMENT"));
    okCallback = onOk;
    ClosePreviousWindow();
}
void UIGuildApplyDialog::OnClickSend() {
    // The text is read and handed over before the dialog closes.
    okCallback(commentInput->Value());
    Close();
}
