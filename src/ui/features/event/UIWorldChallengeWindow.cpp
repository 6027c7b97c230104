#include "UIWorldChallengeWindow.h"

#include "core/assets/ResourcesManager.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/StackBoostItem.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldChallengeData.h"
#include "masterdata/WorldChallengeRewardData.h"
#include "masterdata/lookups/Items.h"
#include "models/event/EventRequests.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWorldChallengeCell);
COMPONENT(WorldChallengeBg);
COMPONENT(UIWorldChallengeWindow);

using namespace Norwend::Zoz;
using Norwend::EffectID;

// ---- A reward

void UIWorldChallengeCell::Setup(Data data, bool isReached, const Color& gaugeColor) {
    data_ = data;
    isAnimEnd = false;
    labelCount->text = FormatText(TextOf("DIC_WORLDCHALLENGE_ITEM_COUNT"), data->itemCount);
    labelScore->text = AmountText(data->score);
    labelName->text = data->pickupName.Str();
    const auto boost = StackedItemBoostTableHelper::GetStackBoostItem(data->itemboostCode);
    labelNameBuff->text = boost ? boost->description.Str() : "";
    UIUtility::SetActive(objStamp, isReached);
    UIUtility::SetActive(objGauge, isReached);
    UIUtility::SetActive(objGaugeBack, !isReached);
    gaugeSprite->color = gaugeColor;
    const auto item = ItemTableHelper::GetItemData(data->itemCode, true);
    UIUtility::SetActive(iconItem, static_cast<bool>(item));
    if (item)
        iconItem->Setup(item);
}
void UIWorldChallengeCell::PlayEffect() {
    constexpr int kStamp = 60001541;
    stampEffect->Play(kStamp);
    gaugeEffect->Play(EffectID::WorldChallengeGageEffect);
    UIUtility::SetActive(objStamp, true);
}
void UIWorldChallengeCell::EndEffect() {
    UIUtility::SetActive(objStamp, true);
    UIUtility::SetActive(objGauge, true);
    UIUtility::SetActive(objGaugeBack, false);
}
void UIWorldChallengeCell::OnClickMine() {
    if (!isAnimEnd)
        return;
    onDetails();
    ItemDetails::OpenAsReward(ItemTableHelper::GetItemData(data_->itemCode, true), static_cast<int>(data_->itemCount));
}

// ---- The scores that the player has seen: groups of a challenge's code and one score for each view

using SeenScores = std::vector<std::uint64_t>;
static constexpr std::size_t kGroup = 4;

static SeenScores ReadSeenScores() {
    const std::string text = Config::GetGameConfig().WorldChallengeJson.value();
    SeenScores scores;
    for (const std::string_view part : SplitText(text, ','))
        if (const auto number = ParseNumber<std::uint64_t>(part))
            scores.push_back(*number);
        else
            return {};
    return scores.size() % kGroup ? SeenScores() : scores;
}
// What he saw last, which is replaced.
static std::uint64_t ExchangeSeenScore(std::uint32_t challenge, int view, std::uint64_t score) {
    SeenScores scores = ReadSeenScores();
    std::size_t group = scores.size();
    for (std::size_t i = 0; i < scores.size(); i += kGroup)
        if (scores[i] == challenge)
            group = i;
    if (group == scores.size())
        scores.insert(scores.end(), {challenge, 0, 0, 0});
    const std::uint64_t before = std::exchange(scores[group + 1 + static_cast<std::size_t>(view)], score);
    std::string text;
    for (const std::uint64_t number : scores)
        text += (text.empty() ? "" : ",") + std::to_string(number);
    Config::GetGameConfig().WorldChallengeJson.SetValue(text);
    return before;
}

// ---- The window

void UIWorldChallengeWindow::Show(std::uint32_t challengeCode) {
    WindowManager::CreateAndOpen<UIWorldChallengeWindow>(
        [=](UIWorldChallengeWindow& window) { window.Setup(challengeCode); });
}

