/*
 * Fills a reusable list cell with an owned character, with mere master data or with an enemy, and
 * keeps its stamina and taps up to date. The Setup functions for characters first empty the cell
 * through ResetData, then SetupCharacter sets the marks and the stamina, and LoadIcon draws the
 * icon. A coroutine moves the stamina bar while the cell is shown; since it can start only on an
 * active object, both SetupCharacter and OnShown may start it. Taps reach onTap_, which every
 * reset empties, so handlers have to be added after filling.
 */
#include "UICharacterCellBase.h"

#include "core/ComponentExtensions.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MobData.h"
#include "models/character/AutoTrainingModel.h"
#include "models/character/StaminaStatus.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/UIConditionResistWindow.h"
#include "ui/features/character/UIStaminaRecoveryWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/HoldPressButton.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIButtonCustomizedScale.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UINorwendButtonEvent.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::CharacterStamina;
using Norwend::Zoz::CharacterLibraryManager;
using Norwend::Zoz::OrEmpty;

COMPONENT(UICharacterCellBase);

void UICharacterCellBase::OnShown() {
    if (itemDataIcon)
        itemDataIcon->ShowWarningObjectFunc = {this, &UICharacterCellBase::IsWarned};
    if (holdPressButton)
        holdPressButton->SetActionHoldPress(this, &UICharacterCellBase::ShowCharacterInfo);
    // Catches up for a cell that was filled while inactive, when SetupCharacter couldn't start the
    // routine. The check of IsRunning keeps a second one from running beside the first.
    if (characterInfo && staminaBar && !refreshStamina_.IsRunning())
        refreshStamina_ = Start(RefreshStamina());
    if (isNotificationWanted_)
        UpdateNotificationBadge(true);
    // The flag is cleared before the call, because ActivateTextBadge sets it again if the cell
    // still isn't active in the hierarchy.
    if (std::exchange(activatesBadgeWhenShown_, false))
        ActivateTextBadge();
}
void UICharacterCellBase::OnHidden() {
    if (holdPressButton)
        holdPressButton->ClearHoldPressAction();
}
bool UICharacterCellBase::IsWarned() {
    return characterInfo && ShowWarningObjectFunc(*characterInfo);
}

// Of nobody, and of whom the player doesn't own.
static void HideStamina(const UICharacterCellBase& cell) {
    UIUtility::SetActive(cell.staminaBar, false);
    UIUtility::SetActive(cell.staminaStatusMask, false);
    UIUtility::SetActive(cell.restoreStaminaButton, false);
    UIUtility::SetActive(cell.noStaminaObject, false);
    UIUtility::SetActive(cell.lowStaminaObject, false);
}

// ---- Filling

void UICharacterCellBase::Setup(const Shared<Character>& character, std::optional<bool> isInTeam) {
    badgeTexts_.clear();
    // Must come before SetupCharacter: it would otherwise clear the new character and hide the new
    // stamina again.
    ResetData();
    SetupCharacter(character);
    // Without a value the cell keeps what it showed before, also when it is filled for somebody
    // else.
    isTeamIconActive_ = isInTeam.value_or(isTeamIconActive_);
    LoadIcon(character);
}

void UICharacterCellBase::Setup(const Shared<Character>& character, bool isInTeam, const Place& place) {
    Setup(character, isInTeam);
    SetScrollView(place.scroll);
    if (toggle) {
        toggle->group = place.toggleGroup;
        toggle->Set(place.isSelected, false);
    }
    // The Setup above has emptied onTap_, so this handler replaces those of the former filling
    // rather than joining them.
    if (place.onTap)
        onTap_ = place.onTap;
    // Three cases: true hides the stamina and its warnings, false shows them, and no value leaves
    // both as they are. The choice about warnings outlives ResetData, so a cell used again keeps
    // it until the next call.
    if (place.isReplay) {
        UIUtility::SetActive(stanimaContainer, !*place.isReplay);
        ShowLowStaminaObject(!*place.isReplay);
        if (*place.isReplay)
            SetTrainingIcon(false);  // their serials may be those of the player's own
    }
}

// characterInfo stays null here, so the cell warns of nobody and restoring stamina does nothing.
void UICharacterCellBase::SetUp(const NorwendData::CharacterData& data, const OnTapHandler& onTap) {
    badgeTexts_.clear();
    ResetData();
    HideBadges();
    ShowIcons(data);
    const auto library = CharacterLibraryManager::GetInstance();
    // Without a library nothing counts as opened, so a cell that collects shows the question mark
    // then too.
    itemDataIcon->IsShowQuestionMark = IsCollectByLibrary && !(library && library->IsOpenedRarity(data));
    onTap_ = onTap;
    itemDataIcon->Setup(data);
}

void UICharacterCellBase::ResetData() {
    // The routine reads stamina_ and the bar, so it has to end before the cell is emptied or
    // filled for somebody else.
    refreshStamina_.Stop();
    if (toggle)
        toggle->Set(false, false);
    characterInfo = nullptr;
    onTap_ = {};
    HideStamina(*this);
}

