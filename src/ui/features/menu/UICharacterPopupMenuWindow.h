/*
 * Declares the character menu: its badges, the filters over locked entries, and a named handler
 * for each button. The handlers are members that point to private methods, so the buttons need no
 * public functions. From outside, a caller can set OnWindowTransition to learn which window comes
 * next, and other menus can use SetUpLibrary without having this one.
 */
#pragma once
#include "models/inventory/ItemInventoryModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Declarations are enough, because the header only refers to these types; the source file includes
// what it needs to use them.
class CharacterWindow;
class Toggle;
class UICharacterLibraryWindow;
class UINotificationBadgeController;
class UINumberBadgeController;

// The small menu of the characters: a button for each page of their window, with badges for what can be done there.
class UICharacterPopupMenuWindow : public WindowBase {
public:
    Callback<WindowBase&> OnWindowTransition;  // hears of the next window that a button opens, once

    static void SetUpLibrary(UICharacterLibraryWindow& library);  // as the menus open it

private:
    void OnShown() override;
    void OnHidden() override;
    void UpdateBadge();
    void ShowLimitBreaks();
    void OnUpdateLimitBreaks() { ShowLimitBreaks(); }
    void UpdateMenuButton();

    // showPage chooses the page and nothing else: enabling the library switch and leaving the menu
    // are done here for all pages alike.
    void LeadToCharacters(void (*showPage)(CharacterWindow& window));
    // The common last step for page buttons and library. It closes this menu, so what still needs
    // the menu open has to come before it.
    void Leave(WindowBase& window);
    void OnClickCellTeamOrganization();
    void OnClickCellAbility();
    void OnClickCellLevelUp();
    void OnClickCellEquipment();
    void OnClickCellEvolution();
    void OnClickCellSkill();
    void OnClickCellLimitBreak();
    void OnClickCellCharaMonsterBook();
    void OnClickLockedTeams();
    void OnClickLockedEvolution();
    void OnClickLockedLimitBreak();
    void OnClickClose();
    void OnCheckNotDisplayForever();

    // They lie over what is still locked, and tell when it opens.
    Bound<SceneObject> evolutionDisableFilter{"evolutionDisableFilter"},
        overLimitDisableFilter{"overLimitDisableFilter"}, teamFormationDisableFilter{"teamFormationDisableFilter"};
    Bound<UINumberBadgeController> statusBadgeController{"statusBadgeController"};
    Bound<UINotificationBadgeController> equipmentBadgeController{"equipmentBadgeController"};
    Bound<UINumberBadgeController> evolutionBadgeController{"evolutionBadgeController"},
        limitBreakBadgeController{"limitBreakBadgeController"};
    // The opposite of the stored setting NeedDisplayCharacterMenuPopup.
    Bound<Toggle> checkBok{"checkBok"};  // the menu isn't wanted any more

    using Me = UICharacterPopupMenuWindow;
    Handler onClickTeam_{"OnClickCellTeamOrganization", this, &Me::OnClickCellTeamOrganization};
    Handler onClickAbility_{"OnClickCellAbility", this, &Me::OnClickCellAbility};
    Handler onClickLevelUp_{"OnClickCellLevelUp", this, &Me::OnClickCellLevelUp};
    Handler onClickEquipment_{"OnClickCellEquipment", this, &Me::OnClickCellEquipment};
    Handler onClickEvolution_{"OnClickCellEvolution", this, &Me::OnClickCellEvolution};
    Handler onClickSkill_{"OnClickCellSkill", this, &Me::OnClickCellSkill};
    Handler onClickLimitBreak_{"OnClickCellLimitBreak", this, &Me::OnClickCellLimitBreak};
    Handler onClickBook_{"OnClickCellCharaMonsterBook", this, &Me::OnClickCellCharaMonsterBook};
    Handler onClickLockedTeams_{"OnClickLockedTeams", this, &Me::OnClickLockedTeams},
        onClickLockedEvolution_{"OnClickLockedEvolution", this, &Me::OnClickLockedEvolution},
        onClickLockedLimitBreak_{"OnClickLockedLimitBreak", this, &Me::OnClickLockedLimitBreak};
    Handler onCheckNotDisplayForever_{"OnCheckNotDisplayForever", this, &Me::OnCheckNotDisplayForever, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    // No method refers to it: as a member made with this window, it ties the closed field menu bar
    // to the time the window is shown.
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};
};
