/*
 * Shows the player's quests under tabs and leads from a quest to the place where it is done.
 * OpenFor creates the window and Setup gives it its categories, the first of which decides which
 * tabs are offered and which title plays. A change of tab, filter or order, or an update of the
 * quests, ends in UpdateQuestList, which draws from questCategories_ and currentTab_, so both must
 * be settled before it runs. Stories and memories are drawn by widgets of their own, and the
 * filter's state lives in QuestFilterModel. The last part words a quest's button and closes the
 * window toward its goal.
 */
#include "UIQuestWindow.h"

#include "QuestWindowTween.h"
#include "UIQuestFilterWindows.h"
#include "UIQuestList.h"
#include "UIQuestMemories.h"
#include "UIQuestStories.h"
#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "masterdata/QuestData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Goal = Norwend::Network::mission_protocol::quest_clear_type;
using Kind = Norwend::Network::mission_protocol::enum_quest_category;
using SortKey = InventorySortKey;
using enum UIQuestWindow::QuestViewType;

COMPONENT(UIQuestWindow);

// The order matters, as Category() reads the first entry. With main_quest in front the window gets
// no row of tabs, though its list holds four kinds.
const UIQuestWindow::Categories UIQuestWindow::CategoriesAllQuest{Kind::main_quest, Kind::sub_quest, Kind::story_quest,
                                                                  Kind::reproduction};
const UIQuestWindow::Categories UIQuestWindow::CategoriesMainQuest{Kind::main_quest};
// With sub_quest in front UpdateTab offers ALL, EVENT, SUB, STORY and BOARD, and two more on
// conditions. Putting story_quest first would leave STORY as the lone tab.
const UIQuestWindow::Categories UIQuestWindow::CategoriesSubQuest{Kind::sub_quest, Kind::story_quest,
                                                                  Kind::reproduction, Kind::board};
const UIQuestWindow::Categories UIQuestWindow::CategoriesMission{Kind::mission};
const UIQuestWindow::Categories UIQuestWindow::CategoriesDaily{Kind::daily};
const UIQuestWindow::Categories UIQuestWindow::CategoriesStory{Kind::story_quest};
const UIQuestWindow::Categories UIQuestWindow::CategoriesBoard{Kind::board};

// ---- Opening and closing

void UIQuestWindow::OpenFor(const Categories& categories, QuestViewType tab, const Callback<>& onClosed) {
    WindowManager::CreateAndOpen<UIQuestWindow>([=](UIQuestWindow& window) {
        // Setup comes first because it activates the toggles that ToggleTo checks. For
        // CategoriesStory at STORY the lone toggle stays hidden and ToggleTo does nothing, but
        // UpdateTab has settled on STORY by then.
        window.Setup(categories, false, tab == STORY);
        if (tab != ALL)
            window.ToggleTo(tab);
        if (onClosed)
            window.ActionOnClose = WayBack::To(onClosed);
    });
}
void UIQuestWindow::Open() {
    sortButton->Initialize({SortKey::Default, SortKey::BattlePower, SortKey::Expiration});
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIQuestWindow::OnShown() {
    WindowBase::OnShown();
    auto& quests = QuestModel::Get();
    Follow(quests.OnUpdateQuestInfos, &UIQuestWindow::OnUpdateQuestInfos);
    Follow(quests.OnRcvOverflowReward, &UIQuestWindow::OnRcvOverflowReward);
    Follow(WindowManager::GetInstance()->OnFieldMenuOpen, &UIQuestWindow::OnFieldMenuOpen);
    currentTab_ = ALL;
}
// Also brings the feed list of the field menu up to date, if there is one. Closing through
// OnFieldMenuOpen goes straight to Close and skips this and the sound.
void UIQuestWindow::OnClickCloseButton() {
    PlaySE(Sound::SEID::WindowClose);
    Close();
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (menu && menu->activeFeedList)
        menu->activeFeedList->UpdateAllFeedInfo();
}
void UIQuestWindow::OnRcvOverflowReward() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ITEM_GET);
}

