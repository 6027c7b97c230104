/*
 * Sends the request to open a shop and takes as its answer the first line-up that ShopModel::IsOf
 * accepts for that shop, passing over the others.
 */
#include "AskShop.h"

#include "models/shop/ShopModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/shop_struct.h"

namespace Norwend::Models {

using Network::mission_protocol::shop_struct;

AnswerOf<std::uint32_t, const shop_struct&> AskShop(std::uint32_t shopCode) {
    return SendFor(
        &DispatcherClient::A2C_response_open_shop, [=](SenderClient&) { ShopModel::Get().RequestOpenShop(shopCode); },
        [=](std::uint32_t, const shop_struct& lineup) { return ShopModel::IsOf(lineup, shopCode); });
}

}  // namespace Norwend::Models
