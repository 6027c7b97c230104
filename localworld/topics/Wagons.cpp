/*
 * Changes a player's wagon in his belongings at the client's request: a handler checks the request
 * against what he owns and the master tables, changes the belongings in place and answers, and
 * most end in Tell, which shows the new state to him and those around. Upgrades pass through Find,
 * which binds references to the stored item, Pay, which takes the price, and Become, which swaps
 * the code. A timed upgrade lives in the item's own start and end times, from which Jobs derives
 * the feeds. Evolve starts a timed upgrade only while no other runs, so one upgradePaid per player
 * holds the refund.
 */
#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Costs.h"
#include "localworld/Facilities.h"
#include "localworld/Mana.h"
#include "localworld/Topic.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StackItem.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/enum_evolution_type.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/evolution_item_struct.h"
#include "protocol/feed_struct.h"
#include "protocol/field_another_norwend_information_struct.h"
#include "protocol/norwend_facility_diff_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "protocol/setting_norwend_parts_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;
using Token = enum_item_code_token;

// The players' wagons: what they look like, which facilities stand inside and what these yield, how they grow, and
// mana.
class Wagons : public Topic {
public:
    explicit Wagons(Players& players) : Topic(players, "wagon") {
        On(&DispatcherServer::C2A_request_set_norwend_parts, &Wagons::OnParts);
        On(&DispatcherServer::C2A_request_set_norwend_parts_invisibleflag, &Wagons::OnHidePart);
        On(&DispatcherServer::C2A_request_change_norwend_body, &Wagons::OnBody);
        On(&DispatcherServer::C2A_request_change_norwend_cover, &Wagons::OnCover);
        On(&DispatcherServer::C2A_request_equip_norwend_exterior, &Wagons::OnExterior);
        On(&DispatcherServer::C2A_request_get_norwend_exterior, &Wagons::OnLooks);
        On(&DispatcherServer::C2A_request_set_norwend_exterior, &Wagons::OnSaveLook);
        On(&DispatcherServer::C2A_request_change_norwend_exterior_description, &Wagons::OnNameLook);

        On(&DispatcherServer::C2A_request_set_norwend_facility, &Wagons::OnFacilities);
        On(&DispatcherServer::C2A_request_receive_facility_bounty, &Wagons::OnCollect);
        On(&DispatcherServer::C2A_request_get_timeunit_lottery_pack, &Wagons::OnWheel);

        On(&DispatcherServer::C2A_request_evolution, &Wagons::OnEvolution);
        On(&DispatcherServer::C2A_request_evolution_usestone, &Wagons::OnEvolutionByStones);
        On(&DispatcherServer::C2A_request_check_evolution, &Wagons::OnFinish);
        On(&DispatcherServer::C2A_request_cancel_evolution, &Wagons::OnCancel);
        On(&DispatcherServer::C2A_request_stackeditem_shortening_evolution, &Wagons::OnShorten);
        // Running upgrades are worked out anew from the belongings when these events are raised,
        // so no list of feeds has to be kept in step. Pass raises OnHurry itself, after it has
        // moved the times.
        players.OnFeeds.Add(this, &Wagons::AddFeeds);
        players.OnHurry.Add(this, &Wagons::TellJobs);

        On(&DispatcherServer::C2A_request_recovery_mana, &Wagons::OnMana);
        On(&DispatcherServer::C2A_request_use_stackeditem, &Wagons::OnUse);

        LineForConnected("experience COUNT", "everybody's wagon has learnt so much more", &Wagons::Learn);
        LineForConnected("build", "everybody's store is being enlarged", &Wagons::Enlarge);
        LineForConnected("hours COUNT", "so much time has passed for all that is made aboard", &Wagons::Pass);
    }

private:
    using Result = enum_result_state;
    using Part = equip_norwend_parts_struct;

    // The whole wagon, once its owner knows of the things that it is made of; and what others see of it.
    void Tell(Player& player) {
        const auto& wagon = player.belongings.wagon;
        player.TellChanges();
        player.sender.A2C_update_self_norwend(player.ObjectId(), wagon);
        // The owner is skipped because he has just been sent the whole wagon; the others get just
        // the codes, the facility level and the fitted parts.
        for (Player* other : players.Around(player))
            if (other != &player)
                other->sender.A2C_update_another_norwend(player.ObjectId(),
                                                         {wagon.main_body_code, wagon.main_cover_code,
                                                          Facilities::LevelOf(player.belongings), wagon.equipparts});
    }

