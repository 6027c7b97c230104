#include "field/scene/FieldManager.h"
#include "masterdata/StringTableHelper.h"
#include "models/arena/ArenaModel.h"
#include "ui/features/arena/UIArenaOpponentWindow.h"
#include "ui/features/arena/UIArenaSeasonResultWindow.h"
#include "ui/features/arena/UIArenaTopMenu.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

void ArenaModel::ShowSeasonResult(const Callback<WindowBase&>& onClosed) {
    WindowManager::CreateAndOpen<UIArenaSeasonResultWindow>(
        WindowIndex::ArenaSeasonResultWindow, {}, {this, [this, onClosed](UIArenaSeasonResultWindow& window) {
                                                       window.ActionOnClosed = onClosed;
                                                       if (WindowManager::IsActiveWindow(WindowIndex::ArenaTopMenu))
                                                           WindowManager::Close(WindowIndex::ArenaTopMenu);
                                                       if (SeasonResultInfo)
                                                           window.SetupData(*SeasonResultInfo);
                                                   }});
}

void ArenaModel::RequestOpenArenaTopMenu() {
    ArenaModel& arena = Get();
    if (!arena.IsArenaAvaliable()) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ARENA_DIALOG_ARENA_UNOPENED"));
        return;
    }
    const bool isSent = arena.SendRequestDefaultTopArenaInfo(
        {&arena, [&arena] {
             if (arena.SeasonResultInfo)
                 arena.ShowSeasonResult({});
             else
                 WindowManager::CreateAndOpen<UIArenaTopMenu>(WindowIndex::ArenaTopMenu, {},
                                                              [](UIArenaTopMenu& menu) { menu.SetupAsDefaultTop(); });
         }});
    if (isSent)
        Zoz::FieldManager::ForceSelfMoveStop(true);
}

static void OpenOpponentWindow(const Callback<UIArenaOpponentWindow&>& setUp) {
    WindowManager::CreateAndOpen<UIArenaOpponentWindow>(WindowIndex::ArenaOpponentWindow, {}, setUp);
}
void ArenaModel::RequestOpenOpponentWindow() {
    ArenaModel& arena = Get();
    const auto showOffer = [&arena](UIArenaOpponentWindow& window) {
        if (arena.PrevOpponentDeckInfoList)
            window.Setup(*arena.PrevOpponentDeckInfoList);
        window.StartUpdateTimeLeftLabelRoutine();
    };
    if (arena.PrevOpponentDeckInfoList || arena.refreshOpponentTime_)
        OpenOpponentWindow({&arena, showOffer});
    else
        arena.SendRequestEnemyDeck(
            {&arena, [&arena](const Opponents& opponents) {
                 OpenOpponentWindow({&arena, [opponents](UIArenaOpponentWindow& window) { window.Setup(opponents); }});
             }});
}
void ArenaModel::OnReOpen() {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu))
        menu->CloseDuelHeldNotification();
    if (!CurrentArenaInfo->IsEmpty() && CurrentArenaInfo->IsInBattle()) {
        RequestOpenOpponentWindow();
        return;
    }
    ReopenArenaOpponentWnd = false;
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_OFF_SEASON"),
                                 {this, [this] {
                                      if (SeasonResultInfo)
                                          ShowSeasonResult({this, [this](WindowBase&) { SeasonResultInfo.reset(); }});
                                  }});
}

}  // namespace Norwend::Models
