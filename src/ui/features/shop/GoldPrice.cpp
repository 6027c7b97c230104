#include "GoldPrice.h"

#include "CheckGold.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/UIStackItemCount.h"
#include "ui/widgets/CostGoldView.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(GoldPrice);

using Norwend::Models::ItemInventoryModel;

void GoldPrice::OnWake() {
    if (possessionGoldCount)
        possessionGoldCount->SetStackItemToken(Norwend::Network::mission_protocol::enum_item_code_token::gold);
}
void GoldPrice::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &GoldPrice::OnInventoryUpdated);
}
void GoldPrice::Show(std::uint64_t cost, const std::string& obstacle) {
    cost_ = cost;
    obstacle_ = obstacle;
    const bool isPossible = obstacle_.empty(), isPayable = ItemInventoryModel::Get().HasEnoughGold(cost);
    costGoldView->label->text = AmountText(cost);
    costGoldView->UpdateLabelColor(!isPayable);
    WhyGrey::EnableButton(submitButton, isPossible, obstacle_.c_str());
    submitButtonLabel->text = Norwend::Zoz::TextOf(isPossible && !isPayable ? "DIC_CMN_GOLD" : caption.Get());
}

bool GoldPrice::Pay() const {
    return obstacle_.empty() && CheckGold(cost_);
}
