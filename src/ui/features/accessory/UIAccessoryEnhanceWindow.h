#pragma once
#include <optional>

#include "core/WindowIndex.h"
#include "models/accessory/AccessoryEnhanceModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class GoldPrice;
class Label;
class ProgressBar;
class ScrollView;
class UIAccessoryCommonInfo;
class UIAccessoryPicker;
class UIItemDataIcon;

// An accessory grows by others, which are used up.
class UIAccessoryEnhanceWindow : public WindowBase {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    static void Create(const Accessory& accessory, const Callback<WindowBase&>& onOpen = {});

private:
    void Setup(const Accessory& baseAccessory);
    void OnSelectingMaterialsChanged();
    bool CanTakeMore() { return !model_->IsMaxLevel(); }
    void OnSubmitButtonClicked();
    void ExecuteEnhance();
    Routine Enhance();
    void OnCloseButtonClicked() { Close(); }

    Bound<UIAccessoryPicker> picker{"picker"};
    Bound<UIAccessoryCommonInfo> infoView{"infoView"};
    Bound<Label> baseLevelLabel{"baseLevelLabel"}, enhancedLevelLabel{"enhancedLevelLabel"},
        enhancedMaxLevelLabel{"enhancedMaxLevelLabel"};
    Bound<ProgressBar> enhancedExpGauge{"enhancedExpGauge"};
    Bound<SceneObject> emptyMaterial{"emptyMaterial"}, materialTable{"materialTable"};
    Bound<ScrollView> materialScroll{"materialScroll"};
    Template<UIItemDataIcon> accessoryMaterialCell{"accessoryMaterialCell"};
    Bound<GoldPrice> price{"price"};
    using Me = UIAccessoryEnhanceWindow;
    Handler onSubmit_{"OnSubmitButtonClicked", this, &Me::OnSubmitButtonClicked, Absent};
    BackHandler onClose_{"OnCloseButtonClicked", this, &Me::OnCloseButtonClicked};
    WhileShown screen_{this, {WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow}};
    std::optional<Norwend::Models::AccessoryEnhanceModel> model_;
    CellList<UIItemDataIcon> materials_;  // the chosen ones
};

// How far it has grown, and which abilities work from now on.
class UIAccessoryEnhanceResultWindow : public WindowBase {
public:
    using Accessory = UIAccessoryEnhanceWindow::Accessory;
    static void Create(const Accessory& enhancedAccessory, std::uint32_t beforeTotalExp);
    static std::string GetUnlockAbilitiesMessage(const Norwend::Models::AccessoryInventoryInfo& enhancedAccessory,
                                                 std::uint32_t beforeLevel);  // empty: none

private:
    void Setup(const Norwend::Models::AccessoryInventoryInfo& accessory, std::uint32_t beforeTotalExp);
    void OnCloseButtonClicked() { Close(); }
    Bound<Label> nameLabel{"nameLabel"}, addExpLabel{"addExpLabel"}, beforeLevelLabel{"beforeLevelLabel"},
        afterLevelLabel{"afterLevelLabel"}, unlockAbilitiesLabel{"unlockAbilitiesLabel"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<ProgressBar> expGauge{"expGauge"};
    BackHandler onClose_{"OnCloseButtonClicked", this, &UIAccessoryEnhanceResultWindow::OnCloseButtonClicked};
};
