#pragma once
#include "masterdata/Rows.h"
#include "models/Answer.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

// Items that the player may turn into others.
// What opens windows stands in ui/features/conversion/ConversionModelWindows.cpp.
class ItemSimpleConvertModel {
public:
    using Row = NorwendData::ItemSimpleConvertData;
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;

    static Zoz::Rows<Row> GetConvertibleItemArray();  // of what the player has
    static bool IsConvertibleItem(const Row& data);
    // The player has a character of that rarity for whose evolution the item is used.
    static bool IsEnoughCharacterRarity(std::uint64_t evolutionItemCode, std::int32_t lowerLimitRarity);

    static AnswerOf<std::uint32_t, const Items&, const Items&> RequestItemSimpleConvert(const Items& beforeItemInfo);
    static void ShowResult(const Network::mission_protocol::stack_item_struct& item);
    static void OpenSimpleConvertSelectWindow();
};

}  // namespace Norwend::Models
