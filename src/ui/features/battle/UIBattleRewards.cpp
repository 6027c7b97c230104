/*
 * Fills two pages of a battle's result: one with gold, experience and signs for the chests, the
 * other with a cell for each thing found, up to a limit. Both Init methods put the contents in
 * place and then call Begin of the base, which starts the opening. The second page keeps its cells
 * with their rarity, because the effects on them start later, in OnOpened.
 */
#include "UIBattleRewards.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIExpTreasureGetStageWindow);
COMPONENT(UITreasureOpenStageItemCell);
COMPONENT(UITreasureOpenStageWindow);

using namespace Norwend;
using namespace Norwend::Zoz;
using Token = Network::mission_protocol::enum_item_code_token;

// ---- Gold and experience

void UIExpTreasureGetStageWindow::Show(const DataResultWin::Bonuses& bonuses, Label& total, Label& boost,
                                       const char* boostKey) {
    // The rates multiply: 1.5 and 2 give 3. With no bonus, or none above 1 in total, the boost
    // label is hidden.
    float rate = 1;
    for (const auto& bonus : bonuses)
        rate *= bonus.bonusrate;
    total.text = AmountText(BattleResults::CalcBonusValue(bonuses));
    boost.GetObject().SetActive(rate > 1);
    boost.text = FormatText(TextOf(boostKey), rate);
}
void UIExpTreasureGetStageWindow::Init(const DataResultWin& result) {
    Show(result.gotGolds, *resultGoldLabel, *goldBoostItemLabel, "DIC_BATTLE_RESULT_GOLD_BONUS");
    Show(result.gotExps, *resultExpLabel, *expBoostItemLabel, "DIC_BATTLE_RESULT_EXP_BONUS");
    // Gold among the items there was no room for turns the sum red; the other page leaves gold
    // out, so this is where it is told.
    const bool isGoldLost = std::any_of(result.overItems.begin(), result.overItems.end(), [](const auto& item) {
        return DataUtility::ToCodeToken(item.itemcode) == Token::gold;
    });
    resultGoldLabel->color = isGoldLost ? Color{1, 0, 0, 1} : Color::White();
    treasureEffect->SetActive(!result.gotItems.empty());
    const auto battle = BattleManager::GetInstance()->TableData;
    // Without a drop table for the party bonus neither of its two signs is shown; with one,
    // exactly one of them is, depending on whether the bonus brought anything.
    const bool hasPartyBonus = battle && battle->partyBonusDropTableCode;
    partyBonusTreasureEffect->SetActive(hasPartyBonus && !result.gotPartyBonusItems.empty());
    partyBonusTreasureNotOpen->SetActive(hasPartyBonus && result.gotPartyBonusItems.empty());
    Begin();
}

// ---- What was in the chests

void UITreasureOpenStageItemCell::Setup(const NorwendData::INorwendItemData& data, std::uint32_t amount, bool isOver,
                                        bool isPartyBonus) {
    const auto token = DataUtility::ToCodeToken(data.Code);
    const std::string name =
        data.Name.Str() + (token == Token::anima ? TextOf("DIC_RESULT_GET_TREASURE_ANIMA_PLUS") : std::string());
    // Having no room outweighs the party bonus in the text; the bonus sign below is shown in
    // either case.
    const char* key = isOver         ? "DIC_RESULT_GET_TREASURE_MSG_FORMAT_DONT_GET"
                      : isPartyBonus ? "DIC_RESULT_GET_TREASURE_MSG_FORMAT_BONUS"
                                     : "DIC_RESULT_GET_TREASURE_MSG_FORMAT";
    itemIcon->SetupWithReceiveCount(data, amount);
    itemIcon->ShowWarningObject(isOver);
    itemIcon->onClick.Set(itemIcon.Get(), &UIItemDataIcon::OpenQuestRewardDetailWindow);
    itemNameLabel->text = FormatText(TextOf(key), name, amount);
    partyBonusObj->SetActive(isPartyBonus);
}

void UITreasureOpenStageWindow::Init(const DataResultWin& result) {
    constexpr std::size_t kMost = 12;
    // Init can run again on the same window: the old cells are deleted and the list is empty
    // before new ones are added.
    for (const auto& shown : std::exchange(cells_, {}))
        UIUtility::DeleteObject(shown.cell);
    const auto add = [&](const Items& items, bool isPartyBonus) {
        for (const auto& [code, count] : items)
            if (cells_.size() < kMost)
                Add(code, count, result.overItems, isPartyBonus);
    };
    add(result.gotItems, false);
    add(result.overItems, false);
    add(result.gotPartyBonusItems, true);
    itemCellGrid->repositionNow = true;
    // Must precede the placing of the grid: Begin may move the confirm button, whose height is
    // read below. With the button at -610 the grid's bottom lies at -460.
    Begin();
    constexpr float kOverButton = 150;
    if (itemCellGrid->pivot == Pivot::Bottom)  // below the faces of those who cheer
        itemCellGrid->GetObject().SetLocalPosition({0, confirmButtonObject->LocalPosition().y + kOverButton, 0});
}

void UITreasureOpenStageWindow::Add(std::uint64_t code, std::uint32_t count, const Items& overItems,
                                    bool isPartyBonus) {
    const auto token = DataUtility::ToCodeToken(code);
    const auto data = ItemTableHelper::GetItemData(code, token, true);
    // Gold has its place on the other page, and a code without item data can't be shown.
    if (token == Token::gold || !data)
        return;
    // Looked up by code and not by the list it came from, so a thing from any of the three lists
    // is marked if its code is in overItems.
    const bool isOver =
        std::any_of(overItems.begin(), overItems.end(), [=](const auto& item) { return item.itemcode == code; });
    auto& cell = itemCell.Copy(itemCellGrid->GetObject());
    cell.Setup(data, count, isOver, isPartyBonus);
    cells_.push_back({cell, data.Rarity});
}

// What is rare shines.
void UITreasureOpenStageWindow::OnOpened() {
    // Indexed by rarity - 1, clamped to 0 to 5. Rarity 1 and 2 give 0 and so no effect, 3 and 4
    // share the first, 5 takes the next, and 6 or more the last.
    constexpr int kByRarity[] = {0,
                                 0,
                                 EffectID::BattleResultItemEffect,
                                 EffectID::BattleResultItemEffect,
                                 EffectID::BattleResultItemEffect + 1,
                                 EffectID::BattleResultItemEffect + 2};
    for (const auto& [cell, rarity] : cells_)
        if (const int id = kByRarity[std::clamp(rarity - 1, 0, 5)]; id && cell)
            PlayEffectOver(id, cell->GetObject());
}