    // ---- Outside

    static auto Fitted(Belongings& owned, std::uint32_t serial) {
        // The result points into equipparts, so fitting or removing a part makes it stale. A
        // serial that isn't fitted gives end(), which callers have to test for.
        auto& parts = owned.wagon.equipparts;
        return std::find_if(parts.begin(), parts.end(), [=](const Part& part) { return part.serial == serial; });
    }
    // Who moves a part tells neither its code nor whether it is hidden.
    static void Fit(Belongings& owned, Part part) {
        // FindPart's result is used unchecked, so callers must first make sure that the player
        // owns the serial, as OnParts and OnExterior do.
        part.code = owned.FindPart(part.serial)->code;
        // A part that is already fitted is overwritten in place, which keeps its serial in the
        // list once and lets the hidden flag outlive the move.
        if (const auto known = Fitted(owned, part.serial); known != owned.wagon.equipparts.end()) {
            part.invisible = known->invisible;
            *known = part;
        } else {
            owned.wagon.equipparts.push_back(part);
        }
    }
    void OnParts(Player& player, const std::vector<setting_norwend_parts_struct>& changes) {
        Belongings& owned = player.belongings;
        // The whole list is checked before the first change, so one serial that he doesn't own
        // leaves the wagon as it was. With part 7 owned and 9 not, a request to attach 7 and
        // detach 9 does neither. Serial 0 passes, as it names no part.
        const bool areKnown = std::all_of(changes.begin(), changes.end(), [&](const auto& change) {
            return !change.parts.serial || owned.FindPart(change.parts.serial);
        });
        // Attaching needs both the flag and a serial; a known change without either of them falls
        // through to removal by serial.
        for (const auto& [attach, part] : changes)
            if (areKnown && part.serial && attach)
                Fit(owned, part);
            else if (areKnown)
                std::erase_if(owned.wagon.equipparts,
                              [serial = part.serial](const Part& other) { return other.serial == serial; });
        player.sender.A2C_response_set_norwend_parts(areKnown ? 0 : Result::error_invalid, changes);
        // Sent after a refusal too, so that the client gets the parts as they really stand next to
        // the echo of its own request.
        Tell(player);
    }
    void OnHidePart(Player& player, std::uint32_t serial, std::uint32_t invisible) {
        const auto part = Fitted(player.belongings, serial);
        if (part != player.belongings.wagon.equipparts.end())
            part->invisible = invisible;
        Tell(player);
    }

    static bool SetBody(Belongings& owned, std::uint32_t serial) {
        const auto* body = owned.FindOther(serial);
        // The serial has to belong to an owned item whose code is that of a body; otherwise the
        // old body stays and the caller must leave the rest alone. Serial and code are set
        // together because the client is sent the code while the item is known by its serial.
        if (!body || DataUtility::ToCodeToken(body->itemcode) != Token::norwend_body)
            return false;
        owned.wagon.main_body_serial = serial;
        owned.wagon.main_body_code = body->itemcode;
        return true;
    }
    // The parts come off with the old one, and the client fits them again.
    void OnBody(Player& player, std::uint32_t serial) {
        if (SetBody(player.belongings, serial))
            player.belongings.wagon.equipparts.clear();
        Tell(player);
    }
    static void SetCover(Belongings& owned, std::uint64_t code) {
        // Code 0 is stored without a lookup. Another code has to be in the cover table, or the old
        // cover stays.
        if (!code || WorldTables().PartialData->NorwendCoverTable.Find(code))
            owned.wagon.main_cover_code = code;
    }
    void OnCover(Player& player, std::uint64_t code) {
        SetCover(player.belongings, code);
        Tell(player);
    }
    void OnExterior(Player& player, std::uint64_t body, std::uint64_t cover, const std::vector<Part>& parts) {
        Belongings& owned = player.belongings;
        // Everything hangs on the body: if it is refused, cover and parts stay as they were, and
        // Tell repeats the old look.
        if (SetBody(owned, static_cast<std::uint32_t>(body))) {
            SetCover(owned, cover);
            // With the list emptied first, Fit finds no earlier entry, so the hidden flags come
            // from the request and not from the old look. Parts that he no longer owns are left
            // out, and the others are still fitted.
            owned.wagon.equipparts.clear();
            for (const Part& part : parts)
                if (owned.FindPart(part.serial))
                    Fit(owned, part);
        }
        Tell(player);
    }

