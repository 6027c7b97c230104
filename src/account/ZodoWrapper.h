#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "ZodoConfig.h"
#include "core/Instances.h"

namespace QuorveZodo::Impl {

class ZodoAuthAPI;
class ZodoPurchaseAPI;
class ZodoAuthBridge;
class ZodoPurchaseBridge;
class ZodoDeepZodoBridge;
class ZodoEnvironmentBridge;
class ZodoLoggerBridge;
class ZodoAuthWrapper;
class ZodoPurchaseWrapper;
class ZodoDeepZodoWrapper;

// What the services work with. A test puts its own in place of any of them.
struct ZodoContext {
    ZodoConfig Config;
    std::shared_ptr<ZodoAuthAPI> AuthAPI;
    std::shared_ptr<ZodoPurchaseAPI> PurchaseAPI;
    std::shared_ptr<ZodoAuthBridge> AuthBridge;
    std::shared_ptr<ZodoPurchaseBridge> PurchaseBridge;
    std::shared_ptr<ZodoDeepZodoBridge> DeepZodoBridge;
    std::shared_ptr<ZodoEnvironmentBridge> EnvBridge;
    std::shared_ptr<ZodoLoggerBridge> LoggerBridge;

    static ZodoContext Create(ZodoContext given);  // what is missing becomes the phone's own
};

// Holds the services in use, and what other threads want done on the main one.
class ZodoWrapper : public SingletonClass<ZodoWrapper> {
public:
    static ZodoWrapper& Instance() { return GetInstance(); }

    void Initialize(const ZodoContext& context);
    ZodoAuthWrapper& Auth() const { return RequireInitialized(auth_); }
    ZodoPurchaseWrapper& Purchase() const { return RequireInitialized(purchase_); }
    ZodoDeepZodoWrapper& DeepZodo() const { return RequireInitialized(deepZodo_); }
    const std::optional<ZodoConfig>& Config() const { return config_; }

    static void PostAction(std::function<void()> action);  // any thread
    static void DequeueActions();                          // those that these actions post, too

    bool DebugEnabled = false, SendReceiptEnabled = true, ConsumeEnabled = true;

private:
    template <class T>
    static T& RequireInitialized(const std::shared_ptr<T>& service) {
        if (!service)
            ThrowNotInitialized();
        return *service;
    }
    [[noreturn]] static void ThrowNotInitialized();

    std::optional<ZodoConfig> config_;
    std::shared_ptr<ZodoAuthWrapper> auth_;
    std::shared_ptr<ZodoPurchaseWrapper> purchase_;
    std::shared_ptr<ZodoDeepZodoWrapper> deepZodo_;
};

// Lets a thing that only the main thread may destroy be held by any thread.
template <class T>
std::shared_ptr<T> KeepForMainThread(T value) {
    return {new T(std::move(value)), [](T* kept) { ZodoWrapper::PostAction([kept] { delete kept; }); }};
}

}  // namespace QuorveZodo::Impl
