#pragma once
#include "core/WindowIndex.h"
#include "engine/Callback.h"
#include "models/hud/ContentsRewards.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class SeasonRewardScene;

// What a season of one kind of content has brought the player.
class UIContentsRewardCell : public NorwendBehaviour {
public:
    using Info = Norwend::Zoz::ContentsRewardInfo;
    void SetUp(const Info& info);
    Callback<const Info&> OnTapCell;

private:
    void OnTapButton() { OnTapCell(*currentInfo); }
    BoundList<SceneObject> contentsTypes{"contentsTypes", 7};  // what it is called and looks like, by RewardType
    // What waits is claimed here, or in the colosseum's menu.
    Bound<SceneObject> claimRewardContents{"claimRewardContents"}, checkRewardContents{"checkRewardContents"},
        hasRewardEffect{"hasRewardEffect"};
    Bound<Label> rewardStatusLabel{"rewardStatusLabel"};
    Bound<SceneObject> inactiveFilter{"inactiveFilter"};
    Handler onTapButton_{"OnTapButton", this, &UIContentsRewardCell::OnTapButton};
    std::optional<Info> currentInfo;
};

// The rewards that seasons of duels, towers and the like have left for the player.
class UIContentsRewardWindow : public WindowBase {
private:
    using Info = UIContentsRewardCell::Info;
    void OnShown() override;
    void OnUpdateContentsReward();
    void OnTapCell(const Info& info);
    void OnReward();
    void OnClickClose();

    Template<UIContentsRewardCell> rewardCell{"rewardCell"};
    Bound<SceneObject> rewardGrid{"rewardGrid"}, emptyLabel{"emptyLabel"};
    Bound<ScrollView> rewardScrollView{"rewardScrollView"};
    BackHandler onClickClose_{"OnClickClose", this, &UIContentsRewardWindow::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow, FieldMenuPart::SwitchHomeButton,
         FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};
    CellList<UIContentsRewardCell> cells_;
};

// One of them has been claimed, and lies among the presents.
class UIContentsRewardResultWindow : public WindowBase {
public:
    void PlaySeasonReward();

private:
    void OnClickClose() { Close(); }
    void OnClickPresentBox();
    Bound<SeasonRewardScene> scene{"scene"};
    Handler onClickPresentBox_{"OnClickPresentBox", this, &UIContentsRewardResultWindow::OnClickPresentBox};
    BackHandler onClickClose_{"OnClickClose", this, &UIContentsRewardResultWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::ContentsRewardWindow}};
};