void UICharacterCellBase::SetupCharacter(const Shared<Character>& character) {
    characterInfo = character;
    HideBadges();
    UIUtility::SetActive(mercenaryFrame, character && character->IsMercenary());
    UIUtility::SetActive(legendFrame, character && OrEmpty(character->Data).isLegendCharacter);
    // An empty place ends here with its frames, badges and stamina hidden; the rest needs a
    // character.
    if (!character)
        return HideStamina(*this);
    ShowIcons(OrEmpty(character->Data));
    SetTrainingIcon(Norwend::Models::AutoTrainingModel::Get().IsCharacterInTrainingProgress(character->Serial));
    stamina_ = character->Stamina;
    refreshStamina_.Stop();
    if (!staminaBar)
        return;
    UIUtility::SetActive(staminaBar, true);
    // The bar gets its value before ShowStamina, which reads the status back from the bar and not
    // from stamina_.
    staminaBar->SetValue(stamina_.NormalizedStamina());
    ShowStamina();
    if (GetObject().IsActiveInHierarchy())
        refreshStamina_ = Start(RefreshStamina());
}

void UICharacterCellBase::ShowIcons(const NorwendData::CharacterData& data) {
    if (elementIcon)
        elementIcon->SetAttribute(data.attribute);
    if (roleIcon)
        roleIcon->SetRoll(static_cast<UIRollIcon::Roll>(data.roll));
    if (costIcon)
        costIcon->SetCost(data.colosseumCost);
}

void UICharacterCellBase::LoadIcon(const Shared<Character>& character) {
    if (!character || !character->Data)
        return itemDataIcon->Clear();
    const auto& data = *character->Data;
    const auto library = CharacterLibraryManager::GetInstance();
    const int level = static_cast<int>(character->Level);
    itemDataIcon->IsShowQuestionMark = IsCollectByLibrary && !(library && library->IsOpenedRarity(data));
    itemDataIcon->SetupWithLevel(data, level);
    const auto window = WindowManager::GetWindow<CharacterWindow>();
    // In the formation of teams the level is set once more, now with the word whether it is the
    // highest. This has to follow SetupWithLevel, which sets up the icon as a whole.
    if (itemDataIcon->ShowLevel && window && window->CurrentTab() == CharacterWindow::Tab::TeamFormation)
        itemDataIcon->SetupLevel(true, level, character->Level == character->MaxLevel());
    itemDataIcon->ShowLockIcon = character->IsMonster && character->IsFavorite();
}

void UICharacterCellBase::ShowEnemyIcon(const NorwendData::MobData& mob, bool isLeader) {
    UIUtility::SetActive(elementIcon, false);
    UIUtility::SetActive(elementMobIcon, true);
    if (elementMobIcon)
        elementMobIcon->SetAttribute(static_cast<int>(mob.attribute));
    for (const auto& part : {mercenaryFrame.Get(), legendFrame.Get()})
        UIUtility::SetActive(part, false);
    UIUtility::SetActive(roleIcon, false);
    HideStamina(*this);
    SetLeaderIcon(isLeader);
    if (const auto icon = mob.Icon())
        itemDataIcon->SetupOnlyIcon(*icon);
    else
        itemDataIcon->Clear();
}

void UICharacterCellBase::SetUpEnemy(const NorwendData::MobData& mob, bool isLeader) {
    ShowEnemyIcon(mob, isLeader);
}

// ---- What it shows besides

void UICharacterCellBase::UpdateIconShowStatus(eIconDisp mark) {
    UIUtility::SetActive(elementIcon, mark == eIconDisp::Attribute);
    UIUtility::SetActive(roleIcon, mark == eIconDisp::Role);
    UIUtility::SetActive(costIcon, mark == eIconDisp::Cost);
    // The team mark needs both the player's choice and isTeamIconActive_, so SetTeamIcon has to be
    // called before this function to be seen.
    itemDataIcon->ShowTeamIcon = mark == eIconDisp::Party && isTeamIconActive_;
}
void UICharacterCellBase::SetTrainingIcon(bool active) {
    UIUtility::SetActive(trainingIcon, active);
}
void UICharacterCellBase::SetLeaderIcon(bool active) {
    itemDataIcon->ShowLeaderIcon = active;
}
void UICharacterCellBase::ShowArrow(int arrowState) {
    itemDataIcon->SetArrowState(arrowState);
}
void UICharacterCellBase::PreparationShowBossCharacter() {
    itemDataIcon->ShowRarity = false;
    itemDataIcon->IsBackgroundRarityInfluenced = false;
}
void UICharacterCellBase::ShowGrayOutFilter(bool show) {
    UIUtility::SetActive(grayoutFilterObject, show);
}

// ---- Stamina

void UICharacterCellBase::ShowLowStaminaObject(bool show) {
    warnsOfStamina_ = show;
    ShowStamina();
}
void UICharacterCellBase::ChangeDisplayType(bool isColosseumType) {
    UIUtility::SetActive(staminaBar, isColosseumType);
    UIUtility::SetActive(staminaStatusMask, isColosseumType);
    UIUtility::SetActive(staminaBarSprite, isColosseumType);
}

