#pragma once
#include <optional>

#include "masterdata/DataUtility.h"
#include "masterdata/Views.h"

namespace Norwend::Zoz {

// What a kind of things has, by the token of their codes: ItemKinds.cpp has a row for each. The windows that show a
// thing are chosen in ui/features/inventory/ItemDetails.cpp.
struct ItemKind {
    // Where the inventory keeps those that the player has. Money is counted over all codes of its kind; flags of the
    // account tell only whether he has a thing.
    enum Store {
        None,
        Other,
        Equipment,
        Stack,
        Money,
        Flags,
        Accessory,
        NorwendBody,
        NorwendFacility,
        NorwendParts,
        NorwendCover,
        Character,
        Anima,
        Anima2,
        Card
    };
    // A bit among the flags of the account.
    struct Flag {
        std::uint64_t index = 0;
        std::uint32_t bit = 0;
    };

    std::int32_t token = 0;
    Store store = None;
    // The row with name, picture, price and all that things have in common. A dummy names a code that isn't found.
    NorwendData::INorwendItemData (*row)(std::uint64_t itemCode, bool returnDummy) = nullptr;
    bool isMaterial = false;             // something that others are made of
    bool staysAtZero = false;            // is never told as gone, only as a count of 0
    bool isCounted = true;               // false: windows don't say how many the player has
    const char* flagCategory = nullptr;  // of the account's flags that tell who has a thing
    std::optional<Flag> (*flag)(std::uint64_t itemCode) = nullptr;

    static const ItemKind& OfToken(std::int32_t token);  // one that has nothing, where there is no such kind
    static const ItemKind& Of(std::uint64_t itemCode) { return OfToken(DataUtility::ToCodeToken(itemCode)); }
};

}  // namespace Norwend::Zoz
