#pragma once
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class Slider;
class UIItemDataIcon;

// A thing that the player owns, and how many of it he wants to sell.
class UIInventoryItemInfo : public WindowBase {
public:
    using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;
    void SetUp(const ItemInfo& item, bool isUsable, std::uint32_t count);
    Button* GetSellItemButton() const { return sellItemButton.Get(); }

private:
    void Choose(std::int64_t count);
    std::uint64_t Price() const;
    void OnShown() override;
    void OnReceiveSellItem(std::uint32_t result);
    void OnClickClose() { Close(); }
    void OnClickSell();
    void OnClickIncreaseSellCount() { Choose(currCount_ + 1); }
    void OnClickDecreaseSellCount() { Choose(currCount_ - 1); }
    void OnDirectSetSellCount();
    void OnChangeSliderValue();

    Bound<Label> itemNameLabel{"itemNameLabel"}, itemCountLabel{"itemCountLabel"},
        itemDescriptionLabel{"itemDescriptionLabel"}, sellPriceLabel{"sellPriceLabel"},
        overLimitCautionLabel{"overLimitCautionLabel"};
    Bound<InputField> sellCountLabel{"sellCountLabel"};
    Bound<Slider> slider{"slider"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Button> sellItemButton{"sellItemButton"};
    Setting<Color> normalColor{"normalColor", Color::White()}, maxColor{"maxColor", {1, 0, 0, 1}};

    using Me = UIInventoryItemInfo;
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    Handler onClickSell_{"OnClickSell", this, &Me::OnClickSell, Absent};
    Handler onMore_{"OnClickIncreaseSellCount", this, &Me::OnClickIncreaseSellCount, Absent};
    Handler onLess_{"OnClickDecreaseSellCount", this, &Me::OnClickDecreaseSellCount, Absent};
    Handler onInput_{"OnDirectSetSellCount", this, &Me::OnDirectSetSellCount, Absent};
    Handler onSlider_{"OnChangeSliderValue", this, &Me::OnChangeSliderValue, Absent};

    ItemInfo itemInventoryInfo_;
    NorwendData::INorwendItemData itemData_;
    std::int64_t currCount_ = 0, maxCount_ = 0;
    bool isSelling_ = false;
};
