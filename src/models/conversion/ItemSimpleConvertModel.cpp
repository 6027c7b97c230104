/*
 * Finds the owned items that can be converted and asks the server to convert them. Rarity is the
 * one condition handled: the way leads from the item to the evolution cost that uses it, on to a
 * character with that cost, and to the owned characters of his base.
 */
#include "ItemSimpleConvertModel.h"

#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/ItemSimpleConvertData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/SimpleItemConvertConditionCategory.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

// ---- What can be converted

Zoz::Rows<ItemSimpleConvertModel::Row> ItemSimpleConvertModel::GetConvertibleItemArray() {
    return Zoz::AllRows(Zoz::OrEmpty(Zoz::Tables().PartialData2).ItemSimpleConvertTable, [](const Row& row) {
        return ItemInventoryModel::Get().GetPossessionCount(row.beforeItemCode) > 0 && IsConvertibleItem(row);
    });
}
bool ItemSimpleConvertModel::IsConvertibleItem(const Row& data) {
    // A row with another condition category counts as not convertible.
    return data.conditionCategory == NorwendData::SimpleItemConvertConditionCategory::CharacterRarity &&
           IsEnoughCharacterRarity(data.beforeItemCode, static_cast<std::int32_t>(data.conditionValue));
}
bool ItemSimpleConvertModel::IsEnoughCharacterRarity(std::uint64_t evolutionItemCode, std::int32_t lowerLimitRarity) {
    const auto cost =
        Zoz::FirstRow(Zoz::Tables().EvolutionCostTable, &NorwendData::EvolutionCostData::itemCode, evolutionItemCode);
    if (!cost)
        return false;
    // Rows without an evolution are passed over. The first match is enough, as just its base code
    // is used further on.
    const auto character = Zoz::FirstRow(Zoz::Tables().CharacterTable, [&](const NorwendData::CharacterData& row) {
        return row.evolution && row.evolution->evolutionCostCode == cost->code;
    });
    if (!character)
        return false;
    const auto owned = ItemInventoryModel::Get().GetCharactersFromBase(character->baseCharacterCode);
    // One owned character that reaches the limit suffices: with a limit of 5, rarities 4 and 5
    // pass, 4 and 4 don't. Owning none of that base fails.
    return std::any_of(owned.begin(), owned.end(),
                       [=](const auto& info) { return info->Data && info->Data->rarity >= lowerLimitRarity; });
}

// ---- Converting

AnswerOf<std::uint32_t, const ItemSimpleConvertModel::Items&, const ItemSimpleConvertModel::Items&>
ItemSimpleConvertModel::RequestItemSimpleConvert(const Items& beforeItemInfo) {
    // The inventory isn't changed here; the caller gets the result and two item lists with the
    // answer.
    return AskFor(&DispatcherClient::A2C_response_item_simple_convert,
                  [&](SenderClient& sender) { sender.C2A_request_item_simple_convert(beforeItemInfo); });
}

}  // namespace Norwend::Models
