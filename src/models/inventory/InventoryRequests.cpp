#include "InventoryRequests.h"

#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/PendingAnswer.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/card/CardInventoryInfo.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipboardslot_struct.h"
#include "protocol/norwend_parts_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::OrEmpty;

InventoryRequests::InventoryRequests() {
    using Server = DispatcherClient;
    On(&Server::A2C_response_evolution, &InventoryRequests::OnResponceEvolution);
    On(&Server::A2C_response_check_evolution, &InventoryRequests::OnResponceCheckEvoluation);
    On(&Server::A2C_response_cancel_evolution, &InventoryRequests::OnResponceCancelEvolution);
    On(&Server::A2C_response_character_limitbreak, &InventoryRequests::OnResponseLimitBreak);
    On(&Server::A2C_response_sellitem, &InventoryRequests::OnResponseSellItem);
    OnEndOfWaiting(&Server::A2C_response_stackeditem_shortening_evolution);
    OnEndOfWaiting(&Server::A2C_response_mutation);
    OnEndOfWaiting(&Server::A2C_response_cancel_mutation);
    OnEndOfWaiting(&Server::A2C_response_recovery_mana);
    OnEndOfWaiting(&Server::A2C_response_useitem_recovery_stamina);
    OnEndOfWaiting(&Server::A2C_response_update_avatar);

    On(&Server::A2C_response_character_equipment, &InventoryRequests::OnResponseCharacterEquipment);
    On(&Server::A2C_response_equipment_board_new, &InventoryRequests::OnResponseEquipmentBoard);
    On(&Server::A2C_response_equipment_board_remove, &InventoryRequests::OnResponseRemoveRuneIndividually);
    On(&Server::A2C_request_remove_rune, &InventoryRequests::OnResponseRemoveRune);
    On(&Server::A2C_response_dismantle_item, &InventoryRequests::OnResponceItemsDismantle);

    On(&Server::A2C_response_set_norwend_parts_favorite, &InventoryRequests::OnResponseNorwendPartsFavorite);
    On(&Server::A2C_response_dismantle_norwendparts, &InventoryRequests::OnResponceNorwendPartsDismantle);

    On(&Server::A2C_response_anima_to_character, &InventoryRequests::OnResponseAnimaToCharacter);
    On(&Server::A2C_response_card_exp, &InventoryRequests::OnResponceCardExp);
    OnEndOfWaiting(&Server::A2C_response_card_limit_break);

    On(&Server::A2C_response_discharge, &InventoryRequests::OnRecvResponceDischarge);
    On(&Server::A2C_response_get_herotap_available, &InventoryRequests::OnRecvGetHeroTapAvailable);
    On(&Server::A2C_response_get_herotap_favorite, &InventoryRequests::OnRecvGetHeroTapFavorite);
    On(&Server::A2C_response_herotap_regist_favorite, &InventoryRequests::OnRecvHeroTapRegistFavorite);
}

// ---- Characters

void InventoryRequests::RequestUpdateAvatar(std::uint32_t characterSerial, const std::vector<std::uint64_t>& avatar) {
    Ask([&](SenderClient& sender) { sender.C2A_request_update_avatar(characterSerial, avatar); });
}
void InventoryRequests::RequestHideAvatarPart(const CharacterInventoryInfo& character, std::size_t part,
                                              bool isHidden) {
    auto avatar = character.CloneAvatars();
    avatar.resize(Network::mission_protocol::enum_avatar_index::end);
    avatar.at(part) = isHidden;
    if (Zoz::NetworkManager::ExistSender())
        PendingAnswer::Expect(&DispatcherClient::A2C_response_update_avatar,
                              [](std::uint32_t result, const auto&...) { TellRefusal(result); });
    RequestUpdateAvatar(character.Serial, avatar);
}
void InventoryRequests::RequestUpdateCharacterName(std::uint32_t serial, const std::string& name) {
    Send([&](SenderClient& sender) { sender.C2A_request_change_character_name(serial, name); });
}

// ---- Wearing

