/*
 * Runs the client side of the smithy's single job: it sends the requests to start, look up,
 * shorten, collect or cancel it, and takes in the server's answers. Answers that bring orders or
 * times go through UpdateActiveSmithingInProgress, and a finished or cancelled job goes through
 * EndSmithing; both change InProgress and then tell the listeners. The rest works out the smithy's
 * level, which a campaign may raise, and reads the bonus rate and the amount from that level's
 * row. Those two values are kept after the first reading until their Update methods clear them.
 */
#include "EquipSmithingModel.h"

#include <algorithm>
#include <cmath>

#include "app/GameMainObject.h"
#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendProductLevelData.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/promotion/CampaignModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using NorwendData::CampaignType;
using Smithy = EquipSmithingModel;
using Facilities = NorwendFacilityInstallModel;
using Zoz::StringTableHelper;
using Zoz::TextOf;

// Picks the smithies out of the player's facilities, both when asking for installed serials and
// when testing one facility's effect type.
static constexpr std::uint32_t kSmithy = enum_norwendfacility_effect_type::product_equipment;

// ---- In progress

void SmithingInProgressInfo::UpdateInfo(Products newProducts, std::uint64_t startAt, std::uint64_t endAt) {
    products = std::move(newProducts);
    StartedAt = startAt;
    ExpiredAt = endAt;
}
bool SmithingInProgressInfo::IsComplete() {
    // ExpiredAt is in server time, so it is converted before it is compared with the local clock.
    // The comparison is strict: at the very moment of expiry the work still counts as running.
    isComplete_ = isComplete_ || GameTime::ConvertFromServer(ExpiredAt) < GameTime::Now();
    return isComplete_;
}

// ---- Messages

EquipSmithingModel::EquipSmithingModel() {
    On(&DispatcherClient::A2C_response_push_equipment_product_queue, &Smithy::OnStarted);
    On(&DispatcherClient::A2C_response_active_equipment_product, &Smithy::OnActive);
    On(&DispatcherClient::A2C_response_get_equipment_product, &Smithy::OnCollected);
    On(&DispatcherClient::A2C_response_equipment_product_shortening, &Smithy::OnShortened);
    On(&DispatcherClient::A2C_response_cancel_equipment_product, &Smithy::OnCancelled);
}

Answer EquipSmithingModel::SendRequestEquipmentProduct(const Queue& list, std::uint32_t campaignCode) {
    // The Answer waits for the same response that OnStarted listens to, so InProgress is filled by
    // that handler and not by the caller.
    return AskFor(&DispatcherClient::A2C_response_push_equipment_product_queue,
                  [&](SenderClient& sender) { sender.C2A_request_push_equipment_product_queue(campaignCode, list); });
}
void EquipSmithingModel::OnStarted(std::uint32_t result, std::uint64_t startAt, std::uint64_t endAt, std::uint32_t,
                                   const Queue& queue) {
    // A refused start leaves InProgress as it was and raises no event.
    if (!Zoz::NetworkManager::IsError(result))
        UpdateActiveSmithingInProgress(queue, startAt, endAt);
}

void EquipSmithingModel::SendRequestGetActiveEquipmentProduct() {
    if (!GameMainObject::IsOfflineMode())
        Ask([](SenderClient& sender) { sender.C2A_request_active_equipment_product(0); });
}
// This response has no result code. A smithy at rest shows only as an empty queue with both times
// 0, which UpdateActiveSmithingInProgress recognises.
void EquipSmithingModel::OnActive(const Queue& queue, std::uint64_t startAt, std::uint64_t endAt) {
    Answered();
    UpdateActiveSmithingInProgress(queue, startAt, endAt);
}

