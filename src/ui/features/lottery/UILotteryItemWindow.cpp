/*
 * Plays the show for items drawn with tickets and then offers another round with the same ticket.
 * Setup stores the ticket, the items and the count; Begin starts PlayResult as a routine, from
 * Opened or, when the window is already open, from Setup. PlayResult reveals the items one by one
 * between taps, opens the join windows of new characters, lists the items if there are several,
 * and ends with the buttons.
 */
#include "UILotteryItemWindow.h"

#include <algorithm>

#include "UILotteryResultItemCell.h"
#include "core/settings/Config.h"
#include "core/settings/ConfigRecords.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemManager.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryItemWindow);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

// ---- Its life

void UILotteryItemWindow::Setup(const NorwendData::INorwendItemData& ticket, const Items& items, std::uint32_t count) {
    ticket_ = ticket;
    items_ = items;
    useCount_ = count;
    if (IsOpend())
        Begin();  // once more
}
void UILotteryItemWindow::Opened() {
    LotteryResultBase::Opened();
    Begin();
}
void UILotteryItemWindow::Begin() {
    // Without this stop two routines would fill and clear cells_ and wait for taps side by side.
    show_.Stop();
    show_ = Start(PlayResult());
}

// ---- The show

Routine UILotteryItemWindow::PlayResult() {
    // The loop keeps its own copy, because Setup can replace items_ while this routine waits for a
    // tap.
    const Items items = items_;
    // A skip from an earlier round would otherwise end the loop before its first item.
    isAllSkip = false;
    UIUtility::DeleteObjects(cells_);
    for (auto* part : {multiResultRoot.Get(), oneMoreButtonRoot.Get(), closeButtonRoot.Get(), resultName.Get()})
        UIUtility::SetActive(part, false);
    UIUtility::SetActive(allSkipButton, items.size() > 1);
    UIUtility::SetActive(chest, true);
    for (const auto& item : items) {
        if (isAllSkip)
            break;
        ticketCell->Setup(ticket_.Code, 1, false, false);
        UIUtility::SetActive(ticketCell, true);
        UIUtility::SetActive(resultName, false);
        chest->Come();
        co_await UntilTap();
        if (isAllSkip)
            break;
        UIUtility::SetActive(ticketCell, false);
        co_await Reveal(item.item_code, item.item_count, LookOf(item.item_code, false), false);
        // With several items one more tap parts each reveal from what follows, the last one from
        // the list too; a single item goes on without it.
        if (items.size() > 1 && !isAllSkip)
            co_await UntilTap();
    }
    UIUtility::SetActive(ticketCell, false);
    UIUtility::SetActive(allSkipButton, false);
    // Newcomers works from items_, not from what was revealed, so skipped characters still get
    // their windows.
    co_await IntroduceNewcomers();
    if (items.size() > 1)
        ShowResultMultiple();
    ShowButtons();
}

void UILotteryItemWindow::ShowResultMultiple() {
    UIUtility::SetActive(chest, false);
    UIUtility::SetActive(resultName, false);
    UIUtility::SetActive(multiResultRoot, true);
    for (const auto& item : items_) {
        auto& cell = *UIUtility::Instantiate(resultItemTable, resultItemCell);
        UIUtility::SetActive(cell, true);
        cell.IsEnableClick = true;
        cell.OnTapCell = {this, &UILotteryItemWindow::OpenDetailInfoWindow};
        cell.Setup(item.item_code, item.item_count, false, false);
        cells_.emplace_back(cell);
    }
}
void UILotteryItemWindow::OpenDetailInfoWindow(std::uint64_t itemCode) {
    ItemDetails::OpenAsReward(ItemTableHelper::GetItemData(itemCode, true));
}

// ---- Who has joined

// Some come with a show of their own, always or the first time only.
std::vector<UILotteryItemWindow::Newcomer> UILotteryItemWindow::Newcomers() const {
    enum PlayType { kOnce = 1, kAlways = 2 };
    // A ticket names its lottery in effectParam; one that is no StackItem looks up code 0.
    const auto stackItem = ticket_.As<NorwendData::StackItem>();
    const auto lottery = LotteryTableHelper::GetLotteryData(stackItem ? stackItem->effectParam : 0);
    auto& setting = Config::GetGameConfig().CharaJoinEffectPlayHistory;
    auto history = setting.Value();
    auto& played = history.JoinedAndPlayedCharaCodeList;
    const std::size_t before = played.size();
    std::vector<Newcomer> newcomers;
    const auto add = [&](const NorwendData::LotteryItemData& row) {
        const bool isOld = Contains(played, row.itemCode);
        const bool isThere = std::any_of(newcomers.begin(), newcomers.end(), [&](const Newcomer& newcomer) {
            return newcomer.characterCode == row.itemCode;
        });
        // A character gets one window in a round, however many copies were drawn. Two copies of a
        // new kOnce character give one entry now and none in the next round; kAlways gives one
        // each round.
        if (isThere || (row.effectPlayType != kAlways && (row.effectPlayType != kOnce || isOld)))
            return;
        newcomers.push_back({row.itemCode, row.effectPlayCode});
        if (row.effectPlayType == kOnce)
            played.push_back(row.itemCode);
    };
    for (const auto& item : items_) {
        Ptr<const NorwendData::LotteryItemData> known;
        for (const auto& draw : OrEmpty(lottery).lotteryDrawList)
            for (const auto& row : LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode))
                if (!known && row.itemCode == item.item_code)
                    known = &row;
        // If an item stands in several rows, the first one found has decided its play type.
        if (known)
            add(*known);
    }
    // This happens before any of the windows opens, so a first show counts as played from here on.
    if (played.size() != before)
        setting.SetValue(std::move(history));
    return newcomers;
}

Routine UILotteryItemWindow::IntroduceNewcomers() {
    using Window = UICharacterJoinDetailWindow;
    for (const Newcomer newcomer : Newcomers()) {
        const WindowManager::WindowAction<Window> setUp = [newcomer](Window& window) {
            window.SetupCharacterDelayWithEffect(newcomer.playCode, newcomer.characterCode, 1, true, true, false, {});
        };
        WindowManager::CreateAndOpen<Window>(setUp);
        // The next window is not created until this one has been closed and deleted, as they share
        // one window index.
        co_await WindowManager::UntilClosed(WindowIndex::CharacterJoinDetailWindow);
        WindowManager::Delete(WindowIndex::CharacterJoinDetailWindow);
    }
}

// ---- Once more

void UILotteryItemWindow::ShowButtons() {
    const auto held = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(ticket_.Code));
    UIUtility::SetActive(closeButtonRoot, true);
    UIUtility::SetActive(oneMoreButtonRoot, held > 0);
    // Fewer tickets lower the count until Setup sets it again: 10 used with 3 held makes 3, on the
    // label and in OnClickOnMore. With none held the count stays, but the button is hidden.
    if (held)
        useCount_ = std::min(useCount_, held);
    oneMoreUseButtonLabel->text = FormatText(TextOf("DIC_ITEM_LOTTERY_BUTTON_LABEL_ONE_MORE"), useCount_);
}

void UILotteryItemWindow::OnClickOnMore() {
    const auto manager = StackItemManager::GetInstance();
    if (!manager)
        return;
    // Asked again on the tap, as the holding may have changed since ShowButtons set the count.
    if (!ItemInventoryModel::Get().HasEnoughItem(ticket_.Code, useCount_))
        return CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_LOTTERY_MESSAGE_NOT_ENOUGH_POSSESSION"));
    Start(TellIfRefused(manager->UseManyTicketsItem(ticket_.Code, useCount_)));  // what it gives is shown here
}
