/*
 * Sends the player's requests about characters, items, equipment, runes, cards and parts of the
 * Norwend to the server and deals with what comes back. A typical request wraps one SenderClient
 * call in a lambda and hands it to AskFor with the server event that answers it; the caller awaits
 * the Answer. Some of these events are also bound to handlers in the constructor, which update the
 * local models, open windows or raise events, whoever has asked. Changing a part's favorite mark
 * needs state in between: the part is kept in a member until its answer comes.
 */
#include "InventoryRequests.h"

#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/card/CardInventoryInfo.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/aux_levelup_struct.h"
#include "protocol/aux_unlock_struct.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_request_sell_state.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipboardslot_struct.h"
#include "protocol/evolution_item_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/norwend_parts_struct.h"
#include "protocol/serial_item_struct.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Server = DispatcherClient;
using Token = enum_item_code_token;
using Zoz::DataUtility;
using Zoz::OrEmpty;

// Binds server events to handlers that have to run whether or not a caller awaits the answer.
// Nothing here is handled before the model has been constructed. A handler may take fewer
// arguments than its event carries: OnResponseEquipmentBoard takes two, though the answer to
// SendEquipmentBoardRequest has seven.
InventoryRequests::InventoryRequests() {
    On(&Server::A2C_response_evolution, &InventoryRequests::OnResponceEvolution);
    On(&Server::A2C_response_check_evolution, &InventoryRequests::OnResponceCheckEvoluation);
    On(&Server::A2C_response_character_limitbreak, &InventoryRequests::OnResponseLimitBreak);
    On(&Server::A2C_response_sellitem, &InventoryRequests::OnResponseSellItem);

    On(&Server::A2C_response_character_equipment, &InventoryRequests::OnResponseCharacterEquipment);
    On(&Server::A2C_response_equipment_board_new, &InventoryRequests::OnResponseEquipmentBoard);
    On(&Server::A2C_response_equipment_board_remove, &InventoryRequests::OnResponseRemoveRuneIndividually);
    // Despite its name this is a message from the server: the answer to the removal of all runes
    // of one equipment slot. Removing a single rune is answered by the event bound one line above.
    On(&Server::A2C_request_remove_rune, &InventoryRequests::OnResponseRemoveRune);
    On(&Server::A2C_response_dismantle_item, &InventoryRequests::OnResponceItemsDismantle);

    On(&Server::A2C_response_set_norwend_parts_favorite, &InventoryRequests::OnResponseNorwendPartsFavorite);
    On(&Server::A2C_response_dismantle_norwendparts, &InventoryRequests::OnResponceNorwendPartsDismantle);

    On(&Server::A2C_response_anima_to_character, &InventoryRequests::OnResponseAnimaToCharacter);
    On(&Server::A2C_response_card_exp, &InventoryRequests::OnResponceCardExp);

    On(&Server::A2C_response_discharge, &InventoryRequests::OnRecvResponceDischarge);
    On(&Server::A2C_response_get_herotap_available, &InventoryRequests::OnRecvGetHeroTapAvailable);
    On(&Server::A2C_response_get_herotap_favorite, &InventoryRequests::OnRecvGetHeroTapFavorite);
    On(&Server::A2C_response_herotap_regist_favorite, &InventoryRequests::OnRecvHeroTapRegistFavorite);
}

// ---- Characters

