#pragma once
#include "core/WindowIndex.h"
#include "models/norwendbattle/NorwendBattleRoomInfos.h"
#include "protocol/norwendbattle_room_member_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class UINorwendBattlePlayerBadge;

// A player of the battle that is about to begin, or a place that waits for one.
class UINorwendBattleMatchingPlayerCell : public NorwendBehaviour {
public:
    using Member = Norwend::Network::mission_protocol::norwendbattle_room_member_struct;
    using Player = Norwend::Network::mission_protocol::norwendbattle_player_struct;
    void InitializeAsSelfTeam(const Member& member, bool isLeader);
    void InitializeAsEnemyTeam();
    void InitializeAsLost();
    void Setup(const Player& player);

    std::uint32_t accountId = 0;  // 0: nobody
    std::uint32_t memberId = 0;   // of the room's member that it began with: he gets it back when he returns
    bool waitForUpdate = false;   // the latest news haven't spoken of him yet

private:
    void ShowReady(bool isReady);
    void ShowPlayer(const std::string& name, std::uint32_t worldId, std::uint64_t badgeCode);

    Bound<UINorwendBattlePlayerBadge> badge{"badge"};
    Bound<SceneObject> readyObject{"readyObject"}, notReadyObject{"notReadyObject"}, leaderSymbol{"leaderSymbol"};
    Bound<Label> nameLabel{"nameLabel"}, worldNameLabel{"worldNameLabel"};
    Bound<Sprite> roleIcon{"roleIcon"};
};

// Between a room and its battle against others: who is found for both teams, and when it begins.
class NorwendBattleMatchingWindow : public WindowBase {
public:
    using Cell = UINorwendBattleMatchingPlayerCell;
    using Members = std::vector<Cell::Member>;
    static void OpenMatchingWindow(const Members& members, const NorwendData::NorwendBattleGameData& game,
                                   const std::string& roomId, const Callback<>& onOnpened);

private:
    using Cells = std::vector<Ref<Cell>>;
    using Players = std::vector<Cell::Player>;
    struct News;
    void InitializeGameInfo(const Members& members, const NorwendData::NorwendBattleGameData& game,
                            const std::string& roomId);
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Setup(const Norwend::Models::NorwendBattleMatchingRoomInfo& info);
    void ShowRoomsMatch(const Players& players);
    void ShowQuickMatch(const Players& players);
    void ShowTimeLeft();
    Cell& Add(Cells& cells, const Bound<SceneObject>& table);

    Template<Cell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> selfTeamTable{"selfTeamTable"}, enemyTeamTable{"enemyTeamTable"}, timerObject{"timerObject"},
        isNowMatchingObject{"isNowMatchingObject"};
    Bound<Label> timeLeftLabel{"timeLeftLabel"}, roomIDLabel{"roomIDLabel"};
    WhileShown screen_{this, {WindowIndex::NorwendBattleRoomWindow}};

    Cells selfTeamPlayerCells, enemyTeamPlayerCells;
    Members members;
    bool isRoomMatching = false;   // a room against another one
    std::uint64_t startTime_ = 0;  // by the server's clock; 0: not known yet
};
