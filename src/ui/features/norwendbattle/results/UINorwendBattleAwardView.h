#pragma once
#include "core/NorwendBehaviour.h"
#include "models/norwendbattle/NorwendBattleResultInfos.h"
#include "protocol/norwendbattle_award_struct.h"

class Label;
class Sprite;
class UIItemDataIcon;
class UINorwendBattlePlayerBadge;

// An award, and who has earned it.
class UINorwendBattleAwardListCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::NorwendBattleAwardInfo& award, NorwendData::NorwendBattleGameType type);

private:
    Bound<Label> awardNameLabel{"awardNameLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<Sprite> awardNameSprite{"awardNameSprite"};
    BoundList<SceneObject> playerTableCells{"playerTableCells", 2};
    BoundList<Label> playerNameLabels{"playerNameLabels", 2};
    BoundList<UINorwendBattlePlayerBadge> playerBadgeIcons{"playerBadgeIcons", 2};
};

// The end of a battle's result: awards and rewards.
class UINorwendBattleAwardView : public NorwendBehaviour {
public:
    using Award = Norwend::Network::mission_protocol::norwendbattle_award_struct;
    using Rewards = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    void Setup(const std::vector<Award>& awards, const Rewards& rewards, const NorwendData::NorwendBattleGameData& game,
               const Rewards& extralRewards);

private:
    void OnHidden() override;

    Template<UINorwendBattleAwardListCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> grid{"grid"}, extralRewardRootObject{"extralRewardRootObject"}, emptyObj{"emptyObj", Absent},
        awardsTitle{"awardsTitle", Absent}, rewardsTitle{"rewardsTitle", Absent};
    BoundList<UIItemDataIcon> rewardIconCells{"rewardIconCells", 6}, extralRewardIconCells{"extralRewardIconCells", 6};
    std::vector<Ref<UINorwendBattleAwardListCell>> dsiplayingCell;
};
