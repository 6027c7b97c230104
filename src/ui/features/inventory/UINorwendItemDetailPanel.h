#pragma once
#include "UIItemDetailPanel.h"

// A body, a cover or a facility of the Norwend, which is built unless it is in use.
class UINorwendItemDetailPanel : public UIItemDetailPanel {
public:
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;

private:
    Bound<Button> buildButton{"buildButton"};
    Bound<Label> buildButtonLabel{"buildButtonLabel"};
};