    // ---- Saved looks

    using Look = norwend_exterior_slot_struct;
    // LooksOf puts this mark behind the description of a look without a body, and OnSaveLook takes
    // it off again, so both have to use the same text.
    static constexpr std::string_view kEmpty = " (empty)";  // whoever loads it has a bare wagon
    static std::vector<Look>& LooksOf(Player& player) {
        constexpr std::uint32_t kLooks = 3;
        auto& looks = player.aboard.looks;
        // Missing slots are made on first use. The size is read after the new look is in, so slots
        // count from 1: the first is slot 1, "Look 1".
        while (looks.size() < kLooks) {
            Look& look = looks.emplace_back();
            look.slot = static_cast<std::uint32_t>(looks.size());
            look.description = "Look " + std::to_string(look.slot);
        }
        // Runs on each call, so the test for the mark keeps it from piling up: "Look 2" turns into
        // "Look 2 (empty)" once and then stays so.
        for (Look& look : looks)
            if (!look.body && !look.description.ends_with(kEmpty))
                look.description += kEmpty;
        return looks;
    }
    static Look* FindLook(Player& player, std::uint32_t slot) {
        auto& looks = LooksOf(player);
        // Slots count from 1 and the index from 0. Slot 0 wraps round to the largest unsigned
        // value and fails the same comparison as slot 4 does with three looks.
        return slot - 1 < looks.size() ? &looks[slot - 1] : nullptr;
    }
    void OnLooks(Player& player) { player.sender.A2C_response_get_norwend_exterior(LooksOf(player)); }
    void OnSaveLook(Player& player, const Look& told) {
        Look* look = FindLook(player, told.slot);
        if (!look)
            return player.sender.A2C_response_set_norwend_exterior(Result::error_invalid, told);
        *look = told;
        // A description taken over from an empty slot may still end in the mark, which would be
        // wrong once the look has a body. If it has none, the next LooksOf adds the mark again.
        if (look->description.ends_with(kEmpty))
            look->description.resize(look->description.size() - kEmpty.size());
        player.sender.A2C_response_set_norwend_exterior(0, *look);
    }
    void OnNameLook(Player& player, std::uint32_t slot, const std::string& description) {
        Look* look = FindLook(player, slot);
        if (look)
            look->description = description;
        player.sender.A2C_response_change_norwend_exterior_description(look ? 0 : Result::error_invalid, slot,
                                                                       description);
    }

    // ---- Inside. All of it is done, or nothing.

    void OnFacilities(Player& player, const std::vector<setting_norwend_facility_struct>& settings) {
        Belongings& owned = player.belongings;
        // A full copy, taken before the first change, since a later setting may fail when earlier
        // ones have already been carried out.
        const auto before = owned.wagon.facilities;
        bool isDone = true;
        // The settings run in the order given, so a place can be cleared by one and filled by the
        // next. After the first failure nothing more is installed; storing goes on, but the copy
        // below undoes that as well.
        for (const auto& [attach, serial, place] : settings)
            if (attach)
                isDone = isDone && Facilities::Install(owned, serial, place);
            else
                Facilities::Store(owned, serial);
        if (!isDone)
            owned.wagon.facilities = before;
        // Looked up after the facilities may have been put back, because the copy replaces the
        // entries and a pointer from before would be stale.
        if (auto* wheel = Facilities::FindKind(owned, Effect::daily_roulette))
            wheel->time = player.aboard.nextDraw;  // which doesn't turn sooner in another place
        player.sender.A2C_response_set_norwend_facility(isDone ? 0 : Result::error_invalid, settings);
        Tell(player);
        // Compares numbers, so storing one facility and installing another in the same request
        // doesn't count as a deed, and neither does a failed request, whose list is back at its
        // old size.
        if (owned.wagon.facilities.size() > before.size())
            players.OnDeed.Raise(player, quest_clear_type::set_facility_effecttype, 0, 1);
    }

