#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class NorwendBattleBattleData;
class NorwendBattleFieldCharacterBase;
class NorwendBattleFieldCharacterNorwend;
class NorwendBattleHUDAim;
class NorwendBattleHUDAutoAim;
class NorwendBattleHUDFire;
class NorwendBattleHUDKeys;
class NorwendBattleHUDScore;
class NorwendBattleHUDSelf;
class NorwendBattleHUDTalk;
class NorwendBattleStartShow;
class UINorwendBattleBossHP;
class UINorwendBattleFieldMap;
class UINorwendBattleFieldMenuObjArrow;
class UINorwendBattleFieldMenuTutorialCtrl;
class UINorwendBattleFieldSystemNotify;
class UINorwendBattleHUDController;
class UINorwendBattleMiniMap;
class UINorwendBattleRealTimeHelpMsgController;
class Widget;

// What the player sees over the battle between Norwends, and what his fingers do there. Each subject has a class of its
// own.
class NorwendBattleFieldMenu : public WindowBase {
public:
    Bound<NorwendBattleHUDFire> fire{"fire"};
    Bound<NorwendBattleHUDAim> aim{"aim"};
    Bound<NorwendBattleHUDAutoAim> autoAim{"autoAim"};
    Bound<NorwendBattleHUDSelf> self{"self"};
    Bound<NorwendBattleHUDScore> score{"score"};
    Bound<NorwendBattleHUDTalk> talk{"talk"};
    Bound<NorwendBattleHUDKeys> keys{"keys"};
    Bound<NorwendBattleStartShow> startShow{"startShow"};
    Bound<UINorwendBattleRealTimeHelpMsgController> realTimeHelpMsgController{"realTimeHelpMsgController"};
    Bound<UINorwendBattleFieldMenuTutorialCtrl> tutorialCtrl{"tutorialCtrl"};
    Bound<UINorwendBattleHUDController> HUDController{"HUDController"};

    void Setup(Ref<NorwendBattleFieldCharacterNorwend> own);              // null: he watches
    void InitializeHpBossBar(Ref<NorwendBattleFieldCharacterBase> boss);  // null: not there yet
    void InitialazeMiniMap(std::uint32_t mapId);
    void ShowExpandMap(bool show);
    bool IsExpandMapShown() const { return isMapWanted_; }
    void TemporirityDisplay(bool show) override;
    void RequestBattleStartShow(NorwendBattleBattleData& raid, Ref<NorwendBattleBattleData> boss);
    void ShowSystemMessage(const std::string& message);
    void ReloadMagazineAttackSkills(float percentage);
    bool IsConsumedBullet() const;  // somebody could use more ammunition
    // Points to a shot that comes for the player: as a warning or a danger, to its TargetObjWorldPos, until its
    // IsActive is cleared.
    UINorwendBattleFieldMenuObjArrow& GetWarningArrow();

    void OnOptionUpdate();  // he has chosen how he wants to play
    void OnClickOptionButton();
    void HideBattleFieldWindow();
    void FadeInBattleFieldMenu();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    Routine FadeIn();
    void OnClickExit();
    void OnClickCloseMap() { ShowExpandMap(false); }

    Bound<SceneObject> movePadTransform{"movePadTransform"}, existButton{"existButton"};
    Bound<Widget> movePadRootWidget{"movePadRootWidget"};
    Bound<Label> roundTimeLabel{"roundTimeLabel"};
    Bound<UINorwendBattleMiniMap> miniMap{"miniMap"};
    Bound<SceneObject> expandMap{"expandMap"};
    Bound<UINorwendBattleFieldMap> wholeMap{"wholeMap"};
    Bound<UINorwendBattleBossHP> bossHPController{"bossHPController"};
    Bound<UINorwendBattleFieldSystemNotify> systemNotify{"systemNotify"};
    Handler onClickExit_{"OnClickExit", this, &NorwendBattleFieldMenu::OnClickExit},
        onClickOptionButton_{"OnClickOptionButton", this, &NorwendBattleFieldMenu::OnClickOptionButton},
        onClickCloseMap_{"OnClickCloseMap", this, &NorwendBattleFieldMenu::OnClickCloseMap, Absent};
    RoutineHandle fade_;
    bool isMapWanted_ = false;  // it waits while a scene hides the display
};
