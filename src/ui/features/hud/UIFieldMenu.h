#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class FieldMenuControls;
class TweenAlpha;
class UIActiveFeedList;
class UIBeginnerMissionNotification;
class UIFieldDuelHeldNotification;
class UIFieldItemRequestNotification;
class UIFieldMaterialNotification;
class UIFieldQuestClearNotification;
class UIFieldQuestObjective;
class UIFieldSightNotification;
class UIFieldSubscriptionBuff;
class UINotificationBadgeController;
class UIRemainingTime;

namespace NorwendData {
struct QuestData;
struct StackItem;
}  // namespace NorwendData
namespace Norwend::Models {
class CharacterInventoryInfo;
}

// The display of the field. It holds the parts that stand around the view, each of which follows its own subject, and
// hides them for windows that need the room.
class UIFieldMenu : public WindowBase, public WindowWithParts {
public:
    Bound<FieldMenuControls> controls{"controls"};
    Bound<UIActiveFeedList> activeFeedList{"activeFeedList", Absent};
    Bound<UIFieldItemRequestNotification> itemRequestNotification{"itemRequestNotification"};
    Bound<UIFieldSubscriptionBuff> subscriptionBuff{"subscriptionBuff"};
    Bound<SceneObject> gameMenuButton{"gameMenuButton"};

    void ShowPart(int part, bool on) override;
    void ShowFieldUIElements();
    void HideFieldUIElements();
    void SwitchHomeButton(bool isHomeButton);  // the button leads out of the editor of facilities
    void CreateFailureAutoSellNotification();
    void CloseDuelHeldNotification();  // if it is shown
    void OnClickGameMenu();
    void OnClickRaid();
    void TransitionToFacilityEdit();  // the editor of the Norwend's facilities takes its place
    void UpdateSubScriptionBadge();
    void UpdateGameMenuButton();
    void ChangeUiFieldScale(bool isSmall);
    void ChangeMiniMapScale(bool isSmall);

    // ---- What the field tells
    void SetQuestObjective(const std::string& text);
    void ShowSightNotification(const std::string& text);  // the name of the place that the player comes to
    void ShowClearedQuest(const NorwendData::QuestData& quest);
    void PushMaterialNotification(const NorwendData::StackItem& item, std::uint32_t base, std::uint32_t bonus);
    void CreateFailureMaterialNotification();
    void OnEnigmaCharacterNotAvailable();
    static void CheckTutorialEvolutionLevel();
    static Shared<Norwend::Models::CharacterInventoryInfo> EvolutionLevelChara();  // who could evolve; null: nobody

private:
    void OnShown() override;
    void OnHidden() override;
    void OnUpdateMenu() { ShowMode(); }
    void ShowMode();
    void OnUpdateFlags();
    Routine UpdateFoldedBadgeSoon();
    void UpdateMenuBadge();
    void UpdateFoldedBadge();
    void FollowNews();
    void OnDramaFinished();
    void OnAchievedBeginnerMission();
    void OnUpdateEnigmaForceExitRemainingTime(std::uint64_t forceExitTime);
    Routine GoToFacilityEdit();

    Bound<TweenAlpha> MenuItemRoot{"MenuItemRoot"};  // what goes while a window needs the room
    Bound<SceneObject> questRootObject{"questRootObject"}, fieldpatyRootObject{"fieldpatyRootObject"};
    Bound<UINotificationBadgeController> gameMenuNotificationControler{"gameMenuNotificationControler"},
        foldedNotificationControler{"foldedNotificationControler", Absent};  // of what is shown only now and then
    Bound<SceneObject> festival{"festival", Absent};                         // there, once he knows of events
    BoundList<SceneObject> scalingTransies{"scalingTransies", 6};            // what the player may want smaller
    Bound<SceneObject> miniMapScalingTrans{"miniMapScalingTrans"};
    Bound<SceneObject> enigmaForceExitRemainingTimeRoot{"enigmaForceExitRemainingTimeRoot"};
    Bound<UIRemainingTime> enigmaForceExitRemainingTime{"enigmaForceExitRemainingTime"};
    Bound<SceneObject> menuMark{"menuMark"}, homeMark{"homeMark"};
    Bound<UIFieldQuestObjective> questObjective{"questObjective"};
    Bound<UIFieldSightNotification> fieldSightNotification{"fieldSightNotification"};
    Bound<UIFieldMaterialNotification> materialNotification{"materialNotification"};
    Bound<UIFieldQuestClearNotification> questClearNotification{"questClearNotification"};
    Bound<UIBeginnerMissionNotification> beginnerMissionNotification{"beginnerMissionNotification"};
    Bound<UIFieldDuelHeldNotification> duelHeldNotification{"duelHeldNotification", Absent};
    Handler onClickGameMenu_{"OnClickGameMenu", this, &UIFieldMenu::OnClickGameMenu};
    bool isChangedHomeButton_ = false;
};
