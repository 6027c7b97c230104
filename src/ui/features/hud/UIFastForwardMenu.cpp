/*
 * Shows how long a timed job still runs and offers ways to shorten it: a cell that pays stones and
 * a cell for each stack of shortening items. OpenFor hands the job's timer to Setup, which names
 * the subject, makes the cells and then lets OnFrame run. The timer is shared with the feed list,
 * so OnFrame notices a moved end and restarts the countdown in the cells. Clicks in a cell lead to
 * SendShorteningRequest, which picks the request by feed type. The answer comes back as feed and
 * inventory updates, through FollowJob and UpdateStackedItemTable.
 */
#include "UIFastForwardMenu.h"

#include <algorithm>

#include "core/LayerUtility.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/TheField.h"
#include "models/inventory/InventoryRequests.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/inventory/UIContinuousUseWindow.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_feed_type;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

COMPONENT(UIFastForwardMenuCell);
COMPONENT(UIFastForwardMenu);

// ---- One way

void UIFastForwardMenuCell::Begin(const TimedJob& job) {
    job_ = job;
    remainingTimeCtrl.Init({this, &UIFastForwardMenuCell::OnRemainingTime});
    remainingTimeCtrl.Set(job.Timer->ExpiredAt, job.Timer->RequiredAt / 1000);
}
void UIFastForwardMenuCell::SetupPay(const TimedJob& job) {
    // Cleared before Begin, because the countdown's callback tells a stone cell from an item cell
    // by it.
    item_ = nullptr;
    Begin(job);  // which shows the price and its button, unless the job is done
    titleLabel->text = TextOf("DIC_FAST_FORWARD_IMMEDIATELY_COMPLETE_TITLE");
    descriptionLabel->text =
        TextOf(job.Timer->IsCompleted ? "DIC_FAST_FORWARD_DONE" : "DIC_FAST_FORWARD_IMMEDIATELY_COMPLETE_DESCRIPTION");
    countLabel->text = AmountText(ItemInventoryModel::Get().GetStoneCount());
    if (const auto stone = ItemInventoryModel::GetStoneData())
        uiIcon->Setup(*stone);
    singleUseButton->GetObject().SetActive(false);
    multipleUseButton->GetObject().SetActive(false);
}
void UIFastForwardMenuCell::SetupUseItem(const Shared<Item>& info, const TimedJob& job) {
    item_ = info;
    Begin(job);
    titleLabel->text = info->Data->name.Str();
    descriptionLabel->text = info->Data->description.Str();
    countLabel->text = AmountText(info->Count);
    uiIcon->Setup(*info->Data);
    // OnRemainingTime returns early while item_ is set, so nothing there shows this button again.
    payImmediatelyCompleteButton->GetObject().SetActive(false);
    singleUseButton->GetObject().SetActive(true);
    multipleUseButton->GetObject().SetActive(true);
}
void UIFastForwardMenuCell::SetEnableButton(bool enable) {
    for (auto* button : {payImmediatelyCompleteButton.Get(), singleUseButton.Get(), multipleUseButton.Get()})
        button->SetClickable(enable);
}

// What the player is being asked follows the clock.
void UIFastForwardMenuCell::OnRemainingTime(double seconds) {
    // An item cell has no price to show; it only keeps an open continuous use window in step with
    // the clock, in whole seconds with the fraction cut off.
    if (item_) {
        if (continuousUseWindow && continuousUseWindow->IsOpen())
            continuousUseWindow->UpdateRemainingValue(*item_, static_cast<int>(seconds));
        return;
    }
    // The price comes from the running countdown, so it has to be worked out again on every call
    // instead of being kept.
    const std::uint32_t stones = ItemInventoryModel::GetShorteningItemCount(remainingTimeCtrl);
    immediatelyCompleteCountLabel->text = AmountText(stones);
    payImmediatelyCompleteButton->GetObject().SetActive(stones != 0);  // it's done
    // An open purchase dialog would otherwise go on asking the price it was opened with. At 0
    // stones its OK button is disabled, as there is nothing left to buy.
    if (commonPurchaseDialog && commonPurchaseDialog->IsOpen()) {
        commonPurchaseDialog->UpdateDescription(FormatText(TextOf("DIC_PURCHASE_DESCRIPTION_FORMAT"), stones));
        commonPurchaseDialog->SetIsEnableOkButton(stones != 0);
    }
}

