/*
 * A row shows one thing and passes on what the player presses. The list window assigns the
 * callbacks first and then calls Initialize with the item and its parameter. Click messages come
 * in through the Handler members at the end, which lead to the OnClick methods. Those for
 * enhancing and for guild support decide nothing themselves: they hand on to a callback, so what
 * follows is up to whoever filled the row.
 */
#pragma once
#include "UIInventoryCellBase.h"
#include "models/accessory/AccessoryInventoryInfo.h"

class Button;
class Label;

// A thing of the inventory as a row, with what can be done with it.
class UIInventoryItemCell : public UIInventoryCellBase {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    // The list window assigns both again each time it fills the row, before Initialize, so they
    // fit the thing shown now.
    Callback<const Accessory&> OnClickdAccessoryMergeItem, OnClickdEnhanceItem;

    using UIInventoryCellBase::Initialize;
    // The using line above keeps other overloads of the base's Initialize callable, since this
    // override would hide them.
    void Initialize(const ItemInfo& item, const CellParameter& parameter) override;
    // The guild's members ask each other for things; `maxRequest` 0: it can't be asked for now.
    void SetGuildItemSupportMode(std::uint32_t maxRequest, bool isUnlocked, const Callback<>& onClick);
    void OnClickUseItem();
    Button* GetUseItemButton() const { return useItemButton.Get(); }
    Button* GetSellItemButton() const { return sellItemButton.Get(); }

private:
    void ShowButtons(const CellParameter& parameter);
    void ShowAnima();
    Accessory AccessoryItem() const;
    void OnClickSellItem();
    void OnClickMergeItem();
    void OnClickEnhanceItem() { OnClickdEnhanceItem(AccessoryItem()); }
    void OnClickCell();
    void OnClickReleasebutton();
    void OnClickGuildSupport() { onClickGuildSupport_(); }

    Bound<Label> itemNameLabel{"itemNameLabel"}, itemDescriptionLabel{"itemDescriptionLabel"},
        itemCountLabel{"itemCountLabel"}, itemLevelTitleLabel{"itemLevelTitleLabel"}, itemLevelLabel{"itemLevelLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Button> useItemButton{"useItemButton"}, buildItemButton{"buildItemButton"}, sellItemButton{"sellItemButton"},
        mergeItemButton{"mergeItemButton"}, releaseButton{"releaseButton"}, enhanceButton{"enhanceButton"};
    Bound<Label> buildItemButtonLabel{"buildItemButtonLabel"}, mergeItemButtonLabel{"mergeItemButtonLabel"};
    Bound<Button> cellButton{"cellButton"}, guildItemSupportButton{"guildItemSupportButton", Absent};
    Bound<SceneObject> disabledFilter{"disabledFilter", Absent}, battleSetLabel{"battleSetLabel", Absent},
        guildRequestDisableMaskObj{"guildRequestDisableMaskObj", Absent},
        guildRequestLockedObj{"guildRequestLockedObj", Absent};

    NorwendData::INorwendItemData itemData_;
    Callback<> onClickGuildSupport_;

    using Me = UIInventoryItemCell;
    // The message name is a string apart from the method pointer, so renaming a method leaves the
    // message it answers to as it was.
    Handler onClickUseItem_{"OnClickUseItem", this, &Me::OnClickUseItem, Absent};
    Handler onClickSellItem_{"OnClickSellItem", this, &Me::OnClickSellItem, Absent};
    Handler onClickMergeItem_{"OnClickMergeItem", this, &Me::OnClickMergeItem, Absent};
    Handler onClickEnhanceItem_{"OnClickEnhanceItem", this, &Me::OnClickEnhanceItem, Absent};
    Handler onClickCell_{"OnClickCell", this, &Me::OnClickCell, Absent};
    Handler onClickReleasebutton_{"OnClickReleasebutton", this, &Me::OnClickReleasebutton, Absent};
    // Carries the suffix Handler because onClickGuildSupport_ is already the callback that the
    // method runs.
    Handler onClickGuildSupportHandler_{"OnClickGuildSupport", this, &Me::OnClickGuildSupport, Absent};
};
