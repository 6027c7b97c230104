#include "UIAchievementWindow.h"

#include <algorithm>

#include "UIBeatGuideWindow.h"
#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/FirstSight.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/TextOf.h"
#include "models/Answer.h"
#include "models/ResultTexts.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/stack_item_struct.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ClaimedRow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAchievementWindow);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;
using Category = AchievementModel::TabCategory;
using Status = AchievementModel::AchievementItemStatus;

static constexpr Category kCategories[] = {Category::AllTab,    Category::BattleTab,    Category::CollectionTab,
                                           Category::GrowthTab, Category::HighLevelTab, Category::OtherTab};

static int CountUnReceipt(Category category) {
    const auto& entities = AchievementModel::Get().GetEntity(category);
    return static_cast<int>(std::count_if(entities.begin(), entities.end(),
                                          [](const auto& entity) { return entity->Status == Status::UnReceipt; }));
}

// ---- Opening and closing

void UIAchievementWindow::Open() {
    WindowBase::Open();
    PlaySE(Sound::SEID::WindowOpen);
    Model::Get().RequestParam();
    EndAutoReceipt();
    SelectMostUnReceiptBadgeTab();
}
void UIAchievementWindow::OnShown() {
    auto& model = Model::Get();
    Follow(model.OnRcvReward, &Me::UpdateTabBadge);
    Follow(model.OnRcvParam, &Me::OnRcvParam);
    Follow(model.OnRefusedReward, &Me::OnRefusedReward);
    Follow(model.OnRcvOverflowReward, &Me::OnInventoryOverflow);
    UpdateTabBadge();
}
void UIAchievementWindow::Close() {
    Model::Get().RequestUnReceipt();
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}
// As long as an acted scene goes on.
void UIAchievementWindow::TemporirityDisplay(bool show) {
    if (!show && autoReceipt_.IsRunning()) {
        EndAutoReceipt();
        ResetTable(false);
    }
    WindowBase::TemporirityDisplay(show);
}
void UIAchievementWindow::OnClickClose() {
    EndAutoReceipt();
    Close();
    OpenPreviousWindow();
}
void UIAchievementWindow::OnClickBeatGuide() {
    WindowManager::CreateAndOpen<UIBeatGuideWindow>([](UIBeatGuideWindow& window) { window.Setup(); },
                                                    WindowIndex::AchievementWindow);
}

// ---- Tabs

void UIAchievementWindow::UpdateTabBadge() {
    for (std::size_t i = 0; i < badges.size(); ++i)
        badges[i].SetNumber(CountUnReceipt(kCategories[i]));
    if (beatGuideBadge)
        beatGuideBadge->SetNumber(CountUnReceipt(Category::BeatGuide));
}
// The first kind that has something to claim. What waits in the beat guide belongs to none of them.
void UIAchievementWindow::SelectMostUnReceiptBadgeTab() {
    currentCategory_ = Category::AllTab;
    for (const auto category : {Category::BattleTab, Category::CollectionTab, Category::GrowthTab, Category::OtherTab,
                                Category::BeatGuide, Category::HighLevelTab})
        if (CountUnReceipt(category)) {
            currentCategory_ = category == Category::BeatGuide ? Category::AllTab : category;
            break;
        }
    for (std::size_t i = 0; i < tabs.size(); ++i)
        tabs[i].Set(kCategories[i] == currentCategory_, false);
    ResetTable(true);
}
void UIAchievementWindow::OnTapTab() {
    constexpr Vector3 kPressed{0.9f, 0.9f, 1};
    const auto tab = ChosenTab<std::size_t>(tabs);
    if (!tab)
        return;
    auto& swelling = TweenScale::Begin(tabs[*tab].GetObject(), 0.15f, Vector3::One());
    swelling.from = kPressed;
    currentCategory_ = kCategories[*tab];
    ResetTable(true);
}

// ---- The list: what can be claimed comes first

void UIAchievementWindow::ResetTable(bool fromStart) {
    std::vector<Entity> entities;
    for (const Entity& entity : Model::Get().GetEntity(currentCategory_))
        if (entity->Status != Status::None)
            entities.push_back(entity);
    std::sort(entities.begin(), entities.end(), [](const Entity& a, const Entity& b) {
        return std::pair(a->Status, a->Code) < std::pair(b->Status, b->Code);
    });
    UIUtility::SetActive(emptyLabel, entities.empty());
    WhyGrey::EnableButton(btnAutoReceipt, isAutoReceipt_ || CountUnReceipt(currentCategory_) > 0,
                          "DIC_ADVENTURE_GUIDE_UNRECEIVABLE_MESSAGE");
    rows_.Show(
        *tableView, scrollViewItemTemplate, entities,
        [this](Row& row, const Entity& entity) {
            ClaimedRow::Reset(row.GetObject());
            row.Initialize(entity, {this, &Me::NotifyReceipt});
        },
        fromStart);
}
void UIAchievementWindow::OnRcvParam() {
    UpdateTabBadge();
    if (!reposition_.IsRunning() && !autoReceipt_.IsRunning())
        ResetTable(false);
}

