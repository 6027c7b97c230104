/*
 * Drives the guild window: seven tab pages, the badges on their buttons, and the ways in from the
 * game menu. Open takes a snapshot of membership in isJoin, fits the buttons to it, shows the Info
 * page and then asks the server for what is still unknown. From OnShown on, changes in GuildModel
 * come back through the handlers here, which compare them with that snapshot. Tabs() builds the
 * table that ties each GuildTabType to its page, and ToggleTo uses it to show one page and fill
 * it.
 */
#include "UIGuildWindow.h"

#include <algorithm>

#include "UIGuildApplyDialog.h"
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
#include "ui/widgets/ShowTab.h"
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
        // The hold ends with this block, whether the main window came or the patience of ten
        // seconds ran out. After a timeout the routine ends here, so neither the guild window nor
        // then follows.
        const FlagHold noTutorials(TutorialManager::DisableMenuTutorial);
        bool isThere = false;
        // Handed over with the callback as its owner. The callback refers to isThere on this
        // frame, so the waiter is declared after it and is destroyed first.
        const Waiter waiter;
        menu->OpenMainWindow({&waiter, [&](WindowBase&) { isThere = true; }});
        if (!co_await Until([&] { return isThere; }, kPatience))
            co_return;
    }
    menu->OpenGuild();
    WindowManager::PerformedToWindow<UIGuildWindow>(WindowIndex::GuildWindow, [then](UIGuildWindow& window) {
        // Info comes before then, so a caller's then may still switch to another tab or open
        // something on top.
        window.ToggleToInfo();
        then();
    });
}
void UIGuildWindow::OpenBehindMenu(const Callback<>& then) {
    // The lambda keeps its own copy of then, as the caller's reference may be gone when the menu
    // is there.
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
    // Asked before the base class opens it, since afterwards the answer would be yes in any case.
    // A second Open keeps the chosen tab.
    const bool isNew = !IsOpen();
    WindowBase::Open();
    if (!isNew)
        return;
    SetTabRoot();
    ToggleToInfo();
    SetBbsBadge(false);
    SetHistoryBadge(false);
    // SetTabRoot has just set isJoin, so it must run before this. A guildless player whose flag is
    // already here is told at once; one without it has the flag requested, and ShowExpelled
    // follows when the model reports it.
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
    // The flag is cleared in the model and in the player's own data by the dialog's callback, not
    // when the dialog opens. Either one left standing could bring the message back.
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

struct UIGuildWindow::Tab {
    Component* page;
    std::function<void()> fill;  // whenever it is shown
    bool isForMembers = false;
};
std::vector<UIGuildWindow::Tab> UIGuildWindow::Tabs() {
    using ListType = UIGuildHistory::ListType;
    constexpr bool kForMembers = true;
    const auto& guild = GuildModel::Get().GuildInfo;
    // Zero stands for no guild. The lambda below copies the level, so a table is good for one use,
    // and ToggleTo builds a new one each time.
    const std::uint32_t level = guild ? guild->GuildLevel : 0;
    return {{uiGuildInfo.Get(), [this] { uiGuildInfo->Setup(); }},
            {uiGuildPrivilege.Get(), [=, this] { uiGuildPrivilege->Setup(level); }, kForMembers},
            {uiGuildSearch.Get(), [this] { uiGuildSearch->Setup(); }},
            {uiGuildBbs.Get(), [this] { uiGuildBbs->Setup(ListType::comment); }, kForMembers},
            {uiGuildHistory.Get(), [this] { uiGuildHistory->Setup(ListType::notify); }, kForMembers},
            {uiGuildMissionSelect.Get(), [this] { uiGuildMissionSelect->Setup(); }},
            {uiGuildMaintenance.Get(), [this] { uiGuildMaintenance->Setup(); }}};
}

void UIGuildWindow::SetTabRoot() {
    isJoin = GuildModel::Get().IsBelongingGuild();
    std::size_t next = 0;
    // Buttons and table are matched by position alone. Without a guild, Privilege, Bbs and History
    // go, which leaves four of the seven.
    for (const Tab& tab : Tabs())
        tabs[next++].GetObject().SetActive(isJoin || !tab.isForMembers);
    OnRequests();
}
void UIGuildWindow::OnGuildChanged() {
    const auto& model = GuildModel::Get();
    // An update that leaves membership as it was must not throw the player back to the Info tab.
    if (isJoin == model.IsBelongingGuild())
        return;
    SetTabRoot();
    ToggleToInfo();
    // GuildInfo may be read here because isJoin, tested first, says that there is a guild. The
    // rest is for a player whose own request to this guild has been accepted while he was still
    // looking at others.
    if (!isJoin || !model.OwnedGuildRequestInfoDict.Contains(model.GuildInfo->GuildId))
        return;
    CommonDialogManager::ForceClose();  // he may be about to join another one
    if (const auto application = WindowManager::GetWindow<UIGuildApplyDialog>(); application && application->IsOpen())
        application->Close();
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
    // Membership may have changed since the buttons were set, so they are put right before a page
    // is shown.
    if (isJoin != GuildModel::Get().IsBelongingGuild())
        SetTabRoot();
    currentTab = tab;
    ShowTab(tabs, tab);
    // The table must stay alive until fill has run, as shown points into it. For Search, value 2,
    // the third entry is taken; its page is activated before it is filled.
    const auto all = Tabs();
    const Tab& shown = all[static_cast<std::size_t>(tab)];
    for (const Tab& other : all)
        other.page->GetObject().SetActive(&other == &shown);
    shown.fill();
}
void UIGuildWindow::SetupMaintenance() {
    // Another page needs nothing now, since ToggleTo fills this one anyway when it is next shown.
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
    // Each call makes a new copy from the template, so effects of quick contributions can run side
    // by side.
    auto& effect = uiGuildEffectContribute.Copy(effectRoot);
    effect.GetObject().SetPosition(drawPos.Position());
    effect.GetObject().SetActive(true);
    effect.Setup(contribute, guildPoint);
}
void UIGuildWindow::ShowPart(int part, bool on) {
    // The page's method asks whether to hide, so on is turned round: on = false hides the
    // currency. Other parts go to the shared display switch.
    if (static_cast<GuildWindowPart>(part) == GuildWindowPart::HideGuildCurrency)
        uiGuildInfo->HideGuildCurrency(!on);
    else
        TemporirityDisplay(on);
}