// The steps build on each other: UpdateTab reads the categories and may move currentTab_, which
// UpdateQuestList then draws.
void UIQuestWindow::Setup(const Categories& categories, bool updateDisplay, bool focusNewIcon) {
    questCategories_ = categories;
    UpdateTab();
    UpdateQuestList(updateDisplay, focusNewIcon);
    if (!updateDisplay)
        PlayOpenAnimation();
}
void UIQuestWindow::PlayOpenAnimation() {
    // The conditional yields the member itself, not a copy, because its operands are lvalues of
    // one type. The loop below relies on that when it compares addresses to leave one title
    // active.
    const auto& shown = Category() == Kind::main_quest ? mainQuestTitle
                        : Category() == Kind::daily    ? dailyTitle
                        : Category() == Kind::mission  ? missionTitle
                                                       : questTitle;
    for (const auto* title : {&mainQuestTitle, &dailyTitle, &missionTitle, &questTitle})
        UIUtility::SetActive(*title, title == &shown);
    shown->Play();
}

// ---- Tabs

Toggle* UIQuestWindow::TabOf(QuestViewType tab) const {
    return tabs.Get(static_cast<std::size_t>(tab));
}

// Collects the tabs that the first category allows, then fits the toggles and currentTab_ to them.
// It runs again at each quest update, so a tab that is still offered stays chosen.
void UIQuestWindow::UpdateTab() {
    const bool hasMemories =
        ConditionalExpressionTableHelper::IsConditionalExpression(ConditionalExpressionTableHelper::CODE_MULTI_START);
    const bool hasReproductions = QuestTableHelper::HasReproductionEvents(TableTimeNow());
    const std::uint32_t category = Category();
    const bool isForAll = category == Kind::sub_quest || category == Kind::reproduction;
    // A category without a branch below, such as main_quest, keeps ALL alone.
    std::vector<QuestViewType> shown{ALL};
    if (category == Kind::story_quest)
        shown = {STORY};
    else if (category == Kind::board)
        shown = {BOARD};
    else if (category == Kind::daily)
        shown = {ALL, PREMIUM};
    else if (category == Kind::mission)
        shown = {ALL, EVENT};
    else if (isForAll)
        shown = {ALL, EVENT, SUB, STORY, BOARD};
    if (isForAll && hasMemories)
        shown.push_back(MEMORIES);
    if (isForAll && hasReproductions)
        shown.push_back(REPRODUCTION_EVENT);
    // Missions also get a tab for each page from 1 to 4 that some quest names: page 3 gives IPS01
    // + 2, which is IPS03. Quests with other values get no page of their own but still appear
    // under ALL. Several quests of one page push it repeatedly, which does no harm, since shown is
    // merely searched and checked for more than one entry.
    if (category == Kind::mission)
        for (const Quest& quest : QuestModel::Get().GetInfoByCategories({Kind::mission}))
            if (const std::uint32_t page = quest->QuestData->categoryParam01; page >= 1 && page <= 4)
                shown.push_back(static_cast<QuestViewType>(static_cast<std::uint32_t>(IPS01) + page - 1));
    // Where memories or reproductions are not available, a grey button stands in for the tab and
    // tells so when clicked.
    UIUtility::SetActive(grayMemoriesTab, isForAll && !hasMemories);
    UIUtility::SetActive(grayReproductionTab, isForAll && !hasReproductions);

    const auto isShown = [&](QuestViewType tab) { return Contains(shown, tab); };
    // A lone tab leaves nothing to choose, so its toggle is hidden.
    for (std::size_t i = 0; i < tabs.size(); ++i)
        UIUtility::SetActive(tabs[i], shown.size() > 1 && isShown(static_cast<QuestViewType>(i)));
    // STORY_QUEST never stands in shown: it is a second view under the STORY toggle, and is
    // checked and set as STORY. A tab that is no longer offered, such as a page whose missions are
    // gone, gives way to the first one.
    if (!isShown(currentTab_ == STORY_QUEST ? STORY : currentTab_))
        currentTab_ = shown.front();
    TabOf(currentTab_ == STORY_QUEST ? STORY : currentTab_)->Set(true, false);
}

