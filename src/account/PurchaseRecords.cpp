#include "PurchaseRecords.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/WallClock.h"

namespace QuorveZodo {

using Read = ZodoDictionaryExtensions;

std::string JsonRecord::ToText() const {
    return jsonValue ? jsonValue->dump(-1, ' ', false, Json::error_handler_t::replace) : "null";
}
std::int32_t JsonRecord::Int(const char* key) const {
    return jsonValue ? Read::GetIntOrDefault(*jsonValue, key) : 0;
}
std::string JsonRecord::Text(const char* key, const char* defaultValue) const {
    return jsonValue ? Read::GetStringOrDefault(*jsonValue, key, defaultValue) : defaultValue;
}

std::int32_t Balance::GetBalance(const std::string& currencyCode, const std::string& storeType) const {
    if (!jsonValue || !jsonValue->contains(currencyCode))
        return 0;
    const Json& stores = jsonValue->at(currencyCode);
    if (!stores.is_object())
        throw std::invalid_argument("invalid JSON");
    const auto amount = stores.find(storeType);
    if (amount == stores.end())
        return 0;
    const double value = amount->is_number() ? std::nearbyint(amount->get<double>()) : NAN;
    if (!(std::abs(value) <= INT32_MAX))
        throw std::invalid_argument("invalid JSON");
    return static_cast<std::int32_t>(value);
}

DateTime PurchaseRestriction::ResetAt() const {
    // "2024-07-01T00:00:00+09:00"; without an offset it is local already.
    std::string text = ResetAtString();
    const auto fail = [] { throw std::invalid_argument("no time"); };
    constexpr std::size_t kLength = 19;
    if (text.size() < kLength)
        fail();
    const std::string offset = text.substr(kLength);
    text[10] = ' ';
    const auto time = DateTime::Parse(text.substr(0, kLength));
    if (!time)
        fail();
    if (offset.empty())
        return *time;
    int hours = 0, minutes = 0;
    char sign = '+';
    if (offset != "Z" && std::sscanf(offset.c_str(), "%c%2d:%2d", &sign, &hours, &minutes) != 3)
        fail();
    const int ahead = (sign == '-' ? -1 : 1) * (hours * 60 + minutes) * 60;
    return WallClock::ToLocal(time->AddSeconds(-ahead));
}

std::string PurchaseRestriction::ToText() const {
    return "age_name: " + AgeName() + " limit: " + std::to_string(Limit()) + " total: " + std::to_string(Total()) +
           " balance: " + std::to_string(Balance()) + " reset_at: " + ResetAtString();
}

// ---- Products

constexpr std::int64_t kMicros = 1'000'000;

std::vector<ProductInfo> ProductInfo::FromJson(const std::string& text) {
    std::vector<ProductInfo> products;
    const JsonObject json = ParseObject(text);
    if (!json || !json->contains("products") || !json->at("products").is_array())
        return products;
    for (const Json& row : json->at("products"))
        if (row.is_object()) {
            const auto price = row.find("price");
            if (price == row.end() || !price->is_number())
                throw std::invalid_argument("a product without a price");
            products.push_back(
                {Read::GetStringOrDefault(row, "productIdentifier"), Read::GetStringOrDefault(row, "localizedTitle"),
                 Read::GetStringOrDefault(row, "localizedPrice"), std::llround(price->get<double>() * kMicros),
                 Read::GetStringOrDefault(row, "localizedDescription")});
        }
    return products;
}

std::int32_t ProductInfo::GetPrice() const {
    return static_cast<std::int32_t>(PriceMicros / kMicros);
}

std::string ProductInfo::Price() const {
    std::string text = std::to_string(std::abs(PriceMicros) / kMicros);
    std::string fraction = std::to_string(kMicros + std::abs(PriceMicros) % kMicros).substr(1);
    fraction.erase(fraction.find_last_not_of('0') + 1);
    if (!fraction.empty())
        text += "." + fraction;
    return PriceMicros < 0 ? "-" + text : text;
}

std::string ProductInfo::ToText() const {
    return "ProductInfo[productId:" + ProductId + " title:" + Title + " price:" + Price() +
           " localizedPrice:" + LocalizedPrice + " description:" + Description + "]";
}

// ---- Deliveries

namespace Impl {

Delivery Delivery::FromJson(const std::string& text) {
    const JsonObject json = ParseObject(text);
    const auto member = [&](const char* key) -> OptionalText {
        const auto found = json ? json->find(key) : Json::const_iterator();
        return json && found != json->end() && found->is_string() ? OptionalText(found->get<std::string>())
                                                                  : std::nullopt;
    };
    return {member("zodo_order_id"),
            member("product_id"),
            member("store_type"),
            member("receipt"),
            member("store_transaction_id"),
            member("signature"),
            member("zodo_order_id_stored_type")};
}

std::string Delivery::ToText() const {
    const std::string store = StoreType.value_or("");
    std::string text =
        "[Delivery " + store + " zodoOrderId: " + ZodoOrderId.value_or("") + " productId: " + ProductId.value_or("");
    // Whoever has the store's transaction can consume it.
    if (store == "app_store" || store == "google_play")
        text += std::string(" storeTransactionId: ") + (StoreTransactionId ? "***" : "");
    return text + "]";
}

DeliverResult DeliverResult::Build(const std::string& resultName, std::string gameInfo, std::string worldName,
                                   PurchasedPoint points, QuorveZodo::Balance balance) {
    const std::string name = ToCodeName(resultName);
    if (name != "OK" && name != "CREATED")
        throw std::invalid_argument("Invalid result");
    DeliverResult result(name == "OK" ? DeliverResultCode::Ok : DeliverResultCode::Created);
    result.GameInfo = std::move(gameInfo);
    result.WorldName = std::move(worldName);
    result.Points = std::move(points);
    result.Balance = std::move(balance);
    return result;
}

}  // namespace Impl
}  // namespace QuorveZodo
