/*
 * Lists the bonus days reached so far for several events, one part per event and one cell per day.
 * The window passes each usable event to a part, which cuts its days off at the current one and
 * marks that day as new. Closing through OnClick also stores the player's wish not to see this
 * again.
 */
#include "UIGotEventBonusWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/EventBonusData.h"
#include "masterdata/EventBonusItemData.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Zoz;

COMPONENT(UIGotEventBonusItemCell);
COMPONENT(UIGotEventBonusInfoPart);
COMPONENT(UIGotEventBonusWindow);

void UIGotEventBonusItemCell::Setup(const NorwendData::EventBonusItemData& day, std::uint32_t today) {
    const bool isKnown = ItemTableHelper::ExistItemData(day.itemCode);
    UIUtility::SetActive(blankIcon, !isKnown);
    UIUtility::SetActive(itemIcon, isKnown);
    if (isKnown)
        ItemDetails::ShowReward(*itemIcon, day.itemCode, day.itemCount);
    UIUtility::SetActive(newIcon, day.arrivalNumber == today);
    // Day numbers count from 0, so an arrivalNumber of 0 reads "Day 1".
    arrivelNumberLabel->text = "Day " + std::to_string(day.arrivalNumber + 1);
}

void UIGotEventBonusInfoPart::Setup(const Norwend::Models::EventBonusDay& event) {
    titleLabel->text = event.event->name.Str();
    std::vector<Ptr<const NorwendData::EventBonusItemData>> days;
    // Takes the first arrivalNumber + 1 items: a value of 2 gives three days. Position decides
    // here, so the items have to be in day order.
    for (const auto& day : event.items)
        if (days.size() <= event.arrivalNumber)
            days.push_back(&day);
    cells_.Show(contentsTable, itemCellTemplate, days,
                [&](UIGotEventBonusItemCell& cell, const auto& day) { cell.Setup(*day, event.arrivalNumber); });
}

void UIGotEventBonusWindow::Setup(const std::vector<Day>& days) {
    std::vector<Day> known;
    // The part reads the event's name without a check, so events without data are dropped here.
    for (const Day& day : days)
        if (day.event && !day.items.empty())
            known.push_back(day);
    parts_.Show(table, bonusInfoPartTemplate, known,
                [](UIGotEventBonusInfoPart& part, const Day& day) { part.Setup(day); });
    toggle->Set(false, false);
    scrollView->ResetPosition();
}
void UIGotEventBonusWindow::OnClick() {
    // An unticked toggle leaves the setting untouched.
    if (toggle->IsOn())
        Config::GetGameConfig().IsShowGotAllEventBonus.SetValue(false);
    Close();
}