// ---- One reward

void UIAchievementWindow::NotifyReceipt(Row& row) {
    if (!ClaimedRow::RowsBelow(row.GetObject(), rows_.Cells()).empty())
        reposition_ = Start(Reposition(row));
}
Routine UIAchievementWindow::Reposition(Ref<Row> row) {
    blocker->SetActive(true);
    co_await Seconds(0.2f);
    ClaimedRow::SlideOut(row->GetObject(), 0.3f);
    co_await Seconds(0.05f);
    ClaimedRow::PullUp(row->GetObject(), ClaimedRow::RowsBelow(row->GetObject(), rows_.Cells()));
    co_await Seconds(0.22f);
    ResetTable(false);
    blocker->SetActive(false);
}

// It is as it was, and so is the list. A run ends with it.
void UIAchievementWindow::OnRefusedReward(std::uint32_t, std::uint32_t result) {
    reposition_.Stop();
    EndAutoReceipt();
    ResetTable(false);
    UpdateTabBadge();
    if (result != enum_result_state::error_inventory_limit_over)
        TellRefusal(result);
}
void UIAchievementWindow::OnInventoryOverflow() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ITEM_GET);
}

// ---- All of a tab, at double speed

void UIAchievementWindow::OnClickAutoReceipt() {
    SetAutoReceipt(!isAutoReceipt_);
    if (!isAutoReceipt_ || autoReceipt_.IsRunning())
        return;
    run_.Stop();
    run_ = WindowManager::GetInstance()->Start(Run());
}
void UIAchievementWindow::SetAutoReceipt(bool isOn) {
    isAutoReceipt_ = isOn;
    FirstSight::Begin(btnAutoReceipt->GetObject());
    labelAutoReceiptBtn->text = TextOf(isOn ? "DIC_CMN_CANCEL" : "DIC_ACHIVEMENT_BTN_AUTO_RECEIPT");
}
// Whatever ends it, the player reads what it has brought, once all of it is there and he can see it. So the window
// manager runs this and the claims: the window may be closed by then.
Routine UIAchievementWindow::Run() {
    autoReceipt_ = Start(AutoReceipt());
    co_await autoReceipt_;
    co_await claim_;
    co_await Until([this] { return !IsTemporarilyHidden(); });
    TellClaimed();
}
void UIAchievementWindow::TellClaimed() {
    if (const auto claimed = std::exchange(claimed_, {}); !claimed.empty())
        UISimpleGetItemWindow::Show(claimed, TextOf("DIC_CMN_REWARD"));
}
Routine UIAchievementWindow::AutoReceipt() {
    constexpr float kPause = 0.3f, kSlide = 0.7f;
    reposition_.Stop();
    blocker->SetActive(true);
    SetFast(true);
    for (;;) {
        ResetTable(true);
        co_await Seconds(kPause);
        const auto cells = rows_.Cells();
        const auto first = std::find_if(cells.begin(), cells.end(), [](const SceneObject* cell) {
            return cell->Get<Row>().GetEntity()->Status == Status::UnReceipt;
        });
        if (!isAutoReceipt_ || first == cells.end())
            break;
        auto& row = (*first)->Get<Row>();
        claim_ = WindowManager::GetInstance()->Start(Claim(row));
        if (!ClaimedRow::RowsBelow(row.GetObject(), cells).empty()) {
            ClaimedRow::SlideOut(row.GetObject(), kSlide / 4);
            co_await Seconds(kSlide);
        }
        co_await Until([this] { return !claim_.IsRunning() || !isAutoReceipt_; });
        if (!isAutoReceipt_)
            break;
    }
    autoReceipt_ = {};
    EndAutoReceipt();
    ResetTable(true);
}
Routine UIAchievementWindow::Claim(Ref<Row> row) {
    const auto answer = SendFor(
        &DispatcherClient::A2C_response_achievement_reward, [&](SenderClient&) { row->RequestReward(); },
        row->GetEntity()->Code);
    co_await answer;
    if (answer)
        for (const auto& item : std::get<std::vector<stack_item_struct>>(*answer))
            claimed_[item.itemcode] += item.count;
    else
        SetAutoReceipt(false);
}
void UIAchievementWindow::EndAutoReceipt() {
    SetFast(false);
    autoReceipt_.Stop();
    blocker->SetActive(false);
    SetAutoReceipt(false);
}
void UIAchievementWindow::SetFast(bool isFast) {
    if (std::exchange(isFast_, isFast) != isFast)
        Time::SetScale(isFast ? 2 : 1);
}
