/*
 * Declares the window that shows one catch, from the leap of the fish to the card. Setup is the
 * way in: it fills the plain members at the end of the class and starts a routine, which works
 * through the bound scene objects and is tuned by the Settings. One RoutineHandle holds the
 * running scene, so there is one scene at a time. The member data outlives the scene, because
 * OnClickClose still needs the rewards and the experience.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Forward.h"
#include "protocol/fishing_fish_struct.h"
#include "protocol/stack_item_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class MotionController;
class PopupList;
class Sprite;
class TweenAlpha;
class UIAvatarComponent;
class UIEffectPlace;
class UIFishAchievementNotification;
class UIIcon;
class UIStringBadgeController;

// What was caught: the fish leaps out of the water, and a card tells how large it is. Or it got away.
class UIFishingResultWindow : public WindowBase {
public:
    using Fish = Norwend::Network::mission_protocol::fishing_fish_struct;
    using Rewards = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    // A result of 0 is a catch; anything else is a failure, and the other arguments are then
    // ignored. An oldFish with fish_code 0 says that this kind is caught for the first time.
    void Setup(std::uint32_t result, const Fish& newFish, const Fish& oldFish, const Rewards& rewards,
               const std::vector<std::uint32_t>& achievementcodes, std::uint64_t before_exp, std::uint64_t after_exp);

    // Static: it works on its arguments alone and needs no window.
    static Vector3 SampleCurve(Vector3 start, Vector3 end, Vector3 control, float t);

private:
    void OnShown() override;
    void OnHidden() override;
    Routine PlayFailedResult();
    // Awaits PullUp, which in turn awaits the three routines below it. Only PlayResult and
    // PlayFailedResult are started as scenes.
    Routine PlayResult();
    Routine PullUp();
    Routine Leap();
    Routine PulseCamera();
    Routine PlayMotion(std::uint32_t motionId);
    void FrameFish();
    MotionController* Motions() const;
    SceneObject* Model() const;
    void SetupUI();
    void ShowLength();
    void ShowAchievements();
    void DebugOnClickPlayAchievement();
    void OnClickClose();
    void ShowLevelUp();

    Bound<SceneObject> mainContainer{"mainContainer"}, newRecordContainer{"newRecordContainer"},
        centerCloseButton{"centerCloseButton"}, newAchivmentObj{"newAchivmentObj"}, expRootObj{"expRootObj"},
        lastAchievementUnLockedObjRoot{"lastAchievementUnLockedObjRoot"};
    Bound<UIIcon> fishIcon{"fishIcon"};
    // SetupUI lights as many of these as the fish has grades, so a grade above 6 shows 6.
    BoundList<SceneObject> rarityObjArray{"rarityObjArray", 6};
    Bound<Label> fishNameLabel{"fishNameLabel"}, normalLengthLabel{"normalLengthLabel"}, weightLabel{"weightLabel"},
        descriptionLabel{"descriptionLabel"}, beforeLenghtLabel{"beforeLenghtLabel"}, newLengthLabel{"newLengthLabel"},
        expLabel{"expLabel"};
    Bound<UIStringBadgeController> newBadge{"newBadge"};
    Bound<UIFishAchievementNotification> fishAchievementNotification{"fishAchievementNotification"};
    Bound<PopupList> debugAchievementSelection{"debugAchievementSelection"};
    Bound<UIAvatarComponent> avatarLoader{"avatarLoader"};
    Bound<UIEffectPlace> resultEffect{"resultEffect"}, pullUpEffect{"pullUpEffect"};
    Bound<Sprite> fadeSprite{"fadeSprite"};
    Bound<TweenAlpha> tweenAlpha{"tweenAlpha"};
    // The waits are in seconds. The base speed and sinCurveIncreaseTime are rates: doubling one
    // halves the time its movement takes.
    Setting<float> fialedSeWaitSecond{"fialedSeWaitSecond", 0.7f}, pullUpCurveBaseSpeed{"pullUpCurveBaseSpeed", 1},
        sinCurveIncreaseTime{"sinCurveIncreaseTime", 1}, sinCurveSize{"sinCurveSize", 5}, standByTime{"standByTime", 3},
        loadUITime{"loadUITime", 1};
    Setting<Vector3> pullUpCurveStartPos{"pullUpCurveStartPos"}, pullUpCurveEndPos{"pullUpCurveEndPos"},
        pullUpCurveControlPos{"pullUpCurveControlPos"}, pullUpRotCurveStart{"pullUpRotCurveStart"},
        pullUpRotCurveEnd{"pullUpRotCurveEnd"}, pullUpRotCurveControl{"pullUpRotCurveControl"};
    // The default rect serves the leap; the other two take over once the card is shown.
    Setting<Rect> defaultCharacterViewportRect{"defaultCharacterViewportRect", {0, 0, 1, 1}},
        viewCharacterViewportRect{"viewCharacterViewportRect", {0, 0, 1, 1}},
        uprightViewportRect{"uprightViewportRect", {0, 0, 1, 1}};  // the same on an upright screen
    Handler onDebug_{"DebugOnClickPlayAchievement", this, &UIFishingResultWindow::DebugOnClickPlayAchievement, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIFishingResultWindow::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, WindowIndex::FishingWindow}};

    // Null after a failure. The success routines rely on it being set.
    Ptr<const NorwendData::FishData> newFishData;
    Ptr<const NorwendData::FieldNpcData> fishNpcData;  // what it looks like
    Fish newFish, oldFish;
    Rewards rewardsArray;  // not yet handed out
    std::vector<std::uint32_t> achievementArrary;
    // Equal values mean that no experience is shown and no new level is told.
    std::uint64_t beforeExp = 0, afterExp = 0;
    RoutineHandle scene_;
    // Set by the avatar's callback and awaited in PlayResult, which clears it before each build.
    bool isLoaded_ = false;
};
