#include "masterdata/StringTableHelper.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/SenderClient.h"
#include "protocol/norwendbattle_room_struct.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadWindow.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleTopMenu.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleRoomWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::StringTableHelper;

void NorwendBattleModel::RequestOpenNorwendBattleEquipLoadWindow() {
    auto& model = Get();
    if (model.currentPresetNo)
        model.RequestSelfPreset();
    else  // that comes with them
        model.Ask([](SenderClient& sender) { sender.C2A_request_norwendbattle_userdata(0); });
    model.onRecvPreset = {&model, [] {
                              using Window = UINorwendBattleEquipLoadWindow;
                              WindowManager::CreateAndOpen<Window>(WindowIndex::NorwendBattleEquipLoadWindow, {},
                                                                   [](Window& window) { window.Setup(); });
                          }};
}

void NorwendBattleModel::OnReturnRefused(std::uint32_t /*result*/) {
    Answered();
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_KVB_BATTLE_RETURN_ERROR_END"));
    const auto menu = WindowManager::GetWindow<NorwendBattleTopMenu>(WindowIndex::NorwendBattleTopMenu);
    if (menu && menu->IsOpen())
        menu->RequestTopInfo();
}
void NorwendBattleModel::OpenRoom(const RoomRecord& room) {
    WindowManager::CreateAndOpen<NorwendBattleRoomWindow>(
        WindowIndex::NorwendBattleRoomWindow, {},
        [room](NorwendBattleRoomWindow& window) { window.SetupRoomInfo(room, true, true); });
}

}  // namespace Norwend::Models
