#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

class Label;
class UIIcon;
class UINorwendBattleDifficultyIcon;

namespace NorwendData {
struct NorwendBattleGameData;
}

// What is fought from a room, and who is in it; where teams are chosen there, who is on which side.
class UINorwendBattleLobbyRoomGameInfo : public NorwendBehaviour {
public:
    using Room = Norwend::Network::mission_protocol::norwendbattle_room_struct;
    void Setup(const NorwendData::NorwendBattleGameData& game, const Room& room);

private:
    void ShowTeam(const Bound<SceneObject>& grid, const Room& room, std::uint32_t team);

    Bound<Label> gameNameLabel{"gameNameLabel"}, mapNameLabel{"mapNameLabel"}, commentLabel{"commentLabel"},
        masterNameLabel{"masterNameLabel"}, currentPlayerCountLabel{"currentPlayerCountLabel"},
        playerLimitLabel{"playerLimitLabel"};
    Bound<UINorwendBattleDifficultyIcon> difficultyIcon{"difficultyIcon"};
    Bound<SceneObject> blueTeamGrid{"blueTeamGrid", Absent}, redTeamGrid{"redTeamGrid", Absent};
    Template<UIIcon> iconTemplate{"iconTemplate", Absent};
};
