#pragma once
#include "ItemSynthesisWindowBase.h"
#include "core/WindowIndex.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/Views.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Label;
class UIItemDataIcon;
class UIItemSynthesisMaterialCell;

// Makes one anima of several others. The player has chosen which one it shall be, and picks what it is made of.
class UIAnimaSynthesisWindow : public ItemSynthesisWindowBase {
public:
    enum class eSynthesisType { Legend, Normal, Convert };
    using eUIType = NorwendData::ItemConvertData::eUIType;

    void Setup(std::uint64_t sourceCode, std::uint64_t destinationCode, eSynthesisType type);
    std::uint64_t DstItemCodeTemp() const { return dstItemCodeTemp_; }  // 0 unless the player is picking for it
    eUIType UIType() const { return static_cast<eUIType>(static_cast<int>(synthesisType_) + 1); }
    void UpdateResultItem(std::uint64_t newSourceCode);  // what he has picked

private:
    using Material = UIItemSynthesisMaterialCell;
    void OnWake() override;
    void OnShown() override;
    void ShowProduct();
    bool IsEnabledSynthesis() const;
    void UpdateSynthesisableState();
    void OnInventoryUpdated();
    void OnTouchMaterial(Material& cell);
    void OnClickConfirmButton();
    void Request();
    Routine Make();
    void OnResult(std::uint32_t successType, const SynthesisModel::Items& items);
    void OnceMore();
    std::string WhatIsMissingForMore() const;
    void OnClickCloseButton();

    Bound<Label> windowNameLabel{"windowNameLabel"};
    Bound<Material> material{"material"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> itemTypeDescription{"itemTypeDescription"}, countLeftLabel{"countLeftLabel"},
        countRightLabel{"countRightLabel"}, currentMaterialNumLabel{"currentMaterialNumLabel"},
        requireMaterialNumLabel{"requireMaterialNumLabel"}, confirmButtonLabel{"confirmButtonLabel"};
    Bound<Button> confirmButton{"confirmButton"};
    Setting<Color> requireColor{"requireColor", {1, 0, 0, 1}}, enoughColor{"enoughColor", {0, 0, 0, 1}};
    using Me = UIAnimaSynthesisWindow;
    Handler onConfirm_{"OnClickConfirmButton", this, &Me::OnClickConfirmButton, Absent};
    BackHandler onClose_{"OnClickCloseButton", this, &Me::OnClickCloseButton};

    WhileShown screen_{this, {WindowIndex::PackItemDetailWindow, WindowIndex::PurchaseConfirmDialog1}};

    eSynthesisType synthesisType_ = eSynthesisType::Legend;
    std::uint64_t dstItemCode_ = 0, dstItemCodeTemp_ = 0;
    Ptr<const NorwendData::ItemConvertData> convertData_;  // null where nothing, or nothing fitting, has been picked
};
