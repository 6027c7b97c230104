/*
 * Declares the window of quests, its tabs and the calls by which other code opens it or asks how a
 * quest's button is worded. OpenFor runs Setup and then picks the tab; quest updates run Setup
 * again with the categories it holds. The private methods share questCategories_, which Setup
 * replaces, and currentTab_, which follows the player's choice and is corrected by UpdateTab when
 * that tab is no longer offered.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/inventory/InventorySortKey.h"
#include "models/quest/QuestFilterModel.h"
#include "models/quest/QuestModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class QuestWindowTween;
class Toggle;
class UIFilterButton;
class UIInventorySortButton;
class UIQuestList;
class UIQuestMemories;
class UIQuestStories;

// The player's quests of some categories: a tab for each kind, each with its filter and order. Stories of characters
// and battles of the past have tabs of their own kind.
class UIQuestWindow : public WindowBase {
public:
    using Quest = Shared<Norwend::Models::QuestInfo>;
    using Categories = Norwend::Models::QuestModel::Categories;
    // The values double as indexes into tabs, from 0 for ALL to 13 for IPS04, so a new one needs a
    // toggle at the same place and a longer list. IPS01 to IPS04 must stay adjacent, because
    // mission pages become tabs by adding to IPS01.
    enum class QuestViewType {
        ALL,
        MAIN,
        SUB,
        STORY,
        MEMORIES,
        EVENT,
        PREMIUM,
        STORY_QUEST,  // the quests of stories, in the place of STORY
        REPRODUCTION_EVENT,
        BOARD,
        IPS01,
        IPS02,
        IPS03,
        IPS04
    };
    static const Categories CategoriesAllQuest, CategoriesMainQuest, CategoriesSubQuest, CategoriesMission,
        CategoriesDaily, CategoriesStory, CategoriesBoard;

    // Opens it with the quests of these categories, at one of its tabs.
    static void OpenFor(const Categories& categories, QuestViewType tab = QuestViewType::ALL,
                        const Callback<>& onClosed = {});
    // MEMORIES is offered where sub quests or reproductions come first, hence these categories. If
    // its condition is not met, the window opens without turning to it.
    static void OpenMemories() { OpenFor(CategoriesSubQuest, QuestViewType::MEMORIES); }
    // updateDisplay is true for a refresh of what is on screen: the list is told to stay in place
    // and no title plays.
    void Setup(const Categories& categories, bool updateDisplay, bool focusNewIcon);
    // Does nothing unless the tab's toggle is active, so it has to come after Setup.
    void ToggleTo(QuestViewType tab);

    void CloseToStateFromQuestInfo(const Quest& questInfo);                  // goes to where it is done
    static bool IsOnlyTracked(const Norwend::Models::QuestInfo& questInfo);  // its button leads nowhere
    static void SetActiveButtonName(const Norwend::Models::QuestInfo& questInfo, Label& label);

    void Open() override;

private:
    using Filter = Norwend::Models::QuestFilterModel;
    using Quests = std::vector<Quest>;
    void OnShown() override;
    // Keeps the categories and, as long as it is still offered, the tab.
    void OnUpdateQuestInfos() { Setup(questCategories_, true, false); }
    void OnRcvOverflowReward();
    void OnFieldMenuOpen() { Close(); }

    // The first category speaks for the whole window; 0 stands for none.
    std::uint32_t Category() const { return questCategories_.empty() ? 0 : questCategories_.front(); }
    Filter::FilterType FilterCategory() const;
    void UpdateTab();
    Toggle* TabOf(QuestViewType tab) const;
    void UpdateQuestList(bool staysInPlace, bool focusNewIcon);
    // Filtered but not yet in order: the list gets the sort key along with them.
    Quests QuestsOfTab() const;
    bool IsFiltering() const;
    void UpdateFilterButton();
    void UpdateOrderLimitNum();
    void PlayOpenAnimation();
    // Unlike ToggleTo, neither checks nor sets the toggle, and so can reach STORY_QUEST.
    void ShowTab(QuestViewType tab);

    void OnChangeTab();
    void OnClickOpenFilterWindow();
    void OnFilterClosed();
    void OnClickFilterReset();
    void OnSortButtonChange();
    void OnClickSortOrderChange();
    void OnClickSwitchViewButton();
    void OnClickGrayMemories();
    void OnClickGrayReproduction();
    void OnClickCloseButton();

    BoundList<Toggle> tabs{"tabs", 14};  // by QuestViewType
    Bound<Button> grayMemoriesTab{"grayMemoriesTab"}, grayReproductionTab{"grayReproductionTab"};
    Bound<UIQuestList> questList{"questList"};
    Bound<UIQuestStories> stories{"stories"};
    Bound<UIQuestMemories> memories{"memories"};
    Bound<SceneObject> controls{"controls"};  // for lists of quests
    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<Button> filterResetButton{"filterResetButton"}, switchViewButton{"switchViewButton"};
    Bound<Label> switchViewLabel{"switchViewLabel"};
    Bound<SceneObject> orderLimitRoot{"orderLimitRoot"};
    Bound<Label> orderLimitLabel{"orderLimitLabel"};
    // The first applies below the limit, the second from the limit on.
    Setting<Color> questOrderNumDefaultColor{"questOrderNumDefaultColor", Color::White()},
        questOrderNumMaxColor{"questOrderNumMaxColor", {1, 0, 0, 1}};
    // One of the four is shown at a time; questTitle serves the categories without a title of
    // their own.
    Bound<QuestWindowTween> mainQuestTitle{"mainQuestTitle"}, questTitle{"questTitle"}, missionTitle{"missionTitle"},
        dailyTitle{"dailyTitle"};
    Handler onChangeTab_{"OnChangeTab", this, &UIQuestWindow::OnChangeTab, Absent},
        onClickFilter_{"OnClickOpenFilterWindow", this, &UIQuestWindow::OnClickOpenFilterWindow, Absent},
        onClickFilterReset_{"OnClickFilterReset", this, &UIQuestWindow::OnClickFilterReset, Absent},
        onSortButtonChange_{"OnSortButtonChange", this, &UIQuestWindow::OnSortButtonChange, Absent},
        onClickSortOrder_{"OnClickSortOrderChange", this, &UIQuestWindow::OnClickSortOrderChange, Absent},
        onClickSwitchView_{"OnClickSwitchViewButton", this, &UIQuestWindow::OnClickSwitchViewButton, Absent},
        onClickGrayMemories_{"OnClickGrayMemories", this, &UIQuestWindow::OnClickGrayMemories, Absent},
        onClickGrayReproduction_{"OnClickGrayReproduction", this, &UIQuestWindow::OnClickGrayReproduction, Absent};
    BackHandler onClickClose_{"OnClickCloseButton", this, &UIQuestWindow::OnClickCloseButton};

    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, FieldMenuPart::SwitchHomeButton, FieldMenuPart::HideFieldUIElements,
         FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::ChatWindow, WindowIndex::JoinEliteDungeonWindow}};
    Categories questCategories_;
    // Can be STORY_QUEST while the chosen toggle is STORY, so it can't be read back from the
    // toggles.
    QuestViewType currentTab_ = QuestViewType::ALL;
};