void UIFastForwardMenuCell::OnClickUse() {
    // One handler serves both kinds of cell: an item is used up one piece at a time without
    // asking, stones go through the purchase dialog.
    item_ ? SendShorteningRequest(*item_, 1) : Pay();
}
void UIFastForwardMenuCell::Pay() {
    const std::uint32_t price = ItemInventoryModel::GetShorteningItemCount(remainingTimeCtrl);
    // A price of 0 means the job needs no more shortening, so neither the stone check nor the
    // dialog comes up.
    if (!price || !CheckStones(price))
        return;
    const auto ask = [this, price](CommonPurchaseDialog& dialog) {
        commonPurchaseDialog = &dialog;
        const auto buy = [this] {  // it may be cheaper by now, or done
            // Counted again on confirmation: if the dialog opened at 5 stones and the countdown
            // now asks for 4, 4 are sent; at 0 nothing is sent.
            const std::uint32_t stones = ItemInventoryModel::GetShorteningItemCount(remainingTimeCtrl);
            const auto stone = ItemInventoryModel::GetStoneData();
            if (stone && stones)  // bought ones serve as well
                SendShorteningRequest(Item(stone->id, stones), stones);
        };
        dialog.CommmonStoneSetUp(price, LayerUtility::GuiFront, {this, buy});
    };
    WindowManager::CreateAndOpen<CommonPurchaseDialog>({this, ask});
}
void UIFastForwardMenuCell::OnClickContinuousUse() {
    const auto ask = [this](UIContinuousUseWindow& window) {
        continuousUseWindow = &window;
        window.Setup(item_, item_->Count, static_cast<int>(remainingTimeCtrl.GetRemainingTime()));
        window.ActionOnClose = {this, [this](WindowBase&) {
                                    // The reference is emptied first, so OnRemainingTime stops
                                    // updating a window that is closing.
                                    const auto answer = std::exchange(continuousUseWindow, nullptr);
                                    // UseCount must be tested before the cast, since a negative
                                    // number would turn into a huge unsigned one. item_ is read at
                                    // this moment, so a stack renewed by SetupUseItem meanwhile is
                                    // the one that is sent.
                                    if (answer && answer->Confirmed && answer->UseCount > 0)
                                        SendShorteningRequest(*item_, static_cast<std::uint32_t>(answer->UseCount));
                                }};
    };
    WindowManager::CreateAndOpen<UIContinuousUseWindow>({this, ask});
}

void UIFastForwardMenuCell::SendShorteningRequest(const Item& item, std::uint32_t count) {
    // Smithing needs no serial, training is found by its serial alone, and the rest by code and
    // serial. ShowSubject turns away other feed types, so the default case serves the two kinds of
    // strengthening.
    switch (job_.FeedType) {
        case Type::equip_product:
            return EquipSmithingModel::Get().SendEquipmentProductShortening(item, count);
        case Type::educate_character:
            return InventoryRequests::Get().SendStackedItemShorteningTraining(job_.Serial, item, count);
        default:
            Start(TellIfRefused(
                InventoryRequests::SendStackedItemShorteningEvolution(job_.Code, job_.Serial, item, count)));
    }
}

// ---- All of them

void UIFastForwardMenu::OnShown() {
    Follow(ItemInventoryModel::Get().OnUpdateStackItemInventoryInfo, &UIFastForwardMenu::UpdateStackedItemTable);
    Follow(FeedModel::Get().OnUpdateFeedInfo, &UIFastForwardMenu::FollowJob);
    if (const auto windows = WindowManager::GetInstance())
        Follow(windows->OnFieldMenuOpen, &UIFastForwardMenu::OnFieldMenuOpen);
}
void UIFastForwardMenu::Close() {
    // Set before anything else, so that OnFrame no longer touches the cells or the timer, which is
    // null when Setup was given none.
    isComplite = true;
    // The map is emptied before its cells are deleted, so no later update can reach them through
    // it.
    for (auto& [code, cell] : std::exchange(fastForwardItemCellDic, {}))
        if (cell)
            cell->DeleteThisObject();
    WindowBase::Close();
}

// The result points at the timer inside the job but shares ownership of the whole job, so the
// entry lives on after the feed list drops it. The job must not be null; both callers test that.
static Shared<FeedTimerInfo> TimerOf(const Shared<FeedTimeFacilityBaseInfo>& job) {
    return std::shared_ptr<FeedTimerInfo>(job, &job->FeedTimerInfo);
}
void UIFastForwardMenu::OpenFor(const Shared<FeedTimeFacilityBaseInfo>& job) {
    if (!job)
        return;
    const auto timer = TimerOf(job);
    // Captured by value, so job and timer stay alive until the window exists and Setup has run.
    WindowManager::CreateAndOpen<UIFastForwardMenu>(
        [=](UIFastForwardMenu& window) { window.Setup(timer, job->Code, job->Serial, job->FeedType); });
}
void UIFastForwardMenu::Setup(const Shared<FeedTimerInfo>& info, std::uint64_t itemCode, std::uint32_t itemSerial,
                              std::uint32_t type) {
    job_ = {info, itemCode, itemSerial, type};
    if (!info || !ShowSubject())
        return Close();
    // MakeCells starts the countdowns with this end, so the first OnFrame must not take it for a
    // moved one.
    oldExpiredAt = info->ExpiredAt;
    MakeCells();
    // OnFrame does nothing while this is true. It is cleared once timer and cells exist, and the
    // direct call fills the labels at once; a job that is already done sets it again there.
    isComplite = false;
    OnFrame();
}

