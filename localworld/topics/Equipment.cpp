/*
 * Answers the requests that change what a character wears: swapping a piece or its auxiliaries,
 * opening and closing board slots, raising a place's level and breaking its limit. The handlers
 * find the place through Worn, check the request against the master tables, pay from the player's
 * belongings, and only then change the equip_item_struct and answer. Opening runes goes through
 * Open, which tries everything on a copy, lets Judge decide, and copies the result back if it
 * isn't a dry run. The code of the worn piece decides which board its rune bits belong to, so
 * runes must be counted before that code or the bits change. Besides the players' belongings, the
 * one state kept here is the random engine and a draw that a developer may fix.
 */
#include <optional>
#include <random>
#include <set>
#include <tuple>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Facilities.h"
#include "localworld/GrowthCosts.h"
#include "localworld/Topic.h"
#include "masterdata/AuxiliaryEquipmentCostData.h"
#include "masterdata/AuxiliaryEquipmentCostPatternData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/EquipmentLimitBreakRateData.h"
#include "masterdata/EquipmentSlotEnhanceData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ItemData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendFacilityData.h"
#include "protocol/aux_levelup_struct.h"
#include "protocol/aux_unlock_struct.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipment_slot_enhance_material_struct.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What people wear, and what is made of it while they do: runes on its board, stronger places, broken limits.
class Equipment : public Topic {
public:
    explicit Equipment(Players& players) : Topic(players, "equipment") {
        On(&DispatcherServer::C2A_request_character_equipment, &Equipment::OnWear);
        On(&DispatcherServer::C2A_request_change_aux_equipment, &Equipment::OnAuxiliary);
        On(&DispatcherServer::C2A_request_unlock_aux_equipment, &Equipment::OnUnlock);
        On(&DispatcherServer::C2A_request_unlock_aux_equipment_multi, &Equipment::OnUnlockSeveral);
        On(&DispatcherServer::C2A_request_equipment_board_new, &Equipment::OnRune);
        On(&DispatcherServer::C2A_request_equipment_board_multiple, &Equipment::OnRunes);
        On(&DispatcherServer::C2A_request_equipment_board_remove, &Equipment::OnRemoveRune);
        On(&DispatcherServer::C2A_request_remove_rune, &Equipment::OnRemoveRunes);
        On(&DispatcherServer::C2A_request_equipment_slot_enhance_levelup, &Equipment::OnEnhance);
        On(&DispatcherServer::C2A_request_equipment_limitbreak_with_item, &Equipment::OnLimitBreak);
        Line("draw NUMBER", "limit breaks draw it, from 0 to 99: those with a higher chance succeed",
             &Equipment::FixDraw);
    }

private:
    using Result = enum_result_state;
    using BoardSlot = NorwendData::EquipmentBoardData;

    // Gives a pointer into the character's own equipment list, so writing through it changes what
    // is worn. An unknown serial or a slot past the end gives null, which the handlers take as
    // their check of both numbers.
    static equip_item_struct* Worn(Player& player, std::uint32_t serial, std::uint32_t slot) {
        auto* character = player.belongings.FindCharacter(serial);
        return character && slot < character->equipment.size() ? &character->equipment[slot] : nullptr;
    }
    static Ptr<const NorwendData::ItemData> DataOf(std::uint64_t code) { return WorldTables().ItemTable.Find(code); }
    // A piece fits if its master data names this very slot and the wearer's base character, and if
    // the player has at least one in his belongings. The copy that is worn was taken out of them,
    // so it doesn't count.
    static bool Fits(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint64_t code) {
        const auto* character = player.belongings.FindCharacter(serial);
        const auto data = DataOf(code);
        const auto wearer = character ? WorldTables().CharacterTable.Find(character->code) : nullptr;
        return wearer && data && data->equipSlot == slot && data->equipBaseCharacterCode == wearer->baseCharacterCode &&
               player.belongings.CountOf(code);
    }

