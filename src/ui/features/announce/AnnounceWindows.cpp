#include "AnnounceWindows.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "models/announce/DailyAnnounceModel.h"

void UIDailyAnnounceWindow::SetInformationText(const std::string&) {
    NOT_BUILT("UIDailyAnnounceWindow::SetInformationText");
}
void UIDailyAnnounceWindow::SetItemAnnouncement(const std::vector<Norwend::Models::ItemAnnouce>&) {
    NOT_BUILT("UIDailyAnnounceWindow::SetItemAnnouncement");
}
void UIFlagGachaAnnounceWindow::SetUp(const Norwend::Network::mission_protocol::preparation_lottery_pack&) {
    NOT_BUILT("UIFlagGachaAnnounceWindow::SetUp");
}
void UIFlagGachaAnnounceWindow::SetUp(const Norwend::Models::ShopModel::Item&, std::uint32_t) {
    NOT_BUILT("UIFlagGachaAnnounceWindow::SetUp");
}

COMPONENT(UIDailyAnnounceWindow);
COMPONENT(UIFlagGachaAnnounceWindow);
