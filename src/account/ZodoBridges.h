#pragma once
#include "PurchaseRecords.h"
#include "ZodoConfig.h"
#include "engine/Callback.h"
#include "engine/Event.h"

// What the account service's client needs of the phone.
namespace QuorveZodo::Impl {

NAMED_CODES(ZodoBridgeErrorCode, SUCCESS, NOT_IMPLEMENTED, APP_STORE_STOREKIT_UNAVAILABLE,
            APP_STORE_INPUT_AGE_USER_CANCELED, APP_STORE_PURCHASE_USER_CANCELED, APP_STORE_ITEM_FETCH_FAILED,
            APP_STORE_BUY_TRANSACTION_DEFERRED, APP_STORE_RECEIPT_REFRESH_FAILED, APP_STORE_RECEIPT_NOT_FOUND,
            APP_STORE_PURCHASE_FAILED, APP_STORE_RESTORE_FAILED, APP_STORE_MULTIPLE_BUY_REQUEST_REFUSED,
            APP_STORE_ORDER_ID_WRITE_FAILED, GOOGLE_PLAY_INCORRECT_PURCHASE_CONFIG, GOOGLE_PLAY_IAB_SETUP_FAILED,
            GOOGLE_PLAY_IAB_DISPOSED, GOOGLE_PLAY_PURCHASE_RESTRICTED, GOOGLE_PLAY_PURCHASE_FAILED,
            GOOGLE_PLAY_PURCHASE_USER_CANCELED, GOOGLE_PLAY_PURCHASE_FLOW_CONFLICTED,
            GOOGLE_PLAY_MULTIPLE_BUY_REQUEST_REFUSED, GOOGLE_PLAY_RESTORE_FAILED, GOOGLE_PLAY_CONSUME_FAILED,
            GOOGLE_PLAY_FETCH_STORE_PRODUCTS_FAILED, GOOGLE_PLAY_V8_PURCHASE_PENDING, UNKNOWN)

class ZodoBridgeResult : public ZodoResultBase<ZodoBridgeErrorCode> {
public:
    ZodoBridgeResult(ZodoBridgeErrorCode code, std::string detail) : ZodoResultBase(code), detail(std::move(detail)) {}
    static ZodoBridgeResult Success() { return {ZodoBridgeErrorCode::SUCCESS, ""}; }
    static ZodoBridgeResult NotImplemented() { return {ZodoBridgeErrorCode::NOT_IMPLEMENTED, "not implemented"}; }
    // Of a failure that the phone names; one that nobody knows gives UNKNOWN.
    static ZodoBridgeResult Build(const std::string& name, std::string detail);

    ZodoResult ToZodoResult() const;
    std::string Detail() const override { return detail; }
    std::string ToText() const override;

private:
    std::string detail;
};

using StoreCallback = Callback<const ZodoBridgeResult&>;
using FetchProductsCallback = Callback<const ZodoResult&, const std::vector<ProductInfo>&>;

// The credential that stands for the player on this device.
class ZodoAuthBridge {
public:
    virtual ~ZodoAuthBridge() = default;
    virtual void Initialize(const ZodoConfig& zodoConfig) = 0;
    virtual std::string GetIdfv() = 0;             // identifies the device to the maker of the game
    virtual std::string GetZodoDeviceToken() = 0;  // empty: none
    virtual void SetZodoDeviceToken(const std::string& zodoDeviceToken) = 0;
};

// The phone's store.
class ZodoPurchaseBridge {
public:
    virtual ~ZodoPurchaseBridge() = default;
    virtual void Initialize(const ZodoConfig& zodoConfig, const StoreCallback& callback) = 0;
    virtual bool IsConnected() const { return false; }  // since an earlier set-up of the client
    virtual std::string GetStoreType() = 0;
    virtual void CheckStoreAvailable(const StoreCallback& callback) = 0;
    virtual void StorePurchase(const std::string& zodoOrderId, const std::string& productId,
                               const StoreCallback& callback) = 0;
    virtual void StoreRestore(const StoreCallback& callback) = 0;  // brings what is paid and not yet consumed
    virtual void StoreConsume(const Delivery& delivery, const StoreCallback& callback) = 0;
    virtual void FetchProducts(const std::vector<std::string>& productIds, const FetchProductsCallback& callback) = 0;

    Event<const Delivery&> OnResumeDelivery;  // for each paid purchase, before the answer to a purchase or restore
};

// Links that open the game.
class ZodoDeepZodoBridge {
public:
    enum class DeepZodoKind { Url };
    using AcceptDeepZodoCallback = Callback<DeepZodoKind, const std::string&>;
    virtual ~ZodoDeepZodoBridge() = default;
    virtual void AcceptDeepZodo() = 0;  // none any more
    virtual void AcceptDeepZodo(const AcceptDeepZodoCallback& callback) = 0;
};

// Tokens that come with the start of the program; empty: none.
class ZodoEnvironmentBridge {
public:
    virtual ~ZodoEnvironmentBridge() = default;
    virtual std::string ZodoLoginToken() = 0;
    virtual std::string ZodoRestoreToken() = 0;
};

class ZodoLoggerBridge {
public:
    virtual ~ZodoLoggerBridge() = default;
    virtual bool NativeLogListenerEnabled() const = 0;  // whether the phone's lines reach the listeners of ZodoSystem
    virtual void SetNativeLogListenerEnabled(bool enabled) = 0;
    virtual void NativeLog(const std::string& message) = 0;
};

}  // namespace QuorveZodo::Impl
