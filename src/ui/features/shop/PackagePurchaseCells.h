#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "models/shop/ShopModel.h"

class Label;
class UICostView;
class UICountChooser;
class UIIcon;
class UIItemDataIcon;

// One of several things that are bought together, and how many of it.
class UIPackagePurchaseItemCell : public NorwendBehaviour {
public:
    using Info = Shared<Norwend::Models::ShopTabLineUpItemInfo>;
    using Item = NorwendData::ShopTabLineUpItemData;
    Callback<> OnCurrentCountChanged;

    void Setup(const Info& info);
    const Info& ShopInfo() const { return info_; }
    const Item& Data() const { return *info_->Data; }
    std::uint32_t Count() const;
    std::uint64_t Cost() const { return std::uint64_t{Data().priceCount} * Count(); }
    bool IsAtPurchaseLimit() const { return Count() >= limit_; }
    void SetSliderActive(bool active);  // without it nothing is bought: the step before comes first

private:
    void OnClickDetailButton();
    void OnClickOutfitButton();

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, itemDescriptionLabel{"itemDescriptionLabel"},
        itemCountLabel{"itemCountLabel"}, costLabel{"costLabel"}, totalLabel{"totalLabel"};
    Bound<SceneObject> itemCountRoot{"itemCountRoot"}, countRoot{"countRoot"}, waitingLabel{"waitingLabel"},
        detailButton{"detailButton"}, outfitButton{"outfitButton"};
    Bound<UIIcon> costIcon{"costIcon"};
    Bound<UICountChooser> countChooser{"countChooser"};
    Setting<std::uint32_t> defaultPurchaseLimit{"defaultPurchaseLimit", 100};  // of what is sold without a limit
    Handler onClickDetail_{"OnClickDetailButton", this, &UIPackagePurchaseItemCell::OnClickDetailButton, Absent};
    Handler onClickOutfit_{"OnClickOutfitButton", this, &UIPackagePurchaseItemCell::OnClickOutfitButton, Absent};
    Info info_;
    std::uint32_t limit_ = 0;
    bool isSliderActive_ = true;
};

// What all of them cost in one currency, beside what the player has of it.
class UIPackagePurchaseCurrencyCell : public NorwendBehaviour {
public:
    void Setup(std::uint64_t itemCode, std::uint64_t cost);

private:
    Bound<Label> nameLabel{"nameLabel"};
    Bound<UICostView> costView{"costView"};
};
