#pragma once
#include <optional>

#include "core/TemplateTable.h"
#include "masterdata/Views.h"

// The window that tells all about a thing: each kind has its own.
namespace ItemDetails {

struct Origin {
    bool isAcquirable = false;
    std::uint32_t serial = 0;  // of the one that is meant, where the player owns it
    std::optional<Game::NewResources::WindowIndex> previousWindow{};
};
void Open(const NorwendData::INorwendItemData& item, const Origin& origin);
void OpenAsReward(const NorwendData::INorwendItemData& item);
void OpenForLottery(const NorwendData::INorwendItemData& item, const Origin& origin);  // with the skills of equipment

}  // namespace ItemDetails
