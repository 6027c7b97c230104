#pragma once
#include <optional>

#include "core/WindowIndex.h"
#include "models/accessory/AccessoryEnhanceModel.h"
#include "protocol/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class GoldPrice;
class UIAccessoryCommonInfo;
class UIAccessoryCompositionConfirmWindow;
class UIAccessoryPicker;

// Makes one accessory of two, with abilities of both.
class UIAccessoryCompositionWindow : public WindowBase {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    static void Create(const Accessory& accessory, const Callback<WindowBase&>& onOpen = {});

private:
    void Setup(const Accessory& baseAccessory);
    void OnShown() override;
    void OnSelectingMaterialsChanged();
    void OnSubmitButtonClicked();
    using KeptAbilities = std::vector<Norwend::Network::mission_protocol::keep_accessory_ability_struct>;
    void ExecuteCompose(std::uint64_t useItemCode, const KeptAbilities& keepAbilities);
    Routine Compose(std::uint64_t useItemCode, KeptAbilities keepAbilities);
    void OnCloseButtonClicked() { Close(); }

    Bound<UIAccessoryPicker> picker{"picker"};
    Bound<UIAccessoryCommonInfo> baseAccessoryInfo{"baseAccessoryInfo"}, materialAccessoryInfo{"materialAccessoryInfo"};
    Bound<SceneObject> materialEmptySymbol{"materialEmptySymbol"}, overLimitWarningSymbol{"overLimitWarningSymbol"};
    Bound<GoldPrice> price{"price"};
    Bound<UIAccessoryCompositionConfirmWindow> confirmWindow{"confirmWindow"};
    using Me = UIAccessoryCompositionWindow;
    Handler onSubmit_{"OnSubmitButtonClicked", this, &Me::OnSubmitButtonClicked, Absent};
    BackHandler onClose_{"OnCloseButtonClicked", this, &Me::OnCloseButtonClicked};
    WhileShown screen_{this, {WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow}};
    std::optional<Norwend::Models::AccessoryCompositionModel> model_;
};

// What has become of them.
class UIAccessoryCompositionResultWindow : public WindowBase {
public:
    static void Create(const UIAccessoryCompositionWindow::Accessory& info);

private:
    void OnCloseButtonClicked() { Close(); }
    Bound<UIAccessoryCommonInfo> commonView{"commonView"};
    BackHandler onClose_{"OnCloseButtonClicked", this, &UIAccessoryCompositionResultWindow::OnCloseButtonClicked};
};