void UIWorldChallengeWindow::Setup(std::uint32_t challengeCode) {
    OnHidden();
    dataCode = challengeCode;
    labelScore->text = "0";
    scrollView->SetEnabled(false);
    baseData = Tables().PartialData->WorldChallengeTable.Find(challengeCode);
    if (!baseData)
        return Close();
    labelName->text = baseData->name.Str();
    const DateTime end = ToLocalTime(baseData->endTime);
    labelEndAt->text = IsEndless(baseData->endTime)
                           ? ""
                           : FormatText(TextOf("DIC_WORLDCHALLENGE_ENDAT"), end.Year(), end.Month(), end.Day());
    viewType = RewardCode(mine) ? mine : RewardCode(world) ? world : allworld;
    for (int i = 0; i < kViews; ++i) {
        auto& button = viewButtons[static_cast<std::size_t>(i)];
        UIUtility::SetActive(button, RewardCode(i) != 0);
        UIButtonExtentions::ShowChosen(button, i == viewType);
    }
    Start(LoadScores(challengeCode));
}
Routine UIWorldChallengeWindow::LoadScores(std::uint32_t challengeCode) {
    const auto answer = Norwend::Models::EventRequests::AskWorldChallenge(challengeCode);
    co_await answer;
    if (!answer.Worked())
        co_return;
    const auto& [code, mine, world, all] = *answer;
    OnRecvWorldChallengeInfo(code, mine, world, all);
}
std::uint32_t UIWorldChallengeWindow::RewardCode(int view) const {
    return view == mine    ? baseData->myRewardCode
           : view == world ? baseData->worldRewardCode
                           : baseData->allWorldRewardCode;
}
void UIWorldChallengeWindow::OnHidden() {
    production_.Stop();
    isInitialize = isEnd_ = false;
    DeleteCells();
    UIUtility::DeleteObject(objTemplate);
    objTemplate = nullptr;
}

void UIWorldChallengeWindow::OnRecvWorldChallengeInfo(std::uint32_t code, std::uint64_t userScore,
                                                      std::uint64_t worldScore, std::uint64_t totalScore) {
    if (code != dataCode || isInitialize)
        return;
    isInitialize = true;
    scores_ = {userScore, worldScore, totalScore};
    Game::NewResources::ResourcesManager::GetInstance().LoadWorldChallengeBgTemplate(
        code, Callback<Shared<Prefab>>(this, [this, code](Shared<Prefab> ground) {
            if (!isInitialize || code != dataCode)
                return;
            if (ground && !objTemplate)
                objTemplate = ground->Make(*rootTemplateObj);
            ChangeViewType(viewType);
        }));
}

void UIWorldChallengeWindow::ChangeViewType(int type) {
    viewType = type;
    UIUtility::SetActive(clearEffect, false);
    if (const auto* ground = objTemplate ? objTemplate->FindBelow<WorldChallengeBg>() : nullptr)
        for (std::size_t i = 0; i < ground->views.size(); ++i)
            ground->views[i].SetActive(static_cast<int>(i) == type);
    for (int i = 0; i < kViews; ++i)
        UIButtonExtentions::ShowChosen(viewButtons[static_cast<std::size_t>(i)], i == type);
    viewScore = std::min(scores_[static_cast<std::size_t>(type)], baseData->maxScore);
    const std::uint64_t seen = ExchangeSeenScore(dataCode, type, viewScore);
    MakeCells(seen);
    MoveScroll(rewardCountSave);
    scrollView->SetEnabled(false);
    isEnd_ = false;
    production_.Stop();
    production_ = Start(Produce(seen != viewScore));
}
void UIWorldChallengeWindow::MakeCells(std::uint64_t savedScore) {
    DeleteCells();
    const auto rows = AllRows(Tables().PartialData->WorldChallengeRewardTable,
                              &NorwendData::WorldChallengeRewardData::code, RewardCode(viewType));
    const auto color = static_cast<std::size_t>(viewType);
    float x = 0;
    for (const auto& row : rows) {
        auto& cell = *UIUtility::Instantiate(scrollRootObj, scrollTemplateObj);
        cell.GetObject().SetActive(true);
        cell.Setup(row, savedScore >= row->score, color < viewColors->size() ? viewColors->at(color) : Color::White());
        cell.onDetails = {this, [this] { UIUtility::SetActive(clearEffect, false); }};
        cell.GetObject().SetLocalPosition({x, 0, 0});
        x += scrollCellSizeX;
        rewardCountNow += viewScore >= row->score;
        rewardCountSave += savedScore >= row->score;
        itemDatas.emplace_back(cell);
    }
}
void UIWorldChallengeWindow::DeleteCells() {
    UIUtility::DeleteObjects(itemDatas);
    rewardCountNow = rewardCountSave = 0;
}

