#pragma once
#include <array>

#include "models/OrderedMap.h"
#include "models/ServerManager.h"
#include "models/character/CharacterStats.h"
#include "protocol/preparation_lottery_packs.h"

namespace Norwend::Zoz {

// Decides where the interface shows that something is new or can be done. What the player has seen is kept among the
// settings of the account, so that it is answered at any time; the manager of the field tells when to ask again.
class BadgeManager : public Models::ServerManager<BadgeManager> {
public:
    BadgeManager();
    void InitializeManager();
    void FinalizeManager();

    // Some badges of a kind may be others now.
    Event<> OnUpdateUnReceipt, OnUpdateNewNorwendFacilities, OnUpdateNewCharacters, OnUpdateEquipments,
        OnUpdateCharacters, OnUpdateFlagGacha, OnUpdateGuildInfo, ReceivablePresentCountUpdate,
        OnUpdateNewNorwendFacilityShopData, OnUpdateFriendRequests;
    Event<std::uint32_t> OnUpdateNewNorwendParts;  // of this part; 0: of any
    std::array<Event<>*, 8> NewsOfMenu() {         // what the marks on the ways into the game menu depend on
        return {&OnUpdateNewCharacters, &OnUpdateCharacters, &OnUpdateEquipments,           &OnUpdateGuildInfo,
                &OnUpdateUnReceipt,     &OnUpdateFlagGacha,  &ReceivablePresentCountUpdate, &OnUpdateFriendRequests};
    }

    // ---- Characters (CharacterBadges.cpp). While others' are shown, the player's own have no news.
    using Character = Models::CharacterInventoryInfo;
    static void SetReplay(bool isReplay);
    static bool ContainsCheckedCharacter(std::uint64_t baseCharacterCode);  // the player has looked at it
    static void CheckCharacter(std::uint64_t baseCharacterCode);
    static void CheckAllCharacter();
    static void TellNewCharacters() { Tell(&BadgeManager::OnUpdateNewCharacters); }
    static void CheckUnnecessaryNewBadgeCharacter();  // those that have grown since they came
    static int NewCharactersCount();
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
    static bool HasNewCharacter();
    static bool HasEvolvableCharacter();
    static bool HasLimitBreakableCharacter();
    static bool CheckCharacterMenu();  // any of these

    // ---- Things
    static void OnResponseInventoryFromInitializeData();  // what the player had before isn't new
    static bool ContainsCheckedNorwendPart(std::uint32_t serial);
    static void CheckNorwendPart(std::uint32_t serial);  // the player has seen it
    static std::size_t NewNorwendPartsCount();
    static bool ContainsCheckedNorwendFacility(std::uint32_t serial);
    static void CheckNorwendFacility(std::uint32_t serial);
    static bool ContainsCheckedNorwendFacilityShopData(std::uint64_t code);  // the player has seen it in the shop
    static void CheckNorwendFacilityShopData(std::uint64_t code);
    static bool ContainsCheckedCards(std::uint32_t serial);  // the player has touched it
    static void CheckCard(std::uint32_t serial);
    static std::size_t GetNewCardsCount();
    static bool HasNewCard() { return GetNewCardsCount() > 0; }
    static bool CheckCardMenu();  // cards that are used have been seen
    static int ConvertAnimaToCharacterCount();
    static bool IsExistNewSubscription();
    static void SaveSubscriptionHash();  // the player has seen all subscriptions that there are

    // ---- Others
    static std::uint32_t CheckNewGuildRequest();        // applications that the player hasn't seen
    static std::uint32_t CheckNewGuildInviteRequest();  // invitations, while there is no guild
    static bool CheckCanGuildLogin();
    static bool CheckGuildLogUnread();
    static bool CheckSupportFeedExists();
    static bool CheckGuildMenu();
    static bool CheckFriendMenu();
    static bool CheckOthersMenu() { return CheckFriendMenu(); }
    static std::size_t ReceivablePresentCount();
    static std::uint32_t UnReceiptCount();  // rewards of achievements
    static bool ExistsAchievementMenuBadge() { return UnReceiptCount() != 0; }
    static bool ExistsUnconfirmedFlagGacha();
    static bool CheckGameMenu();  // something waits behind a button that it has
    static void RequestUnReceipt() { Tell(&BadgeManager::OnUpdateUnReceipt); }
    static void RequestGuildLog();
    static void RequestGuildRequestData();

private:
    static void Tell(Event<> BadgeManager::*event);
    void FollowModels();
    template <auto event>
    void Pass() {
        (this->*event).Raise();
    }
    void OnPartsUpdated() { OnUpdateNewNorwendParts.Raise(0); }
    void OnGuildHistoryDate(std::uint64_t update_date);
    void OnLotteryPacks(const std::vector<Network::mission_protocol::preparation_lottery_packs>& packs);

    std::uint64_t guildLogLastUpdatedAt_ = 0;
    std::vector<Ptr<const NorwendData::LotteryData>> unconfirmedFlagGachaList_;
};

}  // namespace Norwend::Zoz
