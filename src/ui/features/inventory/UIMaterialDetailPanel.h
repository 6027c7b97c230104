/*
 * Declares the detail panel for stacked items, a specialisation of the shared item panel: Shows
 * answers whether an item is of its kind, and Initialize fills the panel for one. Clicks on use,
 * generate and smithing are tied by name to private methods here, while the merge, sell and
 * request buttons get no handler in this class.
 */
#pragma once
#include "UIItemDetailPanel.h"
#include "models/inventory/StackItemInventoryInfo.h"

class UIGuildRequestButton;
class UIItemSources;
class UIRarityStarsTable;

// A stacked thing: what it is good for, where more can be had, and what can be made of it.
class UIMaterialDetailPanel : public UIItemDetailPanel {
public:
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;

private:
    void SetUpButtons(const NorwendData::StackItem& data);
    const Norwend::Models::StackItemInventoryInfo& Stack() const;
    void OnClickUseItem();
    void OnClickGenerateItem();
    void OnClickEquipmentSmithing();

    Bound<UIRarityStarsTable> rarityStars{"rarityStars"};
    Bound<UIItemSources> sources{"sources"};
    Bound<Button> useItemButton{"useItemButton"}, mergeItemButton{"mergeItemButton"},
        generateItemButton{"generateItemButton"}, equipmentSmithingButton{"equipmentSmithingButton"},
        sellButton{"sellButton"};
    Bound<UIGuildRequestButton> requestItemButton{"requestItemButton"};

    using Me = UIMaterialDetailPanel;
    // The name and the method are given separately, so renaming the method leaves the bound name
    // as it was.
    Handler onUse_{"OnClickUseItem", this, &Me::OnClickUseItem, Absent};
    Handler onGenerate_{"OnClickGenerateItem", this, &Me::OnClickGenerateItem, Absent};
    Handler onSmithing_{"OnClickEquipmentSmithing", this, &Me::OnClickEquipmentSmithing, Absent};
};
