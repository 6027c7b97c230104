#pragma once
#include "UIItemDetailPanel.h"

class UIGuildRequestButton;
class UIRarityStarsTable;

// The anima of a character. Enough of them call him, some are turned into others.
class UIAnimaDetailPanel : public UIItemDetailPanel {
public:
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;

private:
    void OnClickRelease();

    Bound<Label> releaseCountLabel{"releaseCountLabel"};
    Bound<UIRarityStarsTable> rarityStars{"rarityStars"};
    Bound<Button> releaseButton{"releaseButton"}, mergeButton{"mergeButton"};
    Bound<Label> mergeButtonLabel{"mergeButtonLabel"};
    Bound<UIGuildRequestButton> requestItemButton{"requestItemButton"};
    Handler onRelease_{"OnClickRelease", this, &UIAnimaDetailPanel::OnClickRelease, Absent};
};