// ---- What has been reached since

void UIWorldChallengeWindow::ShowScore(std::uint64_t score) {
    labelScore->text = AmountText(score);
}
Routine UIWorldChallengeWindow::Produce(bool countsUp) {
    for (float time = 0; countsUp && time < countUpTime; time += Time::Delta()) {
        ShowScore(static_cast<std::uint64_t>(static_cast<double>(viewScore) * static_cast<double>(time / countUpTime)));
        co_await NextFrame();
    }
    ShowScore(viewScore);
    const int first = rewardCountSave;
    while (rewardCountSave < rewardCountNow) {
        const auto cell = itemDatas[static_cast<std::size_t>(rewardCountSave++)];
        if (rewardCountSave > first + 1)  // the strip goes along from the second one on
            MoveScroll(rewardCountSave);
        cell->PlayEffect();
        co_await Seconds(stampTime);
        cell->EndEffect();
    }
    if (first < rewardCountNow && rewardCountNow == std::ssize(itemDatas)) {
        UIUtility::SetActive(clearEffect, true);
        clearEffect->Play(EffectID::WorldChallengeClearEffect);
    }
    Finish();
}
void UIWorldChallengeWindow::Finish() {
    for (const auto& cell : itemDatas)
        cell->isAnimEnd = true;
    scrollView->SetEnabled(true);
    isEnd_ = true;
}
void UIWorldChallengeWindow::OnClickSkipButton() {
    if (itemDatas.empty() || isEnd_)
        return;
    production_.Stop();
    for (int i = 0; i < rewardCountNow; ++i)
        itemDatas[static_cast<std::size_t>(i)]->EndEffect();
    rewardCountSave = rewardCountNow;
    MoveScroll(rewardCountNow);
    ShowScore(viewScore);
    Finish();
}

// ---- The strip. A short one begins at its left end, too.

int UIWorldChallengeWindow::CorrectionCount(int count) const {
    const int last = static_cast<int>(itemDatas.size()) - scrollViewMoveOffset - 1;
    return std::clamp(count - scrollViewMoveOffset, 0, std::max(last, 0));
}
void UIWorldChallengeWindow::MoveScroll(int count) {
    auto& panel = scrollView->GetPanel();
    const float way = scrollCellSizeX * static_cast<float>(CorrectionCount(count));
    const Vector3 place = panel.GetObject().LocalPosition();
    panel.GetObject().SetLocalPosition({scrollPosX - way, place.y, place.z});
    panel.clipOffset = Vector2{way, panel.clipOffset->y};
}
void UIWorldChallengeWindow::OnClickScrollResetButton() {
    scrollView->DisableSpring();
    MoveScroll(rewardCountNow);
}
void UIWorldChallengeWindow::OnFrame() {
    const float there = scrollPosX - scrollCellSizeX * static_cast<float>(CorrectionCount(rewardCountNow));
    const float away = scrollView->GetPanel().GetObject().LocalPosition().x - there;
    const bool isFar = !itemDatas.empty() && std::abs(away) > scrollCellSizeX;
    UIUtility::SetActive(leftScrollResetButton, isFar && away < 0);
    UIUtility::SetActive(rightScrollResetButton, isFar && away > 0);
    UIUtility::SetActive(skipButton, !itemDatas.empty() && !isEnd_);
}
