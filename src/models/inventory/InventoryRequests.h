#pragma once
#include "models/Answer.h"
#include "models/Model.h"

namespace Norwend::Models {

class AnimaInventoryInfo;
class CardInventoryInfo;
class CharacterInventoryInfo;
class EquipmentInventoryInfo;
class ItemInventoryInfo;
class NorwendPartsInventoryInfo;
class StackItemInventoryInfo;

// What is asked of the server for the player's things. What it has done comes as an update of the inventory; what else
// an answer brings is taken here, whoever has asked, and told by an event.
// What opens windows stands in ui/features/inventory/InventoryModelWindows.cpp.
class InventoryRequests : public Model<InventoryRequests> {
public:
    InventoryRequests();

    template <class T>
    using List = std::vector<Shared<T>>;
    using Codes = std::vector<std::uint64_t>;
    using Serials = std::vector<std::uint32_t>;
    using StackRecords = std::vector<Network::mission_protocol::stack_item_struct>;
    using OpenSlots = Network::mission_protocol::equipboardslot_struct;
    using CardRecord = Network::mission_protocol::card_struct;

    // ---- Characters

    static Answer RequestUpdateAvatar(std::uint32_t characterSerial, const Codes& avatar);
    static Answer RequestHideAvatarPart(const CharacterInventoryInfo& character, std::size_t part, bool isHidden);
    // His name as the server has taken it.
    static AnswerOf<std::uint32_t, std::uint32_t, const std::string&> RequestUpdateCharacterName(
        std::uint32_t serial, const std::string& name);
    static Answer RequestFavorite(std::uint32_t serial, bool isFavorite);
    // What he is afterwards.
    static AnswerOf<std::uint32_t, std::uint32_t, const StackRecords&,
                    const Network::mission_protocol::characterinformation_struct&>
    SendLevelUpRequest(const StackRecords& useItems, std::uint32_t targetSerial);
    static Answer SendCharacterLimitBreakRequest(std::uint32_t characterSerial, std::uint32_t campaignCode,
                                                 std::uint32_t count);
    static Answer SendCharacterMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial);
    static Answer SendCharacterCancelMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial);
    // The code of the next level. Skills in use have codes of 64 bits, passive ones of 32.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint64_t, std::uint64_t> RaiseSkill(std::uint32_t serial,
                                                                                           std::uint64_t skill,
                                                                                           std::uint32_t costCode,
                                                                                           std::uint32_t campaignCode);
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t> RaisePassiveSkill(
        std::uint32_t serial, std::uint32_t skill, std::uint32_t costCode, std::uint32_t campaignCode);

    // ---- Beasts that leave, and heroes whom the player likes to meet on board

    Event<bool, const Serials&> OnRecvResponceDischargeCustmer;  // success, serials
    // Asks the player first, twice for those who aren't given away lightly.
    void RequestDischarge(const List<CharacterInventoryInfo>& characters, const Callback<>& onOpen,
                          const Callback<>& onClose);

    using BaseCodes = std::optional<Serials>;  // none until the server has told them
    BaseCodes HeroTapFavoriteBasecodes, HeroTapAvailableBasecodes, HeroTapAvailableFavoriteBasecodes;
    bool IsReceivedHeroTapAvailables() const { return HeroTapAvailableBasecodes && HeroTapAvailableFavoriteBasecodes; }
    void SendRequestGetHeroTapAvailable();
    void SendRequestGetHeroTapFavorite();
    void RequestHeroTapRegistFavorite(const List<CharacterInventoryInfo>& heroes, const Callback<>& onOpen);

    // ---- Equipment

    static Answer SendEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint64_t itemCode);
    // Result, character, slot, index, item, and the level of all pieces together.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint64_t,
                    const Network::mission_protocol::aux_levelup_struct&>
    SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint32_t index,
                                  std::uint64_t itemCode);
    static Answer SendUnlockAuxiliaryEquipmentIndexRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                           std::uint32_t costCode);
    static Answer SendMultiUnlockAuxiliaryEquipmentIndexRequest(
        std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks);
    // Result, character, slot; the level, which places were opened, what it took, and all that is open now.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, const Serials&, const StackRecords&,
                    const OpenSlots&>
    SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot, std::uint32_t boardSlot,
                              bool dryRun, std::uint32_t campaignCode);
    // The same behind the places that were asked for.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, const Serials&, std::uint32_t, const Serials&,
                    const StackRecords&, const OpenSlots&>
    SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot, const Serials& boardSlots,
                              bool dryRun, std::uint32_t campaignCode);
    // Of one place of the board or of all.
    static Answer SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                        std::uint32_t boardSlot);
    static Answer SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot);
    static Answer SendRequestItemDismantle(const EquipmentInventoryInfo& equipment);
    Event<> OnRecvRemoveRune, OnEquipmentDismantleComplete;
    Event<const OpenSlots&> OnRecvRemoveRuneIndividually;  // still open

    // ---- Evolution, sales and recovery

    Event<std::uint32_t> OnCharacterLimitBreak, OnRecvSellItem;  // result
    Event<const ItemInventoryInfo&> OnEvoluationNewItem;
    // Result, code and serial, enum_evolution_type, beginning and end.
    using Evolution = AnswerOf<std::uint32_t, std::uint64_t, std::uint32_t, std::int32_t, std::uint64_t, std::uint64_t>;
    static Evolution SendCharacterEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial,
                                                   std::uint32_t campaignCode);
    static Evolution SendEvolutionUseStoneRequest(std::uint64_t itemCode, std::uint32_t itemSerial,
                                                  std::uint32_t campaignCode);
    static Answer SendEvolutionCancelRequest(std::uint64_t itemCode, std::uint32_t characterSerial);
    static Answer SendCheckEvolutionRequest(std::uint64_t itemCode,
                                            std::uint32_t characterSerial);  // serial 0: of anything
    static Answer SendStackedItemShorteningEvolution(std::uint64_t code, std::uint32_t serial,
                                                     const StackItemInventoryInfo& item, std::uint32_t useCount);
    static void SendStackedItemShorteningTraining(std::uint32_t serial, const StackItemInventoryInfo& item,
                                                  std::uint32_t count);

    static Answer SendSellItem(const ItemInventoryInfo& item, std::uint32_t count);  // what has a serial is one
    static Answer SendSellItem(const List<CardInventoryInfo>& cards);
    static Answer SendUseOneStackItemRequest(std::uint64_t itemCode, std::uint32_t count, std::uint32_t targetSerial);
    static Answer UseStoneManaRecovery(std::uint32_t count);
    static Answer UseItemStaminaRecovery(std::uint64_t itemCode, const Serials& serials);
    static Answer UseStoneStaminaRecovery(std::uint32_t serial);

    // ---- Parts of the Norwend

    Event<std::uint32_t> OnUpdateNorwendPartsFavorite;  // serial
    Event<> OnNorwendPartsDismantleComplete;
    std::uint32_t DismantlingPartsHaveCount = 0;  // of what a dismantling gives, before it: for the window of results
    Answer RequestNorwendPartsFavorite(const Shared<NorwendPartsInventoryInfo>& part, bool isFavorite);
    static Answer SendRequestNorwendPartsDismantle(const NorwendPartsInventoryInfo& part);
    static void SendNorwendStatus();

    // ---- Anima and cards

    Event<bool, std::uint64_t> CreatedAnimaToCharacter;  // success, the character's code
    static Answer RequestAnimaToCharacter(const AnimaInventoryInfo& anima);

    Event<std::uint32_t, const StackRecords&, const CardRecord&>
        OnRecvCardExp;  // result, what was used, the card afterwards
    static Answer RequestCardFavorite(std::uint32_t serial, bool value);
    static AnswerOf<std::uint32_t, const StackRecords&, const CardRecord&> RequestUseCardExpItem(
        std::uint32_t serial, const StackRecords& items);
    static Answer RequestCardLimitBreak(std::uint32_t serial, const Serials& costCardSerials,
                                        const StackRecords& costItems);

