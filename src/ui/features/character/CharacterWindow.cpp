/*
 * Runs the frame of the character window: how it opens and closes, where it leads back to, and
 * what is refreshed while it is shown. Open puts the modes, the tab types and the list back to
 * their defaults, so whatever an opener wants has to be set after it; Opened falls back to the
 * stats tab if no tab was chosen by then. In between, inventory events are passed on to the lists,
 * the view, the counts and the badges. OnClickClose adds to Close the return to a menu, and WayOut
 * and TakeWayBack keep that return for later use.
 */
#include "CharacterWindow.h"

#include "CharacterWindowLists.h"
#include "CharacterWindowTeams.h"
#include "CharacterWindowView.h"
#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/hud/BadgeManager.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/hud/UIMenuTutorialButton.h"
#include "ui/features/inventory/UIStackItemCount.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::TextOf;

COMPONENT(CharacterWindow);

// ---- Opening and closing

void CharacterWindow::OnWake() {
    goldInfo->SetStackItemToken(Norwend::Network::mission_protocol::enum_item_code_token::gold);
    for (const ::Toggle& tab : tabs)
        tabData_.emplace_back(tab);
}

void CharacterWindow::OnShown() {
    WindowManager::Close(
        {WindowIndex::NorwendWarpWindow, WindowIndex::UserInformation, WindowIndex::UserInformationCharacter});
    UIUtility::SetActive(tabContainer, true);
    UIUtility::SetActive(ReplayNotViewField, true);
    UIUtility::SetActive(closeButton, true);
    Follow(ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo, &CharacterWindow::UpdateCharacterInfo);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &CharacterWindow::OnInventoryUpdated);
    if (const auto badges = BadgeManager::GetInstance())
        Follow(badges->OnUpdateNewCharacters, &CharacterWindow::UpdateTabBadges);
    ShowAllowedTabs();
    SetUpUpperCurrencyMenu();
    BattlePowerNotificationModel::Get().UpdateEntity();
}

void CharacterWindow::OnHidden() {
    outfitRoutine_.Stop();
    fieldMenu_.End();
    DeactivateActiveTab();
    BadgeManager::SetReplay(false);
    // In a special mode the action belongs to that one visit and goes with it. In menu mode it is
    // left here, and OnClickClose clears it after its own work.
    if (!IsMenu())
        ClearAction();
}

void CharacterWindow::Open() {
    using enum PageStatus;
    // The modes go first, because IsMenu and IsOthers are derived from them and the steps below
    // start out from a plain menu visit.
    IsColosseum = IsReplay = IsSelectDuel = IsRanking = IsSpecialEditMode = false;
    isCalledFromFieldScene_ = isTabChosen_ = false;
    if (IsOpen())  // it was about to close, or is asked for once more: its tab is filled anew
        DeactivateActiveTab();
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    SetTabTypes(Active, Active, Active, Active);
    NorwendFacilityInstallModel::Get().Refresh();
    WindowManager::Close(WindowIndex::NorwendCharacterWindow);
    BadgeManager::SetReplay(false);
    BadgeManager::CheckUnnecessaryNewBadgeCharacter();
    lists->Begin();
    UpdateTabBadges();
}

void CharacterWindow::Opened() {
    WindowBase::Opened();
    // A tab that was picked between Open and this point is kept; without the test the stats tab
    // would replace it.
    if (!isTabChosen_)
        ToggleToStatsTab();
}

void CharacterWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    SetScreenFilter(false);
    if (currentTab_ == Tab::TeamFormation)
        teams->LeaveTab();            // whoever waits for the window to close already finds the new teams
    lists->ResetCellsByNameFilter();  // other lists have the same filter, and no field to empty
    WindowBase::Close();
    view->UnloadAvatar();
    // The flag is taken and lowered in one step, so the check runs once for a visit in which the
    // stats tab was opened, and the next visit starts without it.
    if (std::exchange(isOpenedStatsTab_, false))
        BadgeManager::CheckAllCharacter();
}

void CharacterWindow::Closed() {
    LeaveTab(currentTab_);
    WindowBase::Closed();
}

// It leads to the menu, unless somebody else waits for the player.
void CharacterWindow::OnClickClose() {
    if (closeButton && !closeButton->IsActive())
        return;  // the back key, while the editor of teams leaves no way out
    // A menu follows only if no mode is on, nobody has set ActionOnClose and the window before was
    // not the library's detail page. With all three met, isCalledFromFieldScene_ picks between the
    // field menu and the game menu; otherwise the window just closes.
    const bool wasMenu = IsMenu() && !ActionOnClose && previousWindow != WindowIndex::CharacterLibraryDetailWindow;
    Close();
    if (wasMenu && isCalledFromFieldScene_)
        WindowManager::ShowFieldMenu();
    else if (wasMenu)
        WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
    ClearAction();
}

