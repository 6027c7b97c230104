/*
 * Edits one preset in a working copy, PresetInfoTemp. Setup copies the preset in use, a click on a
 * cell opens one of two lists, and what the list confirms is written into the copy. Changed then
 * redraws the cells after a small edit, while Show replaces the whole copy. hasChanges rises with
 * the edits, takes its value from the reply to a save, and makes closing ask first. While
 * currentCategory is InventoryView a list is open and cells don't react.
 */
#include "UINorwendBattleEquipLoadWindow.h"

#include <algorithm>
#include <set>

#include "UINorwendBattleAbilityParameterView.h"
#include "UINorwendBattleEquipLoadSlotCellSetting.h"
#include "UINorwendBattleExtendInventoryView.h"
#include "UINorwendBattleImportPresetDialog.h"
#include "UINorwendBattleInventoryView.h"
#include "UINorwendBattlePresetListWindow.h"
#include "UINorwendBattleRecomendSelectWindow.h"
#include "UIWindowContentTabController.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UICommonInputDialog.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;
using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;
using PartsCategory = NorwendData::NorwendBattlePartsCategory;

COMPONENT(UINorwendBattleEquipLoadWindow);

// ---- The preset

void UINorwendBattleEquipLoadWindow::OnShown() {
    // Given back in OnHidden, so this window hears of saves only between the two calls.
    NorwendBattleModel::Get().onRecvPresetSaved = {this, &Me::OnRecvPresetSaved};
    for (auto* cell : AllCells())
        cell->onClick = {this, &Me::OnEquipPartLoadCellClick};
    importPresetDialog->onChosen = {this, &Me::ImportPreset};
    normalInventoryView->onConfirm = {this, &Me::OnNormalInventoryViewConfirm};
    normalInventoryView->onRemove = {this, &Me::OnNormalInventoryViewRemove};
    extendInventoryView->onConfirm = {this, &Me::OnExtendInventoryViewConfirm};
    normalInventoryView->onCancel = extendInventoryView->onCancel = {this, &Me::OnInventoryViewClosed};
    // The old hasChanges goes back in, so unsaved edits stay known as such. Show also ends on the
    // Base tab, whichever one was open before.
    if (PresetInfoTemp)
        Show(PresetInfoTemp, hasChanges);  // it only made room for a while
    else
        ChangeCategory(CategoryGroupType::Base);
}
void UINorwendBattleEquipLoadWindow::OnHidden() {
    NorwendBattleModel::Get().onRecvPresetSaved = {};
}
// Hiding keeps the copy and closing drops it. By that OnShown tells a return from a fresh start,
// where the preset has yet to come from Setup.
void UINorwendBattleEquipLoadWindow::Closed() {
    PresetInfoTemp = nullptr;
    hasChanges = false;
    WindowBase::Closed();
}

// Until the lobby has told which one is used it is the first.
void UINorwendBattleEquipLoadWindow::Setup() {
    const auto& model = NorwendBattleModel::Get();
    const auto current = model.CurrentNorwendPreset();
    // The deep copy keeps edits out of the model's own preset. Without any preset nothing is shown
    // and PresetInfoTemp can stay null, so the click handlers test it.
    if (current || !model.NorwendPresets.empty())
        Show((current ? current : model.NorwendPresets.front())->DeepCopy(false), false);
}

// For a change of the whole preset: a new one, another base or an import. PresetInfoTemp has to be
// set first, since ShowCells and SetPresetNameLabel read it.
void UINorwendBattleEquipLoadWindow::Show(const Shared<Preset>& preset, bool isChanged) {
    PresetInfoTemp = preset;
    hasChanges = isChanged;
    viewNorwendCharacter->LoadNorwend(*preset);
    viewNorwendCharacter->ResetNorwendTransform();
    ShowCells();
    SetPresetNameLabel();
    ChangeCategory(CategoryGroupType::Base);
}
// For edits made in place. The character isn't loaded again here, so the caller has to see that it
// already shows the change.
void UINorwendBattleEquipLoadWindow::Changed() {
    hasChanges = true;
    ShowCells();
}