Answer InventoryRequests::RequestUpdateAvatar(std::uint32_t characterSerial, const Codes& avatar) {
    // What follows the lambda stands in the order in which the answer carries it behind the
    // result, here the character's serial. The lambda borrows this method's parameters by
    // reference, so it has to run before the method returns.
    return AskFor(
        &Server::A2C_response_update_avatar,
        [&](SenderClient& sender) { sender.C2A_request_update_avatar(characterSerial, avatar); }, characterSerial);
}
Answer InventoryRequests::RequestHideAvatarPart(const CharacterInventoryInfo& character, std::size_t part,
                                                bool isHidden) {
    // A local copy: the character's own list stays as it is, and the change is seen there only
    // once the inventory is updated.
    auto avatar = character.CloneAvatars();
    // Brings the list to one entry per avatar index. Missing entries are filled with 0, so that
    // the access below is in range for each part smaller than enum_avatar_index::end.
    avatar.resize(enum_avatar_index::end);
    // The bool becomes a number in the part's entry: 1 hides it, 0 shows it. A part of
    // enum_avatar_index::end or more makes at() throw std::out_of_range instead of writing past
    // the list.
    avatar.at(part) = isHidden;
    // The server is sent the whole list, not just the changed entry, so the other entries have to
    // be the character's current ones.
    return RequestUpdateAvatar(character.Serial, avatar);
}
AnswerOf<std::uint32_t, std::uint32_t, const std::string&> InventoryRequests::RequestUpdateCharacterName(
    std::uint32_t serial, const std::string& name) {
    return AskFor(
        &Server::A2C_response_change_character_name,
        [&](SenderClient& sender) { sender.C2A_request_change_character_name(serial, name); }, serial);
}
Answer InventoryRequests::RequestFavorite(std::uint32_t serial, bool isFavorite) {
    return AskFor(
        &Server::A2C_response_change_character_favorite,
        [=](SenderClient& sender) { sender.C2A_request_change_character_favorite(serial, isFavorite); }, serial);
}
AnswerOf<std::uint32_t, std::uint32_t, const InventoryRequests::StackRecords&, const characterinformation_struct&>
InventoryRequests::SendLevelUpRequest(const StackRecords& useItems, std::uint32_t targetSerial) {
    return AskFor(
        &Server::A2C_response_use_character_experience_item,
        [&](SenderClient& sender) { sender.C2A_request_use_character_experience_item(targetSerial, useItems); },
        targetSerial);
}
Answer InventoryRequests::SendCharacterLimitBreakRequest(std::uint32_t characterSerial, std::uint32_t campaignCode,
                                                         std::uint32_t count) {
    return AskFor(
        &Server::A2C_response_character_limitbreak,
        [=](SenderClient& sender) { sender.C2A_request_character_limitbreak(characterSerial, campaignCode, count); },
        characterSerial);
}
// The requester awaits the same answer through SendCharacterLimitBreakRequest; this is for other
// listeners. It is raised on failure too, so they have to look at the result.
void InventoryRequests::OnResponseLimitBreak(std::uint32_t result) {
    OnCharacterLimitBreak.Raise(result);
}
Answer InventoryRequests::SendCharacterMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    return AskFor(&Server::A2C_response_mutation,
                  [=](SenderClient& sender) { sender.C2A_request_mutation(itemCode, characterSerial); });
}
Answer InventoryRequests::SendCharacterCancelMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    return AskFor(&Server::A2C_response_cancel_mutation,
                  [=](SenderClient& sender) { sender.C2A_request_cancel_mutation(itemCode, characterSerial); });
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint64_t, std::uint64_t> InventoryRequests::RaiseSkill(
    std::uint32_t serial, std::uint64_t skill, std::uint32_t costCode, std::uint32_t campaignCode) {
    return AskFor(
        &Server::A2C_response_character_skilllevel_up,
        [=](SenderClient& sender) {
            sender.C2A_request_character_skilllevel_up(serial, skill, costCode, campaignCode);
        },
        serial);
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t> InventoryRequests::RaisePassiveSkill(
    std::uint32_t serial, std::uint32_t skill, std::uint32_t costCode, std::uint32_t campaignCode) {
    return AskFor(
        &Server::A2C_response_character_passiveskilllevel_up,
        [=](SenderClient& sender) {
            sender.C2A_request_character_passiveskilllevel_up(serial, skill, costCode, campaignCode);
        },
        serial);
}
void InventoryRequests::SendStackedItemShorteningTraining(std::uint32_t serial, const StackItemInventoryInfo& item,
                                                          std::uint32_t count) {
    // AutoTrainingModel does the asking here. Nothing is returned, so unlike with the shortening
    // of an evolution there is no Answer to await.
    AutoTrainingModel::Get().SendRequestTrainingShortening(serial, item, count);
}

// ---- Evolution, of characters and of what the Norwend is built of

InventoryRequests::Evolution InventoryRequests::SendCharacterEvolutionRequest(std::uint64_t itemCode,
                                                                              std::uint32_t characterSerial,
                                                                              std::uint32_t campaignCode) {
    // Comes before the request, so that a player without connection is told before anything is
    // waited for. Nothing it returns is used here.
    TellIfOffline();
    return AskFor(&Server::A2C_response_evolution,
                  [=](SenderClient& sender) { sender.C2A_request_evolution(itemCode, characterSerial, campaignCode); });
}
InventoryRequests::Evolution InventoryRequests::SendEvolutionUseStoneRequest(std::uint64_t itemCode,
                                                                             std::uint32_t itemSerial,
                                                                             std::uint32_t campaignCode) {
    TellIfOffline();
    // Asks in another way than SendCharacterEvolutionRequest but is answered by the same event. So
    // both return the same Evolution type, and OnResponceEvolution hears of both.
    return AskFor(&Server::A2C_response_evolution, [=](SenderClient& sender) {
        sender.C2A_request_evolution_usestone(itemCode, itemSerial, campaignCode);
    });
}
void InventoryRequests::OnResponceEvolution(std::uint32_t result, std::uint64_t itemCode, std::uint32_t serial) {
    // The kind of thing is read from the item code itself. Only parts of the Norwend get a window
    // here; for a character the answer goes to whoever awaits it.
    if (result == enum_result_state::success && DataUtility::ToCodeToken(itemCode) == Token::norwend_parts)
        ShowEvolvedPart(itemCode, serial);
}

Answer InventoryRequests::SendEvolutionCancelRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    return AskFor(&Server::A2C_response_cancel_evolution,
                  [=](SenderClient& sender) { sender.C2A_request_cancel_evolution(itemCode, characterSerial); });
}
Answer InventoryRequests::SendStackedItemShorteningEvolution(std::uint64_t code, std::uint32_t serial,
                                                             const StackItemInventoryInfo& item,
                                                             std::uint32_t useCount) {
    return AskFor(&Server::A2C_response_stackeditem_shortening_evolution, [&](SenderClient& sender) {
        // The inner braces make one stack record, the outer ones the list that the request takes.
        // With a useCount of 3 the list has one entry with count 3, not three entries.
        sender.C2A_request_stackeditem_shortening_evolution(code, serial, {{item.ItemCode, useCount}});
    });
}

