/*
 * Decides whether a numbered gate is open by testing its table rows one after another. Within a
 * row all set conditions must hold; between rows one is enough. Check names the first condition
 * that a row fails, and the public methods turn that into a reason, a yes or no, or a date to
 * show.
 */
#include "ConditionalExpressionTableHelper.h"

#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/ConditionalExpressionData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TableTime.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using Type = ConditionalExpressionTableHelper::eConditionalExpressionType;

namespace {

// A date of zero ticks leaves that side unbounded, and both ends belong to the span.
bool IsInTime(const ConditionalExpressionData& row, DateTime now) {
    return (!row.startAt.ticks || row.startAt <= now) && (!row.endAt.ticks || now <= row.endAt);
}

bool HasFlag(const ConditionalExpressionData& row) {
    using Condition = ConditionalExpressionData::eFlagCondition;
    const std::int64_t value = Models::UserFlagModel::GetCategory(row.flagCategory)->GetValue(row.flagIndex);
    switch (row.flagCondition) {
        case Condition::Bit:
            // The mask keeps the shift within 0 to 63. A flagValue of 3 tests the fourth bit: 8 >>
            // 3 & 1 is 1.
            return value >> (row.flagValue & 63) & 1;
        case Condition::Equal:
            return value == row.flagValue;
        case Condition::Greater:
            // Greater and Less both accept the equal value too.
            return value >= row.flagValue;
        case Condition::Less:
            return value <= row.flagValue;
    }
    // A condition outside the four counts as met.
    return true;
}

bool HasCharacter(const ConditionalExpressionData& row) {
    const auto characters = Models::ItemInventoryModel::Get().GetCharactersFromBase(row.haveCharaBasecode);
    // One copy of the character is enough if its rarity is at least the row's.
    return std::any_of(characters.begin(), characters.end(), [&](const auto& character) {
        return character->Data->rarity >= static_cast<std::int64_t>(row.haveCharaRarity);
    });
}

bool HasItem(const ConditionalExpressionData& row) {
    return Models::ItemInventoryModel::Get().GetPossessionCount(row.haveItemCode) >=
           static_cast<std::int64_t>(row.haveItemCount);
}

bool HasNorwendLevel(const ConditionalExpressionData& row) {
    const auto self = Models::TheField::Self();
    // Until the player's own data exists, the level doesn't shut a gate.
    return !self || self->NorwendLevel >= row.norwendLevel;
}

// The order decides which reason is reported when several conditions fail. A zero in a code,
// category or level means that the row doesn't ask for it.
Type Check(const ConditionalExpressionData& row, DateTime now) {
    if (!IsInTime(row, now))
        return Type::Time;
    if (row.flagCategory && !HasFlag(row))
        return Type::Flag;
    if (row.haveCharaBasecode && !HasCharacter(row))
        return Type::HaveChara;
    if (row.haveItemCode && !HasItem(row))
        return Type::HaveItem;
    if (row.norwendLevel && !HasNorwendLevel(row))
        return Type::NorwendLevel;
    return Type::None;
}

// Takes the member to read as a pointer, so start and end share the search. They may come from
// different rows, as each takes the first row that has its own date set.
DateTime FirstDate(std::uint32_t code, DateTime ConditionalExpressionData::*date) {
    const auto row = FirstRow(Tables2().ConditionalExpressionTable.Find(code),
                              [&](const ConditionalExpressionData& one) { return (one.*date).ticks != 0; });
    return row ? ToLocalTime((*row).*date) : DateTime();
}

}  // namespace

Type ConditionalExpressionTableHelper::GetConditionalExpressionType(std::uint32_t code) {
    // Taken once, so that all rows are judged at the same moment.
    const DateTime now = TableTimeNow();
    Type reason = Type::None;
    for (const ConditionalExpressionData& row : Tables2().ConditionalExpressionTable.Find(code)) {
        const Type missing = Check(row, now);
        // A met row wins over earlier failures: rows failing by Time and Flag give Time, but a
        // third one that is met gives None. Without rows, reason stays None.
        if (missing == Type::None)
            return missing;
        if (reason == Type::None)
            reason = missing;
    }
    return reason;
}
bool ConditionalExpressionTableHelper::HasCompany() {
    // A setting of 0 means no gate at all.
    const auto gate = GameSettings::Get<std::uint32_t>("NEWCOMERS_COMPANY_GATE", 0, "0");
    return !gate || IsConditionalExpression(gate);
}
DateTime ConditionalExpressionTableHelper::GetStartTime(std::uint32_t code) {
    return FirstDate(code, &ConditionalExpressionData::startAt);
}
DateTime ConditionalExpressionTableHelper::GetEndTime(std::uint32_t code) {
    return FirstDate(code, &ConditionalExpressionData::endAt);
}

}  // namespace Norwend::Zoz
