#include "UIGuildFlagWindow.h"

#include "engine/ComponentType.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/lookups/Guilds.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIGuildFlagCell);
COMPONENT(UIGuildFlagWindow);

void UIGuildFlagCell::SetUp(GuildFlag flag, const Callback<GuildFlag>& onClick) {
    guildFlagData = flag;
    onClick_ = onClick;
    Icon->Set(flag->icon);
}

void UIGuildFlagWindow::Open() {
    WindowBase::Open();
    rows_.Show(*uiTable, baseUiGuildFlagCell,
               Norwend::Zoz::AllRows(Norwend::Zoz::GuildFlagTableHelper::GuildFlagTable()),
               [this](UIGuildFlagCell& cell, const GuildFlag& flag) {
                   cell.SetUp(flag, {this, &UIGuildFlagWindow::OnClickGuildFlag});
               });
}
void UIGuildFlagWindow::Setup(const Callback<GuildFlag>& onChosen) {
    onChosen_ = onChosen;
}
void UIGuildFlagWindow::OnClickGuildFlag(GuildFlag flag) {
    onChosen_(flag);
    Close();
}
