#pragma once
#include <vector>

#include "masterdata/Views.h"

// A thing that members ask their guild for.
struct GuildItemSupportData {
    enum Group : std::uint32_t { equip_material = 1, rune, norwend_material, anima };

    explicit GuildItemSupportData(std::uint64_t itemCode);  // one that can't be asked for has no RequestData
    static std::vector<GuildItemSupportData> All();         // in the order of the table, those that there are

    NorwendData::INorwendItemData ItemData;
    Ptr<const NorwendData::GuildItemRequestData> RequestData;
    bool IsUnlocked = false;               // the player's Norwend has grown enough
    static std::uint32_t UnlockLevel();    // as far as it has grown
    std::uint32_t MaxItemRequest() const;  // as many as the player has room for

    // Lets the player ask for so many, or tells him why he can't yet.
    void Ask(std::uint32_t count) const;
};