    using Effect = enum_norwendfacility_effect_type;
    // The code of what a facility digs, or 0 for one that digs nothing; OnCollect relies on that 0
    // to pass over the others.
    static std::uint64_t YieldOf(const Facilities::Row& row) {
        return row.effectType == Effect::gold_digging_expansion      ? DataUtility::TokenToCode(Token::gold)
               : row.effectType == Effect::crystal_digging_expansion ? DataUtility::TokenToCode(Token::crystal)
                                                                     : 0;
    }
    void OnCollect(Player& player, const std::vector<std::uint32_t>& serials) {
        std::vector<norwend_facility_diff_struct> changes;
        for (auto& digging : player.belongings.wagon.facilities) {
            // The test of effectTime also protects the division below from zero. A facility that
            // wasn't asked for is passed over, so an empty request collects nothing.
            const auto row = Facilities::RowOf(player.belongings, digging.serial);
            if (!row || !YieldOf(*row) || !row->effectTime || !Contains(serials, digging.serial))
                continue;
            const auto before = digging;
            const std::uint64_t time = Now();
            // Times are in milliseconds and effectTime is in seconds, hence the factor 1000. With
            // effectValue 10 and effectTime 60, 90 seconds give 10 * 90000 / 60000 = 15. A
            // basevalue of 5 makes that 20, which is then cut to effectStackLimit.
            const std::uint64_t found = row->effectValue * (time - digging.time) / (row->effectTime * 1000ull);
            player.belongings.Give(YieldOf(*row), static_cast<std::uint32_t>(std::min<std::uint64_t>(
                                                      found + digging.basevalue, row->effectStackLimit)));
            // Counting starts again from the very time used in the sum, so no stretch is paid
            // twice, and basevalue goes to 0 because it has just been handed out.
            digging.time = time;
            digging.basevalue = 0;
            changes.push_back({digging, before});
        }
        if (!changes.empty())
            player.sender.A2C_update_norwend_facility(changes);
    }

    // It turns once a day.
    void OnWheel(Player& player) {
        constexpr std::uint64_t kPrizes[] = {2'000'000'010, 8'000'000'001, 5'000'000'003, 8'000'000'690};
        auto* wheel = Facilities::FindKind(player.belongings, Effect::daily_roulette);
        // Having no wheel and coming too early get the same answer.
        if (!wheel || wheel->time > Now())
            return player.sender.A2C_response_get_timeunit_lottery_pack(Result::error_time_expired, 0, {}, {});
        // Copied before the wheel changes, because the client is sent the new and the old state as
        // a pair.
        const auto before = *wheel;
        const auto row = Facilities::RowOf(player.belongings, wheel->serial);
        wheel->basevalue = row->effectTime;
        // The next turn is noted in the facility and with the player. OnFacilities writes the
        // player's copy back into the wheel, so taking it out and installing it again doesn't
        // shorten the wait. An effectTime of 3600 puts it 3,600,000 ms ahead.
        wheel->time = player.aboard.nextDraw = Now() + row->effectTime * 1000ull;
        bought_lottery_pack_item prize;
        // Prizes come in fixed order and start over after the last: a counter of 5 gives 5 % 4 =
        // 1, the second entry.
        prize.item_code = kPrizes[turns_++ % std::size(kPrizes)];
        prize.item_count = 2;
        player.belongings.Give(prize.item_code, prize.item_count);
        player.sender.A2C_update_norwend_facility({{*wheel, before}});
        player.sender.A2C_response_get_timeunit_lottery_pack(0, row->code, {prize}, {});
    }

    // ---- What facilities and parts become. Parts change at once, facilities take their time.

