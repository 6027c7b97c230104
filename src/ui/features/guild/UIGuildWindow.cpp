#include "UIGuildWindow.h"

#include <algorithm>

#include "UIGuildEffectContribute.h"
#include "UIGuildHistory.h"
#include "UIGuildInfo.h"
#include "UIGuildMaintenance.h"
#include "UIGuildMissionSelect.h"
#include "UIGuildPrivilege.h"
#include "UIGuildSearch.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/guild/GuildModel.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIGuildWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

Ref<UIGuildWindow> UIGuildWindow::GetInstance() {
    return WindowManager::GetWindow<UIGuildWindow>();
}

// ---- Opening

// The menu's own window opens first, and teaches nothing on the way.
static Routine LeadFromMenu(Ref<UIGameMenu> menu, Callback<> then) {
    constexpr float kPatience = 10;
    {
        const FlagHold noTutorials(TutorialManager::DisableMenuTutorial);
        bool isThere = false;
        const Waiter waiter;
        menu->OpenMainWindow({&waiter, [&](WindowBase&) { isThere = true; }});
        if (!co_await Until([&] { return isThere; }, kPatience))
            co_return;
    }
    menu->OpenGuild();
    WindowManager::PerformedToWindow<UIGuildWindow>(WindowIndex::GuildWindow, [then](UIGuildWindow& window) {
        window.ToggleToInfo();
        then();
    });
}
void UIGuildWindow::OpenBehindMenu(const Callback<>& then) {
    WindowManager::ShowGameMenu([then](UIGameMenu& menu) { menu.Start(LeadFromMenu(menu, then)); });
}

void UIGuildWindow::OnShown() {
    auto& model = GuildModel::Get();
    Follow(model.OnUpdateGuildInfoDict, &Me::OnGuildChanged);
    Follow(model.OnUpdateGuildRequestInfoDict, &Me::OnRequests);
    Follow(model.OnUpdateOwnedGuildInviteRequestInfoDict, &Me::OnRequests);
    Follow(model.OnUpdateGuildItemRequestHistoryInfoList, &Me::OnUpdateGuildItemRequestHistoryInfoList);
    Follow(model.OnUpdateBeKickoutGuildFlag, &Me::ShowExpelled);
}
static bool IsExpelled() {  // and hasn't been told
    const auto self = Norwend::Models::TheField::Self();
    return self && self->PlayerInfo.be_kickout_guild_flag;
}
void UIGuildWindow::Open() {
    const bool isNew = !IsOpen();
    WindowBase::Open();
    if (!isNew)
        return;
    SetTabRoot();
    ToggleToInfo();
    SetBbsBadge(false);
    SetHistoryBadge(false);
    const bool isAlone = !isJoin, isExpelled = isAlone && IsExpelled();
    if (isExpelled)
        ShowExpelled();
    if (isAlone && !isExpelled)
        GuildModel::RequestKickoutFlag();
    else if (!isAlone)
        GuildModel::RequestAllRequests();
    GuildModel::RequestItemHistory();
}
void UIGuildWindow::Close() {
    WindowBase::Close();
    ClearAction();
}

// The player hears once that his guild has sent him away.
void UIGuildWindow::ShowExpelled() {
    if (!IsExpelled())
        return;
    const auto told = [] {
        GuildModel::ForgetKickout();
        if (const auto self = Norwend::Models::TheField::Self())
            self->SetBeKickoutFlag(false);
    };
    CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_BE_KICKOUT_MSG"), {this, told});
}
void UIGuildWindow::OnUpdateGuildItemRequestHistoryInfoList() {
    if (!GuildModel::Get().GuildItemRequestHistoryInfoList.empty())
        WindowManager::CreateAndOpen(WindowIndex::GuildItemSupportResultWindow);
}

// ---- Tabs

void UIGuildWindow::SetTabRoot() {
    using enum GuildTabType;
    constexpr GuildTabType kForMembers[] = {Privilege, Bbs, History};
    isJoin = GuildModel::Get().IsBelongingGuild();
    for (const GuildTabType tab : kForMembers)
        tabs[static_cast<std::size_t>(tab)].GetObject().SetActive(isJoin);
    OnRequests();
}
void UIGuildWindow::OnGuildChanged() {
    if (isJoin == GuildModel::Get().IsBelongingGuild())
        return;
    SetTabRoot();
    ToggleToInfo();
}
void UIGuildWindow::OnRequests() {
    guildMaintenanceBadgeController->SetNumber(static_cast<int>(GuildModel::GetNewGuildRequestNum()));
    guildSearchBadgeController->SetNumber(static_cast<int>(GuildModel::GetNewGuildInviteRequestNum()));
}

void UIGuildWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<GuildTabType>(tabs))
        ToggleTo(*tab);
}
void UIGuildWindow::ToggleTo(GuildTabType tab) {
    if (isJoin != GuildModel::Get().IsBelongingGuild())
        SetTabRoot();
    currentTab = tab;
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        const bool isShown = i == static_cast<std::size_t>(tab);
        tabs[i].Set(isShown, false);
        contents[i].SetActive(isShown);
    }
    using enum GuildTabType;
    const auto& guild = GuildModel::Get().GuildInfo;
    if (tab == Info)
        uiGuildInfo->Setup();
    else if (tab == Privilege)
        uiGuildPrivilege->Setup(guild ? guild->GuildLevel : 0);
    else if (tab == Search)
        uiGuildSearch->Setup();
    else if (tab == Bbs)
        uiGuildBbs->Setup(UIGuildHistory::ListType::comment);
    else if (tab == History)
        uiGuildHistory->Setup(UIGuildHistory::ListType::notify);
    else if (tab == Event)
        uiGuildMissionSelect->Setup();
    else if (tab == Member)
        uiGuildMaintenance->Setup();
}
void UIGuildWindow::SetupMaintenance() {
    if (currentTab == GuildTabType::Member)
        uiGuildMaintenance->Setup();
}
void UIGuildWindow::SetBbsBadge(bool isVisible) {
    guildBbsBadgeController->SetVisible(isVisible);
}
void UIGuildWindow::SetHistoryBadge(bool isVisible) {
    guildHistoryBadgeController->SetVisible(isVisible);
}

// ---- What else is shown

void UIGuildWindow::CreateContributeEffect(std::uint32_t contribute, std::uint32_t guildPoint, SceneObject& effectRoot,
                                           const SceneObject& drawPos) {
    auto& effect = uiGuildEffectContribute.Copy(effectRoot);
    effect.GetObject().SetPosition(drawPos.Position());
    effect.GetObject().SetActive(true);
    effect.Setup(contribute, guildPoint);
}
void UIGuildWindow::ShowPart(int part, bool on) {
    if (static_cast<GuildWindowPart>(part) == GuildWindowPart::HideGuildCurrency)
        uiGuildInfo->HideGuildCurrency(!on);
    else
        TemporirityDisplay(on);
}
