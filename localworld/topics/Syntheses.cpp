/*
 * Trades things a player owns for other things at the client's request. A trade handler looks up
 * its table row first and lets TakeAll on the belongings be the last check. Only then does it give
 * the product and reply, so a refused request gets an error code and no product. Equipment, parts
 * and splinters share one draw by chance, whose remainder is kept in the player's flags from one
 * try to the next. Where the table names only a group of products, a counter shared by all players
 * picks the member. The expiry of old items stands apart: a console line arms it, and the next
 * request for the lotteries sets it off.
 */
#include <algorithm>
#include <set>
#include <utility>

#include "localworld/Costs.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/ItemData.h"
#include "masterdata/ItemSimpleConvertData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/NorwendPartsConvertData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StackedItemConvertData.h"
#include "masterdata/StackedItemReinforceData.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/item_auto_convert_struct.h"
#include "protocol/reinforce_recipe_struct.h"
#include "protocol/reinforce_result_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/synthesis_recipe_struct.h"
#include "protocol/synthesis_result_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Several things become a better one.
class Syntheses : public Topic {
public:
    explicit Syntheses(Players& players) : Topic(players, "synthesis") {
        On(&DispatcherServer::C2A_request_recycleitem, &Syntheses::OnItems);
        On(&DispatcherServer::C2A_request_recycle_equipment, &Syntheses::OnEquipment);
        On(&DispatcherServer::C2A_request_recycle_norwendparts, &Syntheses::OnParts);
        On(&DispatcherServer::C2A_request_ex_equipment_piece_synthesis, &Syntheses::OnSplinters);
        On(&DispatcherServer::C2A_request_reinforce_item, &Syntheses::OnReinforce);
        On(&DispatcherServer::C2A_request_item_convert, &Syntheses::OnAnima);
        On(&DispatcherServer::C2A_request_item_simple_convert, &Syntheses::OnSimple);
        On(&DispatcherServer::C2A_request_preparation_lottery_packs, &Syntheses::OnLotteries);
        Line("expire", "old items are converted, and others soon will be, when the lottery is asked for next",
             &Syntheses::Expire);
    }

private:
    using Result = enum_result_state;
    using Conversion = NorwendData::StackedItemConvertData;

    // The codes come in the order in which the table is iterated, and AnyOf relies on that order
    // staying the same between calls to take turns.
    template <class Table>
    static std::vector<std::uint64_t> OfGroup(const Table& table, std::uint64_t group) {
        std::vector<std::uint64_t> codes;
        for (const auto& row : table)
            if (row.value->groupId == group)
                codes.push_back(row.key);
        return codes;
    }
    // Returns 0 for a group without members, which also keeps the modulo from dividing by zero;
    // the counter stays put then. With three codes and made_ at 4, the pick is the one at index 1,
    // and the next call takes index 2.
    template <class Table>
    std::uint64_t AnyOf(const Table& table, std::uint64_t group) {  // one after the other
        const auto codes = OfGroup(table, group);
        return codes.empty() ? 0 : codes[made_++ % codes.size()];
    }

    // Each recipe is settled by itself and in order: a refused one adds an error to the results
    // and the others go on, but what an earlier one has used up is gone for those after it.
    void OnItems(Player& player, const std::vector<synthesis_recipe_struct>& recipes) {
        std::vector<synthesis_result_struct> results;
        for (const auto& recipe : recipes) {
            const auto row = WorldTables().StackedItemConvertTable.Find(recipe.recipe_id);
            StackItems costs = recipe.material_items;
            if (row)
                costs.push_back(GoldOf(row->price));
            // Picked before anything is paid, because an empty group has to refuse the recipe
            // while the player still has his materials. A pick moves the counter on even if the
            // payment then fails.
            const std::uint64_t product = row ? AnyOf(WorldTables().StackedItemTable, row->outGroupId) : 0;
            if (!product || !player.belongings.TakeAll(costs)) {
                results.push_back({Result::error_injustice_param, {}, {}});
                continue;
            }
            player.belongings.Give(product, row->successValueCount);
            results.push_back({0, recipe.material_items, {{product, row->successValueCount}}});
        }
        player.sender.A2C_response_recycleitem(results);
    }