void UIQuestWindow::ToggleTo(QuestViewType tab) {
    if (!TabOf(tab)->GetObject().IsActive())  // it is shown already, or there is none
        return;
    TabOf(tab)->Set(true, false);
    ShowTab(tab);
}
void UIQuestWindow::OnChangeTab() {
    if (const auto tab = ChosenTab<QuestViewType>(tabs))
        ShowTab(*tab);
}
void UIQuestWindow::ShowTab(QuestViewType tab) {
    if (tab == REPRODUCTION_EVENT) {  // the first time with a story, which takes the window's place
        // Holds a copy of the categories and does not touch this window, so it still works once
        // the window is gone.
        const auto comeBack = [categories = questCategories_] { OpenFor(categories, REPRODUCTION_EVENT); };
        TutorialManager::PlayTutorialReproductionEvent({WindowManager::GetInstance().Get(), comeBack});
    }
    currentTab_ = tab;
    UpdateQuestList(false, false);
}
void UIQuestWindow::OnClickSwitchViewButton() {
    // Calls ShowTab directly, since ToggleTo would refuse STORY_QUEST, whose own toggle UpdateTab
    // keeps hidden.
    ShowTab(currentTab_ == STORY ? STORY_QUEST : STORY);
}
void UIQuestWindow::OnClickGrayMemories() {
    CommonDialogManager::Open_Ok(TextOf("DIC_MEMORIES_QUEST_TAB_DONT_GAME"));
}
void UIQuestWindow::OnClickGrayReproduction() {
    CommonDialogManager::Open_Ok(TextOf("DIC_REPRODUCTION_TAB_NOT_AVAILABLE"));
}

// ---- The list

UIQuestWindow::Quests UIQuestWindow::QuestsOfTab() const {
    // Starts from the quests of all the window's categories, narrows them by tab and then by the
    // player's filter.
    Quests quests = QuestModel::Get().GetInfoByCategories(questCategories_);
    // Drops the quests whose given field differs from value. Calls add up, so two in a row keep
    // the quests that meet both conditions.
    const auto keep = [&](auto NorwendData::QuestData::*member, std::uint32_t value) {
        std::erase_if(quests, [=](const Quest& quest) { return (*quest->QuestData).*member != value; });
    };
    constexpr auto kCategory = &NorwendData::QuestData::category;
    constexpr auto kSubCategory = &NorwendData::QuestData::subCategory;
    switch (currentTab_) {
        case ALL:
            break;
        case MAIN:
            keep(kCategory, Kind::main_quest);
            break;
        case SUB:
            keep(kCategory, Kind::sub_quest);
            break;
        case EVENT:
            // EVENT and PREMIUM cut across the categories, so they go by subCategory instead.
            keep(kSubCategory, 1);
            break;
        case PREMIUM:
            keep(kSubCategory, 2);
            break;
        case STORY_QUEST:
            keep(kCategory, Kind::story_quest);
            break;
        case REPRODUCTION_EVENT:
            keep(kCategory, Kind::reproduction);
            break;
        case BOARD:
            keep(kCategory, Kind::board);
            break;
        case IPS01:
        case IPS02:
        case IPS03:
        case IPS04:
            keep(kCategory, Kind::mission);
            // Reverses the sum in UpdateTab: IPS03 minus IPS01 plus 1 asks for page 3.
            keep(&NorwendData::QuestData::categoryParam01,
                 static_cast<std::uint32_t>(currentTab_) - static_cast<std::uint32_t>(IPS01) + 1);
            break;
        // Neither tab uses the quest list, and UpdateQuestList does not ask for their quests.
        case STORY:
        case MEMORIES:
            return {};
    }
    return QuestFilterModel::Get().ApplyFilter(quests, FilterCategory());
}

