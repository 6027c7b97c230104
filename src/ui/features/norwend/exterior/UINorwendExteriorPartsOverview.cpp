/*
 * Shows what is mounted on the Norwend as four lists of cells, one for each category, and lets the
 * player choose from them. The overview hands the placed parts to each list together with the
 * slots that the player's level unlocks; a list picks out its own category and pads it with empty
 * cells. A click on a filled cell goes to the editor above it, while an empty cell opens the
 * inventory for its category. The click marks nothing by itself: UpdateSelection does, by
 * comparing the part of each cell with the selected one.
 */
#include "UINorwendExteriorPartsOverview.h"

#include <algorithm>

#include "UINorwendExteriorEdit.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsCategory.h"
#include "masterdata/NorwendPartsData.h"
#include "models/TheField.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendPartsInventoryInfo;
using NorwendData::NorwendPartsCategory;

COMPONENT(UINorwendExteriorPartsOverviewCell);
COMPONENT(UINorwendExteriorPartsOverviewList);
COMPONENT(UINorwendExteriorPartsOverview);

// ---- One part

bool UINorwendExteriorPartsOverviewCell::CantAttack(const NorwendPartsFieldData& part) {
    // Movable is 0 for a part that stands on another part instead of the body. The comparison
    // relies on the order of the enum: the weapon categories must stay below Armor.
    return part.Movable == 0 && OrEmpty(part.NorwendPartsData).partsCategory() < NorwendPartsCategory::Armor;
}

// Sets the same three marks as SetupEmpty, so a cell can go from either state to the other. The
// selected mark is left alone; UpdateSelection has to follow for that.
void UINorwendExteriorPartsOverviewCell::Setup(NorwendPartsFieldData& fieldData) {
    const auto& row = OrEmpty(fieldData.NorwendPartsData);
    FieldData = fieldData;
    Category = row.partsCategory();
    icon->Setup(row);
    icon->SetupLevel(true, row.level, row.level == row.maxLevel);
    UIUtility::SetActive(equippedRoot, true);
    UIUtility::SetActive(emptyTypeSprite, false);
    UIUtility::SetActive(cantAttackRoot, CantAttack(fieldData));
}

void UINorwendExteriorPartsOverviewCell::SetupEmpty(NorwendPartsCategory category) {
    // Without a part, OnClickCell turns to the inventory, which then reads Category for its
    // filter.
    FieldData = nullptr;
    Category = category;
    icon->Clear();
    UIUtility::SetActive(equippedRoot, false);
    UIUtility::SetActive(cantAttackRoot, false);
    UIUtility::SetActive(emptyTypeSprite, true);
    const std::pair<NorwendPartsCategory, const std::string&> symbols[] = {
        {NorwendPartsCategory::Main, mainSpriteName},
        {NorwendPartsCategory::Sub, subSpriteName},
        {NorwendPartsCategory::Armor, armorSpriteName},
        {NorwendPartsCategory::Accessory, accessorySpriteName}};
    // A category that isn't in the table leaves the sprite as it was.
    for (const auto& [kind, name] : symbols)
        if (kind == category)
            UIUtility::SetSprite(emptyTypeSprite, name);
}

void UINorwendExteriorPartsOverviewCell::SetSelected(bool selected) {
    UIUtility::SetActive(selectedRoot, selected);
}

void UINorwendExteriorPartsOverviewCell::OnClickCell() {
    // A filled cell without an editor above it ignores the click.
    if (!FieldData)
        return ChooseFromInventory();
    if (auto* editor = GetObject().FindAbove<UINorwendExteriorEdit>())
        editor->OnSelectParts(*FieldData);
}

