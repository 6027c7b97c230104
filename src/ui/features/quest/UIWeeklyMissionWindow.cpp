/*
 * Lists the quests of the daily category as rows next to the details of one of them, and starts
 * that one from its button. The base, UIQuestDetailWindow, shows the details, while ShowMissions
 * sorts and draws the rows and Select moves the choice. Updated quests go to the base first and
 * then to the rows. Drawing a row needs a current quest, as its code decides which row is framed.
 */
#include "UIWeeklyMissionWindow.h"

#include <algorithm>

#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WeeklyMissionData.h"
#include "masterdata/WeeklyMissionQuestData.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_list_flag.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using State = Norwend::Network::mission_protocol::quest_list_flag;

COMPONENT(UIWeeklyMissionCell);
COMPONENT(UIWeeklyMissionWindow);

static const FeatureGallery::Row kWeeklyMissions{
    "Missions of the week",
    [] { WindowManager::CreateAndOpen<UIWeeklyMissionWindow>([](UIWeeklyMissionWindow& window) { window.Setup(); }); }};

// ---- A mission

void UIWeeklyMissionCell::SetUp(const Mission& data, std::uint64_t limitTime, bool isCleared,
                                const Callback<>& onClickDetail) {
    onClickDetailEvent_ = onClickDetail;
    questCode_ = data.questCode;
    questNameLabel->text = data.questName.Str();
    // A mission without a level is shown as in progress instead.
    const auto level = WeeklyMissionTableHelper::GetCurrentLevel(data.category, data.questCode);
    levelLabel->text =
        level ? FormatText(TextOf("DIC_QUEST_WEEKLY_LEVEL_FORMAT"), *level) : TextOf("DIC_QUEST_WEEKLY_IN_PROGRESS");
    const bool hasNext = WeeklyMissionTableHelper::HasNextQuest(data.category, data.questCode);
    UIUtility::SetActive(untilNextLevelLabel, hasNext);
    if (hasNext)
        untilNextLevelLabel->text =
            FormatText(TextOf("DIC_QUEST_WEEKLY_UNTIL_NEXT_LEVEL"), QuestModel::GetUntilNextWeeklyMission(data));
    // A cleared mission's limit counts one higher before it is scaled: 500 gives 500000 while open
    // and 501000 once cleared.
    UIRemainingTimeExtend::SafeSet(remainingTime, (limitTime + isCleared) * 1000,
                                   UIRemainingTime::FormatType::WeeklyMissionLimitTime);
    UIUtility::SetActive(clearedRoot, isCleared);
    UIUtility::SetSprite(missionIcon, data.iconName.Str());
}
void UIWeeklyMissionCell::ShowSelection(std::uint32_t questCode) {
    // Each cell judges by its own code, so telling all of them the new one also clears the old
    // frame.
    UIUtility::SetActive(selectedFrame, questCode == questCode_);
}

// ---- All of them

static std::pair<std::uint32_t, std::uint32_t> PlaceOf(const QuestInfo& quest) {
    // Pairs compare by the first part, then the second: (2, 50) comes before (2, 100), and both
    // before (3, 10). A quest missing from a table takes 99999 there and so goes behind lower
    // values.
    constexpr std::uint32_t kLast = 99999;
    const auto mission = WeeklyMissionTableHelper::GetWeeklyMissionQuestData(quest.Code());
    const auto ladder = WeeklyMissionTableHelper::GetWeeklyMissionDataByQuestCode(quest.Code());
    return {ladder ? ladder->displayOrder : kLast, mission ? mission->lowerValue : kLast};
}
// Other missions of the day have no level.
static UIWeeklyMissionCell::Mission MissionOf(const QuestInfo& quest) {
    if (const auto mission = WeeklyMissionTableHelper::GetWeeklyMissionQuestData(quest.Code()))
        return *mission;
    // Code and name come from the quest itself and the rest stays as constructed, so SetUp can
    // treat both kinds alike.
    UIWeeklyMissionCell::Mission mission;
    mission.questCode = quest.Code();
    mission.questName = quest.QuestData->name;
    return mission;
}
void UIWeeklyMissionWindow::ShowMissions(bool fromStart) {
    auto missions = QuestModel::Get().GetInfoByCategories({Category::daily});
    // The sort is stable, so quests with equal places, such as those in neither table, keep the
    // model's order.
    std::stable_sort(missions.begin(), missions.end(),
                     [](const Quest& a, const Quest& b) { return PlaceOf(*a) < PlaceOf(*b); });
    UIUtility::SetActive(details, !missions.empty());
    UIUtility::SetActive(noItemLabel, missions.empty());
    // Must come before the rows, because draw reads currentQuestInfo_, and before missions is
    // moved away below.
    if (fromStart && !missions.empty())
        UIQuestDetailWindow::Setup(missions.front());
    const auto draw = [this](UIWeeklyMissionCell& cell, const Quest& quest) {
        // The click keeps its own hold on the quest, apart from the list it came from.
        cell.SetUp(MissionOf(*quest), quest->LimitTime, quest->Stateflag() == State::cleared,
                   {this, [this, quest] { Select(quest); }});
        cell.ShowSelection(currentQuestInfo_->Code());
    };
    rows_.Show(*missionTable, missionCell, std::move(missions), draw, fromStart);
}
void UIWeeklyMissionWindow::OnUpdateQuestInfos(const QuestModel::Quests& quests) {
    UIQuestDetailWindow::OnUpdateQuestInfos(quests);
    // Starts over if nothing was chosen or the chosen quest is not in the update; otherwise the
    // choice stays.
    ShowMissions(!currentQuestInfo_ || !quests.Find(currentQuestInfo_->Code()));  // or those of another day
}
void UIWeeklyMissionWindow::Select(const Quest& quest) {
    UIQuestDetailWindow::Setup(quest);
    // Reframes the existing cells instead of drawing the rows anew.
    for (auto* cell : missionTable->GetObject().FindAllBelow<UIWeeklyMissionCell>())
        cell->ShowSelection(quest->Code());
}

// The list of quests leads there by itself.
void UIWeeklyMissionWindow::OnClickActiveButton() {
    // The quest and the state of the list are read before the base handler runs, so nothing it
    // does can change them for the transition below.
    const Quest quest = currentQuestInfo_;
    const auto list = WindowManager::GetWindow(WindowIndex::QuestList);
    const bool isFromList = list && list->IsOpen();
    UIQuestDetailWindow::OnClickActiveButton();
    if (!isFromList)
        QuestTransitions::ExcuteQuestTransitionProcess(QuestTransitions::GetQuestTransitionType(*quest), *quest);
}
