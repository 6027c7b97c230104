#pragma once
#include "models/accessory/AccessorySynthesisModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class UIAccessoryCommonInfo;
class UIEffectPlace;
class UIIcon;
class UIItemDataIcon;

// A place for one of the accessories that are used up: a touch fills or empties it.
class UIAccessorySynthesisMaterialCell : public NorwendBehaviour {
public:
    using Accessory = Norwend::Models::AccessorySynthesisModel::Accessory;
    Callback<> OnClick;
    void Setup(const Accessory& accessory);  // null: it is empty

private:
    void OnClickCell() { OnClick(); }
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> posessionNumLabel{"posessionNumLabel"};
    Bound<SceneObject> emptyIcon{"emptyIcon"};
    Handler onClick_{"OnClickCell", this, &UIAccessorySynthesisMaterialCell::OnClickCell, Absent};
};

// Several accessories of one group become one of another. The player picks them in the inventory, one after the other.
class UIAccessorySynthesisWindow : public WindowBase {
public:
    using Accessory = Norwend::Models::AccessorySynthesisModel::Accessory;
    void Setup(const Accessory& accessory);

private:
    using Model = Norwend::Models::AccessorySynthesisModel;

    void OnWake() override;
    void OnShown() override;
    void RefreshAll();
    void ShowResults();
    void ShowPrice();
    void AddPlaces();
    void OnClickCell(std::uint32_t index);
    void OnUpdateInventory() { Model::Get().UpdateMaterials(); }
    void OnMade(const Norwend::Network::mission_protocol::accessory_item_struct& accessory);
    void OnClickConfirm();
    void OnClickClose();

    BoundList<UIAccessorySynthesisMaterialCell> materialCells{"materialCells", 3};
    Bound<UIIcon> priceIcon{"priceIcon"};
    Bound<Label> priceLabel{"priceLabel"}, currencyLabel{"currencyLabel"}, requireNumLabel{"requireNumLabel"},
        currencyNumLabel{"currencyNumLabel"};
    Template<UIItemDataIcon> baseDestCell{"baseDestCell"};
    Bound<ScrollView> destItemScroll{"destItemScroll"};
    Bound<SceneObject> destItemTable{"destItemTable"};
    Bound<SceneObject> recipeObject{"recipeObject", Absent}, hintObject{"hintObject", Absent};  // until one is chosen
    Bound<Button> confirmButton{"confirmButton"};
    Setting<Color> notEnoughColor{"notEnoughColor", {1, 0, 0, 1}}, enoughColor{"enoughColor", Color::Black()};
    using Me = UIAccessorySynthesisWindow;
    Handler onConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    std::vector<Ref<UIAccessorySynthesisMaterialCell>> places_;

    std::uint32_t destGroupID_ = 0;  // whose accessories are shown
    CellList<UIItemDataIcon> results_;
};

class UIAccessorySynthesisResultDialog : public WindowBase {
public:
    void Setup(const UIAccessorySynthesisWindow::Accessory& accessory);

private:
    void OnClickClose() { Close(); }
    Bound<UIAccessoryCommonInfo> info{"info"};
    Bound<UIEffectPlace> effect{"effect"};
    BackHandler onClose_{"OnClickClose", this, &UIAccessorySynthesisResultDialog::OnClickClose};
};
