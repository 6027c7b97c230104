/*
 * Declares the weekly battles page with its two kinds of cells, one for a difficulty's tab and one
 * for a battle. The page builds both from table rows and draws them again when the model reports
 * news. The cells keep pointers to their rows, not copies, and the page asks the tabs which
 * difficulty is chosen.
 */
#pragma once
#include "engine/Callback.h"
#include "models/quest/BattleMemoriesModel.h"
#include "ui/features/character/PastBattleCell.h"
#include "ui/widgets/CellList.h"

class Label;
class ScrollView;
class Table;
class TreasureChest;
class Toggle;
class UIIcon;
class UIQuestDetailIcon;

// A tab that stands for one difficulty and shows its chest in small.
class UIQuestMemoriesTabCell : public NorwendBehaviour {
public:
    using Difficulty = Ptr<const Norwend::Models::BattleMemoriesModel::Difficulty>;
    void Setup(Difficulty difficulty);
    // Needs a difficulty from Setup, because it dereferences difficulty_ without a check.
    void ShowChest();
    // Null until Setup has run.
    Difficulty GetDifficultyData() const { return difficulty_; }
    // Public because the page sets and reads the choice through it.
    Bound<::Toggle> toggle{"toggle"};

private:
    Bound<Label> difficultyLabel{"difficultyLabel"};
    Bound<SceneObject> clearMark{"clearMark"};
    Bound<TreasureChest> chest{"chest"};
    Difficulty difficulty_;
};

// One that the week offers.
class UiQuestMemoriesCell : public PastBattleCell {
public:
    using Memory = Ptr<const Norwend::Models::BattleMemoriesModel::Memory>;
    // The difficulty's title is passed in, as it goes into the entry's own title and is not part
    // of the memory.
    void Setup(Memory memory, const std::string& difficulty);
    Callback<Ptr<const NorwendData::CharacterData>> onStoryMissing;  // whose story comes first

private:
    void OnClickBattle();
    void OnClickNonActive();

    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> available{"available"}, unavailable{"unavailable"}, restriction{"restriction"};
    Handler onClickBattle_{"OnClickBattle", this, &UiQuestMemoriesCell::OnClickBattle, Absent},
        onClickNonActive_{"OnClickNonActive", this, &UiQuestMemoriesCell::OnClickNonActive, Absent};
    // Read again by both click handlers, so Setup has to come before any click.
    Memory memory_;
};

// Battles to be fought once more, by difficulty, with a chest for enough wins in a week.
class UIQuestMemories : public NorwendBehaviour {
private:
    using Memories = Norwend::Models::BattleMemoriesModel;
    void OnShown() override;
    void OnFrame() override;
    void BeginWeek();
    // The one place to call after any change of tab, state or bonus; does no more than refresh the
    // tabs when none is chosen.
    void ShowDifficulty();
    void ShowRewards(const Memories::Difficulty& difficulty);
    void ShowBattles(const Memories::Difficulty& difficulty);
    void ShowTime();
    void ShowCurrency();
    // Searches the tabs on each call, so its result is good only until the choice changes or the
    // tabs are rebuilt.
    UIQuestMemoriesTabCell::Difficulty Selected() const;

    // Takes the currency anew on any change of the inventory, without asking which item changed.
    void OnInventoryUpdated() { ShowCurrency(); }
    void OnBonus(const Memories::Items& items, const Memories::Items& presents);
    void OnBonusRefused();
    void OnChangeTopTag();
    void OnClickGetBonus();
    void OnClickMemoriesShop();
    void OnStoryMissing(Ptr<const NorwendData::CharacterData> character);
    void OnClickMemoriesCharacterClose();
    void OnClickMemoriesCharacterStory();

    Bound<SceneObject> difficulties{"difficulties"}, rewards{"rewards"};
    Template<UIQuestMemoriesTabCell> difficultyTab{"difficultyTab"};
    Template<UIQuestDetailIcon> reward{"reward"};
    Bound<Label> remainingTimeLabel{"remainingTimeLabel"}, currencyLabel{"currencyLabel"},
        clearCountLabel{"clearCountLabel"}, clearGoalLabel{"clearGoalLabel"}, noItemLabel{"noItemLabel"};
    Bound<TreasureChest> chest{"chest"};
    Template<UiQuestMemoriesCell> entryCell{"entryCell"};
    Bound<Table> entryTable{"entryTable"};
    Bound<ScrollView> entryScrollView{"entryScrollView"};
    Bound<SceneObject> bonusButton{"bonusButton"}, characterDialog{"characterDialog"};
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<Label> characterLabel{"characterLabel"};
    Handler onChangeTopTag_{"OnChangeTopTag", this, &UIQuestMemories::OnChangeTopTag, Absent},
        onClickGetBonus_{"OnClickGetBonus", this, &UIQuestMemories::OnClickGetBonus, Absent},
        onClickShop_{"OnClickMemoriesShop", this, &UIQuestMemories::OnClickMemoriesShop, Absent},
        onCloseCharacter_{"OnClickMemoriesCharacterClose", this, &UIQuestMemories::OnClickMemoriesCharacterClose,
                          Absent},
        onCharacterStory_{"OnClickMemoriesCharacterStory", this, &UIQuestMemories::OnClickMemoriesCharacterStory,
                          Absent};

    // In the order of the sorted rows; a position in this list is what the field's battles
    // remember as the last tab.
    CellList<UIQuestMemoriesTabCell> memoriesTablCells;
    CellList<UIQuestDetailIcon> iconMemoriesReward;
    CellList<UiQuestMemoriesCell> entries_;
    // Set by BeginWeek and compared with the clock on each frame.
    DateTime weekEnd_;
    // The character that the dialog last spoke of; null until an entry has reported one.
    Ptr<const NorwendData::CharacterData> missingHero_;
};
