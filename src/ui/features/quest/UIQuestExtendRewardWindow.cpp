/*
 * Lists the extra rewards of a quest by condition and marks those that the player already meets.
 * Setup loads the groups into rewards_. ShowAll then brings each numbered group down to one line,
 * and a tap on it leads to ShowGroup with all its steps. Both end in Show, which fills the cells
 * and starts the scroll. isGroupShown_ tells the two lists apart: it decides whether lines can be
 * opened and what closing does.
 */
#include "UIQuestExtendRewardWindow.h"

#include <algorithm>

#include "UIQuestDetailIcon.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestItemExtendRewardData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "protocol/enum_item_code_token.h"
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
    // A code without item data gives an empty name rather than a read from a missing row.
    const std::string name = item ? item.Name.Str() : "";
    // The kind of code picks the sentence that the name is put into.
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
            // The rarity becomes part of the text's id: 4 asks for
            // "DIC_CHARACTER_FILTER_RARITY_NO_4", and a code without item data asks for the one
            // that ends in 0.
            return FormatText(TextOf("DIC_EXTEND_REWARD_CONDITIONS_LABEL"), name,
                              TextOf("DIC_CHARACTER_FILTER_RARITY_NO_" + std::to_string(item ? item.Rarity : 0)));
        // Other codes are looked up among the base characters and share the sentence of costumes.
        // The name is empty if there is no such character.
        default: {
            const auto character = CharacterTableHelper::GetBaseCharacterData(itemCode);
            return FormatText(TextOf("DIC_EXTEND_REWARD_CONDITIONS_COSTUME_LABEL"),
                              character ? ItemInventoryModel::NameOf(*character) : "");
        }
    }
}

void UIQuestExtendRewardCell::Setup(const Data& data, const Callback<>& showDetails) {
    showDetails_ = showDetails;
    conditionLabel->text = ConditionOf(data.itemCode);
    UIUtility::SetActive(clearMark, QuestModel::IsClearExtendReward(data));
    // Without a callback there are no steps to show, so the button for them is hidden.
    UIUtility::SetActive(detailButton, static_cast<bool>(showDetails));
    // A cell that is set up again would otherwise keep the icons of its former row.
    UIUtility::DeleteObjects(icons_);
    for (const auto& reward : QuestRewardTableHelper::GetRewards(data.rewardsCode)) {
        // Items come first, and the characters are searched only if no item has the code. The
        // variable can hold either kind of row, so the icon needs no second path.
        NorwendData::INorwendItemData item = ItemTableHelper::GetItemData(reward.itemCode);
        if (const auto character = item ? nullptr : CharacterTableHelper::GetBaseCharacterData(reward.itemCode))
            item = *character;
        // A code found in neither table gets no icon, and the rest still show.
        if (!item)
            continue;
        auto& icon = *UIUtility::Instantiate(rewardTable, rewardIcon);
        UIUtility::SetActive(icon, true);
        icon.Set(item, reward.count);
        icons_.emplace_back(icon);
    }
    rewardTable->repositionNow = true;
}

// The rows are built from the addresses of entries in the groups, so the groups have to outlive
// them. The window sees to that by keeping them in rewards_.
Rows<UIQuestExtendRewardCell::Data> UIQuestExtendRewardCell::BestOf(const Groups& groups) {
    Rows<Data> rows;
    // Code 0 means no group, so each of its entries gets a line. If group 7 holds C, D and E and
    // the player has only D, its line is D; with none of them it is E. The last entry is taken
    // without a check, so a numbered group needs at least one.
    for (const auto& [code, group] : groups) {
        if (code) {
            const auto* owned = std::find_if(group.begin(), group.end(), &QuestModel::IsClearExtendReward);
            rows.push_back(owned == group.end() ? &group.back() : owned);
            continue;
        }
        for (const auto& data : group)
            rows.push_back(&data);
    }
    return rows;
}

// ---- All of them

void UIQuestExtendRewardWindow::OpenQuestExtendRewardWindow(const NorwendData::QuestData& quest) {
    if (QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(quest.itemextendRewardCode).empty())
        return;
    // Carries the address of the row, not a copy, so the row has to live until the window is set
    // up.
    const WindowManager::WindowAction<UIQuestExtendRewardWindow> setUp =
        [row = Ptr(&quest)](UIQuestExtendRewardWindow& window) { window.Setup(*row); };
    WindowManager::CreateAndOpen<UIQuestExtendRewardWindow>(setUp);
}
void UIQuestExtendRewardWindow::OnShown() {
    WindowBase::OnShown();
    Follow(WindowManager::GetInstance()->OnFieldMenuOpen, &UIQuestExtendRewardWindow::OnFieldMenuOpen);
}

void UIQuestExtendRewardWindow::Setup(const NorwendData::QuestData& quest) {
    questNameLabel->text = QuestTexts::Name(quest);
    // Kept for the life of the window, so that going into a group and back needs no new look-up.
    // It must be set before ShowAll reads it.
    rewards_ = QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(quest.itemextendRewardCode);
    ShowAll();
}
void UIQuestExtendRewardWindow::ShowAll() {
    // Set before Show, whose cells read it to decide whether they lead further.
    isGroupShown_ = false;
    Show(UIQuestExtendRewardCell::BestOf(rewards_));
}
void UIQuestExtendRewardWindow::ShowGroup(std::uint32_t group) {
    isGroupShown_ = true;
    Rows steps;
    for (const auto& step : rewards_.Find(group))
        steps.push_back(&step);
    Show(steps);
}

// The first one that the player has is seen at once.
void UIQuestExtendRewardWindow::Show(const Rows& rows) {
    cells_.Show(rewardTable, rewardCell, rows, [this](UIQuestExtendRewardCell& cell, const auto& row) {
        // Only a line that stands for a numbered group in the full list can be opened. Within the
        // group the lines are the steps themselves and get an empty callback.
        const bool hasSteps = row->groupCode && !isGroupShown_;
        cell.Setup(*row,
                   hasSteps ? Callback<>(this, [this, group = row->groupCode] { ShowGroup(group); }) : Callback<>());
    });
    const auto owned =
        std::find_if(rows.begin(), rows.end(), [](const auto& row) { return QuestModel::IsClearExtendReward(*row); });
    // If the first owned row is the fourth of ten, its index is 3 and the place is (3 + 1) / 10 =
    // 0.4; for the last row it is 1. Nothing owned, or the very first row, gives 0 and stays at
    // the top.
    const bool isBelow = owned != rows.begin() && owned != rows.end();
    scroll_ =
        Start(Scroll(isBelow ? static_cast<float>(owned - rows.begin() + 1) / static_cast<float>(rows.size()) : 0.0f));
}
Routine UIQuestExtendRewardWindow::Scroll(float place) {
    // The new cells get a frame before they are laid out. The table comes before the scroll view,
    // as the place is a share of the content's length and means nothing until that is known.
    co_await NextFrame();
    rewardTable->Reposition();
    scrollView->ResetPosition();
    if (place > 0)
        scrollView->SetDragAmount(0, place, true);
}
void UIQuestExtendRewardWindow::OnClickClose() {
    // From a group it goes back to the full list, so leaving from there takes a second tap.
    isGroupShown_ ? ShowAll() : Close();
}
