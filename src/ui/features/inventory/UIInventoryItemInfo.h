/*
 * A window for one thing of the inventory, set up from outside through SetUp, that shows what the
 * chosen number would bring and sells it after a question.
 */
#pragma once
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UICountChooser;
class UIItemDataIcon;

// A thing that the player owns, and how many of it he wants to sell.
class UIInventoryItemInfo : public WindowBase {
public:
    using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
    // `count` is also the most that can be chosen for sale.
    void SetUp(const ItemInfo& item, std::uint32_t count);
    Button* GetSellItemButton() const { return sellItemButton.Get(); }

private:
    void ShowPrice();
    std::uint64_t Price() const;
    void OnClickClose() { Close(); }
    void OnClickSell();
    Routine Sell();

    Bound<Label> itemNameLabel{"itemNameLabel"}, itemCountLabel{"itemCountLabel"},
        itemDescriptionLabel{"itemDescriptionLabel"}, sellPriceLabel{"sellPriceLabel"},
        overLimitCautionLabel{"overLimitCautionLabel"};
    Bound<UICountChooser> sellCount{"sellCount"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Button> sellItemButton{"sellItemButton"};
    // ShowPrice takes maxColor when part of the gold would be lost, else normalColor.
    Setting<Color> normalColor{"normalColor", Color::White()}, maxColor{"maxColor", {1, 0, 0, 1}};

    using Me = UIInventoryItemInfo;
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    Handler onClickSell_{"OnClickSell", this, &Me::OnClickSell, Absent};

    // Kept from SetUp because the sale happens later, once the player has confirmed it.
    ItemInfo itemInventoryInfo_;
    NorwendData::INorwendItemData itemData_;
};