void InventoryRequests::SendEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                             std::uint64_t itemCode) {
    Ask([=](SenderClient& sender) { sender.C2A_request_character_equipment(characterSerial, slot, itemCode); });
}
bool InventoryRequests::SendAuxiliaryEquipmentRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                      std::uint32_t index, std::uint64_t itemCode) {
    return Send(
        [=](SenderClient& sender) { sender.C2A_request_change_aux_equipment(characterSerial, slot, index, itemCode); });
}
bool InventoryRequests::SendUnlockAuxiliaryEquipmentIndexRequest(std::uint32_t characterSerial, std::uint32_t slot,
                                                                 std::uint32_t costCode) {
    return Send(
        [=](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment(characterSerial, slot, costCode); });
}
bool InventoryRequests::SendMultiUnlockAuxiliaryEquipmentIndexRequest(
    std::uint32_t characterSerial, const std::vector<Network::mission_protocol::aux_unlock_struct>& unlocks) {
    return Send([&](SenderClient& sender) { sender.C2A_request_unlock_aux_equipment_multi(characterSerial, unlocks); });
}

void InventoryRequests::OnResponseCharacterEquipment(std::uint32_t result, std::uint32_t, std::uint32_t, std::uint64_t,
                                                     const StackRecords& returnItems) {
    Answered();
    if (result == enum_result_state::success)
        OpenRuneReductionWindow(returnItems);
}

// ---- Runes on the equipment's board

void InventoryRequests::SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                                  std::uint32_t boardSlot, bool dryRun, std::uint32_t campaignCode) {
    Send([=](SenderClient& sender) {
        sender.C2A_request_equipment_board_new(characterSerial, equipSlot, boardSlot, dryRun, campaignCode);
    });
}
void InventoryRequests::SendEquipmentBoardRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                                  const std::vector<std::uint32_t>& boardSlots, bool dryRun,
                                                  std::uint32_t campaignCode) {
    Send([&](SenderClient& sender) {
        sender.C2A_request_equipment_board_multiple(characterSerial, equipSlot, boardSlots, dryRun, campaignCode);
    });
}
void InventoryRequests::OnResponseEquipmentBoard(std::uint32_t result, std::uint32_t characterSerial) {
    const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(characterSerial);
    if (result == enum_result_state::success && character)
        character->ClearParameterInfoCache();
}

void InventoryRequests::SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot,
                                              std::uint32_t boardSlot) {
    Ask([=](SenderClient& sender) {
        sender.C2A_request_equipment_board_remove(characterSerial, equipSlot, boardSlot);
    });
}
void InventoryRequests::OnResponseRemoveRuneIndividually(
    std::uint32_t result, std::uint32_t, std::uint32_t, const Serials&,
    const Network::mission_protocol::equipboardslot_struct& openSlots, const StackRecords& runeItems) {
    Answered();
    if (result != enum_result_state::success)
        return;
    OnRecvRemoveRuneIndividually.Raise(openSlots);
    OpenRuneReductionWindow(runeItems);
}
void InventoryRequests::SendRemoveRuneRequest(std::uint32_t characterSerial, std::uint32_t equipSlot) {
    Ask([=](SenderClient& sender) { sender.C2A_request_remove_rune(characterSerial, equipSlot); });
}
void InventoryRequests::OnResponseRemoveRune(std::uint32_t result, std::uint32_t, std::uint32_t,
                                             const StackRecords& runeItems) {
    Answered();
    if (result != enum_result_state::success)
        return;
    OnRecvRemoveRune.Raise();
    OpenRuneReductionWindow(runeItems);
}

// ---- Dismantling, of parts of the Norwend too

void InventoryRequests::SendRequestItemDismantle(const EquipmentInventoryInfo& equipment) {
    AskOnline([&](SenderClient& sender) { sender.C2A_request_dismantle_item({{equipment.ItemCode, 1}}); });
}
bool InventoryRequests::IsDismantled(std::uint32_t result, const Codes& gotten, const Serials& quantities,
                                     bool areParts) {
    Answered();
    const bool isDone = result == enum_result_state::success;
    if (!isDone)
        CommonDialogManager::Open_Ok(
            Zoz::TextOf(areParts ? "DIC_ERROR_NORWEND_PARTS_DISMANTLE" : "DIC_ERROR_EQUIPMENT_DISMANTLE"),
            {&ItemInventoryModel::Get(), &ItemInventoryModel::Refresh});
    else if (!gotten.empty() && !quantities.empty())
        ShowDismantled(gotten[0], quantities[0], areParts);
    return isDone;
}
void InventoryRequests::OnResponceItemsDismantle(std::uint32_t result, const Codes& itemCodes,
                                                 const Serials& quantities) {
    if (IsDismantled(result, itemCodes, quantities, false))
        OnEquipmentDismantleComplete.Raise();
}

