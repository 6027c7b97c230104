#include "UIEventAchievementWindow.h"

#include <algorithm>

#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/EARewardData.h"
#include "masterdata/EAScheduleData.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/ClaimedRow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIEventAchievementScrollViewItem);
COMPONENT(UIEventAchievementWindow);

using Norwend::Models::EventAchievementModel;
using Norwend::Zoz::TextOf;

// ---- One achievement

void UIEventAchievementScrollViewItem::Initialize(const Entity& entity) {
    entity_ = entity;
    const auto& rewards = entity.rewards;
    Show(entity.achivement.description.Str(),
         rewards.empty() ? Reward() : Reward{rewards[0].itemCode, rewards[0].count});
    ShowState(entity.NowChallenging() ? State::Running
              : entity.CanRecipt()    ? State::UnReceipt
                                      : State::Receipt,
              entity.baseStruct.count, entity.achivement.clearCount);
}
void UIEventAchievementScrollViewItem::SetReceipt() {
    ShowState(State::Receipt, entity_.baseStruct.count, entity_.achivement.clearCount);
    PlayReceipt();
}
void UIEventAchievementScrollViewItem::OnClickReward() {
    EventAchievementModel::Get().RequestEAReward(entity_.achivement.eventCode, {entity_.achivement.code}, false);
}

// ---- Those of the event

void UIEventAchievementWindow::Open() {
    WindowBase::Open();
    PlaySE(Sound::SEID::WindowOpen);
}
void UIEventAchievementWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}
void UIEventAchievementWindow::OnShown() {
    auto& model = EventAchievementModel::Get();
    Follow(model.OnRequestReceiveReward, &Me::OnRequestReceiveReward);
    Follow(model.OnReceivedReward, &Me::OnReceivedReward);
    Follow(model.OnReceivedRewardSingle, &Me::OnReceivedRewardSingle);
    Follow(model.OnReceivedRewardMulti, &Me::OnReceivedRewardMulti);
}

void UIEventAchievementWindow::Setup(std::uint32_t code) {
    eventCode_ = code;
    UIUtility::SetLabelText(eventLabel, "");  // it may have ended while its list was open
    for (const auto& schedule : EventAchievementModel::GetNowOpenSchdule())
        if (schedule.code == code)
            UIUtility::SetLabelText(eventLabel, schedule.description.Str());
    reposition_.Stop();
    blocker->SetActive(false);
    ShowList(true);
}
// What can be claimed comes first, what has been claimed last.
void UIEventAchievementWindow::ShowList(bool fromStart) {
    const auto& model = EventAchievementModel::Get();
    auto entities = model.GetEntities(eventCode_);
    std::sort(entities.begin(), entities.end(), [](const auto& a, const auto& b) {
        return std::pair(a.SortOrder(), a.achivement.code) < std::pair(b.SortOrder(), b.achivement.code);
    });
    WhyGrey::EnableButton(allReceiptButton, model.HasRecipt(eventCode_), "DIC_ADVENTURE_GUIDE_UNRECEIVABLE_MESSAGE");
    rows_.Show(
        *tableView, scrollViewItemTemplate, entities,
        [](Row& row, const Row::Entity& entity) {
            ClaimedRow::Reset(row.GetObject());
            row.Initialize(entity);
        },
        fromStart);
}

// ---- Rewards

void UIEventAchievementWindow::OnReceivedRewardSingle(std::uint32_t eventCode, std::uint64_t code) {
    if (eventCode != eventCode_)
        return;
    const auto cells = rows_.Cells();
    const auto cell = std::find_if(cells.begin(), cells.end(),
                                   [=](const SceneObject* one) { return one->Get<Row>().AchivementCode() == code; });
    if (cell == cells.end())
        return ShowList(false);
    reposition_ = Start(Reposition((*cell)->Get<Row>()));
}
Routine UIEventAchievementWindow::Reposition(Ref<Row> row) {
    blocker->SetActive(true);
    row->SetReceipt();
    co_await Seconds(0.2f);
    if (const auto below = ClaimedRow::RowsBelow(row->GetObject(), rows_.Cells()); !below.empty()) {
        ClaimedRow::SlideOut(row->GetObject(), 0.3f);
        co_await Seconds(0.1f);
        ClaimedRow::PullUp(row->GetObject(), below);
        co_await Seconds(0.25f);
    }
    ShowList(false);
    blocker->SetActive(false);
}

void UIEventAchievementWindow::OnClickReceiptAll() {
    std::vector<std::uint64_t> codes;
    for (const auto& entity : EventAchievementModel::Get().GetEntities(eventCode_))
        if (entity.CanRecipt())
            codes.push_back(entity.achivement.code);
    if (!codes.empty())
        EventAchievementModel::Get().RequestEAReward(eventCode_, codes, true);
}
void UIEventAchievementWindow::OnReceivedRewardMulti(std::uint32_t eventCode, std::vector<std::uint64_t> codes) {
    CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_PRESENT_BOX_RECEIVED_MESSAGE_FORMAT"), codes.size()));
    if (eventCode == eventCode_)
        ShowList(false);
}
