#pragma once
#include "engine/Ptr.h"
#include "ui/windows/WindowBase.h"

class Label;

namespace Norwend::Models {
class ItemInventoryInfo;
}

// How much gold or how many stones the player has, and how many of them he has paid for.
class UIStoneDetailWindow : public WindowBase {
public:
    // `token`: the kind of item. `requestUpdatePurchase`: the server looks whether he has bought some elsewhere.
    static void OpenFor(std::int32_t token, bool requestUpdatePurchase);

private:
    void OnShown() override;
    void Setup(std::int32_t token);
    void UpdateItemCount();
    void OnInventoryUpdated(Ptr<const Norwend::Models::ItemInventoryInfo>) { UpdateItemCount(); }
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, discriptionLabel{"discriptionLabel"}, freeCountLabel{"freeCountLabel"},
        paymentCountLabel{"paymentCountLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoneDetailWindow::OnClickClose};
    std::int32_t token_ = 0;
};
