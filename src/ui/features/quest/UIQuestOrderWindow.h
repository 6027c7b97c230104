/*
 * Declares the window in which a quest is offered and answered. OpenQuestQrderWindow takes the
 * quest, its rewards and who offers it, and the private handlers receive the clicks on accepting,
 * rejecting and following. Result and BoardCode are public, so code outside the window can read
 * and set them, while the quest, its source and the state of the answer stay private.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Rows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIQuestHead;
class UIQuestRewards;

// Offers a quest to the player: what it takes, what it brings, and whether he wants to follow it at once.
class UIQuestOrderWindow : public WindowBase {
public:
    enum class QuestOrderType { Drama, As, Board };  // who offers it: a drama, the server, or a board
    using Rewards = NorwendData::List<NorwendData::QuestRewardData>;
    void OpenQuestQrderWindow(const NorwendData::QuestData& quest, const Rewards& rewards, QuestOrderType type);
    void SetLastInfoText(const std::string& text);
    bool Result = false;  // it was taken
    std::uint32_t BoardCode = 0;

private:
    // Being unscoped, its names belong to the class itself and turn into 0, 1 and 2 without a
    // cast, so their order matters wherever the number is used.
    enum QuestActiveType { Check, Active, NonActive };  // whether the player is asked to follow what he takes
    void OnShown() override;
    void Closed() override;
    void OnFieldMenuOpen() { Close(); }
    void Answer(bool isAccepted);
    void Remember(QuestActiveType type);
    void OnClickAccept();
    void OnClickReject();
    void OnClickActive();
    void OnClickNonActive();
    void OnClickActiveCheckBox();
    void OnClickExtendRewardButton();

    Bound<UIQuestHead> head{"head"};
    Bound<Label> descriptionLabel{"descriptionLabel"}, difficultyLabel{"difficultyLabel"},
        currentDifficultyLabel{"currentDifficultyLabel"}, lastInfoLabel{"lastInfoLabel"},
        rewardTypeLabel{"rewardTypeLabel"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Bound<Button> acceptButton{"acceptButton"}, extendQuestRewardButton{"extendQuestRewardButton"};
    Bound<SceneObject> power{"power", Absent};  // hidden where none is needed
    Bound<SceneObject> clearReward{"clearReward"}, orderLimitGo{"orderLimitGo"},
        currentDifficultyGo{"currentDifficultyGo"}, objActiveDialog{"objActiveDialog"},
        objActiveCheck{"objActiveCheck"};
    Setting<Color> exceededDifficultyColor{"exceededDifficultyColor"},
        notExceededDifficultyColor{"notExceededDifficultyColor"};
    // The strings are not checked against the methods by the compiler: renaming a method leaves
    // its string as it was, and a changed string still compiles.
    Handler onClickAccept_{"OnClickAccept", this, &UIQuestOrderWindow::OnClickAccept, Absent},
        onClickReject_{"OnClickReject", this, &UIQuestOrderWindow::OnClickReject},
        onClickActive_{"OnClickActive", this, &UIQuestOrderWindow::OnClickActive, Absent},
        onClickNonActive_{"OnClickNonActive", this, &UIQuestOrderWindow::OnClickNonActive, Absent},
        onClickCheck_{"OnClickActiveCheckBox", this, &UIQuestOrderWindow::OnClickActiveCheckBox, Absent},
        onClickExtend_{"OnClickExtendRewardButton", this, &UIQuestOrderWindow::OnClickExtendRewardButton, Absent};

    WhileShown screen_{this, {WindowIndex::Drama}};
    Ptr<const NorwendData::QuestData> questData_;
    QuestOrderType orderType_ = QuestOrderType::Drama;
    // Starts as true, so a window that has offered nothing yet doesn't count as one that still
    // waits for an answer.
    bool isAnswered_ = true;
};
