/*
 * Shows the lotteries that a player may draw from, takes the price and hands out what is drawn.
 * OnBuy tests again what OnOffers showed, then it, OnTicket and OnFreeDraw all go through
 * DrawFrom, which picks by weight and passes each thing to Give. Purchases are counted in the
 * player's draws under KeyOf, and Left and IsOffered read from that what remains and which step of
 * a chain is next. New heroes from purchases and free draws stay flagged under kDrawn until he has
 * seen them, or are told at login. The random numbers, next_ and isFree_ are shared by all
 * players.
 */
#include <algorithm>
#include <map>
#include <random>

#include "localworld/Clock.h"
#include "localworld/Costs.h"
#include "localworld/Days.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LotteryAnimaConvRateData.h"
#include "masterdata/LotteryCategoryData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/LotteryWishListData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/StackItem.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/enum_bought_lottery_pack_item_bonustype.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_lottery_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/lottery_result_struct.h"
#include "protocol/preparation_lottery_packs.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;
using Row = NorwendData::LotteryData;
using Drawn = std::vector<bought_lottery_pack_item>;

// Draws from the lotteries of the tables, for stones and for tickets. Whoever knows somebody already gets anima for
// him.
class Lotteries : public Topic {
public:
    explicit Lotteries(Players& players) : Topic(players, "lottery") {
        On(&DispatcherServer::C2A_request_preparation_lottery_packs, &Lotteries::OnOffers);
        On(&DispatcherServer::C2A_request_buy_lottery_pack, &Lotteries::OnBuy);
        On(&DispatcherServer::C2A_request_set_lottery_wishlist, &Lotteries::OnWishes);
        On(&DispatcherServer::C2A_request_use_ticket, &Lotteries::OnTicket);
        On(&DispatcherServer::C2A_request_get_login_bonus, &Lotteries::OnFreeDraw);
        On(&DispatcherServer::C2A_block_update_position, &Lotteries::ForgetDrawn);
        On(&DispatcherServer::debugcommand, &Lotteries::OnCommand);
        players.OnLogin.Add(this, &Lotteries::OnLogin);
        Line("next CODE...", "these things are drawn next", &Lotteries::SetNext);
        Line("small CODE...", "a small draw gives everybody these things; without any it fails", &Lotteries::GiveSmall);
        Line("free", "there is a free draw each day, or no longer", &Lotteries::ToggleFree);
    }

private:
    using Result = enum_result_state;
    static Ptr<const Row> Find(std::uint64_t code) { return WorldTables().LotteryTable.Find(code); }

    // ---- What is on offer

    // Some are there for a week, and then anew.
    static std::int64_t EndOfWeek() { return Days::EndOf(Term::Week, Days().Today()); }
    // For a weekly lottery the day on which the week ends goes into the upper 32 bits, above the
    // code. With the new week the key is another one, so the count starts at zero without any
    // reset. The code itself must fit into the lower 32 bits.
    static std::uint64_t KeyOf(const Row& row) {
        return row.isFlagGacha ? row.lotteryCode | static_cast<std::uint64_t>(EndOfWeek()) << 32 : row.lotteryCode;
    }
    // How often he may still draw; below 0: as often as he likes.
    static std::int32_t Left(const Player& player, const Row& row) {
        const auto drawn = player.lotteries.draws.find(KeyOf(row));
        const std::uint32_t count = drawn == player.lotteries.draws.end() ? 0 : drawn->second;
        // With canBuy 10 and 3 draws, 7 are left. After 12 draws it is 0, as the minimum keeps the
        // unsigned difference from wrapping. The -1 for no limit counts as true wherever the
        // result is used as a condition.
        return row.canBuy ? static_cast<std::int32_t>(row.canBuy - std::min(count, row.canBuy)) : -1;
    }
    // Of a chain there is only the step that the player has come to.
    static bool IsOffered(const Player& player, const Row& row) {
        // A step waits until the one before it is used up. One without a limit is never used up,
        // so nothing after it would appear.
        const auto before = row.prevStepLotteryCode ? Find(row.prevStepLotteryCode) : nullptr;
        if (before && Left(player, *before))
            return false;
        const auto isNext = [&](const auto& entry) { return entry.value->prevStepLotteryCode == row.lotteryCode; };
        const auto& all = WorldTables().LotteryTable;
        // In a chain A, B, C with one draw each, A gives way to B once it is drawn. C has no
        // successor and therefore stays on show with 0 left.
        return Left(player, row) || std::none_of(all.begin(), all.end(), isNext);
    }