    struct Thing {
        // These refer to the stored item itself, so writing to them changes the inventory, even
        // through a const Thing. They hold only as long as the item stays where it is in memory.
        std::uint64_t &code, &startedAt, &endsAt;
        // A next of 0 means that there is no further step, and seconds of 0 that the change
        // happens at once.
        std::uint64_t next = 0, seconds = 0, level = 0;
        std::uint32_t cost = 0;
    };
    // The stored item has to carry both the serial and the code that the client names, so a
    // request for a stage already left behind finds nothing. A part's next code is passed on
    // unchecked and may be 0, which Evolve tests; a facility without a row for its next stage
    // gives no Thing at all.
    static std::optional<Thing> Find(Belongings& owned, std::uint64_t code, std::uint32_t serial) {
        const auto& tables = WorldTables();
        if (DataUtility::ToCodeToken(code) == Token::norwend_parts) {
            auto* part = owned.FindPart(serial);
            const auto row = part && part->code == code ? tables.NorwendPartsTable.Find(code) : nullptr;
            if (row)
                return Thing{part->code, part->evolution_startd_at, part->evolution_expird_at, row->evolutionCode, 0,
                             0,          row->evolutionCostCode};
        } else if (auto* item = owned.FindOther(serial); item && item->itemcode == code) {
            const auto row = tables.NorwendFacilityTable.Find(code);
            const auto next = row ? tables.NorwendFacilityTable.Find(row->evolutionCode) : nullptr;
            if (next)
                return Thing{
                    // Time and cost come from the row of the present stage, but the wagon level
                    // needed comes from the row of the next.
                    item->itemcode,     item->evolution_startd_at,         item->evolution_expird_at, next->code,
                    row->evolutionTime, next->evolitionUnlockNorwendLevel, row->evolutionCostCode};
        }
        return {};
    }

    static bool IsInPreset(const Player& player, std::uint32_t serial) {
        for (const auto& preset : player.battler.presets)
            for (const auto& part : preset.parts)
                if (part.serial == serial)
                    return true;
        return false;
    }
    // Parts that he neither uses nor likes.
    static std::vector<std::uint32_t> SpareParts(Player& player, std::uint64_t code, std::uint32_t evolving) {
        Belongings& owned = player.belongings;
        std::vector<std::uint32_t> spare;
        // The part being upgraded is left out, or it could be used up as its own material.
        for (const auto& part : owned.inventory.norwendparts.parts)
            if (part.code == code && part.serial != evolving && !part.favorite && !IsInPreset(player, part.serial) &&
                Fitted(owned, part.serial) == owned.wagon.equipparts.end())
                spare.push_back(part.serial);
        return spare;
    }
    // Stones may stand in for whatever can be counted. Returns what he has paid, or nothing where he has too little.
    static std::optional<StackItems> Pay(Player& player, const Thing& thing, std::uint32_t serial,
                                         std::uint32_t campaign, bool withStones) {
        Belongings& owned = player.belongings;
        StackItems items;
        std::vector<serial_item_struct> parts;
        for (const auto& cost : WorldTables().EvolutionCostTable.Find(thing.cost)) {
            const std::int32_t token = DataUtility::ToCodeToken(cost.itemCode);
            if (token != Token::norwend_parts) {
                // Costs are gathered by item code first, so that the counted part of the price can
                // be taken in one go further down. The campaign reduces crystal and nothing else.
                AddTo(items, cost.itemCode,
                      token == Token::crystal ? static_cast<std::uint32_t>(ReducedPrice(cost.count, campaign))
                                              : cost.count);
                continue;
            }
            const auto spare = SpareParts(player, cost.itemCode, serial);
            // Leaves before anything has been taken; parts are merely noted here and removed at
            // the end.
            if (spare.size() < cost.count)
                return {};
            for (std::uint32_t i = 0; i < cost.count; ++i)
                parts.push_back({cost.itemCode, spare[i]});
        }
        std::uint32_t stones = 0;
        for (auto& item : items)
            if (const std::uint32_t held = owned.CountOf(item.itemcode); withStones && held < item.count) {
                // What he lacks is priced in stones and the rest is still paid in kind. With 10
                // needed, 5 held and a stonePrice of 0.5, he pays the 5 and ceil(2.5) = 3 stones.
                // An item without a positive stonePrice can't be replaced, and the whole payment
                // fails.
                const auto row = WorldTables().StackedItemTable.Find(item.itemcode);
                if (!row || row->stonePrice <= 0)
                    return {};
                stones +=
                    static_cast<std::uint32_t>(std::ceil(row->stonePrice * static_cast<float>(item.count - held)));
                item.count = held;
            }
        // Added after the loop, because a new entry in items could upset the iteration.
        AddTo(items, DataUtility::TokenToCode(Token::stone), stones);
        const StackItems& held = owned.inventory.stackitem.stackitems;
        // A copy from before the payment, while held refers to the live stacks. After TakeAll the
        // difference is what was paid: a stack that went from 50 to 38 gives 12. Entries are
        // paired by position, so TakeAll must not reorder or drop stacks.
        StackItems paid = held;
        if ((items.empty() && parts.empty()) || !owned.TakeAll(items))
            return {};
        for (std::size_t i = 0; i < paid.size(); ++i)  // which tells bought stones from others
            paid[i].count -= held[i].count;
        std::erase_if(paid, [](const auto& item) { return !item.count; });
        // Parts go last, once TakeAll has succeeded, so a shortage of counted items costs him no
        // parts.
        for (const auto& part : parts) {
            owned.Remove(part.itemcode, part.serial);
            AddTo(paid, part.itemcode, 1);
        }
        return paid;
    }

