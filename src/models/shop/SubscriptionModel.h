#pragma once
#include <set>

#include "masterdata/IconData.h"
#include "masterdata/SubscriptionData.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "protocol/subscription_data_struct.h"

namespace Norwend::Models {

// The player's subscriptions: passes that give something every day for a while. Each that could be had, new or once
// more, is offered one time when the field is shown.
// What opens windows stands in ui/features/shop/ShopModelWindows.cpp.
class SubscriptionModel : public Model<SubscriptionModel> {
public:
    enum class TabState { Subscribing, Purchasable };
    using Subscription = Network::mission_protocol::subscription_data_struct;
    using List = std::vector<Subscription>;

    SubscriptionModel();

    List Subscriptions;
    Event<const List&> OnUpdateSubScriptionList;
    Event<std::uint32_t, std::uint64_t, const Subscription&> OnRecvBuySubScription;  // result, item of the shop

    void SendRequestSubscriptionList();
    static AnswerOf<std::uint32_t, std::uint64_t, const Network::mission_protocol::subscription_data_struct&> Buy(
        std::uint32_t shopItemCode);
    void OnAreaInitialize() { SendRequestSubscriptionList(); }
    void OnAreaBlockMove() { SendRequestSubscriptionList(); }
    void OnScreenFadeInFromAreaInitialize() { OnFieldShown(); }
    void OnScreenFadeInFromAreaBlockMove() { OnFieldShown(); }

    // Some subscription can be had again, and the player hasn't looked.
    static bool IsRePurchasableVisibleBadge();
    static void SetIsRePurchasableVisibleBadge(bool isVisible);
    static void UpdateBadge();  // in the field
    // Whether it was offered. Not any more once it has been bought, so that its end is told again.
    static void SavePopupPrefs(std::uint64_t subscriptionCode, bool value);

private:
    using Shop = Network::mission_protocol::shop_struct;
    using Purchasable = std::vector<Ptr<const NorwendData::ShopTabLineUpItemData>>;

    void OnList(const List& subscriptions) {
        Subscriptions = subscriptions;
        OnUpdateSubScriptionList.Raise(Subscriptions);
    }
    void OnBought(std::uint32_t result, std::uint64_t code, const Subscription& data);
    // One may have run out.
    void OnBoosts() { OnUpdateSubScriptionList.Raise(Subscriptions); }

    void OnFieldShown();
    void ExpiredSubScriptionPopup();
    void OnShopOpened(std::uint32_t result, const Shop& shop);
    void ShowPopup(const Purchasable& purchasable);
    void OpenPopup(const Purchasable& purchasable);
    void CountAsOffered();

    std::vector<std::uint64_t> expired_;  // what the next pop-up offers, the first of them with its picture
    std::set<std::uint64_t> notOnSale_;   // their shop had nothing to offer; it isn't asked again before the next login
    bool isAskingShop_ = false;
    NorwendData::SubscriptionData expiredSubScriptionPopupData_;  // and what it shows
    NorwendData::IconData popupIcon_;
};

}  // namespace Norwend::Models
