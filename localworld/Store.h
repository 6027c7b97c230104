#pragma once
#include <map>
#include <mutex>
#include <nlohmann/json_fwd.hpp>
#include <vector>

#include "Authority.h"
#include "Site.h"

namespace LocalWorld {

struct Product {
    std::string productId;
    std::int64_t priceMicros = 0;
    int price = 0;
    int points = 0;  // stones that it gives
};

// The phone's store: what it sells, and what buyers have paid and not yet consumed. Money is pretended, everything else
// is real: nothing is sold twice, and a purchase stays until it is consumed, also when its answer got lost.
class Store {
public:
    explicit Store(const std::filesystem::path& folder);

    // `gone`: the products that this buyer can't have today.
    WebAnswer Answer(const WebRequest& request, const std::vector<std::string>& gone = {});
    const Product* Find(const std::string& productId) const;
    std::string PublicKey() const { return key_.PublicKey(); }
    int UnconsumedPurchases() const;
    void SendLink(const std::string& url);  // to the game, as a page in the phone's browser would

private:
    struct Purchase {
        std::string buyer, orderId, productId, receipt, purchaseToken, signature;
        bool isConsumed = false;
    };
    nlohmann::json Products(const std::string& productIds, const std::vector<std::string>& gone) const;
    nlohmann::json Buy(const nlohmann::json& request);
    nlohmann::json Unconsumed(const std::string& buyer) const;
    nlohmann::json Consume(const nlohmann::json& request);
    nlohmann::json TakeLinks();
    static nlohmann::json Describe(const Purchase& purchase);
    void Save() const;

    const std::filesystem::path file_;
    const SigningKey key_;
    std::vector<Product> products_;
    mutable std::mutex lock_;
    std::vector<Purchase> purchases_;
    std::vector<std::string> links_;
};

}  // namespace LocalWorld