Answer InventoryRequests::SendCheckEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    std::vector<evolution_item_struct> items;
    // With serial 0 the list stays empty and itemCode isn't sent at all: the question is then
    // about anything that may be finished. With a serial the list holds just that one thing.
    if (characterSerial)
        items.push_back({itemCode, characterSerial});
    return AskFor(&Server::A2C_response_check_evolution,
                  [&](SenderClient& sender) { sender.C2A_request_check_evolution(items); });
}
// Takes in what a finished evolution has made. The order matters: the inventory is changed first,
// then windows open, then listeners are told, so that these already find the new item in the
// model.
void InventoryRequests::OnResponceCheckEvoluation(const InventoryRecord& evolutionitems) {
    const auto item = ItemInventoryModel::Get().ApplyChanges(evolutionitems);
    // If the changes yield no item, nothing is finished: no window, no event and no refresh.
    if (!item)
        return;
    // The window for parts is given the code from before the evolution, looked up from the new
    // one, together with the serial of the finished part. OrEmpty covers a lookup that finds no
    // row. A facility, below, is shown by its new code instead.
    if (item->ItemCodeToken() == Token::norwend_parts)
        ShowEvolvedPart(OrEmpty(Zoz::NorwendPartsTableHelper::GetEvolutionSourceData(item->ItemCode)).code,
                        item->Serial);
    if (item->ItemCodeToken() == Token::norwend_facilities)
        ShowEvolvedFacility(item->ItemCode, item->Serial);
    OnEvoluationNewItem.Raise(*item);
    // Runs for whatever kind of item has evolved, not just for facilities, and after the listeners
    // have been told.
    NorwendFacilityInstallModel::Get().Refresh();
}

