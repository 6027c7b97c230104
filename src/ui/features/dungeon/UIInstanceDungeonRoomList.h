#pragma once
#include "models/dungeon/InstanceDungeonInfo.h"
#include "protocol/battleformation_struct.h"
#include "ui/widgets/TableRows.h"

class Button;
class Label;
class ScrollBar;
class UIMinutesLeft;

namespace NorwendData {
struct InstanceDungeonData;
}

// A room of a dungeon, or the hint that there are more of them.
class UIInstanceDungeonRoomListCell : public NorwendBehaviour {
public:
    using Room = std::shared_ptr<const Norwend::Models::InstanceDungeonInfo>;  // null: there are more
    void SetUp(const Room& room);

private:
    using Dungeon = Ptr<const NorwendData::InstanceDungeonData>;
    using Team = Norwend::Network::mission_protocol::battleformation_struct;
    void OnTimeOut();
    void OnClickJoin();
    void Confirm(const Dungeon& dungeon);
    void AskPassword(const Dungeon& dungeon, const Room& room);
    static void Join(const Dungeon& dungeon, const Room& room, const std::string& password);

    Bound<SceneObject> mainWindow{"mainWindow"}, addDrawWindow{"addDrawWindow"}, lockIcon{"lockIcon"},
        buttonGuard{"buttonGuard"}, remainTimeWordLabel{"remainTimeWordLabel"};
    Bound<Label> roomNameLabel{"roomNameLabel"}, joinMemberLabel{"joinMemberLabel"},
        joinMemberMaxLabel{"joinMemberMaxLabel"};
    Bound<UIMinutesLeft> remainTime{"remainTime"};
    Bound<Button> joinButton{"joinButton"};
    Handler onClickJoin_{"OnClickJoin", this, &UIInstanceDungeonRoomListCell::OnClickJoin, Absent};
    Room room_;
};

// The rooms that players have opened in a dungeon, those with a free place first. It grows when the player comes to its
// end.
class UIInstanceDungeonRoomList : public NorwendBehaviour {
public:
    bool IsSuspended = false;                             // another list asks now
    void Setup(std::uint32_t code, bool isLightDungeon);  // those that are shown stay until the answer
    void Clear();
    void SendSearch(const std::string& name);

private:
    using Record = Norwend::Network::mission_protocol::instancedungeon_list_struct;
    using Room = UIInstanceDungeonRoomListCell::Room;
    void OnShown() override;
    void OnFrame() override;
    void OnRecvResponseRecommendSearchRoom(const std::vector<Record>& rooms);
    void SortRooms();
    void SetSearchList(bool fromStart);

    Bound<CarouselTableView> uiTable{"uiTable"};
    Bound<ScrollBar> scrollBar{"scrollBar"};
    Template<UIInstanceDungeonRoomListCell> baseCell{"baseCell"};

    TableRows<Room, UIInstanceDungeonRoomListCell> rows_;
    std::vector<Record> searchList;
    std::size_t drawListMax = 0, pageCount = 1;
    bool isAddDraw = false;  // there are more of them
    EndOfList end_;
    std::uint32_t dungeonCode = 0;
};
