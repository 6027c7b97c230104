#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"

class Table;
class UIQuestOrderRewardCell;

// The rewards that a quest promises, in the order of the table.
class UIQuestRewards : public NorwendBehaviour {
public:
    using Rewards = NorwendData::List<NorwendData::QuestRewardData>;
    void Setup(const Rewards& rewards);  // hides itself without any

private:
    Bound<Table> rewardTable{"rewardTable"};
    Template<UIQuestOrderRewardCell> rewardCell{"rewardCell"};
    CellList<UIQuestOrderRewardCell> cells_;
};
