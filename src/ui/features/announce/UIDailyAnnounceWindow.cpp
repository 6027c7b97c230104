#include "UIDailyAnnounceWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/announce/DailyAnnounceModel.h"
#include "ui/widgets/UIIcon.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemAnnouce;

COMPONENT(UIDailyAnnounceItemCell);
COMPONENT(UIDailyAnnounceWindow);

void UIDailyAnnounceItemCell::Setup(const ItemAnnouce& item) {
    icon->Set(item.Icon);
    itemNameLabel->text = item.Name;
    quantityLabel->text = FormatText(TextOf("DIC_NORWEND_TICKET_COUNT_FORMAT1"), item.Quantity);
    messageLabel->text = item.Message;
    UIUtility::SetActive(messageLabel, !item.Message.empty());
}

void UIDailyAnnounceWindow::SetInformationText(const std::string& text) {
    ShowKind(true);
    announceText->text = text;
}
void UIDailyAnnounceWindow::SetItemAnnouncement(const std::vector<ItemAnnouce>& items) {
    ShowKind(false);
    cells_.Show(itemAnnounceTable, itemAnnounceCellTemplate, items,
                [](UIDailyAnnounceItemCell& cell, const ItemAnnouce& item) { cell.Setup(item); });
}
void UIDailyAnnounceWindow::ShowKind(bool isText) {
    UIUtility::SetActiveObjects(
        std::initializer_list<SceneObject*>{contentContainer.Get(), &announceTitleLabel->GetObject()}, isText);
    UIUtility::SetActiveObjects(
        std::initializer_list<SceneObject*>{itemContainer.Get(), &itemAnnounceTitleLabel->GetObject()}, !isText);
    scrollView->ResetPosition();
}
