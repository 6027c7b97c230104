/*
 * Declares the window for a single goal. It is opened through the static method, which hands the
 * goal to the private SetUp; the button handlers rely on goal_, so SetUp has to come before any
 * touch.
 */
#pragma once
#include "models/guide/AdventurerGuideInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class TreasureChest;
class UIIcon;
class UIQuestRewards;

// All about one goal of the guide, with the way to where it is met.
class UIAdventurerGuideDetailWindow : public WindowBase {
public:
    using Goal = Norwend::Models::AdventurerGuideInfo;
    static void OpenAdventurerGuideDetailWindow(const Shared<Goal>& goal);

private:
    void SetUp(const Shared<Goal>& goal);
    void OnShown() override;
    Routine WatchGoal();
    void OnUpdateAdventurerInfo(Goal& goal);
    void UpdateRewards();
    void AutoNavigation() const;
    void OnClickBountyButton();
    void OnClickTransition();
    void OnClickClose() { Close(); }

    Bound<UIIcon> icon{"icon"};
    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<ScrollView> descriptionScrollView{"descriptionScrollView"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Bound<TreasureChest> chest{"chest"};
    Bound<Button> bountyButton{"bountyButton"}, transitionButton{"transitionButton"};
    using Me = UIAdventurerGuideDetailWindow;
    Handler onClickBounty_{"OnClickBountyButton", this, &Me::OnClickBountyButton, Absent},
        onClickTransition_{"OnClickTransition", this, &Me::OnClickTransition, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Null until SetUp has run. Afterwards it may be exchanged for a newer object, but one of the
    // same goal, so compare codes rather than pointers.
    Shared<Goal> goal_;
};
