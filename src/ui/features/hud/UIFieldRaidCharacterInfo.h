#pragma once
#include <optional>

#include "ui/features/hud/UIFieldPlate.h"

class ProgressBar;

// Over the boss of a raid: its level and name, how long it stays, and what is left of it. A tap tells more.
class UIFieldRaidCharacterInfo : public UIFieldPlate {
public:
    void SetTarget(Object& boss);
    bool IsBefore() const { return IsShown() && isNear_; }  // the player stands before it
    std::optional<Rect> Covered() const;                    // by it, while it is seen

private:
    void OnFrame() override;
    float ScaleFactor(float range) const override;  // 1 near by, 0 where it can't be seen any more
    Routine AskForNews();
    bool SetSpecInfo();  // false: nothing is known yet
    static bool IsTeamTooStrong(std::uint32_t raidLevel);
    void OnClickDisplayScoreBoard();

    Bound<SceneObject> noEnterSprite{"noEnterSprite"}, levelSyncSprite{"levelSyncSprite"};
    Bound<Label> remainTimeLabel{"remainTimeLabel"};
    Bound<ProgressBar> coreHPBar{"coreHPBar"};
    Setting<float> updateTimeInterval{"updateTimeInterval", 10};  // seconds
    Setting<float> visiablePerfectDistance{"visiablePerfectDistance", 15};
    Handler onClick_{"OnClickDisplayScoreBoard", this, &UIFieldRaidCharacterInfo::OnClickDisplayScoreBoard, Absent};
    bool isInitialize = false, isNear_ = false;
    float timeLabelUpdateWaitTime = 0;
};
