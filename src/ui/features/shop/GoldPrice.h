#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "models/inventory/ItemInventoryInfo.h"

class Button;
class CostGoldView;
class Label;
class UIStackItemCount;

// What something costs in gold, beside the button that pays for it. Where the gold is short, the button leads to what
// could be sold.
class GoldPrice : public NorwendBehaviour {
public:
    // `obstacle` is what the player reads who can't have it, whatever gold he has; empty: there is none.
    void Show(std::uint64_t cost, const std::string& obstacle);
    bool Pay() const;  // false: it can't be, and the player is led on

private:
    void OnWake() override;
    void OnShown() override;
    void OnInventoryUpdated() { Show(cost_, obstacle_); }
    Setting<std::string> caption{"caption", "DIC_CMN_APPROVAL"};  // of the button, while there is enough
    Bound<CostGoldView> costGoldView{"costGoldView"};
    Bound<UIStackItemCount> possessionGoldCount{"possessionGoldCount", Absent};
    Bound<Button> submitButton{"submitButton"};
    Bound<Label> submitButtonLabel{"submitButtonLabel"};
    std::uint64_t cost_ = 0;
    std::string obstacle_;
};
