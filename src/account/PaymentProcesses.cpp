#include "PaymentProcesses.h"

#include <algorithm>

#include "ZodoSystem.h"
#include "ZodoWebAPI.h"

namespace QuorveZodo::Impl::Payment {

namespace {

using Api = ZodoAPIErrorCode;
using Store = ZodoBridgeErrorCode;
using Code = ZodoPurchaseResultCode;

template <class Lower>
struct Meaning {
    Lower code;
    Code meaning;
};
constexpr Meaning<Api> kOrderErrors[] = {{Api::UNAUTHORIZED_CLIENT, Code::UnauthorizedClient},
                                         {Api::NOT_FOUND, Code::NotFound},
                                         {Api::RETRY_LIMIT_EXCEEDED, Code::IssueOrderFailed},
                                         {Api::PURCHASE_LIMIT_EXCEEDED, Code::PurchaseLimitExceeded},
                                         {Api::PURCHASE_BIRTH_DATE_NOT_REGISTERED, Code::BirthDateNotRegistered},
                                         {Api::PURCHASE_DISABLED, Code::PurchaseDisabled}};
constexpr Meaning<Store> kStoreErrors[] = {
    {Store::APP_STORE_PURCHASE_USER_CANCELED, Code::UserCanceled},
    {Store::GOOGLE_PLAY_PURCHASE_USER_CANCELED, Code::UserCanceled},
    {Store::APP_STORE_MULTIPLE_BUY_REQUEST_REFUSED, Code::MultipleBuyRequestRefused},
    {Store::GOOGLE_PLAY_MULTIPLE_BUY_REQUEST_REFUSED, Code::MultipleBuyRequestRefused},
    {Store::GOOGLE_PLAY_V8_PURCHASE_PENDING, Code::PurchaseInProgress}};
constexpr Meaning<Api> kReceiptErrors[] = {{Api::UNAUTHORIZED_CLIENT, Code::UnauthorizedClient},
                                           {Api::PURCHASE_DISABLED, Code::PurchaseDeferred},
                                           {Api::PURCHASE_DEFERRED, Code::PurchaseDeferred},
                                           {Api::PURCHASE_INCORRECT, Code::IncorrectReceipt},
                                           {Api::PURCHASE_EMPTY_IN_APP_RECEIPT, Code::IncorrectReceipt},
                                           {Api::PURCHASE_ALREADY_JUDGED, Code::IncorrectReceipt},
                                           {Api::PURCHASE_DELIVER_FAILED, Code::DeliverFailed}};

// What a failure of the service or the store means for the buyer; the failure becomes the cause.
template <class Failure, class Lower, std::size_t N>
ZodoPurchaseResult Translate(const Failure& failure, const Meaning<Lower> (&meanings)[N], Code otherwise) {
    const auto found = std::find_if(std::begin(meanings), std::end(meanings),
                                    [&](const auto& row) { return row.code == failure.Code(); });
    return ZodoPurchaseResult(found == std::end(meanings) ? otherwise : found->meaning, CauseOf(failure));
}

ZodoPurchaseResult SwitchedOff(Code code, const char* name, const char* detail) {
    return ZodoPurchaseResult(code, CauseOf(ZodoAPIResult::Build(name, detail)));
}

}  // namespace

// ---- What all do

void Process::SendToZodoServer(const Delivery& delivery, const SendToZodoServerCallback& callback) {
    if (ZodoSystem::DebugEnabled() && !ZodoSystem::SendReceiptEnabled()) {
        callback(SwitchedOff(Code::SendReceiptFailed, "SendReceiptFailed", "SendReceiptEnabled is false"),
                 std::nullopt);
        return;
    }
    API().PurchaseOrder(parent_->ZodoSessionToken(), delivery,
                        Then<ZodoPurchaseAPI::PurchaseOrderCallback>(
                            [callback](const ZodoAPIResult& answer, const std::optional<DeliverResult>& delivered) {
                                ZodoSystem::Log("Process.SendToZodoServer result: " + answer.ToText());
                                if (answer.IsSuccess() && delivered)
                                    callback(ZodoPurchaseResult::Success(), delivered);
                                else
                                    callback(Translate(answer, kReceiptErrors, Code::SendReceiptFailed), std::nullopt);
                            }));
}

void Process::Consume(const Delivery& delivery, const Next& callback) {
    if (ZodoSystem::DebugEnabled() && !ZodoSystem::ConsumeEnabled()) {
        callback(SwitchedOff(Code::ConsumeFailed, "ConsumeFailed", "ConsumeEnabled is false"));
        return;
    }
    AskStore([&](const StoreCallback& onAnswer) { Bridge().StoreConsume(delivery, onAnswer); },
             Then<StoreCallback>([callback](const ZodoBridgeResult& answer) {
                 callback(answer.IsSuccess() ? ZodoPurchaseResult::Success()
                                             : ZodoPurchaseResult(Code::ConsumeFailed, CauseOf(answer)));
             }));
}

// ---- Buying

void BuyProcess::Conflicted() {
    callback_(ZodoPurchaseResult(Code::ProcessConflicted), {});
}

void BuyProcess::Start() {
    ZodoSystem::Log("BuyProcess.IssueZodoOrderId");
    API().IssuePurchaseOrder(
        parent_->ZodoSessionToken(), gameInfo_, productId_, worldName_, Bridge().GetStoreType(),
        Then<ZodoPurchaseAPI::IssuePurchaseCallback>([this](const ZodoAPIResult& answer, const std::string& orderId) {
            ZodoSystem::Log("BuyProcess.IssueZodoOrderId result: " + answer.ToText());
            if (!answer.IsSuccess())
                Fail(Translate(answer, kOrderErrors, Code::Failure), answer.Restrictions);
            else if (orderId.empty())
                Fail(ZodoPurchaseResult(Code::IssueOrderFailed));
            else
                LaunchStorePurchase(orderId);
        }));
}

void BuyProcess::LaunchStorePurchase(const std::string& orderId) {
    delivery_ = {orderId, productId_, Bridge().GetStoreType(), {}, {}, {}, {}};
    ZodoSystem::Log("zodo_order_id = " + orderId);
    ZodoSystem::Log("BuyProcess.LaunchStorePurchase");
    Bridge().OnResumeDelivery.Add(this, &BuyProcess::OnResumeDelivery);
    AskStore([&](const StoreCallback& onAnswer) { Bridge().StorePurchase(orderId, productId_, onAnswer); },
             Then<StoreCallback>([this](const ZodoBridgeResult& answer) {
                 Bridge().OnResumeDelivery.Remove(this, &BuyProcess::OnResumeDelivery);
                 ZodoSystem::Log("BuyProcess.LaunchStorePurchase result: " + answer.ToText());
                 if (answer.IsSuccess())
                     SendReceiptToZodoServer();
                 else
                     Fail(Translate(answer, kStoreErrors, Code::LaunchStorePurchaseFailed));
             }));
}

// The store may report an older purchase meanwhile: that one stays for the next restore.
void BuyProcess::OnResumeDelivery(const Delivery& delivery) {
    if (delivery.ZodoOrderId.value_or("").empty() ? delivery.ProductId == delivery_.ProductId
                                                  : delivery.ZodoOrderId == delivery_.ZodoOrderId)
        delivery_ = delivery;
}

void BuyProcess::SendReceiptToZodoServer() {
    ZodoSystem::Log("BuyProcess.SendReceiptToZodoServer");
    SendToZodoServer(delivery_, Then<SendToZodoServerCallback>([this](const ZodoPurchaseResult& result,
                                                                      const std::optional<DeliverResult>& delivered) {
                         // The service has the receipt in either case, so the store needn't keep the purchase.
                         if (result.IsSuccess() || result.Code() == Code::DeliverFailed)
                             ConfirmTransactions(result, delivered);
                         else
                             Fail(result);
                     }));
}

void BuyProcess::ConfirmTransactions(const ZodoPurchaseResult& result, const std::optional<DeliverResult>& delivered) {
    ZodoSystem::Log("BuyProcess.ConfirmTransactions");
    Consume(delivery_, Then<Next>([this, result, delivered](const ZodoPurchaseResult& consumed) {
                ZodoSystem::Log("BuyProcess.ConfirmTransactions result: " + consumed.ToText());
                CleanupProcess(consumed.IsSuccess() ? result : consumed, delivered);
            }));
}

void BuyProcess::CleanupProcess(const ZodoPurchaseResult& result, const std::optional<DeliverResult>& delivered) {
    ZodoSystem::Log("BuyProcess.CleanupProcess");
    ZodoPurchase::Bought bought{.productId = productId_, .gameInfo = {}, .worldName = {}};
    if (delivered) {
        bought.gameInfo = delivered->GameInfo;
        bought.worldName = delivered->WorldName;
        bought.purchasedPoints = delivered->Points.Points();
        bought.balance = delivered->Balance;
        bought.isAlreadyDelivered = delivered->Code() == DeliverResultCode::Ok;
    }
    Finish();
    callback_(result, bought);
}

void BuyProcess::Fail(const ZodoPurchaseResult& result, const PurchaseRestriction& restrictions) {
    ZodoSystem::Log("BuyProcess failed. result: " + result.ToText());
    ZodoPurchase::Bought nothing;
    nothing.restrictions = restrictions;
    Finish();
    callback_(result, nothing);
}

// ---- Whatever the store still holds

void ResumingProcess::LaunchStoreRestore(const StoreCallback& onAnswer) {
    Bridge().OnResumeDelivery.Add(this, &ResumingProcess::OnResumeDelivery);
    AskStore([&](const StoreCallback& onRestored) { Bridge().StoreRestore(onRestored); },
             Then<StoreCallback>([this, onAnswer](const ZodoBridgeResult& answer) {
                 Bridge().OnResumeDelivery.Remove(this, &ResumingProcess::OnResumeDelivery);
                 onAnswer(answer);
             }));
}

void ResumingProcess::OnResumeDelivery(const Delivery& delivery) {
    const auto isSame = [](const OptionalText& a, const OptionalText& b) { return a && b && *a == *b; };
    const bool isKnown = std::any_of(deliveries_.begin(), deliveries_.end(), [&](const Delivery& other) {
        return isSame(other.ZodoOrderId, delivery.ZodoOrderId) ||
               isSame(other.StoreTransactionId, delivery.StoreTransactionId);
    });
    if (!isKnown)
        deliveries_.push_back(delivery);
}

std::optional<Delivery> ResumingProcess::TakeDelivery() {
    if (deliveries_.empty())
        return std::nullopt;
    const Delivery delivery = std::move(deliveries_.front());
    deliveries_.pop_front();
    return delivery;
}

// ---- Restoring

void RestoreProcess::Conflicted() {
    callback_(ZodoPurchaseResult(Code::ProcessConflicted), restored_);
}

void RestoreProcess::Start() {
    ZodoSystem::Log("RestoreProcess started.");
    ZodoSystem::Log("RestoreProcess.LaunchStoreRestore");
    LaunchStoreRestore(Then<StoreCallback>([this](const ZodoBridgeResult& answer) {
        ZodoSystem::Log("RestoreProcess.LaunchStoreRestore result: " + answer.ToText());
        if (answer.IsSuccess()) {
            SendReceiptsToZodoServer();
            return;
        }
        const ZodoPurchaseResult result(Code::LaunchStoreRestoreFailed, CauseOf(answer));
        ZodoSystem::Log("RestoreProcess failed. result: " + result.ToText());
        Finish();
        callback_(result, restored_);
    }));
}

void RestoreProcess::SendReceiptsToZodoServer() {
    ZodoSystem::Log("RestoreProcess.SendReceiptsToZodoServer receipts: " + std::to_string(deliveries_.size()));
    const auto delivery = TakeDelivery();
    if (!delivery) {
        ZodoSystem::Log("RestoreProcess.CleanupProcess");
        Finish();
        callback_(restored_.restoreFailedPurchase.empty() ? ZodoPurchaseResult::Success()
                                                          : ZodoPurchaseResult(Code::ConsumeFailed),
                  restored_);
        return;
    }
    SendToZodoServer(*delivery,
                     Then<SendToZodoServerCallback>([this, delivery = *delivery](const ZodoPurchaseResult& sent,
                                                                                 const std::optional<DeliverResult>&) {
                         if (sent.IsSuccess() || sent.Code() == Code::DeliverFailed)
                             ConfirmTransaction(delivery, sent);
                         else
                             Note(delivery, false, sent);
                     }));
}

void RestoreProcess::ConfirmTransaction(const Delivery& delivery, const ZodoPurchaseResult& sent) {
    ZodoSystem::Log("RestoreProcess.ConfirmTransaction");
    Consume(delivery, Then<Next>([this, delivery, sent](const ZodoPurchaseResult& consumed) {
                ZodoSystem::Log("RestoreProcess.ConfirmTransaction result: " + consumed.ToText());
                // One that the game server hasn't got yet is done for the store, and says so in its details.
                Note(delivery, consumed.IsSuccess(), consumed.IsSuccess() ? sent : consumed);
            }));
}

void RestoreProcess::Note(const Delivery& delivery, bool isDone, const ZodoPurchaseResult& result) {
    const std::string product = delivery.ProductId.value_or("");
    (isDone ? restored_.restoreSucceededPurchases : restored_.restoreFailedPurchase).push_back(product);
    restored_.restoreDetails.insert_or_assign(product, result);
    SendReceiptsToZodoServer();
}

// ---- Forced consumption

void ForceConsumeProcess::Conflicted() {
    callback_(ZodoPurchaseResult(Code::ProcessConflicted), {});
}

void ForceConsumeProcess::Start() {
    ZodoSystem::Log("ForceConsumeCallback started.");
    ZodoSystem::Log("ForceConsumeProcess.LaunchStoreRestore");
    LaunchStoreRestore(Then<StoreCallback>([this](const ZodoBridgeResult& answer) {
        ZodoSystem::Log("ForceConsumeProcess.LaunchStoreRestore result: " + answer.ToText());
        ConfirmTransactions();
    }));
}

void ForceConsumeProcess::ConfirmTransactions() {
    ZodoSystem::Log("ForceConsumeProcess.ConfirmTransactions");
    const auto delivery = TakeDelivery();
    if (!delivery) {
        ZodoSystem::Log("ForceConsumeProcess.CleanupProcess");
        Finish();
        callback_(ZodoPurchaseResult::Success(), consumed_);
        return;
    }
    AskStore([&](const StoreCallback& onAnswer) { Bridge().StoreConsume(*delivery, onAnswer); },
             Then<StoreCallback>([this, delivery = *delivery](const ZodoBridgeResult& answer) {
                 ZodoSystem::Log("ForceConsumeProcess: force consumed delivery " + delivery.ToText());
                 ZodoSystem::Log("ForceConsumeProcess.ConfirmTransactions result: " + answer.ToText());
                 if (answer.IsSuccess())
                     consumed_.push_back(delivery.ProductId.value_or(""));
                 ConfirmTransactions();
             }));
}

}  // namespace QuorveZodo::Impl::Payment
