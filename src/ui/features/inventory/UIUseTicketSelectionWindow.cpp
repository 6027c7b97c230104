#include "UIUseTicketSelectionWindow.h"

#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIUseTicketSelectionWindow);

void UIUseTicketSelectionWindow::OnWake() {
    if (confirmButton->onClick.IsEmpty())
        confirmButton->onClick.Add(this, &UIUseTicketSelectionWindow::OnConfirmButton);
    if (checkBoxToggle->onChange.IsEmpty())
        checkBoxToggle->onChange.Add(this, &UIUseTicketSelectionWindow::OnClickCheckbox);
}

void UIUseTicketSelectionWindow::OnShown() {
    Follow(Norwend::Models::ItemInventoryModel::Get().OnInventoryUpdated, &UIUseTicketSelectionWindow::ShowTickets);
}

void UIUseTicketSelectionWindow::SetUp(std::uint32_t worldAreaCode, int distributionHour, const std::string& title) {
    const auto area = WorldAreaTableHelper::Get(worldAreaCode);
    if (!area || area->joinItemCode == 0)
        return CloseWith(false);
    UIUtility::SetActive(limitTimeRoot, true);
    annotationLabel->text = "";
    UIUtility::SetActive(checkBoxToggle, false);
    Show({area->joinItemCode, area->joinItemNum, area->limitTime,
          FormatText(TextOf("DIC_NORWEND_TICKET_EMPTY_MESSAGE_FORMAT1"), distributionHour)},
         title);
}

void UIUseTicketSelectionWindow::SetUpForInstanceDungeon(std::uint32_t dungeonCode, const std::string& title,
                                                         bool isCheckBox) {
    const auto dungeon = InstanceDungeonTableHelper::Get(dungeonCode);
    if (!dungeon || dungeon->ticketCode == 0)
        return CloseWith(false);
    const std::string annotation = dungeon->annotation.Str();
    UIUtility::SetActive(limitTimeRoot, annotation.empty());
    annotationLabel->text = annotation;
    UIUtility::SetActive(checkBoxToggle, isCheckBox && annotation.empty());
    checkBoxToggle->Set(Config::GetGameConfig().InstanceDungeonAutoJoinParty.value());
    const char* lacking = dungeon->eventDungeon ? "DIC_NORWEND_TICKET_EMPTY_MESSAGE_EVENT_DUNGEON"
                                                : "DIC_NORWEND_TICKET_EMPTY_MESSAGE_DUNGEON";
    Show({dungeon->ticketCode, dungeon->ticketCount, dungeon->limitTime, TextOf(lacking)}, title);
}

void UIUseTicketSelectionWindow::Show(const Cost& cost, const std::string& title) {
    result_ = false;  // what the last player's answer was counts no more
    titleLabel->text = title;
    limitTimeLabel->text = FormatText(TextOf("DIC_NORWEND_TICKET_LIMIT_TIME_FORMAT1"), cost.limitTime / 60);
    UIUtility::SetActive(ticketRoot, cost.count > 0);
    cost_ = cost;
    ShowTickets();
}
void UIUseTicketSelectionWindow::ShowTickets() {
    std::uint32_t owned = 0;
    if (const auto ticket = ItemTableHelper::GetStackItem(cost_.ticket)) {
        icon->Setup(*ticket);
        ticketNameLabel->text = ticket->name.Str();
        descriptionLabel->text = ticket->description.Str();
        owned = static_cast<std::uint32_t>(
            std::max(0, Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(ticket->id)));
    }
    remainTicketLabel->text = FormatText(TextOf("DIC_NORWEND_TICKET_COUNT_FORMAT1"), owned);
    const bool isEnough = owned >= cost_.count;
    if (!isEnough)
        messageLabel->text = cost_.lackingMessage;
    else if (cost_.count > 0)
        messageLabel->text = FormatText(TextOf("DIC_NORWEND_TICKET_USE_MESSAGE_FORMAT1"), cost_.count);
    else
        messageLabel->text = TextOf("DIC_NORWEND_TICKET_NO_CONSUME_MESSAGE_FORMAT1");
    UIUtility::EnableButton(confirmButton, isEnough);
}

void UIUseTicketSelectionWindow::CloseWith(bool result) {
    result_ = result;
    Close();
}

void UIUseTicketSelectionWindow::OnClickCheckbox() {
    if (Toggle::current)
        Config::GetGameConfig().InstanceDungeonAutoJoinParty.SetValue(Toggle::current->IsOn());
}
