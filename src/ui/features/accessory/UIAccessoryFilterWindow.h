#pragma once
#include "core/WindowIndex.h"
#include "ui/features/inventory/InventoryFilterPanels.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class PopupList;
class Toggle;

// Which accessories are listed: by their marks, rarity and wearers, and by what their abilities do.
class UIAccessoryFilter : public UIInventoryFilterBase {
public:
    std::vector<std::int32_t> EffectTypeFilter;  // empty: all

    void Setup(const IFilter& filter) override;
    void Save() override { Model::Get().Accessory = Chosen(); }
    void ResetFilter() override { Setup(Model::AccessoryFilter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Model::AccessoryFilter Chosen() const;
    void RefreshEffectTypeButton();

private:
    void RefreshAbilityParameterButton();
    void RefreshEquipmentList();
    void OnClickMarkIcon();
    void OnClickAbilityParameterIcon();
    void OnChangeParameter();
    void OnChangeEquipmentFilter();
    void OnClickAbilityDetail();

    BoundList<Button> markButtons{"markButtons", 8}, parameterButtons{"parameterButtons", 3},
        effectTypeButtons{"effectTypeButtons", 2};  // the last ones: all, and some
    Bound<PopupList> equipmentPopupList{"equipmentPopupList"};
    BoundList<InputField> inputParameters{"inputParameters", 4};  // from and to, for values and for rates
    using Me = UIAccessoryFilter;
    Handler onClickMark_{"OnClickMarkIcon", this, &Me::OnClickMarkIcon, Absent},
        onClickParameter_{"OnClickAbilityParameterIcon", this, &Me::OnClickAbilityParameterIcon, Absent},
        onChangeParameter_{"OnChangeParameter", this, &Me::OnChangeParameter, Absent},
        onChangeEquipment_{"OnChangeEquipmentFilter", this, &Me::OnChangeEquipmentFilter, Absent},
        onClickDetail_{"OnClickAbilityDetail", this, &Me::OnClickAbilityDetail, Absent};

    std::int32_t markFilter_ = 0, parameterFilter_ = 0;
    std::string equipmentFilter_;
    std::array<float, 4> numbers_ = Model::AccessoryFilter().ParameterNumFilters;
};

// The filter that all lists of accessories share.
class UIAccessoryFilterWindow : public WindowBase {
public:
    static void Create(const Callback<>& onSettingCompleted);  // called when something has changed

private:
    void Setup(const Callback<>& onSettingCompleted);
    void OnOKButtonClicked();
    void OnResetButtonClicked() { filter->ResetFilter(); }
    void OnCloseButtonClicked();
    Bound<UIAccessoryFilter> filter{"filter"};
    using Me = UIAccessoryFilterWindow;
    Handler onOk_{"OnOKButtonClicked", this, &Me::OnOKButtonClicked, Absent},
        onReset_{"OnResetButtonClicked", this, &Me::OnResetButtonClicked, Absent};
    BackHandler onClose_{"OnCloseButtonClicked", this, &Me::OnCloseButtonClicked};
    Callback<> onSettingCompleted_;
};

// One effect that abilities may have.
class UIAccessoryDetailFilterCell : public NorwendBehaviour {
public:
    void Setup(std::uint32_t effectType, bool isChecked);
    std::uint32_t Value() const { return value_; }
    bool IsChecked() const;
    void SetChecked(bool isChecked);

private:
    Bound<::Toggle> toggle{"toggle"};
    Bound<Label> nameLabel{"nameLabel"};
    std::uint32_t value_ = 0;
};

// All effects, of which the player ticks those that he looks for.
class UIAccessoryDetailFilterWindow : public WindowBase {
public:
    void Setup(UIAccessoryFilter& filterWindow);

private:
    void OnClickReset();
    void OnClickConfirm();
    void OnClickClose() { Close(); }
    Bound<SceneObject> table{"table"};
    Template<UIAccessoryDetailFilterCell> cellTemplate{"cellTemplate"};
    using Me = UIAccessoryDetailFilterWindow;
    Handler onReset_{"OnClickReset", this, &Me::OnClickReset, Absent},
        onConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::AccessoryFilterWindow}};
    CellList<UIAccessoryDetailFilterCell> cells_;
    Ref<UIAccessoryFilter> filterWindow_;
};
