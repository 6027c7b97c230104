#include "UIQuestWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/NotBuilt.h"
#include "engine/ScrollView.h"
#include "masterdata/TextOf.h"
#include "models/quest/QuestTexts.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/Enums.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using State = Norwend::Network::mission_protocol::quest_list_flag;

COMPONENT(UIQuestListCell);
COMPONENT(UIQuestWindow);

// ---- A quest

void UIQuestListCell::Setup(const Quest& info) {
    questInfo_ = info;
    titleLabel->text = QuestTexts::Name(*info->QuestData);
    informationLabel->text = info->ProgressString();
    SetupButtons();
    SetAchievementCount();
}
void UIQuestListCell::SetupButtons() {
    const bool isCleared = questInfo_->Stateflag() == State::cleared;
    const bool hasReward =
        questInfo_->Stateflag() == State::get_bounty && (questInfo_->IsMission() || questInfo_->IsDailyMission());
    UIQuestWindow::SetActiveButtonName(*questInfo_, *activeButtonLabel);
    activeButton->SetActive(!isCleared && !hasReward && !activeButtonLabel->text->empty());
    clearButton->SetActive(hasReward);
    clearedObj->SetActive(isCleared);
}
void UIQuestListCell::SetAchievementCount() {
    const auto count = QuestModel::Get().GetAchievementCount(*questInfo_);
    const auto most = QuestModel::GetAchievementMaxCount(*questInfo_);
    achievementLabel->text = count && most ? std::to_string(*count) + " / " + std::to_string(*most) : "";
}

void UIQuestListCell::OnClickChangeActiveButton() {
    if (!questInfo_->IsActive())
        QuestModel::Get().SendActiveQuestRequest(questInfo_->Code());
    if (const auto window = WindowManager::GetWindow<UIQuestWindow>(WindowIndex::QuestList))
        window->CloseToStateFromQuestInfo(questInfo_);
}
void UIQuestListCell::OnClickClearButton() {
    QuestModel::Get().ClearQuest(*questInfo_);
    SetupButtons();
}

// ---- All of them

void UIQuestWindow::OnWake() {
    tableController_ = Shared<CarouselTableController<Quest>>::Make(*questTableView,
                                                                    questCellTemplate.Original().GetObject());
    tableController_->OnRefreshTableCell.Add(this, &UIQuestWindow::OnRefreshTableCell);
    questTableView->AttachController(tableController_.get());
}
void UIQuestWindow::OnShown() {
    WindowBase::OnShown();
    Follow(QuestModel::Get().OnUpdateQuestInfos, &UIQuestWindow::OnUpdateQuestInfos);
}
void UIQuestWindow::OnUpdateQuestInfos(const QuestModel::Quests&) {
    Setup(questCategories_);
}
void UIQuestWindow::OnRefreshTableCell(const Quest& quest, SceneObject* cell) {
    cell->Get<UIQuestListCell>().Setup(quest);
}

static std::string TextWithoutQuests(std::uint32_t category) {
    return TextOf(category == Category::mission ? "DIC_QUEST_NO_MISSION"
                  : category == Category::daily ? "DIC_QUEST_NO_DAILY_MISSION"
                                                : "DIC_QUEST_NO_QUEST");
}
void UIQuestWindow::Setup(const Categories& categories) {
    questCategories_ = categories;
    const std::uint32_t category = categories.empty() ? 0 : categories.front();
    const std::uint32_t active = QuestModel::Get().GetActiveCodeByQuestCategory(category);
    auto quests = QuestModel::Get().GetInfoByCategories(categories);
    const auto order = [active](const Quest& quest) {
        return std::tuple(quest->SortOrder(active), quest->QuestData->sort, quest->Code());
    };
    std::sort(quests.begin(), quests.end(), [&](const Quest& a, const Quest& b) { return order(a) < order(b); });
    noItemLabel->text = TextWithoutQuests(category);
    noItemLabel->GetObject().SetActive(quests.empty());
    tableController_->SetData(std::move(quests));
    questScrollView->ResetPosition();
}
void UIQuestWindow::SetupStory() {
    Setup({Category::story_quest});
}
void UIQuestWindow::SetUpAndOpenMemories() {
    NOT_BUILT("UIQuestWindow::SetUpAndOpenMemories");
}

// ---- Where a quest leads

void UIQuestWindow::SetActiveButtonName(const QuestInfo& questInfo, Label& label) {
    using Type = QuestTransitionType;
    const auto type = QuestTransitions::GetQuestTransitionType(questInfo);
    const bool isTracked = type == Type::Exception || (type == Type::AutoMove && !questInfo.QuestData->IsAutoMove());
    label.text = TextOf(isTracked                 ? "DIC_CMN_ACTIVE"
                        : type == Type::AutoMove   ? "DIC_CMN_AUTO"
                        : type == Type::ChatWindow ? "DIC_CMN_CHAT"
                                                   : "DIC_CMN_MENU");
}
void UIQuestWindow::CloseToStateFromQuestInfo(const Quest& questInfo) {
    ActionOnClosed += {this, [questInfo](WindowBase& closed) {
                           closed.ClearAction();
                           QuestTransitions::GetClosedWindowActionByQuestInfo(questInfo)();
                       }};
    Close();
}
