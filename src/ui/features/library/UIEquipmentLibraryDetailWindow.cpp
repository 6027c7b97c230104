#include "UIEquipmentLibraryDetailWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UIEquipmentLibraryDetailWindow);

void UIEquipmentLibraryDetailWindow::SetUp(Ptr<const NorwendData::ItemData> item, bool /*isFromWindowClose*/) {
    if (item)
        ShowWithPossession(*item);
}
