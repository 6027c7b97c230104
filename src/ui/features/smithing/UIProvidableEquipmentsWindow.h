#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class UIEquipSmithingEquipmentCell;

// What a smith can make: the first two of each rarity side by side.
class UIProvidableEquipmentsWindow : public WindowBase {
public:
    void Initialize(const Norwend::Zoz::Rows<NorwendData::ItemData>& items);

private:
    void OnClickClose();
    Bound<SceneObject> table{"table"};
    Template<UIEquipSmithingEquipmentCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIProvidableEquipmentsWindow::OnClickClose};
};
