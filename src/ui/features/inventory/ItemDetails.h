#pragma once
#include <optional>
#include <string>

#include "core/assets/TemplateTable.h"
#include "masterdata/Views.h"

class UIItemDataIcon;

// The window that tells all about a thing: each kind has its own.
namespace ItemDetails {

struct Origin {
    bool isAcquirable = false;
    std::uint32_t serial = 0;  // of the one that is meant, where the player owns it
    std::optional<Game::NewResources::WindowIndex> previousWindow{};
};
// False when the player doesn't know the thing yet; what has no window of its own is none, either.
bool Open(const NorwendData::INorwendItemData& item, const Origin& origin);
void OpenOffer(std::uint64_t itemCode, bool isPurchasable);  // what a shop tells of what it sells
// What somebody gets, and how many; without a count, how many the player has.
void OpenAsReward(const NorwendData::INorwendItemData& item, std::optional<int> count = {});
void ShowReward(UIItemDataIcon& icon, std::uint64_t itemCode, std::uint32_t count);  // a touch opens the same
std::string NameOf(const NorwendData::INorwendItemData& item);  // anima and cards are told from their people
bool OpenSkills(const NorwendData::INorwendItemData& item);     // of equipment; false when it has none

}  // namespace ItemDetails
