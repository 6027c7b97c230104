#include "UILibraryFilterWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/StringTableHelper.h"
#include "ui/framework/CommonDialogManager.h"

COMPONENT(UILibraryEquipmentFilter);
COMPONENT(UILibraryFilterWindow);

void UILibraryEquipmentFilter::Setup() {
    NOT_BUILT("UILibraryEquipmentFilter::Setup");
}
void UILibraryEquipmentFilter::Save() {
    NOT_BUILT("UILibraryEquipmentFilter::Save");
}
void UILibraryEquipmentFilter::ResetFilter() {
    NOT_BUILT("UILibraryEquipmentFilter::ResetFilter");
}
bool UILibraryEquipmentFilter::IsChanged() const {
    return NOT_BUILT("UILibraryEquipmentFilter::IsChanged");
}

void UILibraryFilterWindow::Setup(LibraryFilterType) {
    libraryEquipmentFilter->Setup();
}

void UILibraryFilterWindow::OnClickOK() {
    libraryEquipmentFilter->Save();
    Close();
}

void UILibraryFilterWindow::OnClickClose() {
    if (!libraryEquipmentFilter->IsChanged())
        return Close();
    CommonDialogManager::Open_YesNo(Norwend::Zoz::StringTableHelper::Get("DIC_CHARACTER_FILTER_IS_SAVE", true),
                                    {this, &UILibraryFilterWindow::OnClickOK}, {this, &UILibraryFilterWindow::Discard});
}
