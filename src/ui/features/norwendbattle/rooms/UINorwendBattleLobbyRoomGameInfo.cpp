/*
 * Writes a room's game, map, owner and player numbers into labels and lists the members of both
 * teams as icons. Setup does all of it from the game and room it is given and keeps neither, so it
 * has to be called again when the room changes.
 */
#include "UINorwendBattleLobbyRoomGameInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/norwendbattle_room_struct.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattleDifficultyIcon.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleLobbyRoomGameInfo);

void UINorwendBattleLobbyRoomGameInfo::Setup(const NorwendData::NorwendBattleGameData& game, const Room& room) {
    gameNameLabel->text = game.GameName();
    mapNameLabel->text = Norwend::Models::NorwendBattleModel::GetMapName(game);
    difficultyIcon->Setup(game);
    const std::string name = UITextAnalysis::Analysis(room.roomname);
    // A room that merely bears the name of its game shows no comment, so the same text doesn't
    // stand there twice.
    commentLabel->text = name == game.GameName() ? "" : name;
    // Cleared first, so that the name of an earlier owner doesn't stay when ownerid matches none
    // of the members.
    masterNameLabel->text = "";
    for (const auto& member : room.members)
        if (member.accountid == room.ownerid)
            masterNameLabel->text = member.name;
    currentPlayerCountLabel->text = std::to_string(room.members.size());
    playerLimitLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), room.maxmember);
    ShowTeam(blueTeamGrid, room, 1);
    ShowTeam(redTeamGrid, room, 2);
}

// The red ones look the other way.
void UINorwendBattleLobbyRoomGameInfo::ShowTeam(const Bound<SceneObject>& grid, const Room& room, std::uint32_t team) {
    if (!grid)
        return;
    // The icons are built anew at each call; without this, a second Setup would add the same
    // members again. Members with team 0 appear in neither grid.
    UIUtility::DeleteChildren(grid, false);
    for (const auto& member : room.members)
        if (member.selectteam == team) {
            auto& icon = *UIUtility::Instantiate(grid, iconTemplate);
            UIUtility::SetActive(icon, true);
            MarkedPortrait::Mark(icon, member.accountid);
            icon.Set(
                NorwendData::IconData{.type = member.icon.type, .code = member.icon.code, .frame = member.icon.frame});
            icon.GetObject().SetLocalAngles({0, team == 2 ? 180.0f : 0.0f, 0});
        }
}
