#pragma once
#include "core/WindowIndex.h"
#include "ui/features/smithing/EquipSmithingCells.h"
#include "ui/features/smithing/UIEquipSmithingTopMenu.h"
#include "ui/widgets/CellList.h"

class Button;
class UIEquipSmithingProposals;

// One order: which materials a character gets, and what he may make of them. Or the smithy fills all places that are
// free by itself.
class UIEquipSmithingCraftWindow : public WindowBase {
public:
    using Cell = UIEquipSmithingCharacterSelectCell;
    using Position = Norwend::Models::EquipSmithingCharacterPositionInfo;
    Callback<Cell::Character, const Cell::Items&, const Cell::SerialItems&, std::uint32_t> onClickSelectFinished;
    Callback<const std::vector<Norwend::Models::SmithingProductQueueInfo>&> onClickFinishedAsDuplictae;

    void Setup(const Position& positionInfo);
    bool CanCreate() const;  // there is enough for it

private:
    using TypeCell = UIEquipSmithingSelectMaterialTypeCell;
    bool IsDuplicateMode() const;
    bool IsAllMaterialFilled() const;
    std::uint32_t MaterialPoint() const;  // with the bonus

    void ShowWornEquipment();
    void ShowProducts(std::uint32_t materialPoint);
    void SetupMaterialPoint();
    void SetDuplicateMode(bool isOn);
    std::size_t UpdateProposals();
    void GiveBackProposals();

    void OnClickMaterialTypeCell(TypeCell& cell);
    void OnSelectedMaterialUpdate(TypeCell& cell, const TypeCell::Materials& materials);
    void OnMaterialTypeFilterUpdate(WindowBase& filter);
    void OnClickRecommended();
    void OnClickCreate();
    void OnClickOpenProvidableEquipmentsList();
    void OnClickClose();
    void Closed() override;

    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<Label> nameLabel{"nameLabel"}, materialPointLabel{"materialPointLabel"},
        currentMaterialPointLabel{"currentMaterialPointLabel"}, materialBonusLabel{"materialBonusLabel"};
    BoundList<UIItemDataIcon> equipIcons{"equipIcons", 2};
    Bound<SceneObject> materialTypeTable{"materialTypeTable"};
    Template<TypeCell> materialTypeCellTemplate{"materialTypeCellTemplate"};
    BoundList<UIEquipSmithingEquipmentCell> equipmentCells{"equipmentCells", 6};  // by rarity
    Bound<SceneObject> notEnoughMaterialLabel{"notEnoughMaterialLabel"}, noProductLabel{"noProductLabel"};
    Bound<Button> createButton{"createButton"};
    Bound<SceneObject> recommendedEffect{"recommendedEffect"};
    Bound<UIEquipSmithingProposals> proposals{"proposals"};
    Bound<UICampaignBand> campaignBand{"campaignBand"};
    using Me = UIEquipSmithingCraftWindow;
    Handler onClickCreate_{"OnClickCreate", this, &Me::OnClickCreate, Absent},
        onClickRecommended_{"OnClickRecommended", this, &Me::OnClickRecommended, Absent},
        onClickProvidable_{"OnClickOpenProvidableEquipmentsList", this, &Me::OnClickOpenProvidableEquipmentsList,
                           Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {WindowIndex::CharacterLibraryWindow, WindowIndex::EquipSmithingTopMenu,
                        WindowIndex::CharacterLibraryDetailWindow, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar}};

    std::optional<Position> info_;
    CellList<TypeCell> materialTypeCellList;
};
