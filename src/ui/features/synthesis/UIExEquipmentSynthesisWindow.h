#pragma once
#include "ItemSynthesisWindowBase.h"
#include "masterdata/Views.h"
#include "protocol/Forward.h"

class Button;
class GoldPrice;
class UIEquipmentSynthesisMaterialCell;
class UIItemDataIcon;
class UIItemSynthesisMaterialCell;

namespace NorwendData {
struct StackedItemReinforceData;
}

// Raises conversion equipment to its next level, by another piece.
class UIExEquipmentSynthesisWindow : public ItemSynthesisWindowBase {
public:
    static inline bool IsSelecting = false;  // the player is in the inventory, to choose a material for it

    void Set(const NorwendData::ItemData& item);
    void Clear();  // the chosen materials
    void Close() override;

private:
    using Piece = Ptr<const NorwendData::ItemData>;
    using Results = std::vector<Norwend::Network::mission_protocol::reinforce_result_struct>;

    void OnWake() override;
    void OnShown() override;
    void OnRemoved() override { IsSelecting = false; }  // a warp takes it away
    void ShowPieces();
    void OnTouchConversion(UIItemSynthesisMaterialCell& cell);
    void OnTouchMaterial(UIItemSynthesisMaterialCell& cell);
    void Pick(const std::vector<Piece>& candidates);
    void OnClickConversionButton();
    void OnClickDetailButton();
    Routine Make();
    void OnReceivedReinforceItem(const Results& results);
    void OnClickClose() { Close(); }

    Bound<UIEquipmentSynthesisMaterialCell> conversionCell{"conversionCell"}, materialCell{"materialCell"};
    Bound<UIItemDataIcon> outputIcon{"outputIcon"};
    Bound<Button> detailButton{"detailButton"};
    Bound<GoldPrice> price{"price"};
    using Me = UIExEquipmentSynthesisWindow;
    Handler onConversion_{"OnClickConversionButton", this, &Me::OnClickConversionButton, Absent},
        onDetail_{"OnClickDetailButton", this, &Me::OnClickDetailButton, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};

    Piece target_, material_, next_;  // the next level of the target
    Ptr<const NorwendData::StackedItemReinforceData> recipe_;
};
