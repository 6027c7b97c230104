#pragma once
#include "ui/features/smithing/EquipSmithingCells.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class ScrollView;
class UILevelUpMaterialInfoCell;

// The materials of one kind, and how many of each an order gets. Whoever opened it hears of each change.
class UIEquipSmithingSelectMaterialWindow : public WindowBase {
public:
    using TypeCell = UIEquipSmithingSelectMaterialTypeCell;
    using OnSelected = Callback<TypeCell&, const TypeCell::Materials&>;
    void Setup(TypeCell& selectedMaterialTypeCell, const OnSelected& onSelectedMaterial);

private:
    void UpdateMaterialCurrentCount();
    void Closed() override;
    void OnClickClose() { Close(); }

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> itemTable{"itemTable"};
    Template<UILevelUpMaterialInfoCell> cellTemplate{"cellTemplate"};
    Bound<UISmithingMaterialIcon> selectedMaterialCell{"selectedMaterialCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipSmithingSelectMaterialWindow::OnClickClose};
    WhileShown screen_{
        this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    Ref<TypeCell> selectedMaterialTypeCell_;
    OnSelected onSelectedMaterial_;
    std::vector<Ref<UILevelUpMaterialInfoCell>> itemCells_;
};
