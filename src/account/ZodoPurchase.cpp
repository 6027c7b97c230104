#include "ZodoPurchase.h"

#include "PaymentProcesses.h"
#include "ZodoAuth.h"
#include "ZodoException.h"
#include "ZodoSystem.h"
#include "ZodoWebAPI.h"

namespace QuorveZodo {

using namespace Impl;

// ---- The facade

static ZodoPurchaseWrapper& Service() {
    return ZodoWrapper::Instance().Purchase();
}

void ZodoPurchase::PurchaseInitialize(const PurchaseInitializeCallback& callback) {
    RequireCallback(callback);
    Service().Initialize(callback);
}
void ZodoPurchase::CheckSettingAvailable(const CheckSettingAvailableCallback& callback) {
    RequireCallback(callback);
    Service().CheckSettingAvailable(callback);
}
void ZodoPurchase::CheckAgeAvailable(const CheckAgeAvailableCallback& callback) {
    RequireCallback(callback);
    Service().CheckAgeAvailable(callback);
}
void ZodoPurchase::CheckAgeAvailableWithUI(const InputAgeWithUICallback& callback) {
    RequireCallback(callback);
    Service().CheckAgeAvailableWithUI(callback);
}
void ZodoPurchase::InputAge(int year, int month, const InputAgeCallback& callback) {
    RequireCallback(callback);
    Service().InputAge(year, month, callback);
}
void ZodoPurchase::RequestBirthDate(const RequestBirthDateCallback& callback) {
    RequireCallback(callback);
    Service().RequestBirthDate(callback);
}
void ZodoPurchase::FetchProducts(const std::vector<std::string>& productIds, const FetchProductsCallback& callback) {
    RequireCallback(callback);
    Service().FetchProducts(productIds, callback);
}
void ZodoPurchase::BuyProduct(const std::string& productId, const std::string& gameInfo, const std::string& worldName,
                              const BuyProductCallback& callback) {
    RequireCallback(callback);
    Service().StartProcess(std::make_shared<Payment::BuyProcess>(Service(), productId, gameInfo, worldName, callback));
}
void ZodoPurchase::RestoreProducts(const RestoreProductsCallback& callback) {
    RequireCallback(callback);
    Service().StartProcess(std::make_shared<Payment::RestoreProcess>(Service(), callback));
}
void ZodoPurchase::ForceConsume(const ForceConsumeCallback& callback) {
    RequireCallback(callback);
    if (!ZodoSystem::DebugEnabled())
        throw std::logic_error("ForceConsume must not be called in production.");
    Service().StartProcess(std::make_shared<Payment::ForceConsumeProcess>(Service(), callback));
}

// ---- The service

namespace Impl {

ZodoPurchaseWrapper::ZodoPurchaseWrapper(const ZodoContext& context, std::shared_ptr<ZodoAuthWrapper> auth)
    : API(context.PurchaseAPI),
      Bridge(context.PurchaseBridge),
      config_(context.Config),
      auth_(std::move(auth)),
      isInitialized_(Bridge->IsConnected()) {}

const std::string& ZodoPurchaseWrapper::ZodoSessionToken() const {
    return auth_->ZodoSessionToken();
}

void ZodoPurchaseWrapper::Initialize(const ZodoPurchase::PurchaseInitializeCallback& callback) {
    isInitialized_ = isInitialized_ || Bridge->IsConnected();  // for an earlier set-up of the client, perhaps
    if (isInitialized_) {
        callback(ZodoResult::Success());
        return;
    }
    Bridge->Initialize(config_, {this, [this, self = shared_from_this(), callback](const ZodoBridgeResult& answer) {
                                     isInitialized_ = answer.IsSuccess();
                                     callback(answer.ToZodoResult());
                                 }});
}

void ZodoPurchaseWrapper::RequireInitialized() const {
    if (!isInitialized_)
        throw ZodoPurchaseNotInitializedException();
}

void ZodoPurchaseWrapper::FetchProducts(const std::vector<std::string>& productIds,
                                        const ZodoPurchase::FetchProductsCallback& callback) {
    RequireInitialized();
    Bridge->FetchProducts(productIds, callback);
}

void ZodoPurchaseWrapper::StartProcess(std::shared_ptr<Payment::Process> process) {
    RequireInitialized();
    if (currentProcess_) {
        process->Conflicted();
        return;
    }
    currentProcess_ = process;
    try {
        process->Start();
    } catch (...) {  // it never began
        FinishProcess();
        throw;
    }
}
void ZodoPurchaseWrapper::FinishProcess() {
    currentProcess_ = nullptr;
}

// ---- May the player buy?

void ZodoPurchaseWrapper::CheckSettingAvailable(const ZodoPurchase::CheckSettingAvailableCallback& callback) {
    using Code = ZodoPurchaseSettingAvailableResultCode;
    const auto onAnswer = [callback](const ZodoAPIResult& answer, bool isEnabled) {
        if (answer.IsSuccess() && isEnabled)
            callback(ZodoPurchaseSettingAvailableResult::Success());
        else
            callback(ZodoPurchaseSettingAvailableResult(answer.IsSuccess() ? Code::ServerDisabled
                                                        : answer.Code() == ZodoAPIErrorCode::UNAUTHORIZED_CLIENT
                                                            ? Code::UnauthorizedClient
                                                            : Code::Failure,
                                                        CauseOf(answer)));
    };
    Bridge->CheckStoreAvailable(
        {this, [this, self = shared_from_this(), callback, onAnswer](const ZodoBridgeResult& store) {
             if (store.IsSuccess())
                 API->CheckSettingAvailable({this, [self, onAnswer](const ZodoAPIResult& answer, bool isEnabled) {
                                                 onAnswer(answer, isEnabled);
                                             }});
             else
                 callback(ZodoPurchaseSettingAvailableResult(Code::ClientDisabled));
         }});
}

void ZodoPurchaseWrapper::CheckAgeAvailable(const ZodoPurchase::CheckAgeAvailableCallback& callback) {
    using Code = ZodoPurchaseAgeAvailableResultCode;
    constexpr bool kMaybeChild = true;  // as long as nobody knows
    API->CheckAgeAvailable(
        auth_->RequireSessionToken(),
        {this, [self = shared_from_this(), callback](const ZodoAPIResult& answer, bool isChild) {
             if (answer.IsSuccess())
                 callback(ZodoPurchaseAgeAvailableResult::Success(), isChild);
             else
                 callback(ZodoPurchaseAgeAvailableResult(
                              answer.Code() == ZodoAPIErrorCode::PURCHASE_BIRTH_DATE_NOT_REGISTERED ? Code::Unregistered
                              : answer.Code() == ZodoAPIErrorCode::UNAUTHORIZED_CLIENT ? Code::UnauthorizedClient
                                                                                       : Code::Failure,
                              CauseOf(answer)),
                          kMaybeChild);
         }});
}

void ZodoPurchaseWrapper::InputAge(int year, int month, const ZodoPurchase::InputAgeCallback& callback) {
    API->InputAge(auth_->RequireSessionToken(), year, month,
                  {this, [self = shared_from_this(), callback](const ZodoAPIResult& answer, bool isChild) {
                       callback(answer.ToZodoResult(), isChild || !answer.IsSuccess());
                   }});
}

void ZodoPurchaseWrapper::RequestBirthDate(const ZodoPurchase::RequestBirthDateCallback& callback) {
    API->RequestBirthDate(auth_->RequireSessionToken(), {this, [self = shared_from_this(), callback](
                                                                   const ZodoAPIResult& answer, int year, int month) {
                                                             callback(answer.ToZodoResult(), year, month);
                                                         }});
}

void ZodoPurchaseWrapper::CheckAgeAvailableWithUI(const ZodoPurchase::InputAgeWithUICallback& callback) {
    API->CheckAgeAvailable(
        auth_->RequireSessionToken(),
        {this, [this, self = shared_from_this(), callback](const ZodoAPIResult& answer, bool isChild) {
             if (answer.Code() == ZodoAPIErrorCode::PURCHASE_BIRTH_DATE_NOT_REGISTERED)
                 AskForAge(callback);
             else
                 AskParents(answer, isChild, callback);
         }});
}

}  // namespace Impl
}  // namespace QuorveZodo
