#pragma once
#include "models/character/CharacterStats.h"

namespace Norwend::Zoz {

// Decides where the interface shows that something is new or can be done.
class BadgeManager {
public:
    static bool CanLimitBreak(const Models::CharacterInventoryInfo& character);
    static bool HasUpperRankEquipment(const Models::CharacterInventoryInfo& character,
                                      CharacterStats::EquipmentType slot);
    static void OnResponseInventoryFromInitializeData();  // what the player had before isn't new
    static void CheckNorwendPart(std::uint32_t serial);   // the player has seen it
    static void CheckNorwendFacility(std::uint32_t serial);
    static bool ContainsCheckedNorwendFacilityShopData(std::uint64_t code);  // the player has seen it in the shop
    static void CheckNorwendFacilityShopData(std::uint64_t code);
    static bool ContainsCheckedCards(std::uint32_t serial);  // the player has touched it
    static void CheckCard(std::uint32_t serial);
    static std::uint32_t CheckNewGuildRequest();        // applications that the player hasn't seen
    static std::uint32_t CheckNewGuildInviteRequest();  // invitations, while there is no guild
};

}  // namespace Norwend::Zoz
