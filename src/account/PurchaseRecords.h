#pragma once
#include <optional>
#include <vector>

#include "ZodoDictionary.h"
#include "ZodoResult.h"
#include "engine/DateTime.h"

namespace QuorveZodo {

// A record that the service sends as a JSON object; its members are read when they are asked for.
class JsonRecord {
public:
    JsonRecord() = default;
    explicit JsonRecord(JsonObject json) : jsonValue(std::move(json)) {}
    explicit JsonRecord(const std::string& json) : jsonValue(ParseObject(json)) {}
    explicit operator bool() const { return jsonValue != nullptr; }  // false: the service sent none
    std::string ToText() const;

protected:
    std::int32_t Int(const char* key) const;
    std::string Text(const char* key, const char* defaultValue = "") const;
    JsonObject jsonValue;
};

// What the account owns, by currency and store.
class Balance : public JsonRecord {
public:
    using JsonRecord::JsonRecord;
    std::int32_t GetBalance(const std::string& currencyCode,
                            const std::string& storeType) const;  // throws: invalid JSON
};

// What one purchase has brought.
class PurchasedPoint : public JsonRecord {
public:
    using JsonRecord::JsonRecord;
    std::int32_t Price() const { return Int("price"); }
    std::int32_t Points() const { return Int("points"); }
    std::string StoreType() const { return Text("store_type"); }
    std::string CurrencyCode() const { return Text("currency_code"); }
};

// How much an account may still spend.
class PurchaseRestriction : public JsonRecord {
public:
    using JsonRecord::JsonRecord;
    std::string AgeName() const { return Text("age_name", "?"); }
    std::int32_t Limit() const { return Int("limit"); }
    std::int32_t Total() const { return Int("total"); }
    std::int32_t Balance() const { return Int("balance"); }
    std::string ResetAtString() const { return Text("reset_at"); }
    DateTime ResetAt() const;  // local time; throws std::invalid_argument for a text that is no time
    std::string ToText() const;
};

// What the store sells.
struct ProductInfo {
    std::string ProductId, Title, LocalizedPrice;
    std::int64_t PriceMicros = 0;  // millionths of the currency's unit: exact, as stores count
    std::string Description;

    static std::vector<ProductInfo> FromJson(const std::string& text);
    std::int32_t GetPrice() const;  // whole units
    std::string Price() const;      // "0.99"
    bool IsValid() const { return !ProductId.empty() && PriceMicros >= 0; }
    std::string ToText() const;
};

namespace Impl {

using OptionalText = std::optional<std::string>;

// A purchase on its way from the store to the service.
struct Delivery {
    OptionalText ZodoOrderId, ProductId, StoreType, Receipt, StoreTransactionId, Signature, ZodoOrderIdStoredType;

    static Delivery FromJson(const std::string& text);
    std::string ToText() const;  // without its secrets
};

NAMED_CODES(DeliverResultCode, Ok, Created)  // delivered before, delivered now

// What the service says of a receipt that it has taken.
class DeliverResult : public ZodoResultBase<DeliverResultCode> {
public:
    std::string GameInfo, WorldName;
    PurchasedPoint Points;
    QuorveZodo::Balance Balance;

    // Throws std::invalid_argument for another result name.
    static DeliverResult Build(const std::string& resultName, std::string gameInfo, std::string worldName,
                               PurchasedPoint points, QuorveZodo::Balance balance);
    bool IsSuccess() const override { return true; }
    std::string ToText() const override { return AnyResult::ToText("DeliverResult"); }

private:
    using ZodoResultBase::ZodoResultBase;
};

}  // namespace Impl
}  // namespace QuorveZodo
