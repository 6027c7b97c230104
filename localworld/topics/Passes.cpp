#include <algorithm>
#include <utility>

#include "localworld/Boosts.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SubscriptionBoostData.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/SubscriptionDistributeData.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/enum_result_state.h"
#include "protocol/subscription_data_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Passes last a month, and so do their boosts; they give something each day. Whoever owns some of everything begins
// with the first one, from yesterday on.
class Passes : public Topic {
public:
    explicit Passes(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_subscription_list, &Passes::OnList);
        On(&DispatcherServer::C2A_request_buy_subscription, &Passes::OnBuy);
        On(&DispatcherServer::C2A_request_use_ticket, &Passes::OnUse);
        players.OnLogin.Add(this, &Passes::OnLogin);
    }

private:
    using Pass = subscription_data_struct;
    static constexpr std::uint64_t kDay = 24 * 60 * 60, kMonth = 30 * kDay;

    static Pass& PassOf(Player& player, std::uint64_t code) {
        auto& passes = player.passes;
        const auto own =
            std::find_if(passes.begin(), passes.end(), [=](const Pass& pass) { return pass.code == code; });
        return own == passes.end() ? passes.emplace_back(Pass{code}) : *own;
    }
    static void Begin(Pass& pass, std::uint64_t at) {
        pass.activated_at = at;
        pass.nextactivated_at = pass.ended_at = at + kMonth;
        pass.nowday = pass.recivied_count = 0;
    }
    // Whatever the days since the last time have brought, as long as it lasted.
    static StackItems Distribute(Player& player, Pass& pass) {
        if (!pass.activated_at)
            return {};
        pass.nowday =
            static_cast<std::uint32_t>((std::min(NowInSeconds(), pass.ended_at - 1) - pass.activated_at) / kDay);
        StackItems items;
        for (const auto& row : WorldTables2().subscriptionDistributeTable.Find(pass.code))
            if (pass.recivied_count <= row.day && row.day <= pass.nowday)
                AddTo(items, row.itemCode, row.count);
        pass.recivied_count = pass.nowday + 1;
        return GiveRewards(player, items);
    }
    // And what the first day brings.
    static StackItems BeginAnew(Player& player, Pass& pass) {
        Distribute(player, pass);  // the last days of the one before
        Begin(pass, NowInSeconds());
        Boost(player, pass);
        return Distribute(player, pass);
    }
    static void Boost(Player& player, const Pass& pass) {
        const std::uint64_t end = pass.ended_at * 1000;
        if (end <= Now())
            return;
        bool isNew = false;
        for (const auto& row : WorldTables2().subscriptionBoostTable.Find(pass.code))
            isNew |= std::exchange(BoostOf(player.boosts, row.stackItemCode).expired_at, end) != end;
        if (isNew)
            player.sender.A2C_notify_update_boost(player.boosts);
    }

    // Before his client is told in the field which boosts he has.
    void OnLogin(Player& player) {
        if (player.passes.empty() && !players.newcomersArePoor)
            for (const auto& [code, row] : WorldTables2().subscriptionTable)
                if (Pass& pass = PassOf(player, code); &pass == &player.passes.front())
                    Begin(pass, NowInSeconds() - kDay);
        for (const Pass& pass : player.passes)
            Boost(player, pass);
    }
    // Also those that he may still buy.
    void OnList(Player& player) {
        for (const auto& [code, row] : WorldTables2().subscriptionTable)
            Distribute(player, PassOf(player, code));
        player.sender.A2C_response_subscription_list(player.passes);
    }

    void OnBuy(Player& player, std::uint64_t offer) {
        for (const auto& [code, row] : WorldTables2().subscriptionTable) {
            if (row->shopItem->shopItemCode != offer)
                continue;
            Pass& pass = PassOf(player, code);
            const bool isFree = pass.nextactivated_at <= NowInSeconds();
            if (!isFree || !player.belongings.Take(row->shopItem->priceCode, row->shopItem->priceCount))
                return player.sender.A2C_response_buy_subscription(
                    isFree ? enum_result_state::error_less_item : enum_result_state::error_invalid, offer, {});
            BeginAnew(player, pass);
            return player.sender.A2C_response_buy_subscription(0, offer, pass);
        }
        player.sender.A2C_response_buy_subscription(enum_result_state::error_shop_no_lineup, offer, {});
    }
    // Some lie among his things until he wants them.
    void OnUse(Player& player, std::uint64_t thing, std::uint32_t count) {
        const auto item = WorldTables().StackedItemTable.Find(thing);
        if (!item || item->effectType != enum_stackeditem_effect_type::subscription)
            return;  // lotteries answer that
        const auto refuse = [&](std::uint32_t why) { player.sender.A2C_response_use_ticket(why, thing, count, {}); };
        for (const auto& [code, row] : WorldTables2().subscriptionTable) {
            if (row->shopItem->itemCode != thing)
                continue;
            Pass& pass = PassOf(player, code);
            if (pass.nextactivated_at > NowInSeconds())
                return refuse(enum_result_state::error_injustice_status);
            if (!player.belongings.Take(thing))
                return refuse(enum_result_state::error_less_item);
            std::vector<bought_lottery_pack_item> gifts;
            for (const auto& gift : BeginAnew(player, pass))
                gifts.push_back({gift.itemcode, gift.count, 0, {}});
            player.TellChanges();
            OnList(player);
            return player.sender.A2C_response_use_ticket(0, thing, count, gifts);
        }
        refuse(enum_result_state::error_invalid);
    }
};
TOPIC(Passes);

}  // namespace LocalWorld
