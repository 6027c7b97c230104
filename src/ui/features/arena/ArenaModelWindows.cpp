#include "models/arena/ArenaModel.h"
#include "ui/features/arena/UIArenaOpponentWindow.h"
#include "ui/features/arena/UIArenaSeasonResultWindow.h"
#include "ui/features/arena/UIArenaTopMenu.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

void ArenaModel::ShowSeasonResult(const Callback<WindowBase&>& onClosed) {
    WindowManager::CreateAndOpen<UIArenaSeasonResultWindow>(
        {this, [this, onClosed](UIArenaSeasonResultWindow& window) {
             window.ActionOnClosed = onClosed;
             if (WindowManager::IsActiveWindow(WindowIndex::ArenaTopMenu))
                 WindowManager::Close(WindowIndex::ArenaTopMenu);
             if (SeasonResultInfo)
                 window.SetupData(*SeasonResultInfo);
         }});
}

void ArenaModel::ShowTop() {
    if (SeasonResultInfo)
        ShowSeasonResult({});
    else
        WindowManager::CreateAndOpen<UIArenaTopMenu>([](UIArenaTopMenu& menu) { menu.SetupAsDefaultTop(); });
}

void ArenaModel::ShowOpponents(const std::optional<Opponents>& opponents) {
    using Window = UIArenaOpponentWindow;
    WindowManager::CreateAndOpen<Window>([opponents](Window& window) {
        opponents ? window.Setup(*opponents) : window.StartUpdateTimeLeftLabelRoutine();
        WindowManager::Close(WindowIndex::ArenaTopMenu);
    });
}
void ArenaModel::CloseNotice() {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->CloseDuelHeldNotification();
}

}  // namespace Norwend::Models
