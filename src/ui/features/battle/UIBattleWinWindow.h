#pragma once
#include "battle/party/BattleResults.h"
#include "battle/party/VictoryPose.h"
#include "core/NorwendBehaviour.h"

class UIBattleExperience;
class UIBattleResultStage;
class UIBattleResultMonsterJoinWindow;
class UIExpTreasureGetStageWindow;
class UILevelUpWindow;
class UITreasureOpenStageWindow;

// A battle is won: the team shows itself, then what it has got, who has become stronger, and who wants to join it. Each
// page waits for the player, or goes on by itself when he likes that.
class UIBattleWinWindow : public NorwendBehaviour {
public:
    void Init(const DataResultWin& result);
    bool IsMove() const { return isMove_; }
    void SwitchConfirmButtonActive();
    void Stop();  // the window closes

private:
    Routine CoWinResultStart(DataResultWin result);
    Routine CoRewards(DataResultWin result);
    Routine WatchStage(Ref<UIBattleResultStage> stage);
    Routine FadeBackWindow(bool isShown);
    Routine CoMonsterJoin(std::uint64_t code, DataResultWin result);
    Routine CoAnswerMonster();
    Routine CoJoined(std::uint64_t code, bool isKnown);
    bool CheckAutoTime();
    void WarnOfOverflow(const DataResultWin& result, bool isGold);
    void OnTapChest();

    Bound<SceneObject> victory{"victory"}, backWindow{"backWindow"}, warnings{"warnings"};
    Bound<UIExpTreasureGetStageWindow> uiExpTreasureGetStageWindow{"uiExpTreasureGetStageWindow"};
    Bound<UITreasureOpenStageWindow> uiTreasureOpenStageWindow{"uiTreasureOpenStageWindow"};
    Bound<UILevelUpWindow> uiLevelUpWindow{"uiLevelUpWindow"};
    Bound<UIBattleExperience> experience{"experience"};
    Bound<UIBattleResultMonsterJoinWindow> uiMonsterJoinWindow{"uiMonsterJoinWindow"};
    Setting<std::string> winningCameraAnimation{"winningCameraAnimation", "Victory"},
        monsterJoinCameraAnimation{"monsterJoinCameraAnimation", "MonsterJoin"};
    Handler onTapChest_{"OnTapChest", this, &UIBattleWinWindow::OnTapChest, Absent};
    VictoryPose pose_;
    RoutineHandle sequence_;
    bool isMove_ = false, isAnsweredByPlayer_ = false;
    float autoWaitTimer_ = 0;
};