// ---- Sales. What sells itself on the way is nobody's answer.

static Answer Sell(const std::vector<serial_item_struct>& items, const std::vector<stack_item_struct>& stacks) {
    // The same value goes to the server and to AskFor, since the answer carries the state behind
    // its result. This sets a sale by the player apart from an automatic one.
    const std::uint32_t state = enum_request_sell_state::sell;
    return AskFor(
        &Server::A2C_response_sellitem,
        [&](SenderClient& sender) { sender.C2A_request_sellitem(state, items, stacks); }, state);
}
Answer InventoryRequests::SendSellItem(const ItemInventoryInfo& item, std::uint32_t count) {
    // A serial marks a single thing, and count is then ignored: serial 12 with count 5 sells one
    // piece. With serial 0 the item is a stack, and count 5 sells five of it. One of the two lists
    // is always empty.
    return item.Serial ? Sell({{item.ItemCode, item.Serial}}, {}) : Sell({}, {{item.ItemCode, count}});
}
Answer InventoryRequests::SendSellItem(const List<CardInventoryInfo>& cards) {
    // Cards are sold one by one by serial, so there is no count. The pointers are dereferenced
    // unchecked and must not be null. An empty list is still sent as a request.
    std::vector<serial_item_struct> items;
    for (const auto& card : cards)
        items.push_back({card->ItemCode, card->Serial});
    return Sell(items, {});
}
void InventoryRequests::OnResponseSellItem(std::uint32_t result, std::uint32_t state) {
    // Automatic sales are kept from the listeners, who would otherwise take them for the player's
    // own. For other states the event comes on failure as well, with the result to tell.
    if (state != enum_request_sell_state::autosell)
        OnRecvSellItem.Raise(result);
}

// ---- Recovery, and other things that are used up

Answer InventoryRequests::SendUseOneStackItemRequest(std::uint64_t itemCode, std::uint32_t count,
                                                     std::uint32_t targetSerial) {
    return AskFor(
        &Server::A2C_response_use_stackeditem,
        [=](SenderClient& sender) { sender.C2A_request_use_stackeditem(itemCode, count, targetSerial); }, itemCode);
}
Answer InventoryRequests::UseStoneManaRecovery(std::uint32_t count) {
    return AskFor(&Server::A2C_response_recovery_mana,
                  [=](SenderClient& sender) { sender.C2A_request_recovery_mana(count); });
}
Answer InventoryRequests::UseItemStaminaRecovery(std::uint64_t itemCode, const Serials& serials) {
    return AskFor(
        &Server::A2C_response_useitem_recovery_stamina,
        [&](SenderClient& sender) { sender.C2A_request_useitem_recovery_stamina(itemCode, serials); }, itemCode);
}
Answer InventoryRequests::UseStoneStaminaRecovery(std::uint32_t serial) {
    // Stones go the way of any stamina item, under their currency code and with a list of one
    // serial. The answer is therefore that of UseItemStaminaRecovery, whereas mana has a request
    // of its own.
    return UseItemStaminaRecovery(ItemInventoryModel::GetCurrencyCode(CurrencyType::Stone), {serial});
}

// ---- Equipment

