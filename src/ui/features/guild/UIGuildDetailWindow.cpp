#include "UIGuildDetailWindow.h"

#include "UIGuildCellView.h"
#include "UIGuildMember.h"
#include "UIGuildPrivilege.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/guild_data_information_struct.h"
#include "protocol/guild_setting_information_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildDetailWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

void UIGuildDetailWindow::Show(std::uint32_t guildId) {
    WindowManager::CreateAndOpen<UIGuildDetailWindow>([=](UIGuildDetailWindow& window) { window.Setup(guildId); });
}

void UIGuildDetailWindow::OnShown() {
    auto& model = GuildModel::Get();
    Follow(model.OnUpdateOtherGuildMemberInfoDict, &UIGuildDetailWindow::OnUpdateOtherGuildMemberInfo);
    Follow(model.OnUpdateOwnedGuildRequestInfoDict, &UIGuildDetailWindow::ShowJoinButton);
    Follow(model.OnUpdateGuildInfoDict, &UIGuildDetailWindow::OnOwnGuild);
    Follow(Norwend::Models::UserFlagModel::Get().OnUpdateFlags, &UIGuildDetailWindow::ShowJoinButton);
    ShowJoinButton();
}
void UIGuildDetailWindow::Setup(std::uint32_t guildId) {
    otherGuildId = guildId;
    guildInfo = {};
    guildSettingInfo = {};
    GuildModel::Get().OtherGuildMemberInfoDict.Clear();  // of the one before
    ShowTab(Info);
    Start(Load(guildId));
    ClosePreviousWindow();
}
Routine UIGuildDetailWindow::Load(std::uint32_t guildId) {
    const auto answer = GuildModel::AskGuild(guildId);
    co_await answer;
    if (answer && guildId == otherGuildId)
        OnRecvGetGuildDataByID(std::get<0>(*answer), std::get<1>(*answer));
}
void UIGuildDetailWindow::OnRecvGetGuildDataByID(const Guild& guild, const Setting& setting) {
    guildInfo = Norwend::Models::GuildInfo(guild);
    guildSettingInfo = Norwend::Models::GuildSettingInfo(setting);
    ShowTab(Info);
}

// ---- Joining

void UIGuildDetailWindow::ShowJoinButton() {
    const bool canJoin = guildInfo.GuildId && !GuildModel::Get().IsBelongingGuild();
    const auto offer = GuildApplicant::OfferOf(guildInfo, guildSettingInfo.Permit);
    UIUtility::SetActive(joinButton, canJoin);
    joinButtonLabel->text = TextOf(offer.key);
    WhyGrey::EnableButton(
        joinButton, offer.isOpen && TutorialManager::IsTutorialEnd(Norwend::Models::UserFlagKey::IndexTutorialGuild),
        offer.isOpen ? "DIC_WHY_GUILD_LESSON" : offer.why);
}
// It may have taken the player in meanwhile, who counts among its members then.
void UIGuildDetailWindow::OnOwnGuild() {
    const auto own = GuildModel::Get().GuildInfo;
    if (own && own->GuildId == guildInfo.GuildId) {
        guildInfo = *own;
        uiGuildDetailInfo->Setup(guildInfo, guildSettingInfo, guildSettingInfo.Comment);
    }
    ShowJoinButton();
}
void UIGuildDetailWindow::OnClickApply() {
    applicant_.Apply(guildInfo, guildSettingInfo);
}

// ---- Tabs

void UIGuildDetailWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs))
        ShowTab(*tab);
}
void UIGuildDetailWindow::ShowTab(Tab tab) {
    ::ShowTab(tabs, tab, {uiGuildDetailInfo.Get(), uiGuildMember.Get(), uiGuildPrivilege.Get()});
    ShowJoinButton();
    if (tab == Info)
        uiGuildDetailInfo->Setup(guildInfo, guildSettingInfo, guildSettingInfo.Comment);
    else if (tab == Privilege)
        uiGuildPrivilege->Setup(guildInfo.GuildLevel);
    else {
        OnUpdateOtherGuildMemberInfo();
        GuildModel::RequestMembersOf(otherGuildId);
    }
}
void UIGuildDetailWindow::OnUpdateOtherGuildMemberInfo() {
    if (uiGuildMember->GetObject().IsActive())
        uiGuildMember->Setup(UIGuildMemberCell::CellType::OtherGuildMember);
}

void UIGuildDetailWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
void UIGuildDetailWindow::Close() {
    WindowBase::Close();
    ClearAction();
}
