/*
 * Fills a cell with a piece's name, icon, awakening and rows of values. SetUp writes both the
 * value and the added column, and the other methods then overwrite parts of them, so it has to run
 * first. Row i of the labels belongs to kStats[i] throughout.
 */
#include "UIEquipCell.h"

#include <algorithm>
#include <cstdlib>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/ItemData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEquipCell);

void UIEquipCell::SetUp(const Equipment& equipInfo, const Character& characterInfo, std::uint8_t slot) {
    equipInfo_ = equipInfo;
    characterInfo_ = characterInfo;
    slot_ = slot;
    nameLabel->text = NorwendData::OrEmpty(equipInfo->Data).name.Str();
    // The cell may have shown another piece before, so the old icon has to be cleared when there
    // is no data.
    if (equipInfo->Data)
        equipIcon->Setup(*equipInfo->Data);
    else
        equipIcon->Clear();
    UIUtility::SetActive(awakeningRoot, equipInfo->MaxAwakeningValue() > 0);
    UIUtility::SetLabelText(nowLevelLabel, equipInfo->CurrentAwakeningValue());
    UIUtility::SetLabelText(maxLevelLabel, "/" + std::to_string(equipInfo->MaxAwakeningValue()));
    // Both columns start with the piece's own values; a caller that compares pieces replaces the
    // added column afterwards.
    SetCharacterParameterLabel(equipInfo->NowArmorParam);
    SetEquipmentParameterLabel(equipInfo->NowArmorParam);
}

void UIEquipCell::SetUpByEquipmentBoard(const Equipment& equipInfo, const Character& characterInfo,
                                        const std::optional<NorwendData::ArmorParam>& newArmorParam) {
    SetUp(equipInfo, characterInfo, 0);
    if (!newArmorParam)
        return;
    for (std::size_t i = 0; i < stats.size(); ++i) {
        // The label gets the whole new value and not the growth: from 100 to 130 it reads 130,
        // beside an arrow.
        const int after = newArmorParam->Get(kStats[i]);
        const bool isMore = equipInfo->NowArmorParam.Get(kStats[i]) < after;
        UIUtility::SetActive(stats[i].arrow, isMore);
        if (!isMore)
            continue;
        UIUtility::SetLabelColor(stats[i].added, parameterUpByEquipmentBoardColor);
        UIUtility::SetLabelText(stats[i].added, AmountText(after));
        UIUtility::SetSprite(stats[i].arrow, arrowUpSpriteName);
    }
}

// ---- Values

void UIEquipCell::SetCharacterParameterLabel(const NorwendData::ArmorParam& param) {
    for (std::size_t i = 0; i < stats.size(); ++i)
        UIUtility::SetLabelText(stats[i].value, AmountText(param.Get(kStats[i])));
}
void UIEquipCell::SetEquipmentParameterLabel(const NorwendData::ArmorParam& param) {
    for (std::size_t i = 0; i < stats.size(); ++i)
        UpdateLabelByParameter(i, param.Get(kStats[i]));
}
void UIEquipCell::HideEquipmentParameterLabel() {
    for (std::size_t i = 0; i < stats.size(); ++i)
        UpdateLabelByParameter(i, 0);
}
void UIEquipCell::HideRowsWithout(std::initializer_list<NorwendData::ArmorParam> params) {
    // The label's parent is the row. It stays if at least one of the sets has a value there, so 0
    // against 5 is still visible as a loss.
    for (std::size_t i = 0; i < stats.size(); ++i)
        if (auto* row = stats[i].value->GetObject().GetParent())
            row->SetActive(std::any_of(params.begin(), params.end(),
                                       [i](const auto& param) { return param.Get(kStats[i]) != 0; }));
}
// The sign is carried by arrow and colour, not by the text: -15 becomes 15 with the down arrow and
// parameterDownColor. A 0 empties the label and hides the arrow, whose sprite then needn't be set.
void UIEquipCell::UpdateLabelByParameter(std::size_t row, int value) {
    const StatusLabels& labels = stats[row];
    UIUtility::SetActive(labels.arrow, value != 0);
    UIUtility::SetLabelText(labels.added, value ? AmountText(std::abs(value)) : "");
    UIUtility::SetLabelColor(labels.added, value < 0 ? parameterDownColor : parameterUpColor);
    if (value)
        UIUtility::SetSprite(labels.arrow, value > 0 ? arrowUpSpriteName : arrowDownSpriteName);
}
