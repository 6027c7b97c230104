/*
 * Declares a window of five tabs, each with a bound part of its own, around one current tab held
 * in tab_. CloseAll goes through ShowTab with None, so "no tab" is a value of the same state as
 * the tabs themselves and needs no flag beside it.
 */
#pragma once
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UIFieldPartyPartCreate;
class UIFieldPartyPartExplorer;
class UIFieldPartyPartIvite;
class UIFieldPartyPartManagement;
class UIFieldPartyPartOption;

// The player's party, and the ways to one. Which tabs can be seen follows from whether he is in one.
class UIFieldPartyWindow : public WindowBase {
public:
    static void ForceOpenPartyListWindow();  // straight to the parties that look for members

    void OnClickTabManagement();
    void OnClickTabExplorer();
    void OnCliclTabInvite();
    void OnClickTabCreate();
    void OnClickTabOption();
    Ref<UIFieldPartyPartExplorer> GetExplorerView() const;
    void Close() override;

private:
    // The values follow the order of the toggles, so a tab can serve as an index into the list.
    // None comes last and equals 5, one past the last toggle, and must not be used as an index.
    enum Tab { Management, Explorer, Invite, Create, Option, None };
    void OnShown() override;
    void OnHidden() override;
    Routine RequestPartyInfo();
    void CloseAll() { ShowTab(None); }
    void ShowTab(Tab tab);
    bool Allow(bool isAllowed, const char* refusal);
    void OnChangeTab();
    void OnClickClose();

    Bound<UIFieldPartyPartManagement> managementePart{"managementePart"};
    Bound<UIFieldPartyPartExplorer> explorerPart{"explorerPart"};
    Bound<UIFieldPartyPartIvite> memberSearchPart{"memberSearchPart"};
    Bound<UIFieldPartyPartCreate> createPart{"createPart"};
    Bound<UIFieldPartyPartOption> optionPart{"optionPart"};
    BoundList<Toggle> tabs{"tabs", 5};  // in the order of Tab
    Handler onChangeTab_{"OnChangeTab", this, &UIFieldPartyWindow::OnChangeTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIFieldPartyWindow::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};
    // Until a tab is shown no tab counts as the current one.
    Tab tab_ = None;
};