void UICharacterCellBase::ShowStamina() {
    using Status = CharacterStamina::Status;
    // Where warnings are off, the layout has no bar or the maximum is 0, the value 1 of a full bar
    // is taken, so that nobody is warned.
    const auto status = Norwend::Models::StaminaStatusOf(
        warnsOfStamina_ && staminaBar && stamina_.Max() ? staminaBar->Value() : 1);  // strangers have none
    const bool isEmpty = status == Status::Empty, isLow = status != Status::Normal;
    UIUtility::SetActive(staminaStatusMask, isLow);
    if (staminaStatusMask && isLow)
        staminaStatusMask->color = Norwend::Models::StaminaColorOf(status);
    // Stamina may exceed its maximum: 120 of 100 shows the extra mark and colours the bar with
    // staminaBarLimitColor.
    const bool isMore = stamina_.Now() > stamina_.Max();
    UIUtility::SetActive(moreThanFull, isMore);
    if (staminaBarSprite) {
        staminaBarSprite->color = isMore ? staminaBarLimitColor : staminaBarDefaultColor;
        // An empty bar keeps the sprite it has.
        if (!isEmpty)
            UIUtility::SetSprite(staminaBarSprite, status == Status::VeryLow ? "item_bar_alert" : "item_bar_stamina",
                                 true);
    }
    // The button is shown even if nothing can be recovered; the next line greys it and gives the
    // reason instead.
    UIUtility::SetActive(restoreStaminaButton, true);
    WhyGrey::EnableButton(restoreStaminaButton, stamina_.IsRecoverable(), "DIC_WHY_STAMINA_LIMIT");
    UIUtility::SetActive(noStaminaObject, isEmpty);
    // Empty also counts as low, so it is excluded here to keep the two marks from showing
    // together.
    UIUtility::SetActive(lowStaminaObject, isLow && !isEmpty);
}

Routine UICharacterCellBase::RefreshStamina() {
    while (!stamina_.IsMax()) {
        // The interval is in milliseconds: 1500 waits 1.5 seconds. An interval of 0 still waits
        // 0.1, so the loop can't spin without a pause. The bar needs no check below, because both
        // places that start the routine have made sure of it.
        co_await RealSeconds(std::max(static_cast<float>(stamina_.RestInterval()) / 1000, 0.1f));
        staminaBar->SetValue(stamina_.NormalizedStamina());
        ShowStamina();
    }
}

void UICharacterCellBase::OnClickRestoreStaminaButton() {
    if (!characterInfo || !characterInfo->Serial)
        return;
    // A copy of its own, so that the window gets this character even if the cell is filled for
    // somebody else meanwhile.
    const auto character = characterInfo;
    WindowManager::CreateAndOpen<UIStaminaRecoveryWindow>(
        [character](UIStaminaRecoveryWindow& window) { window.Setup(character); });
}

// ---- Taps

void UICharacterCellBase::OnTapToggle() {
    // A toggle that goes off isn't a tap; without this check, choosing another cell of the group
    // could count for the one left behind.
    if (Toggle::current && Toggle::current->IsOn())
        OnTap();
}
void UICharacterCellBase::SetButtonActive(bool active) {
    if (toggle)
        toggle->SetEnabled(active);
    // The button's event and its scaling are switched too, so that a cell which takes no taps
    // doesn't react to them either.
    for (Component* reaction : std::initializer_list<Component*>{GetObject().Find<UINorwendButtonEvent>(),
                                                                 GetObject().Find<UIButtonCustomizedScale>()})
        if (reaction)
            reaction->SetEnabled(active);
}
void UICharacterCellBase::SetHoldButtonActive(bool active) {
    if (holdPressButton)
        holdPressButton->SetEnabled(active);
}
void UICharacterCellBase::SetScrollView(ScrollView* scroll) {
    // Without a scroll view the drag keeps its former target.
    if (dragScrollView && scroll)
        dragScrollView->scrollView.Set(&scroll->GetObject());
}
void UICharacterCellBase::CountEveryTap() {
    if (!toggle)
        return;
    // With the toggle off, taps have to come through the handler OnTap. It stays off, also over
    // later fillings, until SetButtonActive(true).
    toggle->SetEnabled(false);
    UIUtility::SetActive(toggle->activeSprite, false);
}
void UICharacterCellBase::ClearOnTapEvent() {
    onTap_ = {};
    CountEveryTap();
}

void UICharacterCellBase::SetConditionResistInfoAction(Ptr<const NorwendData::MobData> mob, bool showStatus,
                                                       std::uint32_t level) {
    // Without an enemy the former action stays in place. Otherwise the arguments are captured now,
    // and a new window is opened with them at each touch.
    if (!mob)
        return;
    showConditionResistInfo_ = {this, [=] {
                                    WindowManager::CreateAndOpen<UIConditionResistWindow>(
                                        [=](UIConditionResistWindow& window) { window.SetUp(mob, showStatus, level); });
                                }};
}
