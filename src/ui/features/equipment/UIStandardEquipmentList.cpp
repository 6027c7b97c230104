/*
 * Shows up to two pieces that a character wears, one cell each, and lets the player swap one of
 * them. Setup fills the cells and is run again from OnFrame after the inventory has reported a
 * change. A tap on a cell covers the others, raises OnSelected and opens the selection window; a
 * choice there goes on to the confirm dialog. When that window closes, or a covered cell is
 * tapped, the covers come off and OnSelfReleased is raised. Setup must have stored a character
 * before a piece can be changed, since the selection reads characterInfo_.
 */
#include "UIStandardEquipmentList.h"

#include <algorithm>

#include "UIEquipChangeConfirmDialog.h"
#include "UIEquipSelectListWindow.h"
#include "UIEquipmentInfoCell.h"
#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "models/inventory/OwnedEquipment.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIStandardEquipmentList);

void UIStandardEquipmentList::OnShown() {
    Follow(ItemInventoryModel::Get().OnUpdateEquipmentInventoryInfo, &UIStandardEquipmentList::OnUpdateEquipment);
}
void UIStandardEquipmentList::OnHidden() {
    // A short absence keeps the selection window open; any other hiding closes it along with this
    // list.
    if (!ShortAbsence::IsOf(&GetObject()))
        UIEquipSelectListWindow::CloseOpen();
}
// Each piece of the inventory reports by itself, also while something else is seen.
void UIStandardEquipmentList::OnUpdateEquipment() {
    isStale_ = true;
}
void UIStandardEquipmentList::OnFrame() {
    // The mark is cleared before drawing, so ten reports within one frame cost a single Setup, and
    // a report that comes in during Setup is kept for the next frame.
    if (std::exchange(isStale_, false))
        Setup(characterInfo_, isOperability_);
}

void UIStandardEquipmentList::Setup(const Shared<Character>& characterInfo, bool isOperability) {
    // Without a character the previous one and its cells stay as they are. This also covers a
    // redraw that is due before the first real Setup.
    if (!characterInfo)
        return;
    characterInfo_ = characterInfo;
    isOperability_ = isOperability;
    auto worn = characterInfo->EquipmentInventoryInfos();
    const auto& ids = characterInfo->EquipmentIds;
    // Place of a piece in the character's own order of equipment. With ids {7, 9}, code 9 gives 1,
    // and a code that isn't listed gives 2, which sorts it behind the listed ones.
    const auto placeOf = [&](const Equipment& piece) {
        return std::find(ids.begin(), ids.end(), piece->ItemCode) - ids.begin();
    };
    std::stable_sort(worn.begin(), worn.end(),
                     [&](const Equipment& a, const Equipment& b) { return placeOf(a) < placeOf(b); });
    constexpr std::size_t maxEquipInfo = 2;
    // The smaller of both sizes is taken so that resize can only shorten the list and never adds
    // null pieces.
    worn.resize(std::min(worn.size(), maxEquipInfo));
    // Surplus cells go from the back, so the remaining ones keep the index that matches their
    // equipCellNo.
    while (equipmentInfoCells_.size() > worn.size()) {
        UIUtility::DeleteObject(equipmentInfoCells_.back());
        equipmentInfoCells_.pop_back();
    }
    for (std::size_t i = 0; i < worn.size(); ++i) {
        // Cells are reused between calls. Number and tap handlers are set once, when a cell is
        // made, while the piece and the button state are set again on each pass.
        if (i == equipmentInfoCells_.size()) {
            auto& made = *UIUtility::Instantiate(cellRoot, equipmentInfoCellBase);
            made.GetObject().SetActive(true);
            made.equipCellNo = static_cast<int>(i);
            made.onTapChangeEquipment = {this, &UIStandardEquipmentList::ShowEquipSelectListArea};
            made.onTapStrengthenEquipment = &UIEquipSelectListWindow::CloseOpen;
            made.onTapBlockFilter = {this, &UIStandardEquipmentList::OnTapBlockFilter};
            equipmentInfoCells_.emplace_back(made);
        }
        equipmentInfoCells_[i]->SetUp(worn[i], characterInfo, static_cast<std::uint8_t>(i));
        equipmentInfoCells_[i]->SetButtonActive(isOperability);
    }
}

UIEquipmentInfoCell* UIStandardEquipmentList::GetEquipInfoCell(std::size_t index) const {
    return index < equipmentInfoCells_.size() ? equipmentInfoCells_[index].Get() : nullptr;
}

// ---- Changing a piece

void UIStandardEquipmentList::ShowEquipSelectListArea(const Equipment& equipmentInfo, int selectCellNo,
                                                      std::uint8_t slotNumber) {
    SetBlockFilter(selectCellNo);
    OnSelected.Raise(*this);
    if (WindowManager::IsActiveWindow(WindowIndex::UIEquipSelectListWindow))
        return;
    const auto& board = equipmentInfo->equipmentBoardInfo;
    const bool hasRunes = board && board->IsOpenAnySlot();
    // Captured by value, because the references passed in may be gone by the time the window is
    // set up or a piece is chosen.
    const auto setUp = [=, this](UIEquipSelectListWindow& window) {
        window.SetUp(
            {.equipments = OwnedEquipment::GetCharacterSelectableEquipment(*characterInfo_, slotNumber, true),
             .current = equipmentInfo->BaseArmorParam,
             .hasRunes = hasRunes},
            {this, [=, this](const Equipment& chosen) { OnSelectEquipment(equipmentInfo, chosen, slotNumber); }});
        window.ActionOnClose = {this, &UIStandardEquipmentList::OnSelectListClosed};
    };
    WindowManager::CreateAndOpen<UIEquipSelectListWindow>({this, setUp});
}
void UIStandardEquipmentList::OnSelectListClosed(WindowBase& window) {
    // Detached first, so a later close of the same window no longer reaches this list.
    window.ActionOnClose = {};
    ResetCellsFilter();
    OnSelfReleased.Raise(*this);
}
void UIStandardEquipmentList::OnSelectEquipment(const Equipment& old, const Equipment& chosen,
                                                std::uint8_t slotNumber) {
    // CloseOpen is handed on and not called here, so this step itself leaves the selection window
    // open.
    UIEquipChangeConfirmDialog::Change(old, chosen, slotNumber, characterInfo_, &UIEquipSelectListWindow::CloseOpen);
}

// ---- While one is being changed, the others are covered

void UIStandardEquipmentList::SetBlockFilter(int selectNum) {
    for (const auto& cell : equipmentInfoCells_)
        if (cell->equipCellNo != selectNum)
            cell->BlockFilterOn();
}
void UIStandardEquipmentList::ResetCellsFilter() {
    for (const auto& cell : equipmentInfoCells_)
        cell->ResetFilter();
}
void UIStandardEquipmentList::Disable() {
    for (const auto& cell : equipmentInfoCells_)
        cell->BlockFilterOn();
}
void UIStandardEquipmentList::Release() {
    ResetCellsFilter();
    UIEquipSelectListWindow::CloseOpen();
}
void UIStandardEquipmentList::OnTapBlockFilter() {
    Release();
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->lists->SetupCharacterLists(false);
    OnSelfReleased.Raise(*this);
}
