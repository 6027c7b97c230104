/*
 * Shows what the player has received for a quest, a story chapter or an anniversary day. Each of
 * the three ways in calls Begin, which clears what an earlier use left behind, and then puts one
 * cell for each item into a table through Add. Quests can also fill a second table with extended
 * rewards and play an effect of their own. While the window is shown, the field is kept from
 * interaction, and on autopilot the window closes itself after a set time.
 */
#include "UIQuestRewardWindow.h"

#include "UIQuestExtendRewardWindow.h"
#include "UIQuestOrderRewardCell.h"
#include "core/constants/EffectID.h"
#include "direction/events/EventSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/DailyBuffData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestItemExtendRewardData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/OrderedMap.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "models/quest/QuestTexts.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_quest_category.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_item_code_token;
using Category = Norwend::Network::mission_protocol::enum_quest_category;

COMPONENT(UIQuestRewardWindow);

void UIQuestRewardWindow::OpenReceiveStoryRewardWindow(std::uint64_t storyCode, const Items& items,
                                                       const QuestModel::Items& presents) {
    // The items are captured by value, so the window can be set up from them even after the
    // caller's list is gone. Of the presents only their existence is kept, as it decides about the
    // popup.
    const auto setUp = [storyCode, items, hasPresents = !presents.empty()](UIQuestRewardWindow& window) {
        window.SetUp(storyCode, items);
        if (hasPresents)
            UIOverflowPopup::CreateOverflowPopup(window.GetObject(), UIOverflowPopup::Type::STORY_REWARD);
    };
    WindowManager::CreateAndOpen<UIQuestRewardWindow>(setUp);
}

void UIQuestRewardWindow::OpenReceiveAnniversaryTapEventRewardWindow(Ptr<const NorwendData::DailyBuffData> day,
                                                                     const Items& items) {
    const auto setUp = [day, items](UIQuestRewardWindow& window) { window.SetUp(*day, items); };
    // The lambda reads the day only when it runs, and without a day it is never handed on, so
    // nothing opens.
    if (day)
        WindowManager::CreateAndOpen<UIQuestRewardWindow>(setUp);
}

// Nobody walks on in the field while he looks at it.
void UIQuestRewardWindow::OnShown() {
    WindowBase::OnShown();
    seenFor_ = 0;
    Follow(WindowManager::GetInstance()->OnFieldMenuOpen, &UIQuestRewardWindow::OnFieldMenuOpen);
    if (const auto scenes = EventSceneManager::GetInstance())
        Follow(scenes->StartEventSceneEvent, &UIQuestRewardWindow::Close);
    // OnHidden takes this back with false. The two calls belong together, or the field would stay
    // blocked after the window is gone.
    if (const auto field = FieldManager::GetInstance())
        field->OnUnableInteractiveFromEventSceneCommand(true);
    WindowManager::Close({WindowIndex::ChatWindow, WindowIndex::NorwendWarpWindow});
}
void UIQuestRewardWindow::OnHidden() {
    // Both effects are started as loops, so they have to be ended here.
    clearEffect_.End();
    confetti_.End();
    if (const auto field = FieldManager::GetInstance())
        field->OnUnableInteractiveFromEventSceneCommand(false);
}

// It doesn't hold up the autopilot, unless the player has a closer look.
void UIQuestRewardWindow::OnFrame() {
    // Without an active autopilot the time isn't counted, but what has been counted so far is
    // kept.
    const auto autopilot = AutopilotManager::GetInstance();
    if (!autopilot || !autopilot->IsAutopilotActive() || isDuringCloseAnimation())
        return;
    const bool isStudied = WindowManager::IsActiveWindow(WindowIndex::QuestRewardDetailWindow) ||
                           WindowManager::IsActiveWindow(WindowIndex::QuestExtendRewardWindow);
    // A closer look starts the wait afresh: with a limit of 5 seconds, a player who opens the
    // details after 4 has the full 5 again once he closes them.
    seenFor_ = isStudied ? 0 : seenFor_ + Time::Delta();
    if (seenFor_ >= GameSettingsHelper::LoginProcessAutoSteppingTime())
        Close();
}

// ---- What there is to show

