/*
 * Lists the looks for one of two weapon slots, lets the player try one on and stores it on
 * request. Setup or a toggle leads to Load, which fills reused cells first from the library and
 * then from the premium table, with a shared count as the next free place. A tap changes preview_
 * and the displayed model; current_ follows only after the server has accepted the look in Keep.
 * ShowStatus must run after either code changes, because the marks and the confirm button depend
 * on both.
 */
#include "UIDisplayEquipmentList.h"

#include <set>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ShortAbsence.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/PremiumEquipmentData.h"
#include "masterdata/StyleFixTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedEquipment.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

COMPONENT(UIDisplayEquipmentCell);
COMPONENT(UIDisplayEquipmentList);

// ---- A look

NorwendData::INorwendItemData UIDisplayEquipmentCell::Equipment() const {
    // The piece is kept by the icon and not by the cell, so Setup has to come before this and
    // before SetCellStatus.
    return itemDataIcon->ItemData();
}
void UIDisplayEquipmentCell::Setup(const NorwendData::INorwendItemData& equipment, bool isUnlocked, bool isPremium) {
    isUnlocked_ = isUnlocked;
    UIUtility::SetActive(disableMask, !isUnlocked);
    itemDataIcon->ShowOnlyDisplayEquipmentIcon = isPremium;
    itemDataIcon->Setup(equipment);
}
void UIDisplayEquipmentCell::SetCellStatus(std::uint64_t equippedEquipmentCode,
                                           std::uint64_t previewSelectedEquipmentCode) {
    const std::uint64_t code = Equipment().Code;
    // The two marks are independent: right after loading one cell can carry both, and after a tap
    // on another look they are on different cells.
    itemDataIcon->ShowEquipmentIcon = code == equippedEquipmentCode;
    itemDataIcon->ShowManuallySelectFrame = code == previewSelectedEquipmentCode;
}

// ---- All of them

static void ShowAsWorn() {
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->view->RefreshDisplayingCharacterModel(true);
}

void UIDisplayEquipmentList::OnShown() {
    // The flag is only ever raised here, so a request to reload that Setup hasn't used yet
    // survives a short absence.
    isNewlyOpened_ |= !ShortAbsence::IsOver(&GetObject());
}
void UIDisplayEquipmentList::OnHidden() {
    // A look that is merely tried on stays on the model through a short absence, but not when the
    // list is really left.
    if (!ShortAbsence::IsOf(&GetObject()))
        ShowAsWorn();
}

void UIDisplayEquipmentList::Setup(const Shared<Character>& characterInventoryInfo) {
    // Pointers are compared, so another object for the same character also causes a reload. The
    // old pointer is replaced even if nothing else has to be done.
    const bool isOther = std::exchange(characterInventoryInfo_, characterInventoryInfo) != characterInventoryInfo;
    if (!std::exchange(isNewlyOpened_, false) && !isOther)
        return;
    // Main wins if both toggles are on or both are off. The result doubles as the slot number:
    // false becomes 0 and true becomes 1.
    const bool isSub = toggleSub->IsOn() && !toggleMain->IsOn();
    UIUtility::SetToggleValue(toggleMain, !isSub, false);
    UIUtility::SetToggleValue(toggleSub, isSub, false);
    Load(isSub);
}
void UIDisplayEquipmentList::OnSelectMain() {
    // Loading resets the preview, so a signal for the slot that is already listed must not get
    // through.
    if (toggleMain->IsOn() && currentEquipSlot_ != 0)
        Load(0);
}
void UIDisplayEquipmentList::OnSelectSub() {
    if (toggleSub->IsOn() && currentEquipSlot_ != 1)
        Load(1);
}

std::size_t UIDisplayEquipmentList::AvatarSlotIndex() const {
    // The avatar codes of the two slots lie next to each other: slot 0 gives slot1 itself, slot 1
    // the place after it.
    return static_cast<std::size_t>(enum_avatar_index::slot1) + currentEquipSlot_;
}

void UIDisplayEquipmentList::Load(std::uint32_t equipSlot) {
    ShowAsWorn();
    currentEquipSlot_ = equipSlot;
    const auto at = [](const auto& codes, std::size_t place) { return place < codes.size() ? codes[place] : 0; };
    // A chosen look goes before the worn piece: only when the avatar code is 0 or its place is
    // beyond the list does the equipment code count. If that is missing too, shown stays 0.
    std::uint64_t shown = at(characterInventoryInfo_->Avatars, AvatarSlotIndex());
    if (!shown)
        shown = at(characterInventoryInfo_->EquipmentIds, equipSlot);
    // Both loaders set these when they list the shown piece. If neither does, they stay 0 and no
    // look counts as current.
    current_ = preview_ = 0;
    std::size_t count = 0;
    LoadLibrary(shown, count);
    LoadPremium(shown, count);
    // Cells are never removed, only hidden: with 12 cells from an earlier load and 8 looks now,
    // those at 8 to 11 are switched off.
    for (std::size_t i = count; i < cells_.size(); ++i)
        UIUtility::SetActive(cells_[i], false);
    grid->Reposition();
    const auto style = StyleFixTableHelper::GetStyleFixData(OrEmpty(characterInventoryInfo_->Data).personCode,
                                                            characterInventoryInfo_->ModelCode());
    // A costume blocks a slot when its model for that side isn't 0: the left one for slot 1, the
    // right one for slot 0.
    isBlockedByCostume_ = style && (equipSlot ? style->leftModelID : style->rightModelID);
    UIUtility::SetActive(costumeWarningLabel, isBlockedByCostume_);
    ShowStatus();
}

