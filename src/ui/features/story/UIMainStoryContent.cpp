/*
 * Fills the list of a hero's chapters and the area about the chosen one, and passes the player's
 * clicks on to the story model and other windows. SetUp builds the cells and then calls
 * OnClickStoryCell itself, so the first choice takes the same path as a tap: it stores selected_,
 * moves the frame and refills conditions, reward and quest. Later news refreshes only its own
 * part: a reward redraws the cells and the reward area, a quest update the quest area. The button
 * handlers at the end dereference selected_, so they need a chapter to have been chosen.
 */
#include "UIMainStoryContent.h"

#include <algorithm>

#include "UIRetryBattleListWindow.h"
#include "UIStoryCondition.h"
#include "UIStoryLogWindow.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/IconData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestInfo.h"
#include "models/quest/QuestModel.h"
#include "ui/features/quest/UIQuestDetailWindow.h"
#include "ui/features/quest/UIQuestHead.h"
#include "ui/features/quest/UIQuestRewards.h"
#include "ui/features/quest/UIQuestSummary.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/widgets/TreasureChest.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIMainStoryCell);
COMPONENT(UIMainStoryContent);

// ---- A chapter

// 1 stands for the hero himself.
static Ptr<const NorwendData::CharacterData> WhoJoins(const NorwendData::CharacterStoryData& story) {
    if (!story.joinCharacter)
        return nullptr;
    // Only the value 1 is resolved through the story's baseCharacterCode; other values are
    // character codes of their own.
    const auto character = story.joinCharacter == 1
                               ? CharacterTableHelper::GetBaseCharacterData(story.baseCharacterCode)
                               : CharacterTableHelper::GetCharacterData(story.joinCharacter);
    // What the player owns goes before the table row. The search is by base code, so an owned
    // variant of the same character is shown as he has it. If he owns none, the table row is used;
    // an unknown code gives null, which hides the icon.
    const auto owned =
        character ? ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode) : nullptr;
    return owned && owned->Data ? owned->Data : character;
}

void UIMainStoryCell::SetUp(const Story& story) {
    // The cell keeps a copy, because the list that SetUp is given may be gone by the time of a
    // click. From here on CharacterStory() and the click handlers may dereference story_.
    story_ = story;
    const auto& row = *story.StoryData;
    const auto& rules = row.regulationIdList;
    const bool isComplete = StoryModel::IsBattleComplete(row.code);
    stageLabel->text = UITextAnalysis::Analysis(row.title.Str());
    // A chapter shows its own picture once it is cleared or in progress; until then it gets the
    // sprite named by unknownSpriteName.
    UIUtility::SetSprite(backGroundSprite,
                         story.IsCleared || story.IsProgress ? row.backGroundSprite.Str() : unknownSpriteName.Get(),
                         true);
    // Marks are switched off as well as on, since the same cell is set up again when a reward
    // arrives.
    UIUtility::SetActive(currentMark, story.IsProgress);
    // These two divide the cleared chapters between them: completeMark if the battles are
    // complete, battleMark if some are left. A chapter that isn't cleared gets neither.
    UIUtility::SetActive(completeMark, story.IsCleared && isComplete);
    UIUtility::SetActive(battleMark, story.IsCleared && !isComplete);
    UIUtility::SetActive(cutSceneMark, row.isCutscene);
    // Zeros in the list are empty places: {0, 7} shows the mark, while {0, 0} and an empty list
    // don't.
    UIUtility::SetActive(regulationMark,
                         std::any_of(rules.begin(), rules.end(), [](std::uint64_t id) { return id != 0; }));
    UIUtility::SetActive(restrictionMark, row.synchronousFlagIndex && row.synchronousBitPosition);
    UIUtility::SetActive(chest, row.storyRewardCode != 0);
    chest->Show(StoryModel::ChestOf(story));
    const auto joining = WhoJoins(row);
    UIUtility::SetActive(joinCharacterIcon, static_cast<bool>(joining));
    if (joining)
        joinCharacterIcon->Setup(*joining);
}
void UIMainStoryCell::EnableCellFrame(bool isChosen) {
    UIUtility::SetActive(cellFrame, isChosen);
}
void UIMainStoryCell::OnClickRewardButton() {
    // If no reward waits, the button counts as a tap on the chapter. If one does, it is only
    // requested, and the choice stays where it is.
    if (StoryModel::ChestOf(*story_) == Chest::Waiting)
        StoryModel::Get().SendStoryGetBounty(story_->StoryData->code);
    else
        OnClickStory();
}

// ---- All of them

// The quest of the next chapter comes a moment after the end of the last one.
void UIMainStoryContent::OnShown() {
    // Either event can come while no chapter is chosen, so both receivers test selected_ before
    // they use it.
    Follow(StoryModel::Get().OnReceiveCharacterStoryRewardInfo, &UIMainStoryContent::OnReceiveCharacterStoryReward);
    Follow(QuestModel::Get().OnUpdateQuestInfos, &UIMainStoryContent::ShowQuest);
}

