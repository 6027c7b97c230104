/*
 * Fills a cell of the list beside a team, either with a character or as the button that takes
 * somebody out. Setup and SetupRemoveButton each choose the type and switch off what the other one
 * turned on, so a cell can change from one to the other. SetStatus then shows what a tap would do
 * and reads that type, so it belongs after either of them. The remaining methods switch single
 * marks and can be called on their own.
 */
#include "UICharacterCellTeamFormation.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ParameterLimit.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::ColosseumRegulationUtility;
using Norwend::Zoz::TextOf;

COMPONENT(UICharacterCellTeamFormation);

void UICharacterCellTeamFormation::Setup(const Shared<Character>& character, bool isInTeam, ScrollView* scroll,
                                         const Options& options) {
    // SetStatus depends on this type to tell a character from the remove button.
    type_ = CellType::Character;
    UIUtility::SetActive(specialRemoveObject, false);
    UIUtility::SetActive(itemDataIcon, true);
    SetTeamIcon(isInTeam);
    SetupCharacter(character);
    UIUtility::SetActive(deckCostNumberLabel, options.isDeckCostBattle);
    // The costs are worked out from characterInfo, so this has to follow SetupCharacter.
    ChangeCostUpState(options.additionalCost);
    SetScrollView(scroll);
    LoadIcon();
    UpdateBuffBadge(false);
    ActiveAbstentionEffectObject(false, "");
    parameterLimit = options.parameterLimit;
    UIUtility::SetActive(statusDownObject, Norwend::Models::CharacterParameterInfo::IsParameterLimit(
                                               character.get(), options.parameterLimit));
}

void UICharacterCellTeamFormation::SetupRemoveButton(ScrollView* scroll) {
    type_ = CellType::Remove;
    // The data of an earlier character goes first. What follows clears the marks that character
    // may have left, such as masks, stamina text and badges, since the button has no use for them.
    ResetData();
    UIUtility::SetActive(specialRemoveObject, true);
    UIUtility::SetActive(itemDataIcon, false);
    UIUtility::SetLabelText(nameLabel, "");
    SetScrollView(scroll);
    SetTrainingIcon(false);
    HideHp();
    ClearBadge();
    ShowNoHpMask(false);
    ShowJoinTowerMask(false);
    ShowEventStamina("");
    ActiveAbstentionEffectObject(false, "");
    UIUtility::SetActive(statusDownObject, false);
    ChangeCostUpState(0);
}

void UICharacterCellTeamFormation::SetStatus(Status status) {
    const bool isNobody = type_ == CellType::Remove;
    UIUtility::SetActive(replaceLabel, status == Status::Replace);
    UIUtility::SetActive(swapLabel, status == Status::Swap);
    UIUtility::SetActive(moveLabel, status == Status::Move);
    UIUtility::SetActive(removeLabel, status == Status::Delete);
    // The remove button says cancel through specialRemoveLabel below, so the ordinary cancel label
    // is kept for characters.
    UIUtility::SetActive(cancelLabel, status == Status::Cancel && !isNobody);
    UIUtility::SetLabelText(specialRemoveLabel, TextOf(status == Status::Cancel ? "DIC_CMN_CANCEL" : "DIC_CMN_REMOVE"));
    // Normal and Disabled have no words of their own, so only they leave room for the stamina. A
    // character with Replace shows that label and no stamina; the remove button never shows
    // stamina.
    const bool showsStamina = !isNobody && (status == Status::Normal || status == Status::Disabled);
    UIUtility::SetActive(staminaMarks, showsStamina);
    UIUtility::SetActive(staminaBar, showsStamina);  // else the words stand in its place
    UIUtility::SetActive(restoring, showsStamina);
    // Delete dims the cell as Disabled does, but also shows its remove label.
    SetupDisabledMask(status == Status::Delete || status == Status::Disabled);
}

// Writes both costs anew from the current character, so it can be called again when only the extra
// cost changes. The extra goes into the colosseum cost alone; the deck cost is the plain value
// from the data. Without character data both labels are blank.
void UICharacterCellTeamFormation::ChangeCostUpState(std::uint32_t additionalCost) {
    const auto data = characterInfo ? characterInfo->Data : nullptr;
    UIUtility::SetActive(costUpContainer, additionalCost != 0);
    UIUtility::SetLabelText(colosseumCostNumberLabel,
                            data ? std::to_string(ColosseumRegulationUtility::CostOf(*data, additionalCost)) : "");
    // The text is written for every battle; Setup decides through isDeckCostBattle whether the
    // label is visible.
    UIUtility::SetLabelText(deckCostNumberLabel, data ? std::to_string(data->deckCost) : "");
}

void UICharacterCellTeamFormation::ShowNoHpMask(bool active) {
    UIUtility::SetActive(noHpObject, active);
}
void UICharacterCellTeamFormation::ShowJoinTowerMask(bool active) {
    UIUtility::SetActive(joinTowerMaskObject, active);
}
void UICharacterCellTeamFormation::ShowEventStamina(const std::string& text) {
    UIUtility::SetActive(eventStaminaLabel, !text.empty());
    UIUtility::SetLabelText(eventStaminaLabel, text);
}
void UICharacterCellTeamFormation::ActiveAbstentionEffectObject(bool active, const std::string& label) {
    UIUtility::SetActive(abstentionEffectObject, active);
    // The front label needs a text as well: active with an empty label shows the effect without
    // words.
    SetupFrontLabel(active && !label.empty(), label);
}
