#pragma once
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// What is asked of the server for the player's things. Answers hardly change anything here: what a request has done
// comes as an update of the inventory.
// What opens windows stands in ui/features/inventory/InventoryModelWindows.cpp.
class InventoryRequests : public Model<InventoryRequests> {
public:
    InventoryRequests();

    template <class T>
    using List = std::vector<Shared<T>>;

    // ---- Characters

    void RequestUpdateAvatar(std::uint32_t characterSerial, const std::vector<std::uint64_t>& avatar);
    void RequestHideAvatarPart(const CharacterInventoryInfo& character, std::size_t part, bool isHidden);
    void RequestUpdateCharacterName(std::uint32_t serial, const std::string& name);

    // ---- Beasts that leave, and heroes whom the player likes to meet on board

    Event<bool, const std::vector<std::uint32_t>&> OnRecvResponceDischargeCustmer;  // success, serials
    // Asks the player first, twice for those who aren't given away lightly.
    void RequestDischarge(const List<CharacterInventoryInfo>& characters, const Callback<>& onOpen,
                          const Callback<>& onClose);

    using BaseCodes = std::optional<std::vector<std::uint32_t>>;  // none until the server has told them
    BaseCodes HeroTapFavoriteBasecodes, HeroTapAvailableBasecodes, HeroTapAvailableFavoriteBasecodes;
    bool IsReceivedHeroTapAvailables() const { return HeroTapAvailableBasecodes && HeroTapAvailableFavoriteBasecodes; }
    void SendRequestGetHeroTapAvailable();
    void SendRequestGetHeroTapFavorite();
    void RequestHeroTapRegistFavorite(const List<CharacterInventoryInfo>& heroes, const Callback<>& onOpen);

    // ---- Equipment

    void SendEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint64_t itemCode);
    // These three are false without a connection.
    bool SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint32_t index,
                                       std::uint64_t itemCode);
    bool SendUnlockAuxiliaryEquipmentIndexRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                  std::uint32_t costCode);
    bool SendMultiUnlockAuxiliaryEquipmentIndexRequest(
        std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks);
    void SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot, std::uint32_t boardSlot,
                                   bool dryRun, std::uint32_t campaignCode);
    void SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                   const std::vector<std::uint32_t>& boardSlots, bool dryRun,
                                   std::uint32_t campaignCode);
    // Of one place of the board or of all.
    void SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot, std::uint32_t boardSlot);
    void SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot);
    void SendRequestItemDismantle(const EquipmentInventoryInfo& equipment);
    Event<> OnRecvRemoveRune, OnEquipmentDismantleComplete;
    Event<const Network::mission_protocol::equipboardslot_struct&> OnRecvRemoveRuneIndividually;  // still open

    // ---- Growth, sales and recovery

    Event<std::uint32_t> OnCharacterLimitBreak, OnRecvSellItem;  // result
    Event<const ItemInventoryInfo&> OnEvoluationNewItem;
    void SendUseOneStackItemRequest(std::uint64_t itemCode, std::uint32_t count, std::uint32_t targetSerial);
    void SendLevelUpRequest(const std::vector<Network::mission_protocol::stack_item_struct>& useItems,
                            std::uint32_t targetSerial);
    void SendCharacterEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial,
                                       std::uint32_t campaignCode);
    void SendEvolutionUseStoneRequest(std::uint64_t itemCode, std::uint32_t itemSerial, std::uint32_t campaignCode);
    void SendEvolutionCancelRequest(std::uint64_t itemCode, std::uint32_t characterSerial);
    void SendCheckEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial);  // serial 0: of anything
    void SendStackedItemShorteningEvolution(std::uint64_t code, std::uint32_t serial,
                                            const StackItemInventoryInfo& item, std::uint32_t useCount);
    static void SendStackedItemShorteningTraining(std::uint32_t serial, const StackItemInventoryInfo& item,
                                                  std::uint32_t count);
    void SendCharacterLimitBreakRequest(std::uint32_t characterSerial, std::uint32_t campaignCode, std::uint32_t count);
    void SendCharacterMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial);
    void SendCharacterCancelMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial);
    void SendSellItem(const ItemInventoryInfo& item, std::uint32_t count);  // what has a serial is one
    void SendSellItem(const List<CardInventoryInfo>& cards);
    void UseStoneManaRecovery(std::uint32_t count);
    void UseItemStaminaRecovery(std::uint64_t itemCode, const std::vector<std::uint32_t>& serials);
    void UseStoneStaminaRecovery(std::uint32_t serial);

    // ---- Parts of the Norwend

    Event<std::uint32_t> OnUpdateNorwendPartsFavorite;  // serial
    Event<> OnNorwendPartsDismantleComplete;
    std::uint32_t DismantlingPartsHaveCount = 0;  // of what a dismantling gives, before it: for the window of results
    void RequestNorwendPartsFavorite(const Shared<NorwendPartsInventoryInfo>& part, bool isFavorite);
    void SendRequestNorwendPartsDismantle(const NorwendPartsInventoryInfo& part);
    void SendNorwendStatus();

    // ---- Anima and cards

    Event<bool, std::uint64_t> CreatedAnimaToCharacter;  // success, the character's code
    void RequestAnimaToCharacter(const AnimaInventoryInfo& anima);

    Event<std::uint32_t, const std::vector<Network::mission_protocol::stack_item_struct>&,
          const Network::mission_protocol::card_struct&>
        OnRecvCardExp;  // result, what was used, the card afterwards
    void RequestCardFavorite(std::uint32_t serial, bool value);
    void RequestUseCardExpItem(std::uint32_t serial,
                               const std::vector<Network::mission_protocol::stack_item_struct>& items);
    void RequestCardLimitBreak(std::uint32_t serial, const std::vector<std::uint32_t>& costCardSerials,
                               const std::vector<Network::mission_protocol::stack_item_struct>& costItems);

