#pragma once
#include "GuildApplicant.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;
class UIGuildCellView;
class UIGuildMember;
class UIGuildPrivilege;

// Any guild, as everybody may see it.
class UIGuildDetailWindow : public WindowBase {
public:
    static void Show(std::uint32_t guildId);
    void Setup(std::uint32_t guildId);
    void Close() override;

private:
    using Guild = Norwend::Network::mission_protocol::guild_data_information_struct;
    using Setting = Norwend::Network::mission_protocol::guild_setting_information_struct;
    enum Tab { Info, Member, Privilege };

    void OnShown() override;
    Routine Load(std::uint32_t guildId);
    void OnRecvGetGuildDataByID(const Guild& guild, const Setting& setting);
    void OnUpdateOtherGuildMemberInfo();
    void OnChangeTab();
    void ShowTab(Tab tab);
    void ShowJoinButton();
    void OnOwnGuild();
    void OnClickApply();
    void OnClickClose();

    Bound<UIGuildCellView> uiGuildDetailInfo{"uiGuildDetailInfo"};
    Bound<UIGuildMember> uiGuildMember{"uiGuildMember"};
    Bound<UIGuildPrivilege> uiGuildPrivilege{"uiGuildPrivilege"};
    BoundList<Toggle> tabs{"tabs", 3};  // in the order of Tab
    Bound<Button> joinButton{"joinButton"};
    Bound<Label> joinButtonLabel{"joinButtonLabel"};
    Handler onChangeTab_{"OnChangeTab", this, &UIGuildDetailWindow::OnChangeTab, Absent};
    Handler onClickApply_{"OnClickApply", this, &UIGuildDetailWindow::OnClickApply, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildDetailWindow::OnClickClose};
    WhileShown screen_{
        this,
        {WindowIndex::GuildWindow, WindowIndex::GuildMemberWindow, WindowIndex::WarMenuWindow,
         WindowIndex::CharacterWindow, FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::ColosseumMenu,
         WindowIndex::EnigmaOrderListWindow, WindowIndex::ColosseumEventRankingWindow, WindowIndex::InventoryWindow,
         WindowIndex::AdvancedInventoryWindow, WindowIndex::OthersPopupMenuWindow, WindowIndex::PresentBoxWindow,
         WindowIndex::FriendWindow, WindowIndex::MailMainWindow, WindowIndex::RaidBossListMenu,
         WindowIndex::FishingRankingWindow, WindowIndex::ExpandMap}};

    std::uint32_t otherGuildId = 0;
    Norwend::Models::GuildInfo guildInfo;
    Norwend::Models::GuildSettingInfo guildSettingInfo;
    GuildApplicant applicant_{*this};
};
