#pragma once
#include <deque>

#include "ZodoBridges.h"
#include "ZodoPurchase.h"

namespace QuorveZodo::Impl::Payment {

// One purchase, restore or forced consumption, from its start to the one call of its callback.
class Process : public Tracked, public std::enable_shared_from_this<Process> {
public:
    explicit Process(ZodoPurchaseWrapper& parent) : parent_(parent.shared_from_this()) {}
    virtual ~Process() = default;
    virtual void Start() = 0;
    virtual void Conflicted() = 0;  // another process is running: this one never begins

protected:
    using SendToZodoServerCallback = Callback<const ZodoPurchaseResult&, const std::optional<DeliverResult>&>;
    using Next = Callback<const ZodoPurchaseResult&>;

    void SendToZodoServer(const Delivery& delivery, const SendToZodoServerCallback& callback);
    void Consume(const Delivery& delivery, const Next& callback);  // unless the debug switch forbids it
    void Finish() { parent_->FinishProcess(); }
    // Calls the store; what the phone throws is a failure like any other.
    template <class Call>
    static void AskStore(Call call, const StoreCallback& callback) {
        try {
            call(callback);
        } catch (const std::exception& failure) {
            callback({ZodoBridgeErrorCode::UNKNOWN, failure.what()});
        }
    }
    ZodoPurchaseBridge& Bridge() const { return *parent_->Bridge; }
    ZodoPurchaseAPI& API() const { return *parent_->API; }

    // A callback that keeps this process until it has come.
    template <class C, class F>
    C Then(F function) {
        return C(this, [self = shared_from_this(), function](const auto&... arguments) { function(arguments...); });
    }

    const std::shared_ptr<ZodoPurchaseWrapper> parent_;
};

class BuyProcess : public Process {
public:
    BuyProcess(ZodoPurchaseWrapper& parent, std::string productId, std::string gameInfo, std::string worldName,
               ZodoPurchase::BuyProductCallback callback)
        : Process(parent),
          productId_(std::move(productId)),
          gameInfo_(std::move(gameInfo)),
          worldName_(std::move(worldName)),
          callback_(std::move(callback)) {}
    void Start() override;
    void Conflicted() override;

private:
    void LaunchStorePurchase(const std::string& orderId);
    void OnResumeDelivery(const Delivery& delivery);
    void SendReceiptToZodoServer();
    void ConfirmTransactions(const ZodoPurchaseResult& result, const std::optional<DeliverResult>& delivered);
    void CleanupProcess(const ZodoPurchaseResult& result, const std::optional<DeliverResult>& delivered);
    void Fail(const ZodoPurchaseResult& result, const PurchaseRestriction& restrictions = {});

    const std::string productId_, gameInfo_, worldName_;
    const ZodoPurchase::BuyProductCallback callback_;
    Delivery delivery_;
};

// What restore and forced consumption share: they ask the store for every purchase that isn't consumed.
class ResumingProcess : public Process {
protected:
    using Process::Process;
    void LaunchStoreRestore(const StoreCallback& onAnswer);
    std::optional<Delivery> TakeDelivery();

    std::deque<Delivery> deliveries_;

private:
    void OnResumeDelivery(const Delivery& delivery);
};

class RestoreProcess : public ResumingProcess {
public:
    RestoreProcess(ZodoPurchaseWrapper& parent, ZodoPurchase::RestoreProductsCallback callback)
        : ResumingProcess(parent), callback_(std::move(callback)) {}
    void Start() override;
    void Conflicted() override;

private:
    void SendReceiptsToZodoServer();
    void ConfirmTransaction(const Delivery& delivery, const ZodoPurchaseResult& sent);
    void Note(const Delivery& delivery, bool isDone, const ZodoPurchaseResult& result);

    const ZodoPurchase::RestoreProductsCallback callback_;
    ZodoPurchase::Restored restored_;
};

class ForceConsumeProcess : public ResumingProcess {
public:
    ForceConsumeProcess(ZodoPurchaseWrapper& parent, ZodoPurchase::ForceConsumeCallback callback)
        : ResumingProcess(parent), callback_(std::move(callback)) {}
    void Start() override;
    void Conflicted() override;

private:
    void ConfirmTransactions();

    const ZodoPurchase::ForceConsumeCallback callback_;
    std::vector<std::string> consumed_;
};

}  // namespace QuorveZodo::Impl::Payment
