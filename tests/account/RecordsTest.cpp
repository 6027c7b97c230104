/*
 * Feeds literal JSON and values to the account records and checks what comes out, without a
 * fixture or a test world. The cases sit at the edges, where a reader falls back to a default,
 * cuts a number, wraps it or throws.
 */
#include <gtest/gtest.h>

#include "account/PurchaseRecords.h"
#include "account/ZodoMockExtensions.h"
#include "engine/WallClock.h"

using namespace QuorveZodo;

TEST(AccountRecords, AreReadFromWhatTheServiceSends) {
    // 2.5 is cut to 2 and an unknown currency counts as 0. "gold", which is no object, throws, and
    // so does 5000000000, which is more than 32 bits hold.
    const Balance balance(R"({"stone": {"google_play": 5000000000, "app_store": 2.5}, "gold": 7})");
    EXPECT_EQ(balance.GetBalance("stone", "app_store"), 2);
    EXPECT_EQ(balance.GetBalance("silver", "app_store"), 0);
    EXPECT_THROW(balance.GetBalance("gold", "app_store"), std::invalid_argument);
    EXPECT_THROW(balance.GetBalance("stone", "google_play"), std::invalid_argument);

    const PurchaseRestriction limit(R"({"limit": 5000, "reset_at": "2024-07-01T00:00:00+09:00"})");
    EXPECT_EQ(limit.AgeName(), "?");
    // Midnight at +09:00 is 15:00 UTC of the day before.
    EXPECT_EQ(WallClock::ToUtc(limit.ResetAt()), DateTime::Of(2024, 6, 30, 15));
    EXPECT_THROW(PurchaseRestriction("{}").ResetAt(), std::invalid_argument);

    using Read = ZodoDictionaryExtensions;
    // 4294967297 is 2^32 + 1 and wraps to 1. A null gives 0, not the default, while a text gives
    // the default.
    const JsonObject json = ParseObject(R"({"large": 4294967297, "none": null, "text": "7"})");
    EXPECT_EQ(Read::GetIntOrDefault(*json, "large", 7), 1);
    EXPECT_EQ(Read::GetIntOrDefault(*json, "none", 7), 0);
    EXPECT_EQ(Read::GetIntOrDefault(*json, "text", 7), 7);
}

TEST(AccountRecords, PricesAreExact) {
    const ProductInfo product{"id", "Title", "¥0.99", 990000, ""};
    EXPECT_EQ(product.Price(), "0.99");
    EXPECT_EQ(product.GetPrice(), 0);
    EXPECT_TRUE(product.IsValid());
    // The bare 7 is skipped without spoiling its neighbour, and 1.99, which has no exact binary
    // form, still gives exactly 1990000.
    const auto products = ProductInfo::FromJson(R"({"products": [{"productIdentifier": "a", "price": 1.99}, 7]})");
    ASSERT_EQ(products.size(), 1u);
    EXPECT_EQ(products[0].PriceMicros, 1990000);
    EXPECT_TRUE(ProductInfo::FromJson(R"({"products": 7})").empty());
}

TEST(AccountRecords, MissingTextsAreNotEmptyOnes) {
    using Mock::ZodoMockExtensions;
    for (const std::optional<std::string>& text : {std::optional<std::string>(), {""}, {"text"}})
        EXPECT_EQ(ZodoMockExtensions::UnescapeNull(ZodoMockExtensions::EscapeNull(text)), text);
}