// Activates exactly one of questList, stories and memories, and fills it if it is one of the first
// two. staysInPlace matters to the quest list alone, focusNewIcon to the stories alone.
void UIQuestWindow::UpdateQuestList(bool staysInPlace, bool focusNewIcon) {
    const bool isStory = currentTab_ == STORY, isStoryQuest = currentTab_ == STORY_QUEST;
    const bool isOfQuests = !isStory && currentTab_ != MEMORIES;
    UIUtility::SetActive(questList, isOfQuests);
    UIUtility::SetActive(stories, isStory);
    UIUtility::SetActive(memories, currentTab_ == MEMORIES);
    UIUtility::SetActive(sortButton, isOfQuests);
    UIUtility::SetActive(controls, currentTab_ != MEMORIES);
    UIUtility::SetActive(switchViewButton, isStory || isStoryQuest);
    // Names the view that a click leads to, not the one on screen.
    switchViewLabel->text = TextOf(isStory ? "DIC_QUEST_TAB_STORY_QUEST" : "DIC_QUEST_TAB_STORY_HERO");
    if (isStory) {
        stories->Setup(focusNewIcon);
    } else if (isOfQuests) {
        // The tabs share one sort button, so its keys are offered anew at each update; quests of
        // stories go without Expiration. The chosen key is read after that.
        if (isStoryQuest)
            sortButton->Offer({SortKey::Default, SortKey::BattlePower});
        else
            sortButton->Offer({SortKey::Default, SortKey::BattlePower, SortKey::Expiration});
        questList->Setup(QuestsOfTab(), Category(), sortButton->SortKey(), staysInPlace, IsFiltering());
    }
    UpdateFilterButton();
    UpdateOrderLimitNum();
}

// How many of a kind the player has, and may have.
void UIQuestWindow::UpdateOrderLimitNum() {
    // Zero stands for no single kind. A window of several categories starts from it and shows a
    // count once the tab names a kind: CategoriesSubQuest has none under ALL or EVENT, but counts
    // board quests under BOARD.
    std::uint32_t category = questCategories_.size() == 1 ? Category() : 0;
    if (currentTab_ == SUB)
        category = Kind::sub_quest;
    else if (currentTab_ == STORY_QUEST)
        category = Kind::story_quest;
    else if (currentTab_ == REPRODUCTION_EVENT)
        category = Kind::reproduction;
    else if (currentTab_ == BOARD)
        category = Kind::board;
    // STORY shows no list of quests, so it has no count even where story_quest is the one
    // category.
    const bool isLimited = category && currentTab_ != STORY;
    UIUtility::SetActive(orderLimitRoot, isLimited);
    if (!isLimited)
        return;
    const auto count = QuestModel::Get().OrderedQuestTotalNum(category), limit = QuestModel::OrderNumLimit(category);
    orderLimitLabel->text = std::to_string(count) + " / " + std::to_string(limit);
    // The second colour begins at the limit itself: with a limit of 10, a count of 9 has the
    // default colour, 10 and 11 the other.
    orderLimitLabel->color = count < limit ? questOrderNumDefaultColor : questOrderNumMaxColor;
}

// ---- Filter and order

UIQuestWindow::Filter::FilterType UIQuestWindow::FilterCategory() const {
    using enum Filter::FilterType;
    const bool isEvent = currentTab_ == QuestViewType::EVENT;
    // These two tabs have filters of their own and are checked before the first category decides.
    // SUB, STORY_QUEST and BOARD in a window of sub quests all share the Sub filter.
    if (currentTab_ == STORY)
        return StoryHeroView;
    if (currentTab_ == REPRODUCTION_EVENT)
        return ReproductionEvent;
    switch (Category()) {
        case Kind::main_quest:
            return Main;
        case Kind::mission:
            return isEvent ? EventMission : Mission;
        case Kind::daily:
            return Daily;
        case Kind::sub_quest:
        case Kind::story_quest:
            return isEvent ? Event : Sub;
        case Kind::board:
            return Board;
        default:
            return Default;
    }
}
bool UIQuestWindow::IsFiltering() const {
    return QuestFilterModel::Get().GetFilterInfo(FilterCategory()).IsFiltering();
}
void UIQuestWindow::UpdateFilterButton() {
    filterButton->UpdateButtonView(IsFiltering());
    UIUtility::SetActive(filterResetButton, IsFiltering());
}
void UIQuestWindow::OnClickOpenFilterWindow() {
    const WindowIndex index = currentTab_ == STORY ? WindowIndex::QuestSortStoryFilterWindow
                              : currentTab_ == EVENT || currentTab_ == REPRODUCTION_EVENT
                                  ? WindowIndex::QuestSortEventFilterWindow
                                  : WindowIndex::QuestSortFilterWindow;
    // The filter window gets the same FilterCategory that QuestsOfTab applies and
    // OnClickFilterReset clears, so the three must keep agreeing.
    WindowManager::CreateAndOpen<QuestFilterWindow>(
        index, {}, Callback<QuestFilterWindow&>(this, [this](QuestFilterWindow& window) {
            window.Setup(questCategories_, FilterCategory());
            window.ActionOnClose = {this, [this](WindowBase&) { OnFilterClosed(); }};
        }));
}
void UIQuestWindow::OnFilterClosed() {
    // This window may have been closed while the filter window was open, and then there is nothing
    // to redraw.
    if (IsOpen())
        UpdateQuestList(false, false);
}
void UIQuestWindow::OnClickFilterReset() {
    QuestFilterModel::Get().ResetFilterState(FilterCategory());
    UpdateQuestList(false, false);
}
void UIQuestWindow::OnSortButtonChange() {
    sortButton->OnChange();
    UpdateQuestList(false, false);
}
void UIQuestWindow::OnClickSortOrderChange() {
    sortButton->OnChangeSortOrder();
    UpdateQuestList(false, false);
}

