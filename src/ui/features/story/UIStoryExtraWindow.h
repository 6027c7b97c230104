#pragma once
#include "models/story/StoryModel.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class TreasureChest;
class UIQuestRewards;

// The chest of a story, which can be opened once the story is over.
class UIStoryRewardCell : public NorwendBehaviour {
public:
    using Story = Norwend::Models::CharacterStoryInfo;
    Callback<const Story&> OnClickAction;
    void SetUp(const Story& info);

private:
    void OnClickReward() { OnClickAction(*story_); }
    Bound<Button> tresureBoxButton{"tresureBoxButton"};
    Bound<TreasureChest> chest{"chest"};
    Handler onClickReward_{"OnClickReward", this, &UIStoryRewardCell::OnClickReward, Absent};
    std::optional<Story> story_;
};

// What a story still has for the player: battles to win once more, and then its chest.
class UIStoryExtraWindow : public WindowBase {
public:
    using Story = UIStoryRewardCell::Story;
    static void OpenStoryExtraWindow(const Story& info);

private:
    using Model = Norwend::Models::StoryModel;
    void OnShown() override;
    void SetUp(const Story& info);
    void OnClickChest(const Story& info);
    void OnReward();
    void OnClickExecute();
    void OnClickClose() { Close(); }

    Bound<Label> descriptionLabel{"descriptionLabel"}, costLabel{"costLabel"}, countLabel{"countLabel"},
        maxCountLabel{"maxCountLabel"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Bound<UIStoryRewardCell> rewardCell{"rewardCell"};
    Bound<Button> executeButton{"executeButton"};
    Handler onClickExecute_{"OnClickExecute", this, &UIStoryExtraWindow::OnClickExecute, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoryExtraWindow::OnClickClose};
    std::optional<Story> story_;
};
