#pragma once
#include "core/NorwendBehaviour.h"

class Button;
class Label;
class ProgressBar;
class UIRewardView;

// An achievement in a list: how far the player has come, what it is worth, and the button that fetches that.
class AchievementRow : public NorwendBehaviour {
protected:
    enum class State { Running, UnReceipt, Receipt };
    struct Reward {
        std::uint64_t itemCode = 0;
        std::uint32_t count = 0;
    };
    void Show(const std::string& text, const Reward& reward);
    void ShowState(State state, std::uint64_t count, std::uint64_t goal);
    void PlayReceipt();  // over the button

private:
    virtual void OnClickReward() = 0;

    Bound<Label> achievementLabel{"achievementLabel"}, progressLabel{"progressLabel"}, receiptLabel{"receiptLabel"};
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<Button> receiptButton{"receiptButton"};
    Bound<UIRewardView> rewardView{"rewardView"};
    Handler onClickReward_{"OnClickReward", this, &AchievementRow::OnClickReward};
    std::uint64_t rewardItemCode_ = 0;
};
