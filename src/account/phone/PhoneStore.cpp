// The store, as a client of the one that the deployment names. Without one everything fails as unavailable: no purchase
// is ever pretended.
#include <nlohmann/json.hpp>

#include "PhoneThread.h"
#include "account/AndroidBridges.h"
#include "core/settings/Deployment.h"
#include "engine/Codecs.h"
#include "engine/Http.h"
#include "engine/Log.h"

using namespace QuorveZodo::Impl;
using QuorveZodo::Json;

namespace {

constexpr int kTimeoutSeconds = 30;

void Fail(const JavaRef& callback, const std::string& code, const std::string& detail) {
    Phone::Log("Store", code + ": " + detail);
    (*callback)("onFailure", Java::MakeRecord({{"getCode", code}}), detail);
}

// A store of the phone's, at an address that the main thread has read.
class Store {
public:
    explicit Store(std::string failureCode)
        : address_(Deployment::Current().storeServer),
          buyer_(Phone::VendorId()),
          failureCode_(std::move(failureCode)) {}

    // Sends a request on the phone's thread. `take` gets the answer; what it doesn't take is a failure.
    void Ask(const std::string& path, const Json& body, const JavaRef& callback,
             std::function<void(const Json& answer)> take) const {
        Phone::Do([store = *this, path, body, callback, take = std::move(take)] {
            if (store.address_.empty())
                return Fail(callback, "google_play/iab_setup_failed", "there is no store");
            const HttpOptions options{.timeoutSeconds = kTimeoutSeconds};
            const HttpRequest request = body.is_null() ? HttpRequest::Get(store.address_ + path, options)
                                                       : HttpRequest::Post(store.address_ + path, body.dump(), options);
            request.Wait();
            const auto answer = QuorveZodo::ParseObject(request.Bytes());
            if (!answer)
                return Fail(callback, store.failureCode_, request.Error());
            using Reader = QuorveZodo::ZodoDictionaryExtensions;
            if (request.HasFailed())
                return Fail(callback, Reader::GetStringOrDefault(*answer, "error", store.failureCode_),
                            Reader::GetStringOrDefault(*answer, "error_description"));
            try {
                take(*answer);
            } catch (const std::exception& error) {
                Fail(callback, store.failureCode_, error.what());
            }
        });
    }
    const std::string& Buyer() const { return buyer_; }

private:
    std::string address_, buyer_, failureCode_;
};

JavaRef NewDelivery(const JavaArguments& arguments) {
    constexpr const char* kGetters[] = {"getItemType", "getZodoOrderId",   "getProductId", "getStoreType",
                                        "getReceipt",  "getPurchaseToken", "getSignature"};
    Java::Methods methods;
    for (std::size_t i = 0; i < std::size(kGetters); ++i)
        methods[kGetters[i]] = [value = arguments.at(i)](const JavaArguments&) { return value; };
    return Java::Make(std::move(methods));
}

class PurchaseBridge : public std::enable_shared_from_this<PurchaseBridge> {
public:
    JavaRef ToObject() {
        const auto method = [self = shared_from_this()](void (PurchaseBridge::*function)(const JavaArguments&)) {
            return [self, function](const JavaArguments& arguments) -> JavaValue {
                ((*self).*function)(arguments);
                return nullptr;
            };
        };
        return Java::Make({{"initialize", method(&PurchaseBridge::Initialize)},
                           {"checkStoreAvailable", method(&PurchaseBridge::CheckStoreAvailable)},
                           {"storePurchase", method(&PurchaseBridge::StorePurchase)},
                           {"storeRestore", method(&PurchaseBridge::StoreRestore)},
                           {"storeConsume", method(&PurchaseBridge::StoreConsume)},
                           {"fetchStoreProducts", method(&PurchaseBridge::FetchStoreProducts)}});
    }

private:
    void Initialize(const JavaArguments& arguments) {
        publicKey_ = Java::TextOrNone(arguments.at(1));
        listener_ = Java::ObjectOf(arguments.at(2));
        AskForStatus(Java::ObjectOf(arguments.at(3)));
    }
    void CheckStoreAvailable(const JavaArguments& arguments) { AskForStatus(Java::ObjectOf(arguments.at(1))); }
    static void AskForStatus(const JavaRef& callback) {
        Store("google_play/iab_setup_failed").Ask("/status", {}, callback, [callback](const Json& answer) {
            if (answer.at("available"))
                (*callback)("onSuccess");
            else
                Fail(callback, "google_play/iab_setup_failed", "the store is closed");
        });
    }

