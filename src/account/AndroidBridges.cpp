#include "AndroidBridges.h"

#include "ZodoException.h"
#include "ZodoSystem.h"
#include "ZodoWrapper.h"
#include "engine/ParseText.h"

namespace QuorveZodo::Impl {

namespace {

JavaRef CreateInstance(const char* className) {
    return Java::ObjectOf((*Java::FindClass(className))("createInstance"));
}

// Calls whose failure the caller can't foresee.
template <class Call>
auto Guarded(Call call) {
    try {
        return call();
    } catch (const ZodoException&) {
        throw;
    } catch (const std::exception& failure) {
        throw ZodoInternalException(failure);
    }
}

OptionalText TextOf(const JavaRef& object, const char* getter) {
    const JavaValue value = (*object)(getter);
    const auto* text = std::get_if<std::string>(&value);
    return text ? OptionalText(*text) : std::nullopt;
}

JavaValue Value(const OptionalText& text) {
    return text ? JavaValue(*text) : JavaValue(nullptr);
}

JavaRef JavaStoreCallback(const StoreCallback& callback) {
    const auto kept = KeepForMainThread(callback);
    return Java::MakeProxy({{"onSuccess",
                             [kept](const JavaArguments&) {
                                 ZodoWrapper::PostAction([kept] { (*kept)(ZodoBridgeResult::Success()); });
                                 return nullptr;
                             }},
                            {"onFailure", [kept](const JavaArguments& arguments) {
                                 const JavaRef code = Java::ObjectOf(arguments.at(0));
                                 const std::string detail = Java::TextOrNone(arguments.at(1));
                                 ZodoWrapper::PostAction(
                                     [=] { (*kept)(AndroidJavaUtil::BuildZodoBridgeResult(code, detail)); });
                                 return nullptr;
                             }}});
}

std::vector<ProductInfo> ReadProducts(const JavaRef& list) {
    std::vector<ProductInfo> products;
    const int size = std::get<int>((*list)("size"));
    for (int i = 0; i < size; ++i) {
        const JavaRef product = Java::ObjectOf((*list)("get", i));
        const std::int64_t price = ParseNumber<std::int64_t>(product->Text("getPriceAmountMicros")).value_or(0);
        products.push_back({product->Text("getProductId"), product->Text("getTitle"), product->Text("getPrice"), price,
                            product->Text("getDescription")});
    }
    return products;
}

JavaRef JavaFetchProductsCallback(const FetchProductsCallback& callback) {
    const auto kept = KeepForMainThread(callback);
    return Java::MakeProxy({{"onSuccess",
                             [kept](const JavaArguments& arguments) {
                                 const auto products = ReadProducts(Java::ObjectOf(arguments.at(0)));
                                 ZodoWrapper::PostAction([=] { (*kept)(ZodoResult::Success(), products); });
                                 return nullptr;
                             }},
                            {"onFailure", [kept](const JavaArguments& arguments) {
                                 const JavaRef code = Java::ObjectOf(arguments.at(0));
                                 const std::string detail = Java::TextOrNone(arguments.at(1));
                                 ZodoWrapper::PostAction([=] {
                                     (*kept)(AndroidJavaUtil::BuildZodoBridgeResult(code, detail).ToZodoResult(), {});
                                 });
                                 return nullptr;
                             }}});
}

}  // namespace

JavaRef AndroidJavaUtil::CurrentActivity() {
    return Java::ObjectOf((*Java::FindClass(JavaClasses::kPlayer))("currentActivity"));
}
ZodoBridgeResult AndroidJavaUtil::BuildZodoBridgeResult(const JavaRef& errorCode, const std::string& detail) {
    return ZodoBridgeResult::Build(errorCode->Text("getCode"), detail);
}

JavaRef JavaDelivery::FromDelivery(const Delivery& delivery) {
    const JavaValue transaction = Value(delivery.StoreTransactionId);
    return Java::ObjectOf((*Java::FindClass(JavaClasses::kDelivery))(
        "new", "inapp", Value(delivery.ZodoOrderId), Value(delivery.ProductId), Value(delivery.StoreType),
        Value(delivery.Receipt), transaction, Value(delivery.Signature), transaction, "", false));
}
Delivery JavaDelivery::ToDelivery(const JavaRef& object) {
    return {TextOf(object, "getZodoOrderId"),
            TextOf(object, "getProductId"),
            TextOf(object, "getStoreType"),
            TextOf(object, "getReceipt"),
            TextOf(object, "getPurchaseToken"),
            TextOf(object, "getSignature"),
            std::nullopt};
}

// ---- Credential

JavaObject& ZodoAuthAndroidBridge::Native() {
    if (!zodoAuthBridge)
        zodoAuthBridge = CreateInstance(JavaClasses::kAuthBridge);
    return *zodoAuthBridge;
}
void ZodoAuthAndroidBridge::Initialize(const ZodoConfig& zodoConfig) {
    Native()("initialize", zodoConfig.ZodoAccessToken);
}
std::string ZodoAuthAndroidBridge::GetIdfv() {
    return Guarded([this] { return Native().Text("getIdfv", AndroidJavaUtil::CurrentActivity()); });
}
std::string ZodoAuthAndroidBridge::GetZodoDeviceToken() {
    return Guarded([this] { return Native().Text("getZodoAuthToken", AndroidJavaUtil::CurrentActivity()); });
}
void ZodoAuthAndroidBridge::SetZodoDeviceToken(const std::string& token) {
    const JavaValue value = token.empty() ? JavaValue(nullptr) : JavaValue(token);
    Guarded([&] { Native()("setZodoAuthToken", AndroidJavaUtil::CurrentActivity(), value); });
}

// ---- Store

ZodoPurchaseAndroidBridge::Connection& ZodoPurchaseAndroidBridge::TheConnection() {
    static Connection& connection = Instances::Slot<Connection>();
    return connection;
}

ZodoPurchaseAndroidBridge::ZodoPurchaseAndroidBridge() {
    if (TheConnection().isInitialized || TheConnection().isInitializing)
        TheConnection().instance = this;
}

bool ZodoPurchaseAndroidBridge::IsConnected() const {
    return TheConnection().isInitialized;
}

JavaObject& ZodoPurchaseAndroidBridge::Native() {
    JavaRef& native = TheConnection().zodoPurchaseBridge;
    if (!native) {
        native = CreateInstance(JavaClasses::kPurchaseBridge);
        (*AndroidJavaUtil::CurrentActivity())("addPurchaseBridge", native);
    }
    return *native;
}

void ZodoPurchaseAndroidBridge::Initialize(const ZodoConfig& zodoConfig, const StoreCallback& callback) {
    Connection& connection = TheConnection();
    if (connection.isInitialized)
        throw ZodoException("VESK Purchase for Android is already initialized.");
    connection.instance = this;
    connection.onAnswer += callback;
    if (std::exchange(connection.isInitializing, true))
        return;
    const JavaRef listener =
        Java::MakeProxy({{"onResumeDelivery", [](const JavaArguments& arguments) {
                              const JavaRef native = Java::ObjectOf(arguments.at(0));
                              ZodoWrapper::PostAction([native] {
                                  if (const auto bridge = TheConnection().instance)
                                      bridge->OnResumeDelivery.Raise(JavaDelivery::ToDelivery(native));
                              });
                              return nullptr;
                          }}});
    // After a failure the next try is a first one again.
    const StoreCallback onAnswer(+[](const ZodoBridgeResult& result) {
        TheConnection().isInitializing = false;
        TheConnection().isInitialized = result.IsSuccess();
        CallOnce(TheConnection().onAnswer, result);
    });
    try {
        Guarded([&] {
            Native()("initialize", AndroidJavaUtil::CurrentActivity(), zodoConfig.Base64PublicKey, listener,
                     JavaStoreCallback(onAnswer));
        });
    } catch (...) {
        connection.isInitializing = false;
        connection.onAnswer = {};
        throw;
    }
}

void ZodoPurchaseAndroidBridge::CheckStoreAvailable(const StoreCallback& callback) {
    Native()("checkStoreAvailable", AndroidJavaUtil::CurrentActivity(), JavaStoreCallback(callback));
}
void ZodoPurchaseAndroidBridge::StorePurchase(const std::string& zodoOrderId, const std::string& productId,
                                              const StoreCallback& callback) {
    Native()("storePurchase", AndroidJavaUtil::CurrentActivity(), zodoOrderId, productId, JavaStoreCallback(callback));
}
void ZodoPurchaseAndroidBridge::StoreRestore(const StoreCallback& callback) {
    Native()("storeRestore", AndroidJavaUtil::CurrentActivity(), JavaStoreCallback(callback));
}
void ZodoPurchaseAndroidBridge::StoreConsume(const Delivery& delivery, const StoreCallback& callback) {
    Native()("storeConsume", AndroidJavaUtil::CurrentActivity(), JavaDelivery::FromDelivery(delivery),
             JavaStoreCallback(callback));
}
void ZodoPurchaseAndroidBridge::FetchProducts(const std::vector<std::string>& productIds,
                                              const FetchProductsCallback& callback) {
    const JavaRef list = Java::MakeList({productIds.begin(), productIds.end()});
    Guarded([&] {
        Native()("fetchStoreProducts", AndroidJavaUtil::CurrentActivity(), list, JavaFetchProductsCallback(callback));
    });
}

// ---- Links

void ZodoDeepZodoAndroidBridge::AcceptDeepZodo() {
    (*Java::FindClass(JavaClasses::kDeepZodo))("acceptUrl", false, nullptr);
}
void ZodoDeepZodoAndroidBridge::AcceptDeepZodo(const AcceptDeepZodoCallback& callback) {
    const auto kept = KeepForMainThread(callback);
    (*Java::FindClass(JavaClasses::kDeepZodo))(
        "acceptUrl", true, Java::MakeProxy({{"onUrl", [kept](const JavaArguments& arguments) {
                                                 const std::string url = Java::TextOf(arguments.at(0));
                                                 ZodoWrapper::PostAction([=] { (*kept)(DeepZodoKind::Url, url); });
                                                 return nullptr;
                                             }}}));
}

// ---- Log

void ZodoLoggerAndroidBridge::SetNativeLogListenerEnabled(bool enabled) {
    if (enabled == NativeLogListenerEnabled())
        return;
    const JavaRef zodo = Java::FindClass(JavaClasses::kTopLevel);
    if (!enabled) {
        (*zodo)("unregisterLogListener", std::exchange(androidLogListener, nullptr));
        return;
    }
    androidLogListener = Java::MakeProxy({{"onLog", [](const JavaArguments& arguments) {
                                               ZodoSystem::InvokeLogListeners("[" + Java::TextOf(arguments.at(0)) +
                                                                              "] " + Java::TextOf(arguments.at(1)));
                                               return nullptr;
                                           }}});
    (*zodo)("registerLogListener", androidLogListener);
}
void ZodoLoggerAndroidBridge::NativeLog(const std::string& message) {
    (*Java::FindClass(JavaClasses::kSystemLog))("i", "ZodoWrapper", message);
}

}  // namespace QuorveZodo::Impl
