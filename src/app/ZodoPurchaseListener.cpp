#include "ZodoPurchaseListener.h"

#include <algorithm>
#include <set>

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/PaymentData.h"
#include "masterdata/Rows.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "models/AttributionHandler.h"
#include "models/login/AccountModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(ZodoPurchaseListener);

using namespace Norwend::Zoz;
using namespace QuorveZodo;
using Norwend::Models::AccountModel;

// ---- Life

void ZodoPurchaseListener::OnWake() {
    if (instance_)
        instance_->Destroy();
    instance_ = this;
    const auto network = NetworkManager::GetInstance();
    if (!network)
        return;
    network->GetReceiver().A2C_response_update_purchase_point.Add(this,
                                                                  &ZodoPurchaseListener::OnResponceUpdatePurchasePoint);
    network->OnDisconnectedActionServer.Add(this, &ZodoPurchaseListener::OnDisconnected);
}

void ZodoPurchaseListener::OnRemoved() {
    Reset();
    restoreWaiting_.End();
    if (instance_ == this)
        instance_ = nullptr;
}

// ---- What was paid for before

void ZodoPurchaseListener::PurchaseIntitialize() {
    if (std::exchange(isRestoring_, true))
        return;
    restoreWaiting_.Begin();
    // Each time: another world brings a client of its own, and the store may have come back.
    try {
        ZodoPurchase::PurchaseInitialize(
            {this, [this](const ZodoResult& result) { result.IsSuccess() ? RestoreProducts() : EndRestore(); }});
    } catch (const std::exception&) {
        Log::Caught("set-up of the store");
        EndRestore();
    }
}

void ZodoPurchaseListener::RestoreProducts() {
    try {
        ZodoPurchase::RestoreProducts({this, [this](const ZodoPurchaseResult&, const ZodoPurchase::Restored& restored) {
                                           const auto& products = restored.restoreSucceededPurchases;
                                           delivered_.insert(delivered_.end(), products.begin(), products.end());
                                           isCreditDue_ |= !products.empty();
                                           isAwaitingCredit_ = RequestCredit();
                                           if (!isAwaitingCredit_)
                                               EndRestore();
                                       }});
    } catch (const std::exception&) {
        Log::Caught("restore of purchases");
        EndRestore();
    }
}

void ZodoPurchaseListener::EndRestore() {
    isRestoring_ = false;
    restoreWaiting_.End();
    if (step_ == Step::WaitsForRestore)
        Buy();
}

// ---- What there is to buy

void ZodoPurchaseListener::AskWhatIsSold(const Products& products, const Callback<const Products&>& then) {
    try {
        ZodoPurchase::PurchaseInitialize({this, [this, products, then](const ZodoResult& result) {
                                              if (result.IsSuccess())
                                                  FetchProducts(products, then);
                                          }});
    } catch (const std::exception&) {
        Log::Caught("set-up of the store");
    }
}
void ZodoPurchaseListener::FetchProducts(const Products& products, const Callback<const Products&>& then) {
    const auto onAnswer = [then](const ZodoResult& result, const std::vector<ProductInfo>& sold) {
        if (!result.IsSuccess())
            return;
        Products codes;
        for (const ProductInfo& product : sold)
            codes.push_back(product.ProductId);
        then(codes);
    };
    try {
        ZodoPurchase::FetchProducts(products, {this, onAnswer});
    } catch (const std::exception&) {
        Log::Caught("the store's products");
    }
}

// ---- A purchase

template <class... Args, class F>
Callback<Args...> ZodoPurchaseListener::ForThisAttempt(F next) {
    return {this, [this, next, attempt = attempt_](Args... args) {
                if (attempt == attempt_)
                    next(args...);
            }};
}

// One step of an attempt. Wrong use, such as a lost session, must not leave the player behind the waiting overlay.
template <class F>
void ZodoPurchaseListener::Try(F step) {
    try {
        step();
    } catch (const std::exception&) {
        Log::Caught("purchase");
        Fail("DIC_VESK_PURCHASE_ERROR", false);
    }
}

void ZodoPurchaseListener::TryPurchase(const std::string& purchaseCode) {
    if (!CanRequestPurchase())
        return;
    step_ = Step::Checks;
    ++attempt_;
    purchaseProductCode = purchaseCode;
    purchaseWaiting_.Begin();
    Try([this] {
        ZodoPurchase::CheckSettingAvailable(ForThisAttempt<const ZodoPurchaseSettingAvailableResult&>(
            [this](const ZodoPurchaseSettingAvailableResult& result) {
                result.IsSuccess() ? CheckAge() : Fail("DIC_VESK_PURCHASE_STOP_PAY", false);
            }));
    });
}