    // The game hears of a purchase before the store's answer: it never takes one for done without its receipt.
    static void Report(const Json& purchase, const std::string& publicKey, const JavaRef& listener) {
        const std::string receipt = purchase.at("receipt"), signature = purchase.at("signature");
        if (!publicKey.empty() && !Codecs::IsSigned(receipt, signature, publicKey))
            throw std::runtime_error("a receipt that the store hasn't signed");
        (*listener)("onResumeDelivery", NewDelivery({"inapp", purchase.at("order_id").get<std::string>(),
                                                     purchase.at("product_id").get<std::string>(),
                                                     purchase.at("store_type").get<std::string>(), receipt,
                                                     purchase.at("purchase_token").get<std::string>(), signature}));
    }
    void StorePurchase(const JavaArguments& arguments) {
        const JavaRef callback = Java::ObjectOf(arguments.at(3));
        const Store store("google_play/purchase_failed");
        store.Ask("/purchases",
                  {{"buyer", store.Buyer()},
                   {"order_id", Java::TextOf(arguments.at(1))},
                   {"product_id", Java::TextOf(arguments.at(2))}},
                  callback, [callback, key = publicKey_, listener = listener_](const Json& answer) {
                      Report(answer, key, listener);
                      (*callback)("onSuccess");
                  });
    }
    void StoreRestore(const JavaArguments& arguments) {
        const JavaRef callback = Java::ObjectOf(arguments.at(1));
        const Store store("google_play/restore_failed");
        store.Ask("/purchases?buyer=" + store.Buyer(), {}, callback,
                  [callback, key = publicKey_, listener = listener_](const Json& answer) {
                      for (const Json& purchase : answer.at("purchases"))
                          try {
                              Report(purchase, key, listener);
                          } catch (const std::exception&) {
                              Log::Caught("a purchase that can't be restored");  // the others can
                          }
                      (*callback)("onSuccess");
                  });
    }
    void StoreConsume(const JavaArguments& arguments) {
        const JavaRef callback = Java::ObjectOf(arguments.at(2));
        const Store store("google_play/consume_failed");
        const std::string token = Java::ObjectOf(arguments.at(1))->Text("getPurchaseToken");
        store.Ask("/purchases/consume", {{"buyer", store.Buyer()}, {"purchase_token", token}}, callback,
                  [callback](const Json&) { (*callback)("onSuccess"); });
    }
    void FetchStoreProducts(const JavaArguments& arguments) {
        const JavaRef list = Java::ObjectOf(arguments.at(1)), callback = Java::ObjectOf(arguments.at(2));
        std::string ids;
        const int size = std::get<int>((*list)("size"));
        for (int i = 0; i < size; ++i)
            ids += (i ? "," : "") + Java::TextOf((*list)("get", i));
        const Store store("google_play/fetch_store_products_failed");
        store.Ask("/products?ids=" + ids + "&buyer=" + store.Buyer(), {}, callback, [callback](const Json& answer) {
            const JavaRef products = Java::MakeList();
            for (const Json& product : answer.at("products"))
                (*products)("add", Java::MakeRecord({{"getProductId", product.at("product_id")},
                                                     {"getPriceAmountMicros", product.at("price_amount_micros")},
                                                     {"getPrice", product.at("price")},
                                                     {"getTitle", product.at("title")},
                                                     {"getDescription", product.at("description")}}));
            (*callback)("onSuccess", products);
        });
    }

    std::string publicKey_;
    JavaRef listener_;
};

JavaValue CreateInstance(const JavaArguments&) {
    return std::make_shared<PurchaseBridge>()->ToObject();
}

const bool added = [] {
    Java::AddClass(JavaClasses::kPurchaseBridge, Java::Make({{"createInstance", &CreateInstance}}));
    Java::AddClass(JavaClasses::kDelivery,
                   Java::Make({{"new", [](const JavaArguments& arguments) { return NewDelivery(arguments); }}}));
    return true;
}();

}  // namespace
