/*
 * Shows login bonuses one window after another, as a coroutine that waits for each window to
 * close. Present first goes through the events with daily rewards, then shows them side by side if
 * there are several, and last handles the events that count total logins. The view type steers
 * this: Get shows what was received, Total shows only the next reward of the total events, and any
 * other type shows the daily windows without giving. StepNextProcess, called from outside, moves
 * on whichever of the two daily windows is open.
 */
#include "core/settings/Config.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EventBonusData.h"
#include "masterdata/EventBonusItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "models/character/JoiningCharacter.h"
#include "models/login/LoginBonusModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/event_bonus_info.h"
#include "ui/features/event/UIEventBonusTotalWillWindow.h"
#include "ui/features/event/UIEventBonusWindow.h"
#include "ui/features/event/UIGotEventBonusWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::EventBonusTableHelper;
using Zoz::TextOf;

static void CloseMenu() {
    // The menu is closed through its own click handler, so that is called only while a menu is
    // active.
    if (!WindowManager::IsActivedMenu())
        return;
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->OnClickGameMenu();
}

void LoginBonusModel::StepNextProcess() {
    // The window of a single day comes first; the one with all events is tried only if no day is
    // open. If neither is, nothing happens.
    if (const auto day = WindowManager::GetWindow<UIEventBonusWindow>(); day && day->IsOpen())
        day->OnClickSkip();
    else if (const auto all = WindowManager::GetWindow<UIGotEventBonusWindow>(); all && all->IsOpen())
        all->StepNextProcess();
}

// Finds the nearest reward that is still ahead. With 5 logins and rewards at 3, 7 and 10, the 3 is
// passed over, 7 is taken and 10 isn't lower than 7. Of two rewards on the same day the first one
// stays. The result is null if nothing lies ahead below kNever.
static Ptr<const NorwendData::EventBonusItemData> NextTotal(const event_bonus_info& now,
                                                            const NorwendData::EventBonusData& event) {
    constexpr std::uint32_t kNever = 999'999;
    Ptr<const NorwendData::EventBonusItemData> next;
    for (const auto& reward : EventBonusTableHelper::GetEventBonusItemList(event.bonusItemDataCode))
        if (reward.arrivalNumber > now.arrival_number && reward.arrivalNumber < (next ? next->arrivalNumber : kNever))
            next = &reward;
    return next;
}

Routine LoginBonusModel::Present(std::vector<Info> events, EventBonusViewType type) {
    if (events.empty())
        co_return;
    Zoz::FieldManager::ForceSelfMoveStop(false);
    std::vector<EventBonusDay> days;
    for (const Info& event : events) {
        const auto data = EventBonusTableHelper::GetEventBonusData(event.code);
        // Total events wait for the second loop. In the Total view each event is skipped here, so
        // days stays empty and no daily window appears.
        if (!data || data->eventBonusType == TYPE_TOTAL_LOGIN || type == EventBonusViewType::Total)
            continue;
        // Days count from zero here, so an arrival number of 3 is kept as 2.
        days.push_back(
            {event.arrival_number - 1, data, EventBonusTableHelper::GetEventBonusItemList(data->bonusItemDataCode)});
        // A day without a reward of its own gets no window, but its event is already in days and
        // still counts for the view side by side.
        if (EventBonusTableHelper::GetEventBonusItemData(days.back().items, days.back().arrivalNumber))
            co_await ShowDay(event, days.back(), type == EventBonusViewType::Get);
    }
    FadeManager::FadeIn();

    // A single event has been shown in full by now, so the view of all needs at least two, and the
    // game config must allow it.
    if (days.size() >= 2 && Zoz::Config::GetGameConfig().IsShowGotAllEventBonus.value()) {
        const WindowManager::WindowAction<UIGotEventBonusWindow> setUp = [days](UIGotEventBonusWindow& window) {
            CloseMenu();
            window.Setup(days);
        };
        WindowManager::CreateAndOpen<UIGotEventBonusWindow>(setUp);
        co_await WindowManager::UntilClosed(WindowIndex::GotEventBonusWindow);
    }

    bool isAnyLeft = false;
    for (const Info& event : events) {
        const auto data = EventBonusTableHelper::GetEventBonusData(event.code);
        if (!data || data->eventBonusType != TYPE_TOTAL_LOGIN)
            continue;
        // Only Get and Total do something with total events; other view types pass them by.
        if (type == EventBonusViewType::Get) {
            co_await ShowTotal(event);
        } else if (const auto next = NextTotal(event, *data); next && type == EventBonusViewType::Total) {
            isAnyLeft = true;
            co_await ShowNextTotal(event, next);
        }
    }
    // Someone who asked for the total view gets a message when no event has a reward ahead,
    // instead of seeing nothing.
    if (type == EventBonusViewType::Total && !isAnyLeft)
        CommonDialogManager::Open_Ok(TextOf("DIC_EVENT_BONUS_TOTAL_NONE_LEFT"), {}, true);
}

