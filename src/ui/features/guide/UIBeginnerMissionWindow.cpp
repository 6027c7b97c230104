/*
 * Shows the beginner quests in a table, with the overall progress above or beside them as a number
 * and a bar. The window takes the sorted list from the model and hands each entry to a cell, which
 * fills itself from the quest table and the player's quest state. A cell keeps only the quest
 * code, so a tap looks up the state anew: it reports a cleared quest, leads to one the player has,
 * or explains which one comes first.
 */
#include "UIBeginnerMissionWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "models/quest/QuestTransitions.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIBeginnerMissionCell);
COMPONENT(UIBeginnerMissionWindow);

void UIBeginnerMissionCell::Setup(const Data& mission) {
    questCode_ = mission.questCode;
    const auto row = QuestTableHelper::GetQuest(mission.questCode);
    // A code without a row yields an empty quest: its texts become blank, and difficulty 0 appears
    // as the placeholder for a missing number.
    const auto& quest = OrEmpty(row);
    const std::uint32_t difficulty = row ? QuestTableHelper::GetDifficulty(quest) : 0;
    const auto owner = Tables().FieldNpcTable.Find(quest.ownerCode);
    titleLabel->text = row ? QuestTexts::Name(quest) : "";
    informationLabel->text = row ? QuestTexts::InformationText(quest) : "";
    UIUtility::SetLabelText(difficultyLabel, difficulty ? std::to_string(difficulty) : TextOf("DIC_CMN_EMPTY_NUM"));
    UIUtility::SetActive(difficultyObject, difficulty > 1);  // anybody has 1
    UIUtility::SetLabelText(ownerNameLabel, owner ? owner->name.Str() : "");
    UIUtility::SetLabelText(categoryLabel, row ? QuestModel::GetQuestClearString(quest.category) : "");
    UIUtility::SetSprite(categorySprite, quest.useIconSpriteName.Str());
    UIUtility::SetSprite(speciesSprite, quest.useIconSpeciesName.Str());
    UIUtility::SetActive(speciesSprite, !quest.useIconSpeciesName.Str().empty());
    const bool isCleared = BeginnerMissionProgressModel::IsCleared(mission.questCode);
    clearedObj->SetActive(isCleared);
    // The way is only offered for a quest that the player holds and hasn't cleared, the same
    // condition under which a tap leads there.
    UIUtility::SetActive(wayObj, !isCleared && QuestModel::Get().GetQuestInfo(mission.questCode));
}

void UIBeginnerMissionCell::OnClickCell() {
    // Asked before the quest info, so a cleared quest gets its explanation even if the player
    // still holds it.
    if (BeginnerMissionProgressModel::IsCleared(questCode_))
        return CommonDialogManager::Open_Ok(TextOf("DIC_WHY_GOAL_REACHED"));
    if (const auto quest = QuestModel::Get().GetQuestInfo(questCode_)) {
        WindowManager::Close(WindowIndex::BeginnerMissionWindow);
        return QuestTransitions::ExcuteQuestTransitionProcess(QuestTransitions::GetQuestTransitionType(*quest), *quest);
    }
    // The front of the sorted list counts as the quest to do first. The list must not be empty
    // here, which the cell's own entry in it suggests.
    const auto first =
        QuestTableHelper::GetQuest(BeginnerMissionProgressModel::GetSortedBeginnerMissionList().front().questCode);
    // Without a row for the first quest there is no name to give, so the tapped one is called
    // next; this also keeps the other branch from using an empty result.
    const bool isNext = !first || first->code == questCode_;  // but nobody has given it to the player yet
    CommonDialogManager::Open_Ok(isNext ? TextOf("DIC_BEGINNER_MISSION_IS_NEXT")
                                        : FormatText(TextOf("DIC_BEGINNER_MISSION_FIRST"), QuestTexts::Name(*first)));
}

void UIBeginnerMissionWindow::Setup() {
    rows_.Show(*missionTableView, missionCellTemplate, BeginnerMissionProgressModel::GetSortedBeginnerMissionList(),
               [](UIBeginnerMissionCell& cell, const UIBeginnerMissionCell::Data& mission) { cell.Setup(mission); });
    UpdateProgressBar();
}
void UIBeginnerMissionWindow::UpdateProgressBar() {
    const std::uint32_t rate = BeginnerMissionProgressModel::CurrentRemainingProgressRate();
    remainingProgressRateLabel->text = BeginnerMissionProgressModel::DoneText(rate);
    // With 75 remaining the fill is 25 / 100 = 0.25. The cast comes before the division to keep
    // the fraction, and the unsigned subtraction needs a rate of at most 100.
    if (remainingProgressBar)
        remainingProgressBar->fillAmount = static_cast<float>(100 - rate) / 100;
}
