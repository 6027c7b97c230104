#pragma once
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class UIIcon;

using GuildFlag = Ptr<const NorwendData::GuildFlagData>;

// A flag that a guild can have.
class UIGuildFlagCell : public NorwendBehaviour {
public:
    void SetUp(GuildFlag flag, const Callback<GuildFlag>& onClick);

private:
    void OnClickFlag() { onClick_(guildFlagData); }
    Bound<UIIcon> Icon{"Icon"};
    Handler onClickFlag_{"OnClickFlag", this, &UIGuildFlagCell::OnClickFlag, Absent};
    GuildFlag guildFlagData;
    Callback<GuildFlag> onClick_;
};

// The player chooses the flag of his guild; whoever has asked hears it.
class UIGuildFlagWindow : public WindowBase {
public:
    void Setup(const Callback<GuildFlag>& onChosen);

private:
    void Open() override;
    void OnClickGuildFlag(GuildFlag flag);
    void OnClickClose() { Close(); }
    Bound<CarouselTableView> uiTable{"uiTable"};
    Template<UIGuildFlagCell> baseUiGuildFlagCell{"baseUiGuildFlagCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildFlagWindow::OnClickClose};
    TableRows<GuildFlag, UIGuildFlagCell> rows_;
    Callback<GuildFlag> onChosen_;
};
