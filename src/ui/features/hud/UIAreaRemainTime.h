#pragma once
#include "core/NorwendBehaviour.h"
#include "models/dungeon/InstanceDungeonModel.h"

class Label;

// How long the player may still stay where he is: in an area, a dungeon or an Enigma, whichever was told last.
// Elsewhere it isn't seen. The way out of a dungeon is beside it, lit once the boss is beaten.
class UIAreaRemainTime : public NorwendBehaviour {
public:
    bool IsShowing() const { return limitTime_ != 0; }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnUpdateLimitTime(std::uint64_t limit) { Begin(limit, false); }
    void OnUpdateInstanceDungeonLimitTime(std::uint64_t limit);
    void ShowCurrentLimit();  // the area's own counts before that of the dungeon
    void Begin(std::uint64_t limit, bool isInstanceDungeon);
    Routine CountDown();
    std::uint64_t CalcRemainSecond() const;
    void SetRemainSecond(std::uint64_t second);
    void OnUpdateInstanceDungeonInformation() { ShowWayOut(); }
    void ShowWayOut();
    void OnClickLeave();

    Bound<SceneObject> container{"container"};
    Bound<Label> remainTimeLabel{"remainTimeLabel"};
    Bound<SceneObject> leaveButton{"leaveButton", Absent}, leaveGlow{"leaveGlow", Absent};
    Handler onClickLeave_{"OnClickLeave", this, &UIAreaRemainTime::OnClickLeave, Absent};
    std::uint64_t limitTime_ = 0;  // milliseconds of the server; 0: none
    bool isInstanceDungeon_ = false;
    RoutineHandle timer_;
};
