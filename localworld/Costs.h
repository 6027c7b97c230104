/*
 * Turns prices into stack items, gathers such items in lists and works out how many seconds a
 * stack takes off a wait.
 */
#pragma once
#include "localworld/WorldTables.h"
#include "masterdata/AddCounted.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using StackItems = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;

// What a campaign leaves of a price, as something to be taken.
inline Norwend::Network::mission_protocol::stack_item_struct GoldOf(std::uint64_t price, std::uint32_t campaign = 0) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    // The reduced price is cut to 32 bits here, so it has to stay below 4294967296.
    return {Norwend::Zoz::DataUtility::TokenToCode(Token::gold),
            static_cast<std::uint32_t>(ReducedPrice(price, campaign))};
}

// A code or a count of zero adds nothing, so a cost that doesn't exist can be passed on without a
// check.
inline void AddTo(StackItems& items, std::uint64_t code, std::uint32_t count) {
    if (code && count)
        Norwend::Zoz::AddCounted(items, {code, count}, &StackItems::value_type::itemcode);
}

// How much sooner something is ready for it; `effect`: by which items besides those for everything.
inline std::uint64_t SecondsSavedBy(const Norwend::Network::mission_protocol::stack_item_struct& item,
                                    std::uint32_t effect) {
    using Use = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    // Asked first, because a stone's seconds come from a world setting and not from its row in the
    // item table. It counts whatever `effect` is.
    if (Norwend::Zoz::DataUtility::ToCodeToken(item.itemcode) == Token::stone)
        return WorldSetting("EVOLUTION_SHORTENING_TIME") * item.count;
    const auto row = WorldTables().StackedItemTable.Find(item.itemcode);
    // An item for all waits passes with any `effect`, another one only with its own. Three items
    // with an effectParam of 300 save 900 seconds; an unknown item saves 0.
    const bool isFast = row && (row->effectType == Use::reduction_time_all || row->effectType == effect);
    return isFast ? row->effectParam * item.count : 0;
}

}  // namespace LocalWorld