// Its parts come first, and no others can be chosen.
void UINorwendExteriorPartsOverviewCell::ChooseFromInventory() const {
    using Inventory = UIInventoryWindowBase;
    // Category is copied, because these functions are stored in the inventory's wishes and can run
    // after this call has ended.
    const auto isOther = [wanted = Category](const NorwendPartsInventoryInfo& part) {
        return OrEmpty(part.Data).partsCategory() != wanted;
    };
    const auto show = [isOther](Inventory& window) {
        // Both wishes are in place before the tab is shown below.
        Inventory::Wishes.TemporarilyDisableNorwendPartsAction = isOther;
        Inventory::Wishes.TemporarilyDefaultSortNorwendPartsAction = [isOther](InventoryLists::Parts parts,
                                                                               bool isDesc) {
            std::stable_sort(parts.begin(), parts.end(), [&](const auto& a, const auto& b) {
                // The wanted category goes first whichever way the player sorts. With wanted parts
                // of order 5 and 2 and another part of order 1, ascending gives 2, 5, 1 and
                // descending gives 5, 2, 1.
                if (isOther(*a) != isOther(*b))
                    return isOther(*b);
                const auto first = OrEmpty(a->Data).orderInList, second = OrEmpty(b->Data).orderInList;
                // Both comparisons are strict, as the sort requires; parts of equal order keep the
                // order in which they came.
                return isDesc ? first > second : first < second;
            });
            return parts;
        };
        window.ShowOnlySpecifiedTab({Inventory::InventoryTabType::NorwendParts});
        window.ShowInventoryByTab(Inventory::InventoryTabType::NorwendParts, true);
    };
    Inventory::ShowInventory(Inventory::InventoryWindowCategory::Norwend, Inventory::InventoryTabType::NorwendParts,
                             {.onInventoryOpen = {WindowManager::GetInstance().Get(), show}});
}

// ---- One category

void UINorwendExteriorPartsOverviewList::Setup(NorwendPartsCategory category, const Placed& parts,
                                               std::uint32_t unlockedMaxParts) {
    Placed chosen;
    for (const auto& part : parts)
        if (part && OrEmpty(part->NorwendPartsData).partsCategory() == category)
            chosen.push_back(part);
    // Null entries stand for free room. Two parts with 3 unlocked slots give one empty cell; four
    // parts with 3 slots still give four cells, so no mounted part is hidden.
    chosen.resize(std::max<std::size_t>(chosen.size(), unlockedMaxParts));
    cells.Show(grid, cell, chosen, [=](UINorwendExteriorPartsOverviewCell& shown, const auto& part) {
        part ? shown.Setup(*part) : shown.SetupEmpty(category);
    });
}

void UINorwendExteriorPartsOverviewList::UpdateSelection(const NorwendPartsFieldData* selectedPartsData) {
    // Empty cells hold a null part, so without the first check a null selection would match and
    // mark them.
    for (const auto& one : cells)
        one->SetSelected(selectedPartsData && one->FieldData == selectedPartsData);
}

// ---- All of them

void UINorwendExteriorPartsOverview::Setup(const NorwendFieldData& norwendFieldData) {
    const auto self = Norwend::Models::TheField::Self();
    // While there is no player, an empty row stands in for the level; mounted parts are shown all
    // the same, because a list grows to fit them.
    const auto& level = OrEmpty(self ? self->NorwendLevelData : nullptr);
    const auto& parts = norwendFieldData.NorwendPartsData;
    mainWeaponList->Setup(NorwendPartsCategory::Main, parts, level.mainWeaponSlot);
    subWeaponList->Setup(NorwendPartsCategory::Sub, parts, level.subWeaponSlot);
    armorList->Setup(NorwendPartsCategory::Armor, parts, level.armorSlot);
    accessoryList->Setup(NorwendPartsCategory::Accessory, parts, level.optionSlot);
    // The badge uses the same test as the mark on the cells, so it is lit when at least one
    // mounted part can't attack.
    UIUtility::SetVisibleBadge(badgeController, std::any_of(parts.begin(), parts.end(), [](const auto& part) {
                                   return part && UINorwendExteriorPartsOverviewCell::CantAttack(*part);
                               }));
    scrollView->ResetPosition();
}

void UINorwendExteriorPartsOverview::UpdateSelection(const NorwendPartsFieldData* selectedPartData) {
    // The four lists get the same selection, so choosing in one of them clears the mark in the
    // others.
    for (auto* list : {&mainWeaponList, &subWeaponList, &armorList, &accessoryList})
        (*list)->UpdateSelection(selectedPartData);
}
