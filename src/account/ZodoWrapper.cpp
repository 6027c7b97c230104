#include "ZodoWrapper.h"

#include <deque>
#include <mutex>

#include "AndroidBridges.h"
#include "DummyBridges.h"
#include "ZodoAuth.h"
#include "ZodoDeepZodo.h"
#include "ZodoException.h"
#include "ZodoPurchase.h"
#include "ZodoSystemObject.h"
#include "ZodoWebAPI.h"

namespace QuorveZodo::Impl {

ZodoContext ZodoContext::Create(ZodoContext given) {
    const auto fill = [](auto& member, auto make) {
        if (!member)
            member = make();
    };
    fill(given.AuthAPI, [&] { return std::make_shared<ZodoAuthWebAPI>(given.Config); });
    fill(given.PurchaseAPI, [&] { return std::make_shared<ZodoPurchaseWebAPI>(given.Config); });
    fill(given.AuthBridge, [] { return std::make_shared<ZodoAuthAndroidBridge>(); });
    fill(given.PurchaseBridge, [] { return std::make_shared<ZodoPurchaseAndroidBridge>(); });
    fill(given.DeepZodoBridge, [] { return std::make_shared<ZodoDeepZodoAndroidBridge>(); });
    fill(given.EnvBridge, [] { return std::make_shared<ZodoEnvironmentDummyBridge>(); });
    fill(given.LoggerBridge, [] { return std::make_shared<ZodoLoggerAndroidBridge>(); });
    return given;
}

// ---- The queue: native threads fill it, so it outlives whoever holds the services.

namespace {

struct ActionQueue {
    std::mutex lock;
    std::deque<std::function<void()>> actions;

    std::function<void()> Take() {
        const std::lock_guard guard(lock);
        if (actions.empty())
            return nullptr;
        auto action = std::move(actions.front());
        actions.pop_front();
        return action;
    }
};
ActionQueue& Queue() {
    static auto* queue = new ActionQueue;
    return *queue;
}

}  // namespace

void ZodoWrapper::PostAction(std::function<void()> action) {
    const std::lock_guard guard(Queue().lock);
    Queue().actions.push_back(std::move(action));
}

void ZodoWrapper::DequeueActions() {
    while (const auto action = Queue().Take())
        action();
}

// ----

void ZodoWrapper::ThrowNotInitialized() {
    throw ZodoException("QuorveZodo is not initialized.");
}

void ZodoWrapper::Initialize(const ZodoContext& context) {
    DequeueActions();  // what has come for the services so far is theirs
    config_ = context.Config;
    ZodoSystemObject::Initialize();
    auth_ = std::make_shared<ZodoAuthWrapper>(context);
    purchase_ = std::make_shared<ZodoPurchaseWrapper>(context, auth_);
    deepZodo_ = std::make_shared<ZodoDeepZodoWrapper>(context);
    auth_->Initialize();
}

}  // namespace QuorveZodo::Impl