// The list may have made its entries anew meanwhile, or without this one.
void UIFastForwardMenu::FollowJob(const FeedModel::Feeds& feeds) {
    for (const auto& [id, feed] : feeds)
        if (const auto job = std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(feed);
            job && job->FeedType == job_.FeedType && job->Serial == job_.Serial && job->Code == job_.Code) {
            job_.Timer = TimerOf(job);
            return;
        }
    // A job that has left the list counts as done. The mark is set on the timer kept here, and the
    // next OnFrame shows the end.
    if (job_.Timer)
        job_.Timer->IsCompleted = true;
}

// The serial of a training job names the facility; the character in it is found by the facility's
// jointserial. Null if the player or the facility isn't there.
static Shared<CharacterInventoryInfo> TraineeIn(std::uint32_t facilitySerial) {
    if (const auto self = TheField::Self())
        for (const auto& facility : self->Facilitys())
            if (facility.serial == facilitySerial)
                return ItemInventoryModel::Get().GetCharacterFromSerial(facility.jointserial);
    return nullptr;
}
// Returns false for a trainee that can't be found and for feed types not handled here; Setup then
// closes the window.
bool UIFastForwardMenu::ShowSubject() {
    const bool isSmithing = job_.FeedType == Type::equip_product;
    smithingIconRoot->SetActive(isSmithing);
    itemIcon->GetObject().SetActive(!isSmithing);
    if (isSmithing) {
        nameLabel->text = TextOf("DIC_EQUIP_SMITHING_ON_PROCESSING");
        return true;
    }
    if (job_.FeedType == Type::strength_norwend_facility || job_.FeedType == Type::strength_norwend_parts) {
        const auto item = ItemTableHelper::GetItemData(job_.Code);
        nameLabel->text = std::string(item.Name);
        itemIcon->Setup(item);
        return true;
    }
    const auto trainee = job_.FeedType == Type::educate_character ? TraineeIn(job_.Serial) : nullptr;
    if (trainee) {
        nameLabel->text = trainee->Name;
        itemIcon->Setup(*trainee->Data);
    }
    return static_cast<bool>(trainee);
}

void UIFastForwardMenu::MakeCells() {
    const auto add = [this](std::uint64_t code) -> UIFastForwardMenuCell& {
        auto& cell = fastForwardMenuCellTemplate.Copy(*menuTable);
        fastForwardItemCellDic[code] = &cell;
        return cell;
    };
    for (auto& [code, cell] : std::exchange(fastForwardItemCellDic, {}))  // of a job that was shown before
        if (cell)
            cell->DeleteThisObject();
    // Key 0 is kept for stones; OnFrame and UpdateStackedItemTable recognise the cell by it.
    add(0).SetupPay(job_);
    std::vector<std::uint32_t> kinds{Effect::reduction_time_all};
    // For smithing, the items made for it come before those that shorten everything; within a kind
    // they follow their item codes.
    if (job_.FeedType == Type::equip_product)
        kinds.insert(kinds.begin(), Effect::reduction_time_equipment_product);
    for (const std::uint32_t kind : kinds) {
        auto items = ItemInventoryModel::Get().GetStackItemInventoryInfoListByEffectType(kind);
        std::sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return a->ItemCode < b->ItemCode; });
        for (const auto& item : items)
            add(item->ItemCode).SetupUseItem(item, job_);
    }
}

void UIFastForwardMenu::OnFrame() {
    if (isComplite)
        return;
    // Never null here: Setup clears isComplite only after testing the timer, and FollowJob
    // replaces it with an existing one.
    auto& timer = *job_.Timer;
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    timeProgressBar->SetValue(timer.LerpTime(now));
    isComplite = timer.IsCompleted;
    completionTimeLabel->text = isComplite ? "00:00" : timer.CreateComplateTimeLabel(now);
    // Exchange stores the new end and returns the old one. If it goes from 1000 to 700, 1000 is
    // compared with 700 and the cells begin anew; in the next frame both are 700.
    const bool isMoved = std::exchange(oldExpiredAt, timer.ExpiredAt) != timer.ExpiredAt;
    for (const auto& [code, cell] : fastForwardItemCellDic) {
        if (isMoved)
            cell->Begin(job_);
        // Set up once more to switch its description to done. isComplite is now true, so this is
        // the last pass over the cells.
        if (isComplite && code == 0)
            cell->SetupPay(job_);
        // A job that left the list early can still have time on its countdown and so show a price;
        // its button must not be clickable then.
        if (isComplite)
            cell->SetEnableButton(false);
    }
}
void UIFastForwardMenu::UpdateStackedItemTable(const Model::StackItems& items) {
    for (const auto& [code, cell] : fastForwardItemCellDic) {
        const auto* item = items.Find(code);
        // The stone cell stays even with no stones left. A used up item is hidden, not deleted, so
        // its cell can return when the item is gained again.
        const bool isLeft = code == 0 || (item && (*item)->Count);
        cell->GetObject().SetActive(isLeft);
        if (code == 0)
            cell->SetupPay(job_);
        else if (isLeft)
            cell->SetupUseItem(*item, job_);
    }
}
