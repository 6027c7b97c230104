/*
 * Fills the window of one quest and answers to the player and the quest model. Open creates the
 * window and hands the quest to Setup, which keeps it in currentQuestInfo_ and writes every part
 * of the window from it. When the model sends new quests, Setup runs again with the fresh record,
 * so each step in it has to bear being repeated. Going on, giving up and a clear response all end
 * in Close.
 */
#include "UIQuestDetailWindow.h"

#include <algorithm>

#include "UIQuestRewards.h"
#include "UIQuestSummary.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestTexts.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using Goal = Norwend::Network::mission_protocol::quest_clear_type;
using State = Norwend::Network::mission_protocol::quest_list_flag;

COMPONENT(UIQuestProgress);
COMPONENT(UIQuestDetailWindow);

void UIQuestProgress::Setup(bool isFinish, bool isCurrent) {
    UIUtility::SetActive(*this, true);
    UIUtility::SetActive(finishSprite, isFinish);
    UIUtility::SetActive(currentMark, isCurrent);
}

void UIQuestDetailWindow::Open(const Quest& info) {
    // The action holds its own copy of the shared quest, so it doesn't depend on the caller's
    // reference.
    WindowManager::CreateAndOpen<UIQuestDetailWindow>([info](UIQuestDetailWindow& window) { window.Setup(info); });
}
void UIQuestDetailWindow::OnShown() {
    WindowBase::OnShown();
    auto& quests = QuestModel::Get();
    Follow(quests.OnUpdateQuestInfos, &UIQuestDetailWindow::OnUpdateQuestInfos);
    Follow(quests.OnResponseQuestClear, &UIQuestDetailWindow::OnResponseQuestClear);
    Follow(quests.OnRcvOverflowReward, &UIQuestDetailWindow::OnRcvOverflowReward);
}

// ---- What it shows

void UIQuestDetailWindow::Setup(const Quest& info) {
    // Both the quest and its QuestData have to be there: neither is checked here.
    const Row& row = *info->QuestData;
    // Kept before the Show methods below run, as they take no argument and read the quest from
    // this member.
    currentQuestInfo_ = info;
    // Points to a virtual method, so a subclass that overrides it gets the tap of the summary as
    // well.
    summary->onFollow = {this, &UIQuestDetailWindow::OnClickActiveButton};
    summary->Setup(info);
    ShowCount();
    ShowCancelButton();
    baseHeaderLabel->text = TextOf(row.category == Category::daily     ? "DIC_QUEST_DAILY_MISSION_DESCRIPTION"
                                   : row.category == Category::mission ? "DIC_QUEST_MISSION_DESCRIPTION"
                                                                       : "DIC_QUEST_DESCRIPTION");
    // Has to be written before the comparison below, which reads the text back from the label.
    baseDescriptionLabel->text = QuestTexts::Description(row);
    const bool isTold = baseDescriptionLabel->text == info->ProgressString();  // above, as what comes next
    // The details go only if the description equals the progress string and the row has no
    // progress text of its own. With the same description but some progress text they stay.
    UIUtility::SetActive(baseDetails, !isTold || !QuestTexts::Progress(row).empty());
    // Asked for by the code of the group, not by that of the quest.
    rewards->Setup(QuestModel::GetGroupQuestRewards(row.groupCode));
    SetupQuestProgress();
}

