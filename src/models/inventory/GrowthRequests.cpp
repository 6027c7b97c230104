#include "app/NetworkQualityComponent.h"
#include "core/Constants.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/character/AutoTrainingModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/Enums.h"
#include "protocol/evolution_item_struct.h"
#include "protocol/serial_item_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/norwend/UIEvolutedNorwendPartsInfo.h"
#include "ui/features/norwend/UINorwendFacilityEdit.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

// Requests that make things grow, sell them or use them up.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Inventory = ItemInventoryModel;
using Token = enum_item_code_token;
using Zoz::DataUtility;
using Zoz::TextOf;

void Inventory::AskOnline(const std::function<void(SenderClient&)>& send) {
    if (!NetworkQualityComponent::CheckNetworkReachability() || !Ask(send))
        CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
}

// ---- Characters

void Inventory::SendUseOneStackItemRequest(std::uint64_t itemCode, std::uint32_t count, std::uint32_t targetSerial) {
    Send([=](SenderClient& sender) { sender.C2A_request_use_stackeditem(itemCode, count, targetSerial); });
}
void Inventory::SendLevelUpRequest(const StackRecords& useItems, std::uint32_t targetSerial) {
    Send([&](SenderClient& sender) { sender.C2A_request_use_character_experience_item(targetSerial, useItems); });
}
void Inventory::SendCharacterLimitBreakRequest(std::uint32_t characterSerial, std::uint32_t campaignCode,
                                               std::uint32_t count) {
    Ask([=](SenderClient& sender) { sender.C2A_request_character_limitbreak(characterSerial, campaignCode, count); });
}
void Inventory::OnResponseLimitBreak(std::uint32_t result, std::uint32_t, std::uint32_t) {
    Answered();
    OnCharacterLimitBreak.Raise(result);
}
void Inventory::SendCharacterMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_mutation(itemCode, characterSerial); });
}
void Inventory::SendCharacterCancelMutationRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_cancel_mutation(itemCode, characterSerial); });
}
void Inventory::SendStackedItemShorteningTraining(std::uint32_t serial, const StackItemInventoryInfo& item,
                                                  std::uint32_t count) {
    AutoTrainingModel::Get().SendRequestTrainingShortening(serial, item, count);
}

// ---- Evolution, of characters and of what the Norwend is built of

void Inventory::SendCharacterEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial,
                                              std::uint32_t campaignCode) {
    AskOnline([=](SenderClient& sender) { sender.C2A_request_evolution(itemCode, characterSerial, campaignCode); });
}
void Inventory::SendEvolutionUseStoneRequest(std::uint64_t itemCode, std::uint32_t itemSerial,
                                             std::uint32_t campaignCode) {
    AskOnline([=](SenderClient& sender) { sender.C2A_request_evolution_usestone(itemCode, itemSerial, campaignCode); });
}
void Inventory::OnResponceEvolution(std::uint32_t result, std::uint64_t itemCode, std::uint32_t serial, std::int32_t,
                                    std::uint64_t, std::uint64_t) {
    Answered();
    if (result != enum_result_state::success)
        CommonDialogManager::Open_Ok(
            TextOf(result == enum_result_state::error_less_item || result == enum_result_state::error_less_cost
                     ? "DIC_NORWEND_PARTS_UPGRADE_ERROR_LESS_COST"
                     : "DIC_NORWEND_PARTS_UPGRADE_ERROR_SYSTEM"),
            {this, &Inventory::Refresh});
    else if (DataUtility::ToCodeToken(itemCode) == Token::norwend_parts)
        ShowEvolvedPart(itemCode, serial);
}

void Inventory::SendEvolutionCancelRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) { sender.C2A_request_cancel_evolution(itemCode, characterSerial); });
}
void Inventory::OnResponceCancelEvolution(std::uint32_t result, std::uint64_t, std::uint32_t) {
    Answered();
    CommonDialogManager::Open_Ok(
        TextOf(result == enum_result_state::success ? "DIC_CMN_CANCELED" : "DIC_ERROR_COMMUNICATION"));
}
void Inventory::SendStackedItemShorteningEvolution(std::uint64_t code, std::uint32_t serial,
                                                   const StackItemInventoryInfo& item, std::uint32_t useCount) {
    Ask([&](SenderClient& sender) {
        sender.C2A_request_stackeditem_shortening_evolution(code, serial, {{item.ItemCode, useCount}});
    });
}

