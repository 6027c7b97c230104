/*
 * Lets a player look into a box, draw from it for a price, and swap it for the next one. What is
 * left in a box lives in player.boxes under the box's code, and is filled from the tables when a
 * request first touches it. Every request gets that state through BoxOf and is refused with
 * kUnknown when the tables have no such box. Buying lowers the counts, and a reset replaces them
 * with those of the following lottery.
 */
#include <algorithm>
#include <numeric>
#include <random>

#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BoxLotteryBonusData.h"
#include "masterdata/BoxLotteryData.h"
#include "masterdata/BoxLotteryItemData.h"
#include "masterdata/NorwendDatabase2.h"
#include "protocol/box_lottery_item.h"
#include "protocol/enum_boxlottery_buy_type.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Boxes with so many of each thing. Whoever draws takes it out for good.
class Boxes : public Topic {
public:
    explicit Boxes(Players& players) : Topic(players, "box") {
        On(&DispatcherServer::C2A_request_box_lottery_information, &Boxes::OnInformation);
        On(&DispatcherServer::C2A_request_buy_box_lottery, &Boxes::OnBuy);
        On(&DispatcherServer::C2A_request_box_lottery_reset, &Boxes::OnReset);
    }

private:
    using Row = NorwendData::BoxLotteryData;
    using Items = std::vector<box_lottery_item>;

    // Lottery 0 asks for the row that the box starts with, so a caller whose code may be 0 has to
    // check it first. Null when nothing matches.
    static const Row* Find(std::uint32_t box, std::uint32_t lottery) {
        for (const auto& row : WorldTables2().BoxLotteryTable.Find(box))
            if (lottery ? row.lotteryCode == lottery : row.isFirst)
                return &row;
        return nullptr;
    }
    static void Fill(LuckyBox& box, const Row& row) {
        box.lottery = row.lotteryCode;
        // Lines of the former lottery would otherwise stay and could still be drawn.
        box.left.clear();
        for (const auto& line : WorldTables2().BoxLotteryItemTable.Find(row.boxLotteryItemCode))
            box.left[line.lineupcode] = line.boxCount;
    }
    static LuckyBox* BoxOf(Player& player, std::uint32_t code) {
        const Row* row = Find(code, 0);
        if (!row)
            return nullptr;
        // The row is looked up before this, because operator[] makes an entry and unknown codes
        // must not leave one in player.boxes. A new entry has lottery 0, the sign that it still
        // has to be filled.
        LuckyBox& box = player.boxes[code];
        if (!box.lottery)
            Fill(box, *row);
        return &box;
    }
    static std::uint32_t CountOf(const LuckyBox& box) {
        return std::accumulate(box.left.begin(), box.left.end(), 0u,
                               [](std::uint32_t sum, const auto& line) { return sum + line.second; });
    }
    static Items ItemsOf(const LuckyBox& box) {
        Items items;
        for (const auto& [line, count] : box.left)
            items.push_back({line, count});
        return items;
    }

    void OnInformation(Player& player, std::uint32_t code) {
        const LuckyBox* box = BoxOf(player, code);
        if (!box)
            return player.sender.A2C_response_box_lottery_information(kUnknown, code, 0, 0, 0, {});
        player.sender.A2C_response_box_lottery_information(0, code, box->lottery, box->resets, CountOf(*box),
                                                           ItemsOf(*box));
    }
    // The burst ends with a featured thing, as long as there is one.
    void OnBuy(Player& player, std::uint32_t code, std::uint32_t type) {
        LuckyBox* box = BoxOf(player, code);
        const Row* row = box ? Find(code, box->lottery) : nullptr;
        if (!row)
            return player.sender.A2C_response_buy_box_lottery(kUnknown, code, type, 0, 0, 0, {}, {}, {});
        const auto lines = WorldTables2().BoxLotteryItemTable.Find(row->boxLotteryItemCode);
        const std::uint32_t most = type == enum_boxlottery_buy_type::oneshot  ? 1
                                   : type == enum_boxlottery_buy_type::setbuy ? row->onceSetlottery
                                                                              : row->onceMaxlottery;
        StackItems items;
        std::map<std::uint32_t, std::uint32_t> changed;
        std::uint32_t count = 0;
        // An empty box ends the loop before a price is taken; this also keeps the distribution
        // below from getting the range 1 to 0, which it doesn't allow.
        for (bool isOver = false; count < most && !isOver && CountOf(*box); ++count) {
            // Paid draw by draw: with enough for three of ten, the player gets three and the
            // answer is still a success.
            if (!player.belongings.Take(row->priceCode, row->priceCount))
                break;
            std::uint32_t place = std::uniform_int_distribution<std::uint32_t>(1, CountOf(*box))(random_);
            // Walks the lines as if their things lay in one row. With 2, 0 and 3 left and place 4,
            // the first line lowers place to 2, the empty one is passed, and the third is drawn,
            // as 2 <= 3. A line with 0 left can't be hit, since place is at least 1.
            const auto drawn = std::find_if(box->left.begin(), box->left.end(), [&](const auto& line) {
                const bool isIt = place <= line.second;
                place -= isIt ? 0 : line.second;
                return isIt;
            });
            // Keeps the latest rest for each line, so the answer names only lines that were drawn
            // from.
            changed[drawn->first] = --drawn->second;
            for (const auto& line : lines)
                if (line.lineupcode == drawn->first) {
                    items.push_back({line.itemCode, line.itemCount});
                    isOver = line.pickup && type == enum_boxlottery_buy_type::burst;
                }
        }
        GiveRewards(player, items);
        player.TellChanges();
        Items left;
        for (const auto& [line, rest] : changed)
            left.push_back({line, rest});
        player.sender.A2C_response_buy_box_lottery(count ? 0 : kUnknown, code, type, box->lottery, count, CountOf(*box),
                                                   items, {}, left);
    }
    void OnReset(Player& player, std::uint32_t code) {
        LuckyBox* box = BoxOf(player, code);
        const Row* before = box ? Find(code, box->lottery) : nullptr;
        // A nextLotterycode of 0 means there is none; without the check Find would take it as a
        // wish for the first lottery.
        const Row* next = before && before->nextLotterycode ? Find(code, before->nextLotterycode) : nullptr;
        if (!next)
            return player.sender.A2C_response_box_lottery_reset(kUnknown, code, 0, 0, 0, 0, {});
        StackItems bonus;
        for (const auto& item : WorldTables2().BoxLotteryBonusTable.Find(before->nextBonuscode))
            bonus.push_back({item.itemCode, item.itemCount});
        GiveRewards(player, bonus);
        player.TellChanges();
        Fill(*box, *next);
        // The old row lies in the tables, so it still has the old code although Fill has
        // overwritten the box's.
        player.sender.A2C_response_box_lottery_reset(0, code, before->lotteryCode, box->lottery, ++box->resets,
                                                     CountOf(*box), ItemsOf(*box));
    }
    static constexpr std::uint32_t kUnknown = enum_result_state::error_invalid;
    std::mt19937 random_{7};
};
TOPIC(Boxes);

}  // namespace LocalWorld
