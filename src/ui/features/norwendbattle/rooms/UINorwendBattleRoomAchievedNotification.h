#pragma once
#include "core/NorwendBehaviour.h"
#include "models/norwendbattle/NorwendBattleAchievementInfos.h"

class Label;
class Panel;
class UINorwendBattlePlayerBadge;

// Something that the player has achieved, or a quest that he has completed.
class UINorwendBattleRoomAchievedNotificationCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::NorwendBattleAchievedNotificationInfo;
    void Setup(const Info& info);
    void SetupEmpty();
    void SetRootDepth(int depth);

private:
    void ShowAchievement(const Info::Achievement& achievement);

    Bound<Panel> rootPanel{"rootPanel"};
    Bound<SceneObject> cellContainer{"cellContainer"}, achievementRoot{"achievementRoot"},
        achievementClearObj{"achievementClearObj"}, questRoot{"questRoot"};
    Bound<UINorwendBattlePlayerBadge> playerBadge{"playerBadge"};
    Bound<Label> achievementNameLabel{"achievementNameLabel"}, rewardBadgeNameLabel{"rewardBadgeNameLabel"},
        achiveRewardMessageLabel{"achiveRewardMessageLabel"}, questNameLabel{"questNameLabel"};
};

// Tells in the room what came of the last battles, a card after the other: the next one waits, empty, behind the one
// that is read.
class UINorwendBattleRoomAchievedNotification : public NorwendBehaviour {
public:
    using Cell = UINorwendBattleRoomAchievedNotificationCell;
    using Infos = std::vector<Cell::Info>;
    void Setup(const Infos& infos);  // none: goes on with those that it has

private:
    struct Move {  // from one place and opacity to another
        Vector3 from, to;
        float fromAlpha, toAlpha, duration;
    };
    void OnHidden() override;
    Routine DisplayNotificationCor(Infos infos);
    static void StartTweens(SceneObject& target, const Move& move);

    Bound<Panel> rootPanel{"rootPanel"};
    Bound<Cell> notifyCell1{"notifyCell1"}, notifyCell2{"notifyCell2"};
    Setting<float> displayNotifyContentsDelay{"displayNotifyContentsDelay", 0.2f},
        displayNotifyInterval{"displayNotifyInterval", 5}, displayLastNotifyInterval{"displayLastNotifyInterval", 10};
    RoutineHandle displayNotificationCor;
};