    void OnOffers(Player& player, std::uint32_t category) {
        if (players.haveThingsExpired)
            return;  // these are converted first
        ForgetDrawn(player);
        constexpr std::uint64_t kDay = 24 * 3600;
        // Collects the packs by category, so that each category is sent once, in rising order.
        std::map<std::uint32_t, std::vector<preparation_lottery_pack>> packs;
        for (const auto& [key, offer] : WorldTables().LotteryCategoryTable) {
            const auto lottery = Find(offer->lotteryCode);
            // Category 0 asks for all of them. Offers whose lottery is not in the table are passed
            // over.
            if (!lottery || (category && offer->category != category) || !IsOffered(player, *lottery))
                continue;
            auto& pack = packs[offer->category].emplace_back();
            pack.code = offer->lotteryCode;
            pack.can_buy = Left(player, *lottery);
            // EndOfWeek counts in days. Day 20000 is second 1,728,000,000, so at 1,727,996,400
            // there are 3600 seconds left. Lotteries without a weekly end send 0.
            pack.alive_sec = lottery->isFlagGacha ? static_cast<std::uint64_t>(EndOfWeek()) * kDay - NowInSeconds() : 0;
            const auto wishes = player.lotteries.wishes.find(pack.code);
            if (wishes != player.lotteries.wishes.end())
                for (const auto& [slot, character] : wishes->second)
                    pack.wishlist.push_back({pack.code, slot, {character}});
        }
        std::vector<preparation_lottery_packs> all;
        for (auto& [number, ofIt] : packs)
            all.push_back({number, std::move(ofIt)});
        player.sender.A2C_response_preparation_lottery_packs(all);
    }

    void OnWishes(Player& player, const std::vector<lottery_wishlist_struct>& wishes) {
        // All wishes are tested before the first is stored, so one wrong entry leaves the old
        // wishes as they were. A slot must exist in the lottery and be of the wish list kind, as
        // PickWished is called for no other.
        for (const auto& wish : wishes) {
            const auto lottery = Find(wish.lotterycode);
            const bool isPlace = lottery && wish.slotno < lottery->lotteryDrawList.size() &&
                                 lottery->lotteryDrawList[wish.slotno].lotteryType == enum_lottery_type::WISHLIST;
            if (!isPlace || wish.charactercodes.empty())
                return player.sender.A2C_response_set_lottery_wishlist(Result::error_invalid, {});
        }
        for (const auto& wish : wishes)
            player.lotteries.wishes[wish.lotterycode][wish.slotno] = wish.charactercodes.front();
        player.sender.A2C_response_set_lottery_wishlist(0, wishes);
    }

    // ---- Drawing

    template <class Rows, class Weight>
    std::size_t Pick(const Rows& rows, Weight weight) {
        // Picks an index with a chance in proportion to its weight. With weights 70, 20 and 10 and
        // a chance of 75, the first row is passed, 75 - 70 = 5 remains, and 5 < 20 picks the
        // second.
        std::uint64_t total = 0;
        for (const auto& row : rows)
            total += weight(row);
        std::uint64_t chance = total ? random_() % total : 0;
        for (std::size_t i = 0; i < rows.size(); ++i) {
            if (chance < weight(rows[i]))
                return i;
            chance -= weight(rows[i]);
        }
        // Reached when there are no rows or all weights are 0. Callers must therefore rule out an
        // empty list before they use the index, as PickFrom does.
        return 0;
    }
    std::pair<std::uint64_t, std::uint32_t> PickFrom(std::uint32_t list) {
        const auto rows = WorldTables().LotteryItemTable.Find(list);
        // An empty list yields code 0, which DrawFrom takes as nothing drawn.
        if (rows.empty())
            return {};
        const auto& row = rows[Pick(rows, [](const auto& entry) { return entry.probability; })];
        return {row.itemCode, row.itemCount};
    }
    // Whom the player wishes for comes now and then.
    std::pair<std::uint64_t, std::uint32_t> PickWished(const Player& player, const Row& lottery, std::uint32_t slot) {
        // For a wish slot this code names a row of the wish list table, not a list of items. The
        // items come from that row's anotherTable whenever the wish does not.
        const std::uint32_t code = lottery.lotteryDrawList[slot].lotteryItemDataCode;
        for (const auto& row : WorldTables2().LotteryWishlistTable) {
            if (row.code != code)
                continue;
            const auto wishes = player.lotteries.wishes.find(lottery.lotteryCode);
            const bool hasWish = wishes != player.lotteries.wishes.end() && wishes->second.contains(slot);
            // The probability is in percent: at 30, the remainders 0 to 29 bring the wished
            // character. The slot is read with at() only after hasWish has shown that it is there.
            return hasWish && random_() % 100 < row.probability ? std::pair(wishes->second.at(slot), 1u)
                                                                : PickFrom(row.anotherTable);
        }
        return {};
    }