// ---- Where a quest leads

// Some goals that no button leads to are followed all the same.
static const char* ButtonKey(const QuestInfo& quest) {
    // The kind of transition decides first, and Exception alone goes on to the goal. A null result
    // leaves the button without text.
    switch (QuestTransitions::GetQuestTransitionType(quest)) {
        case QuestTransitionType::AutoMove:
            return quest.QuestData->IsAutoMove() ? "DIC_CMN_AUTO" : "DIC_CMN_ACTIVE";
        case QuestTransitionType::ChatWindow:
            return "DIC_CMN_CHAT";
        case QuestTransitionType::Exception:
            break;
        default:
            return "DIC_CMN_MENU";
    }
    switch (quest.ClearType()) {
        case Goal::achievementindex:
        case Goal::battle_count_win:
        case Goal::get_material:
        case Goal::battle_penetration:
        case Goal::story_quest_clear:
        case Goal::complete_daily_mission:
        case Goal::battle_use_skill_count:
        case Goal::battle_visitor:
        case Goal::quest_clear:
        case Goal::raid_result_victory:
        case Goal::raid_updatescore:
            return "DIC_CMN_ACTIVE";
        default:
            return nullptr;
    }
}
bool UIQuestWindow::IsOnlyTracked(const QuestInfo& questInfo) {
    const char* key = ButtonKey(questInfo);
    // Compares the characters, not the pointers, as equal string literals need not share an
    // address. AutoMove quests for which IsAutoMove() is false count as tracked too.
    return key && key == std::string_view("DIC_CMN_ACTIVE");
}
void UIQuestWindow::SetActiveButtonName(const QuestInfo& questInfo, Label& label) {
    const char* key = ButtonKey(questInfo);
    label.text = key ? TextOf(key) : "";
}

void UIQuestWindow::CloseToStateFromQuestInfo(const Quest& questInfo) {
    const bool walksThere = questInfo->isAutoMoveRegardlessOfClearType();
    // Memories are played from this very window, so it stays open and turns to the tab, for which
    // CategoriesSubQuest is needed. ToggleTo does nothing while that tab is hidden.
    if (!walksThere && questInfo->ClearType() == Goal::play_battlememories) {
        Setup(CategoriesSubQuest, false, false);
        ToggleTo(MEMORIES);
        return;
    }
    ActionOnClose = {};  // he goes on, not back
    if (!walksThere)
        switch (questInfo->ClearType()) {
            case Goal::set_facility_effecttype:
            case Goal::evolution_facility_effecttype:
            case Goal::facility_collect:
            case Goal::equipment_product:
            case Goal::shop_buy_subj:
                WindowManager::CloseLastOpenWindow();
                break;
            default:
                break;
        }
    // The transition waits until the window has closed, so it must be registered before Close.
    // Capturing questInfo by copy keeps the quest alive until then.
    ActionOnClosed += {this, [questInfo](WindowBase& closed) {
                           closed.ClearAction();
                           QuestTransitions::GetClosedWindowActionByQuestInfo(questInfo)();
                       }};
    Close();
}
