#include "UINorwendBattleAwardView.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/AddCounted.h"
#include "masterdata/NorwendBattleAwardData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/features/norwendbattle/lobby/RewardIcons.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleAwardInfo;

COMPONENT(UINorwendBattleAwardListCell);
COMPONENT(UINorwendBattleAwardView);

void UINorwendBattleAwardListCell::Setup(const NorwendBattleAwardInfo& award, NorwendData::NorwendBattleGameType type) {
    awardNameLabel->text = award.Data->name.Str();
    Color color;
    if (const std::string code = award.Data->colCode.Str();
        code.starts_with('#') && ParseSetting(color, code.substr(1)))
        awardNameSprite->color = color;
    for (std::size_t i = 0; i < playerTableCells.size(); ++i) {
        const bool isThere = i < award.Players.size();
        UIUtility::SetActive(playerTableCells[i], isThere);
        if (!isThere)
            continue;
        playerNameLabels[i].text = award.Players[i].name;
        playerBadgeIcons[i].Setup(award.Players[i].equipment_badgecode);
    }
    const bool isPvE = type == NorwendData::NorwendBattleGameType::PvE;
    const std::uint32_t count = isPvE ? award.Data->pveCount : award.Data->pvpCount;
    const std::string description = award.Data->description.Str();
    descriptionLabel->text = count ? FormatText(description, count) : description;
}

void UINorwendBattleAwardView::Setup(const std::vector<Award>& awards, const Rewards& rewards,
                                     const NorwendData::NorwendBattleGameData& game, const Rewards& extralRewards) {
    OnHidden();
    std::vector<NorwendBattleAwardInfo> groups;
    const auto battle = NorwendBattleManager::GetInstance();
    for (const Award& award : awards) {
        const auto player = battle ? battle->GetFieldPlayer(award.accountid) : NorwendBattleAwardInfo::Player();
        const auto data = NorwendBattleTableHelper::GetAwardData(award.code);
        if (!player.accountid || !data)
            continue;
        const auto group =
            std::find_if(groups.begin(), groups.end(), [&](const auto& one) { return one.Data == data; });
        if (group == groups.end())
            groups.emplace_back(player, award.count, data);
        else
            group->Players.push_back(player);
    }
    for (const auto& group : groups) {
        auto& cell = *UIUtility::Instantiate(grid, cellTemplate);
        UIUtility::SetActive(cell, true);
        cell.Setup(group, game.gameType);
        dsiplayingCell.emplace_back(cell);
    }

    Rewards extra;  // each thing once
    for (const auto& reward : extralRewards)
        AddCounted(extra, reward, &Rewards::value_type::itemcode);
    ShowRewardIcons(rewardIconCells, rewards);
    ShowRewardIcons(extralRewardIconCells, extra);
    UIUtility::SetActive(extralRewardRootObject, !extra.empty());
    UIUtility::SetActive(awardsTitle, !groups.empty());
    UIUtility::SetActive(rewardsTitle, !rewards.empty());
    UIUtility::SetActive(emptyObj, groups.empty() && rewards.empty() && extra.empty());
}
void UINorwendBattleAwardView::OnHidden() {
    UIUtility::DeleteObjects(dsiplayingCell);
}
