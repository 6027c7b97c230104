/*
 * Shows one goal with its rewards, and lets the player claim them or go to where the goal is met.
 * UpdateRewards derives the chest and both buttons from goal_, which is exchanged for the model's
 * newest object when that goal changes. While the window is open, WatchGoal looks once a second
 * whether the goal has been met. OnClickTransition closes the guide and picks the destination by
 * transitionMenu; for AutoNavigation the chains of hints are searched for a step that is still to
 * be done.
 */
#include "UIAdventurerGuideDetailWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/AdventureGuideTransitionMenu.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/AdventurerGuideNavigationData.h"
#include "masterdata/AdventurerGuideNavigationType.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryModel.h"
#include "protocol/enum_adventure_category.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/quest/UIQuestRewards.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/TreasureChest.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_adventure_category;
using Transition = NorwendData::AdventureGuideTransitionMenu;

COMPONENT(UIAdventurerGuideDetailWindow);

void UIAdventurerGuideDetailWindow::OpenAdventurerGuideDetailWindow(const Shared<Goal>& goal) {
    // The goal is captured by value, so the callback doesn't depend on the caller's reference.
    WindowManager::CreateAndOpen<UIAdventurerGuideDetailWindow>(
        [goal](UIAdventurerGuideDetailWindow& window) { window.SetUp(goal); });
}
void UIAdventurerGuideDetailWindow::OnShown() {
    WindowBase::OnShown();
    Follow(AdventurerGuideModel::Get().OnUpdateAdventurerInfo, &UIAdventurerGuideDetailWindow::OnUpdateAdventurerInfo);
    Start(WatchGoal());
}
// It may be met at any moment, which nobody else would notice before the guide opens anew.
Routine UIAdventurerGuideDetailWindow::WatchGoal() {
    while (true) {
        // The wait comes first, so the first look is a second after the start. SetUp may not have
        // run by then, hence the tests for null.
        co_await Seconds(1);
        // The model may hold a newer object for this goal, so that one is fetched before it is
        // checked. Once the goal is clear, both steps are skipped.
        if (goal_ && !goal_->IsClear)
            goal_ = AdventurerGuideModel::Get().Newest(goal_);
        if (goal_ && !goal_->IsClear && goal_->UpdateCleared())
            AdventurerGuideModel::Get().UpdateBadgeState(*goal_);
    }
}

void UIAdventurerGuideDetailWindow::SetUp(const Shared<Goal>& goal) {
    goal_ = goal;
    titleLabel->text = AdventurerGuideModel::GetTitleText(goal->Data);
    descriptionLabel->text = AdventurerGuideModel::GetDescriptionText(goal->Data);
    descriptionScrollView->ResetPosition();
    icon->Set(goal->Data->icon);
    rewards->Setup(goal->GetRewardsData());
    UpdateRewards();
}
void UIAdventurerGuideDetailWindow::OnUpdateAdventurerInfo(Goal& goal) {
    // News of other goals is ignored, and so is news that comes before SetUp.
    if (!goal_ || goal_->Data->code != goal.Data->code)
        return;
    goal_ = AdventurerGuideModel::Get().Newest(goal_);
    UpdateRewards();
}
void UIAdventurerGuideDetailWindow::UpdateRewards() {
    // Received is tested before clear, so a goal that is both shows the open chest. One that is
    // only clear shows the waiting chest, and that is the only state with a bounty button.
    const Chest state = goal_->IsRewardRecived ? Chest::Open : goal_->IsClear ? Chest::Waiting : Chest::Closed;
    chest->Show(state);
    UIUtility::SetActive(bountyButton, state == Chest::Waiting);
    // Only an unmet goal with a transition can be followed. For a goal that is met and has no
    // transition either, the reason given is that it is reached.
    WhyGrey::EnableButton(transitionButton, !goal_->IsClear && goal_->Data->transitionMenu != Transition::None,
                          goal_->IsClear ? "DIC_WHY_GOAL_REACHED" : "DIC_WHY_GOAL_WITHOUT_WAY");
}
void UIAdventurerGuideDetailWindow::OnClickBountyButton() {
    // The goal is checked again at the touch, and nothing is requested if that check fails.
    if (goal_->UpdateCleared())
        AdventurerGuideModel::Get().RequestAdventurerGuideBounty(goal_->Data->code);
}

