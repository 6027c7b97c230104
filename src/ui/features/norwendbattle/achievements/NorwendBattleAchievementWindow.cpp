#include "NorwendBattleAchievementWindow.h"

#include <algorithm>

#include "NorwendBattleAchievementDetailWindow.h"
#include "NorwendBattleAchievementReceiptWindow.h"
#include "UINorwendBattleAchievementStatisticsMenu.h"
#include "core/NetworkManager.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/KVBAchievementData.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_result_state.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::TellRefusal;
using Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UINorwendBattleAchievementListCell);
COMPONENT(NorwendBattleAchievementWindow);

// ---- One of them

void UINorwendBattleAchievementListCell::Setup(const Info& info, const Callback<const Info&>& onClick) {
    info_ = info;
    onClick_ = onClick;
    badgeController->SetVisible(info.ExistReceiveReward);
    UIUtility::SetActive(receiveObj, info.ExistReceiveReward);
    const auto& steps = info.RewardDataList;  // the lowest first
    UIUtility::SetActive(rewardStackedItemSprite, false);
    if (steps.empty())
        return;
    const std::uint64_t count = info.CurrentCount, most = steps.back()->clearValue;
    const auto next =
        std::find_if(steps.begin(), steps.end(), [=](const auto& step) { return step->clearValue > count; });
    achievementLabel->text = info.AchievementData->name.Str();
    descriptionLabel->text = info.AchievementData->description.Str();
    currentCountLabel->text = AmountText(count);
    totalCountLabel->text = AmountText(most);
    progressBar->SetValue(most ? std::min(1.0f, static_cast<float>(count) / static_cast<float>(most)) : 0);
    if (next != steps.end())
        UIUtility::SetSprite(rewardStackedItemSprite, (*next)->displayRewardIcon.Str(), true);
    nextClearLabel->text = FormatText(TextOf("DIC_KVB_ACHIEVEMENT_MENU_ITEM_NEXT_CLEAR_FORMAT"),
                                      next == steps.end() ? "---" : AmountText((*next)->clearValue - count));
}

// ---- All of them

void NorwendBattleAchievementWindow::Open() {
    WindowBase::Open();
    ::ShowTab(tabs, Weapon);
    currentTab_ = Weapon;
    ShowTab(true);
}
void NorwendBattleAchievementWindow::OnShown() {
    auto& model = Model::Get();
    Follow(model.onRecvAchievementUpdated, &Me::RecvAchievementUpdated);
    model.onRecvBadgeListUpdated = {this, [this] { recvBadgeListRes = true; }};
    recvBadgeListRes = true;
    RecvAchievementUpdated();
}
void NorwendBattleAchievementWindow::OnHidden() {
    Model::Get().onRecvBadgeListUpdated = {};
}

void NorwendBattleAchievementWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<Tab>(tabs)) {
        currentTab_ = *tab;
        ShowTab(true);
    }
}
void NorwendBattleAchievementWindow::ShowTab(bool fromStart) {
    const auto& model = Model::Get();
    const bool isRecord = currentTab_ == Statistics;
    UIUtility::SetActive(AchievementListRoot, !isRecord);
    UIUtility::SetActive(statisticsMenu, isRecord);
    if (isRecord)
        return statisticsMenu->Setup(model.GameDetailDatas);
    const auto& list = currentTab_ == Weapon   ? model.WeaponAchievementInfoList
                       : currentTab_ == Combat ? model.CombatAchievementInfoList
                                               : model.EventAchievementInfoList;
    rows_.Show(
        *tableView, achievementCellTemplate, list,
        [this](UINorwendBattleAchievementListCell& cell, const Info& info) {
            cell.Setup(info, {this, &Me::OnClickAchievement});
        },
        fromStart);
}
void NorwendBattleAchievementWindow::RecvAchievementUpdated() {
    const auto& model = Model::Get();
    recvAchievementRes = true;
    rewardBadges[Weapon].SetVisible(model.ExistWeaponAchievementReward());
    rewardBadges[Combat].SetVisible(model.ExistCombatAchievementReward());
    rewardBadges[Event].SetVisible(model.ExistEventAchievement());
    ShowTab(false);
}

// ---- Rewards

void NorwendBattleAchievementWindow::OnClickAchievement(const Info& info) {
    if (info.ExistReceiveReward)
        Start(Claim(info.AchievementData->baseCode));
    else
        WindowManager::CreateAndOpen<NorwendBattleAchievementDetailWindow>(
            [info](NorwendBattleAchievementDetailWindow& window) { window.Setup(info); });
}
Routine NorwendBattleAchievementWindow::Claim(std::uint64_t baseCode) {
    const auto answer = Model::ClaimAchievement(baseCode);
    co_await answer;
    if (answer.Worked())
        RecvGetAchievement(std::get<0>(*answer));
}
void NorwendBattleAchievementWindow::RecvGetAchievement(const std::vector<Received>& rewards) {
    if (rewards.empty()) {  // he has it by now, or never will
        TellRefusal(enum_result_state::error_not_award);
        return Model::Get().RequestAchievementDetail();
    }
    Rewards known;
    for (const Received& reward : rewards)
        if (const auto row = NorwendBattleTableHelper::GetAchievementRewardData(reward.basecode, reward.clear_value))
            known.push_back(row);
    if (!known.empty())
        Start(ShowReceipt(known));
}
// Once it is known what the player has now.
Routine NorwendBattleAchievementWindow::ShowReceipt(Rewards rewards) {
    if (!NetworkManager::ExistSender())
        co_return;
    const bool hasBadge = std::ranges::any_of(rewards, [](const auto& reward) { return reward->rewardBadgeCode != 0; });
    recvAchievementRes = false;
    recvBadgeListRes = !hasBadge;
    Model::Get().RequestAchievementDetail();
    if (hasBadge)
        Model::RequestUserData();
    waiting_.Begin();
    co_await Until([this] { return recvAchievementRes && recvBadgeListRes; }, AnswerLimit::kSeconds);
    waiting_.End();
    const WindowManager::WindowAction<NorwendBattleAchievementReceiptWindow> show(
        [rewards](NorwendBattleAchievementReceiptWindow& window) { window.Setup(rewards); });
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleAchievementReceiptWindow, {}, show);
}
