#pragma once
#include "account/ZodoPurchase.h"
#include "engine/Component.h"
#include "engine/Event.h"
#include "ui/windows/CommunicationWaiting.h"

// Buys stones for real money, one purchase at a time: the account service takes care of store, receipt and order, the
// game server then credits what was delivered. Whatever breaks off after the payment is credited when the shop is
// opened next.
class ZodoPurchaseListener : public Component {
public:
    static Ref<ZodoPurchaseListener> Instance() { return instance_; }
    static inline Event<std::uint32_t, std::uint32_t> OnUpdatePurchasePoint;  // paid and free stones, after a credit
    static inline Event<const std::string&> OnBought;  // that product, by an attempt that has ended well

    void PurchaseIntitialize();  // and finishes what was paid for before
    bool CanRequestPurchase() const { return step_ == Step::None; }
    void TryPurchase(const std::string& purchaseCode);
    void Reset();
    // Which of these products the store sells now, if it can be asked.
    using Products = std::vector<std::string>;
    void AskWhatIsSold(const Products& products, const Callback<const Products&>& then);

    static bool AskForCredit();  // OnUpdatePurchasePoint tells of it
    // Tells the analytics service.
    static void NotifyPurchaseForAttribution(const std::string& productId);

private:
    enum class Step { None, Checks, WaitsForRestore, Payment, Credit };

    void RestoreProducts();
    void FetchProducts(const Products& products, const Callback<const Products&>& then);
    void EndRestore();
    void CheckAge();
    void Buy();
    void Fail(const char* textKey, bool isSilent);
    template <class F>
    void Try(F step);
    bool RequestCredit();  // whether the server was asked
    void OnResponceUpdatePurchasePoint(std::uint32_t paystonenum, std::uint32_t freestonenum);
    void OnDisconnected();
    void OnWake() override;
    void OnRemoved() override;
    template <class... Args, class F>
    Callback<Args...> ForThisAttempt(F next);

    Step step_ = Step::None;
    int attempt_ = 0;  // answers to an older one come too late
    std::string purchaseProductCode;
    std::vector<std::string> delivered_;                   // by the account service, not reported yet
    bool isCreditDue_ = false;                             // the account service has stones for the player
    bool isRestoring_ = false, isAwaitingCredit_ = false;  // the latter of what was restored
    CommunicationWaiting::Hold purchaseWaiting_, restoreWaiting_;
    static inline Ref<ZodoPurchaseListener> instance_;
};