void Inventory::SendCheckEvolutionRequest(std::uint64_t itemCode, std::uint32_t characterSerial) {
    Ask([=](SenderClient& sender) {
        std::vector<evolution_item_struct> items;
        if (characterSerial)
            items.push_back({itemCode, characterSerial});
        sender.C2A_request_check_evolution(items);
    });
}
void Inventory::OnResponceCheckEvoluation(const InventoryRecord& evolutionitems) {
    Answered();
    const auto item = ApplyChanges(evolutionitems);
    if (!item)
        return;
    if (item->ItemCodeToken() == Token::norwend_parts)
        ShowEvolvedPart(item->ItemCode, item->Serial);
    if (item->ItemCodeToken() == Token::norwend_facilities)
        ShowEvolvedFacility(item->ItemCode, item->Serial);
    OnEvoluationNewItem.Raise(*item);
    NorwendFacilityInstallModel::Get().Refresh();
}

void Inventory::ShowEvolvedPart(std::uint64_t itemCode, std::uint32_t serial) {
    using Window = UIEvolutedNorwendPartsInfo;
    WindowManager::CreateAndOpen<Window>(WindowIndex::EvolutedNorwendPartsInfo, {},
                                         [itemCode](Window& window) { window.Set(itemCode); });
    Zoz::BadgeManager::CheckNorwendPart(serial);
    BattlePowerNotificationModel::Get().NotifyNorwendDelayed();
}

// A new level of the warp facility opens new ways; the first ones have a tutorial.
static void StartWarpTutorial() {
    constexpr std::uint32_t warp = enum_norwendfacility_effect_type::world_map;
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>(WindowIndex::NorwendFacilityEdit);
    if (!editor || !editor->IsOpen() || !editor->HasFacilityObject(warp))
        return;
    const std::uint32_t level = NorwendFacilityInstallModel::Get().WarpFacilityLevel();
    if (level == Zoz::GameSettingsHelper::EnableEliteDungeonWarpLv()) {
        editor->SelectFacilityObject(warp);
        Zoz::TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialWarpFaclityLevelUp);
    } else if (level == Zoz::GameSettingsHelper::EnableAutopilotWarpLv()) {
        Zoz::TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialAutopilot);
    }
}
static void TellWarpLevel(WindowBase& window) {
    const auto& shown = dynamic_cast<UIEvolutedNorwendPartsInfo&>(window);
    const auto facility = Zoz::NorwendFacilityTableHelper::GetItem(shown.ItemCode);
    if (facility && facility->effectType == enum_norwendfacility_effect_type::world_map)
        CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_FACILITY_WARP_LV_" + std::to_string(facility->level)),
                                     &StartWarpTutorial);
}
void Inventory::ShowEvolvedFacility(std::uint64_t itemCode, std::uint32_t serial) {
    using Window = UIEvolutedNorwendPartsInfo;
    WindowManager::CreateAndOpen<Window>(WindowIndex::EvolutedNorwendPartsInfo, {}, [itemCode](Window& window) {
        window.Set(itemCode);
        window.ActionOnClosed = &TellWarpLevel;
    });
    Zoz::BadgeManager::CheckNorwendFacility(serial);
}

// ---- Sales

void Inventory::SendSellItem(const ItemInventoryInfo& item, std::uint32_t count) {
    Ask([&](SenderClient& sender) {
        if (item.Serial)
            sender.C2A_request_sellitem(enum_request_sell_state::sell, {{item.ItemCode, item.Serial}}, {});
        else
            sender.C2A_request_sellitem(enum_request_sell_state::sell, {}, {{item.ItemCode, count}});
    });
}
void Inventory::SendSellItem(const List<CardInventoryInfo>& cards) {
    SerialRecords items;
    for (const auto& card : cards)
        items.push_back({card->ItemCode, card->Serial});
    Ask([&](SenderClient& sender) { sender.C2A_request_sellitem(enum_request_sell_state::sell, items, {}); });
}
void Inventory::OnResponseSellItem(std::uint32_t result, std::uint32_t state, const SerialRecords&, const StackRecords&,
                                   const StackRecords&) {
    if (state == enum_request_sell_state::autosell)  // nobody waits for these
        return;
    Answered();
    OnRecvSellItem.Raise(result);
}

// ---- Recovery

void Inventory::UseStoneManaRecovery(std::uint32_t count) {
    Ask([=](SenderClient& sender) { sender.C2A_request_recovery_mana(count); });
}
void Inventory::UseItemStaminaRecovery(std::uint64_t itemCode, const std::vector<std::uint32_t>& serials) {
    Ask([&](SenderClient& sender) { sender.C2A_request_useitem_recovery_stamina(itemCode, serials); });
}
void Inventory::UseStoneStaminaRecovery(std::uint32_t serial) {
    UseItemStaminaRecovery(GetCurrencyCode(CurrencyType::Stone), {serial});
}

}  // namespace Norwend::Models
