/*
 * Gathers the methods with which four models open their windows. The windows are filled in a
 * callback, and where a model hands over what was won, it empties itself there too, right after
 * the window has taken the data. So nothing is shown twice, and nothing is dropped before a window
 * has it.
 */
#include "field/scene/FieldScene.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WorldAreaData.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/inventory/GetRareItemInformationModel.h"
#include "ui/features/dungeon/UIDungeonResultWindow.h"
#include "ui/features/dungeon/UIInstanceDungeonResultWindow.h"
#include "ui/features/dungeon/UIJoinEliteDungeonWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

// Returns true only if the window is opened now. Inside the dungeon, but with the area not ready
// or an event scene playing, it sets ReservingOpenDialog and returns false. A call after the scene
// clears the flag and opens the window. Outside, the flag is cleared as well.
bool EliteDungeonModel::TryOpenJoinEliteDungeonWindow() {
    const auto field = Zoz::FieldScene::GetInstance();
    const bool isInside = field && field->IsInEliteDungeon();
    ReservingOpenDialog =
        isInside && (!field->HasCompletedPerformanceOfAfterAreaInitialization || field->IsPlayingEventScene());
    if (!isInside || ReservingOpenDialog)
        return false;
    WindowManager::CreateAndOpen<UIJoinEliteDungeonWindow>(
        {this, [this](UIJoinEliteDungeonWindow& window) {
             window.Setup(CurrentEliteDungeonData, true, {this, &EliteDungeonModel::RequestUpdateExtraFieldConditon});
         }});
    return true;
}

// If one of the conditions fails, the list is kept, so a later call can still show it.
void InstanceDungeonModel::OpenGetItemListIfAreaMoveAndNotEmpty() {
    using Window = UIInstanceDungeonResultWindow;
    const auto scene = Zoz::FieldScene::GetInstance();
    const bool isOutside = !CurrentInstanceDungeonData;  // whose time is up may come back from a battle first
    if (scene && scene->IsAreaScene() && isOutside && !GetItemList.empty())
        WindowManager::CreateAndOpen<Window>(
            {this, [this](Window& window) {
                 window.Setup(GetItemList, Zoz::StringTableHelper::Get("DIC_INSTANCE_DUNGEON_RESULT_TITLE"));
                 // Only after Setup, which would otherwise get an empty list.
                 GetItemList.Clear();
             }});
}

void GetRareItemInformationModel::CallGetRareItemWindow() {
    using Window = UIInstanceDungeonResultWindow;
    if (IsGotRareItem())
        WindowManager::CreateAndOpen<Window>(
            {this, [this](Window& window) {
                 window.Setup(getItemList, Zoz::StringTableHelper::Get("DIC_FIELD_GET_RAREITEM_INFORMATION_TITLE"));
                 getItemList.Clear();
                 // Runs on the emptied list; before Clear it would still find the items just
                 // shown.
                 Store();
             }});
}

}  // namespace Norwend::Models

namespace Norwend::Zoz {

void DungeonResultManager::ShowResult() {
    // Treasure needs only a list of items under a title. The other types go to the window that
    // also shows the time.
    if (resultType_ == DungenType::Treasure)
        WindowManager::CreateAndOpen<UIInstanceDungeonResultWindow>(
            {this, [this](UIInstanceDungeonResultWindow& window) {
                 window.Setup(getItemLists_, StringTableHelper::Get("DIC_RESULT_DUNGEON_GET_TREASURE"));
                 Reset();
             }});
    else
        WindowManager::CreateAndOpen<UIDungeonResultWindow>({this, [this](UIDungeonResultWindow& window) {
                                                                 window.SetUp(resultType_, ElapsedSeconds(),
                                                                              getItemLists_);
                                                                 // Type, time and items are all read from this
                                                                 // manager in the call above, so the reset has to
                                                                 // wait for it.
                                                                 Reset();
                                                             }});
}

}  // namespace Norwend::Zoz
