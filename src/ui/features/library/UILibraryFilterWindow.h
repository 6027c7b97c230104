/*
 * Pairs a filter panel for library equipment with the window around it. The window knows the panel
 * through its base class, so Setup, Save, ResetFilter and the comparison on closing run through
 * UIInventoryFilterBase. The panel's choice lives in its widgets and AcquisitionFilter until Save
 * copies it into the shared model.
 */
#pragma once
#include "ui/features/inventory/InventoryFilterPanels.h"
#include "ui/windows/WindowBase.h"

// Edits what the collection's list of equipment shows.
class UILibraryEquipmentFilter : public UIInventoryFilterBase {
public:
    Bound<UIEquipmentFilter> inventoryEquipmentFilterHud{"inventoryEquipmentFilterHud"};
    Bound<Button> acquisitionButton{"acquisitionButton"};
    bool AcquisitionFilter = false;  // only what the player has collected

    void Setup(const IFilter& filter) override;
    // Replaces the whole stored filter, the base part and the acquisition flag together.
    void Save() override { Model::Get().LibraryEquipment = Chosen(); }
    // Fills the panel from a default filter, and leaves the model alone.
    void ResetFilter() override { Setup(Model::LibraryEquipmentFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }

private:
    Model::LibraryEquipmentFilter Chosen() const;
    void RefreshAcquisitionTypeButtons();
    void OnClickAcquisitionType();
    Handler onClickAcquisitionType_{"OnClickAcquisitionType", this, &UILibraryEquipmentFilter::OnClickAcquisitionType,
                                    Absent};
};

class UILibraryFilterWindow : public WindowBase {
public:
    enum class LibraryFilterType { Equipment };
    Bound<UILibraryEquipmentFilter> libraryEquipmentFilter{"libraryEquipmentFilter"};

    void Setup(LibraryFilterType filterType);

private:
    Ref<UIInventoryFilterBase> GetFilterWindow(LibraryFilterType type) const;  // null for a type without one
    static Ptr<const Norwend::Models::IFilter> GetFilterModel(LibraryFilterType type);
    void OnClickOK();
    void OnClickReset();
    void OnClickClose();
    // The answer No: without Save the choices in the panel never reach the model.
    void Discard() { Close(); }
    Handler onOK_{"OnClickOK", this, &UILibraryFilterWindow::OnClickOK};
    Handler onReset_{"OnClickReset", this, &UILibraryFilterWindow::OnClickReset};
    BackHandler onClose_{"OnClickClose", this, &UILibraryFilterWindow::OnClickClose};

    // Both are set by Setup and stay null for a type without a panel, which the click handlers
    // check for.
    Ref<UIInventoryFilterBase> filterWindow_;
    Ptr<const Norwend::Models::IFilter> preModel_;  // as it is stored
};
