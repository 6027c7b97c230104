/*
 * Asks whether to enter a dungeon room and keeps the answer for whoever opened the window. SetUp
 * fills everything once; after that a new detail redraws the members and a change of the inventory
 * redraws the ticket. Confirming and cancelling both go through CloseWith, which stores the answer
 * before it closes.
 */
#include "UIInstanceDungeonJoinRoomWindow.h"

#include "DungeonTexts.h"
#include "UIMinutesLeft.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInstanceDungeonJoinRoomWindow);

using namespace Norwend::Zoz;
using Norwend::Models::InstanceDungeonModel;

void UIInstanceDungeonJoinRoomWindow::OnShown() {
    Follow(InstanceDungeonModel::Get().OnUpdateInstanceDungeonDetail,
           &UIInstanceDungeonJoinRoomWindow::OnUpdateInstanceDungeonDetail);
    Follow(Norwend::Models::ItemInventoryModel::Get().OnInventoryUpdated, &UIInstanceDungeonJoinRoomWindow::ShowTicket);
}

void UIInstanceDungeonJoinRoomWindow::SetUp(const NorwendData::InstanceDungeonData& dungeon, std::uint64_t limitTime) {
    result_ = false;  // the game may close it without an answer
    // Without a ticket code the window closes at once with a no, and nothing is filled in. A
    // ticketCount of 0 is another case: the window stays and says that nothing is used up.
    if (!dungeon.ticketCode)
        return CloseWith(false);
    const bool isLight = dungeon.dungeonType == InstanceDungeonModel::Light;
    objNonLightSet->SetActive(!isLight);
    titleLabel->text = DungeonTexts::Title(dungeon);
    checkBoxToggle->Set(Config::GetGameConfig().InstanceDungeonAutoJoinParty.value());
    // Must be set before ShowTicket, which returns at once while there is no dungeon.
    dungeon_ = &dungeon;
    ShowTicket();
    if (!isLight)
        limitTimeLabel->Set(limitTime);
    joinMemberMaxLabel->text = DungeonTexts::OfPlaces(dungeon);
    // An empty detail clears the cells and shows 0 members until the model reports the real ones.
    OnUpdateInstanceDungeonDetail({});
}

void UIInstanceDungeonJoinRoomWindow::ShowTicket() {
    // OnShown follows the inventory without waiting for SetUp, so a change may come before there
    // is a dungeon.
    if (!dungeon_)
        return;
    const auto& dungeon = *dungeon_;
    UIUtility::SetActive(ticketRoot, dungeon.ticketCount > 0);
    const auto ticket = ItemTableHelper::GetStackItem(dungeon.ticketCode);
    if (ticket)
        icon->Setup(*ticket);
    ticketNameLabel->text = OrEmpty(ticket).name.Str();
    descriptionLabel->text = OrEmpty(ticket).description.Str();
    // A negative count is taken as 0, both for the label and for the comparison below.
    const std::int32_t owned =
        std::max(Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(dungeon.ticketCode), 0);
    remainTicketLabel->text = FormatText(TextOf("DIC_NORWEND_TICKET_COUNT_FORMAT1"), owned);
    // Compares by value even if one side is signed and the other not. With 2 owned and a price of
    // 3 the button is off and the message says that tickets are missing; with 0 owned and a price
    // of 0 it is on.
    const bool isEnough = std::cmp_greater_equal(owned, dungeon.ticketCount);
    messageLabel->text = !isEnough ? TextOf(dungeon.eventDungeon ? "DIC_NORWEND_TICKET_EMPTY_MESSAGE_EVENT_DUNGEON"
                                                                 : "DIC_NORWEND_TICKET_EMPTY_MESSAGE_DUNGEON")
                         : dungeon.ticketCount
                             ? FormatText(TextOf("DIC_NORWEND_TICKET_USE_MESSAGE_FORMAT1"), dungeon.ticketCount)
                             : TextOf("DIC_NORWEND_TICKET_NO_CONSUME_MESSAGE_FORMAT1");
    UIUtility::EnableButton(confirmButton, isEnough);
}

void UIInstanceDungeonJoinRoomWindow::OnUpdateInstanceDungeonDetail(const InstanceDungeonModel::Detail& detail) {
    memberCells.Show(grid, cellTemplate, detail.members,
                     [](UIFieldMenuMemberListDetailCell& cell, const auto& member) { cell.Setup(member); });
    joinMemberNumLabel->text = std::to_string(detail.members.size());
    aliveMemberNumLabel->text = DungeonMembers::CountOfLiving(detail.members);
}

void UIInstanceDungeonJoinRoomWindow::OnClickCheckbox() {
    // Saved at the touch and not at the confirmation, so the choice stays even if the player
    // cancels. The dungeon menu reads the same setting when it creates or joins a room.
    Config::GetGameConfig().InstanceDungeonAutoJoinParty.SetValue(checkBoxToggle->IsOn());
}
void UIInstanceDungeonJoinRoomWindow::CloseWith(bool result) {
    result_ = result;
    Close();
}
