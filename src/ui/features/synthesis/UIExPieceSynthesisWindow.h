#pragma once
#include "masterdata/Views.h"
#include "protocol/Forward.h"
#include "ui/windows/WindowBase.h"

class GoldPrice;
class Label;
class SynthesisChoiceList;
class SynthesisProduct;
class UIItemDataIcon;

namespace NorwendData {
struct StackedItemConvertData;
}

// Makes conversion equipment of pieces of it: with some luck, what the player wishes for, or else other pieces.
class UIExPieceSynthesisWindow : public WindowBase {
public:
    void SetDstItem(std::uint64_t itemCode);  // 0: he wishes for nothing

private:
    void OnShown() override;
    static const NorwendData::StackedItemConvertData& Recipe();  // an empty one where there is none
    void OnUpdateInventory() { SetDstItem(synthesizedEquipmentCode_); }
    void OnClickSelectSynthesizedEquipment();
    void OnClickSynthesisEquipmentRequest();
    Routine Make();
    void OnRecvRecycleEquipment(
        const std::vector<Norwend::Network::mission_protocol::synthesis_result_struct>& results);
    void OnClickClose() { Close(); }

    Bound<UIItemDataIcon> srcItemIcon{"srcItemIcon"}, dstItemIcon{"dstItemIcon"};
    Bound<Label> srcNameLabel{"srcNameLabel"}, srcPossessionCountLabel{"srcPossessionCountLabel"},
        srcSynthesizedCountLabel{"srcSynthesizedCountLabel"}, srcRequireCountLabel{"srcRequireCountLabel"};
    Bound<Label> dstNameLabel{"dstNameLabel"}, dstPossessionCountLabel{"dstPossessionCountLabel"},
        dstSynthesizedCountLabel{"dstSynthesizedCountLabel"}, dstSuccessRateLabel{"dstSuccessRateLabel"};
    Bound<Label> synthesisFailMsgLabel{"synthesisFailMsgLabel"};
    Bound<GoldPrice> price{"price"};
    using Me = UIExPieceSynthesisWindow;
    Handler onSelect_{"OnClickSelectSynthesizedEquipment", this, &Me::OnClickSelectSynthesizedEquipment, Absent},
        onRequest_{"OnClickSynthesisEquipmentRequest", this, &Me::OnClickSynthesisEquipmentRequest, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    std::uint64_t synthesizedEquipmentCode_ = 0;
};

// For which of his characters the player wishes for conversion equipment, and for which piece.
class UIExPieceSynthesisEquipmentSelectWindow : public WindowBase {
public:
    void Setup(const Callback<std::uint64_t>& onSelectedEquipment);
    void Close() override;

private:
    using Item = NorwendData::INorwendItemData;
    void OnClickCell(const Item& character);
    void OnSelect(const Item& equipment);
    void OnClickClose() { Close(); }
    Bound<SynthesisChoiceList> list{"list"};
    Bound<SynthesisProduct> mainEquipment{"mainEquipment"}, subEquipment{"subEquipment"};
    BackHandler onClose_{"OnClickClose", this, &UIExPieceSynthesisEquipmentSelectWindow::OnClickClose};
    Callback<std::uint64_t> onSelectedEquipment_;
};
