#pragma once
#include <map>

#include "PurchaseRecords.h"
#include "ZodoWrapper.h"
#include "engine/Callback.h"

namespace QuorveZodo {

// Buying for real money. A purchase is ordered at the account service, paid in the phone's store, handed to the service
// with the store's receipt, and consumed in the store once the service has it: whatever breaks off in between stays in
// the store, and the next restore goes on with it. One purchase, restore or forced consumption runs at a time. Each
// callback comes once, on the main thread.
class ZodoPurchase {
public:
    using PurchaseInitializeCallback = Callback<const ZodoResult&>;
    using CheckSettingAvailableCallback = Callback<const ZodoPurchaseSettingAvailableResult&>;
    using CheckAgeAvailableCallback = Callback<const ZodoPurchaseAgeAvailableResult&, bool>;  // is a child
    using InputAgeWithUICallback = Callback<const ZodoUIResult&, bool>;                       // the purchase may go on
    using InputAgeCallback = Callback<const ZodoResult&, bool>;                               // is a child
    using RequestBirthDateCallback = Callback<const ZodoResult&, int, int>;                   // year and month
    using FetchProductsCallback = Callback<const ZodoResult&, const std::vector<ProductInfo>&>;
    struct Bought {
        std::string productId, gameInfo, worldName;
        int purchasedPoints = 0;
        Balance balance{};
        bool isAlreadyDelivered = false;
        PurchaseRestriction restrictions{};
    };
    using BuyProductCallback = Callback<const ZodoPurchaseResult&, const Bought&>;
    struct Restored {
        std::vector<std::string> restoreSucceededPurchases, restoreFailedPurchase;  // products
        std::map<std::string, ZodoPurchaseResult> restoreDetails;                   // by product, of its last purchase
    };
    using RestoreProductsCallback = Callback<const ZodoPurchaseResult&, const Restored&>;
    using ForceConsumeCallback = Callback<const ZodoPurchaseResult&, const std::vector<std::string>&>;

    static void PurchaseInitialize(const PurchaseInitializeCallback& callback);
    static void CheckSettingAvailable(const CheckSettingAvailableCallback& callback);

    // These need a session, or throw ZodoSessionTokenNotFoundException.
    static void CheckAgeAvailable(const CheckAgeAvailableCallback& callback);
    static void CheckAgeAvailableWithUI(const InputAgeWithUICallback& callback);  // asks for what is missing
    static void InputAge(int year, int month, const InputAgeCallback& callback);
    static void RequestBirthDate(const RequestBirthDateCallback& callback);

    // These need a successful PurchaseInitialize, or throw ZodoPurchaseNotInitializedException.
    static void FetchProducts(const std::vector<std::string>& productIds, const FetchProductsCallback& callback);
    static void BuyProduct(const std::string& productId, const std::string& gameInfo, const std::string& worldName,
                           const BuyProductCallback& callback);
    static void RestoreProducts(const RestoreProductsCallback& callback);
    // With debug on only: consumes unfinished purchases without handing them over.
    static void ForceConsume(const ForceConsumeCallback& callback);
};

namespace Impl {

class ZodoAPIResult;

namespace Payment {
class Process;
}

// Does what ZodoPurchase offers, with one configuration.
class ZodoPurchaseWrapper : public Tracked, public std::enable_shared_from_this<ZodoPurchaseWrapper> {
public:
    ZodoPurchaseWrapper(const ZodoContext& context, std::shared_ptr<ZodoAuthWrapper> auth);

    void Initialize(const ZodoPurchase::PurchaseInitializeCallback& callback);
    void CheckSettingAvailable(const ZodoPurchase::CheckSettingAvailableCallback& callback);
    void CheckAgeAvailable(const ZodoPurchase::CheckAgeAvailableCallback& callback);
    void CheckAgeAvailableWithUI(const ZodoPurchase::InputAgeWithUICallback& callback);
    void InputAge(int year, int month, const ZodoPurchase::InputAgeCallback& callback);
    void RequestBirthDate(const ZodoPurchase::RequestBirthDateCallback& callback);
    void FetchProducts(const std::vector<std::string>& productIds, const ZodoPurchase::FetchProductsCallback& callback);

    void StartProcess(std::shared_ptr<Payment::Process> process);  // or tells it that another one is running
    void FinishProcess();

    const std::shared_ptr<ZodoPurchaseAPI> API;
    const std::shared_ptr<ZodoPurchaseBridge> Bridge;
    const std::string& ZodoSessionToken() const;  // as it is now

private:
    void RequireInitialized() const;
    void AskForAge(const ZodoPurchase::InputAgeWithUICallback& callback);
    void AskParents(const ZodoAPIResult& answer, bool isChild, const ZodoPurchase::InputAgeWithUICallback& callback);

    const ZodoConfig config_;
    const std::shared_ptr<ZodoAuthWrapper> auth_;
    bool isInitialized_;
    std::shared_ptr<Payment::Process> currentProcess_;
};

}  // namespace Impl
}  // namespace QuorveZodo