// The day's window, a character that came with it, and what had no room.
Routine LoginBonusModel::ShowDay(Info event, EventBonusDay day, bool isGive) {
    const WindowManager::WindowAction<UIEventBonusWindow> setUp = [=](UIEventBonusWindow& window) {
        CloseMenu();
        window.Play(day.event, day.items, day.arrivalNumber, isGive);
    };
    WindowManager::CreateAndOpen<UIEventBonusWindow>(setUp);
    co_await WindowManager::UntilClosed(WindowIndex::EventBonusWindow);
    // Looks through what was received, not through the rewards of the day. Only the first
    // character is presented, even if several came.
    for (const auto& item : event.items)
        if (Zoz::DataUtility::ToCodeToken(item.item_code) == enum_item_code_token::character) {
            FadeManager::FadeIn();
            co_await ShowJoiningCharacter(item.item_code, TalkKind::CharacterJoin);
            break;
        }
    if (event.exclude_items.empty())
        co_return;
    FadeManager::FadeIn();  // the day's window ends behind a fade, which would take every tap
    // The number is that of the entries and not of the pieces: two entries with 5 and 10 pieces
    // give 2.
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_CMN_ITEM_GET_INVENTORY_SEND_GIFTBOX_MESSAGE"), event.exclude_items.size()));
    co_await Until([&] { return !CommonDialogManager::IsCommonDialogOpened(); });
}

// The reward must lie ahead of the event's arrival number, as NextTotal ensures, because the
// difference is unsigned. With 5 days now and a reward at 7, the texts get 5, 7 and 2.
Routine LoginBonusModel::ShowNextTotal(Info event, Ptr<const Reward> next) {
    std::map<std::uint64_t, std::uint32_t> items;
    items[next->itemCode] = next->itemCount;
    const std::uint32_t today = event.arrival_number, then = next->arrivalNumber;
    const WindowManager::WindowAction<UIEventBonusTotalWillWindow> setUp = [=](UIEventBonusTotalWillWindow& window) {
        window.Play(items, FormatText(TextOf("DIC_EVENT_BONUS_TOTAL_VIEW_NOWDAY"), today),
                    FormatText(TextOf("DIC_EVENT_BONUS_TOTAL_VIEW_BONUSDAY"), then),
                    FormatText(TextOf("DIC_EVENT_BONUS_TOTAL_VIEW_NEXTDAY"), then - today));
    };
    WindowManager::CreateAndOpen<UIEventBonusTotalWillWindow>(setUp);
    co_await WindowManager::UntilClosed(WindowIndex::EventBonusTotalWillWindow);
}

Routine LoginBonusModel::ShowTotal(Info event) {
    std::map<std::uint64_t, std::uint32_t> items;
    // Items without room count as received too, and equal codes are added up: 3 in one list and 2
    // in the other show as 5.
    for (const auto* list : {&event.items, &event.exclude_items})
        for (const auto& item : *list)
            items[item.item_code] += item.item_count;
    // With nothing received, no window opens and the caller goes on to the next event.
    if (items.empty())
        co_return;
    const std::uint32_t days = event.arrival_number;
    const WindowManager::WindowAction<UISimpleGetItemWindow> setUp = [=](UISimpleGetItemWindow& window) {
        window.Play(items, TextOf("DIC_EVENT_BONUS_TOTAL_TITLE"),
                    FormatText(TextOf("DIC_EVENT_BONUS_TOTAL_INFO"), days), "");
    };
    WindowManager::CreateAndOpen<UISimpleGetItemWindow>(setUp);
    co_await WindowManager::UntilClosed(WindowIndex::SimpleGetItemWindow);
}

}  // namespace Norwend::Models
