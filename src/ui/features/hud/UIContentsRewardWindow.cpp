/*
 * Lists the season rewards the player can collect and sends him to the right place for each. When
 * shown, the window subscribes to the model and asks for the list; the answer arrives in
 * OnUpdateContentsReward, which draws the cells. A tap claims the reward from the server or, for
 * duels and the colosseum, opens their menu instead. A granted claim comes back through OnReward,
 * which opens the result window and asks for the list again.
 */
#include "UIContentsRewardWindow.h"

#include <set>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/TextOf.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/hud/ContentsRewardModel.h"
#include "ui/features/colosseum/SeasonRewardScene.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ContentsRewardModel;
using namespace Norwend::Zoz;

COMPONENT(UIContentsRewardCell);
COMPONENT(UIContentsRewardWindow);
COMPONENT(UIContentsRewardResultWindow);

// ---- One kind of content

static bool IsOfColosseum(RewardType type) {
    return type == RewardType::Duel || type == RewardType::Colosseum;
}

void UIContentsRewardCell::SetUp(const Info& info) {
    currentInfo = info;
    // The type's number is the index, so a type of value 2 turns on contentsTypes[2] and turns off
    // the others.
    for (std::size_t i = 0; i < contentsTypes.size(); ++i)
        contentsTypes[i].SetActive(i == static_cast<std::size_t>(info.Type));
    const bool has = info.Status == RewardStatus::HasReward;
    // At most one of these two is on: with a reward the type decides which, without one both are
    // off.
    claimRewardContents->SetActive(has && !IsOfColosseum(info.Type));
    checkRewardContents->SetActive(has && IsOfColosseum(info.Type));
    hasRewardEffect->SetActive(has);
    inactiveFilter->SetActive(!has);
    UIUtility::SetActive(rewardStatusLabel, !has);
    rewardStatusLabel->text =
        TextOf(info.Status == RewardStatus::Joined ? "DIC_CONTENTS_REWARD_RECEIVED" : "DIC_CONTENTS_REWARD_NOTJOIN");
}

// ---- All of them

void UIContentsRewardWindow::OnShown() {
    // Both subscriptions precede the request, so that even an immediate answer finds its listener.
    Follow(ContentsRewardModel::Get().OnUpdateContentsReward, &UIContentsRewardWindow::OnUpdateContentsReward);
    Follow(ContentsRewardModel::Get().OnRecieveGetContentsReward, &UIContentsRewardWindow::OnReward);
    // Hidden until the answer is there, or the list would be called empty before anybody knows.
    UIUtility::SetActive(emptyLabel, false);
    ContentsRewardModel::Get().RequestContentsRewardList();
}
void UIContentsRewardWindow::OnUpdateContentsReward() {
    auto rewards = ContentsRewardModel::Get().RewardArray;
    std::set<RewardType> listed{RewardType::None};  // what the server says comes before the tower's own two lines
    // insert reports false for a type already in the set, so only the first line of each type
    // stays, and None, put in beforehand, goes entirely: Duel, None, Colosseum, Duel becomes Duel,
    // Colosseum.
    std::erase_if(rewards, [&](const Info& info) { return !listed.insert(info.Type).second; });
    cells_.Show(rewardGrid, rewardCell, rewards, [this](UIContentsRewardCell& cell, const Info& info) {
        cell.SetUp(info);
        cell.OnTapCell = {this, &UIContentsRewardWindow::OnTapCell};
    });
    UIUtility::SetActive(emptyLabel, rewards.empty());
    ListPlace::StartUnlessSeen(*rewardScrollView);
}

void UIContentsRewardWindow::OnTapCell(const Info& info) {
    using Gates = ConditionalExpressionTableHelper;
    if (!IsOfColosseum(info.Type))
        return ContentsRewardModel::Get().RequestGetContentsReward(info.Type);
    const bool isDuel = info.Type == RewardType::Duel;
    // Only duels have this gate. The window stays open behind the message, since Close comes
    // later.
    if (isDuel && !Gates::IsConditionalExpression(Gates::CODE_DUEL_START))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMMENU_UNOPENED"));
    Close();
    UIColosseumMenu::OpenMenu(isDuel ? UIColosseumMenu::MenuType::Duel : UIColosseumMenu::MenuType::Colosseum);
}

void UIContentsRewardWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}

// A refusal never comes here.
void UIContentsRewardWindow::OnReward() {
    WindowManager::CreateAndOpen<UIContentsRewardResultWindow>(
        [](UIContentsRewardResultWindow& window) { window.PlaySeasonReward(); });
    ContentsRewardModel::Get().RequestContentsRewardList();  // it is claimed now
}

// ---- The result

void UIContentsRewardResultWindow::PlaySeasonReward() {
    scene->Play();
}
void UIContentsRewardResultWindow::OnClickPresentBox() {
    // The list beneath is closed as well, so that the present box takes the place of both windows.
    WindowManager::Close(WindowIndex::ContentsRewardWindow);
    WindowManager::CreateAndOpen(WindowIndex::PresentBoxWindow);
    Close();
}
