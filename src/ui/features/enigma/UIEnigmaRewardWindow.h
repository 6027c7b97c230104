#pragma once
#include "masterdata/Forward.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Toggle;
class UIItemDataIcon;

// How many chests of each kind the guild has found.
class UIEnigmaTreasures : public NorwendBehaviour {
public:
    using Treasures = std::vector<Norwend::Network::mission_protocol::enigma_treasure_information_struct>;
    void Show(const Treasures& treasures);

private:
    BoundList<Label> treasureCountLabelList{"treasureCountLabelList", 3};  // by kind
};

// What a place, or a score, is worth.
class UIEnigmaRewardCell : public NorwendBehaviour {
public:
    void SetUpRankingReward(const NorwendData::EnigmaRankRewardData& reward, bool isTarget);
    void SetUpScoreReward(const NorwendData::EnigmaScoreRewardData& reward, bool isChallenging, bool isCleared);

private:
    void SetUp(const std::string& condition, std::uint64_t rewardItemCode);

    Bound<Label> conditionLabel{"conditionLabel"};
    Bound<SceneObject> targetRoot{"targetRoot"}, challengingRoot{"challengingRoot"}, clearedRoot{"clearedRoot"};
    BoundList<UIItemDataIcon> itemDataIconList{"itemDataIconList", 4};
};

// What the season will pay to the guild: for its place in the ranking, and for its score.
class UIEnigmaRewardWindow : public WindowBase {
public:
    void SetUp(std::uint32_t rank, std::uint32_t score, const UIEnigmaTreasures::Treasures& treasureInfos);

private:
    void ShowRewards();
    void OnClickClose() { Close(); }

    Bound<Label> guildRankLabel{"guildRankLabel"}, guildScoreLabel{"guildScoreLabel"};
    Bound<UIEnigmaTreasures> treasures{"treasures"};
    BoundList<Toggle> tabs{"tabs", 2};  // place, score
    Bound<SceneObject> rewardCellTable{"rewardCellTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIEnigmaRewardCell> enigmaRewardCellBase{"enigmaRewardCellBase"};
    Handler showRewards_{"ShowRewards", this, &UIEnigmaRewardWindow::ShowRewards};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaRewardWindow::OnClickClose};

    std::uint32_t rank_ = 0, score_ = 0;  // of the guild
    CellList<UIEnigmaRewardCell> createdCellList;
};
