#pragma once
#include "ZodoBridges.h"

// Bridges for where there is no phone: everything works but for what only a phone has.
namespace QuorveZodo::Impl {

class ZodoAuthDummyBridge : public ZodoAuthBridge {
public:
    void Initialize(const ZodoConfig&) override {}
    std::string GetIdfv() override { return ""; }
    std::string GetZodoDeviceToken() override { return zodoDeviceToken; }
    void SetZodoDeviceToken(const std::string& token) override { zodoDeviceToken = token; }

private:
    std::string zodoDeviceToken;  // lost at the end of the program
};

class ZodoPurchaseDummyBridge : public ZodoPurchaseBridge {
public:
    void Initialize(const ZodoConfig&, const StoreCallback& callback) override { Refuse(callback); }
    std::string GetStoreType() override { return "dummy"; }
    void CheckStoreAvailable(const StoreCallback& callback) override { Refuse(callback); }
    void StorePurchase(const std::string&, const std::string&, const StoreCallback& callback) override {
        Refuse(callback);
    }
    void StoreRestore(const StoreCallback& callback) override { Refuse(callback); }
    void StoreConsume(const Delivery&, const StoreCallback& callback) override { Refuse(callback); }
    void FetchProducts(const std::vector<std::string>&, const FetchProductsCallback& callback) override {
        callback(ZodoBridgeResult::NotImplemented().ToZodoResult(), {});
    }

private:
    static void Refuse(const StoreCallback& callback) { callback(ZodoBridgeResult::NotImplemented()); }
};

class ZodoDeepZodoDummyBridge : public ZodoDeepZodoBridge {
public:
    void AcceptDeepZodo() override {}
    void AcceptDeepZodo(const AcceptDeepZodoCallback&) override {}
};

class ZodoEnvironmentDummyBridge : public ZodoEnvironmentBridge {
public:
    std::string ZodoLoginToken() override { return ""; }
    std::string ZodoRestoreToken() override { return ""; }
};

class ZodoLoggerDummyBridge : public ZodoLoggerBridge {
public:
    bool NativeLogListenerEnabled() const override { return enabled_; }
    void SetNativeLogListenerEnabled(bool enabled) override { enabled_ = enabled; }
    void NativeLog(const std::string&) override {}

private:
    bool enabled_ = false;
};

}  // namespace QuorveZodo::Impl
