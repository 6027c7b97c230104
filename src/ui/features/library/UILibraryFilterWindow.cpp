/*
 * Edits the stored equipment filter of the library through a panel that works on its own values.
 * The window picks panel and stored model by type, fills the one from the other, and writes back
 * when the player confirms. Reset and the acquisition button change the panel alone, so closing
 * can still compare it with what is stored and ask.
 */
#include "UILibraryFilterWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UILibraryEquipmentFilter);
COMPONENT(UILibraryFilterWindow);

// ---- The panel

void UILibraryEquipmentFilter::Setup(const IFilter& filter) {
    // The cast to a reference throws std::bad_cast for any other kind of filter, so callers must
    // pass a LibraryEquipmentFilter.
    const auto& equipment = dynamic_cast<const Model::LibraryEquipmentFilter&>(filter);
    inventoryEquipmentFilterHud->Setup(equipment.BaseEquipmentFilter);
    AcquisitionFilter = equipment.AcquisitionFilter;
    RefreshAcquisitionTypeButtons();
}

UILibraryEquipmentFilter::Model::LibraryEquipmentFilter UILibraryEquipmentFilter::Chosen() const {
    Model::LibraryEquipmentFilter filter;
    filter.BaseEquipmentFilter = inventoryEquipmentFilterHud->Chosen();
    filter.AcquisitionFilter = AcquisitionFilter;
    return filter;
}

void UILibraryEquipmentFilter::RefreshAcquisitionTypeButtons() {
    UIButtonExtentions::ShowChosen(*acquisitionButton, AcquisitionFilter);
}

void UILibraryEquipmentFilter::OnClickAcquisitionType() {
    AcquisitionFilter = !AcquisitionFilter;
    RefreshAcquisitionTypeButtons();
}

// ---- The window

Ref<UIInventoryFilterBase> UILibraryFilterWindow::GetFilterWindow(LibraryFilterType type) const {
    return type == LibraryFilterType::Equipment ? libraryEquipmentFilter.Get() : nullptr;
}

Ptr<const Norwend::Models::IFilter> UILibraryFilterWindow::GetFilterModel(LibraryFilterType type) {
    if (type != LibraryFilterType::Equipment)
        return nullptr;
    // Points at the live model, not a copy, so a later comparison sees what is stored at that
    // moment.
    return &Norwend::Models::InventoryFilterModel::Get().LibraryEquipment;
}

void UILibraryFilterWindow::Setup(LibraryFilterType filterType) {
    filterWindow_ = GetFilterWindow(filterType);
    preModel_ = GetFilterModel(filterType);
    if (filterWindow_ && preModel_)
        filterWindow_->Setup(*preModel_);
}

void UILibraryFilterWindow::OnClickOK() {
    if (filterWindow_)
        filterWindow_->Save();
    Close();
}

void UILibraryFilterWindow::OnClickReset() {
    // Nothing is stored yet; the defaults reach the model when OnClickOK saves them.
    if (filterWindow_)
        filterWindow_->ResetFilter();
}

void UILibraryFilterWindow::OnClickClose() {
    // A panel is found just for Equipment, which also has a model, so preModel_ is set whenever it
    // is dereferenced here.
    if (!filterWindow_ || filterWindow_->Equal(*preModel_))
        return Close();
    CommonDialogManager::Open_YesNo(Norwend::Zoz::TextOf("DIC_CHARACTER_FILTER_IS_SAVE"),
                                    {this, &UILibraryFilterWindow::OnClickOK}, {this, &UILibraryFilterWindow::Discard});
}
