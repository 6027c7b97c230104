/*
 * Reports game events and purchases to an analytics server over HTTP. A Track call has
 * AttributionEventSetting turn the event type into tokens, Send adds the world and the account,
 * and `client` carries the event on. With the Initialize that takes no argument, that is
 * PostEvent, which builds the JSON for Post. Initialize has to come first: until `client` is set,
 * the Track calls send nothing.
 */
#include "AttributionHandler.h"

#include <nlohmann/json.hpp>

#include "core/settings/Deployment.h"
#include "core/settings/StoredJson.h"
#include "engine/Assets.h"
#include "engine/Http.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"

namespace Norwend::Zoz {

STORED_MEMBERS(AttributionEventSetting::AttributionContent, param, key)

namespace {

using Json = nlohmann::ordered_json;

AttributionHandler::Client client;

void Send(AttributionHandler::AnalyticsEvent event) {
    // 0 means that no world is chosen, and the parameter is then left out instead of being sent as
    // "0".
    if (const std::uint32_t world = Models::AccountModel::Get().SelectedWorldId())
        event.parameters.emplace_back("world_id", std::to_string(world));
    if (const std::uint32_t account = Models::UserInfoModel::Get().AccountId)
        event.parameters.emplace_back("game_user_id", std::to_string(account));
    client(event);
}

// Nobody waits for the service, and what doesn't reach it is lost.
void Post(const std::string& path, Json body) {
    const Deployment& deployment = Deployment::Current();
    body["app_token"] = deployment.analyticsApp;
    body["environment"] = "production";
    // With `replace`, broken UTF-8 becomes a substitute character; by default dump would throw on
    // it.
    HttpRequest::Post(deployment.analyticsServer + path, body.dump(-1, ' ', false, Json::error_handler_t::replace),
                      {.headers = {"Content-Type: application/json"}, .timeoutSeconds = 30});
}

void PostEvent(const AttributionHandler::AnalyticsEvent& event) {
    Json body{{"event_token", event.token}, {"callback_params", Json::object()}};
    // Of equal names the last one wins. Send appends its own at the end, so a world_id from the
    // caller gives way to the one added there.
    for (const auto& [name, value] : event.parameters)
        body["callback_params"][name] = value;
    // The currency decides, not the amount, so a purchase at price 0 still carries its revenue.
    if (!event.currency.empty()) {
        body["revenue"] = event.revenue;
        body["currency"] = event.currency;
    }
    Post("/event", std::move(body));
}

}  // namespace

void AttributionHandler::Initialize() {
    // Without a server `client` stays as it is and no session is reported.
    if (Deployment::Current().analyticsServer.empty())
        return;
    Initialize(&PostEvent);
    Post("/session", Json::object());
}
void AttributionHandler::Initialize(Client service) {
    client = std::move(service);
}

void AttributionHandler::TrackEvent(AttributionEventType eventType, const std::string& param,
                                    const Parameters& addCallback) {
    const auto tokens = AttributionEventSetting::Instance().GetContentHashs(eventType, param);
    // Just the first token is used here, whereas TrackPurchaseEvent sends an event for each token,
    // with the full price every time.
    if (client && !tokens.empty())
        Send({tokens[0], addCallback, 0, ""});
}

void AttributionHandler::TrackPurchaseEvent(double price) {
    if (client)
        for (const std::string& token :
             AttributionEventSetting::Instance().GetContentHashs(AttributionEventType::Purchase, ""))
            Send({token, {}, price, "TWD"});
}

const AttributionEventSetting& AttributionEventSetting::Instance() {
    // Made on the first call and then kept, so the settings file is loaded once.
    static const AttributionEventSetting setting([] {
        const auto file = std::dynamic_pointer_cast<TextAsset>(Assets::Load("Settings/AttributionEventSetting.json"));
        return file ? file->bytes : "";
    }());
    return setting;
}

AttributionEventSetting::AttributionEventSetting(const std::string& json)
    : contents_(StoredJson::ReadOrEmpty<decltype(contents_)>(json)) {}

std::vector<std::string> AttributionEventSetting::GetContentHashs(AttributionHandler::AttributionEventType type,
                                                                  const std::string& param) const {
    std::vector<std::string> tokens;
    const auto contents = contents_.find(TextOf(type));
    if (contents != contents_.end())
        for (const AttributionContent& content : contents->second) {
            // Entries for another param are passed over before their key is looked at, so an empty
            // key there doesn't end the search. Asked for "5", the entries (3, no key), (5, a),
            // (5, no key), (5, b) give just a. An empty `param` skips this filter.
            if (!param.empty() && content.param != param)
                continue;
            if (content.key.empty())
                break;  // this one isn't counted, nor are those behind it
            tokens.push_back(content.key);
        }
    return tokens;
}

}  // namespace Norwend::Zoz