private:
    using InventoryRecord = Network::mission_protocol::inventory_struct;

    void OnResponceEvolution(std::uint32_t result, std::uint64_t itemCode, std::uint32_t serial);
    void OnResponceCheckEvoluation(const InventoryRecord& evolutionitems);
    static void ShowEvolvedPart(std::uint64_t itemCode, std::uint32_t serial);
    static void ShowEvolvedFacility(std::uint64_t itemCode, std::uint32_t serial);
    void OnResponseLimitBreak(std::uint32_t result);
    void OnResponseSellItem(std::uint32_t result, std::uint32_t state);
    void OnResponseCharacterEquipment(std::uint32_t result, std::uint32_t characterSerial, std::uint32_t slot,
                                      std::uint64_t itemCode, const StackRecords& returnItems);
    void OnResponseEquipmentBoard(std::uint32_t result, std::uint32_t characterSerial);
    void OnResponseRemoveRune(std::uint32_t result, std::uint32_t characterSerial, std::uint32_t equipSlot,
                              const StackRecords& runeItems);
    void OnResponseRemoveRuneIndividually(std::uint32_t result, std::uint32_t characterSerial, std::uint32_t equipSlot,
                                          const Serials& closeSlots, const OpenSlots& openSlots,
                                          const StackRecords& runeItems);
    static void OpenRuneReductionWindow(const StackRecords& runeItems);
    void OnResponceItemsDismantle(std::uint32_t result, const Codes& itemCodes, const Serials& quantities);
    void OnResponceNorwendPartsDismantle(std::uint32_t result, const Codes& partCodes, const Serials& quantities);
    static void ShowDismantled(std::uint64_t gotten, std::uint32_t count, bool areParts);
    void OnResponseNorwendPartsFavorite(std::uint32_t result, std::uint32_t serial, std::uint32_t mode);
    Shared<NorwendPartsInventoryInfo> changingFavoritePartsInventoryInfo_;
    void OnResponseAnimaToCharacter(std::uint32_t result, std::uint64_t characterCode);
    void OnResponceCardExp(std::uint32_t result, const StackRecords& usedItems, const CardRecord& card);
    void OnRecvResponceDischarge(std::uint32_t result, const Serials& serials);
    void OnRecvGetHeroTapAvailable(const Serials& favoriteBasecodes, const Serials& randomBasecodes);
    void OnRecvGetHeroTapFavorite(const Serials& basecodes);
    void OnRecvHeroTapRegistFavorite(std::uint32_t result);
    Serials registeredFavorites_;  // sent, not confirmed yet
};

}  // namespace Norwend::Models
