/*
 * Runs the small character menu: on showing it fills the badges and the locks, and each page
 * button leads on to another window. Most buttons go through LeadToCharacters, which waits for the
 * character window, turns it to the page and then calls Leave; the library button prepares its own
 * window and ends in Leave as well. Leave tells the listener of the next window and closes the
 * menu. The setting that decides whether the menu is wanted is read on showing and on closing, and
 * written by the checkbox.
 */
#include "UICharacterPopupMenuWindow.h"

#include "UIGameMenu.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICharacterPopupMenuWindow);

void UICharacterPopupMenuWindow::OnShown() {
    // Only the limit break badge follows the anima while the menu is open; the other badges are
    // read once on each showing.
    Follow(ItemInventoryModel::Get().OnUpdateAnimaDic, &UICharacterPopupMenuWindow::OnUpdateLimitBreaks);
    UpdateBadge();
    UpdateMenuButton();
    // The setting says that the menu is wanted, the box that it isn't, hence the negation here and
    // in OnCheckNotDisplayForever.
    checkBok->Set(!Config::GetGameConfig().NeedDisplayCharacterMenuPopup.value(), false);
}

void UICharacterPopupMenuWindow::OnHidden() {
    ClearAction();
}

// ---- What can be done

void UICharacterPopupMenuWindow::UpdateBadge() {
    // Goes first, so that the count on the next line already reflects what it changes.
    BadgeManager::CheckUnnecessaryNewBadgeCharacter();
    statusBadgeController->SetNumber(BadgeManager::NewCharactersCount());
    UIUtility::SetVisibleBadge(equipmentBadgeController, BadgeManager::HavingUpperEquipmentCharacter());
    evolutionBadgeController->SetNumber(BadgeManager::EvolvableCharacteCount());
    ShowLimitBreaks();
}

// Apart from UpdateBadge, so that a change of anima needn't work out the other badges again.
void UICharacterPopupMenuWindow::ShowLimitBreaks() {
    limitBreakBadgeController->SetNumber(BadgeManager::LimitBreakableCharacterCount());
}

void UICharacterPopupMenuWindow::UpdateMenuButton() {
    // A set flag stands for a lock: it shows the filter over the button.
    const auto locks = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    UIUtility::SetActive(evolutionDisableFilter, locks->GetFlag(UserFlagKey::IndexMenuCharacterEvolution));
    UIUtility::SetActive(overLimitDisableFilter, locks->GetFlag(UserFlagKey::IndexMenuCharacterOverLimit));
    UIUtility::SetActive(teamFormationDisableFilter, locks->GetFlag(UserFlagKey::IndexMenuItemTeamFormation));
}

// ---- Its buttons

void UICharacterPopupMenuWindow::Leave(WindowBase& window) {
    // The listener hears of the next window while this menu is still open. The action on closing
    // has to be joined before Close(), or it would come too late for it.
    CallOnce(OnWindowTransition, window);
    ActionOnClosed += WindowChangeAction(this, [](WindowBase& closed) { closed.ClearAction(); });
    Close();
}

// The window arrives through a callback, perhaps after this function has returned, so showPage is
// captured by value. As a plain function pointer it takes only lambdas that capture nothing; what
// a page needs has to come from the window it is given.
void UICharacterPopupMenuWindow::LeadToCharacters(void (*showPage)(CharacterWindow& window)) {
    WindowManager::ShowCharacterWindow({this, [=, this](CharacterWindow& window) {
                                            window.lists->EnableLibrarySwitchButton(true);
                                            showPage(window);
                                            Leave(window);
                                        }});
}

void UICharacterPopupMenuWindow::OnClickCellTeamOrganization() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToTeamFormation(false, 0); });
}
void UICharacterPopupMenuWindow::OnClickCellAbility() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToStatsTab(); });
}
void UICharacterPopupMenuWindow::OnClickCellLevelUp() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToLevelUpTab(false); });
}
void UICharacterPopupMenuWindow::OnClickCellEquipment() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToEquipmentInfoTab(false); });
    // Stands outside the callback, so it doesn't wait for the character window to arrive.
    WindowManager::Close(WindowIndex::EquipmentBoard);
}
void UICharacterPopupMenuWindow::OnClickCellEvolution() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToCharacterEvolutionTab(false); });
}
void UICharacterPopupMenuWindow::OnClickCellSkill() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToSkillInfoTab(); });
}
void UICharacterPopupMenuWindow::OnClickCellLimitBreak() {
    LeadToCharacters([](CharacterWindow& window) { window.ToggleToCharacterLimitBreakTab(); });
}

// Static, and the library is the owner of its own listeners: nothing here depends on the menu,
// which is closed right after by Leave.
void UICharacterPopupMenuWindow::SetUpLibrary(UICharacterLibraryWindow& library) {
    UIUtility::SetActive(library.fieldAvatarUseDeckLeaderRoot, false);
    UIUtility::SetActive(library.fieldServantRoot, false);
    library.OnTapCell.Add(&library, &UICharacterLibraryWindow::OpenDetail);
    library.Setup(UICharacterLibraryWindow::LibraryCategory::Hero);
    library.ActionOnClosed += WindowChangeAction(&library, [](WindowBase& closed) { closed.ClearAction(); });
}

void UICharacterPopupMenuWindow::OnClickCellCharaMonsterBook() {
    using Library = UICharacterLibraryWindow;
    WindowManager::CreateAndOpen<Library>({this, [this](Library& library) {
                                               // Set up before Leave, so that whoever follows
                                               // OnWindowTransition gets a library that is ready.
                                               SetUpLibrary(library);
                                               Leave(library);
                                           }});
}

// The three handlers for locked entries only explain the lock; the menu stays open.
void UICharacterPopupMenuWindow::OnClickLockedTeams() {
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_MENU_LOCKED_TEAMS"));
}
void UICharacterPopupMenuWindow::OnClickLockedEvolution() {
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_MENU_LOCKED_EVOLUTION"));
}
void UICharacterPopupMenuWindow::OnClickLockedLimitBreak() {
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_MENU_LOCKED_LIMITBREAK"));
}

// Who doesn't want this menu any more goes on to his characters.
void UICharacterPopupMenuWindow::OnClickClose() {
    // With the box ticked the setting is false, so closing leads to the stats page instead of the
    // game menu. LeadToCharacters closes this menu through Leave once the window is there, which
    // is why Close() isn't called on this path.
    if (!Config::GetGameConfig().NeedDisplayCharacterMenuPopup.value())
        return OnClickCellAbility();
    Close();
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
}

void UICharacterPopupMenuWindow::OnCheckNotDisplayForever() {
    // Written at once, but seen only when the menu is closed: unticking the box before that brings
    // the usual way back.
    Config::GetGameConfig().NeedDisplayCharacterMenuPopup.SetValue(!checkBok->IsOn());
}
