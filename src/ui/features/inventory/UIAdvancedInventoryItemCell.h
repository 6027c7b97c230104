#pragma once
#include "UIInventoryCellBase.h"

class Label;
class Sprite;

// A thing of the inventory as a tile. One of them is chosen at a time, or several, which are numbered.
class UIAdvancedInventoryItemCell : public UIInventoryCellBase {
public:
    using UIInventoryCellBase::Initialize;
    void Initialize(const ItemInfo& item, const CellParameter& parameter) override;
    static bool CanSellMany(const ItemInfo& item);
    void InitializeForSellMany(const ItemInfo& item);  // nothing can be touched but what can be sold

    void ToggleSelect(bool isSelected);
    void SwitchSelectMode(bool isSelectableMany);  // where several are chosen, the one of before isn't marked
    std::optional<int> SelectNum() const { return selectNum_; }
    void SetSelectNum(std::optional<int> number);  // its place among the chosen ones
    void ShowDisableFilter(bool isDisable);
    bool IsDisabled() const { return isDisabled_; }

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};

private:
    void OnClickButton();

    Bound<Label> itemCountLabel{"itemCountLabel"};
    Bound<SceneObject> disabledFilter{"disabledFilter", Absent};
    Bound<Sprite> toggleFrameObject{"toggleFrameObject", Absent};
    std::optional<int> selectNum_;
    bool isDisabled_ = false, isSelectableMany_ = false, isSelected_ = false;
    Handler onClickButton_{"OnClickButton", this, &UIAdvancedInventoryItemCell::OnClickButton, Absent};
};
