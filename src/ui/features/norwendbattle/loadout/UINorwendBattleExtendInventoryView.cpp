/*
 * Lists the bases, bodies or covers the player owns and lets him try one before he decides. Open
 * stores the equipped code and clears the selected one; a click selects, previews and redraws.
 * These two codes drive the marks, the comparison and the confirm button. Confirming closes the
 * view and reports the selected code, while cancelling puts the equipped one back on the
 * character.
 */
#include "UINorwendBattleExtendInventoryView.h"

#include "UINorwendBattlePartParameterView.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleCoverData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;

COMPONENT(UINorwendBattleEqiupLoadExtendInventoryCell);
COMPONENT(UINorwendBattleExtendInventoryView);

// ---- An entry

void UINorwendBattleEqiupLoadExtendInventoryCell::Setup(const Entry& entry, const Callback<std::uint64_t>& onClick) {
    // A click reports just this code, so nothing else of the entry is kept outside the widgets.
    code_ = entry.code;
    onClick_ = onClick;
    itemDataIcon->SetupOnlyIcon(OrEmpty(entry.icon));
    nameLabel->text = entry.name;
    descriptionLabel->text = entry.description;
}
void UINorwendBattleEqiupLoadExtendInventoryCell::SetAsSelected(bool selected) {
    UIUtility::SetActive(selectedRootObj, selected);
}
void UINorwendBattleEqiupLoadExtendInventoryCell::SetAsEquiping(bool equiping) {
    UIUtility::SetActive(equipingRootObj, equiping);
}

// ---- The list

void UINorwendBattleExtendInventoryView::Open(Character& norwend, const Preset& preset, Category category) {
    GetObject().SetActive(true);
    viewNorwendCharacter = norwend;
    currentCategory = category;
    // Nothing is selected at first, so the confirm button stays grey. Both codes have to be set
    // before SetupParameterView and ShowList, which read them.
    selectedCode_ = 0;
    equippedCode_ = category == Category::Base   ? preset.NorwendBaseCode
                    : category == Category::Body ? preset.NorwendBodyCode
                                                 : preset.NorwendCoverCode;
    // The distance from Base is the index, so Base itself gives 0. A value below Base would wrap
    // round to a huge number, and the single test against the size catches that too.
    const auto title = static_cast<std::size_t>(category) - static_cast<std::size_t>(Category::Base);
    if (title < titles->size())
        UIUtility::SetLabelText(titleLabel, titles.Get()[title]);
    SetupParameterView();
    ShowList(true);
}
void UINorwendBattleExtendInventoryView::Close() {
    GetObject().SetActive(false);
}

std::vector<UINorwendBattleExtendInventoryView::Entry> UINorwendBattleExtendInventoryView::Entries() const {
    const auto& model = NorwendBattleModel::Get();
    std::vector<Entry> entries;
    if (currentCategory == Category::Base)
        for (const auto& [code, base] : model.InventoryBaseExtendDataDict)
            entries.push_back(
                {code, base.RoleData->inventoryIconData, base.RoleData->name.Str(), base.RoleData->description.Str()});
    // Bodies and covers are stored by serial, but the entry takes the code of the row, since that
    // is what a preset holds. Two owned bodies with one code would therefore be marked together.
    if (currentCategory == Category::Body)
        for (const auto& [serial, body] : model.InventoryBodyExtendInventoryInfoDict) {
            const NorwendData::INorwendItemData row(*body->ExtendData.NorwendTableData);
            entries.push_back({row.Code, row.Icon, row.Name.Str(), row.Description.Str()});
        }
    if (currentCategory == Category::Cover)
        for (const auto& [serial, cover] : model.InventoryCoverExtendInventoryInfoDict) {
            const auto& row = *cover->ExtendData.NorwendTableData;
            // The name of a cover is taken from its battle data, the rest from its general row.
            entries.push_back(
                {row.code, row.icon, cover->ExtendData.NorwendBattleCoverData->name.Str(), row.description.Str()});
        }
    return entries;
}

// Draws the entries again after each selection, so that the marks follow the codes. Opening passes
// true for fromStart, a click false.
void UINorwendBattleExtendInventoryView::ShowList(bool fromStart) {
    const auto draw = [this](UINorwendBattleEqiupLoadExtendInventoryCell& cell, const Entry& entry) {
        cell.Setup(entry, {this, &UINorwendBattleExtendInventoryView::OnClickExtendCell});
        cell.SetAsSelected(entry.code == selectedCode_);
        cell.SetAsEquiping(entry.code == equippedCode_);
    };
    rows_.Show(*inventoryTableView, cellTemplate, Entries(), draw, fromStart);
    WhyGrey::EnableButton(confirmButton, CanChange(), "DIC_WHY_CHOOSE_PART");
}

// ---- One is tried

void UINorwendBattleExtendInventoryView::OnClickExtendCell(std::uint64_t code) {
    // Touching the equipped entry changes nothing: an earlier selection and its preview stay.
    if (code == equippedCode_)
        return;
    selectedCode_ = code;
    Preview(code);
    SetupParameterView();
    ShowList(false);
}
// A base isn't previewed; the character gets it when the window loads the confirmed preset.
void UINorwendBattleExtendInventoryView::Preview(std::uint64_t code) {
    if (!viewNorwendCharacter)
        return;
    if (currentCategory == Category::Body)
        viewNorwendCharacter->ShowBody(code);
    if (currentCategory == Category::Cover)
        viewNorwendCharacter->ShowCover(code);
}

void UINorwendBattleExtendInventoryView::SetupParameterView() {
    const auto& model = NorwendBattleModel::Get();
    // Puts the equipped one first and the selected one second for comparison. Bodies have no
    // comparison, so the view is hidden for them.
    if (currentCategory == Category::Base)
        roleParameterView->SetupData(model.GetExtendInventoryBaseInfoByCode(equippedCode_),
                                     model.GetExtendInventoryBaseInfoByCode(selectedCode_));
    else if (currentCategory == Category::Cover)
        roleParameterView->SetupData(model.GetExtendInventoryCoverInfoByCode(equippedCode_),
                                     model.GetExtendInventoryCoverInfoByCode(selectedCode_));
    else
        UIUtility::SetActive(roleParameterView, false);
}

// ---- What becomes of it

void UINorwendBattleExtendInventoryView::OnClickInventoryConfirm() {
    if (!CanChange())
        return;
    const auto& model = NorwendBattleModel::Get();
    // Looked up whatever the list shows, but the test of the category below lets the result count
    // for bases only.
    const auto before = model.GetExtendInventoryBaseInfoByCode(equippedCode_),
               after = model.GetExtendInventoryBaseInfoByCode(selectedCode_);
    // Another role type takes all parts off, so the player has to agree first. With the same role,
    // and for a body or a cover, the parts stay and no question is needed.
    if (currentCategory == Category::Base && before && after && before->RoleData->roleType != after->RoleData->roleType)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_DIALOG_BASE_REMOVE_ALL_PARTS"),
                                           {this, [this] { Confirm(true); }});
    else
        Confirm(false);
}
void UINorwendBattleExtendInventoryView::Confirm(bool removeAll) {
    // Close only hides the view, so selectedCode_ is still there for the callback.
    Close();
    onConfirm(selectedCode_, removeAll);
}
void UINorwendBattleExtendInventoryView::OnClickSelectInventoryCancel() {
    // Without a selection the character was never changed by this list and there is nothing to
    // take back.
    if (selectedCode_)
        Preview(equippedCode_);
    Close();
    onCancel();
}
