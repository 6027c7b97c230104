/*
 * Keeps several equipment lists working as one, so that a single list at a time is being changed.
 * A list that reports a selection causes the others to be disabled, and one that reports its
 * release causes the others to be released. Setup and each inventory update also decide which
 * lists are shown, and the scroll view is corrected a frame later.
 */
#include "UIBasicEquipmentList.h"

#include "core/ComponentExtensions.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "engine/ShortAbsence.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using Norwend::Models::ItemInventoryModel;

COMPONENT(IUIBasicEquipmentList);
COMPONENT(UIBasicEquipmentList);

void UIBasicEquipmentList::Setup(const Shared<Character>& characterInfo, bool isOperability) {
    for (auto& list : lists)
        list.Setup(characterInfo, isOperability);
    WhyGrey::EnableButton(buttonInventory, isOperability, "DIC_WHY_NOT_YOURS");
    ShowUsefulLists();
}
void UIBasicEquipmentList::OnInventoryUpdated() {
    ShowUsefulLists();
}
void UIBasicEquipmentList::ShowUsefulLists() {
    for (auto& list : lists)
        UIUtility::SetActive(list, list.IsOfUse());
    // Waits a frame, so that the bounds are checked after the lists have been switched on or off
    // rather than in the middle of it.
    ComponentExtensions::DelayNextFrame(*this, {this, &UIBasicEquipmentList::FillView});
}
// What has become shorter leaves no gap.
void UIBasicEquipmentList::FillView() {
    if (scrollView->RestrictWithinBounds(true))
        scrollView->UpdateScrollBars();
}
void UIBasicEquipmentList::ResetScrollPosition() {
    scrollView->ResetPosition();
}

void UIBasicEquipmentList::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIBasicEquipmentList::OnInventoryUpdated);
    for (auto& list : lists) {
        Follow(list.OnSelected, &UIBasicEquipmentList::OnCellSelected);
        Follow(list.OnSelfReleased, &UIBasicEquipmentList::OnCellReleased);
    }
}
void UIBasicEquipmentList::OnHidden() {
    // During a short absence the lists keep their selection; a real one releases them all.
    if (ShortAbsence::IsOf(&GetObject()))
        return;
    for (std::size_t i = 0; i < lists.size(); ++i)
        if (auto* list = lists.Get(i))  // the first ones may have gone already
            list->Release();
}
// The lists are compared by address, so the one that reported the selection stays usable.
void UIBasicEquipmentList::OnCellSelected(IUIBasicEquipmentList& selectedList) {
    for (auto& list : lists)
        if (&list != &selectedList)
            list.Disable();
}
void UIBasicEquipmentList::OnCellReleased(IUIBasicEquipmentList& releasedList) {
    for (auto& list : lists)
        if (&list != &releasedList)
            list.Release();
}
