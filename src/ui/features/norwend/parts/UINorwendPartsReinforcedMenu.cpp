/*
 * Shows the timed work that goes on at one facility and lets the player stop or hasten it. WorkOf
 * finds the kind of work and its period; Set keeps the kind with the facility's serial and code,
 * picks the buttons and starts the countdown. The click handlers go by these kept fields, so they
 * depend on a Set that found work. Periods are in milliseconds, while the lengths given to the two
 * timers are in seconds.
 */
#include "UINorwendPartsReinforcedMenu.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/character/AutoTrainingModel.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_feed_type.h"
#include "ui/features/hud/UIFastForwardMenu.h"
#include "ui/features/norwend/interior/FacilityObjectData.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendPartsReinforcedMenu);

using namespace Norwend::Models;
using Feed = Norwend::Network::mission_protocol::enum_feed_type;

void UINorwendPartsReinforcedMenu::OnWake() {
    // Connected once here; after that OnFrame drives the countdown, and each Set only gives it a
    // new end.
    remainingTimeCtrl.Init({this, &Me::OnRemainingTime});
}

std::optional<std::pair<UINorwendPartsReinforcedMenu::Work, UINorwendPartsReinforcedMenu::Period>>
UINorwendPartsReinforcedMenu::WorkOf(const FacilityObjectData& facility) {
    // Asked first, so building up takes precedence over other work at the same facility. An end of
    // 0 means that it is not being built up.
    if (const std::uint64_t end = facility.EvolutionCompleteTime) {
        // The start is counted back from the end: an end of 5,000,000 and an evolutionTime of 3600
        // give 1,400,000. The min below keeps the unsigned difference from wrapping when the
        // length exceeds the end; the start is then 0.
        const std::uint64_t length = OrEmpty(facility.MasterData).evolutionTime * 1000;
        return std::pair(Work::BuildUp, Period{end - std::min(end, length), end});
    }
    // The product in progress is not looked up by facility, so the facility's kind decides whether
    // it belongs here. The conversion below works the same way, whereas training is found by
    // serial.
    if (const auto& product = EquipSmithingModel::Get().InProgress; product && facility.IsEquipProductFacility())
        return std::pair(Work::Smithing, Period{product->StartedAt, product->ExpiredAt});
    if (const auto training = AutoTrainingModel::Get().GetTrainingInProgressInfo(facility.SerialCode))
        return std::pair(Work::Training, Period{training->StartedAt, training->ExpiredAt});
    if (const auto& conversion = AnimaConverterModel::Get().InProgressInfo; conversion && facility.IsAnimaConverter())
        return std::pair(Work::Conversion, Period{conversion->StartedAt, conversion->ExpiredAt});
    return {};
}

// Who trains can only be taken away early, and a conversion takes the time that it takes.
void UINorwendPartsReinforcedMenu::Set(const FacilityObjectData& facility) {
    const auto found = WorkOf(facility);
    // Comes before the early return, so a facility without work hides the menu. The kept fields
    // then still hold the previous work.
    UIUtility::SetActive(GetObject(), found.has_value());
    if (!found)
        return;
    const auto& [work, period] = *found;
    work_ = work;
    Serial = facility.SerialCode;
    ItemCode = OrEmpty(facility.MasterData).code;
    UIUtility::SetActive(stopButtonObject, work == Work::BuildUp || work == Work::Smithing);
    UIUtility::SetActive(immediatelyCompleteButton, work != Work::Conversion);
    // Rounded down to whole seconds: 10,000 to 100,500 gives 90. A start after the end gives 0
    // instead of wrapping.
    const std::uint64_t seconds = (period.ExpiredAt - std::min(period.ExpiredAt, period.StartedAt)) / 1000;
    remainingTime->Set(period.ExpiredAt, seconds);
    remainingTimeCtrl.Set(period.ExpiredAt, seconds);
}

void UINorwendPartsReinforcedMenu::OnRemainingTime(double seconds) {
    // Worked out again at each call, so the number of items falls with the time left; at 0 the
    // label is emptied.
    immediatelyCompleteStackItemCountLabel->text =
        seconds > 0 ? std::to_string(ItemInventoryModel::GetShorteningItemCount(remainingTimeCtrl)) : "";
    if (seconds <= 0)
        onComplete();
}

void UINorwendPartsReinforcedMenu::OnClickStop() {
    CommonDialogManager::Open_OkCancel(Norwend::Zoz::TextOf("DIC_EVOLUTION_CANCEL_DIALOG"), {this, &Me::Stop});
}
// The menu goes as soon as the work has stopped.
static Routine StopBuildUp(std::uint64_t code, std::uint32_t serial) {
    const Answer answer = InventoryRequests::SendEvolutionCancelRequest(code, serial);
    co_await answer;
    if (answer.Worked())
        CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_CMN_CANCELED"));
}
// Training and conversion match neither branch, which fits Set, where the stop button is hidden
// for both.
void UINorwendPartsReinforcedMenu::Stop() {
    const auto windows = WindowManager::GetInstance();
    if (work_ == Work::BuildUp && windows) {
        // Runs on the window manager, because a routine of this menu might not live long enough to
        // show the final dialog. It gets the code and serial by value and so needs nothing of the
        // menu later.
        windows->Start(StopBuildUp(ItemCode, Serial));
    } else if (work_ == Work::Smithing) {
        // Nothing waits for the answer here: the owner is told through onComplete right after the
        // request is sent.
        EquipSmithingModel::Get().SendEquipmentProductCancel();
        onComplete();
    }
}

void UINorwendPartsReinforcedMenu::OnClickImmediatelyComplete() {
    // Smithing is matched by feed type alone, training also by serial, and building up by serial
    // and code. A conversion would fall into the last case, but Set hides the button for it.
    // Without a match nothing opens.
    for (const auto& [id, feed] : FeedModel::Get().FeedBaseInfos) {
        const bool isIt =
            work_ == Work::Smithing ? feed->FeedType == Feed::equip_product
            : work_ == Work::Training
                ? feed->FeedType == Feed::educate_character && feed->Serial == Serial
                : feed->FeedType == Feed::strength_norwend_facility && feed->Serial == Serial && feed->Code == ItemCode;
        if (isIt)
            return UIFastForwardMenu::OpenFor(std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(feed));
    }
}