// Both the click callbacks and the redrawing go through this list. A new group of cells that is
// missing here would neither react nor be updated.
std::vector<UINorwendBattleEquipLoadWindow::Cell*> UINorwendBattleEquipLoadWindow::AllCells() const {
    std::vector<Cell*> cells{norwendBaseSlotCell.Get(), norwendBodySlotCell.Get(), norwendCoverSlotCell.Get()};
    for (const auto* list : {&norwendWeaponSlotCells, &norwendAccessorySlotCells, &norwendDecorationSlotCells})
        for (Cell& cell : *list)
            cells.push_back(&cell);
    return cells;
}
void UINorwendBattleEquipLoadWindow::ShowCells() {
    for (auto* cell : AllCells())
        cell->Setup(*PresetInfoTemp);
    parameterRoot->UpdateViewNorwendParameter(*PresetInfoTemp);
}

// ---- What is seen of it

void UINorwendBattleEquipLoadWindow::ChangeCategory(CategoryGroupType category) {
    using enum CategoryGroupType;
    // InventoryView only hides the places and greys the buttons and tabs; opening the right list
    // is left to the caller. The other values close both lists and the import dialog, so going to
    // a tab also ends a list.
    currentCategory = category;
    const bool isList = category == InventoryView;
    UIUtility::SetActive(categoryGroupRootObj, !isList);
    for (auto& button : presetButtons)
        WhyGrey::EnableButton(button, !isList, "DIC_WHY_PARTS_OPEN");
    if (!isList) {
        normalInventoryView->Close();
        extendInventoryView->Close();
        UIUtility::SetActive(importPresetDialog, false);
        UIUtility::SetActive(categoryGroupBaseRootObj, category == Base);
        UIUtility::SetActive(categoryGroupAccessoryRootObj, category == Visual);
        UIUtility::SetActive(categoryGroupDecorationRootObj, category == Decoration);
        UIUtility::SetActive(parameterRoot, category != Decoration);
        basePartTab->SetIsSelected(category == Base);
        accessoryPartTab->SetIsSelected(category == Visual);
        decorationPartTab->SetIsSelected(category == Decoration);
    }
    for (auto* tab : {basePartTab.Get(), accessoryPartTab.Get(), decorationPartTab.Get()})
        if (tab)
            tab->SetIsDisabled(isList);
}

// ---- Parts

void UINorwendBattleEquipLoadWindow::OnEquipPartLoadCellClick(const Cell& cell) {
    // The second test also protects prevCategory: a click while a list is open would store
    // InventoryView there, and closing the list would then not lead back to a tab.
    if (!PresetInfoTemp || currentCategory == CategoryGroupType::InventoryView)
        return;
    selectingEquipSlotLoadCell = cell;
    prevCategory = currentCategory;
    ChangeCategory(CategoryGroupType::InventoryView);
    const auto category = cell.PartsCategory();
    // These three are chosen by code in the extended list. What remains belongs to a slot and uses
    // the normal list, with the character's transform set for that slot until
    // OnInventoryViewClosed resets it.
    if (category == PartsCategory::Base || category == PartsCategory::Body || category == PartsCategory::Cover)
        return extendInventoryView->Open(*viewNorwendCharacter, *PresetInfoTemp, category);
    normalInventoryView->Open(*viewNorwendCharacter, *PresetInfoTemp, cell.SlotID());
    viewNorwendCharacter->UpdateNorwendTransform(cell.SlotID());
}
void UINorwendBattleEquipLoadWindow::OnInventoryViewClosed() {
    ChangeCategory(prevCategory);
    viewNorwendCharacter->ResetNorwendTransform();
}

// Writes to the preset first and then shows what the preset holds for the slot. It leaves
// hasChanges and the cells alone, so many parts can be put in a row with a single call of Changed
// at the end.
void UINorwendBattleEquipLoadWindow::PutPart(const PartInfo& part) {
    PresetInfoTemp->UpdateEquipLoadDataSlot(part.Slot, &part);
    viewNorwendCharacter->ShowPart(PresetInfoTemp->FindEquipLoadDataBySlot(part.Slot));
}
void UINorwendBattleEquipLoadWindow::OnNormalInventoryViewConfirm(const PartInfo& part) {
    PutPart(part);
    Changed();
    OnInventoryViewClosed();
}
void UINorwendBattleEquipLoadWindow::OnNormalInventoryViewRemove() {
    // Removing is confirming a part that has a slot and nothing else, so both go the same way.
    OnNormalInventoryViewConfirm(PartInfo(selectingEquipSlotLoadCell->SlotID()));
}

