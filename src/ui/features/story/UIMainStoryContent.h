/*
 * Declares the cell for one chapter and the panel that lists a hero's chapters and describes the
 * chosen one. The panel owns the cells and puts its own handler into each; a click travels from
 * the cell to the panel, which then sets the frame on the cells. Cells and panel hold separate
 * copies of the chapter, so a change has to be brought to both.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/CellList.h"

class Label;
class ScrollView;
class Sprite;
class Table;
class TreasureChest;
class UIItemDataIcon;
class UIQuestHead;
class UIQuestRewards;
class UIStoryConditionList;

namespace Norwend::Models {
class QuestInfo;
}

// A chapter in the list of a hero's story.
class UIMainStoryCell : public NorwendBehaviour {
public:
    using Story = Norwend::Models::CharacterStoryInfo;
    // Has to be set before the cell can be clicked; the panel does so just before SetUp. The
    // argument refers to the cell's own story_, so a receiver that wants to keep it must copy it.
    Callback<const Story&> OnClickCell;
    void SetUp(const Story& story);
    // SetUp leaves the frame alone, so the choice stays visible when the cells are redrawn after a
    // reward.
    void EnableCellFrame(bool isChosen);
    // Only valid after SetUp, since story_ is empty until then. The reference points into the
    // cell, and the next SetUp changes what it shows.
    const Story& CharacterStory() const { return *story_; }
    // Public, so that a reward can also be requested from outside, for instance on the cell that
    // GetClearCell returns.
    void OnClickRewardButton();

private:
    void OnClickStory() { OnClickCell(*story_); }

    Bound<Label> stageLabel{"stageLabel"};
    Bound<Sprite> backGroundSprite{"backGroundSprite"};
    Setting<std::string> unknownSpriteName{"unknownSpriteName", "story-landscape"};  // of a chapter to come
    Bound<SceneObject> cellFrame{"cellFrame"}, currentMark{"currentMark"}, completeMark{"completeMark"},
        battleMark{"battleMark"}, cutSceneMark{"cutSceneMark"}, regulationMark{"regulationMark"},
        restrictionMark{"restrictionMark"};
    Bound<TreasureChest> chest{"chest"};
    Bound<UIItemDataIcon> joinCharacterIcon{"joinCharacterIcon"};  // who comes along from then on
    Handler onClickStory_{"OnClickStory", this, &UIMainStoryCell::OnClickStory, Absent},
        onClickReward_{"OnClickRewardButton", this, &UIMainStoryCell::OnClickRewardButton, Absent};
    std::optional<Story> story_;
};

// A hero's own story, chapter by chapter, with all about the chosen one.
class UIMainStoryContent : public NorwendBehaviour {
public:
    using Story = Norwend::Models::CharacterStoryInfo;
    void SetUp(const NorwendData::CharacterData& hero);
    // The cell still belongs to cells_; don't keep the pointer beyond the next SetUp, which fills
    // the list anew.
    UIMainStoryCell* GetClearCell() const;  // the first one whose reward waits, or null

private:
    using StoryModel = Norwend::Models::StoryModel;
    void OnShown() override;
    void OnClickStoryCell(const Story& story);
    // Needs a chosen chapter, whereas ShowQuest copes with none.
    void ShowReward();
    void ShowQuest();
    void OnReceiveCharacterStoryReward();
    void OnClickStoryButton();
    void OnClickRewardButton();
    void OnClickRetryBattleList();
    void OnClickQuestDetail();
    void OnClickActiveQuest();

    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<Label> characterName{"characterName"}, selectedStoryTitle{"selectedStoryTitle"},
        activeButtonLabel{"activeButtonLabel"};
    Bound<Table> storyTable{"storyTable"};
    Bound<ScrollView> storyScrollView{"storyScrollView"};
    Template<UIMainStoryCell> storyCell{"storyCell"};
    Bound<UIStoryConditionList> conditions{"conditions"};
    Bound<SceneObject> newMark{"newMark"}, rewardArea{"rewardArea"}, rewardButton{"rewardButton"},
        retryBattleButton{"retryBattleButton"}, questArea{"questArea"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Bound<TreasureChest> chest{"chest"};
    Bound<UIQuestHead> questHead{"questHead"};
    using Me = UIMainStoryContent;
    Handler onClickStory_{"OnClickStoryButton", this, &Me::OnClickStoryButton, Absent},
        onClickReward_{"OnClickRewardButton", this, &Me::OnClickRewardButton, Absent},
        onClickRetry_{"OnClickRetryBattleList", this, &Me::OnClickRetryBattleList, Absent},
        onClickDetail_{"OnClickQuestDetail", this, &Me::OnClickQuestDetail, Absent},
        onClickActive_{"OnClickActiveQuest", this, &Me::OnClickActiveQuest, Absent};

    CellList<UIMainStoryCell> cells_;
    // A copy from the time of the choice. The state of the chest isn't read from it alone but
    // asked of StoryModel::ChestOf at each redraw.
    std::optional<Story> selected_;
    // ShowQuest derives it from selected_ again at each choice and each quest update, so a value
    // set elsewhere wouldn't last.
    Shared<Norwend::Models::QuestInfo> quest_;  // with which the chosen one goes on; null: none
};