Answer InventoryRequests::SendEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                               std::uint64_t itemCode) {
    // Character and slot are both handed on, in the order in which OnResponseCharacterEquipment
    // receives them behind the result.
    return AskFor(
        &Server::A2C_response_character_equipment,
        [=](SenderClient& sender) { sender.C2A_request_character_equipment(characterSerial, slot, itemCode); },
        characterSerial, slot);
}
void InventoryRequests::OnResponseCharacterEquipment(std::uint32_t result, std::uint32_t, std::uint32_t, std::uint64_t,
                                                     const StackRecords& returnItems) {
    // The window shows what the change of equipment has given back. After a failure nothing was
    // returned, so none is opened.
    if (result == enum_result_state::success)
        OpenRuneReductionWindow(returnItems);
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint64_t, const aux_levelup_struct&>
InventoryRequests::SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot, std::uint32_t index,
                                                 std::uint64_t itemCode) {
    return AskFor(
        &Server::A2C_response_change_aux_equipment,
        [=](SenderClient& sender) { sender.C2A_request_change_aux_equipment(characterSerial, slot, index, itemCode); },
        characterSerial, slot, index);
}
Answer InventoryRequests::SendUnlockAuxiliaryEquipmentIndexRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                                   std::uint32_t costCode) {
    // The single and the multiple unlocking share this answer. Both hand on just the character's
    // serial, though the single one also sends a slot.
    return AskFor(
        &Server::A2C_response_unlock_aux_equipment,
        [=](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment(characterSerial, slot, costCode); },
        characterSerial);
}
Answer InventoryRequests::SendMultiUnlockAuxiliaryEquipmentIndexRequest(std::uint32_t characterSerial,
                                                                        const std::vector<aux_unlock_struct>& unlocks) {
    return AskFor(
        &Server::A2C_response_unlock_aux_equipment,
        [&](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment_multi(characterSerial, unlocks); },
        characterSerial);
}

// ---- Runes on the equipment's board

AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, const InventoryRequests::Serials&,
         const InventoryRequests::StackRecords&, const equipboardslot_struct&>
InventoryRequests::SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                             std::uint32_t boardSlot, bool dryRun, std::uint32_t campaignCode) {
    // dryRun is merely passed to the server; the answer comes by the same event either way.
    // OnResponseEquipmentBoard doesn't look at the mode and clears the character's cache after a
    // successful dry run too.
    return AskFor(
        &Server::A2C_response_equipment_board_new,
        [=](SenderClient& sender) {
            sender.C2A_request_equipment_board_new(characterSerial, equipSlot, boardSlot, dryRun, campaignCode);
        },
        characterSerial, equipSlot);
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, const InventoryRequests::Serials&, std::uint32_t,
         const InventoryRequests::Serials&, const InventoryRequests::StackRecords&, const equipboardslot_struct&>
InventoryRequests::SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                             const Serials& boardSlots, bool dryRun, std::uint32_t campaignCode) {
    return AskFor(
        &Server::A2C_response_equipment_board_multiple,
        [&](SenderClient& sender) {
            sender.C2A_request_equipment_board_multiple(characterSerial, equipSlot, boardSlots, dryRun, campaignCode);
        },
        characterSerial, equipSlot);
}
// Opened places change what the character's parameters add up to, so the cached values are dropped
// and have to be worked out again. A character that isn't in the inventory is passed over.
void InventoryRequests::OnResponseEquipmentBoard(std::uint32_t result, std::uint32_t characterSerial) {
    const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(characterSerial);
    if (result == enum_result_state::success && character)
        character->ClearParameterInfoCache();
}

// This overload empties one place of the board; the one without boardSlot empties the whole board
// of the slot. They use different requests and answers, hence the two handlers.
Answer InventoryRequests::SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                                std::uint32_t boardSlot) {
    return AskFor(
        &Server::A2C_response_equipment_board_remove,
        [=](SenderClient& sender) { sender.C2A_request_equipment_board_remove(characterSerial, equipSlot, boardSlot); },
        characterSerial, equipSlot);
}
void InventoryRequests::OnResponseRemoveRuneIndividually(std::uint32_t result, std::uint32_t, std::uint32_t,
                                                         const Serials&, const OpenSlots& openSlots,
                                                         const StackRecords& runeItems) {
    if (result != enum_result_state::success)
        return;
    // Listeners get the places that are still open before the window with the returned runes
    // opens. A failed removal has left above, so this event always means success.
    OnRecvRemoveRuneIndividually.Raise(openSlots);
    OpenRuneReductionWindow(runeItems);
}
Answer InventoryRequests::SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot) {
    return AskFor(
        &Server::A2C_request_remove_rune,
        [=](SenderClient& sender) { sender.C2A_request_remove_rune(characterSerial, equipSlot); }, characterSerial,
        equipSlot);
}
void InventoryRequests::OnResponseRemoveRune(std::uint32_t result, std::uint32_t, std::uint32_t,
                                             const StackRecords& runeItems) {
    if (result != enum_result_state::success)
        return;
    // Carries no arguments, as no place is left to tell of. Like its counterpart for a single rune
    // it comes only on success and before the window.
    OnRecvRemoveRune.Raise();
    OpenRuneReductionWindow(runeItems);
}

