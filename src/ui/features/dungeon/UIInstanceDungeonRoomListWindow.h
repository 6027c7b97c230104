/*
 * Declares a search for rooms and a filter for them, two windows that don't refer to each other.
 * Each needs its Setup after it is created: the search takes the dungeon's code there, the filter
 * its callback. The buttons reach the private methods through the handlers, and both ways of
 * closing end in the overridden Close.
 */
#pragma once
#include "protocol/Forward.h"
#include "ui/windows/WindowBase.h"

class InputField;
class UIInstanceDungeonRoomList;

// Looks for rooms by their names.
class UIInstanceDungeonRoomListWindow : public WindowBase {
public:
    void Setup(std::uint32_t dungeonCode);
    void Close() override;

private:
    using Rooms = std::vector<Norwend::Network::mission_protocol::instancedungeon_list_struct>;
    void OnWake() override;
    void OnShown() override;
    void OnRooms(const Rooms& rooms);
    void OnClickSearch();
    void OnClickClose() { Close(); }
    Bound<UIInstanceDungeonRoomList> uiInstanceDungeonRoomList{"uiInstanceDungeonRoomList"};
    Bound<InputField> searchInput{"searchInput"};
    Bound<SceneObject> noRoomObj{"noRoomObj"};
    Handler onClickSearch_{"OnClickSearch", this, &UIInstanceDungeonRoomListWindow::OnClickSearch};
    BackHandler onClickClose_{"OnClickClose", this, &UIInstanceDungeonRoomListWindow::OnClickClose};
};

// Whether rooms with a keyword are listed.
class UIInstanceDungeonRoomFilterWindow : public WindowBase {
public:
    void Setup(const Callback<>& onChangeFilter);
    void Close() override;

private:
    void Show();
    void OnClickHidePasswordRooms();
    void OnClickClose() { Close(); }
    Bound<SceneObject> roomPasswordONButtonActive{"roomPasswordONButtonActive"},
        roomPasswordOFFButtonActive{"roomPasswordOFFButtonActive"};
    using Me = UIInstanceDungeonRoomFilterWindow;
    Handler onClickHidePasswordRooms_{"OnClickHidePasswordRooms", this, &Me::OnClickHidePasswordRooms};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Held from Setup until Close, which calls it only if the setting has changed.
    Callback<> OnChangeFilter;
    // The setting as Setup found it; clicks leave it alone, so Close can compare.
    bool initHidePasswordRooms = false;
};