// ---- Where it is met

// To the floor where the facility stands, when the goal is about one.
static void GoAboard(const NorwendData::AdventurerGuideData& goal) {
    // The interior opens for every goal that comes here. It is also where the player stays if the
    // goal is not about a facility, or if the inventory has no matching one.
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    if (goal.category != Category::facility_reinforce && goal.category != Category::facility_installed)
        return;
    // The goal's conditionCode is compared with the base code of each facility, not with its item
    // code. The first match decides which floor is shown.
    for (const auto& item : NorwendFacilityInstallModel::GetFacilityInventory())
        if (OrEmpty(NorwendFacilityInstallModel::GetFacilityData(item->ItemCode)).baseFacilityCode ==
            goal.conditionCode)
            return WindowManager::PerformedToWindow<UINorwendFacilityEdit>(
                [serial = item->Serial](UINorwendFacilityEdit& editor) { editor.ChangeFloorToFacilityExist(serial); });
}
void UIAdventurerGuideDetailWindow::OnClickTransition() {
    // The guide is closed as well as this window, so that neither covers the destination. goal_ is
    // still read below, so closing must leave it intact.
    WindowManager::Close(WindowIndex::AdventurerGuideWindow);
    Close();
    switch (goal_->Data->transitionMenu) {
        case Transition::Character:
            return WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OnClickCharacter(); });
        case Transition::NorwendInterior:
            return GoAboard(*goal_->Data);
        case Transition::NorwendExtensiton:
            return WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenExterior(); });
        case Transition::DailyMission:
            WindowManager::ShowFieldMenu();
            return UIQuestWindow::OpenFor(UIQuestWindow::CategoriesDaily, UIQuestWindow::QuestViewType::EVENT);
        case Transition::GuildChallenge:
            return WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenGuild(); });
        case Transition::AutoNavigation:
            return AutoNavigation();
        default:
            return;
    }
}

// Chains of hints lead to some goals: the first step that is still to be done counts.
static bool GoTo(const NorwendData::AdventurerGuideNavigationData& step) {
    using Type = NorwendData::AdventurerGuideNavigationType;
    // True means that the player has been sent somewhere, which ends the search in AutoNavigation.
    // False, for a step that is done or can't be followed, lets the search go on.
    if (step.condType == Type::QuestClear) {
        const auto quest = static_cast<std::uint32_t>(step.condParam);
        if (QuestModel::Get().IsClearedQuest(quest, true))
            return false;
        QuestAutoMove::SendStartAutoQuestTargetMoveRequest(quest);
        QuestAutoMove::OpenWarpWindowFromQuestAutoStartNotQuestRecieved(quest);
        WindowManager::ShowFieldMenu();
        return true;
    }
    // A step of any other type leaves story null, and with it hero, so it is passed over like a
    // finished one.
    const auto story =
        step.condType == Type::StoryClear ? CharacterStoryTableHelper::GetCharacterStory(step.condParam) : nullptr;
    const auto hero = story ? CharacterTableHelper::GetBaseCharacterData(story->baseCharacterCode) : nullptr;
    if (!hero || StoryModel::IsCleardStory(step.condParam))
        return false;
    UIStoryWindow::OpenStoryWindow(*hero);
    return true;
}
void UIAdventurerGuideDetailWindow::AutoNavigation() const {
    // The map orders the chains by key, so chains 7 and 3 are tried as 3, then 7. One step that
    // names this goal is enough to take in the whole chain.
    std::map<std::uint32_t, NorwendData::List<NorwendData::AdventurerGuideNavigationData>> chains;
    for (const auto& [key, chain] : Tables().PartialData->AdventurerGuideNavigationTable)
        if (std::any_of(chain.begin(), chain.end(),
                        [this](const auto& step) { return step.adventurerGuideCode == goal_->Data->code; }))
            chains[key] = chain;
    // The search is run for what GoTo does: any_of stops at the first step that it acts on. If
    // steps 1 and 2 are done, step 3 is started and later steps and chains are left alone. If
    // every step is passed over, nothing further opens.
    for (const auto& [key, chain] : chains)
        if (std::any_of(chain.begin(), chain.end(), &GoTo))
            return;
}