void UIQuestRewardWindow::Setup(const NorwendData::QuestData& quest, const QuestModel::Rewards& rewards,
                                const QuestModel::ExtendRewards& extendRewards) {
    // Decided by the ordinary rewards alone: if there are none, the window closes even when
    // extended ones were passed.
    if (rewards.empty())
        return Close();
    Begin("DIC_QUEST_CLEAR_REWARD", QuestTexts::Name(quest), quest.category);
    // Has to follow Begin, which sets it to null.
    quest_ = &quest;
    for (const auto& reward : rewards)
        Add(reward.itemCode, reward.count, *itemsTable);
    // The same item from several sources becomes one cell: 3 from one entry and 5 from another are
    // shown as 8.
    OrderedMap<std::uint64_t, std::uint32_t> extended;
    for (const auto& data : extendRewards)
        for (const auto& reward : QuestRewardTableHelper::GetRewards(data->rewardsCode))
            extended[reward.itemCode] += reward.count;
    UIUtility::SetActive(extendRewardAreaGo, !extended.empty());
    for (const auto& [code, count] : extended)
        Add(code, count, *extendTable);
    // An endEffect of 0 means that only the confetti plays.
    if (quest.endEffect)
        clearEffect_.PlayOnScreen({.id = static_cast<int>(quest.endEffect), .loop = true, .target = GetObject()});
}
void UIQuestRewardWindow::SetUp(std::uint64_t storyCode, const Items& items) {
    // A story that isn't found costs only the title; the items are shown all the same.
    const auto story = CharacterStoryTableHelper::GetCharacterStory(storyCode);
    Begin("DIC_QUEST_CLEAR_REWARD", story ? UITextAnalysis::Analysis(story->title.Str()) : "", Category::story_quest);
    AddItems(items);
}
void UIQuestRewardWindow::SetUp(const NorwendData::DailyBuffData& day, const Items& items) {
    Begin("DIC_ANNIVERSARY_REWARD", UITextAnalysis::Analysis(day.DateName.Str()), Category::adventuere);
    AddItems(items);
}

// Comes before any Add, since it removes the cells, the extended area, the card hint and the clear
// effect of the previous use. Whatever differs for quests is switched on again afterwards.
void UIQuestRewardWindow::Begin(const std::string& heading, const std::string& title, std::uint32_t category) {
    static constexpr const char* kIcons[] = {"quest_icon05", "quest_icon01", "quest_icon02", "quest_icon03",
                                             "quest_icon04", "quest_icon05", "quest_icon13"};
    quest_ = nullptr;
    windowTitleLabel->text = TextOf(heading);
    titleLabel->text = title;
    // A category beyond the list falls back to the first icon: the list has seven, so 6 takes the
    // last one and 9 takes the one at 0.
    UIUtility::SetSprite(categorySprite, kIcons[category < std::size(kIcons) ? category : 0]);
    UIUtility::DeleteObjects(cells_);
    UIUtility::SetActive(extendRewardAreaGo, false);
    UIUtility::SetActive(cardUseLabel, false);
    clearEffect_.End();
    confetti_.PlayOnScreen({.id = Norwend::EffectID::QuestClearConfettiEffect, .loop = true, .target = GetObject()});
}
void UIQuestRewardWindow::AddItems(const Items& items) {
    for (const auto& item : items)
        Add(item.ItemCode, item.Count, *itemsTable);
}
void UIQuestRewardWindow::Add(std::uint64_t itemCode, std::uint32_t count, Table& table) {
    cells_.emplace_back(UIUtility::Instantiate(table, rewardCell))->Setup(itemCode, count);
    // A single card in either table is enough to show the hint, and it stays on until the next
    // Begin.
    if (DataUtility::ToCodeToken(itemCode) == enum_item_code_token::card)
        UIUtility::SetActive(cardUseLabel, true);
    table.repositionNow = true;
}
void UIQuestRewardWindow::OnClickQuestExntedRewardDetailBtn() {
    // Story and anniversary rewards leave quest_ null, so the button does nothing for them.
    if (quest_)
        UIQuestExtendRewardWindow::OpenQuestExtendRewardWindow(*quest_);
}