void UINorwendBattleEquipLoadWindow::OnExtendInventoryViewConfirm(std::uint64_t code, bool removeAll) {
    // The cell was stored by the click that opened the list, and its category says which code was
    // chosen.
    switch (selectingEquipSlotLoadCell->PartsCategory()) {
        case PartsCategory::Body:
            PresetInfoTemp->UpdateNorwendBodyCode(code);
            break;
        case PartsCategory::Cover:
            PresetInfoTemp->UpdateNorwendCoverCode(code);
            break;
        default: {
            // A base can take all parts off, so it goes into a fresh copy and through Show, which
            // loads the character anew. Show also closes the list, resets the transform and sets
            // hasChanges, hence the early return.
            const auto copy = PresetInfoTemp->DeepCopy(removeAll);
            copy->UpdateNorwendBaseCode(code);
            return Show(copy, true);
        }
    }
    // The character needs no update here: the list has already put the touched body or cover on
    // it.
    Changed();
    OnInventoryViewClosed();
}

// ---- Whole sets of parts

void UINorwendBattleEquipLoadWindow::OnClickRecommendAccessory() {
    using Window = UINorwendBattleRecomendSelectWindow;
    if (PresetInfoTemp)
        WindowManager::CreateAndOpen<Window>([this](Window& window) {
            window.Setup({this, &Me::MakeRecommendAccessory});
        });
}
void UINorwendBattleEquipLoadWindow::MakeRecommendAccessory(RecomendAccessoryType type) {
    if (!PresetInfoTemp)
        return;
    const std::size_t count = norwendAccessorySlotCells.size();
    // Built once for all places; the loop asks it for an order for each index, and the cover comes
    // from it at the end.
    const RecommendedAccessories recommended{type, count, static_cast<std::size_t>(ReccomendHalfUsedHpCount)};
    std::set<std::uint32_t> usedSerials;
    bool hasFound = false;
    // Decorations stay, so their parts are taken from the start. The accessories are about to be
    // replaced and their serials are left out, which lets the same part be chosen again. The test
    // relies on decorations having the highest slot values.
    for (const auto& [slot, part] : PresetInfoTemp->EquipSetDataDict)
        if (slot >= Slot::Decoration_0)
            usedSerials.insert(part.Serial);
    for (std::size_t i = 0; i < count; ++i) {
        const Slot slot = norwendAccessorySlotCells[i].SlotID();
        const auto fitting =
            NorwendBattleModel::Get().GetPartExtendInfoList(OrEmpty(PresetInfoTemp->RoleData).roleType, slot);
        const auto parts = recommended.Order(fitting, i);
        // insert reports true only for a serial that wasn't in the set, so the search tests and
        // reserves in one step. With 7 used and the order 7, 9, the 7 is refused and 9 is taken,
        // and no later place can get 9.
        const auto best =
            std::ranges::find_if(parts, [&](const auto& part) { return usedSerials.insert(part->Serial).second; });
        // If nothing is left for this place, the bare slot is put in just as a removal would be,
        // in place of the earlier accessory.
        PartInfo chosen(slot);
        if (best != parts.end()) {
            hasFound = true;
            chosen.Setup((*best)->Serial, slot, (*best)->ExtendData);
            // The setting may hold fewer names than there are places; the later ones then get no
            // bone from here.
            if (i < ReccomendBoneNames->size())
                chosen.UpdateBoneName(ReccomendBoneNames.Get()[i]);
        }
        PutPart(chosen);
    }
    // A code of 0 means no cover is recommended, and the present one stays.
    if (const std::uint64_t cover = recommended.Cover()) {
        PresetInfoTemp->UpdateNorwendCoverCode(cover);
        viewNorwendCharacter->ShowCover(cover);
    }
    Changed();
    viewNorwendCharacter->ResetNorwendTransform();
    ChangeCategory(CategoryGroupType::Visual);  // weapons stay as they are: here he sees what has changed
    // Counts accessories only, so a recommended cover alone doesn't hold back the message.
    if (!hasFound)
        CommonDialogManager::Open_Ok(TextOf("DIC_KVB_MENU_ITEM_NO_ACCESSORIES"));
}