void EquipSmithingModel::SendRequestGetEquipmentProduct(bool isCheckInventory) {
    if (GameMainObject::IsOfflineMode())
        return;
    // Asks only whether one more piece fits: with a limit of 200, a count of 199 passes and 200 is
    // refused. A job of several pieces can still be too much, and OnCollected then reports the
    // server's refusal.
    if (isCheckInventory && ItemInventoryModel::Get().EquipmentCount() >= ItemInventoryModel::EquipmentLimit()) {
        ShowInventoryOverflow();
        return;
    }
    AskOnce([](SenderClient& sender) { sender.C2A_request_get_equipment_product(0); });
}
void EquipSmithingModel::OnCollected(std::uint32_t result, const std::vector<std::uint64_t>& equipment) {
    Answered();
    if (result == enum_result_state::success) {
        // Raised before EndSmithing, so listeners to the completion still find the finished job in
        // InProgress. After a failure neither runs, and the job stays there to be collected later.
        OnNotifyEquipSmithingComplete.Raise(equipment);
        EndSmithing();
        return;
    }
    CommonDialogManager::Open_Ok(StringTableHelper::Get(result == enum_result_state::error_inventory_limit_over
                                                            ? "DIC_CMN_ITEM_GET_INVENTORY_OVERFLOW_MESSAGE"
                                                            : "DIC_EQUIP_SMITHING_GET_RESULT_ERROR"));
}

void EquipSmithingModel::SendEquipmentProductShortening(const StackItemInventoryInfo& info, std::uint32_t useCount) {
    // Leaves before the selection is dropped, so without a sender the player's selected facility
    // stays as it was.
    if (!Zoz::NetworkManager::ExistSender())
        return;
    ForgetSelectedFacility();
    AskOnce([&](SenderClient& sender) {
        sender.C2A_request_equipment_product_shortening({{info.ItemCode, useCount}});
    });
}
void EquipSmithingModel::OnShortened(std::uint32_t result, std::uint64_t startAt, std::uint64_t endAt) {
    Answered();
    // The present orders are passed back in as a copy, because an empty queue would wipe them from
    // the job. Without a job the queue is empty, and the times alone decide whether one is
    // created.
    if (!TellRefusal(result))  // it tells the new times alone: the orders stay
        UpdateActiveSmithingInProgress(InProgress ? InProgress->products : Queue(), startAt, endAt);
}

void EquipSmithingModel::SendEquipmentProductCancel() {
    Send([](SenderClient& sender) { sender.C2A_request_cancel_equipment_product(0); });
}
void EquipSmithingModel::OnCancelled(std::uint32_t result) {
    if (!TellRefusal(result))  // else it goes on working
        EndSmithing();
}

// Tells the listeners in every case, whereas the resting branch of UpdateActiveSmithingInProgress
// stays silent during an upgrade.
void EquipSmithingModel::EndSmithing() {
    InProgress = nullptr;
    OnNotifyActiveEquipmentProduct.Raise(InProgress);
}

void EquipSmithingModel::UpdateActiveSmithingInProgress(const Queue& productItems, std::uint64_t startAt,
                                                        std::uint64_t endAt) {
    // Any one of the three is enough to mean work: an empty queue with startAt 0 and endAt 500
    // still makes a job. Only when all are empty or zero is the smithy at rest.
    if (!productItems.empty() || startAt || endAt) {
        // An existing job is changed in place, so whoever already holds the shared pointer sees
        // the new orders and times too.
        if (InProgress)
            InProgress->UpdateInfo(productItems, startAt, endAt);
        else
            InProgress = std::make_shared<SmithingInProgressInfo>(productItems, startAt, endAt);
        OnNotifyActiveEquipmentProduct.Raise(InProgress);
        return;
    }
    InProgress = nullptr;
    // Only the first installed smithy is looked at. If it has an upgrade time set, the event is
    // held back; with no smithy at all, or none upgrading, listeners are told that the work is
    // gone.
    const auto smithies = Facilities::GetInstalledFacilitySerial(kSmithy);
    const auto smithy = smithies.empty() ? nullptr : Facilities::GetFacilityInfo(smithies.front());
    if (!smithy || !smithy->EvolutionExpirdAt)  // an upgrade shows itself
        OnNotifyActiveEquipmentProduct.Raise(InProgress);
}

// ---- The smithy

bool EquipSmithingModel::IsValidSmithingProductLevelCampaign() {
    const auto campaign = CampaignModel::Get().GetNowFirstData(CampaignType::SmithingProductLevel);
    const auto level = Facilities::Get().EquipmentProductFacilityLevel();
    // The campaign counts only where it helps. With a value of 5, a smithy of level 3 gains and
    // one of level 5 does not; a player without a smithy gains as well.
    return campaign && (!level || *level < campaign->Value);
}
Smithy::Level EquipSmithingModel::GetCampaignEquipmentProductFacilityLevel() const {
    if (IsValidSmithingProductLevelCampaign())
        return static_cast<std::uint32_t>(
            CampaignModel::Get().GetNowFirstData(CampaignType::SmithingProductLevel)->Value);
    return Facilities::Get().EquipmentProductFacilityLevel();
}

