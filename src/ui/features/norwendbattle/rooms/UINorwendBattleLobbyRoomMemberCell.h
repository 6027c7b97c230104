/*
 * Declares the cell for one place in a room. Its owner picks one of the three setup methods,
 * listens through onClickCell, and passes in both chat text and the elapsed time for the icons. A
 * cell can be set up again for another player, which is why it remembers AccountId between calls.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "protocol/Forward.h"

class Label;
class Sprite;
class TweenAlpha;
class UIIcon;
class UINorwendBattlePlayerBadge;

// A place in a room: somebody's, free, or one that this room doesn't have.
class UINorwendBattleLobbyRoomMemberCell : public NorwendBehaviour {
public:
    using Member = Norwend::Network::mission_protocol::norwendbattle_room_member_struct;
    // What the member struct alone doesn't tell: these depend on the room and on who is looking.
    struct Look {
        bool isLeader, isSelf, isRoomMatching, isTournament;
    };
    void Setup(const Member& member, const Look& look);
    void SetupAsEmpty();
    void SetupAsNullCell();
    void OnOpenMessage(const std::string& text);    // he says it
    void UpdateSwitchingIconsState(float elapsed);  // his role and his face take turns where teams are chosen

    std::uint32_t AccountId = 0;  // 0: nobody's
    Callback<std::uint32_t> onClickCell;

private:
    void OnFrame() override;
    void ShowRoot(const Bound<SceneObject>& root);
    void OnClickCell();

    Bound<SceneObject> nullRootObj{"nullRootObj"}, emptyRootObj{"emptyRootObj"}, normalRootObj{"normalRootObj"};
    Bound<Label> playerNameLabel{"playerNameLabel"}, worldNameLabel{"worldNameLabel"}, messageLabel{"messageLabel"};
    Bound<UINorwendBattlePlayerBadge> badge{"badge"};
    Bound<Sprite> roleIcon{"roleIcon"}, teamSprite{"teamSprite"};
    Bound<UIIcon> norwendIcon{"norwendIcon"}, characterIcon{"characterIcon"};
    Bound<SceneObject> masterFlagObj{"masterFlagObj"}, readyRootObj{"readyRootObj"}, prepareRootObj{"prepareRootObj"},
        selfCharaRootObj{"selfCharaRootObj"};
    Bound<TweenAlpha> tweenAlpha{"tweenAlpha"};  // of what he says
    // Seconds that a message stands before its fade begins; 5 is the default.
    Setting<float> labelShowTime{"labelShowTime", 5};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleLobbyRoomMemberCell::OnClickCell, Absent};

    bool isDisplaySwitchingIcons = false, isTournament_ = false;
    // Seconds left before the message fades; at zero or below, OnFrame has nothing to do.
    float labelShowTimeLeft = 0;
};
