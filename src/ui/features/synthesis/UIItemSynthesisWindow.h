#pragma once
#include "ItemSynthesisWindowBase.h"
#include "core/WindowIndex.h"
#include "masterdata/Views.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Grid;
class Label;
class UICountChooser;
class UIItemDataIcon;
class UIItemSynthesisMaterialCell;

// Makes higher materials of several lower ones: some kinds of one group, up to ten times at once.
class UIItemSynthesisWindow : public ItemSynthesisWindowBase {
public:
    using Previous = std::optional<WindowIndex>;
    void SetupUpward(std::uint64_t itemCode,
                     Previous previous);  // of that item, or with it in the place for which it was picked
    void SetupGenerate(std::uint64_t itemCode, Previous previous);  // to that item, of what the player has most of
    void Leave();                                                   // for good, also from where he picks
    void ClearClose(bool forceCloseInventory);

private:
    using Cell = UIItemSynthesisMaterialCell;
    using StackItem = NorwendData::StackItem;
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;

    void ClearAll();  // the chosen materials
    void SetGroup(std::uint64_t groupId);
    void Begin(Previous previous);
    void ShowProducts(std::uint64_t groupId);
    int Need() const;
    int Taken() const;
    bool IsEnough() const;
    bool HasMaterials() const;
    SynthesisModel::Codes Codes() const;  // 0 for an empty place
    std::uint64_t Price() const;

    std::vector<Shared<Norwend::Models::StackItemInventoryInfo>> ForEmptyPlaces() const;
    void AddMaterials();
    bool Spread();
    void Recommend();
    void TakeBack();
    void OnCountChanged(int count);
    void OnMaterialsChanged();
    void UpdateSynthesisableState();

    void OnTouchMaterialIcon(Cell& cell);
    void OnInventoryOpened(UIInventoryWindowBase& inventory);
    void OnClickRecommendButton();
    void OnClickConfirmButton();
    void OnClickCloseButton() { ClearClose(false); }
    void Request();
    Routine Make(SynthesisModel::Items materials);
    void OnResult(const SynthesisModel::Results& results);
    void OnceMore();
    std::string WhatIsMissingForMore() const;
    void OnInventoryUpdated();

    BoundList<Cell> costMaterialCellList{"costMaterialCellList", 5};
    Bound<Grid> resultItemTable{"resultItemTable"};
    Template<UIItemDataIcon> baseResultItemCell{"baseResultItemCell"};
    Bound<Label> currentMaterialNumLabel{"currentMaterialNumLabel"}, requireMaterialNumLabel{"requireMaterialNumLabel"},
        priceNum{"priceNum"}, confirmButtonLabel{"confirmButtonLabel"}, recipeLabel{"recipeLabel"};
    Bound<Button> recommendButton{"recommendButton"}, confirmButton{"confirmButton"};
    Bound<UICountChooser> count{"count"};
    Setting<Color> requireColor{"requireColor", {1, 0, 0, 1}}, enoughColor{"enoughColor", {0, 0, 0, 1}};
    using Me = UIItemSynthesisWindow;
    Handler onRecommend_{"OnClickRecommendButton", this, &Me::OnClickRecommendButton, Absent};
    Handler onConfirm_{"OnClickConfirmButton", this, &Me::OnClickConfirmButton, Absent};
    BackHandler onClose_{"OnClickCloseButton", this, &Me::OnClickCloseButton};

    WhileShown screen_{this, {WindowIndex::PackItemDetailWindow, WindowIndex::PurchaseConfirmDialog1}};

    std::uint64_t itemCode_ = 0, inGoingGroupId_ = 0, unitPrice_ = 0;
    int unitMaterialCostCount_ = 0, lastCount_ = 1;
    bool isSynthesising_ = false;  // until it is left
    Previous cameFrom_;            // when he began: that is gone back to
    bool isFilling_ = false;       // materials change, but nothing is worked out yet
    Ref<Cell> pickingFor_;         // this place alone
    std::optional<InventoryTabType> lastTab_;
};
