/*
 * Tells a player which bookshelf entries still have a reward waiting, and hands out each of them
 * once. Flags among his belongings decide whether an entry is open, and a list of codes in his
 * outside data remembers what he has received. OnList and OnReward judge by the same two tests,
 * IsOpen and Has, so what is listed can also be fetched. The beginning and end of a scene are
 * merely confirmed.
 */
#include "engine/Contains.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BookshelfHistoryData.h"
#include "masterdata/BookshelfHollowbardsData.h"
#include "masterdata/BookshelfRewardData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/enum_result_state.h"
#include "protocol/history_book_struct.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::FirstRow;
using State = enum_result_state;

// The bookshelf: whoever sees an entry of its history or of the tie-in for the first time gets something.
class Bookshelf : public Topic {
public:
    explicit Bookshelf(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_get_bookshelf_list, &Bookshelf::OnList);
        On(&DispatcherServer::C2A_request_play_begin_bookshelf, &Bookshelf::OnSceneBegins);
        On(&DispatcherServer::C2A_request_play_end_bookshelf, &Bookshelf::OnSceneEnds);
        On(&DispatcherServer::C2A_request_receive_reward_bookshelf, &Bookshelf::OnReward);
    }

private:
    // The codes of both tables stand in this one list.
    static bool Has(const Player& player, std::uint64_t code) {
        const auto& received = player.outside.bookshelf;
        return Contains(received, code);
    }
    template <class Row>
    static bool IsOpen(Player& player, const Row& row) {
        // A flag may have gone past the value: with a flagValue of 3, a flag at 2 keeps the entry
        // closed, while 3 and 5 open it.
        return player.belongings.flags[row.flagCategory][row.flagIndex] >= static_cast<std::int64_t>(row.flagValue);
    }
    // 0: he can't read it yet, or there is none.
    static std::uint32_t RewardFor(Player& player, std::uint64_t code) {
        const auto of = [&](const auto& row) { return row && IsOpen(player, *row) ? row->rewardCode : 0; };
        // The history comes first: a code found there is judged by that row alone, even if it is
        // still closed, and only an unknown one is looked up in the other table.
        const auto history =
            FirstRow(WorldTables().BookshelfHistoryTable, &NorwendData::BookshelfHistoryData::code, code);
        return history ? of(history) : of(WorldTables().PartialData->BookshelfHollowbardsTable.Find(code));
    }

    // Whoever has come with one once can read that page from then on.
    static void ReadWithPearl(Player& player) {
        constexpr std::uint64_t kPearl = 2'000'000'008, kPages = 8, kHundredthDay = 62;
        if (player.belongings.CountOf(kPearl) && !player.belongings.flags[kPages][kHundredthDay])
            player.SetFlag(kPages, kHundredthDay, 1);
    }
    // Those that he can open, and that wait, are told as 64 bits from a code on.
    void OnList(Player& player) {
        // Must come before the loops, since the flag it sets is one that IsOpen may read.
        ReadWithPearl(player);
        history_book_struct books;
        const auto add = [&](const auto& row) {
            // Each entry gets a pair of its own with just the lowest bit set, so code 70 becomes
            // {70, 1}; neighbours aren't merged into one mask.
            if (row.rewardCode && IsOpen(player, row) && !Has(player, row.code))
                books.unreceived_comp_list.push_back({row.code, 1});
        };
        for (const auto& row : WorldTables().BookshelfHistoryTable)
            add(row);
        for (const auto& [code, row] : WorldTables().PartialData->BookshelfHollowbardsTable)
            add(*row);
        player.sender.A2C_response_get_bookshelf_list(State::success, books);
    }
    void OnSceneBegins(Player& player, std::uint64_t code) {
        player.sender.A2C_response_play_begin_bookshelf(State::success, code);
    }
    void OnSceneEnds(Player& player, std::uint64_t code) {
        player.sender.A2C_response_play_end_bookshelf(State::success, code);
    }
    void OnReward(Player& player, std::uint64_t code) {
        const std::uint32_t reward = RewardFor(player, code);
        if (!reward || Has(player, code))
            return player.sender.A2C_response_receive_reward_bookshelf(State::error_invalid, code, {});
        // Noted so that a second request for the same code ends in the refusal above.
        player.outside.bookshelf.push_back(code);
        StackItems items;
        // A reward may have several rows, one for each item, so the loop goes on after a match.
        for (const auto& row : WorldTables().BookshelfRewardTable)
            if (row.code == reward)
                items.push_back({row.itemCode, row.itemCount});
        player.sender.A2C_response_receive_reward_bookshelf(State::success, code, GiveRewards(player, items));
    }
};
TOPIC(Bookshelf);

}  // namespace LocalWorld