    // ---- By the chance that the window shows. Two tries with half a chance each succeed once.

    static constexpr std::uint64_t kWhole = 100;
    // The values are indexes of the flags that hold the luck, so renumbering them would hand one
    // kind's stored remainder to another.
    enum Kind { kEquipment, kParts, kSplinters };
    // Draws without a random number: percentages add up, and each time the sum reaches 100 the try
    // succeeds and the rest is carried over. The caller must have taken the payment already, as a
    // product is given either way.
    static synthesis_result_struct Try(Player& player, Kind kind, const StackItems& materials,
                                       const stack_item_struct& success, const stack_item_struct& failure,
                                       std::uint64_t percent) {
        constexpr std::int64_t kAll = kWhole, kFirst = kAll / 2;
        auto& luck = player.belongings.flags[OwnFlags::kSynthesisLuck][kind];
        // The stored luck is the carried sum less 50, so an untouched flag of 0 counts as half a
        // success. At 50 percent the first try reaches 100 and succeeds, leaving -50; the second
        // reaches only 50 and fails, leaving 0, where it began. At 100 percent a try cannot fail,
        // and at 0 it cannot succeed, since the carried sum lies between 0 and 99.
        const std::int64_t now = kFirst + luck + static_cast<std::int64_t>(percent);
        const bool isSuccess = now >= kAll;
        luck = now % kAll - kFirst;
        const stack_item_struct& product = isSuccess ? success : failure;
        player.belongings.Give(product.itemcode, product.count);
        return {static_cast<std::uint32_t>(isSuccess ? 0 : Result::error_product_fail), materials, {product}};
    }

