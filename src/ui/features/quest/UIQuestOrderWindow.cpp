/*
 * Offers a quest to the player and sees that the offer gets one answer. OpenQuestQrderWindow
 * settles any earlier offer, then fills the window; after that, accepting or closing leads to
 * Answer, which sends what the kind of offer calls for. Accepting goes on to whether the quest is
 * followed at once, by the player's setting or by a dialog. The quest is held by pointer and read
 * until the window closes, so its row has to live that long.
 */
#include "UIQuestOrderWindow.h"

#include <algorithm>

#include "UIQuestExtendRewardWindow.h"
#include "UIQuestHead.h"
#include "UIQuestRewards.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIQuestOrderWindow);

static std::uint32_t PartyPower() {
    const auto team = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam();
    // Without an active team the strength counts as 0.
    return team ? BattlePowerUtility::GetPartyBattlePower(team) : 0;
}

void UIQuestOrderWindow::OpenQuestQrderWindow(const NorwendData::QuestData& quest, const Rewards& questRewards,
                                              QuestOrderType type) {
    // Must come first, since it still reads the quest and type of the former offer, which the next
    // lines overwrite.
    Answer(false);  // whatever was offered before
    questData_ = &quest;
    orderType_ = type;
    isAnswered_ = Result = false;
    // Cleared for each offer, so a code set before this call is lost.
    BoardCode = 0;
    head->Setup(quest);
    descriptionLabel->text = QuestTexts::Description(quest);
    SetLastInfoText(TextOf("DIC_QUEST_ORDER_CONFIRM"));

    const std::uint32_t owned = PartyPower(), needed = QuestTableHelper::GetDifficulty(quest);
    UIUtility::SetActive(power, needed != 0);
    currentDifficultyLabel->text = AmountText(owned);
    difficultyLabel->text = QuestTexts::Difficulty(quest);
    // Equal strength does not count as exceeding: with 5000 needed, 5000 owned gets the one colour
    // and 5001 the other.
    difficultyLabel->color = needed < owned ? exceededDifficultyColor : notExceededDifficultyColor;

    // One reward with a group is enough for the heading to speak of a choice.
    const bool isChoice =
        std::any_of(questRewards.begin(), questRewards.end(), [](const auto& reward) { return reward.group != 0; });
    rewardTypeLabel->text = TextOf(isChoice ? "DIC_QUEST_CLEAR_SELECTED_REWARD" : "DIC_QUEST_CLEAR_REWARD");
    rewards->Setup(questRewards);
    UIUtility::SetActive(clearReward, !questRewards.empty());
    UIUtility::SetActive(extendQuestRewardButton, quest.itemextendRewardCode != 0);

    // With no room for another quest, the notice of the limit takes the place of the closing text
    // and the player's own strength, and accepting is disabled.
    const bool hasRoom = QuestModel::Get().IsQuestOder(quest.code);
    UIUtility::EnableButton(acceptButton, hasRoom);
    UIUtility::SetActive(orderLimitGo, !hasRoom);
    UIUtility::SetActive(lastInfoLabel, hasRoom);
    UIUtility::SetActive(currentDifficultyGo, hasRoom);
    UIUtility::SetActive(objActiveDialog, false);
    UIUtility::SetActive(objActiveCheck, false);
    FieldManager::ForceSelfMoveStop(false);
}
void UIQuestOrderWindow::SetLastInfoText(const std::string& text) {
    lastInfoLabel->text = text;
}

void UIQuestOrderWindow::OnShown() {
    WindowBase::OnShown();
    Follow(WindowManager::GetInstance()->OnFieldMenuOpen, &UIQuestOrderWindow::OnFieldMenuOpen);
    WindowManager::Close(WindowIndex::ChatWindow);
}
void UIQuestOrderWindow::Closed() {
    // Counts as declining only if nothing was answered before; after an acceptance this does
    // nothing.
    Answer(false);
    WindowBase::Closed();
}

// ---- The answer

// Whoever offers it hears one answer, also of a window that somebody else closes.
void UIQuestOrderWindow::Answer(bool isAccepted) {
    // Marks the offer as answered and tests the old mark in one step, so later calls send nothing
    // and leave Result as it was.
    if (std::exchange(isAnswered_, true))
        return;
    constexpr std::uint32_t kAccepted = 0, kDeclined = 1;
    Result = isAccepted;
    auto& quests = QuestModel::Get();
    // Only this type is told of a refusal as well; for the others, declining sends nothing.
    if (orderType_ == QuestOrderType::As)
        quests.SendReplyQuestOder(questData_->code, isAccepted ? kAccepted : kDeclined);
    else if (isAccepted && orderType_ == QuestOrderType::Board)
        quests.SendQuestBoardOrder(BoardCode, 0);
    else if (isAccepted)
        quests.SendOrderQuestRequest(questData_->code);
}
void UIQuestOrderWindow::OnClickAccept() {
    // Sent before the question about following, so closing the dialog that may come next does not
    // take the acceptance back.
    Answer(true);
    const int choice = Config::GetGameConfig().QuestOrderActiveType.value();
    // Board quests are followed whatever the setting says. With Check, a quest with forceOrder is
    // followed unasked, while others bring up the dialog.
    if (orderType_ == QuestOrderType::Board || choice == Active || (choice == Check && questData_->forceOrder))
        OnClickActive();
    else if (choice == NonActive)
        OnClickNonActive();
    else
        UIUtility::SetActive(objActiveDialog, true);
}
void UIQuestOrderWindow::OnClickReject() {
    // Sends nothing itself; the refusal goes out through Closed.
    Close();
}

// ---- Whether he follows it

void UIQuestOrderWindow::Remember(QuestActiveType type) {
    // The choice becomes the lasting setting only if the box is ticked, and each new offer starts
    // with it unticked.
    if (objActiveCheck->IsActive())
        Config::GetGameConfig().QuestOrderActiveType.SetValue(type);
}
void UIQuestOrderWindow::OnClickActive() {
    Remember(Active);
    QuestAutoMove::FollowNewQuest(*questData_, orderType_ == QuestOrderType::As);
    Close();
}
void UIQuestOrderWindow::OnClickNonActive() {
    Remember(NonActive);
    Close();
}
void UIQuestOrderWindow::OnClickActiveCheckBox() {
    UIUtility::SetActive(objActiveCheck, !objActiveCheck->IsActive());
}
void UIQuestOrderWindow::OnClickExtendRewardButton() {
    UIQuestExtendRewardWindow::OpenQuestExtendRewardWindow(*questData_);
}