// Only what is counted in beaten enemies, collected things or won battles has a number here.
static bool HasNumber(std::uint32_t clearType) {
    // A clear type that isn't listed falls to the default, so a new one that is counted shows no
    // number until it is added here.
    switch (clearType) {
        case Goal::destory_enemy:
        case Goal::collection_item:
        case Goal::collection_item_no_use:
        case Goal::win_region_battleid:
        case Goal::collection_item_character_rarity:
        case Goal::cumulative_collection_item:
        case Goal::norwendbattle_gamecode_clear:
        case Goal::norwendbattle_gamecode_win:
        case Goal::join_region_battleid:
            return true;
        default:
            return false;
    }
}
void UIQuestDetailWindow::ShowCount() {
    const auto& info = *currentQuestInfo_;
    const bool isCounted = HasNumber(info.ClearType());
    UIUtility::SetActive(achievementArea, isCounted);
    if (!isCounted)
        return;
    // Either number may be missing and then reads as 0.
    achievementCountLabel->text = AmountText(QuestModel::Get().GetAchievementCount(info).value_or(0));
    achievementMaxLabel->text = AmountText(QuestModel::GetAchievementMaxCount(info).value_or(0));
}
void UIQuestDetailWindow::ShowCancelButton() {
    // Two separate rules: a quest whose row doesn't allow revocation has no button at all, while
    // one that allows it but isn't in the state order shows the button disabled, with a text for
    // the reason.
    UIUtility::SetActive(cancelButton, currentQuestInfo_->QuestData->revocation);
    WhyGrey::EnableButton(cancelButton, currentQuestInfo_->Stateflag() == State::order, "DIC_WHY_QUEST_DONE");
}

// The chain that it belongs to: all stages before it are done.
void UIQuestDetailWindow::SetupQuestProgress() {
    // The distance from the start of the chain is the index of this quest, counted from 0. For the
    // third of five it is 2: stages 0 and 1 are set up as finished, 2 as current, 3 and 4 as
    // neither, and the label reads "3 / 5".
    const auto chain = QuestTableHelper::GetQuestGroup(currentQuestInfo_->QuestData->groupCode);
    const auto current = std::find_if(chain.begin(), chain.end(),
                                      [this](const auto& row) { return row->code == currentQuestInfo_->Code(); }) -
                         chain.begin();
    // Setup runs again with each update of this quest, so the nodes of the last run go first, or
    // they would pile up in the table.
    UIUtility::DeleteObjects(stages_);
    for (std::ptrdiff_t i = 0; i < std::ssize(chain); ++i) {
        // The last stage is made from goalNode, so a chain of one shows the goal alone.
        auto& node = *UIUtility::Instantiate(stageTable, i + 1 == std::ssize(chain) ? goalNode : stageNode);
        node.Setup(i < current, i == current);
        stages_.emplace_back(node);
    }
    // Lays the nodes out once all of them are in the table.
    stageTable->Reposition();
    stageLabel->text = std::to_string(current + 1) + " / " + std::to_string(chain.size());
    const std::string progress = QuestTexts::Progress(*currentQuestInfo_->QuestData);
    UIUtility::SetActive(progressMessage, !progress.empty());
    UIUtility::SetLabelText(progressMessageLabel, progress);
}

void UIQuestDetailWindow::OnUpdateQuestInfos(const QuestModel::Quests& quests) {
    // There may be no quest yet if the update comes before Setup. If the new list doesn't hold the
    // quest, the window stays as it is.
    const auto* info = currentQuestInfo_ ? quests.Find(currentQuestInfo_->Code()) : nullptr;
    if (info)
        Setup(Quest(*info));
}

// ---- What is done with it

void UIQuestDetailWindow::OnClickActiveButton() {
    UIQuestSummary::GoOn(Quest(currentQuestInfo_));
    Close();
}
// The event brings no quest with it, so there is nothing to compare with the one shown.
void UIQuestDetailWindow::OnResponseQuestClear() {
    Close();
}
void UIQuestDetailWindow::OnRcvOverflowReward() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ITEM_GET);
}

// Only asks. The request goes out in GiveUp, once the player has agreed.
void UIQuestDetailWindow::OnClickCancel() {
    FieldManager::ForceSelfMoveStop(false);
    CommonDialogManager::Open_OkCancel(TextOf("DIC_QUEST_DESTROY_CONFIRM"), {this, &UIQuestDetailWindow::GiveUp});
}
void UIQuestDetailWindow::GiveUp() {
    // The code is read before Close, and the window doesn't wait for the answer.
    QuestModel::Get().SendQuestDestroyRequest(currentQuestInfo_->Code());
    Close();
}
