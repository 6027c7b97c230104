#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/ItemInventoryInfo.h"

class Button;
class Label;
class UIItemDataIcon;

// The details of the thing that is chosen among the tiles of the inventory, and what can be done with it: one panel for
// each kind of thing.
class UIItemDetailPanel : public NorwendBehaviour {
public:
    using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
    virtual bool Shows(const Norwend::Models::ItemInventoryInfo& item) const = 0;
    virtual void Initialize(const ItemInfo& item);

protected:
    // What the Norwend has no facility for is greyed; a touch tells what is missing.
    static void ShowButton(Button& button, bool isShown, bool isPossible);

    ItemInfo itemInfo_;
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, itemDescription{"itemDescription"}, itemCount{"itemCount"};

private:
    void OnClickSellItem();
    void OnClickMergeItem();
    void OnClickBuildItem();  // leads to the Norwend's editor
    Handler onSell_{"OnClickSellItem", this, &UIItemDetailPanel::OnClickSellItem, Absent};
    Handler onMerge_{"OnClickMergeItem", this, &UIItemDetailPanel::OnClickMergeItem, Absent};
    Handler onBuild_{"OnClickBuildItem", this, &UIItemDetailPanel::OnClickBuildItem, Absent};
};