// The chapter that is being played is chosen, else the last one, or the first of a story that hasn't begun.
void UIMainStoryContent::SetUp(const NorwendData::CharacterData& hero) {
    characterIcon->SetupOnlyIcon(OrEmpty(NorwendData::INorwendItemData(hero).Icon));
    characterName->text = ItemInventoryModel::NameOf(hero);
    const auto stories =
        StoryModel::GetStoriesByCharacterBaseCode(hero.baseCharacterCode, NorwendData::StoryType::NORMAL);
    cells_.Show(storyTable, storyCell, stories, [this](UIMainStoryCell& cell, const Story& story) {
        cell.OnClickCell = {this, &UIMainStoryContent::OnClickStoryCell};
        cell.SetUp(story);
    });
    // front() and back() below need at least one chapter.
    if (stories.empty())
        return;
    // The cells are laid out before the scroll view returns to its start, since its extent depends
    // on where they lie.
    storyTable->Reposition();
    storyScrollView->ResetPosition();
    // With chapters cleared, cleared, in progress, the last isn't cleared, so the first is taken
    // for now and the loop then moves on to the third. If all are cleared it stays with the last.
    // Should several be in progress, the last of them wins, as the loop doesn't stop early.
    const Story* chosen = stories.back().IsCleared ? &stories.back() : &stories.front();
    for (const Story& story : stories)
        if (story.IsProgress)
            chosen = &story;
    OnClickStoryCell(*chosen);
}
// Goes by the state of the chest, not by IsCleared, in spite of the name.
UIMainStoryCell* UIMainStoryContent::GetClearCell() const {
    for (const auto& cell : cells_)
        if (StoryModel::ChestOf(cell->CharacterStory()) == Chest::Waiting)
            return cell.Get();
    return nullptr;
}

// ---- The chosen one

void UIMainStoryContent::OnClickStoryCell(const Story& story) {
    // Copied at once: the argument may lie inside a cell or in SetUp's local list, and selected_
    // has to outlast both.
    selected_ = Story(story);
    // selected_ and the cells hold separate copies, so a chapter is recognised by its StoryData.
    for (const auto& cell : cells_)
        cell->EnableCellFrame(cell->CharacterStory().StoryData == selected_->StoryData);
    // The mark is decided before the flag is sent; the other way round, a chapter opened for the
    // first time might not show it.
    UIUtility::SetActive(newMark, !selected_->IsAlreadyRead());
    if (!selected_->IsAlreadyRead())
        selected_->SendAlreadyReadFlag();
    selectedStoryTitle->text = UITextAnalysis::Analysis(selected_->StoryData->title.Str());
    conditions->Show(*selected_->StoryData, {});
    ShowReward();
    ShowQuest();
}
void UIMainStoryContent::ShowReward() {
    const auto& row = *selected_->StoryData;
    const auto items = QuestRewardTableHelper::GetRewards(row.storyRewardCode);
    const Chest state = StoryModel::ChestOf(*selected_);
    UIUtility::SetActive(rewardArea, !items.empty());
    rewards->Setup(items);
    chest->Show(state);
    UIUtility::SetActive(rewardButton, state == Chest::Waiting);
    // Closed and Waiting exclude each other, so this button and the reward button aren't shown
    // together.
    UIUtility::SetActive(retryBattleButton, selected_->IsCleared && state == Chest::Closed);
}
void UIMainStoryContent::ShowQuest() {
    // Also clears a quest left from an earlier choice; with null the area is hidden and nothing
    // below is touched.
    quest_ = selected_ ? StoryModel::GetQuest(*selected_->StoryData) : nullptr;
    UIUtility::SetActive(questArea, static_cast<bool>(quest_));
    if (!quest_)
        return;
    questHead->Setup(*quest_->QuestData);
    UIQuestWindow::SetActiveButtonName(*quest_, *activeButtonLabel);
}
void UIMainStoryContent::OnReceiveCharacterStoryReward() {
    // The copy matters: SetUp assigns to story_ first, and CharacterStory() is a reference to that
    // very field.
    for (const auto& cell : cells_)
        cell->SetUp(Story(cell->CharacterStory()));
    if (selected_)
        ShowReward();
}

// ---- What the player can do

void UIMainStoryContent::OnClickStoryButton() {
    UIStoryLogWindow::OpenStoryLogWindow(*selected_);
}
void UIMainStoryContent::OnClickRewardButton() {
    StoryModel::Get().SendStoryGetBounty(selected_->StoryData->code);
}
void UIMainStoryContent::OnClickRetryBattleList() {
    UIRetryBattleListWindow::OpenFor(selected_->StoryData->code);
}
void UIMainStoryContent::OnClickQuestDetail() {
    UIQuestDetailWindow::Open(quest_);
}
void UIMainStoryContent::OnClickActiveQuest() {
    UIQuestSummary::GoOn(quest_);
}