// ---- Requests

void InventoryRequests::RequestNorwendPartsFavorite(const Shared<NorwendPartsInventoryInfo>& part, bool isFavorite) {
    changingFavoritePartsInventoryInfo_ = part;
    Ask([&](SenderClient& sender) { sender.C2A_request_set_norwend_parts_favorite(part->Serial, isFavorite); });
}
void InventoryRequests::OnResponseNorwendPartsFavorite(std::uint32_t result, std::uint32_t serial, std::uint32_t mode) {
    Answered();
    const auto part = changingFavoritePartsInventoryInfo_;
    if (TellRefusal(result) || !part || part->Serial != serial)
        return;
    changingFavoritePartsInventoryInfo_ = nullptr;
    part->IsFavorite = mode != 0;
    OnUpdateNorwendPartsFavorite.Raise(serial);
    ItemInventoryModel::Get().Refresh();
}

void InventoryRequests::SendRequestNorwendPartsDismantle(const NorwendPartsInventoryInfo& part) {
    norwend_parts_struct record;
    record.serial = part.Serial;
    record.code = part.ItemCode;
    record.favorite = part.IsFavorite;
    AskOnline([&](SenderClient& sender) { sender.C2A_request_dismantle_norwendparts({record}); });
}
void InventoryRequests::OnResponceNorwendPartsDismantle(std::uint32_t result, const Codes& partCodes,
                                                        const Serials& quantities) {
    if (IsDismantled(result, partCodes, quantities, true))
        OnNorwendPartsDismantleComplete.Raise();
}

void InventoryRequests::SendNorwendStatus() {
    const auto self = TheField::Self();
    if (!self || !self->NorwendLevelData)
        return;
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
    for (const auto& part : self->NorwendInfo.equipparts)
        add(status, OrEmpty(Zoz::NorwendPartsTableHelper::GetItem(part.code)));
    Send([&](SenderClient& sender) { sender.C2A_update_norwend_data(status); });
}

// ---- Anima

void InventoryRequests::RequestAnimaToCharacter(const AnimaInventoryInfo& anima) {
    Ask([&](SenderClient& sender) { sender.C2A_request_conv_anima_to_character(anima.AnimaCode); });
}
void InventoryRequests::OnResponseAnimaToCharacter(std::uint32_t result, std::uint64_t characterCode) {
    Answered();
    CreatedAnimaToCharacter.Raise(result == enum_result_state::success, characterCode);
}

// ---- Cards

void InventoryRequests::RequestCardFavorite(std::uint32_t serial, bool value) {
    Send([=](SenderClient& sender) { sender.C2A_request_card_favorite(serial, value); });
}
void InventoryRequests::RequestUseCardExpItem(std::uint32_t serial, const StackRecords& items) {
    Send([&](SenderClient& sender) { sender.C2A_request_card_exp(serial, items); });
}
void InventoryRequests::OnResponceCardExp(std::uint32_t result, const StackRecords& usedItems,
                                          const Network::mission_protocol::card_struct& card) {
    if (const auto held = ItemInventoryModel::Get().GetCardInfo(card.serial); held && !result)
        held->UpdateExpAndLevel(static_cast<std::uint32_t>(card.level.expericence));
    OnRecvCardExp.Raise(result, usedItems, card);
}
void InventoryRequests::RequestCardLimitBreak(std::uint32_t serial, const std::vector<std::uint32_t>& costCardSerials,
                                              const StackRecords& costItems) {
    Ask([&](SenderClient& sender) { sender.C2A_request_card_limit_break(serial, costCardSerials, costItems); });
}

}  // namespace Norwend::Models
