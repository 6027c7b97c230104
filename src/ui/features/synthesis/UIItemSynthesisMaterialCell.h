#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"

class Button;
class InputField;
class Label;
class UIItemDataIcon;

// A place for a material of a synthesis: what lies there, how many the player has, and how many of them are taken. It
// asks its window how many there may be in all places together.
class UIItemSynthesisMaterialCell : public NorwendBehaviour {
public:
    Callback<> OnUpdateUseCountNotify;
    Callback<UIItemSynthesisMaterialCell&> OnTouchIcon;
    Func<int> RoomForMore;  // in all places, without those that this one has taken

    static int CountOf(const NorwendData::INorwendItemData& data);  // that the player has and wouldn't miss
    void Setup(const NorwendData::INorwendItemData& data);          // and takes as many as there is room for
    void SetupWithUseCount(const NorwendData::INorwendItemData& data, int useCount);
    void UpdatePossesionInfo();
    void Clear();

    const NorwendData::INorwendItemData& ItemData() const { return itemData_; }
    std::uint64_t IconItemCode() const { return itemData_ ? itemData_.Code : 0; }
    bool IsEmpty() const { return !itemData_; }
    int UseCount() const { return useCount_; }
    void SetUseCount(int count);
    int PossessionCount() const { return possessionCount_; }
    int MaxUseCount() const;
    void ShowSteps();  // also when other places have taken more or less

private:
    void Show(const NorwendData::INorwendItemData& data);
    void TouchIcon() { OnTouchIcon(*this); }
    void OnUseNumUpButton() { SetUseCount(std::min(useCount_ + 1, MaxUseCount())); }
    void OnUseNumDownButton() { SetUseCount(std::max(useCount_ - 1, 0)); }
    void OnUseNumChanged();

    Bound<SceneObject> baseIcon{"baseIcon"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> possessionNumLabel{"possessionNumLabel"};
    Bound<InputField> useNumInput{"useNumInput"};
    Bound<Button> lessButton{"lessButton", Absent}, moreButton{"moreButton", Absent};
    using Me = UIItemSynthesisMaterialCell;
    Handler touchIcon_{"TouchIcon", this, &Me::TouchIcon, Absent};
    Handler onUseNumUpButton_{"OnUseNumUpButton", this, &Me::OnUseNumUpButton, Absent};
    Handler onUseNumDownButton_{"OnUseNumDownButton", this, &Me::OnUseNumDownButton, Absent};
    Handler onUseNumChanged_{"OnUseNumChanged", this, &Me::OnUseNumChanged, Absent};

    NorwendData::INorwendItemData itemData_;
    int useCount_ = 0, possessionCount_ = 0;
};
