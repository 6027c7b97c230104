/*
 * Sends the requests that raise, evolve, sell or spend what the player has, and takes in several
 * of their answers. A request sent through Ask counts as open until the handler of its answer
 * calls Answered; those sent through Send are not waited for in this way. Handlers end the wait
 * first, then show a dialog or raise an event for whoever listens. The answer to an evolution
 * check also changes the inventory, and does so before anyone is told.
 */
#include "app/NetworkQualityComponent.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/PendingAnswer.h"
#include "models/ResultTexts.h"
#include "models/card/CardInventoryInfo.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_request_sell_state.h"
#include "protocol/enum_result_state.h"
#include "protocol/evolution_item_struct.h"
#include "protocol/serial_item_struct.h"
#include "ui/windows/CommonDialogManager.h"

// Requests that make things grow, sell them or use them up.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Token = enum_item_code_token;
using Zoz::DataUtility;
using Zoz::TextOf;

void InventoryRequests::AskOnline(const std::function<void(SenderClient&)>& send) {
    // The order counts: without a network Ask is not even tried. Either failure ends in the same
    // message, so callers need no check of their own.
    if (!NetworkQualityComponent::CheckNetworkReachability() || !Ask(send))
        CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
}

// ---- Characters

void InventoryRequests::SendUseOneStackItemRequest(std::uint64_t itemCode, std::uint32_t count,
                                                   std::uint32_t targetSerial) {
    Send([=](SenderClient& sender) { sender.C2A_request_use_stackeditem(itemCode, count, targetSerial); });
}
void InventoryRequests::SendLevelUpRequest(const StackRecords& useItems, std::uint32_t targetSerial) {
    // The list is captured by reference, not copied, so the callback must run before this call
    // returns. The same holds for the other lambdas here that capture by reference.
    Send([&](SenderClient& sender) { sender.C2A_request_use_character_experience_item(targetSerial, useItems); });
}
void InventoryRequests::SendCharacterLimitBreakRequest(std::uint32_t characterSerial, std::uint32_t campaignCode,
                                                       std::uint32_t count) {
    Ask([=](SenderClient& sender) { sender.C2A_request_character_limitbreak(characterSerial, campaignCode, count); });
}
void InventoryRequests::OnResponseLimitBreak(std::uint32_t result) {
    // The wait ends whatever the result is; the listeners judge success or failure from the number
    // they get.
    Answered();
    OnCharacterLimitBreak.Raise(result);
}
void InventoryRequests::SendCharacterMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_mutation(itemCode, characterSerial); });
}
void InventoryRequests::SendCharacterCancelMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_cancel_mutation(itemCode, characterSerial); });
}
void InventoryRequests::SendStackedItemShorteningTraining(std::uint32_t serial, const StackItemInventoryInfo& item,
                                                          std::uint32_t count) {
    // The training model sends this request itself, so nothing is asked or awaited here.
    AutoTrainingModel::Get().SendRequestTrainingShortening(serial, item, count);
}

// ---- Evolution, of characters and of what the Norwend is built of

void InventoryRequests::SendCharacterEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial,
                                                      std::uint32_t campaignCode) {
    // Unlike most requests here, both ways to evolve go through AskOnline, so a request that could
    // not be sent is told to the player.
    AskOnline([=](SenderClient& sender) { sender.C2A_request_evolution(itemCode, characterSerial, campaignCode); });
}
void InventoryRequests::SendEvolutionUseStoneRequest(std::uint64_t itemCode, std::uint32_t itemSerial,
                                                     std::uint32_t campaignCode) {
    AskOnline([=](SenderClient& sender) { sender.C2A_request_evolution_usestone(itemCode, itemSerial, campaignCode); });
}
void InventoryRequests::OnResponceEvolution(std::uint32_t result, std::uint64_t itemCode, std::uint32_t serial) {
    Answered();
    // Too few items and too little money share one message, and every other failure gets the
    // general one. The refresh of the inventory is handed to the dialog as its callback rather
    // than run at once. On success only Norwend parts are shown here; for other items the handler
    // does nothing more.
    if (result != enum_result_state::success)
        CommonDialogManager::Open_Ok(
            TextOf(result == enum_result_state::error_less_item || result == enum_result_state::error_less_cost
                       ? "DIC_NORWEND_PARTS_UPGRADE_ERROR_LESS_COST"
                       : "DIC_NORWEND_PARTS_UPGRADE_ERROR_SYSTEM"),
            {&ItemInventoryModel::Get(), &ItemInventoryModel::Refresh});
    else if (DataUtility::ToCodeToken(itemCode) == Token::norwend_parts)
        ShowEvolvedPart(itemCode, serial);
}