void UIDisplayEquipmentList::AddCell(const NorwendData::INorwendItemData& piece, bool isUnlocked, bool isPremium,
                                     std::size_t& count) {
    // A cell is made only when the existing ones are used up, and its callback is set just that
    // once. The reference in count moves on, so the next loader continues where this one stopped.
    if (count == cells_.size()) {
        auto& made = *UIUtility::Instantiate(grid, cellTemplate);
        made.onClickCell = {this, &UIDisplayEquipmentList::OnClickCell};
        cells_.emplace_back(made);
    }
    auto& cell = *cells_[count++];
    UIUtility::SetActive(cell, true);
    cell.Setup(piece, isUnlocked, isPremium);
}

// Of several pieces that look alike the one that is shown now stands for all of them.
void UIDisplayEquipmentList::LoadLibrary(std::uint64_t shownCode, std::size_t& count) {
    using Status = CharacterLibraryModel::LibraryDataStatus;
    const auto library = CharacterLibraryManager::GetInstance();
    const std::uint64_t base = OrEmpty(characterInventoryInfo_->Data).baseCharacterCode;
    const auto shown = ItemTableHelper::GetEquipment(shownCode);
    std::set<std::uint32_t> known;
    // Without a library the list still gets its premium looks from the other loader.
    if (!library)
        return;
    for (const auto& entry : library->LibraryModel.GetCharacterEquipmentLibraryData(base)) {
        auto item = entry->GetData<NorwendData::ItemData>();
        // The slot is checked before the model is noted, so a piece for the other slot can't keep
        // out a later one with the same model. If model 7 comes twice for this slot, the second
        // entry is skipped.
        if (!item || static_cast<std::uint32_t>(item->equipSlot) != currentEquipSlot_ ||
            !known.insert(item->modelId).second)
            continue;
        const bool isShown = shown && shown->modelId == item->modelId;
        if (isShown) {
            // The entry is replaced by the worn piece, because SetCellStatus compares codes:
            // another piece with the same model would never get the mark.
            item = shown;
            current_ = preview_ = shownCode;
        }
        // One reason is enough to unlock a look: it is shown now, the library knows it, a piece
        // with this model is owned, or it is worn as auxiliary equipment.
        AddCell(*item,
                isShown || entry->Status > Status::Unknown ||
                    OwnedEquipment::HaveEquipmentByModelID(base, item->modelId) ||
                    OwnedEquipment::IsEquippedWithAuxiliaryEquipment(*characterInventoryInfo_, item->modelId),
                false, count);
    }
}

void UIDisplayEquipmentList::LoadPremium(std::uint64_t shownCode, std::size_t& count) {
    std::set<std::uint32_t> known;
    for (const auto& row : PremiumEquipmentTableHelper::GetDataListFromBaseCharacterCode(
             OrEmpty(characterInventoryInfo_->Data).baseCharacterCode)) {
        // Rows of the opposite slot are left out: IsSlot2 for slot 0 and IsSlot1 for slot 1. The
        // set of known models is separate from the library's, so a premium look isn't dropped
        // because a normal piece has its model.
        if ((currentEquipSlot_ ? row->IsSlot1() : row->IsSlot2()) || !known.insert(row->modelId).second)
            continue;
        if (row->code == shownCode)
            current_ = preview_ = shownCode;
        AddCell(*row,
                ItemInventoryModel::Get().IsPossenssion(enum_item_code_token::premium_equipment, row->flagIndex,
                                                        static_cast<std::int32_t>(row->flagBitCount)),
                true, count);
    }
}

// ---- Trying on, and keeping it

void UIDisplayEquipmentList::ShowStatus() {
    for (const auto& cell : cells_)
        cell->SetCellStatus(current_, preview_);
    // There must be a preview that differs from the current look. No reason is passed for a
    // costume, since the warning label is already visible then.
    WhyGrey::EnableButton(confirmButton, !isBlockedByCostume_ && preview_ && preview_ != current_,
                          isBlockedByCostume_ ? nullptr : "DIC_WHY_CHOOSE_LOOK");
}

static std::vector<std::uint64_t> AvatarWith(const CharacterInventoryInfo& character, std::size_t place,
                                             std::uint64_t code) {
    auto avatar = character.CloneAvatars();
    // Makes the place valid even when the character has fewer codes; added ones are 0. The
    // character itself keeps its own list, so trying on changes nothing in it.
    avatar.resize(enum_avatar_index::end);
    avatar[place] = code;
    return avatar;
}

void UIDisplayEquipmentList::OnClickCell(const UIDisplayEquipmentCell& cell) {
    const std::uint64_t code = cell.Equipment().Code;
    // A locked look leaves the preview and the model as they were.
    if (!cell.IsUnlocked())
        return CommonDialogManager::Open_Ok(TextOf("DIC_WHY_LOOK_NOT_FOUND"));
    // The new code is stored by the comparison itself, so ShowStatus already sees it; a second tap
    // on the same look ends here.
    if (std::exchange(preview_, code) == code)
        return;
    ShowStatus();
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->view->SetDisplayCharacterWithOverrideAvatarData(
            characterInventoryInfo_, AvatarWith(*characterInventoryInfo_, AvatarSlotIndex(), code));
}

void UIDisplayEquipmentList::OnClickConfirmButton() {
    Start(Keep(preview_));
}
Routine UIDisplayEquipmentList::Keep(std::uint64_t code) {
    // The code was passed by value, so a tap on another look during the wait doesn't change what
    // is recorded as current afterwards.
    const Answer answer = InventoryRequests::RequestUpdateAvatar(
        characterInventoryInfo_->Serial, AvatarWith(*characterInventoryInfo_, AvatarSlotIndex(), code));
    co_await answer;
    // After a failure current_ keeps its old value, so the same preview can be confirmed again.
    if (answer.Worked())
        current_ = code;
    ShowStatus();
}
