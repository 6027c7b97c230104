#pragma once
#include "masterdata/Rows.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"

// What a quest has brought.
class UIQuestRewardWindow : public UISimpleGetItemWindow {
public:
    using Rewards = NorwendData::List<NorwendData::QuestRewardData>;
    void Setup(const NorwendData::QuestData& quest, const Rewards& rewards);
};