    static bool Knows(const Player& player, std::uint64_t characterCode) {
        const auto& characters = player.belongings.inventory.character.characters;
        return std::any_of(characters.begin(), characters.end(), [&](const auto& character) {
            // Base codes are compared, so a character whose full code differs but whose base is
            // the same counts as known.
            return DataUtility::CodeToBaseCode(character.code) == DataUtility::CodeToBaseCode(characterCode);
        });
    }
    static bought_lottery_pack_item Give(Player& player, std::uint64_t code, std::uint32_t count) {
        bought_lottery_pack_item item;
        item.item_code = code;
        item.item_count = count;
        const auto character = WorldTables().CharacterTable.Find(code);
        // Knows must be asked before anything is given, or the new character would count as known
        // himself. There is no rate for things, for new characters, or for a rarity without a row,
        // and these are given as they are.
        const auto rate =
            character && Knows(player, code)
                ? WorldTables().LotteryAnimaConvRateTable.Find(static_cast<std::uint32_t>(character->rarity))
                : nullptr;
        if (!rate) {
            player.belongings.Give(code, count);
            return item;
        }
        // The item keeps the code that was drawn, so that the client can show it; what he really
        // receives stands in convertitems.
        auto& anima = item.convertitems.emplace_back();
        anima.item_code = DataUtility::TokenToCode(enum_item_code_token::anima) + character->baseCharacterCode;
        anima.item_count = rate->animaCount;
        player.belongings.Give(anima.item_code, anima.item_count);
        return item;
    }

    Drawn DrawFrom(Player& player, const Row& lottery) {
        Drawn drawn;
        for (std::uint32_t slot = 0; slot < lottery.lotteryDrawList.size(); ++slot) {
            const auto& draw = lottery.lotteryDrawList[slot];
            for (std::uint32_t i = 0; i < draw.count; ++i) {
                auto [code, count] = draw.lotteryType == enum_lottery_type::WISHLIST
                                         ? PickWished(player, lottery, slot)
                                         : PickFrom(draw.lotteryItemDataCode);
                // Replaces the pick, even an empty one, until the list is used up. Each entry
                // serves one draw, for whichever player draws first.
                if (!next_.empty()) {
                    code = next_.front();
                    count = 1;
                    next_.erase(next_.begin());
                }
                // Nothing is added for code 0, so the result can be shorter than the counts of the
                // lottery add up to.
                if (code)
                    drawn.push_back(Give(player, code, count));
            }
        }
        // Bonuses come on top of the draws and are not affected by next_. They are marked after
        // Give, which builds the entry.
        for (const auto& bonus : lottery.lotteryBonusList) {
            drawn.push_back(Give(player, bonus.itemCode, bonus.count));
            drawn.back().bonustype = enum_bought_lottery_pack_item_bonustype::bonus;
        }
        return drawn;
    }

    // The window shows what the player has by then.
    void OnBuy(Player& player, std::uint64_t code) {
        const auto lottery = Find(code);
        const auto refuse = [&](std::uint32_t why) {
            player.sender.A2C_response_buy_lottery_pack(why, code, {}, {}, true);
        };
        // Left is tested as well, because the last step of a chain is still offered when it has no
        // draws left.
        if (!lottery || !IsOffered(player, *lottery) || !Left(player, *lottery))
            return refuse(Result::error_invalid);
        // The price is taken after the tests, so a refused request costs nothing.
        if (!player.belongings.Take(lottery->priceCode, lottery->priceCount))
            return refuse(Result::error_less_item);
        // Counts the purchase, not the things in it: a pack of ten adds 1.
        ++player.lotteries.draws[KeyOf(*lottery)];
        const Drawn drawn = DrawFrom(player, *lottery);
        NoteDrawn(player, drawn);
        // The shop tab gives back one of its own items for each thing drawn, bonuses included, so
        // ten draws and one bonus bring 11.
        for (const auto& [category, tab] : WorldTables().ShopTabLineUpTable.Find(lottery->shopCode))
            if (category == lottery->shopTabCategory)
                player.belongings.Give(tab->tabPriceItemCode, static_cast<std::uint32_t>(drawn.size()));
        player.TellChanges();
        player.sender.A2C_response_buy_lottery_pack(0, code, drawn, {}, true);
    }

