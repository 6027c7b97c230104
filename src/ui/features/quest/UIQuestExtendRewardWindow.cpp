#include "UIQuestExtendRewardWindow.h"

#include <algorithm>

#include "UIQuestDetailIcon.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "protocol/Enums.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIQuestExtendRewardCell);
COMPONENT(UIQuestExtendRewardWindow);

// ---- A condition

static std::string ConditionOf(std::uint64_t itemCode) {
    const auto item = ItemTableHelper::GetItemData(itemCode);
    const std::string name = item ? item.Name.Str() : "";
    switch (DataUtility::ToCodeToken(itemCode)) {
        case Token::material:
        case Token::evolution:
        case Token::payment:
        case Token::rune:
        case Token::stack:
        case Token::premium_iconframe:
            return FormatText(TextOf("DIC_EXTNED_REWARD_CONDITIONS_ITEM_LABEL"), name);
        case Token::title:
            return FormatText(TextOf("DIC_EXTNED_REWARD_CONDITIONS_TITLE_LABEL"), name);
        case Token::costume:
            return FormatText(TextOf("DIC_EXTEND_REWARD_CONDITIONS_COSTUME_LABEL"), name);
        case Token::character:
        case Token::monster:
            return FormatText(TextOf("DIC_EXTEND_REWARD_CONDITIONS_LABEL"), name,
                              TextOf("DIC_CHARACTER_FILTER_RARITY_NO_" + std::to_string(item ? item.Rarity : 0)));
        default: {
            const auto character = CharacterTableHelper::GetBaseCharacterData(itemCode);
            return FormatText(TextOf("DIC_EXTEND_REWARD_CONDITIONS_COSTUME_LABEL"),
                              character ? character->name.Str() : "");
        }
    }
}

void UIQuestExtendRewardCell::Setup(const Data& data, bool isClear, const Callback<>& showDetails) {
    IsClear = isClear;
    showDetails_ = showDetails;
    conditionLabel->text = ConditionOf(data.itemCode);
    UIUtility::SetActive(clearMark, isClear);
    UIUtility::SetActive(detailButton, data.groupCode && showDetails);
    UIUtility::DeleteObjects(icons_);
    for (const auto& reward : QuestRewardTableHelper::GetRewards(data.rewardsCode)) {
        NorwendData::INorwendItemData item = ItemTableHelper::GetItemData(reward.itemCode);
        if (const auto character = item ? nullptr : CharacterTableHelper::GetBaseCharacterData(reward.itemCode))
            item = *character;
        if (!item)
            continue;
        auto& icon = *UIUtility::Instantiate(rewardTable, rewardIcon);
        UIUtility::SetActive(icon, true);
        icon.Set(item, reward.count);
        icons_.emplace_back(icon);
    }
    rewardTable->repositionNow = true;
}

const UIQuestExtendRewardCell::Data& UIQuestExtendRewardCell::BestOf(const NorwendData::List<Data>& group) {
    for (const auto& data : group)
        if (QuestModel::IsClearExtendReward(data))
            return data;
    return group[group.size() - 1];
}

// ---- All of them

void UIQuestExtendRewardWindow::OpenQuestExtendRewardWindow(const NorwendData::QuestData& quest) {
    if (QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(quest.itemextendRewardCode).empty())
        return;
    const WindowManager::WindowAction<UIQuestExtendRewardWindow> setUp =
        [row = Ptr(&quest)](UIQuestExtendRewardWindow& window) { window.Setup(*row); };
    WindowManager::CreateAndOpen<UIQuestExtendRewardWindow>(WindowIndex::QuestExtendRewardWindow, {}, setUp);
}
void UIQuestExtendRewardWindow::OnShown() {
    WindowBase::OnShown();
    Follow(WindowManager::GetInstance()->OnFieldMenuOpen, &UIQuestExtendRewardWindow::OnFieldMenuOpen);
}

void UIQuestExtendRewardWindow::Setup(const NorwendData::QuestData& quest) {
    questNameLabel->text = QuestTexts::Name(quest);
    rewards_ = QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(quest.itemextendRewardCode);
    ShowAll();
}
void UIQuestExtendRewardWindow::ShowAll() {
    isGroupShown_ = false;
    UIUtility::DeleteObjects(cells_);
    for (const auto& [code, group] : rewards_)
        if (code)
            Add(UIQuestExtendRewardCell::BestOf(group), {this, [this, steps = group] { ShowGroup(steps); }});
        else
            for (const auto& data : group)
                Add(data, {});
    scroll_ = Start(Scroll());
}
void UIQuestExtendRewardWindow::ShowGroup(const NorwendData::List<Data>& group) {
    isGroupShown_ = true;
    UIUtility::DeleteObjects(cells_);
    for (const auto& data : group)
        Add(data, {});
    scroll_ = Start(Scroll());
}
void UIQuestExtendRewardWindow::Add(const Data& data, const Callback<>& showDetails) {
    auto& cell = *UIUtility::Instantiate(rewardTable, rewardCell);
    UIUtility::SetActive(cell, true);
    cell.Setup(data, QuestModel::IsClearExtendReward(data), showDetails);
    cells_.emplace_back(cell);
}

// To the first one that the player has.
Routine UIQuestExtendRewardWindow::Scroll() {
    co_await NextFrame();
    rewardTable->Reposition();
    scrollView->ResetPosition();
    const auto first = std::find_if(cells_.begin(), cells_.end(), [](const auto& cell) { return cell->IsClear; });
    if (first != cells_.end() && first != cells_.begin())
        scrollView->SetDragAmount(0, static_cast<float>(first - cells_.begin() + 1) / static_cast<float>(cells_.size()),
                                  true);
}
void UIQuestExtendRewardWindow::OnClickClose() {
    isGroupShown_ ? ShowAll() : Close();
}
