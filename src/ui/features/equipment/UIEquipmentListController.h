#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

class Button;
class UIAuxiliaryEquipmentList;
class UIBasicEquipmentList;
class UIDisplayEquipmentList;

// What a character wears, and what it could wear: as three lists, of which one is seen.
class UIEquipmentListController : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class DisplayListType { Basic, Auxiliary, Display };  // worn; behind that; as which it is seen

    Bound<UIBasicEquipmentList> basicList{"basicList"};
    Bound<UIAuxiliaryEquipmentList> auxiliaryList{"auxiliaryList"};
    Bound<UIDisplayEquipmentList> displayList{"displayList"};

    void Initialize(const Shared<Character>& characterInfo, bool isOperability);  // false: only to look at
    void SwitchList(DisplayListType type);
    DisplayListType ShownList() const { return selectType_; }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();
    void OnSwitchBasic() { SwitchList(DisplayListType::Basic); }
    void OnSwitchAuxiliary() { SwitchList(DisplayListType::Auxiliary); }
    void OnSwitchDisplay() { SwitchList(DisplayListType::Display); }
    void SwitchAuxiliaryEquipmentMode();
    void OnEquipmentInventoryButtonClicked();
    bool HasOtherLooks() const;
    void ShowUsefulButtons();
    bool IsOfUse(DisplayListType type) const;
    Handler onBasic_{"OnSwitchBasicEquipmentListClicked", this, &UIEquipmentListController::OnSwitchBasic, Absent},
        onAuxiliary_{"OnSwitchAuxiliaryEquipmentListClicked", this, &UIEquipmentListController::OnSwitchAuxiliary,
                     Absent},
        onDisplay_{"OnSwitchDisplayEquipmentListClicked", this, &UIEquipmentListController::OnSwitchDisplay, Absent},
        onMode_{"OnSwitchAuxiliaryEquipmentModeButtonClicked", this,
                &UIEquipmentListController::SwitchAuxiliaryEquipmentMode, Absent},
        onInventory_{"OnEquipmentInventoryButtonClicked", this,
                     &UIEquipmentListController::OnEquipmentInventoryButtonClicked, Absent};

    Bound<SceneObject> selectedAuxiliaryListMark{"selectedAuxiliaryListMark", Absent};  // the mode is on
    BoundList<SceneObject> shownMarks{"shownMarks", 0};  // on the button of the list that is seen
    Bound<SceneObject> basicButton{"basicButton", Absent}, auxiliaryButton{"auxiliaryButton", Absent};
    Bound<Button> switchDisplayEquipmentViewButton{"switchDisplayEquipmentViewButton", Absent};
    DisplayListType selectType_ = DisplayListType::Basic;
    Shared<Character> characterInventoryInfo_;
    bool isOperability_ = true, isListed_ = false;  // the character stands in the list that is seen
    bool isShowAuxiliaryEquipmentMode_ = false;     // all that could be worn behind others is listed
};