    void OnTicket(Player& player, std::uint64_t code, std::uint32_t count) {
        const auto ticket = WorldTables().StackedItemTable.Find(code);
        if (ticket && ticket->effectType == enum_stackeditem_effect_type::subscription)
            return;  // passes answer that
        // The ticket's effectParam names the lottery. Neither IsOffered nor Left is asked and no
        // draw is counted, so tickets work apart from the limits on purchases.
        const auto lottery = ticket ? Find(ticket->effectParam) : nullptr;
        if (!lottery || !count || !player.belongings.Take(code, count))
            return player.sender.A2C_response_use_ticket(Result::error_less_item, code, count, {});
        Drawn drawn;
        // Each ticket is a full draw with its bonuses. The answer lists the anima itself in place
        // of a known character, unlike OnBuy, which sends both.
        for (std::uint32_t i = 0; i < count; ++i)
            for (auto& item : DrawFrom(player, *lottery))
                drawn.push_back(item.convertitems.empty() ? item : item.convertitems.front());
        player.TellChanges();
        player.sender.A2C_response_use_ticket(0, code, count, drawn);
    }

    void OnFreeDraw(Player& player) {
        constexpr std::uint32_t kDay = 24 * 3600;
        constexpr std::uint64_t kLottery = 31;
        // While free draws are switched off, the request is refused in the same way as when the
        // lottery is not in the table.
        const auto lottery = isFree_ ? Find(kLottery) : nullptr;
        if (!lottery)
            return player.sender.A2C_response_get_login_bonus(Result::error_invalid, kDay, 0, {}, {}, 0);
        const Drawn drawn = DrawFrom(player, *lottery);
        NoteDrawn(player, drawn);
        player.TellChanges();
        player.sender.A2C_response_get_login_bonus(0, kDay, kLottery, drawn, {}, 0);
    }

    // ---- Whoever leaves the game before he has opened the chest learns it when he comes back

    void NoteDrawn(Player& player, const Drawn& drawn) {
        // Forgetting first leaves the heroes of the latest chest alone. Characters turned into
        // anima are not noted, as he had them before.
        ForgetDrawn(player);
        for (const auto& item : drawn)
            if (item.convertitems.empty() && WorldTables().CharacterTable.Find(item.item_code))
                player.belongings.flags[OwnFlags::kDrawn][item.item_code] = 1;
    }
    // He walks on, or looks what else there is: he has seen it.
    void ForgetDrawn(Player& player) { player.belongings.flags.erase(OwnFlags::kDrawn); }
    void OnLogin(Player& player) {
        std::string names;
        // Reading the flags this way may create an empty entry; ForgetDrawn below removes it
        // again. It also sees to it that the news is told once.
        for (const auto& [code, isNew] : player.belongings.flags[OwnFlags::kDrawn])
            if (const auto character = WorldTables().CharacterTable.Find(code))
                names += (names.empty() ? "" : ", ") + character->name.Str();
        if (!names.empty())
            players.OnNews.Raise(player, "From your last chest: " + names + ". You'll find new heroes under Heroes.");
        ForgetDrawn(player);
    }

    // As if he had never drawn from it.
    void OnCommand(Player& player, const std::string& text) {
        if (const DeveloperCommand command(text); command.Is("lottery reset", 1))
            if (const auto lottery = Find(command.Number<std::uint64_t>(0)))
                player.lotteries.draws.erase(KeyOf(*lottery));
    }

    void SetNext(std::istream& rest) {
        // A new list replaces the old one, and a line without codes empties it. Reading stops at
        // the first word that is not a number.
        next_.clear();
        for (std::uint64_t code = 0; rest >> code;)
            next_.push_back(code);
    }
    void GiveSmall(std::istream& rest) {
        std::vector<lottery_result_struct> results;
        for (std::uint64_t code = 0; rest >> code;)
            results.push_back({code, 1});
        // The list is the same for everybody connected. Without codes each of them gets the
        // failure and no result; otherwise the things are given and the changes told before the
        // result is sent.
        for (Player* player : players.Connected()) {
            if (results.empty())
                player->sender.A2C_response_pull_lottery(Result::error_invalid, 1, 1);
            for (const auto& result : results)
                player->belongings.Give(result.code, static_cast<std::uint32_t>(result.count));
            player->TellChanges();
            if (!results.empty())
                player->sender.A2C_lottery_result(1, 1, results);
        }
    }
    void ToggleFree() { isFree_ = !isFree_; }

    // This generator stays below 2^31, so the weights of a list should add up to less than that,
    // or its last rows could not be reached in Pick.
    std::minstd_rand random_{static_cast<std::uint32_t>(Now())};  // others with each start
    std::vector<std::uint64_t> next_;
    bool isFree_ = false;
};
TOPIC(Lotteries);

}  // namespace LocalWorld