    // ---- Changing

    // Clients don't ask the player before such a change: his runes stay.
    static bool HaveSameBoard(std::uint64_t one, std::uint64_t other) {
        // Rune bits mean something only together with a board, and the awakening limit in Judge
        // starts from defaultAwakeLevel. So all three values must match before the bits may move
        // to another piece; a piece without enhance data counts as board 0.
        const auto boardOf = [](const NorwendData::ItemData& piece) {
            return std::tuple(piece.rarity, piece.defaultAwakeLevel,
                              piece.enhance ? piece.enhance->equipmentBoardCode : 0);
        };
        const auto before = DataOf(one), after = DataOf(other);
        return before && after && boardOf(*before) == boardOf(*after);
    }

    // Swaps only the item code and, if the boards differ, the rune bits. The place's
    // enhance_level, limitbreakcount and auxiliaries aren't touched, so the new piece takes them
    // over.
    void OnWear(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint64_t code) {
        auto* piece = Worn(player, serial, slot);
        if (!piece || !Fits(player, serial, slot, code))
            return player.sender.A2C_response_character_equipment(Result::error_invalid, serial, slot, code, {});
        StackItems runes;
        // This must come before itemcode changes: RunesOf finds the board by the old code, and
        // with the new one it would read the old bits against the wrong slots.
        if (!HaveSameBoard(piece->itemcode, code)) {
            runes = GiveBack(player, RunesOf(*piece));
            piece->openslot = {};
        }
        // An empty place has code 0, and then there is nothing to put back.
        if (piece->itemcode)
            player.belongings.Give(piece->itemcode);
        player.belongings.Take(code);
        piece->itemcode = code;
        player.sender.A2C_response_character_equipment(0, serial, slot, code, runes);
        // Raised after the change, so that whoever listens finds the new piece already in place.
        players.OnFigure.Raise(player, serial);
        players.OnDeed.Raise(player, quest_clear_type::characterequipchange, code, 1);
    }

    // Code 0 empties the place and skips Fits; any other code must fit the slot and be in the
    // belongings. The index must point to a place that has been unlocked, since OnUnlockSeveral is
    // what lengthens this list.
    void OnAuxiliary(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint32_t index,
                     std::uint64_t code) {
        auto* piece = Worn(player, serial, slot);
        if (!piece || index >= piece->aux_equipment.size() || (code && !Fits(player, serial, slot, code)))
            return player.sender.A2C_response_change_aux_equipment(Result::error_invalid, serial, slot, index, code,
                                                                   {});
        std::uint64_t& place = piece->aux_equipment[index].itemcode;
        if (place)
            player.belongings.Give(place);
        if (code)
            player.belongings.Take(code);
        place = code;
        // RareLevel reads all the auxiliaries, so it must run after the new code is stored. The
        // exchange keeps the old level for the answer, which tells both: going from rarities 5, 4,
        // 6 to 5, 5, 6 answers 4 and 5.
        const std::uint32_t before = std::exchange(piece->auxrarelevel, RareLevel(*piece));
        player.sender.A2C_response_change_aux_equipment(0, serial, slot, index, code, {before, piece->auxrarelevel});
    }
    static std::uint32_t RareLevel(const equip_item_struct& piece) {  // of the plainest one
        std::int32_t lowest = 6;
        // A code without item data counts as rarity 0, so a single such place pulls the whole
        // level down to 0: rarities 6, 6 and one unknown give 0.
        for (const auto& auxiliary : piece.aux_equipment) {
            const auto data = DataOf(auxiliary.itemcode);
            lowest = std::min(lowest, data ? data->rarity : 0);
        }
        return static_cast<std::uint32_t>(lowest);
    }

