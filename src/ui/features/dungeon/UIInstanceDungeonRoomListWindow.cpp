/*
 * Drives two windows: one searches a dungeon's rooms by name and leaves the rows to
 * UIInstanceDungeonRoomList, the other switches a setting in the game config. The filter writes to
 * the config at each click. Only on closing does it compare the setting with the one it found in
 * Setup, and tell its opener if they differ.
 */
#include "UIInstanceDungeonRoomListWindow.h"

#include "UIInstanceDungeonRoomList.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"

COMPONENT(UIInstanceDungeonRoomListWindow);
COMPONENT(UIInstanceDungeonRoomFilterWindow);

using namespace Norwend::Zoz;

// ---- The search

void UIInstanceDungeonRoomListWindow::OnWake() {
    searchInput->defaultText = TextOf("DIC_INSTANCE_DUNGEON_ROOM_INPUT_MASSAGE");
    searchInput->characterLimit = GameSettingsHelper::InstanceDungeonRoomNameLimit();
}
void UIInstanceDungeonRoomListWindow::Setup(std::uint32_t dungeonCode) {
    // Clear has to come first: the list's own Setup keeps the rows it shows until the answer, and
    // those may belong to another dungeon.
    uiInstanceDungeonRoomList->Clear();
    uiInstanceDungeonRoomList->Setup(dungeonCode, false);
    searchInput->SetValue("");
}
void UIInstanceDungeonRoomListWindow::OnClickSearch() {
    uiInstanceDungeonRoomList->SendSearch(searchInput->Value());
}
void UIInstanceDungeonRoomListWindow::Close() {
    WindowBase::Close();
    ClearAction();
}

// ---- The filter

static auto& HidesPasswordRooms() {
    return Config::GetGameConfig().InstanceDungeonHidePasswordRooms;
}
void UIInstanceDungeonRoomFilterWindow::Setup(const Callback<>& onChangeFilter) {
    OnChangeFilter = onChangeFilter;
    initHidePasswordRooms = HidesPasswordRooms().value();
    Show();
}
void UIInstanceDungeonRoomFilterWindow::Show() {
    roomPasswordONButtonActive->SetActive(HidesPasswordRooms().value());
    roomPasswordOFFButtonActive->SetActive(!HidesPasswordRooms().value());
}
void UIInstanceDungeonRoomFilterWindow::OnClickHidePasswordRooms() {
    HidesPasswordRooms().SetValue(!HidesPasswordRooms().value());
    Show();
}
void UIInstanceDungeonRoomFilterWindow::Close() {
    WindowBase::Close();
    // Two clicks bring the setting back to its start, so nothing is called then; after one click
    // or three it is.
    if (HidesPasswordRooms().value() != initHidePasswordRooms)
        CallOnce(OnChangeFilter);
}
