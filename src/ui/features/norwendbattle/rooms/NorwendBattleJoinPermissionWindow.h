#pragma once
#include <deque>

#include "protocol/norwendbattle_room_member_struct.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class UIIcon;
class UINorwendBattlePlayerBadge;

// Somebody who wants to be let into the player's room. Without an answer he is refused after a while.
class NorwendBattleJoinPermissionCell : public NorwendBehaviour {
public:
    using Member = Norwend::Network::mission_protocol::norwendbattle_room_member_struct;
    void Setup(const Member& member, const Callback<NorwendBattleJoinPermissionCell&>& onFinish);
    std::uint32_t AccountId() const { return currentPendingMember; }

private:
    void OnFrame() override;
    void Answer(bool isApprove);
    void OnClickApprove() { Answer(true); }
    void OnClickReject() { Answer(false); }

    Bound<Label> playerNameLabel{"playerNameLabel"}, worldNameLabel{"worldNameLabel"};
    Bound<UIIcon> playerIcon{"playerIcon"};
    Bound<UINorwendBattlePlayerBadge> playerBadge{"playerBadge"};
    Bound<Sprite> remainingTimeGaugeSprite{"remainingTimeGaugeSprite"};
    using Me = NorwendBattleJoinPermissionCell;
    Handler onApprove_{"OnClickApprove", this, &Me::OnClickApprove},
        onReject_{"OnClickReject", this, &Me::OnClickReject};
    std::uint32_t currentPendingMember = 0;
    float remaining_ = 0;
    Callback<Me&> onFinish_;
};

// Asks the owner of a room whom he lets in, a few at a time; the others wait.
class NorwendBattleJoinPermissionWindow : public WindowBase {
public:
    using Cell = NorwendBattleJoinPermissionCell;
    void RequestDisplayPermission(const Cell::Member& member);
    void Close() override;  // whoever still waits is refused

private:
    static constexpr std::size_t MAX_PERMIT_CELL_COUNT = 3;
    void TryDisplayPermission();
    void OnFinishPermission(Cell& cell);

    Template<Cell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> cellGrid{"cellGrid"};
    std::vector<Ref<Cell>> displayCells;
    std::deque<Cell::Member> pendingMemberQueue;
};