    void OnEvolution(Player& player, std::uint64_t code, std::uint32_t serial, std::uint32_t campaign) {
        // For codes of other kinds this handler sends no answer.
        const std::int32_t token = DataUtility::ToCodeToken(code);
        if (token == Token::norwend_parts || token == Token::norwend_facilities)
            Evolve(player, code, serial, campaign, false);
    }
    void OnEvolutionByStones(Player& player, std::uint64_t code, std::uint32_t serial, std::uint32_t campaign) {
        Evolve(player, code, serial, campaign, true);
    }
    void Evolve(Player& player, std::uint64_t code, std::uint32_t serial, std::uint32_t campaign, bool withStones) {
        Belongings& owned = player.belongings;
        const auto before = Find(owned, code, serial);
        // There must be a next stage, no upgrade of this item under way and a wagon level that is
        // high enough. A timed upgrade also needs all others to be finished, while an instant one
        // may happen beside a running job.
        const bool isPossible = before && before->next && !before->endsAt &&
                                before->level <= Facilities::LevelOf(owned) &&
                                (!before->seconds || Jobs(owned).empty());
        // Pay takes the items as it succeeds, so it has to come after every other check. The
        // answer below then tells a broken rule from a lack of items.
        const auto paid = isPossible ? Pay(player, *before, serial, campaign, withStones) : std::nullopt;
        if (!paid)
            return player.sender.A2C_response_evolution(isPossible ? Result::error_less_item : Result::error_invalid,
                                                        code, serial, enum_evolution_type::normal, 0, 0);
        // Nothing may be read through the references in before from here on. The item itself is
        // still there, as SpareParts never offers it as material.
        const auto thing = Find(owned, code, serial);  // others are gone, and it may lie elsewhere
        if (thing->seconds) {
            thing->startedAt = Now();
            thing->endsAt = thing->startedAt + thing->seconds * 1000;
            // Kept for OnCancel, which gives back exactly this. An instant upgrade stores nothing,
            // since it can't be cancelled.
            player.upgradePaid = *paid;
        } else {
            Become(owned, *thing, serial);
        }
        player.sender.A2C_response_evolution(0, code, serial, enum_evolution_type::normal, thing->startedAt,
                                             thing->endsAt);
        for (const auto& job : Jobs(owned))
            player.sender.A2C_update_feed({}, {job});
        Tell(player);
    }
    static void Become(Belongings& owned, const Thing& thing, std::uint32_t serial) {
        // An end time of 0 is what marks an item as idle for Jobs, Evolve and OnCancel.
        thing.startedAt = thing.endsAt = 0;
        thing.code = thing.next;
        // A fitted part has its own copy of the code in the wagon, which would go on showing the
        // old stage. The token test keeps a facility from changing a part that happens to have the
        // same serial.
        if (const auto part = Fitted(owned, serial);
            part != owned.wagon.equipparts.end() && DataUtility::ToCodeToken(thing.next) == Token::norwend_parts)
            part->code = thing.next;
    }

