#include "models/announce/DailyAnnounceModel.h"
#include "ui/features/announce/UIDailyAnnounceWindow.h"
#include "ui/features/announce/UIFlagGachaAnnounceWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

void DailyAnnounceModel::Show(const std::string& text) {
    WindowManager::CreateAndOpen<UIDailyAnnounceWindow>(
        [text](UIDailyAnnounceWindow& window) { window.SetInformationText(text); });
}
void DailyAnnounceModel::Show(const std::vector<ItemAnnouce>& items) {
    WindowManager::CreateAndOpen<UIDailyAnnounceWindow>(
        [items](UIDailyAnnounceWindow& window) { window.SetItemAnnouncement(items); });
}

void DailyAnnounceModel::Show(const Network::mission_protocol::preparation_lottery_pack& lottery) {
    WindowManager::CreateAndOpen<UIFlagGachaAnnounceWindow>(
        [lottery](UIFlagGachaAnnounceWindow& window) { window.SetUp(lottery); });
}
void DailyAnnounceModel::Show(const NorwendData::ShopTabLineUpItemData& item, std::uint32_t tabCategory) {
    WindowManager::CreateAndOpen<UIFlagGachaAnnounceWindow>(
        [&item, tabCategory](UIFlagGachaAnnounceWindow& window) { window.SetUp(item, tabCategory); });
}

}  // namespace Norwend::Models
