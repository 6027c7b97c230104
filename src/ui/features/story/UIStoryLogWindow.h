#pragma once
#include "models/story/StoryModel.h"
#include "ui/windows/WindowBase.h"

class Button;
class TreasureChest;
class UIRegulationTeamFormationIcon;
class UIStorySummary;

// Who may come to a battle of a story. The player may have to come nearer before he knows.
class UIStoryLogRegulationCell : public NorwendBehaviour {
public:
    void SetUpTeamFormation(std::uint64_t regulationId);  // 0: there is no such battle

private:
    BoundList<UIRegulationTeamFormationIcon> places{"places", 6};
    Bound<SceneObject> members{"members"}, hiddenLabel{"hiddenLabel"};
};

// All about a chapter: the player sees its scene again, goes on towards it, or takes its reward.
class UIStoryLogWindow : public WindowBase {
public:
    using Story = Norwend::Models::CharacterStoryInfo;
    static void OpenStoryLogWindow(const Story& info);

private:
    using StoryModel = Norwend::Models::StoryModel;
    void OnShown() override;
    void SetUp(const Story& info);
    void ShowButtons();
    void OnReceiveCharacterStoryReward();
    void OnClickReadLog();
    void OnClickProgress();
    void OnClickGetReward();
    void OnClickRestrictionDetailButton();
    void OnClickClose() { Close(); }

    Bound<UIStorySummary> summary{"summary"};
    Bound<TreasureChest> chest{"chest"};
    Bound<SceneObject> restrictionArea{"restrictionArea"}, readLogButton{"readLogButton"}, rewardButton{"rewardButton"};
    Bound<Button> progressButton{"progressButton"};
    BoundList<UIStoryLogRegulationCell> regulationcellList{"regulationcellList", 3};
    Handler onClickReadLog_{"OnClickReadLog", this, &UIStoryLogWindow::OnClickReadLog, Absent},
        onClickProgress_{"OnClickProgress", this, &UIStoryLogWindow::OnClickProgress, Absent},
        onClickReward_{"OnClickGetReward", this, &UIStoryLogWindow::OnClickGetReward, Absent},
        onClickRestriction_{"OnClickRestrictionDetailButton", this, &UIStoryLogWindow::OnClickRestrictionDetailButton,
                            Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoryLogWindow::OnClickClose};
    std::optional<Story> story_;
};
