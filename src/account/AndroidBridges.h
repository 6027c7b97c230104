#pragma once
#include "ZodoBridges.h"
#include "engine/Java.h"

// The bridges to the phone's native part. It answers on threads of its own; callbacks come on the main thread.
namespace QuorveZodo::Impl {

// The native classes, as account/phone registers them.
namespace JavaClasses {
inline constexpr const char* kPlayer = "engine.Player";
inline constexpr const char* kSystemLog = "android.util.Log";
inline constexpr const char* kTopLevel = "zodo.Zodo";
inline constexpr const char* kAuthBridge = "zodo.AuthBridge";
inline constexpr const char* kPurchaseBridge = "zodo.PurchaseBridge";
inline constexpr const char* kDelivery = "zodo.Delivery";
inline constexpr const char* kDeepZodo = "zodo.DeepZodo";
}  // namespace JavaClasses

struct AndroidJavaUtil {
    static JavaRef CurrentActivity();
    static ZodoBridgeResult BuildZodoBridgeResult(const JavaRef& errorCode, const std::string& detail);
};

struct JavaDelivery {
    static JavaRef FromDelivery(const Delivery& delivery);
    static Delivery ToDelivery(const JavaRef& object);
};

class ZodoAuthAndroidBridge : public ZodoAuthBridge {
public:
    void Initialize(const ZodoConfig& zodoConfig) override;
    std::string GetIdfv() override;
    std::string GetZodoDeviceToken() override;
    void SetZodoDeviceToken(const std::string& zodoDeviceToken) override;

private:
    JavaObject& Native();
    JavaRef zodoAuthBridge;
};

// The native side takes one set-up in a run. A bridge made later takes over the connection that there is, or that is
// being made.
class ZodoPurchaseAndroidBridge : public ZodoPurchaseBridge, public Tracked {
public:
    ZodoPurchaseAndroidBridge();
    void Initialize(const ZodoConfig& zodoConfig, const StoreCallback& callback) override;
    bool IsConnected() const override;
    std::string GetStoreType() override { return "google_play"; }
    void CheckStoreAvailable(const StoreCallback& callback) override;
    void StorePurchase(const std::string& zodoOrderId, const std::string& productId,
                       const StoreCallback& callback) override;
    void StoreRestore(const StoreCallback& callback) override;
    void StoreConsume(const Delivery& delivery, const StoreCallback& callback) override;
    void FetchProducts(const std::vector<std::string>& productIds, const FetchProductsCallback& callback) override;

private:
    struct Connection {
        JavaRef zodoPurchaseBridge;
        Ref<ZodoPurchaseAndroidBridge> instance;  // that hears of deliveries
        StoreCallback onAnswer;                   // of all who wait for the set-up
        bool isInitialized = false, isInitializing = false;
    };
    static Connection& TheConnection();
    static JavaObject& Native();
};

class ZodoDeepZodoAndroidBridge : public ZodoDeepZodoBridge {
public:
    void AcceptDeepZodo() override;
    void AcceptDeepZodo(const AcceptDeepZodoCallback& callback) override;
};

class ZodoLoggerAndroidBridge : public ZodoLoggerBridge {
public:
    bool NativeLogListenerEnabled() const override { return androidLogListener != nullptr; }
    void SetNativeLogListenerEnabled(bool enabled) override;
    void NativeLog(const std::string& message) override;

private:
    JavaRef androidLogListener;
};

}  // namespace QuorveZodo::Impl
