#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/shop/ShopModel.h"

class Button;
class Label;
class Sprite;
class Toggle;
class UIIcon;
class UIItemDataIcon;

// What its window knows of an offer.
struct ShopItemLook {
    std::uint32_t norwendLevel = 1, guildAuthLevel = 0;  // of the player
    bool isRecommended = false, isUnlocked = true;
    std::int32_t lockGroup = 0;
    bool isPackage = false;            // several things are chosen to be bought at once
    bool isPackageImpossible = false;  // but not here
    int number = 0;                    // among the chosen ones, from 1 on
    bool isSold = true;                // by the store for real money, if it is one of its products
};

// Something that a shop offers: what it costs, how many are left and for how long, and why it can't be bought.
class UIShopItemCell : public NorwendBehaviour {
public:
    using Info = Shared<Norwend::Models::ShopTabLineUpItemInfo>;
    using Item = NorwendData::ShopTabLineUpItemData;
    Callback<const Info&> buyItemCallback;
    Callback<const Info&, bool> clickItemCallback;  // chosen, or no longer

    void SetUp(const Info& info, const ShopItemLook& look);
    const Info& CurrentInfo() const { return info_; }
    Button& GetBuyItemButton() const { return *buyItemButton; }

private:
    void OnShown() override;
    void OnFrame() override;
    void ShowPrice(const Item& item, bool isLevelLocked);
    void ShowTimeLeft();
    void ShowWhetherNew();
    void OnClickBuyItem();
    void OnClickDetail();
    void OnSelectToggleChange();

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, itemDescriptionLabel{"itemDescriptionLabel"}, costLabel{"costLabel"},
        accountLevelLabel{"accountLevelLabel"}, purchaseLimitLabel{"purchaseLimitLabel"},
        discountLabel{"discountLabel"}, timeLimitLabel{"timeLimitLabel"}, selectNumberLabel{"selectNumberLabel"},
        ownedLabel{"ownedLabel"}, priceOfOneLabel{"priceOfOneLabel"};
    Bound<UIIcon> priceIcon{"priceIcon"}, priceOfOneIcon{"priceOfOneIcon"};
    Bound<Button> buyItemButton{"buyItemButton"}, detailButton{"detailButton"};
    Bound<Toggle> multiSelectToggle{"multiSelectToggle"};
    Bound<Sprite> lineupGroupSprite{"lineupGroupSprite"};
    Bound<SceneObject> filterSprite{"filterSprite"}, LockedFilter{"LockedFilter"}, newObject{"newObject"},
        purchaseLimitRoot{"purchaseLimitRoot"}, recommendedObject{"recommendedObject"},
        recommendedNavigation{"recommendedNavigation"}, discountRoot{"discountRoot"}, paymentRoot{"paymentRoot"},
        lockWidget{"lockWidget"}, soldOut{"soldOut"}, alreadyHave{"alreadyHave"}, soldSingly{"soldSingly"},
        priceOfOne{"priceOfOne"}, notSold{"notSold"};  // by the store, now
    Handler onClickBuyItem_{"OnClickBuyItem", this, &UIShopItemCell::OnClickBuyItem, Absent};
    Handler onClickDetail_{"OnClickDetail", this, &UIShopItemCell::OnClickDetail, Absent};
    Handler onSelectToggleChange_{"OnSelectToggleChange", this, &UIShopItemCell::OnSelectToggleChange, Absent};

    Info info_;
    bool isPurchasable_ = false, isAvailableItemPayment_ = true;
    std::uint64_t endDate_ = 0;  // Unix seconds; 0: there is none, or it has passed
    float elapsedTime_ = 0;
};
