/*
 * Gives the base cell its concrete layouts: a large one with a name, a health bar, labels and a
 * change of style, and small ones that show less. Their SetupCharacter overrides run the base
 * first and then add the name. Both sizes answer a long press by opening the info window for
 * characterInfo, and do nothing if the place is empty. Apart from these, a manager keeps labels
 * that share one spot from showing over each other.
 */
#include "UICharacterCells.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MobData.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UICharacterInfoWindow.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterCellLarge);
COMPONENT(UICharacterCellSmall);
COMPONENT(UICharacterCellSmallForMultiSelect);
COMPONENT(UICharacterCellCenterLabelManager);

// ---- Large

void UICharacterCellLarge::SetupCharacter(const Shared<Character>& character) {
    UICharacterCellBase::SetupCharacter(character);
    nameLabel->text = character ? character->Name : "";
}

void UICharacterCellLarge::SetUpEnemy(const NorwendData::MobData& mob, bool isLeader) {
    nameLabel->text = mob.name.Str();
    // Sets the icon up before the switches below, which take away what makes sense only for an
    // owned character: touch, lock and level.
    ShowEnemyIcon(mob, isLeader);
    ClearBadge();
    itemDataIcon->ShowCollider = false;
    itemDataIcon->ShowLockIcon = false;
    itemDataIcon->ShowLevel = false;
}

// For an icon that belongs to no character: besides the picture and the name, all that a former
// filling may have shown of health, stamina and frames is hidden. characterInfo is left alone.
void UICharacterCellLarge::SetUpIconData(const NorwendData::IconData& icon, const std::string& name) {
    itemDataIcon->SetupOnlyIcon(icon);
    itemDataIcon->ShowLevel = false;
    itemDataIcon->ShowLockIcon = false;
    nameLabel->text = name;
    HideHp();
    UIUtility::SetActive(staminaBar, false);
    UIUtility::SetActive(mercenaryFrame, false);
    UIUtility::SetActive(legendFrame, false);
}

void UICharacterCellLarge::ShowCharacterInfo() {
    // The window's setup holds this copy and the limit as they are now, so a later refill of the
    // cell doesn't change whom it shows.
    const auto character = characterInfo;
    if (character)
        WindowManager::CreateAndOpen<UICharacterInfoWindow>(
            [character, limit = parameterLimit](UICharacterInfoWindow& window) {
                window.SetCharacter(character, limit);
            });
}

void UICharacterCellLarge::SetupDisabledMask(bool enable) {
    UIUtility::SetActive(disabledMask, enable);
}
void UICharacterCellLarge::SetupFrontLabel(bool enable) {
    UIUtility::SetActive(frontLabel, enable);
}
void UICharacterCellLarge::SetupFrontLabel(bool enable, const std::string& text) {
    SetupFrontLabel(enable);
    UIUtility::SetLabelText(frontLabel, text);
}
void UICharacterCellLarge::SetupHp(float value) {
    // Undoes an earlier HideHp, so a cell used again needs no separate call to show its bar.
    UIUtility::SetActive(hpBar, true);
    UIUtility::SetProgressBarValue(hpBar, value);
}
void UICharacterCellLarge::HideHp() {
    UIUtility::SetActive(hpBar, false);
}
void UICharacterCellLarge::ShowNameLabel(bool visible) {
    UIUtility::SetActive(nameLabel, visible);
}
void UICharacterCellLarge::SetupInBattlePartyObject(bool active) {
    UIUtility::SetActive(inBattlePartyObject, active);
}
void UICharacterCellLarge::SetupSelectedServantObject(bool active) {
    UIUtility::SetActive(selectedServantObject, active);
}

// ---- Styles

void UICharacterCellLarge::ShowStyleChange(bool show) {
    // The tests run from left to right, so the inventory is asked only if there is a character
    // with data; otherwise the button is hidden.
    UIUtility::SetActive(styleChangeButtonObj, show && characterInfo && characterInfo->Data &&
                                                   Norwend::Models::ItemInventoryModel::Get().IsShowSelectStyleButton(
                                                       characterInfo->Data->originalBaseCode));
}
void UICharacterCellLarge::OnClickStyleButton() {
    UISelectCharacterStyle::Ask(*this, characterInfo, {this, &UICharacterCellLarge::OnStyleWindowClose});
}
void UICharacterCellLarge::OnStyleWindowClose(const Shared<Character>& lastSelectedCharacter) {
    // Null means that no character came back from the window, and the cell stays as it is.
    if (lastSelectedCharacter)
        OnChangeStyle(lastSelectedCharacter);
}

// ---- Small

void UICharacterCellSmall::SetupCharacter(const Shared<Character>& character) {
    UICharacterCellBase::SetupCharacter(character);
    // This layout sets no label; the name goes to the scene object itself, and an empty place
    // clears it.
    GetObject().name = character ? character->Name : "";
}
void UICharacterCellSmall::ShowCharacterInfo() {
    const auto character = characterInfo;
    if (character)
        WindowManager::CreateAndOpen<UICharacterInfoWindow>(
            [character](UICharacterInfoWindow& window) { window.SetCharacter(character, false); });
}
void UICharacterCellSmallForMultiSelect::SetLockIconActive(bool isActive) {
    UIUtility::SetActive(lockIcon, isActive);
}

// ---- Labels in the middle

void UICharacterCellCenterLabelManager::OnFrame() {
    // Checks twice a second rather than at every frame, so a change among the labels may take up
    // to half a second to show.
    constexpr float UPDATE_TIME = 0.5f;
    updateTimer_ += Time::Delta();
    if (updateTimer_ < UPDATE_TIME)
        return;
    // Starts from zero and drops the excess: after 0.52 seconds the next check is again a full 0.5
    // away.
    updateTimer_ = 0;
    bool isTaken = false;
    for (auto& member : manageMembers)
        if (member.objActiveManage && member.objActiveManage->IsActive())
            UIUtility::SetActive(member.objControlActive, !std::exchange(isTaken, true));
}
