#pragma once
#include "ui/features/equipment/UIBasicEquipmentList.h"

class UIAccessoryCommonInfo;
class WindowBase;

// A place for an accessory, and what the character wears there.
class UIAccessoryListCell : public NorwendBehaviour {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    Callback<> onChangeSelected, onDisablerClicked;
    void Setup(const Accessory& info, bool isOperability);  // null: nothing
    void SetSelecting(bool isActive);
    void SetDisabler(bool isActive);

private:
    void OnChangeButtonClicked() { onChangeSelected(); }
    void OnDisablerClicked() { onDisablerClicked(); }
    Bound<UIAccessoryCommonInfo> infoView{"infoView"};
    Bound<SceneObject> emptySymbol{"emptySymbol"}, selectingSymbol{"selectingSymbol"}, disabler{"disabler"},
        buttonAccessoryChange{"buttonAccessoryChange"};
    Handler onChange_{"OnChangeButtonClicked", this, &UIAccessoryListCell::OnChangeButtonClicked, Absent},
        onDisabler_{"OnDisablerClicked", this, &UIAccessoryListCell::OnDisablerClicked, Absent};
};

// The accessories of a character: one is put on, changed, taken off, or taken from somebody else.
class UIAccessoryList : public IUIBasicEquipmentList {
public:
    using Accessory = UIAccessoryListCell::Accessory;
    void Setup(const Shared<Character>& character, bool isOperability) override;
    void Release() override;
    void Disable() override;
    bool IsOfUse() const override;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();
    void OnChangeSlotSelected(std::size_t slot);
    void OnSelectWindowClosed(WindowBase& window);
    void OnChangeAccessorySelected(std::size_t slot, const Accessory& chosen);
    void ExecuteChange(std::size_t slot, const Accessory& chosen);
    Routine Change(std::uint32_t slot, Accessory chosen);
    void OnDisablerClicked();
    void ResetCellsState();
    void OnAbilityLimitConfirmationClicked();

    Bound<SceneObject> cellRoot{"cellRoot"};
    Template<UIAccessoryListCell> cellTemplate{"cellTemplate"};
    Handler onLimit_{"OnAbilityLimitConfirmationClicked", this, &UIAccessoryList::OnAbilityLimitConfirmationClicked,
                     Absent};
    std::vector<Ref<UIAccessoryListCell>> cells_;
    Shared<Character> character_;
};