// ---- Dismantling, of equipment and of parts of the Norwend

static bool HasGotten(std::uint32_t result, const InventoryRequests::Codes& gotten,
                      const InventoryRequests::Serials& quantities) {
    // Both lists are checked because the callers read the first entry of each; without this an
    // answer with an empty list would be read out of range.
    return result == enum_result_state::success && !gotten.empty() && !quantities.empty();
}
Answer InventoryRequests::SendRequestItemDismantle(const EquipmentInventoryInfo& equipment) {
    TellIfOffline();
    return AskFor(&Server::A2C_response_dismantle_item, [&](SenderClient& sender) {
        // Equipment is named by code and amount instead of by serial, and the amount is fixed: one
        // call dismantles one piece.
        sender.C2A_request_dismantle_item({{equipment.ItemCode, 1}});
    });
}
void InventoryRequests::OnResponceItemsDismantle(std::uint32_t result, const Codes& itemCodes,
                                                 const Serials& quantities) {
    if (HasGotten(result, itemCodes, quantities))
        ShowDismantled(itemCodes[0], quantities[0], false);
    // Raised after a failure or an empty answer too, so it means that the dismantling is over, not
    // that it has worked. The same holds for OnNorwendPartsDismantleComplete.
    OnEquipmentDismantleComplete.Raise();
}
Answer InventoryRequests::SendRequestNorwendPartsDismantle(const NorwendPartsInventoryInfo& part) {
    norwend_parts_struct record;
    record.serial = part.Serial;
    record.code = part.ItemCode;
    record.favorite = part.IsFavorite;
    TellIfOffline();
    return AskFor(&Server::A2C_response_dismantle_norwendparts,
                  [&](SenderClient& sender) { sender.C2A_request_dismantle_norwendparts({record}); });
}
void InventoryRequests::OnResponceNorwendPartsDismantle(std::uint32_t result, const Codes& partCodes,
                                                        const Serials& quantities) {
    // Only the first kind of what was gotten is shown, with its quantity. The last argument tells
    // the window that these are parts; the handler for equipment passes false.
    if (HasGotten(result, partCodes, quantities))
        ShowDismantled(partCodes[0], quantities[0], true);
    OnNorwendPartsDismantleComplete.Raise();
}

// ---- The Norwend

Answer InventoryRequests::RequestNorwendPartsFavorite(const Shared<NorwendPartsInventoryInfo>& part, bool isFavorite) {
    // The answer brings just a serial and a mode, so the part itself is remembered for
    // OnResponseNorwendPartsFavorite. It has to be set before sending. There is room for one part:
    // a further request replaces it. The part must not be null, as its serial is read below.
    changingFavoritePartsInventoryInfo_ = part;
    return AskFor(
        &Server::A2C_response_set_norwend_parts_favorite,
        [&](SenderClient& sender) { sender.C2A_request_set_norwend_parts_favorite(part->Serial, isFavorite); },
        part->Serial);
}
void InventoryRequests::OnResponseNorwendPartsFavorite(std::uint32_t result, std::uint32_t serial, std::uint32_t mode) {
    // A copy of the shared pointer, not a reference: the member is cleared below, and the part has
    // to stay reachable after that.
    const auto part = changingFavoritePartsInventoryInfo_;
    // An answer for another serial than the remembered one is ignored. Leaving here keeps the
    // member as it is, until a matching success clears it or the next request replaces it.
    if (result != enum_result_state::success || !part || part->Serial != serial)
        return;
    changingFavoritePartsInventoryInfo_ = nullptr;
    // The server's word counts, not what was asked for: mode 0 removes the mark, any other value
    // sets it. This comes before the event, so that listeners read the new state from the part.
    part->IsFavorite = mode != 0;
    OnUpdateNorwendPartsFavorite.Raise(serial);
    ItemInventoryModel::Get().Refresh();
}

