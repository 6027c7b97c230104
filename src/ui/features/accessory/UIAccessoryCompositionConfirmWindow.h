#pragma once
#include "UIAccessoryAbilityList.h"
#include "models/accessory/AccessoryEnhanceModel.h"
#include "protocol/keep_accessory_ability_struct.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class Toggle;
class UIItemDataIcon;

namespace NorwendData {
struct INorwendItemData;
struct StackItem;
}  // namespace NorwendData

// Before two accessories become one: an item may protect abilities of both, which the player then chooses.
class UIAccessoryCompositionConfirmWindow : public WindowBase {
public:
    using Model = Norwend::Models::AccessoryCompositionModel;
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    using KeptAbilities = std::vector<Norwend::Network::mission_protocol::keep_accessory_ability_struct>;
    using OnSubmit = Callback<std::uint64_t, const KeptAbilities&>;  // the item's code; 0: none

    void Setup(const Model& model, const OnSubmit& onSubmit);

private:
    using Ability = UIAccessoryAbilityListCell::Ability;
    using Item = Ptr<const NorwendData::StackItem>;

    void AddAbilities(const Norwend::Models::AccessoryInventoryInfo& accessory);
    void SetUseItem(Item item);
    void OnProtectionItem(const NorwendData::INorwendItemData& item);
    std::size_t KeepLimit() const;
    bool OnChangeAbilityKeepState(bool isKept, std::uint32_t serial, const Ability& ability, std::uint32_t index);

    void OnClickUseKeepItemButton();
    void OnClickItemButton() { SetUseItem(nullptr); }
    void OnClickSubmit();
    void OnClickClose() { Close(); }

    Bound<SceneObject> selectedAbilityGrid{"selectedAbilityGrid"}, resultAbilityGrid{"resultAbilityGrid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIAccessoryAbilityListCell> abilityListCellTemplate{"abilityListCellTemplate"};
    Bound<Label> descriptionLabel{"descriptionLabel"}, goldLabel{"goldLabel"}, useItemNameLabel{"useItemNameLabel"};
    Bound<UIItemDataIcon> icon{"icon"}, useItemIcon{"useItemIcon"};
    Bound<Button> removeItemButton{"removeItemButton"};
    using Me = UIAccessoryCompositionConfirmWindow;
    Handler onClickUseItem_{"OnClickUseKeepItemButton", this, &Me::OnClickUseKeepItemButton, Absent},
        onClickItem_{"OnClickItemButton", this, &Me::OnClickItemButton, Absent},
        onClickSubmit_{"OnClickSubmit", this, &Me::OnClickSubmit, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Accessory base_, material_;
    Item useItem_;  // null: nothing is protected
    KeptAbilities kept_;
    std::vector<Ref<UIAccessoryAbilityListCell>> sources_, results_;
    OnSubmit onSubmit_;
};

// The last question: what is used up. Where it is rare, the player has to say that he has seen it.
class UIAccessoryCompositionWarningConfirmDialog : public WindowBase {
public:
    using Accessory = UIAccessoryCompositionConfirmWindow::Accessory;
    void Setup(const Accessory& material, Ptr<const NorwendData::StackItem> item, const Callback<>& onSubmit);

private:
    bool IsConfirmed() const;
    void OnConfirmToggle();
    void OnClickOkButton();
    void OnClickCloseButton() { Close(); }

    Bound<UIItemDataIcon> accessoryIcon{"accessoryIcon"}, protectionLiquidIcon{"protectionLiquidIcon"};
    Bound<Button> okButton{"okButton"};
    Bound<::Toggle> checkBox{"checkBox"};
    Bound<SceneObject> warningConfirmRoot{"warningConfirmRoot"}, normalConfirmRoot{"normalConfirmRoot"};
    using Me = UIAccessoryCompositionWarningConfirmDialog;
    Handler onConfirm_{"OnConfirmToggle", this, &Me::OnConfirmToggle, Absent};
    Handler onClickOk_{"OnClickOkButton", this, &Me::OnClickOkButton, Absent};
    BackHandler onClickClose_{"OnClickCloseButton", this, &Me::OnClickCloseButton};
    Callback<> onSubmit_;
};
