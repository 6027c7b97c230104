#pragma once
#include "ui/framework/WindowBase.h"

// Edits what the collection's list of equipment shows.
class UILibraryEquipmentFilter : public NorwendBehaviour {
public:
    void Setup();  // as it is stored
    void Save();
    void ResetFilter();
    bool IsChanged() const;  // and not yet saved
};

class UILibraryFilterWindow : public WindowBase {
public:
    enum class LibraryFilterType { Equipment };
    Bound<UILibraryEquipmentFilter> libraryEquipmentFilter{"libraryEquipmentFilter"};

    void Setup(LibraryFilterType filterType);

private:
    void OnClickOK();
    void OnClickReset() { libraryEquipmentFilter->ResetFilter(); }
    void OnClickClose();
    void Discard() { Close(); }
    Handler onOK_{"OnClickOK", this, &UILibraryFilterWindow::OnClickOK};
    Handler onReset_{"OnClickReset", this, &UILibraryFilterWindow::OnClickReset};
    BackHandler onClose_{"OnClickClose", this, &UILibraryFilterWindow::OnClickClose};
};
