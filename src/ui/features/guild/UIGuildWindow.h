/*
 * Declares the guild window and the scene objects it is bound to. Callers reach it through
 * GetInstance or OpenBehindMenu and pick a page with the ToggleTo family, which all end in
 * ToggleTo. The page order is shared by GuildTabType, the table from Tabs() and the bound list of
 * buttons, so a new tab has to go into the same place in all three.
 */
#pragma once
#include "core/Instances.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Names are enough here, as the members only wrap these types. Code that calls into a page needs
// its full header.
class Toggle;
class UIGuildEffectContribute;
class UIGuildHistory;
class UIGuildInfo;
class UIGuildMaintenance;
class UIGuildMissionSelect;
class UIGuildPrivilege;
class UIGuildSearch;
class UINotificationBadgeController;
class UINumberBadgeController;

// The player's guild, and the way into one. Who belongs to none has fewer tabs.
class UIGuildWindow : public WindowBase, public WindowWithParts {
public:
    // The values serve as indexes, from Info = 0 to Member = 6, so they must stay without gaps.
    enum class GuildTabType { Info, Privilege, Search, Bbs, History, Event, Member };

    static Ref<UIGuildWindow> GetInstance();                  // while there is one
    static void OpenBehindMenu(const Callback<>& then = {});  // the game menu, which it closes to
    void Open() override;
    void Close() override;

    void ToggleToInfo() { ToggleTo(GuildTabType::Info); }
    void ToggleToSearch() { ToggleTo(GuildTabType::Search); }
    // The maintenance page sits under the tab called Member.
    void ToggleToMaintenance() { ToggleTo(GuildTabType::Member); }
    void ToggleTo(GuildTabType tab);
    void SetupMaintenance();  // the guild has changed under it

    void CreateContributeEffect(std::uint32_t contribute, std::uint32_t guildPoint, SceneObject& effectRoot,
                                const SceneObject& drawPos);
    void SetBbsBadge(bool isVisible);
    void SetHistoryBadge(bool isVisible);
    void ShowPart(int part, bool on) override;

private:
    void OnShown() override;
    void OnChangeTab();
    void SetTabRoot();
    void OnGuildChanged();
    void OnRequests();
    void ShowExpelled();
    void OnUpdateGuildItemRequestHistoryInfoList();
    void OnClickClose() { Close(); }

    struct Tab;
    std::vector<Tab> Tabs();  // in the order of GuildTabType and of the buttons
    BoundList<Toggle> tabs{"tabs", 7};
    Bound<UIGuildInfo> uiGuildInfo{"uiGuildInfo"};
    Bound<UIGuildPrivilege> uiGuildPrivilege{"uiGuildPrivilege"};
    Bound<UIGuildSearch> uiGuildSearch{"uiGuildSearch"};
    // One component type serves two pages: the first is set up with the comment list, the second
    // with the notify list.
    Bound<UIGuildHistory> uiGuildBbs{"uiGuildBbs"}, uiGuildHistory{"uiGuildHistory"};
    Bound<UIGuildMissionSelect> uiGuildMissionSelect{"uiGuildMissionSelect"};
    Bound<UIGuildMaintenance> uiGuildMaintenance{"uiGuildMaintenance"};
    Bound<UINumberBadgeController> guildSearchBadgeController{"guildSearchBadgeController"},
        guildMaintenanceBadgeController{"guildMaintenanceBadgeController"};
    Bound<UINotificationBadgeController> guildBbsBadgeController{"guildBbsBadgeController"},
        guildHistoryBadgeController{"guildHistoryBadgeController"};
    Template<UIGuildEffectContribute> uiGuildEffectContribute{"uiGuildEffectContribute"};
    using Me = UIGuildWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::GameMenu, WindowIndex::CharacterWindow}};

    GuildTabType currentTab = GuildTabType::Info;
    // Membership as it was when the buttons were last set, not as it is now. The difference from
    // the model is what tells OnGuildChanged and ToggleTo to call SetTabRoot, so nothing else
    // should write it.
    bool isJoin = false;
};
