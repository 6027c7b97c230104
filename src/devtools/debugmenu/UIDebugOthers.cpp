/*
 * Plays or sets a day of an event bonus, and moves back the time since which the team has been
 * searching. The two event buttons share the chosen event and the day typed in: one opens the
 * bonus window here from the tables, the other sends a command. The search button runs a routine
 * that sends its command, waits for the result and then opens the game's own result window.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/GameTime.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"
#include "field/managers/AutoSearchManager.h"
#include "masterdata/EventBonusData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Events.h"
#include "protocol/DispatcherClient.h"
#include "protocol/autosearch_result_struct.h"
#include "ui/features/event/UIEventBonusWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::DispatcherClient;

// The days of events that give something for each, and how long the player's team has searched without him.
class UIDebugOthers : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnClickPlayEventBonus();
    void OnClickSetEventBonus();
    void OnClickAutoSearchTimeChenge();
    Routine LetSearch(std::int64_t hours);

    Bound<UIDebugList> eventList{"eventList"};
    Bound<InputField> EventBonusArrivalInput{"EventBonusArrivalInput"}, timeInput{"timeInput"};
    Handler onPlay_{"OnClickPlayEventBonus", this, &UIDebugOthers::OnClickPlayEventBonus},
        onSet_{"OnClickSetEventBonus", this, &UIDebugOthers::OnClickSetEventBonus},
        onSearch_{"OnClickAutoSearchTimeChenge", this, &UIDebugOthers::OnClickAutoSearchTimeChenge};
};
COMPONENT(UIDebugOthers);

void UIDebugOthers::OnWake() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& [code, event] : Tables().EventBonusTable)
        if (event)
            rows.push_back({event->name.Str(), event->code});
    eventList->Show(rows);
    // Gives both event buttons a number to read from the start.
    EventBonusArrivalInput->SetValue("0");
}
void UIDebugOthers::OnClickPlayEventBonus() {
    const auto day = ParseNumber<std::uint32_t>(EventBonusArrivalInput->Value());
    const auto event =
        eventList->chosen
            ? EventBonusTableHelper::GetEventBonusData(static_cast<std::uint32_t>(eventList->chosen->code))
            : nullptr;
    // Text that isn't a number and a missing event both end here without a message.
    if (!day || !event)
        return;
    const auto days = EventBonusTableHelper::GetEventBonusItemList(event->bonusItemDataCode);
    // Checked before the page closes, so that another day can be typed in after the message.
    if (!EventBonusTableHelper::GetEventBonusItemData(days, *day))
        return CommonDialogManager::Open_Ok("The event has no such day.");
    CloseWindow();
    // Event, days and day are copied into the function, which then needs nothing of this page.
    WindowManager::PerformedToCreateAndWindow<UIEventBonusWindow>([=](UIEventBonusWindow& window) {
        window.Play(event, days, *day, true);
        window.ActionOnClosed = WindowChangeAction(&window, [](WindowBase&) { FadeManager::FadeIn(); });
    });
}
void UIDebugOthers::OnClickSetEventBonus() {
    // Event 12 and day 3 give "event bonus 12 3".
    if (const auto day = ParseNumber<std::uint32_t>(EventBonusArrivalInput->Value()); day && eventList->chosen)
        SendCommands({FormatText("event bonus {0} {1}", eventList->chosen->code, *day)},
                     "イベントボーナスの設定リクエストを投げました\nタイトルに戻り再ログインしてください");
}
void UIDebugOthers::OnClickAutoSearchTimeChenge() {
    if (const auto hours = ParseNumber<std::int32_t>(timeInput->Value()))
        Run("Searching...", LetSearch(*hours));
}
// Takes 64 bits, as hours times 3600 can outgrow 32: 600000 hours are 2160000000 seconds.
Routine UIDebugOthers::LetSearch(std::int64_t hours) {
    constexpr std::int64_t kHour = 3600;
    const auto answer = Norwend::Models::SendFor(
        &DispatcherClient::A2C_response_autosearch_result, [=](Norwend::Models::SenderClient&) {
            DebugManager::SendDebugCommand(FormatText(
                "autosearch since {0}", Norwend::GameTime::DateTimeNow().ToUnix() - std::abs(hours) * kHour));
        });
    // The page closes and the result is asked for only after the answer, as there is nothing to
    // show before it.
    co_await answer;
    Heard(answer);
    CloseWindow();
    AutoSearchManager::GetInstance()->RequestOpenResultUI();
}