const NorwendData::NorwendProductLevelData& EquipSmithingModel::LevelData() const {
    // Without any level it looks for row 0. OrEmpty stands in for a row that is not found, so
    // callers can read the fields without a check.
    return Zoz::OrEmpty(
        Zoz::Tables().NorwendProductLevelTable.Find(GetCampaignEquipmentProductFacilityLevel().value_or(0)));
}
float EquipSmithingModel::CurrentMaterialBonuseRate() {
    // The first reading fixes the rate. A later change of level or campaign shows only after
    // UpdateCurrentMaterialBonuseRate has cleared it.
    if (!currentMaterialBonusRate_)
        currentMaterialBonusRate_ = GetCampaignEquipmentProductFacilityLevel() ? LevelData().materialBonusRate : 0;
    return *currentMaterialBonusRate_;
}
std::uint32_t EquipSmithingModel::CurrentProductAmount() {
    // Kept in the same way as the bonus rate, but cleared separately by
    // UpdateCurrentProductAmount. Without a level the amount is 1, not 0.
    if (!currentProductAmount_)
        currentProductAmount_ = GetCampaignEquipmentProductFacilityLevel() ? LevelData().productAmount : 1;
    return *currentProductAmount_;
}
std::uint32_t EquipSmithingModel::MaxProductAmount() {
    // Goes through the rows of all levels, whatever the player's own level is; an empty table
    // gives 0.
    std::uint32_t most = 0;
    for (const auto& level : Zoz::AllRows(Zoz::Tables().NorwendProductLevelTable))
        most = std::max(most, level->productAmount);
    return most;
}
std::uint32_t EquipSmithingModel::CalculateBonusMaterialPoint(std::uint32_t baseMaterialPoint) {
    const float base = static_cast<float>(baseMaterialPoint);
    const float bonus = CurrentMaterialBonuseRate() * base;
    // Without a bonus the whole number is returned untouched, since a float cannot hold every
    // value above 16777216. Otherwise the sum is rounded to the nearest, halves to even in the
    // default mode: at a rate of 0.25, 10 points give 12.5 and so 12, while 14 give 17.5 and so
    // 18.
    return bonus == 0 ? baseMaterialPoint : static_cast<std::uint32_t>(std::nearbyint(bonus + base));
}

bool EquipSmithingModel::IsSmithingFacilityWorking(std::uint32_t serial) const {
    // A job does not record its smithy, so while one exists every facility with the smithy's
    // effect type counts as working. That includes work whose time is over but which has not been
    // collected.
    const auto facility = InProgress ? Facilities::GetFacilityInfo(serial) : nullptr;
    const auto data = facility ? Facilities::GetFacilityData(facility->ItemCode) : nullptr;
    return data && data->effectType == kSmithy;
}

bool EquipSmithingModel::ValidateFacilityFunction(bool isShowDialog) const {
    const auto refuse = [=](const std::string& text) {
        if (isShowDialog)
            CommonDialogManager::Open_Ok(text);
        return false;
    };
    // Asks for the player's own level, not the one lent by a campaign: a campaign alone does not
    // open the smithy.
    if (!Facilities::Get().EquipmentProductFacilityLevel())
        return refuse(TextOf("DIC_EQUIP_SMITHING_CANT_USE"));
    // After a login the feed alone tells of work, until the player sees the smithy.
    if (InProgress || FeedModel::Get().GetFeedInfo(enum_feed_type::equip_product))
        return refuse(TextOf("DIC_EQUIP_SMITHING_ALREADY_USING"));
    const auto smithies = Facilities::GetInstalledFacilitySerial(kSmithy);
    const bool areInWork = std::all_of(smithies.begin(), smithies.end(), [](std::uint32_t serial) {
        return OwnedNorwend::IsReinForceNorwendParts(serial);
    });
    // all_of is true for an empty list, hence the separate test. One smithy that is not being
    // reinforced is enough to go on.
    if (!smithies.empty() && areInWork)
        return refuse(FormatText(TextOf("DIC_NORWEND_FACILITY_IN_REINFORCE_PROCESS"),
                                 TextOf("DIC_NORWEND_FACILITY_SORT_MENU_17")));
    return true;
}

}  // namespace Norwend::Models
