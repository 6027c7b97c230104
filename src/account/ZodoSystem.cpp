#include "ZodoSystem.h"

#include <map>

#include "ZodoException.h"
#include "ZodoSystemObject.h"
#include "ZodoWebAPIRequest.h"
#include "ZodoWrapper.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Scene.h"

COMPONENT(QuorveZodo::ZodoSystemObject);

namespace QuorveZodo {

using Impl::ZodoWebAPIRequest;
using Impl::ZodoWrapper;

// ---- The persistent object

void ZodoSystemObject::Initialize() {
    if (instance_ || !currentScene)
        return;
    auto& object = currentScene->Root().AddChild("QuorveZodoWrapper");
    object.SetPersistent();
    instance_ = object.Add<ZodoSystemObject>();
}

void ZodoSystemObject::OnFrame() {
    ZodoWrapper::DequeueActions();
}

// ---- Set-up and switches

ZodoWrapper& ZodoSystem::Impl() {
    return ZodoWrapper::Instance();
}
void ZodoSystem::Initialize(const ZodoConfig& config) {
    Initialize(Impl::ZodoContext::Create({config, {}, {}, {}, {}, {}, {}, {}}));
}
void ZodoSystem::Initialize(const Impl::ZodoContext& context) {
    Impl().Initialize(context);
}
ZodoConfig ZodoSystem::Config() {
    return Impl().Config().value_or(ZodoConfig());
}
bool ZodoSystem::OpenExportPage(const std::string& token) {
    const auto pages = Config().ZodoExportUrls;
    if (pages.empty() || !pages.front().starts_with("https://"))
        return false;
    Device::OpenUrl(pages.front() + token);
    return true;
}

bool ZodoSystem::DebugEnabled() {
    return Impl().DebugEnabled;
}
void ZodoSystem::SetDebugEnabled(bool enabled) {
    Impl().DebugEnabled = enabled;
}
bool ZodoSystem::LogAPIEnabled() {
    return ZodoWebAPIRequest::LogEnabled;
}
void ZodoSystem::SetLogAPIEnabled(bool enabled) {
    ZodoWebAPIRequest::LogEnabled = enabled;
}
bool ZodoSystem::SendReceiptEnabled() {
    return Impl().SendReceiptEnabled;
}
void ZodoSystem::SetSendReceiptEnabled(bool enabled) {
    Impl().SendReceiptEnabled = enabled;
}
bool ZodoSystem::ConsumeEnabled() {
    return Impl().ConsumeEnabled;
}
void ZodoSystem::SetConsumeEnabled(bool enabled) {
    Impl().ConsumeEnabled = enabled;
}

// ---- Log

namespace {

struct Listeners {
    std::map<int, ZodoSystem::LogListener> all;
    int last = 0;
};
Listeners& AllListeners() {
    static Listeners& listeners = Instances::Slot<Listeners>();
    return listeners;
}

}  // namespace

ZodoSystem::LogHandle& ZodoSystem::LogHandle::operator=(LogHandle&& other) noexcept {
    std::swap(number_, other.number_);
    return *this;
}
void ZodoSystem::LogHandle::Dispose() {
    if (number_)
        AllListeners().all.erase(std::exchange(number_, 0));
}

ZodoSystem::LogHandle ZodoSystem::AddLogListener(const LogListener& listener) {
    Listeners& listeners = AllListeners();
    listeners.all[++listeners.last] = listener;
    return LogHandle(listeners.last);
}

void ZodoSystem::Log(const std::string& message) {
    if (!DebugEnabled())
        return;
    Log::Info("[account service] " + message);
    if (!AllListeners().all.empty())
        InvokeLogListeners(message);
}

void ZodoSystem::InvokeLogListeners(const std::string& message) {
    ZodoWrapper::PostAction([message] {
        const auto listeners = AllListeners().all;  // one may end its own subscription
        for (const auto& [number, listener] : listeners)
            listener(message);
    });
}

ZodoException::ZodoException(const std::string& message) : runtime_error(message) {
    ZodoSystem::Log(message);
}
ZodoException::ZodoException(const std::exception& cause) : ZodoException(std::string("Exception: ") + cause.what()) {}

}  // namespace QuorveZodo
