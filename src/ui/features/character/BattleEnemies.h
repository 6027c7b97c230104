#pragma once
#include "engine/Members.h"
#include "masterdata/Rows.h"

class UICharacterCellSmall;

// Who waits in a battle's first wave, a cell each; cells without anybody are hidden.
struct BattleEnemies {
    // The leader, or else the first of them; null for nobody.
    static Ptr<const NorwendData::MobData> Show(const NorwendData::BattleTableData& battle,
                                                const BoundList<UICharacterCellSmall>& cells);
};
