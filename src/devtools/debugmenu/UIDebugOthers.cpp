#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Events.h"
#include "ui/features/event/UIEventBonusWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

// The days of events that give something for each, as they are presented.
class UIDebugOthers : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnClickPlayEventBonus();
    void OnClickSetEventBonus() { TellNoCommand(); }

    Bound<UIDebugList> eventList{"eventList"};
    Bound<InputField> EventBonusArrivalInput{"EventBonusArrivalInput"};
    Handler onPlay_{"OnClickPlayEventBonus", this, &UIDebugOthers::OnClickPlayEventBonus},
        onSet_{"OnClickSetEventBonus", this, &UIDebugOthers::OnClickSetEventBonus};
};
COMPONENT(UIDebugOthers);

void UIDebugOthers::OnWake() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& [code, event] : Tables().EventBonusTable)
        if (event)
            rows.push_back({event->name.Str(), event->code});
    eventList->Show(rows);
    EventBonusArrivalInput->SetValue("0");
}
void UIDebugOthers::OnClickPlayEventBonus() {
    const auto day = ParseNumber<std::uint32_t>(EventBonusArrivalInput->Value());
    const auto event =
        eventList->chosen
            ? EventBonusTableHelper::GetEventBonusData(static_cast<std::uint32_t>(eventList->chosen->code))
            : nullptr;
    if (!day || !event)
        return;
    const auto days = EventBonusTableHelper::GetEventBonusItemList(event->bonusItemDataCode);
    if (!EventBonusTableHelper::GetEventBonusItemData(days, *day))
        return CommonDialogManager::Open_Ok("The event has no such day.");
    CloseWindow();
    WindowManager::PerformedToCreateAndWindow<UIEventBonusWindow>(
        [=](UIEventBonusWindow& window) {
            window.Play(event, days, *day, true);
            window.ActionOnClosed = WindowChangeAction(&window, [](WindowBase&) { FadeManager::FadeIn(); });
        },
        WindowIndex::EventBonusWindow);
}
