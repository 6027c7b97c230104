#pragma once
#include "UIItemDetailPanel.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/windows/CommunicationWaiting.h"

class UIAccessoryCommonInfo;

// An accessory, with the ways to make a better one of it. Worn ones are only taken off.
class UIAccessoryDetailPanel : public UIItemDetailPanel {
public:
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;

private:
    Shared<Norwend::Models::AccessoryInventoryInfo> Accessory() const;
    void OnClickedComposeItem();
    void OnClickedEnhanceItem();
    void OnClickedSynthesis();
    void OnRemoveItem();

    Bound<UIAccessoryCommonInfo> info{"info"};
    Bound<Button> composeButton{"composeButton"}, enhanceButton{"enhanceButton"}, synthesisButton{"synthesisButton"},
        removeButton{"removeButton"}, sellButton{"sellButton"};

    CommunicationWaiting::Hold waiting_;

    using Me = UIAccessoryDetailPanel;
    Handler onCompose_{"OnClickedComposeItem", this, &Me::OnClickedComposeItem, Absent};
    Handler onEnhance_{"OnClickedEnhanceItem", this, &Me::OnClickedEnhanceItem, Absent};
    Handler onSynthesis_{"OnClickedSynthesis", this, &Me::OnClickedSynthesis, Absent};
    Handler onRemove_{"OnRemoveItem", this, &Me::OnRemoveItem, Absent};
};
