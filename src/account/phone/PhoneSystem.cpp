// What is left of the phone: the program's activity, links that open the game, and the system's log.
#include <algorithm>
#include <mutex>
#include <nlohmann/json.hpp>

#include "PhoneThread.h"
#include "account/AndroidBridges.h"
#include "core/settings/Deployment.h"
#include "engine/Http.h"
#include "engine/Log.h"

using namespace QuorveZodo::Impl;

namespace {

constexpr std::chrono::seconds kTimeBetweenLinks{2};

// ---- Links. One may have opened the game, others come from pages of the local world while it runs.

struct Links {
    std::mutex lock;
    JavaRef callback;    // null: nobody takes them
    int generation = 0;  // of whoever takes them
    std::string opened;  // the link that the game was opened with, once it is handed over
};
Links& AllLinks() {
    static auto* links = new Links;
    return *links;
}

JavaRef CallbackOf(int generation) {
    const std::lock_guard guard(AllLinks().lock);
    return AllLinks().generation == generation ? AllLinks().callback : nullptr;
}

void FetchLinks(const std::string& store, int generation) {
    const HttpRequest request = HttpRequest::Get(store + "/links", {.timeoutSeconds = 10});
    request.Wait();
    const JavaRef callback = CallbackOf(generation);
    if (!callback)
        return;
    const auto answer = request.HasFailed() ? nullptr : QuorveZodo::ParseObject(request.Bytes());
    if (answer && answer->contains("links"))
        for (const auto& link : answer->at("links"))
            (*callback)("onUrl", link.get<std::string>());
    Phone::DoLater(kTimeBetweenLinks, [=] { FetchLinks(store, generation); });
}

JavaValue AcceptUrl(const JavaArguments& arguments) {
    Links& links = AllLinks();
    const Deployment& deployment = Deployment::Current();
    const bool enabled = std::get<bool>(arguments.at(0));
    const JavaRef callback = enabled ? Java::ObjectOf(arguments.at(1)) : nullptr;
    const std::lock_guard guard(links.lock);
    links.callback = callback;
    const int generation = ++links.generation;
    if (!enabled)
        return nullptr;
    if (!deployment.deepLink.empty() && std::exchange(links.opened, deployment.deepLink) != deployment.deepLink)
        Phone::Do([callback, link = deployment.deepLink] { (*callback)("onUrl", link); });
    if (!deployment.storeServer.empty())
        Phone::Do([store = deployment.storeServer, generation] { FetchLinks(store, generation); });
    return nullptr;
}

// ---- Log

struct LogListeners {
    std::mutex lock;
    std::vector<JavaRef> all;
};
LogListeners& AllLogListeners() {
    static auto* listeners = new LogListeners;
    return *listeners;
}

JavaValue RegisterLogListener(const JavaArguments& arguments) {
    const std::lock_guard guard(AllLogListeners().lock);
    AllLogListeners().all.push_back(Java::ObjectOf(arguments.at(0)));
    return nullptr;
}
JavaValue UnregisterLogListener(const JavaArguments& arguments) {
    const std::lock_guard guard(AllLogListeners().lock);
    std::erase(AllLogListeners().all, Java::ObjectOf(arguments.at(0)));
    return nullptr;
}

const bool added = [] {
    // The activity keeps the bridge to the store awake; here it is a thread's business.
    const JavaRef activity = Java::Make({{"addPurchaseBridge", [](const JavaArguments&) { return nullptr; }}});
    Java::AddClass(JavaClasses::kPlayer,
                   Java::Make({{"currentActivity", [activity](const JavaArguments&) { return activity; }}}));
    Java::AddClass(JavaClasses::kDeepZodo, Java::Make({{"acceptUrl", &AcceptUrl}}));
    Java::AddClass(JavaClasses::kTopLevel, Java::Make({{"registerLogListener", &RegisterLogListener},
                                                       {"unregisterLogListener", &UnregisterLogListener}}));
    Java::AddClass(JavaClasses::kSystemLog, Java::Make({{"i", [](const JavaArguments& arguments) {
                                                             Log::Info("[" + Java::TextOf(arguments.at(0)) + "] " +
                                                                       Java::TextOf(arguments.at(1)));
                                                             return nullptr;
                                                         }}}));
    return true;
}();

}  // namespace

void Phone::Log(const std::string& tag, const std::string& message) {
    std::vector<JavaRef> listeners;
    {
        const std::lock_guard guard(AllLogListeners().lock);
        listeners = AllLogListeners().all;
    }
    ::Log::Info("[" + tag + "] " + message);
    for (const JavaRef& listener : listeners)
        (*listener)("onLog", tag, message);
}