void InventoryRequests::SendEvolutionCancelRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_cancel_evolution(itemCode, characterSerial); });
}
void InventoryRequests::OnResponceCancelEvolution(std::uint32_t result) {
    Answered();
    // TellRefusal gives true for a refused result, so the message that the evolution was cancelled
    // appears only when the cancelling went through.
    if (!TellRefusal(result))
        CommonDialogManager::Open_Ok(TextOf("DIC_CMN_CANCELED"));
}
void InventoryRequests::SendStackedItemShorteningEvolution(std::uint64_t code, std::uint32_t serial,
                                                           const StackItemInventoryInfo& item, std::uint32_t useCount) {
    // The answer is expected before the request goes out, so that it cannot come while nobody is
    // listening. Without a sender there will be no answer, and an expectation would be left
    // behind.
    if (Zoz::NetworkManager::ExistSender())
        PendingAnswer::Expect(&DispatcherClient::A2C_response_stackeditem_shortening_evolution,
                              [](std::uint32_t result, const auto&...) { TellRefusal(result); });
    Ask([&](SenderClient& sender) {
        // The protocol takes a list of stacks; here it is one stack, with the number of items to
        // use from it.
        sender.C2A_request_stackeditem_shortening_evolution(code, serial, {{item.ItemCode, useCount}});
    });
}

void InventoryRequests::SendCheckEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) {
        std::vector<evolution_item_struct> items;
        // Serial 0 names no item: the request then goes out with an empty list and the item code
        // plays no part.
        if (characterSerial)
            items.push_back({itemCode, characterSerial});
        sender.C2A_request_check_evolution(items);
    });
}
void InventoryRequests::OnResponceCheckEvoluation(const InventoryRecord& evolutionitems) {
    Answered();
    // The record is applied first, so that the windows and listeners below find the inventory
    // already changed. When that yields no item, nothing is shown or raised and the facilities are
    // not refreshed, but the wait is over all the same.
    const auto item = ItemInventoryModel::Get().ApplyChanges(evolutionitems);
    if (!item)
        return;
    // The applied record bears the code of the item as it is now, so the part it evolved from is
    // looked up and passed on. OnResponceEvolution can hand over the code of its answer as it
    // stands.
    if (item->ItemCodeToken() == Token::norwend_parts)
        ShowEvolvedPart(OrEmpty(Zoz::NorwendPartsTableHelper::GetEvolutionSourceData(item->ItemCode)).code,
                        item->Serial);
    if (item->ItemCodeToken() == Token::norwend_facilities)
        ShowEvolvedFacility(item->ItemCode, item->Serial);
    // These two steps run for every kind of item, not just for parts and facilities.
    OnEvoluationNewItem.Raise(*item);
    NorwendFacilityInstallModel::Get().Refresh();
}

// ---- Sales

void InventoryRequests::SendSellItem(const ItemInventoryInfo& item, std::uint32_t count) {
    Ask([&](SenderClient& sender) {
        // An item with a serial is sold as that one piece and the count is ignored: serial 7 with
        // count 5 sells one. Serial 0 means a stack, sold by code and count. Exactly one of the
        // two lists is filled.
        if (item.Serial)
            sender.C2A_request_sellitem(enum_request_sell_state::sell, {{item.ItemCode, item.Serial}}, {});
        else
            sender.C2A_request_sellitem(enum_request_sell_state::sell, {}, {{item.ItemCode, count}});
    });
}
void InventoryRequests::SendSellItem(const List<CardInventoryInfo>& cards) {
    SerialRecords items;
    // Cards go by serial, so the list of stacks stays empty and all of them are sold in a single
    // request.
    for (const auto& card : cards)
        items.push_back({card->ItemCode, card->Serial});
    Ask([&](SenderClient& sender) { sender.C2A_request_sellitem(enum_request_sell_state::sell, items, {}); });
}
void InventoryRequests::OnResponseSellItem(std::uint32_t result, std::uint32_t state) {
    // This must come before Answered: an automatic sale would otherwise end the wait for a sale
    // that the player has asked for. Its result is not raised either.
    if (state == enum_request_sell_state::autosell)  // nobody waits for these
        return;
    Answered();
    OnRecvSellItem.Raise(result);
}

// ---- Recovery

void InventoryRequests::UseStoneManaRecovery(std::uint32_t count) {
    Ask([=](SenderClient& sender) { sender.C2A_request_recovery_mana(count); });
}
void InventoryRequests::UseItemStaminaRecovery(std::uint64_t itemCode, const std::vector<std::uint32_t>& serials) {
    Ask([&](SenderClient& sender) { sender.C2A_request_useitem_recovery_stamina(itemCode, serials); });
}
void InventoryRequests::UseStoneStaminaRecovery(std::uint32_t serial) {
    // A stone takes the same way as any other recovery item, with the code of its currency and a
    // list of one serial.
    UseItemStaminaRecovery(ItemInventoryModel::GetCurrencyCode(CurrencyType::Stone), {serial});
}

}  // namespace Norwend::Models
