/*
 * Decides whether one item may be turned into another by trying the rows of the conversion table
 * in order. Each row has a rule for the source and one for the destination, and both must accept.
 * A rule answers yes, no or unknown, and an unknown one that is reached ends the whole search.
 * CanConvertItem adds the required number to that search, while HasConvertItem only asks whether a
 * character's second anima could serve as a source.
 */
#include "ItemConversions.h"

#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using Token = Network::mission_protocol::enum_item_code_token;

namespace {

// What a row asks of the thing that is given away, and of what it becomes.
struct Source {
    // These numbers are compared with srcType from the table, so the order matters: a name
    // inserted in the middle would shift those after it. Counting from 1 leaves 0 to the unknown
    // rules.
    enum : std::uint32_t { kItem = 1, kAnimaOfSame, kAnimaOfLegend, kAnimaOfOther, kAnima2OfLegend, kAnima2OfOther };
};
struct Destination {
    enum : std::uint32_t { kItem = 1, kAnima2OfLegend, kAnima2OfOther };
};

Rows<ItemConvertData> RowsOf(ItemConvertTableHelper::UiType uiType) {
    // Without a window type, rows of every type are taken.
    return AllRows(Tables().PartialData->ItemConvertTable,
                   [&](const ItemConvertData& row) { return !uiType || row.uiType == *uiType; });
}

// Whether an anima's character is a legend, or isn't, and has this rarity.
bool IsOf(std::uint64_t animaCode, bool legend) {
    const auto character = CharacterTableHelper::GetBaseCharacterData(DataUtility::CutToken(animaCode));
    // An anima whose character isn't found is neither a legend nor another, so it fails with
    // either value of legend.
    return character && character->isLegendCharacter == legend;
}
bool HasRarity(std::uint64_t animaCode, std::uint64_t parameter) {
    const auto character = CharacterTableHelper::GetBaseCharacterData(DataUtility::CutToken(animaCode));
    // Only the lower 32 bits of the parameter count. They are widened to signed 64 bits so that a
    // negative rarity can't match a large unsigned number.
    return character && character->rarity == static_cast<std::int64_t>(static_cast<std::uint32_t>(parameter));
}
bool HasRarityIfAsked(std::uint64_t animaCode, std::uint64_t parameter) {
    // A parameter of 0 accepts any rarity; 4 accepts rarity 4 alone.
    return !static_cast<std::uint32_t>(parameter) || HasRarity(animaCode, parameter);
}

// Nothing: a rule that isn't known.
std::optional<bool> AcceptsSource(const ItemConvertData& row, std::uint64_t source, std::uint64_t destination) {
    const std::int32_t token = DataUtility::ToCodeToken(source);
    switch (row.srcType) {
        case Source::kItem:
            return source == row.srcParam1;
        case Source::kAnimaOfSame:
            // The one source rule that also looks at the destination: both codes must name the
            // same character once their tokens are cut off.
            return token == Token::anima && DataUtility::ToCodeToken(destination) == Token::anima2 &&
                   DataUtility::CutToken(source) == DataUtility::CutToken(destination);
        case Source::kAnimaOfLegend:
        case Source::kAnimaOfOther:
            // Animas of monsters are refused. The rarity is compared even when the parameter is 0,
            // unlike in the rule for second animas of others.
            return token == Token::anima &&
                   DataUtility::AnimaCodeToToken(DataUtility::CutToken(source)) != Token::monster &&
                   IsOf(source, row.srcType == Source::kAnimaOfLegend) && HasRarity(source, row.srcParam1);
        case Source::kAnima2OfLegend:
            return token == Token::anima2 && IsOf(source, true);
        case Source::kAnima2OfOther:
            return token == Token::anima2 && IsOf(source, false) && HasRarityIfAsked(source, row.srcParam1);
        default:
            return std::nullopt;
    }
}
std::optional<bool> AcceptsDestination(const ItemConvertData& row, std::uint64_t destination) {
    const bool isAnima2 = DataUtility::ToCodeToken(destination) == Token::anima2;
    switch (row.dstType) {
        case Destination::kItem:
            return destination == row.dstParam1;
        case Destination::kAnima2OfLegend:
            return isAnima2 && IsOf(destination, true);
        case Destination::kAnima2OfOther:
            return isAnima2 && IsOf(destination, false) && HasRarityIfAsked(destination, row.dstParam1);
        default:
            return std::nullopt;
    }
}

}  // namespace

Ptr<const ItemConvertData> ItemConvertTableHelper::GetItemConvertData(std::uint64_t srcCode, std::uint64_t dstCode,
                                                                      UiType uiType) {
    for (const auto& row : RowsOf(uiType)) {
        const auto source = AcceptsSource(*row, srcCode, dstCode);
        // A source that says no or unknown is passed on as the answer, so the destination is
        // judged only after a yes. A no moves on to the next row, and an unknown destination rule
        // behind a refused source does no harm.
        const auto destination = source && *source ? AcceptsDestination(*row, dstCode) : source;
        if (!destination)
            return nullptr;  // an unknown rule ends the search
        if (*destination)
            return row;
    }
    return nullptr;
}

bool ItemConvertTableHelper::CanConvertItem(UiType type, std::uint64_t srcCode, std::uint64_t destCode,
                                            std::uint32_t srcCount) {
    // Only the Convert window refuses an item as its own result. An empty type compares unequal to
    // it and skips this test.
    if (type == Data::eUIType::Convert && srcCode == destCode)
        return false;
    const auto row = GetItemConvertData(srcCode, destCode, type);
    // The first matching row sets the number. If it asks for 10, then 10 are enough and 9 aren't,
    // even if a later row would ask for fewer.
    return row && srcCount >= row->requiredNumber;
}

bool ItemConvertTableHelper::HasConvertItem(UiType uiType, std::uint64_t characterCode) {
    const auto character = CharacterTableHelper::GetCharacterData(characterCode);
    // An unknown character leaves the item empty, and so does an unknown second anima; both end in
    // false below.
    const auto item = character ? ItemTableHelper::GetItemData(character->relationAnima2) : INorwendItemData();
    if (!item)
        return false;
    // Only the source side of a row is tested here. Its destination, rarity and required number
    // are left to CanConvertItem, so true doesn't yet promise a conversion.
    for (const auto& row : RowsOf(uiType))
        if ((row->srcType == Source::kAnima2OfOther && !character->isLegendCharacter &&
             item.As<CharacterAnima2Data>()) ||
            (row->srcType == Source::kAnima2OfLegend && character->isLegendCharacter && item.As<StackItem>()) ||
            (row->srcType == Source::kItem && row->srcParam1 == character->relationAnima2))
            return true;
    return false;
}

}  // namespace Norwend::Zoz