void UINorwendBattleEquipLoadWindow::OnClickImport() {
    if (!PresetInfoTemp)
        return;
    const auto& parts = PresetInfoTemp->EquipSetDataDict;
    const auto open = [this] { UIUtility::SetActive(importPresetDialog, true); };
    // Asks only if there is something to lose. Weapons don't count, as the import leaves their
    // slots alone.
    if (std::ranges::any_of(parts, [](const auto& part) {
            return NorwendBattleModel::IsFreeSlot(part.first) && !part.second.IsEmpty();
        }))
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_MENU_ITEM_IMPORT_OVERWRITE_WARNING"), {this, open});
    else
        open();
}

// All but weapons: first in the places of accessories, then in those of decorations.
void UINorwendBattleEquipLoadWindow::ImportPreset(
    const std::vector<Norwend::Network::mission_protocol::equip_norwend_parts_struct>& parts) {
    if (!PresetInfoTemp)
        return;
    const auto copy = PresetInfoTemp->DeepCopy(false);
    // Emptied beforehand, so that places the import doesn't reach hold nothing from the earlier
    // set.
    for (auto& [slot, part] : copy->EquipSetDataDict)
        if (NorwendBattleModel::IsFreeSlot(slot))
            part.Clear();
    // Goes up only when a part is accepted, so refused ones leave no gap: if the second of three
    // isn't owned, the first gets Accessory_0 and the third the slot right after it.
    auto next = static_cast<std::uint32_t>(Slot::Accessory_0);
    for (const auto& part : parts) {
        const auto row = NorwendPartsTableHelper::GetItem(part.code);
        const auto owned = NorwendBattleModel::Get().GetExtendInventoryPartInfoBySerial(part.serial);
        // Leaves out parts that are invisible, not in the table, weapons or not owned, and
        // whatever comes after the last slot. The test of row has to stand before row->IsWeapon().
        if (part.invisible || !row || row->IsWeapon() || !owned || next >= Norwend::Models::kNorwendBattleSlotCount)
            continue;
        const auto slot = static_cast<Slot>(next++);
        auto& place = copy->FindEquipLoadDataBySlot(slot);
        // The data of the part is the player's own, found by serial. From the import come only the
        // bone, the offset and the rotation, which is turned from a quaternion into angles.
        place.Setup(part.serial, slot, owned->ExtendData);
        place.UpdateBoneName(part.grid.bone);
        place.UpdateCustomerOffset(NetworkManager::s3cVector(part.grid.position));
        place.UpdateCustomerRotate(NetworkManager::s4cQuaternion(part.grid.direction).Angles());
    }
    // Still at its start, so not one part was accepted.
    if (next == static_cast<std::uint32_t>(Slot::Accessory_0))
        CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_EXTERIOR_SLOT_EMPTY"));
    Show(copy, true);
}

// ---- Its name, and the others