// Asks the player for the date of birth when the service doesn't know it.
void ZodoPurchaseListener::CheckAge() {
    Try([this] {
        ZodoPurchase::CheckAgeAvailableWithUI(
            ForThisAttempt<const ZodoUIResult&, bool>([this](const ZodoUIResult& result, bool) {
                if (result.IsSuccess())
                    Buy();
                else
                    Fail("DIC_VESK_PURCHASE_ERROR", result.Code() == ZodoUIResultCode::UserCanceled);
            }));
    });
}

void ZodoPurchaseListener::Buy() {
    if (isRestoring_) {  // the store does one thing at a time
        step_ = Step::WaitsForRestore;
        return;
    }
    step_ = Step::Payment;
    const auto world = AccountModel::Get().SelectedWorldId();
    // What was paid for counts, also when the player has gone on to another attempt.
    const Callback<const ZodoPurchaseResult&, const ZodoPurchase::Bought&> onBought(
        this, [this, attempt = attempt_, product = purchaseProductCode](const ZodoPurchaseResult& result,
                                                                        const ZodoPurchase::Bought& bought) {
            using Code = ZodoPurchaseResultCode;
            // A purchase that only the store hasn't let go of is complete for the player, who must not pay again. The
            // next restore tells the store, and reports it.
            const bool isComplete =
                result.IsSuccess() || (result.Code() == Code::ConsumeFailed && bought.purchasedPoints > 0);
            isCreditDue_ |= !bought.productId.empty();
            if (result.IsSuccess())
                delivered_.push_back(product);
            if (attempt != attempt_) {
                RequestCredit();
                return;
            }
            if (!isComplete) {
                Fail("DIC_VESK_PURCHASE_ERROR",
                     result.Code() == Code::UserCanceled || result.Code() == Code::PurchaseInProgress);
                return;
            }
            step_ = Step::Credit;
            RequestCredit();
        });
    Try([&] { ZodoPurchase::BuyProduct(purchaseProductCode, "", world ? std::to_string(world) : "", onBought); });
}

void ZodoPurchaseListener::Fail(const char* textKey, bool isSilent) {
    Reset();
    if (!isSilent)
        CommonDialogManager::Open_Ok(TextOf(textKey));
}

void ZodoPurchaseListener::Reset() {
    ++attempt_;
    step_ = Step::None;
    purchaseProductCode.clear();
    purchaseWaiting_.End();
}

// ---- The credit

// Without a connection the attempt ends here. What was delivered stays noted, and is asked for the next time.
bool ZodoPurchaseListener::RequestCredit() {
    const bool isAsked = isCreditDue_ && AskForCredit();
    if (!isAsked && step_ == Step::Credit)
        Reset();
    return isAsked;
}

bool ZodoPurchaseListener::AskForCredit() {
    return NetworkManager::SenderCL([](auto& sender) { sender.C2A_request_update_purchase_point(0); });
}
static void AskForFlags(std::string_view product) {
    if (DatabaseAsset::GetInstance().Database)
        for (const auto& item :
             AllRows(Tables().ShopTabLineUpItemTable, &ShopPurchase::Item::productIdAndroid, product))
            ShopPurchase::AskForFlags(*item);
}
void ZodoPurchaseListener::OnResponceUpdatePurchasePoint(std::uint32_t paystonenum, std::uint32_t freestonenum) {
    isCreditDue_ = false;
    const bool isBought = step_ == Step::Credit;
    const std::string product = purchaseProductCode;
    std::set<std::string> credited;
    for (const std::string& one : std::exchange(delivered_, {})) {
        NotifyPurchaseForAttribution(one);
        credited.insert(one);
    }
    if (isBought)
        credited.insert(product);  // the store may not have let go of it
    std::ranges::for_each(credited, &AskForFlags);
    if (isBought)  // one that hasn't paid yet goes on
        Reset();
    if (std::exchange(isAwaitingCredit_, false))
        EndRestore();
    OnUpdatePurchasePoint.Raise(paystonenum, freestonenum);
    if (isBought)
        OnBought.Raise(product);
}

// A payment under way goes on. Anything else ends: the windows that ask the player go with the connection.
void ZodoPurchaseListener::OnDisconnected() {
    if (step_ != Step::Payment)
        Reset();
    if (std::exchange(isAwaitingCredit_, false))
        EndRestore();
}

void ZodoPurchaseListener::NotifyPurchaseForAttribution(const std::string& productId) {
    constexpr std::string_view kPlatform = "google_play";  // whose prices this client shows
    if (!DatabaseAsset::GetInstance().Database)
        return;
    for (const auto& payment : Tables().PaymentTable)
        if (payment.platform == kPlatform && payment.productId == std::string_view(productId)) {
            AttributionHandler::TrackPurchaseEvent(payment.price);
            return;
        }
}
