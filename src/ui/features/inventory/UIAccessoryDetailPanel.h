#pragma once
#include "UIItemDetailPanel.h"
#include "models/accessory/AccessoryInventoryInfo.h"

class UIAccessoryCommonInfo;
class UIAccessoryMark;
class UIFavoriteButton;

// An accessory, with the ways to make a better one of it. Worn ones are only taken off. The player may keep it from
// being sold, and mark it to find it again.
class UIAccessoryDetailPanel : public UIItemDetailPanel {
public:
    bool IsOverOthers = false;  // a free one is only looked at
    // The one that is shown as the inventory has it now; null: it is gone, or worn by another one.
    Shared<Norwend::Models::AccessoryInventoryInfo> Current() const;
    bool Shows(const Norwend::Models::ItemInventoryInfo& item) const override;
    void Initialize(const ItemInfo& item) override;

private:
    using AccessoryInfo = Shared<Norwend::Models::AccessoryInventoryInfo>;
    static constexpr std::int32_t SynthesisEnableMaxRarity = 2;

    AccessoryInfo Accessory() const;
    void ShowButtons();
    void OnFavorite(const AccessoryInfo& accessory, bool isFavorite);
    void OnMark(std::uint32_t mark);
    Routine TakeOff(std::uint32_t wearer);
    Routine ChangeFavorite(AccessoryInfo accessory);
    Routine Mark(AccessoryInfo accessory, std::uint32_t mark);
    void OnClickedComposeItem();
    void OnClickedEnhanceItem();
    void OnClickedSynthesis();
    void OnRemoveItem();
    void OnClickFavorite();
    void OnClickMark();

    Bound<UIAccessoryCommonInfo> info{"info"};
    Bound<Button> composeButton{"composeButton"}, enhanceButton{"enhanceButton"}, synthesisButton{"synthesisButton"},
        removeButton{"removeButton"}, sellButton{"sellButton"};
    Bound<UIFavoriteButton> favoriteButton{"favoriteButton"};
    Bound<Label> wearerLabel{"wearerLabel"};
    Bound<UIAccessoryMark> markButton{"markButton"};

    std::uint32_t slot_ = 0;  // of its wearer: the record is made anew with each of his updates

    using Me = UIAccessoryDetailPanel;
    Handler onCompose_{"OnClickedComposeItem", this, &Me::OnClickedComposeItem, Absent};
    Handler onEnhance_{"OnClickedEnhanceItem", this, &Me::OnClickedEnhanceItem, Absent};
    Handler onSynthesis_{"OnClickedSynthesis", this, &Me::OnClickedSynthesis, Absent};
    Handler onRemove_{"OnRemoveItem", this, &Me::OnRemoveItem, Absent};
    Handler onFavorite_{"OnClickFavorite", this, &Me::OnClickFavorite, Absent};
    Handler onMark_{"OnClickMark", this, &Me::OnClickMark, Absent};
};
