#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/constants/AttributionHandlerAttributionEventType.h"

namespace Norwend::Zoz {

// Tells the analytics service of a few steps of the player's. What it is told, and under which token, is a setting of
// the deployment; without one, or without a client of the service, nothing is sent.
class AttributionHandler {
public:
    using AttributionEventType = AttributionHandlerAttributionEventType;
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    struct AnalyticsEvent {
        std::string token;
        Parameters parameters;
        double revenue = 0;  // in `currency`, when there is one
        std::string currency;
    };
    using Client = std::function<void(const AnalyticsEvent& event)>;

    static void Initialize();  // with the service that the deployment names
    static void Initialize(Client client);
    static void TrackEvent(AttributionEventType eventType, const std::string& param = {},
                           const Parameters& addCallback = {});
    static void TrackPurchaseEvent(double price);
};

// The tokens by kind of event, and by parameter where they differ.
class AttributionEventSetting {
public:
    struct AttributionContent {
        std::string param, key;
    };

    static const AttributionEventSetting& Instance();
    // {"QuestClear": [{"param": "12", "key": "abc123"}]}; what can't be read is left out.
    explicit AttributionEventSetting(const std::string& json);

    std::vector<std::string> GetContentHashs(AttributionHandler::AttributionEventType type,
                                             const std::string& param) const;

private:
    std::map<std::string, std::vector<AttributionContent>> contents_;
};

}  // namespace Norwend::Zoz