private:
    using InventoryRecord = Network::mission_protocol::inventory_struct;
    using StackRecords = std::vector<Network::mission_protocol::stack_item_struct>;
    using SerialRecords = std::vector<Network::mission_protocol::serial_item_struct>;
    using Codes = std::vector<std::uint64_t>;
    using Serials = std::vector<std::uint32_t>;

    void AskOnline(const std::function<void(SenderClient&)>& send);  // tells the player when there is no connection
    void OnResponceEvolution(std::uint32_t result, std::uint64_t itemCode, std::uint32_t serial);
    void OnResponceCheckEvoluation(const InventoryRecord& evolutionitems);
    static void ShowEvolvedPart(std::uint64_t itemCode, std::uint32_t serial);
    static void ShowEvolvedFacility(std::uint64_t itemCode, std::uint32_t serial);
    void OnResponceCancelEvolution(std::uint32_t result);
    void OnResponseLimitBreak(std::uint32_t result);
    void OnResponseSellItem(std::uint32_t result, std::uint32_t state);
    void OnResponseCharacterEquipment(std::uint32_t result, std::uint32_t characterSerial, std::uint32_t slot,
                                      std::uint64_t itemCode, const StackRecords& returnItems);
    void OnResponseEquipmentBoard(std::uint32_t result, std::uint32_t characterSerial);
    void OnResponseRemoveRune(std::uint32_t result, std::uint32_t characterSerial, std::uint32_t equipSlot,
                              const StackRecords& runeItems);
    void OnResponseRemoveRuneIndividually(std::uint32_t result, std::uint32_t characterSerial, std::uint32_t equipSlot,
                                          const Serials& closeSlots,
                                          const Network::mission_protocol::equipboardslot_struct& openSlots,
                                          const StackRecords& runeItems);
    static void OpenRuneReductionWindow(const StackRecords& runeItems);
    void OnResponceItemsDismantle(std::uint32_t result, const Codes& itemCodes, const Serials& quantities);
    void OnResponceNorwendPartsDismantle(std::uint32_t result, const Codes& partCodes, const Serials& quantities);
    // And tells the player what he has got, or that it failed.
    bool IsDismantled(std::uint32_t result, const Codes& gotten, const Serials& quantities, bool areParts);
    static void ShowDismantled(std::uint64_t gotten, std::uint32_t count, bool areParts);
    void OnResponseNorwendPartsFavorite(std::uint32_t result, std::uint32_t serial, std::uint32_t mode);
    Shared<NorwendPartsInventoryInfo> changingFavoritePartsInventoryInfo_;
    void OnResponseAnimaToCharacter(std::uint32_t result, std::uint64_t characterCode);
    void OnResponceCardExp(std::uint32_t result, const StackRecords& usedItems,
                           const Network::mission_protocol::card_struct& card);
    void OnRecvResponceDischarge(std::uint32_t result, const Serials& serials);
    void OnRecvGetHeroTapAvailable(const Serials& favoriteBasecodes, const Serials& randomBasecodes);
    void OnRecvGetHeroTapFavorite(const Serials& basecodes);
    void OnRecvHeroTapRegistFavorite(std::uint32_t result);
    Serials registeredFavorites_;  // sent, not confirmed yet
};

}  // namespace Norwend::Models