Callback<> CharacterWindow::WayOut() {
    // The three values are copied now and written back right before closing, since another Open
    // clears isCalledFromFieldScene_ and a later opener can replace the other two. The modes are
    // not among them: OnClickClose reads those as they are when the callback runs.
    return {this, [this, isFromField = isCalledFromFieldScene_, onClose = ActionOnClose, previous = previousWindow] {
                isCalledFromFieldScene_ = isFromField;
                ActionOnClose = onClose;
                previousWindow = previous;
                OnClickClose();
            }};
}
Callback<> CharacterWindow::TakeWayBack(std::function<void(CharacterWindow&)> show) const {
    // Without a show of its own, the way back remembers the tab and the serial of the chosen
    // character by value, so changes made in this window later do not alter where it leads.
    if (!show)
        show = [tab = currentTab_, serial = lists->ActiveSerial()](CharacterWindow& window) {
            window.SetToggleActive(tab);
            window.lists->ReSetActiveCharacter(serial);
        };
    const auto open = [show, hasLibrary = lists->HasLibrarySwitchButton(), isFromField = isCalledFromFieldScene_,
                       onClose = ActionOnClose, previous = previousWindow](CharacterWindow& window) {
        window.lists->EnableLibrarySwitchButton(hasLibrary);
        show(window);
        // These are set after show, so that they win over whatever show has set while it switched
        // tabs. They also have to follow the opening itself, which clears isCalledFromFieldScene_.
        window.isCalledFromFieldScene_ = isFromField;
        window.ActionOnClose = onClose;
        window.previousWindow = previous;
    };
    return {WindowManager::GetInstance().Get(), [open] { WindowManager::ShowCharacterWindow(open); }};
}

void CharacterWindow::TemporirityDisplay(bool show) {
    WindowBase::TemporirityDisplay(show);
    if (show)
        SetScreenFilter(false);  // whatever was played has ended with the panels
    if (show && lists->ActiveCharacter())
        view->LoadAvatar(lists->ActiveCharacter(), true, true);
}

void CharacterWindow::ShowPart(int part, bool on) {
    // Two parts stand for a single button each; any other part shows or hides the whole window.
    if (static_cast<CharacterWindowPart>(part) == CharacterWindowPart::HideFilterButton)
        lists->SetFilterButtonActive(on);
    else if (static_cast<CharacterWindowPart>(part) == CharacterWindowPart::HideSortButton)
        lists->SetSortButtonActive(on);
    else
        TemporirityDisplay(on);
}

void CharacterWindow::SetScreenFilter(bool flg) {
    UIUtility::SetActive(screenFilter, flg);
}
void CharacterWindow::SetAlpha(float alpha) {
    if (const auto panel = uiPanel())
        panel->alpha = alpha;
}

// ---- What it follows while it is shown

void CharacterWindow::UpdateCharacterInfo(const ItemInventoryModel::Characters&, const Characters& updated,
                                          const Characters& added) {
    // An added character needs the list collected and placed anew, while a mere update redraws the
    // cells concerned and leaves order and scrolling alone. On the tab of teams neither is done,
    // as this list is not shown there.
    if (currentTab_ != Tab::TeamFormation) {
        if (!added.empty())
            lists->SetupCharacterLists(true);
        else
            lists->UpdateResetCaharcterLists(updated);
    }
    // This is outside the test above, so the displayed character is refreshed on the tab of teams
    // as well.
    if (const auto active = lists->ActiveCharacter(); Contains(updated, active))
        view->SetDisplayCharacter(active, false, false);
}

void CharacterWindow::OnInventoryUpdated() {
    SetUpUpperCurrencyMenu();
    UpdateTabBadges();
}

void CharacterWindow::SetUpUpperCurrencyMenu() {
    const auto& inventory = ItemInventoryModel::Get();
    const std::string fraction = TextOf("DIC_CMN_FRACTION_FORMAT2");
    equipmentCountLabel->text = FormatText(fraction, inventory.EquipmentCount(), ItemInventoryModel::EquipmentLimit());
    characterCountLabel->text = AmountText(inventory.CharacterCount());
    monsterCharacterCountLabel->text =
        FormatText(fraction, inventory.GetMonsters().size(), ItemInventoryModel::MonsterLimit());
}
void CharacterWindow::UpdateCurrencyMenu() {
    const bool isOutfit = currentTab_ == Tab::Outfit;
    // The comparisons rest on the order of Tab. LevelUp comes after Equipment and is not Outfit,
    // so it shows gold and stones but no character count; TeamFormation and States show the
    // character count and no gold.
    UIUtility::SetActive(goldInfo, !isOutfit && currentTab_ >= Tab::Equipment);
    UIUtility::SetActive(equipmentCount, currentTab_ == Tab::Equipment);
    UIUtility::SetActive(characterCount, currentTab_ <= Tab::States);
    UIUtility::SetActive(stoneObject, currentTab_ == Tab::LevelUp);
    UIUtility::SetActive(view->LeftButtonsRoot, !isOutfit);
    UIUtility::SetActive(backButton, isOutfit && isOutfitOfPage_);
}

void CharacterWindow::UpdateTabBadges() {
    // The badges are optional in the layout, so each is tested before its number is set.
    const auto setNumber = [](const auto& badge, int number) {
        if (badge)
            badge->SetNumber(number);
    };
    setNumber(statsTabBadgeController, BadgeManager::NewCharactersCount());
    setNumber(evolutionTabBadgeController, BadgeManager::EvolvableCharacteCount());
    setNumber(limitBreakTabBadgeController, BadgeManager::LimitBreakableCharacterCount());
    UIUtility::SetVisibleBadge(equipmentTabBadgeController, BadgeManager::HavingUpperEquipmentCharacter());
    lists->UpdateCellBadges();
}

void CharacterWindow::SetTutorialButton() {
    if (!tutorialButton)
        return;
    // In colosseum mode the button is hidden and keeps its old key. Elsewhere the key comes from
    // the tab, except that the teams supply their own.
    UIUtility::SetActive(tutorialButton, !IsColosseum);
    if (!IsColosseum)
        tutorialButton->SetUp(currentTab_ == Tab::TeamFormation ? teams->TutorialKey() : TutorialKeyOf(currentTab_));
}
