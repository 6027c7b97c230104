/*
 * Fills a grid with the equipment of one character, one hand at a time, and holds a separate small
 * component that shows a text. Initialize fetches the entries for a code and shows the right hand;
 * the toggles later call Load on the same entries. Cells are made when needed and then used again,
 * the surplus being hidden.
 */
#include "UICharacterEquipmentLibrary.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "masterdata/ItemData.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/library/UICharacterCell.h"
#include "ui/widgets/UIUtility.h"

using NorwendData::EQUIPPED_POSITION;

COMPONENT(UICharacterEquipmentLibrary);
COMPONENT(UICharacterColosseumOperation);

// An entry whose data isn't an item belongs to neither hand and is left out of both.
static bool IsHeld(const UICharacterEquipmentLibrary::Entry& entry, EQUIPPED_POSITION place) {
    const auto item = entry->GetData<NorwendData::ItemData>();
    return item && item->equipPosition == place;
}

void UICharacterEquipmentLibrary::Initialize(std::uint64_t code) {
    // The same code again keeps the entries, the chosen hand and the scroll position.
    if (code == currentCode_) {
        for (const auto& cell : cells_)
            cell->Initialize(cell->Data);  // the player may have more by now
        return;
    }
    // Leaving before currentCode_ is set lets a later call with the same code try again.
    const auto library = Norwend::Zoz::CharacterLibraryManager::GetInstance();
    if (!library)
        return;
    currentCode_ = code;
    equipments_ = library->LibraryModel.GetCharacterEquipmentLibraryData(code);
    // In the order of the toggles, since both are read with the same index.
    constexpr EQUIPPED_POSITION places[] = {EQUIPPED_POSITION::WEAPON_RIGHT, EQUIPPED_POSITION::WEAPON_LEFT};
    for (std::size_t i = 0; i < toggles.size(); ++i) {
        UIUtility::SetToggleValue(toggles.Get(i), i == 0, false);
        UIUtility::SetActive(toggles.Get(i), std::any_of(equipments_.begin(), equipments_.end(),
                                                         [&](const auto& one) { return IsHeld(one, places[i]); }));
    }
    Load(EQUIPPED_POSITION::WEAPON_RIGHT);
}

void UICharacterEquipmentLibrary::OnSelectMain() {
    // Without this test, a call for a toggle that is off would fill the grid with the wrong hand.
    if (::Toggle::current->IsOn())
        Load(EQUIPPED_POSITION::WEAPON_RIGHT);
}
void UICharacterEquipmentLibrary::OnSelectSub() {
    if (::Toggle::current->IsOn())
        Load(EQUIPPED_POSITION::WEAPON_LEFT);
}

void UICharacterEquipmentLibrary::Load(EQUIPPED_POSITION pos) {
    std::size_t shown = 0;
    for (const Entry& entry : equipments_) {
        if (!IsHeld(entry, pos))
            continue;
        // With 3 cells made and 5 entries to show, two more are made. If the other hand has 2
        // entries, the first two cells are used again and the last three hidden.
        if (shown == cells_.size()) {
            auto& made = *UIUtility::Instantiate(grid, cellPrefab);
            made.OnShowDetailWindow.Add(this, &UICharacterEquipmentLibrary::OnClick);
            cells_.emplace_back(made);
        }
        auto& cell = *cells_[shown++];
        UIUtility::SetActive(cell, true);
        cell.Initialize(entry);
    }
    for (std::size_t i = shown; i < cells_.size(); ++i)
        UIUtility::SetActive(cells_[i], false);
    grid->Reposition();
    scrollView->ResetPosition();
}

void UICharacterEquipmentLibrary::OnClick(const Entry& data) {
    if (const auto item = data->GetData<NorwendData::ItemData>())
        ItemDetails::Open(*item, {});
}

void UICharacterColosseumOperation::SetDescription(const std::string& text) {
    description->text = text;
    scroll->ResetPosition();
}
