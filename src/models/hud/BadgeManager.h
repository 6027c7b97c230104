#pragma once
#include "masterdata/Records.h"
#include "models/character/CharacterStats.h"

namespace Norwend::Zoz {

// Decides where the interface shows that something is new or can be done.
class BadgeManager {
public:
    // ---- Characters (CharacterBadges.cpp). While others' are shown, the player's own have no news.
    using Character = Models::CharacterInventoryInfo;
    static void SetReplay(bool isReplay);
    static bool ContainsCheckedCharacter(std::uint64_t baseCharacterCode);  // the player has looked at it
    static void CheckCharacter(std::uint64_t baseCharacterCode);
    static void CheckAllCharacter();
    static void CheckUnnecessaryNewBadgeCharacter();  // those that have grown since they came
    static int NewCharactersCount();
    static bool HasNewCharacter() { return NewCharactersCount() > 0; }
    static bool IsEvolvableCharacter(const Character& character);
    static int EvolvableCharacteCount();
    static bool CanLimitBreak(const Character& character);
    static int LimitBreakableCharacterCount();
    static bool HasUpperRankEquipment(const Character& character, CharacterStats::EquipmentType slot);
    static bool HasUpperRankEquipment(const Character& character);  // for any slot
    static bool HavingUpperEquipmentCharacter();
    static bool HasCharacterStoryReward(std::uint64_t baseCharacterCode);
    static bool HasNewCrossStory(std::uint64_t baseCharacterCode);
    static void UpdateCampaignTarget(NorwendData::CampaignType type);  // that the player's list is for
    static bool IsCharacterCampaignTarget(std::uint64_t baseCharacterCode);
    static bool CheckCharacterMenu();  // any of these

    static void OnResponseInventoryFromInitializeData();  // what the player had before isn't new
    static bool ContainsCheckedNorwendPart(std::uint32_t serial);
    static void CheckNorwendPart(std::uint32_t serial);  // the player has seen it
    static bool ContainsCheckedNorwendFacility(std::uint32_t serial);
    static void CheckNorwendFacility(std::uint32_t serial);
    static int ConvertAnimaToCharacterCount();                               // anima that could become somebody now
    static bool ContainsCheckedNorwendFacilityShopData(std::uint64_t code);  // the player has seen it in the shop
    static void CheckNorwendFacilityShopData(std::uint64_t code);
    static bool ContainsCheckedCards(std::uint32_t serial);  // the player has touched it
    static void CheckCard(std::uint32_t serial);
    static std::uint32_t CheckNewGuildRequest();        // applications that the player hasn't seen
    static std::uint32_t CheckNewGuildInviteRequest();  // invitations, while there is no guild
};

}  // namespace Norwend::Zoz
