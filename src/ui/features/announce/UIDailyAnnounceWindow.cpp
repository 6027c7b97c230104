#include "UIDailyAnnounceWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "models/announce/DailyAnnounceModel.h"

COMPONENT(UIDailyAnnounceWindow);

void UIDailyAnnounceWindow::SetInformationText(const std::string&) {
    NOT_BUILT("UIDailyAnnounceWindow::SetInformationText");
}
void UIDailyAnnounceWindow::SetItemAnnouncement(const std::vector<Norwend::Models::ItemAnnouce>&) {
    NOT_BUILT("UIDailyAnnounceWindow::SetItemAnnouncement");
}