// Adds up the strength of the player's Norwend from its level and its equipped parts and reports
// it. Without a player on the field or without level data nothing is sent.
void InventoryRequests::SendNorwendStatus() {
    const auto self = TheField::Self();
    if (!self || !self->NorwendLevelData)
        return;
    // Works for the level's row as well as for a part's row, since both have these five fields.
    // Index 0 is left out because it holds the level, which isn't summed.
    const auto add = [](std::vector<std::uint32_t>& sum, const auto& data) {
        sum[1] += data.hp;
        sum[2] += data.physicsAttack;
        sum[3] += data.physicsDefense;
        sum[4] += data.magicAttack;
        sum[5] += data.magicDefense;
    };
    std::vector<std::uint32_t> status(6);
    status[0] = self->NorwendLevelData->level;
    add(status, *self->NorwendLevelData);
    // With 100 hp from the level and two parts of 20 and 30, status[1] ends at 150, while
    // status[0] stays the level. A part without a row in the table goes through OrEmpty, so the
    // loop needs no check of its own.
    for (const auto& part : self->NorwendInfo.equipparts)
        add(status, OrEmpty(Zoz::NorwendPartsTableHelper::GetItem(part.code)));
    // Send instead of AskFor: this is a report, and no answer is awaited.
    Send([&](SenderClient& sender) { sender.C2A_update_norwend_data(status); });
}

// ---- Anima and cards

Answer InventoryRequests::RequestAnimaToCharacter(const AnimaInventoryInfo& anima) {
    return AskFor(&Server::A2C_response_anima_to_character,
                  [&](SenderClient& sender) { sender.C2A_request_conv_anima_to_character(anima.AnimaCode); });
}
void InventoryRequests::OnResponseAnimaToCharacter(std::uint32_t result, std::uint64_t characterCode) {
    // Listeners get a plain success flag instead of the result code. The event comes on failure
    // too, so the flag has to be checked before the character's code is used.
    CreatedAnimaToCharacter.Raise(result == enum_result_state::success, characterCode);
}

Answer InventoryRequests::RequestCardFavorite(std::uint32_t serial, bool value) {
    return AskFor(&Server::A2C_response_card_favorite,
                  [=](SenderClient& sender) { sender.C2A_request_card_favorite(serial, value); });
}
AnswerOf<std::uint32_t, const InventoryRequests::StackRecords&, const card_struct&>
InventoryRequests::RequestUseCardExpItem(std::uint32_t serial, const StackRecords& items) {
    return AskFor(&Server::A2C_response_card_exp,
                  [&](SenderClient& sender) { sender.C2A_request_card_exp(serial, items); });
}
void InventoryRequests::OnResponceCardExp(std::uint32_t result, const StackRecords& usedItems,
                                          const card_struct& card) {
    // A result of 0 is what lets the held card change. Just the experience is passed on, cast to
    // 32 bits, and the card brings its level up to date from that. A card that isn't in the
    // inventory is skipped, but the event below is still raised.
    if (const auto held = ItemInventoryModel::Get().GetCardInfo(card.serial); held && !result)
        held->UpdateExpAndLevel(static_cast<std::uint32_t>(card.level.expericence));
    // Comes after the update, so that a listener who looks up the card finds its new experience.
    // It is raised whatever the result is.
    OnRecvCardExp.Raise(result, usedItems, card);
}
Answer InventoryRequests::RequestCardLimitBreak(std::uint32_t serial, const Serials& costCardSerials,
                                                const StackRecords& costItems) {
    return AskFor(&Server::A2C_response_card_limit_break, [&](SenderClient& sender) {
        // The price has two parts: cards are named by serial, each being a single thing, and items
        // by code and count.
        sender.C2A_request_card_limit_break(serial, costCardSerials, costItems);
    });
}

}  // namespace Norwend::Models