    // What is being enlarged, as the player sees it beside the view.
    static std::vector<feed_struct> Jobs(const Belongings& owned) {
        // Returns copies made from the items' times, so callers may finish or cancel an upgrade
        // while they go through the list.
        std::vector<feed_struct> jobs;
        for (const auto& item : owned.inventory.another.items)
            if (item.evolution_expird_at) {
                // The id is the same for whichever facility is growing, which suits a single
                // running job.
                const std::uint32_t id = DataUtility::GenerateFeedId(enum_feed_category::timer,
                                                                     enum_feed_type::strength_norwend_facility, 0);
                jobs.push_back({{id, enum_feed_status::running},
                                item.serial,
                                item.itemcode,
                                item.evolution_startd_at,
                                item.evolution_expird_at,
                                0,
                                ""});
            }
        return jobs;
    }
    void AddFeeds(Player& player, std::vector<feed_struct>& feeds) {
        std::ranges::copy(Jobs(player.belongings), std::back_inserter(feeds));
    }
    void TellJobs(Player& player) { player.sender.A2C_update_feed(Jobs(player.belongings), {}); }
    void End(Player& player, feed_struct job) {
        // The job is a copy, so marking it deleted touches just the message and not the item.
        job.feed_base.status = enum_feed_status::deleted;
        player.sender.A2C_update_feed({job}, {});
    }

    // Whatever is asked for and ready; without a name, all that is. The wagon rises by it.
    void OnFinish(Player& player, const std::vector<evolution_item_struct>& asked) {
        inventory_struct made;
        made.another.limit = player.belongings.inventory.another.limit;
        std::uint32_t learnt = 0;
        for (const auto& job : Jobs(player.belongings)) {
            const auto isAsked = [&](const auto& item) { return item.serial == job.serial; };
            // Passes over what still runs and, if the client gave names, what it didn't name.
            if (job.expired_at > Now() || (!asked.empty() && std::none_of(asked.begin(), asked.end(), isAsked)))
                continue;
            const Thing thing = *Find(player.belongings, job.code, job.serial);
            // Has to come before Become: thing.code refers to the stored code, which would by then
            // be that of the next stage.
            learnt += Facilities::ExperienceOfUpgrade(*WorldTables().NorwendFacilityTable.Find(thing.code));
            Become(player.belongings, thing, job.serial);
            made.flag = 1u << enum_inventory_type::another;
            // Copied after Become, so the client gets the item with its new code and cleared
            // times.
            made.another.items.push_back(*player.belongings.FindOther(job.serial));
            End(player, job);
        }
        player.sender.A2C_response_check_evolution(made);
        // One sum for all that was finished together. Learn also sends the wagon on through Tell.
        if (learnt)
            Learn(player, learnt);
    }
    void OnCancel(Player& player, std::uint64_t code, std::uint32_t serial) {
        const auto thing = Find(player.belongings, code, serial);
        const bool isRunning = thing && thing->endsAt;
        // The feed is ended before the times are cleared, because afterwards Jobs would no longer
        // list it.
        for (const auto& job : Jobs(player.belongings))
            if (isRunning && job.serial == serial)
                End(player, job);
        if (isRunning) {
            thing->startedAt = thing->endsAt = 0;
            // The exchange empties the stored payment as it is read, so it can be given back just
            // once.
            for (const auto& item : std::exchange(player.upgradePaid, {}))
                player.belongings.Give(item.itemcode, item.count);
        }
        player.sender.A2C_response_cancel_evolution(isRunning ? 0 : Result::error_invalid, code, serial);
        if (isRunning)
            Tell(player);
    }