void UINorwendBattleEquipLoadWindow::SetPresetNameLabel() {
    const auto shortest = static_cast<std::size_t>(GameSettingsHelper::NorwendBattlePresetNameCharacterLimitShort());
    std::string name = PresetInfoTemp->PresetName;
    // One unit over the limit is let through, as the ellipsis would take the place of what is cut.
    // With a limit of 8, a name of 9 is shown whole, and one of 10 becomes 8 and the ellipsis.
    if (Utf8::Utf16Length(name) > shortest + 1)
        name = std::string(Utf8::Utf16Prefix(name, shortest)) + "…";
    // PresetSlot counts from 0, the player from 1.
    renamePresetButtonLabel->text =
        FormatText(TextOf("DIC_KVB_PRESET_NUMBER_FORMAT"), PresetInfoTemp->PresetSlot + 1) + "\n" + name;
}
void UINorwendBattleEquipLoadWindow::OnClickRenamePreset() {
    if (PresetInfoTemp)
        UICommonInputDialog::Open({.title = TextOf("DIC_KVB_PRESET_RENAME_MESSAGE"),
                                   .charaLimit = GameSettingsHelper::NorwendBattlePresetNameCharacterLimit(),
                                   .content = PresetInfoTemp->PresetName,
                                   .onConfirm = {this, &Me::RenamePreset}});
}
void UINorwendBattleEquipLoadWindow::RenamePreset(const std::string& newName) {
    if (!PresetInfoTemp)
        return;
    const auto& saved = NorwendBattleModel::Get().NorwendPresets;
    const std::size_t number = PresetInfoTemp->PresetSlot;
    // The copy gets the name as AnalysisNGWord returns it, so the label can differ from what was
    // typed.
    PresetInfoTemp->PresetName = NgwordTableHelper::AnalysisNGWord(newName);
    SetPresetNameLabel();
    // The size is tested first to keep the index in range; a preset outside the saved list counts
    // as changed. The flag is only raised here, since going back to the saved name doesn't undo
    // other edits.
    if (number >= saved.size() || saved[number]->PresetName != newName)
        hasChanges = true;
}

void UINorwendBattleEquipLoadWindow::OnClickOpenPresetSelection() {
    using Window = UINorwendBattlePresetListWindow;
    WindowManager::CreateAndOpen<Window>([this](Window& window) {
        window.Setup({this, &Me::OnPresetListViewClosed}, hasChanges);
    });
}
void UINorwendBattleEquipLoadWindow::OnPresetListViewClosed(bool presetChanged) {
    // Another preset is copied anew by Setup, and the edits in the old copy are gone. Otherwise
    // the copy stays and just the tab goes back to Base.
    if (presetChanged)
        Setup();
    else
        ChangeCategory(CategoryGroupType::Base);
}

// ---- Saving and leaving

bool UINorwendBattleEquipLoadWindow::HasWeaponEquipped() const {
    // A slot that isn't free is one for a weapon. PresetInfoTemp must not be null here;
    // OnClickSave tests it before the call.
    return std::ranges::any_of(PresetInfoTemp->EquipSetDataDict, [](const auto& part) {
        return !NorwendBattleModel::IsFreeSlot(part.first) && !part.second.IsEmpty();
    });
}
void UINorwendBattleEquipLoadWindow::OnClickSave() {
    if (!PresetInfoTemp)
        return;
    // The question about missing weapons is asked on the Base tab only; elsewhere the preset is
    // saved at once.
    if (currentCategory == CategoryGroupType::Base && !HasWeaponEquipped())
        CommonDialogManager::Open_YesNo(TextOf("DIC_KVB_MENU_ITEM_WEAPONS_NOTING_MESSAGE"), {this, &Me::Save});
    else
        Save();
}
void UINorwendBattleEquipLoadWindow::Save() {
    // Tested again because this may be the answer to a dialog, and Closed drops the copy.
    // hasChanges waits for the reply.
    if (PresetInfoTemp)
        NorwendBattleModel::Get().RequestSavePreset(*PresetInfoTemp);
}
void UINorwendBattleEquipLoadWindow::OnRecvPresetSaved(bool saved) {
    // A failed save leaves the preset marked as changed, so closing still asks.
    hasChanges = !saved;
}

void UINorwendBattleEquipLoadWindow::OnClickClose() {
    if (hasChanges)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_EQUIP_CONFIRM_NOT_SAVED"), {this, [this] { Close(); }});
    else
        Close();
}
// Out of a list first.
void UINorwendBattleEquipLoadWindow::OnClickBack() {
    // Uses the lists' own cancel and not just Close: the extended one takes its preview back there
    // and calls onCancel, which returns to the earlier tab.
    if (normalInventoryView->GetObject().IsActive())
        normalInventoryView->OnClickSelectInventoryCancel();
    else if (extendInventoryView->GetObject().IsActive())
        extendInventoryView->OnClickSelectInventoryCancel();
    else
        OnClickClose();
}
