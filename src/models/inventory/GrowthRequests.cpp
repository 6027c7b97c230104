#include "app/NetworkQualityComponent.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/PendingAnswer.h"
#include "models/ResultTexts.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/ItemInventoryModel.h"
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

void ItemInventoryModel::AskOnline(const std::function<void(SenderClient&)>& send) {
    if (!NetworkQualityComponent::CheckNetworkReachability() || !Ask(send))
        CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
}

// ---- Characters

void ItemInventoryModel::SendUseOneStackItemRequest(std::uint64_t itemCode, std::uint32_t count,
                                                    std::uint32_t targetSerial) {
    Send([=](SenderClient& sender) { sender.C2A_request_use_stackeditem(itemCode, count, targetSerial); });
}
void ItemInventoryModel::SendLevelUpRequest(const StackRecords& useItems, std::uint32_t targetSerial) {
    Send([&](SenderClient& sender) { sender.C2A_request_use_character_experience_item(targetSerial, useItems); });
}
void ItemInventoryModel::SendCharacterLimitBreakRequest(std::uint32_t characterSerial, std::uint32_t campaignCode,
                                                        std::uint32_t count) {
    Ask([=](SenderClient& sender) { sender.C2A_request_character_limitbreak(characterSerial, campaignCode, count); });
}
void ItemInventoryModel::OnResponseLimitBreak(std::uint32_t result) {
    Answered();
    OnCharacterLimitBreak.Raise(result);
}
void ItemInventoryModel::SendCharacterMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_mutation(itemCode, characterSerial); });
}
void ItemInventoryModel::SendCharacterCancelMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_cancel_mutation(itemCode, characterSerial); });
}
void ItemInventoryModel::SendStackedItemShorteningTraining(std::uint32_t serial, const StackItemInventoryInfo& item,
                                                           std::uint32_t count) {
    AutoTrainingModel::Get().SendRequestTrainingShortening(serial, item, count);
}

// ---- Evolution, of characters and of what the Norwend is built of

void ItemInventoryModel::SendCharacterEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial,
                                                       std::uint32_t campaignCode) {
    AskOnline([=](SenderClient& sender) { sender.C2A_request_evolution(itemCode, characterSerial, campaignCode); });
}
void ItemInventoryModel::SendEvolutionUseStoneRequest(std::uint64_t itemCode, std::uint32_t itemSerial,
                                                      std::uint32_t campaignCode) {
    AskOnline([=](SenderClient& sender) { sender.C2A_request_evolution_usestone(itemCode, itemSerial, campaignCode); });
}
void ItemInventoryModel::OnResponceEvolution(std::uint32_t result, std::uint64_t itemCode, std::uint32_t serial) {
    Answered();
    if (result != enum_result_state::success)
        CommonDialogManager::Open_Ok(
            TextOf(result == enum_result_state::error_less_item || result == enum_result_state::error_less_cost
                       ? "DIC_NORWEND_PARTS_UPGRADE_ERROR_LESS_COST"
                       : "DIC_NORWEND_PARTS_UPGRADE_ERROR_SYSTEM"),
            {this, &ItemInventoryModel::Refresh});
    else if (DataUtility::ToCodeToken(itemCode) == Token::norwend_parts)
        ShowEvolvedPart(itemCode, serial);
}

void ItemInventoryModel::SendEvolutionCancelRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_cancel_evolution(itemCode, characterSerial); });
}
void ItemInventoryModel::OnResponceCancelEvolution(std::uint32_t result) {
    Answered();
    if (!TellRefusal(result))
        CommonDialogManager::Open_Ok(TextOf("DIC_CMN_CANCELED"));
}
void ItemInventoryModel::SendStackedItemShorteningEvolution(std::uint64_t code, std::uint32_t serial,
                                                            const StackItemInventoryInfo& item,
                                                            std::uint32_t useCount) {
    if (Zoz::NetworkManager::ExistSender())
        PendingAnswer::Expect(&DispatcherClient::A2C_response_stackeditem_shortening_evolution,
                              [](std::uint32_t result, const auto&...) { TellRefusal(result); });
    Ask([&](SenderClient& sender) {
        sender.C2A_request_stackeditem_shortening_evolution(code, serial, {{item.ItemCode, useCount}});
    });
}

void ItemInventoryModel::SendCheckEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) {
        std::vector<evolution_item_struct> items;
        if (characterSerial)
            items.push_back({itemCode, characterSerial});
        sender.C2A_request_check_evolution(items);
    });
}
void ItemInventoryModel::OnResponceCheckEvoluation(const InventoryRecord& evolutionitems) {
    Answered();
    const auto item = ApplyChanges(evolutionitems);
    if (!item)
        return;
    if (item->ItemCodeToken() == Token::norwend_parts)
        ShowEvolvedPart(OrEmpty(Zoz::NorwendPartsTableHelper::GetEvolutionSourceData(item->ItemCode)).code,
                        item->Serial);
    if (item->ItemCodeToken() == Token::norwend_facilities)
        ShowEvolvedFacility(item->ItemCode, item->Serial);
    OnEvoluationNewItem.Raise(*item);
    NorwendFacilityInstallModel::Get().Refresh();
}

// ---- Sales

void ItemInventoryModel::SendSellItem(const ItemInventoryInfo& item, std::uint32_t count) {
    Ask([&](SenderClient& sender) {
        if (item.Serial)
            sender.C2A_request_sellitem(enum_request_sell_state::sell, {{item.ItemCode, item.Serial}}, {});
        else
            sender.C2A_request_sellitem(enum_request_sell_state::sell, {}, {{item.ItemCode, count}});
    });
}
void ItemInventoryModel::SendSellItem(const List<CardInventoryInfo>& cards) {
    SerialRecords items;
    for (const auto& card : cards)
        items.push_back({card->ItemCode, card->Serial});
    Ask([&](SenderClient& sender) { sender.C2A_request_sellitem(enum_request_sell_state::sell, items, {}); });
}
void ItemInventoryModel::OnResponseSellItem(std::uint32_t result, std::uint32_t state) {
    if (state == enum_request_sell_state::autosell)  // nobody waits for these
        return;
    Answered();
    OnRecvSellItem.Raise(result);
}

// ---- Recovery

void ItemInventoryModel::UseStoneManaRecovery(std::uint32_t count) {
    Ask([=](SenderClient& sender) { sender.C2A_request_recovery_mana(count); });
}
void ItemInventoryModel::UseItemStaminaRecovery(std::uint64_t itemCode, const std::vector<std::uint32_t>& serials) {
    Ask([&](SenderClient& sender) { sender.C2A_request_useitem_recovery_stamina(itemCode, serials); });
}
void ItemInventoryModel::UseStoneStaminaRecovery(std::uint32_t serial) {
    UseItemStaminaRecovery(GetCurrencyCode(CurrencyType::Stone), {serial});
}

}  // namespace Norwend::Models