    void OnShorten(Player& player, std::uint64_t code, std::uint32_t serial, const StackItems& costs) {
        const auto thing = Find(player.belongings, code, serial);
        std::uint64_t seconds = 0;
        for (const auto& item : costs)
            seconds += SecondsSavedBy(item, enum_stackeditem_effect_type::reduction_time_norwend_facility);
        // TakeAll stands last because it already takes the items: with no running upgrade, or with
        // items that save no time, he keeps them.
        if (!thing || !thing->endsAt || !seconds || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_stackeditem_shortening_evolution(Result::error_less_item, code, serial,
                                                                               costs, 0);
        // The inner min keeps the unsigned subtraction from wrapping, and the max stops at the
        // present: 15 minutes saved on 10 remaining end it now. The item still waits for OnFinish
        // to change its code.
        thing->endsAt = std::max(Now(), thing->endsAt - std::min(thing->endsAt, seconds * 1000));
        player.sender.A2C_response_stackeditem_shortening_evolution(0, code, serial, costs, thing->endsAt);
        TellJobs(player);
        Tell(player);
    }

    // ---- Mana

    // Some times a day.
    bool Refill(Player& player, std::uint64_t count) {
        auto& mana = player.belongings.wagon.mana;
        // Bought recoveries and used items count against the same limit. With a limit of 3, counts
        // 0 to 2 pass and 3 is refused.
        if (mana.mana_recovery_count >= WorldSetting("MANA_RECOVERY_COUNT_LIMIT"))
            return false;
        ++mana.mana_recovery_count;
        return ChangeMana(mana, static_cast<std::int64_t>(count));
    }
    void OnMana(Player& player, std::uint32_t count) {
        auto& mana = player.belongings.wagon.mana;
        const auto price = static_cast<std::uint32_t>(WorldSetting("DIRECTBUY_SHOPCODE_NORWEND_MANA_RECOVERY", 1));
        const std::uint64_t stone = DataUtility::TokenToCode(Token::stone);
        // Refill comes last in the chain because it changes the mana and the counter, so it may
        // run only when the price can be paid. The stones are taken after it has succeeded.
        const bool isPaid = count == 1 && player.belongings.CountOf(stone) >= price && Refill(player, mana.maxmana);
        if (isPaid)
            player.belongings.Take(stone, price);
        player.sender.A2C_response_recovery_mana(isPaid ? 0 : Result::error_less_item, mana);
        player.sender.A2C_update_norwend_mana(mana);
    }
    void OnUse(Player& player, std::uint64_t code, std::uint32_t count, std::uint32_t serial) {
        const auto row = WorldTables().StackedItemTable.Find(code);
        if (!row || row->effectType != enum_stackeditem_effect_type::mana_recovery)
            return;
        // However many are used together, they count as one recovery: three items add three times
        // effectParam but raise the counter by 1.
        const bool isUsed =
            count && player.belongings.CountOf(code) >= count && Refill(player, row->effectParam * count);
        if (isUsed)
            player.belongings.Take(code, count);
        player.sender.A2C_response_use_stackeditem(isUsed ? 0 : Result::error_less_item, code, count, serial);
        player.sender.A2C_update_norwend_mana(player.belongings.wagon.mana);
    }

    // ---- Lines

    void Learn(Player& player, std::uint32_t count) {
        std::uint32_t& experience = player.belongings.wagon.exp;
        // The message needs the value before and after, so it goes out before the sum is stored:
        // 50 learnt on top of 100 sends 100 and 150.
        player.sender.A2C_update_norwend_experience(experience, experience + count);
        experience += count;
        Tell(player);
    }
    void Enlarge(Player& player) {
        // Goes through Evolve like a client's request, with stones for what is lacking, so the
        // level, the price and a job already running can still refuse it.
        if (const auto* store = Facilities::FindKind(player.belongings, Effect::material_warehouse_expansion))
            Evolve(player, Facilities::RowOf(player.belongings, store->serial)->code, store->serial, 0, true);
    }
    void Pass(Player& player, std::uint64_t hours) {
        // The clock stays as it is and the stored times move back instead, 3,600,000 ms an hour.
        // The min stops at 0, where the unsigned value would otherwise wrap.
        const auto passes = [&](std::uint64_t& time) { time -= std::min(time, hours * 3'600'000); };
        for (auto& item : player.belongings.inventory.another.items)
            if (item.evolution_expird_at) {
                passes(item.evolution_startd_at);
                passes(item.evolution_expird_at);
            }
        // An earlier start lets the diggings yield more and brings the wheel's next turn closer.
        for (auto& installed : player.belongings.wagon.facilities)
            passes(installed.time);
        // Has to move along with the wheel's own time, or the next OnFacilities would bring the
        // old wait back.
        passes(player.aboard.nextDraw);
        if (!player.forge.orders.empty()) {
            passes(player.forge.startAt);
            passes(player.forge.endAt);
        }
        Tell(player);
        // Raised last, so that TellJobs and other listeners read times that have already moved.
        players.OnHurry.Raise(player);
    }

    // Shared by all players, so one player's draw moves the next player on to the following prize.
    std::size_t turns_ = 0;
};
TOPIC(Wagons);

}  // namespace LocalWorld
