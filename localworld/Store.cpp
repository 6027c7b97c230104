/*
 * Answers a pretended store's web requests: it lists products, takes purchases, hands out those
 * not yet consumed and marks them consumed. Answer takes lock_ once and then calls one private
 * handler, so the handlers rely on the lock being held and must not take it again: the mutex isn't
 * recursive. Purchases live in memory, and the whole list is written to the file after a change,
 * from where the constructor reads it at the next start. Links are kept in memory alone.
 */
#include "Store.h"

#include <algorithm>

#include "Service.h"
#include "engine/AppFolders.h"
#include "engine/Contains.h"

namespace LocalWorld {

using Json = nlohmann::json;

namespace {

constexpr int kPriceOfAStone = 120;
constexpr const char* kStoreType = "google_play";

std::vector<Product> ReadProducts() {
    // The last argument lets the tables hold comments, which plain JSON forbids.
    const Json tables =
        Json::parse(Files::Read(AppFolders::Content() / "masterdata" / "shops.json"), nullptr, true, true);
    std::vector<Product> products;
    for (const Json& row : tables.at("PaymentTable"))
        if (row.at("platform") == kStoreType) {
            const double price = row.at("price");
            // Both casts drop the fraction, and so does the division: a price of 490 becomes
            // 490000000 micros and 490 / 120 = 4 stones.
            products.push_back({row.at("productId"), static_cast<std::int64_t>(price * 1'000'000),
                                static_cast<int>(price), static_cast<int>(price) / kPriceOfAStone});
        }
    return products;
}

}  // namespace

Store::Store(const std::filesystem::path& folder)
    : file_(folder / "store.json"), key_(folder / "store.key"), products_(ReadProducts()) {
    // Without a file nothing has been bought yet, and the list stays empty. A row that lacks one
    // of the fields below makes at() throw, so the store isn't built with half of its purchases.
    if (!std::filesystem::exists(file_))
        return;
    for (const Json& row : Json::parse(Files::Read(file_)))
        purchases_.push_back({row.at("buyer"), row.at("order_id"), row.at("product_id"), row.at("receipt"),
                              row.at("purchase_token"), row.at("signature"), row.at("is_consumed")});
}

// Call it with lock_ held, as Buy and Consume do. Its field names must stay those that the
// constructor reads.
void Store::Save() const {
    Json rows = Json::array();
    for (const Purchase& purchase : purchases_) {
        rows.push_back(Describe(purchase));
        // Describe leaves out these two, since the answers are made from it as well; without them
        // a restart could tell neither whose a purchase is nor whether it is done with.
        rows.back()["buyer"] = purchase.buyer;
        rows.back()["is_consumed"] = purchase.isConsumed;
    }
    Files::Write(file_, rows.dump(), true);
}

// Needs no lock, because products_ doesn't change after the constructor. For the same reason the
// pointer holds as long as the store does; it is null for an unknown id.
const Product* Store::Find(const std::string& productId) const {
    const auto found = std::find_if(products_.begin(), products_.end(),
                                    [&](const Product& product) { return product.productId == productId; });
    return found == products_.end() ? nullptr : &*found;
}

// Counts for all buyers together. It locks for itself, so no handler under Answer may call it.
int Store::UnconsumedPurchases() const {
    const std::lock_guard guard(lock_);
    return static_cast<int>(std::count_if(purchases_.begin(), purchases_.end(),
                                          [](const Purchase& purchase) { return !purchase.isConsumed; }));
}

void Store::SendLink(const std::string& url) {
    const std::lock_guard guard(lock_);
    links_.push_back(url);
}

WebAnswer Store::Answer(const WebRequest& request, const std::vector<std::string>& gone) {
    // This page is HTML and touches no shared state, so it is answered ahead of the JSON paths and
    // without the lock.
    if (request.path == "/details")
        return {
            "<!doctype html><meta charset=utf-8><title>Norwend</title><h1>Norwend</h1>"
            "<p>Build the newest version to go on playing: ./run",
            200, "text/html"};
    return AnswerWith([&]() -> Json {
        // Parsed before the lock is taken, so a malformed body throws without holding up others.
        // Without a POST the body is null.
        const Json body = request.isPost ? Json::parse(request.body) : Json();
        // Held over the whole handler: of two equal orders that arrive together, the second finds
        // the first one's purchase.
        const std::lock_guard guard(lock_);
        if (request.path == "/status")
            return {{"available", true}};
        if (request.path == "/products")
            return Products(ParameterOf(request, "ids"), gone);
        if (request.path == "/links")
            return TakeLinks();
        if (request.path == "/purchases")
            return request.isPost ? Buy(body) : Unconsumed(ParameterOf(request, "buyer"));
        if (request.path == "/purchases/consume")
            return Consume(body);
        throw ServiceError("not_found", "", {}, 404);
    });
}

Json Store::Products(const std::string& productIds, const std::vector<std::string>& gone) const {
    Json products = Json::array();
    for (std::size_t from = 0; from < productIds.size();) {
        // Behind the last comma find gives npos, the greatest number, and min turns it into the
        // end of the text. For "a,b" the pieces are 0 to 1 and 2 to 3. Ids that are unknown or
        // gone are left out without an error.
        const std::size_t end = std::min(productIds.find(',', from), productIds.size());
        if (const Product* product = Find(productIds.substr(from, end - from));
            product && !Contains(gone, product->productId))
            products.push_back({{"product_id", product->productId},
                                {"price_amount_micros", std::to_string(product->priceMicros)},
                                {"price", "¥" + std::to_string(product->price)},
                                {"title", std::to_string(product->points) + " stones"},
                                {"description", "Pretended money buys them from the local world."}});
        from = end + 1;
    }
    return {{"products", products}};
}

Json Store::Describe(const Purchase& purchase) {
    return {
        {"order_id", purchase.orderId}, {"product_id", purchase.productId},         {"store_type", kStoreType},
        {"receipt", purchase.receipt},  {"purchase_token", purchase.purchaseToken}, {"signature", purchase.signature}};
}

Json Store::Buy(const Json& request) {
    Purchase purchase{request.at("buyer"), request.at("order_id"), request.at("product_id"), "", RandomToken(), ""};
    if (!Find(purchase.productId))
        throw ServiceError("google_play/purchase_failed", "the store doesn't sell this product");
    // The order id is compared before the product: an order that is repeated while still
    // unconsumed would otherwise be refused instead of getting its purchase again.
    for (const Purchase& other : purchases_) {
        if (other.orderId == purchase.orderId)
            return Describe(other);  // asked again, paid once
        if (other.buyer == purchase.buyer && other.productId == purchase.productId && !other.isConsumed)
            throw ServiceError("google_play/multiple_buy_request_refused", "this product is paid and not yet consumed");
    }
    purchase.receipt =
        Json{
            {"orderId", purchase.orderId}, {"productId", purchase.productId}, {"purchaseToken", purchase.purchaseToken}}
            .dump();
    // The signature belongs to this exact text, so the receipt is kept and sent as the string that
    // was signed, not built anew.
    purchase.signature = key_.Sign(purchase.receipt);
    purchases_.push_back(purchase);
    // Written before the answer goes out, so that a buyer who never gets it still finds the
    // purchase among his unconsumed ones, even after a restart.
    Save();
    return Describe(purchase);
}

Json Store::Unconsumed(const std::string& buyer) const {
    Json purchases = Json::array();
    for (const Purchase& purchase : purchases_)
        if (purchase.buyer == buyer && !purchase.isConsumed)
            purchases.push_back(Describe(purchase));
    return {{"purchases", purchases}};
}

Json Store::Consume(const Json& request) {
    for (Purchase& purchase : purchases_)
        if (purchase.buyer == request.at("buyer") && purchase.purchaseToken == request.at("purchase_token")) {
            // The purchase is marked, not erased: Buy still recognises its order id, and consuming
            // it once more succeeds again.
            purchase.isConsumed = true;
            Save();
            return Json::object();
        }
    throw ServiceError("google_play/consume_failed", "the store knows no such purchase");
}

Json Store::TakeLinks() {
    // The exchange leaves an empty list behind, so a link is handed out once.
    return {{"links", std::exchange(links_, {})}};
}

}  // namespace LocalWorld
