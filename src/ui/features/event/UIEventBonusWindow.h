#pragma once
#include "core/WindowIndex.h"
#include "core/assets/ResourcesManager.h"
#include "engine/Routine.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class MotionController;
class Sprite;
class Toggle;
class Tween;
class Typewriter;
class UIAvatarComponent;
class UIEffectPlace;
class UIItemDataIcon;

// What an event gives on one of its days.
class UIEventBonusItemCell : public NorwendBehaviour {
public:
    using Day = NorwendData::EventBonusItemData;
    std::uint32_t ArriveNumber = 0;
    void Setup(const Day& day, std::uint32_t today, bool hasToday);  // its reward is his already

    void PlayAnounceEffect();
    void PlayGetEffect();
    void PlayReserveEffect();
    void KillEffect();

private:
    Bound<Sprite> filter{"filter"}, achievementSprite{"achievementSprite", Absent};
    Bound<Label> arrivalNumberLabel{"arrivalNumberLabel", Absent};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<UIEffectPlace> dayEffect{"dayEffect"}, pickupEffect{"pickupEffect"};
    Setting<std::string> achievementSpriteName{"achievementSpriteName"};  // of today
    Setting<std::string> achievedSpriteName{"achievedSpriteName"};        // of the days before
};

// One day of an event that gives something for each day: somebody presents it in three lines, and looks forward to the
// next one. Then the player may look at all days. A tap goes on.
class UIEventBonusWindow : public WindowBase {
public:
    using Day = NorwendData::EventBonusItemData;
    using Items = NorwendData::List<Day>;
    void Play(Ptr<const NorwendData::EventBonusData> event, const Items& items, std::uint32_t arrivalNumber,
              bool isGive);
    void OnClickSkip() { isSkip = true; }
    void Close() override;

private:
    // ---- The scene
    Routine PlayResult(std::uint32_t eventCode, bool isGive);
    Routine Give();
    Routine ShowNextDay();
    Routine Say(std::string message, std::uint32_t motion);  // until the player goes on

    // ---- Who presents it
    void UpdateAvatar();
    void OnAvatarLoaded();
    MotionController* Motions() const;
    void RequestMotion(std::uint32_t motion);
    Routine PlayMotion(std::uint32_t motion);

    // ---- The days, a page for each tab
    std::uint32_t LastDay() const;
    std::size_t WeekOf(std::uint32_t day) const;
    void ShowTab(std::size_t week);
    void ChangeTab(std::size_t week);
    void LetChooseTab(bool canChoose);
    void MakeCell();
    UIEventBonusItemCell* CellOf(std::uint32_t day) const;
    void OnClickTabs();
    void OnScreenTapped() { isTap = true; }

    Bound<SceneObject> createRoot{"createRoot"};
    Bound<Label> messageLabel{"messageLabel"}, titleLabel{"titleLabel", Absent};
    Bound<Typewriter> typeWriter{"typeWriter"};
    Bound<UIAvatarComponent> avatarComponent{"avatarComponent"};
    Setting<Vector3> avaterViewPosition{"avaterViewPosition"};
    BoundList<UIEventBonusItemCell> resultItemCells{"resultItemCells", 0};
    BoundList<Toggle> objTabRoots{"objTabRoots", 0};
    BoundList<Tween> tweenTabStarts{"tweenTabStarts", 0};
    Handler onScreenTapped_{"OnScreenTapped", this, &UIEventBonusWindow::OnScreenTapped, Absent};
    Handler onClickTabs_{"OnClickTabs", this, &UIEventBonusWindow::OnClickTabs, Absent};
    BackHandler onClickSkip_{"OnClickSkip", this, &UIEventBonusWindow::OnClickSkip};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::ChatWindow,
                        WindowIndex::OthersPopupMenuWindow, WindowIndex::JoinEliteDungeonWindow}};

    RoutineHandle production_, motion_;
    Norwend::Zoz::LoadHandle<Prefab> load_;
    Ref<SceneObject> layout_;  // the event's own
    Items nowEventItemDatas;
    Ptr<const Day> nowItemData;
    std::uint32_t noArrivalNumber = 0;
    std::size_t nowWeek = 0;
    bool isTap = false, isSkip = false, hasToday_ = false;
    bool isAvaterLoad = false, isLayoutLoad = false;
};
