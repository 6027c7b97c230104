#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/StackItem.h"
#include "models/inventory/StackItemInventoryInfo.h"

class Button;
class InputField;
class Label;
class Slider;
class UIItemDataIcon;

// Items of one kind, and how many of them the player gives: by a slider, a step at a time or as a number. The owner
// hears of each change and says how many are of use.
class UILevelUpMaterialInfoCell : public NorwendBehaviour {
public:
    using Item = Shared<Norwend::Models::StackItemInventoryInfo>;
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> materialName{"materialName"}, allCountLabel{"allCountLabel"};
    Bound<::Slider> slider{"slider"};
    Bound<InputField> useCountLabel{"useCountLabel"};
    Callback<const NorwendData::StackItem&, int> onUpdateMaterialCount;

    void SetUp(const Item& itemInfo, bool isMaxLevel, int defaultCount);
    const NorwendData::StackItem& ItemData() const {
        return NorwendData::OrEmpty(itemInfo_ ? itemInfo_->Data : nullptr);
    }
    std::uint64_t ItemCode() const { return itemInfo_ ? itemInfo_->ItemCode : 0; }
    int CurrCount() const { return currCount_; }
    void ResetCount() { ChangeCount(0); }
    void OnClickIncreaseSellCount();
    int LimitCount() const;
    void SetLimitCount(int count);                 // -1: all that there are
    void UpdateIsNoMoreChooseStatus(bool noMore);  // the count may only fall
    // For a sale: no more than there is room for gold, beside what all the others bring.
    void UpdateMaxCount(std::uint32_t goldSum, std::uint32_t goldLimit);

private:
    void ChangeCount(int count);
    void ShowCount();
    void ShowSteps();
    void OnClickDecreaseSellCount();
    void OnChangeSliderValue();
    void OnDirectInputUseCount();
    Handler onIncrease_{"OnClickIncreaseSellCount", this, &UILevelUpMaterialInfoCell::OnClickIncreaseSellCount};
    Handler onDecrease_{"OnClickDecreaseSellCount", this, &UILevelUpMaterialInfoCell::OnClickDecreaseSellCount};
    Handler onSlider_{"OnChangeSliderValue", this, &UILevelUpMaterialInfoCell::OnChangeSliderValue, Absent};
    Handler onInput_{"OnDirectInputUseCount", this, &UILevelUpMaterialInfoCell::OnDirectInputUseCount, Absent};

    Bound<Button> lessButton{"lessButton", Absent}, moreButton{"moreButton", Absent};
    Bound<SceneObject> chooser{"chooser", Absent};  // not seen where there is nothing to choose
    Item itemInfo_;
    int limitCount_ = -1, currCount_ = 0;
    std::uint32_t maxCount_ = 0;
    bool isOverChoose_ = false;
};
