#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "models/character/CharacterInventoryInfo.h"

class Button;
class ScrollView;

// A part of what a character wears. Only one part is being changed at a time.
class IUIBasicEquipmentList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Event<IUIBasicEquipmentList&> OnSelected, OnSelfReleased;  // one of its things is to be changed, or isn't any more

    virtual void Setup(const Shared<Character>& characterInfo, bool isOperability) = 0;
    virtual void Release() = 0;                    // with the windows that it has opened
    virtual void Disable() = 0;                    // another part is being changed
    virtual bool IsOfUse() const { return true; }  // false: the player has nothing for it yet, and doesn't see it
};

// What a character wears: its equipment, and below that its accessories.
class UIBasicEquipmentList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    BoundList<IUIBasicEquipmentList> lists{"lists", 0};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Button> buttonInventory{"buttonInventory", Absent};

    void Setup(const Shared<Character>& characterInfo, bool isOperability);
    void ResetScrollPosition();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();
    void ShowUsefulLists();
    void FillView();
    void OnCellSelected(IUIBasicEquipmentList& selectedList);
    void OnCellReleased(IUIBasicEquipmentList& releasedList);
};
