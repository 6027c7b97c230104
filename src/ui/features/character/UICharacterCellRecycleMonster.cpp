/*
 * Fills a cell for the choice of monsters to recycle and decides whether this one may be chosen.
 * Setup tests the obstacles in a fixed order: in a team or a selected servant, then too rare for
 * the facility, then not to be discarded. The first that applies sets IsDisable and the mask, and
 * the later tests are skipped. Only a cell that passes them all gets its mask removed.
 */
#include "UICharacterCellRecycleMonster.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Zoz::TextOf;

COMPONENT(UICharacterCellRecycleMonster);

void UICharacterCellRecycleMonster::SetupCharacter(const Shared<Character>& character) {
    UICharacterCellLarge::SetupCharacter(character);
    // Each filling starts as choosable; NormalStatus relies on this to lift a mask left from the
    // former monster.
    isEffectiveness = true;
}

void UICharacterCellRecycleMonster::Setup(const Shared<Character>& character, const Rules& rules, eIconDisp mark,
                                          ScrollView* scroll, const OnTapHandler& onTap) {
    // Empties onTap_ as well; without it AddOnTap below would pile up the handlers of every
    // earlier filling. The character must not be null, since Rarity and CanDiscarded read it.
    ResetData();
    IsDisable = false;
    SetupCharacter(character);
    SetTeamIcon(rules.isInTeam);
    numOfAnima = Norwend::Zoz::NorwendMonsterRecycleTableHelper::GetAnima(Rarity());
    UIUtility::SetActive(inUseLabel, rules.isInTeam);
    UpdateIconShowStatus(mark);
    // A servant who is also in the team counts only as in the team, so the two marks don't appear
    // together.
    const bool isServant = rules.isSelectedServant && !rules.isInTeam;
    SetupSelectedServantObject(isServant);
    if (rules.isInTeam || isServant)
        DisabledStatus();
    // Has to follow the test above, because it does nothing for a cell that is already disabled.
    CheckRarity(rules.maxRarity, rules.allFacility);
    if (!IsDisable && !character->CanDiscarded())
        DisabledStatus();
    if (!IsDisable)
        NormalStatus();
    SetScrollView(scroll);
    AddOnTap(onTap);
    LoadIcon();
}

std::uint32_t UICharacterCellRecycleMonster::Rarity() const {
    return static_cast<std::uint32_t>(Norwend::Zoz::OrEmpty(characterInfo->Data).rarity);
}

void UICharacterCellRecycleMonster::CheckRarity(std::uint32_t maxRarity, const Facilities& facilities) {
    // The limit itself is still allowed: with a maximum of 3, rarity 3 passes and 4 is too rare.
    const bool isTooRare = !IsDisable && Rarity() > maxRarity;
    UIUtility::SetActive(rarityLabelRoot, isTooRare);
    if (!isTooRare)
        return;
    DisabledStatus();
    // Looks for the facility whose effect equals this rarity exactly, and names its level. If none
    // does, the label stays empty but the cell is disabled all the same.
    const auto needed = std::find_if(facilities.begin(), facilities.end(),
                                     [this](const auto& facility) { return facility->effectValue == Rarity(); });
    rarityLabel->text = needed == facilities.end() ? ""
                                                   : FormatText(TextOf("DIC_RECYCLE_NEED_FACILITY_LEVEL"),
                                                                static_cast<std::uint32_t>((*needed)->level));
    // Added before the list's own handler, which Setup appends later; a tap therefore calls both.
    AddOnTap({this, &UICharacterCellRecycleMonster::TellNeededRarity});
}
void UICharacterCellRecycleMonster::TellNeededRarity(UICharacterCellBase&) {
    CommonDialogManager::Open_Ok(TextOf("DIC_RECYCLE_DIALOG_NOT_ENOUGH_FACILITY_RARITY_MESSAGE"));
}

void UICharacterCellRecycleMonster::DisabledStatus() {
    SetupDisabledMask(true);
    IsDisable = true;
}
void UICharacterCellRecycleMonster::NormalStatus() {
    if (isEffectiveness)
        SetupDisabledMask(false);
}
void UICharacterCellRecycleMonster::SetEffectivenessStatus(bool active) {
    isEffectiveness = active;
    // Changes the mask alone; IsDisable keeps the result of Setup.
    SetupDisabledMask(!active);
}
void UICharacterCellRecycleMonster::SetupSelectNumber(int selectNumber) {
    itemDataIcon->SetupSelectNumber(selectNumber);
    itemDataIcon->ShowSelectNumber = selectNumber != 0;
}
void UICharacterCellRecycleMonster::ShowStatus(SceneObject& label) {
    label.SetActive(true);
    if (auto* fade = label.FindBelow<TweenAlpha>(true))
        fade->ResetToBeginning();
}
