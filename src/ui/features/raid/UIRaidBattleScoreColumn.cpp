#include "UIRaidBattleScoreColumn.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"

COMPONENT(UIRaidBattleScoreColumn);
COMPONENT(UIRaidBattleScoreTab);

using namespace Norwend::Zoz;

void UIRaidBattleScoreColumn::Init(int rank, const std::string& name, const std::string& score,
                                   const std::string& level, const std::string& join) {
    rankLabel->text = std::to_string(rank);
    playerNameLabel->text = name;
    battleScoreLabel->text = FormatText(TextOf("DIC_BATTLE_RAID_SCORE"), score);
    levelLabel->text = FormatText(TextOf("DIC_BATTLE_RAID_LEVEL"), level);
    joinLabel->text = FormatText(TextOf("DIC_BATTLE_RAID_JOIN_COUNT"), join);
}
