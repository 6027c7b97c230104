/*
 * Turns requests to the model into windows: two methods create a window and hand its setup along,
 * the third refreshes a top menu that is already there.
 */
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/norwendbattle_room_struct.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadWindow.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleTopMenu.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleRoomWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

void NorwendBattleModel::OpenEquipLoadWindow() {
    using Window = UINorwendBattleEquipLoadWindow;
    WindowManager::CreateAndOpen<Window>([](Window& window) { window.Setup(); });
}
void NorwendBattleModel::RefreshTopMenu() {
    // A closed or absent top menu isn't opened for this, so a refresh never brings it up.
    const auto menu = WindowManager::GetWindow<NorwendBattleTopMenu>();
    if (menu && menu->IsOpen())
        menu->RequestTopInfo();
}
void NorwendBattleModel::OpenRoom(const RoomRecord& room) {
    // The room is copied into the callback, which therefore doesn't depend on the caller's record.
    WindowManager::CreateAndOpen<NorwendBattleRoomWindow>(
        [room](NorwendBattleRoomWindow& window) { window.SetupRoomInfo(room, true, true); });
}

}  // namespace Norwend::Models