    // One kind of seal makes success certain, another brings its own percentage in place of the
    // row's. Without a seal, or with one of any other effect, the row's rate holds.
    static std::uint64_t ChanceOf(const Conversion& row, Ptr<const NorwendData::StackItem> seal) {
        using Effect = enum_stackeditem_effect_type;
        return seal && seal->effectType == Effect::recycle_equipment         ? kWhole
               : seal && seal->effectType == Effect::recycle_equipment_beast ? seal->effectParam
                                                                             : row.greatSuccessRate;
    }
    // Several products can come from one request, each with its own draw. The first piece's group
    // selects the row, and a success or failure code of 0 leaves the choice within the group to
    // AnyOf.
    void OnEquipment(Player& player, std::uint64_t success, std::uint64_t failure, const StackItems& pieces,
                     const StackItems& extra) {
        const auto& tables = WorldTables();
        const auto first = pieces.empty() ? nullptr : tables.ItemTable.Find(pieces.front().itemcode);
        const auto row = first ? tables.StackedItemConvertTable.Find(first->groupId) : nullptr;
        std::uint32_t count = 0;
        for (const auto& piece : pieces)
            count += piece.count;
        // Rounded down: 6 pieces at 3 each make 2 products, and a price of 100 then comes to 200
        // gold. It is 0 without a row or a required number, so the check of products below also
        // guarantees that row can be dereferenced afterwards.
        const std::uint32_t products = row && row->requiredNumber ? count / row->requiredNumber : 0;
        StackItems costs = pieces;
        costs.insert(costs.end(), extra.begin(), extra.end());
        if (row)
            costs.push_back(GoldOf(std::uint64_t{row->price} * products));
        if (!products || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_recycle_equipment({{Result::error_injustice_param, {}, {}}});
        // Only the first of the extras sets the chance, though all of them are part of the costs.
        const auto seal = extra.empty() ? nullptr : tables.StackedItemTable.Find(extra.front().itemcode);
        const std::uint64_t percent = ChanceOf(*row, seal);
        std::vector<synthesis_result_struct> results;
        for (std::uint32_t i = 0; i < products; ++i) {
            const std::uint64_t better = success ? success : AnyOf(tables.ItemTable, row->outGroupId);
            const std::uint64_t same = failure ? failure : AnyOf(tables.ItemTable, row->inGroupId);
            // The pieces go into the first result only, so that the reply doesn't list them again
            // for each product.
            results.push_back(Try(player, kEquipment, i ? StackItems() : pieces, {better, 1}, {same, 1}, percent));
        }
        player.sender.A2C_response_recycle_equipment(results);
    }

    // Parts that he neither uses nor likes, of one group.
    void OnParts(Player& player, const std::vector<serial_item_struct>& parts, std::uint64_t success,
                 std::uint64_t failure) {
        const auto& tables = WorldTables();
        Belongings& owned = player.belongings;
        const auto first = parts.empty() ? nullptr : tables.NorwendPartsTable.Find(parts[0].itemcode);
        const auto row = first ? tables.NorwendPartsConvertTable.Find(first->groupId) : nullptr;
        // Holds just the serials that pass every test below. As a set it also drops repeats, so a
        // size equal to that of parts proves that each part qualifies and none was named twice:
        // the same serial sent twice gives 1 against 2 and is refused.
        std::set<std::uint32_t> serials;
        StackItems materials;
        for (const auto& [code, serial] : parts) {
            const auto* part = owned.FindPart(serial);
            const auto& fitted = owned.wagon.equipparts;
            const bool isFitted = std::any_of(fitted.begin(), fitted.end(),
                                              [serial = serial](const auto& other) { return other.serial == serial; });
            // Looked up by the code of the part he owns, not by the one that was sent along with
            // the serial.
            const auto data = part ? tables.NorwendPartsTable.Find(part->code) : nullptr;
            if (data && data->groupId == first->groupId && !part->favorite && !isFitted)
                serials.insert(serial);
            AddTo(materials, code, 1);
        }
        const auto isOf = [&](std::uint64_t code, std::uint64_t group) {
            const auto product = tables.NorwendPartsTable.Find(code);
            return product && product->groupId == group;
        };
        // The gold must stay the last condition: the chain stops at the first one that refuses, so
        // nothing is paid for a request that fails elsewhere. The failure product is checked only
        // below 100 percent, since Try can't hand it out otherwise.
        if (!row || parts.size() != row->requiredNumber || serials.size() != parts.size() ||
            !isOf(success, row->outGroupId) || (row->successRate < kWhole && !isOf(failure, row->inGroupId)) ||
            !owned.TakeAll({GoldOf(row->price)}))
            return player.sender.A2C_response_recycleitem({{Result::error_injustice_param, {}, {}}});
        // Every serial was found above and is distinct, so FindPart still finds each one here; a
        // repeated serial would already have been removed by its first turn.
        for (const auto& part : parts)
            owned.Remove(owned.FindPart(part.serial)->code, part.serial);
        player.sender.A2C_response_recycleitem(
            {Try(player, kParts, materials, {success, 1}, {failure, 1}, row->successRate)});
    }

    // A failed draw yields something as well: success comes in the row's greatSuccessValueCount,
    // failure in its successValueCount. The first material's group selects the row.
    void OnSplinters(Player& player, std::uint64_t success, std::uint64_t failure, const StackItems& materials) {
        const auto item = materials.empty() ? nullptr : WorldTables().StackedItemTable.Find(materials.front().itemcode);
        const auto row = item ? WorldTables().StackedItemConvertTable.Find(item->groupId) : nullptr;
        StackItems costs = materials;
        if (row)
            costs.push_back(GoldOf(row->price));
        if (!row || !WorldTables().ItemTable.Find(success) || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_ex_equipment_piece_synthesis({{Result::error_injustice_param, {}, {}}});
        player.sender.A2C_response_ex_equipment_piece_synthesis(
            {Try(player, kSplinters, materials, {success, row->greatSuccessValueCount},
                 {failure, row->successValueCount}, row->greatSuccessRate)});
    }

    // No chance is involved here. As with OnItems, a refused recipe doesn't stop those after it,
    // and the results keep the order of the recipes.
    void OnReinforce(Player& player, const std::vector<reinforce_recipe_struct>& recipes) {
        std::vector<reinforce_result_struct> results;
        for (const auto& recipe : recipes) {
            const auto row = WorldTables().PartialData3->StackedItemReinforceTable.Find(recipe.code);
            StackItems costs = recipe.material_items;
            if (row)
                costs.push_back(GoldOf(row->price));
            if (!row || !player.belongings.TakeAll(costs)) {
                results.push_back({Result::error_injustice_param, {}, {}});
                continue;
            }
            player.belongings.Give(recipe.result_item.itemcode, recipe.result_item.count);
            results.push_back({0, recipe.material_items, recipe.result_item});
        }
        player.sender.A2C_response_reinforce_item(results);
    }

    // ---- Conversions

    void OnAnima(Player& player, std::uint32_t code, std::uint64_t target, const StackItems& costs) {
        // Stays 0 if no row has this code, which refuses the request before the costs are taken.
        // If several rows share the code, the last one counts.
        std::uint32_t count = 0;
        for (const auto& row : WorldTables().PartialData->ItemConvertTable)
            if (row.code == code)
                count = row.successValue;
        if (!count || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_item_convert(Result::error_itemconvert_srcitem, 0, {}, code, target,
                                                           costs);
        player.belongings.Give(target, count);
        player.sender.A2C_response_item_convert(0, 0, {{target, count}}, code, target, costs);
    }
    // Everything to be made is worked out before the items are taken, and if no row fits, made
    // stays empty and the request is refused with nothing lost.
    void OnSimple(Player& player, const StackItems& items) {
        StackItems made;
        // Only whole lots count: 7 items at 3 for 2 are two lots and make 4. A row with a
        // beforeItemCount of 0 is skipped, as it would divide by zero. An item that matches
        // several rows yields the product of each.
        for (const auto& item : items)
            for (const auto& row : WorldTables().PartialData2->ItemSimpleConvertTable)
                if (row.beforeItemCode == item.itemcode && row.beforeItemCount)
                    AddTo(made, row.afterItemCode, item.count / row.beforeItemCount * row.afterItemCount);
        if (made.empty() || !player.belongings.TakeAll(items))
            return player.sender.A2C_response_item_simple_convert(Result::error_less_item, items, {});
        for (const auto& item : made)
            player.belongings.Give(item.itemcode, item.count);
        player.sender.A2C_response_item_simple_convert(0, items, made);
    }

    // The client asks for the lotteries again once the player has read what became of his things.
    void OnLotteries(Player& player) {
        // Reading the flag also clears it; otherwise the request that follows the player's reading
        // would bring the same news again, without end. The flag belongs to no single player, so
        // whoever asks first uses it up.
        if (!std::exchange(players.haveThingsExpired, false))
            return;
        constexpr std::uint64_t kSprout = 3'000'000'001, kBloom = 3'000'000'002;
        // Matches the first list of the reply, what has been converted. The second list only
        // announces what is to come, so nothing is given for it.
        player.belongings.Give(kBloom, 2);
        player.sender.A2C_response_item_auto_convert({{1, {kSprout, 4}, {kBloom, 2}}},
                                                     {{2, {kSprout, 6}, {kBloom, 3}}});
    }
    void Expire() { players.haveThingsExpired = true; }

    // Shared by all groups, tables and players, so the turns within one group may skip members
    // when other picks come between.
    std::size_t made_ = 0;
};
TOPIC(Syntheses);

}  // namespace LocalWorld