    // Turns the single request into a list of one. The level is the number of places after
    // unlocking: with two auxiliaries there it asks for the cost of level 3. Without a piece it
    // passes 0, and OnUnlockSeveral refuses because Worn finds nothing either.
    void OnUnlock(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint32_t pattern) {
        const auto* piece = Worn(player, serial, slot);
        const auto next = piece ? static_cast<std::uint32_t>(piece->aux_equipment.size()) + 1 : 0;
        OnUnlockSeveral(player, serial, {{slot, next, pattern}});
    }
    // Adds up the costs of all the unlocks and pays them at once, so that one unknown pattern,
    // level or place refuses the whole list. The answer has room for one slot and pattern, and
    // names those of the first entry, or zeros for an empty list.
    void OnUnlockSeveral(Player& player, std::uint32_t serial, const std::vector<aux_unlock_struct>& unlocks) {
        StackItems costs;
        bool isKnown = !unlocks.empty();
        for (const auto& unlock : unlocks) {
            // The price is found in two steps: the pattern maps the level to a cost code, and that
            // code leads to the row with the items.
            const auto pattern = WorldTables().PartialData2->AuxiliaryEquipmentCostPatternTable.Find(unlock.costcode);
            const auto cost = pattern ? WorldTables().PartialData->AuxiliaryEquipmentCostTable.Find(
                                            pattern->costCodePerLevel.Find(unlock.unlocklevel))
                                      : nullptr;
            isKnown = isKnown && cost && Worn(player, serial, unlock.slot);
            if (cost)
                for (const auto& item : cost->costs)
                    AddTo(costs, item.code, item.count);
        }
        const std::uint32_t slot = unlocks.empty() ? 0 : unlocks.front().slot;
        const std::uint32_t pattern = unlocks.empty() ? 0 : unlocks.front().costcode;
        // isKnown is tested first, so a request with a mistake in it never gets as far as TakeAll
        // and costs nothing.
        if (!isKnown || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_unlock_aux_equipment(
                isKnown ? Result::error_less_item : Result::error_invalid, serial, slot, pattern);
        // Worn can't be null here: the loop above has checked it for each of these slots.
        for (const auto& unlock : unlocks)
            Worn(player, serial, unlock.slot)->aux_equipment.emplace_back();
        player.sender.A2C_response_unlock_aux_equipment(0, serial, slot, pattern);
    }

    // ---- Runes

    static NorwendData::List<BoardSlot> BoardOf(const equip_item_struct& piece) {
        const auto data = DataOf(piece.itemcode);
        return WorldTables().EquipmentBoardTable.Find(data && data->enhance ? data->enhance->equipmentBoardCode : 0);
    }
    static const BoardSlot* Find(const NorwendData::List<BoardSlot>& board, std::uint32_t code) {
        for (const BoardSlot& slot : board)
            if (slot.slotCode == code)
                return &slot;
        return nullptr;
    }
    // Open slots are kept as bits in 64-bit words, in one of two lists that slotCategory chooses.
    // The list grows with zero words until saveSlot fits, so even a mere look through IsOpen may
    // lengthen it; that is why the piece can't be const there. With saveSlot 1, an empty list
    // becomes two words long.
    static std::vector<std::uint64_t>& WordsOf(equip_item_struct& piece, const BoardSlot& slot) {
        auto& words = slot.slotCategory ? piece.openslot.extra : piece.openslot.normal;
        if (words.size() <= slot.saveSlot)
            words.resize(slot.saveSlot + 1);
        return words;
    }
    // The shift binds tighter than the mask: the wanted bit is moved to the lowest place first,
    // and then cut out.
    static bool IsOpen(equip_item_struct& piece, const BoardSlot& slot) {
        return WordsOf(piece, slot)[slot.saveSlot] >> slot.saveBitPosition & 1;
    }
    // Toggles the bit, so callers must know its state beforehand: Open flips only slots that WayTo
    // found closed, OnRemoveRune only one that is open. With saveBitPosition 3 the mask is 8, and
    // flipping twice changes nothing.
    static void Flip(equip_item_struct& piece, const BoardSlot& slot) {
        WordsOf(piece, slot)[slot.saveSlot] ^= std::uint64_t{1} << slot.saveBitPosition;
    }
    // How many awakening levels a slot uses up. The first effect row for the slot's effectCode
    // decides: it is an awakening if the row's own effectCode is 0, and then effectValue is the
    // number. Other effects, and slots without a row, use up none.
    static std::uint32_t AwakeningOf(const BoardSlot& slot) {
        for (const auto& effect : WorldTables().EquipmentBoardEffectTable)
            if (effect.equipmentBoardCode == slot.effectCode)
                return effect.effectCode ? 0 : static_cast<std::uint32_t>(effect.effectValue);
        return 0;
    }

    // The closed slots on the shortest way from the centre to one of them, in this order; that one included. It leads
    // through an awakening only where there is no other.
    static std::vector<const BoardSlot*> WayTo(equip_item_struct& piece, const NorwendData::List<BoardSlot>& board,
                                               std::uint32_t code) {
        const auto way = WayTo(piece, board, code, false);
        return way.empty() ? WayTo(piece, board, code, true) : way;
    }
    // A breadth-first search from the wanted slot towards the centre; the list of ways is also its
    // queue, so the first way that arrives has the fewest slots. Parent 0 stands for the centre.
    // If C hangs on B, B on A and A on 0, the queue holds C, then B C, then A B C, and the last is
    // returned. The caller must have checked that the code is on the board, and must keep the
    // board while it uses the pointers.
    static std::vector<const BoardSlot*> WayTo(equip_item_struct& piece, const NorwendData::List<BoardSlot>& board,
                                               std::uint32_t code, bool mayAwaken) {
        std::vector<std::vector<const BoardSlot*>> ways{{Find(board, code)}};
        std::set<std::uint32_t> seen{code};
        for (std::size_t i = 0; i < ways.size(); ++i) {
            // A copy, because the push_back below may move the list's elements in memory.
            const auto way = ways[i];
            for (const std::uint32_t parent : way.front()->parentSlotCodeList) {
                // An open parent ends the way as well as the centre does: what lies behind it has
                // been paid for already.
                const BoardSlot* slot = Find(board, parent);
                if (!parent || (slot && IsOpen(piece, *slot)))
                    return way;
                // Only parents are tested for awakening, so the wanted slot may be one itself even
                // in the first, stricter search. A slot seen before was reached by a way at least
                // as short, and skipping it also keeps circles on the board from running forever.
                if (!slot || (AwakeningOf(*slot) && !mayAwaken) || !seen.insert(parent).second)
                    continue;
                ways.push_back(way);
                ways.back().insert(ways.back().begin(), slot);
            }
        }
        return {};
    }

    // Level is the limit break count and slots lists what was opened, in order. When Judge
    // refuses, slots and materials are still filled in, so the answer can tell what was missing;
    // the earlier errors leave them empty.
    struct Opening {
        std::uint32_t result = 0, level = 0;
        std::vector<std::uint32_t> slots;
        StackItems materials;
        equipboardslot_struct open;
    };
    // A dry run says what would happen.
    Opening Open(Player& player, std::uint32_t serial, std::uint32_t slot, const std::vector<std::uint32_t>& wanted,
                 bool isDry, std::uint32_t campaign) {
        auto* worn = Worn(player, serial, slot);
        if (!worn)
            return {Result::error_equipmentboard_unknown, 0, {}, {}, {}};
        // The trial runs on this copy, so an error halfway through the list leaves the worn piece
        // as it was. Later codes also see the slots that earlier ones have opened.
        equip_item_struct piece = *worn;
        const auto board = BoardOf(piece);
        Opening opening{0, piece.limitbreakcount, {}, {}, {}};
        std::uint64_t gold = 0;
        for (const std::uint32_t code : wanted) {
            const BoardSlot* target = Find(board, code);
            if (!target)
                return {Result::error_equipmentboard_unknown, 0, {}, {}, {}};
            // Open before the request is an error, opened by this request is not. If B lies behind
            // A and the client asks for B and A, the way to B opens both, and A is then passed
            // over without being paid twice.
            if (IsOpen(piece, *target) && !Contains(opening.slots, code))
                return {Result::error_equipmentboard_opened, 0, {}, {}, {}};
            if (IsOpen(piece, *target))
                continue;
            const auto way = WayTo(piece, board, code);
            if (way.empty())
                return {Result::error_equipmentboard_parentslot_noopen, 0, {}, {}, {}};
            for (const BoardSlot* next : way) {
                Flip(piece, *next);
                opening.slots.push_back(next->slotCode);
                gold += next->itemUpgradePrice;
                for (const auto& material : next->materialItemList)
                    AddTo(opening.materials, material.materialItemCode, material.materialCount);
            }
        }
        // The gold is summed over all the slots first, and the campaign is applied once to the
        // total.
        const auto price = GrowthGold(players, player, gold, NorwendData::CampaignType::RuneBoard, campaign);
        opening.result = Judge(player, piece, opening.materials, price);
        if (!opening.result && !isDry) {
            // Judge has compared the belongings with these same amounts just before, so the
            // results of TakeAll aren't looked at.
            player.belongings.TakeAll(opening.materials);
            player.belongings.TakeAll({price});
            worn->openslot = piece.openslot;
        }
        // Read from the worn piece and not from the copy: after a dry run or a refusal the client
        // gets the slots as they really are.
        opening.open = worn->openslot;
        return opening;
    }
    // Gets the piece with the new slots already open, so the sum covers old and new awakenings
    // alike. A default level of 2 and one limit break allow 3 in all; a fourth is refused. The
    // order of the tests decides which error is told: level, then materials, then gold.
    static std::uint32_t Judge(Player& player, equip_item_struct& piece, const StackItems& materials,
                               const stack_item_struct& gold) {
        std::uint32_t awakening = 0;
        for (const BoardSlot& slot : BoardOf(piece))
            if (IsOpen(piece, slot))
                awakening += AwakeningOf(slot);
        const auto has = [&](const stack_item_struct& item) {
            return player.belongings.CountOf(item.itemcode) >= item.count;
        };
        return awakening > DataOf(piece.itemcode)->defaultAwakeLevel + piece.limitbreakcount
                   ? Result::error_equipmentboard_limited_level
               : !std::all_of(materials.begin(), materials.end(), has) ? Result::error_equipmentboard_notenough_material
               : !has(gold)                                            ? Result::error_equipmentboard_notenough_gold
                                                                       : 0;
    }

    void OnRune(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint32_t code, bool isDry,
                std::uint32_t campaign) {
        const Opening opening = Open(player, serial, slot, {code}, isDry, campaign);
        player.sender.A2C_response_equipment_board_new(opening.result, serial, slot, opening.level, opening.slots,
                                                       opening.materials, opening.open);
    }
    void OnRunes(Player& player, std::uint32_t serial, std::uint32_t slot, const std::vector<std::uint32_t>& codes,
                 bool isDry, std::uint32_t campaign) {
        const Opening opening = Open(player, serial, slot, codes, isDry, campaign);
        player.sender.A2C_response_equipment_board_multiple(opening.result, serial, slot, codes, opening.level,
                                                            opening.slots, opening.materials, opening.open);
    }

    // ---- Runes that come back, as many as the dialog tells

    static StackItems RunesOf(equip_item_struct& piece) {
        // The full material cost of all open slots, without the gold. GiveBack then cuts it down
        // to the player's share.
        StackItems runes;
        for (const BoardSlot& slot : BoardOf(piece))
            if (IsOpen(piece, slot))
                for (const auto& material : slot.materialItemList)
                    AddTo(runes, material.materialItemCode, material.materialCount);
        return runes;
    }
    // In percent: the setting plus what the player's facility adds, if he has one, and 100 at
    // most. So 50 and 20 give 70, while 90 and 20 give 100, and nobody gets back more than he
    // paid.
    static std::uint32_t ShareOf(Player& player) {
        const auto* press =
            Facilities::FindKind(player.belongings, enum_norwendfacility_effect_type::unlock_equipment_level);
        const std::uint64_t more = press ? Facilities::RowOf(player.belongings, press->serial)->effectValue2 : 0;
        return static_cast<std::uint32_t>(
            std::min<std::uint64_t>(WorldSetting("EQUIPMENT_CHANGE_REDEMPTION_RUNE_RATIO") + more, 100));
    }
    static StackItems GiveBack(Player& player, StackItems runes) {
        for (auto& rune : runes) {
            // Multiplied before dividing, and rounded down for each entry: at 70 percent, 5 runes
            // give 350 / 100 = 3, and a single one gives 0. Those zeros are dropped from the list
            // below, so that the client isn't told of them.
            rune.count = rune.count * ShareOf(player) / 100;
            player.belongings.Give(rune.itemcode, rune.count);
        }
        std::erase_if(runes, [](const auto& rune) { return !rune.count; });
        return runes;
    }
    void OnRemoveRune(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint32_t code) {
        auto* piece = Worn(player, serial, slot);
        // Without a piece the board is an empty list, so Find gives null and the test below stops
        // before it touches the piece. The list must live as long as the rune, which points into
        // it.
        const auto board = piece ? BoardOf(*piece) : NorwendData::List<BoardSlot>();
        const BoardSlot* rune = Find(board, code);
        if (!rune || !IsOpen(*piece, *rune))
            return player.sender.A2C_response_equipment_board_remove(Result::error_equipmentboard_unknown, serial, slot,
                                                                     {}, {}, {});
        StackItems runes;
        for (const auto& material : rune->materialItemList)
            AddTo(runes, material.materialItemCode, material.materialCount);
        Flip(*piece, *rune);
        const StackItems back = GiveBack(player, runes);
        player.sender.A2C_response_equipment_board_remove(0, serial, slot, {code}, piece->openslot, back);
    }
    void OnRemoveRunes(Player& player, std::uint32_t serial, std::uint32_t slot) {
        auto* piece = Worn(player, serial, slot);
        if (!piece)
            return player.sender.A2C_request_remove_rune(Result::error_equipmentboard_unknown, serial, slot, {});
        // Counted first and cleared afterwards: RunesOf reads the very bits that the next line
        // wipes.
        const StackItems back = GiveBack(player, RunesOf(*piece));
        piece->openslot = {};
        player.sender.A2C_request_remove_rune(0, serial, slot, back);
    }

    // ---- Places and limits

    void OnEnhance(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint32_t level,
                   const std::vector<equipment_slot_enhance_material_struct>& materials, std::uint32_t campaign) {
        auto* piece = Worn(player, serial, slot);
        const auto* character = player.belongings.FindCharacter(serial);
        constexpr std::uint32_t kHeroes = 1, kBeasts = 2;
        const bool isHero =
            character && Norwend::Zoz::DataUtility::ToCodeToken(character->code) == enum_item_code_token::character;
        std::uint64_t gold = 0;
        std::uint32_t steps = 0;
        // Adds up the levels above the present one, up to and including the wanted one. The table
        // has separate rows for characters and for the rest, told apart by the kind of their code.
        for (const auto& row : WorldTables2().EquipmentSlotEnhanceTable.Find(isHero ? kHeroes : kBeasts))
            if (piece && row.slot == slot && row.level > piece->enhance_level && row.level <= level) {
                gold += row.requiredGold;
                ++steps;
            }
        StackItems costs{GoldOf(gold, campaign)};
        for (const auto& material : materials)
            AddTo(costs, material.itemcode, material.count);
        // Each level in between must have its row: from 3 to 5 takes rows 4 and 5, and if one is
        // missing, 1 step isn't 2. No steps also covers a missing piece and a level that is
        // already reached, and stops before the piece is used.
        const bool isKnown = steps && steps == level - piece->enhance_level;
        if (!isKnown || !player.belongings.TakeAll(costs))
            return player.sender.A2C_response_equipment_slot_enhance_levelup(isKnown ? Result::error_less_item
                                                                                     : Result::error_invalid);
        piece->enhance_level = level;
        player.sender.A2C_response_equipment_slot_enhance_levelup(0);
    }

    // By the chance that the window shows. Who protects the material may also take what is worn, since it stays.
    void OnLimitBreak(Player& player, std::uint32_t serial, std::uint32_t slot, std::uint64_t material,
                      std::uint64_t protection, std::uint32_t campaign) {
        auto* piece = Worn(player, serial, slot);
        const auto rates = WorldTables().EquipmentLimitBreakRate;
        // Takes the piece by reference, so that the answer after a success already shows the
        // higher count. Without a piece it sends an empty one.
        const auto answer = [&](std::uint32_t result) {
            player.sender.A2C_response_equipment_limitbreak_with_item(result, serial, slot, material, protection,
                                                                      piece ? *piece : equip_item_struct());
        };
        if (!piece)
            return answer(Result::error_equipmentlimitbreak_no_character);
        // The count of breaks so far is the index of the next row, so a piece with as many breaks
        // as there are rows has reached its end.
        if (piece->limitbreakcount >= rates.size())
            return answer(Result::error_equipmentlimitbreak_limitover);
        const auto data = DataOf(material);
        const auto chances = rates[piece->limitbreakcount].rate;
        const auto rarity = data ? static_cast<std::size_t>(data->rarity) : 0;
        // Chances are listed from rarity 1 upwards and read at rarity - 1 below. Rarity 0 and
        // those past the end of the list are refused here, which keeps that index in range.
        const bool isPiece = data && data->equipSlot == slot && rarity && rarity <= chances.size();
        if (!isPiece || (protection && !IsProtection(protection)))
            return answer(Result::error_equipmentlimitbreak_invalid_item);
        const auto gold = static_cast<std::uint64_t>(rates[piece->limitbreakcount].goldCost);
        const bool isThere = player.belongings.CountOf(material) || (protection && piece->itemcode == material);
        // With protection its item is used up instead of the material, which merely has to be
        // there. The price is taken before the draw, so a failed attempt costs as much as a
        // successful one.
        if (!isThere || !player.belongings.TakeAll({{protection ? protection : material, 1}, GoldOf(gold, campaign)}))
            return answer(Result::error_equipmentlimitbreak_less_item);
        // Strictly below the chance succeeds: at 30 the draws 0 to 29 do and 30 doesn't, which
        // makes 30 in 100. At 100 no random draw fails.
        if (static_cast<float>(Draw()) >= chances[rarity - 1])
            return answer(Result::error_equipmentlimitbreak_fail);
        ++piece->limitbreakcount;
        answer(0);
    }
    static bool IsProtection(std::uint64_t item) {
        return item == WorldSetting("EQUIP_LIMITBREAK_PROTECTION_ITEM_CODE") ||
               item == WorldSetting("EQUIP_LIMITBREAK_BEASET_PROTECTION_ITEM_CODE");
    }
    // The random number is drawn even when a fixed one is used instead, since value_or gets its
    // argument worked out beforehand.
    std::uint32_t Draw() { return draw_.value_or(std::uniform_int_distribution<std::uint32_t>(0, 99)(random_)); }
    // A number stays in force for all later limit breaks, whoever makes them, until the command
    // comes again. Without a readable number the draws are random again.
    void FixDraw(std::istream& rest) {
        std::uint32_t number = 0;
        draw_ = rest >> number ? std::optional(number) : std::nullopt;
    }
    std::optional<std::uint32_t> draw_;
    std::mt19937 random_{std::random_device()()};
};
TOPIC(Equipment);

}  // namespace LocalWorld
