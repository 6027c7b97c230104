#pragma once
#include "models/smithing/EquipSmithingInfos.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIIcon;

// Up to which rarity the smithy may take the materials of a kind.
class UIEquipSmithingMaterialTypeFilterCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::MaterialTypeRarityInfo;
    void Setup(Info& info);
    void ConfirmRarity() { info_->SetupRarity(currentRarity_); }

private:
    void OnClickRarityButton();
    void UpdateRarityIcon();
    Bound<UIIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    BoundList<Button> rarityButtons{"rarityButtons", 6};
    Handler onClick_{"OnClickRarityButton", this, &UIEquipSmithingMaterialTypeFilterCell::OnClickRarityButton, Absent};
    Info* info_ = nullptr;  // of the model, which keeps all of them
    std::uint32_t currentRarity_ = 0;
};

// The same for all that a character's order takes. It holds for everybody who takes the same.
class UIEquipSmithingMaterialFilterWindow : public WindowBase {
public:
    void Setup(const Norwend::Models::EquipSmithingCharacterPositionInfo& positionInfo);

private:
    void OnClickOk();
    void OnClickClose() { Close(); }
    Bound<SceneObject> filterTable{"filterTable"};
    Template<UIEquipSmithingMaterialTypeFilterCell> cellTemplate{"cellTemplate"};
    Handler onClickOk_{"OnClickOk", this, &UIEquipSmithingMaterialFilterWindow::OnClickOk};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipSmithingMaterialFilterWindow::OnClickClose};
    CellList<UIEquipSmithingMaterialTypeFilterCell> cellList;
};
