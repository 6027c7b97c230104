/*
 * Passes a click on to whoever has set onClickCell, together with the cell's own gameMode, so that
 * one callback can serve several cells. The mode is TeamDeathMatch unless the setting says
 * otherwise.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Records.h"

// One kind of battle between Norwends, to choose from.
class UINorwendBattleGameModeSelectCell : public NorwendBehaviour {
public:
    Setting<NorwendData::NorwendBattleGameMode> gameMode{"gameMode",
                                                         NorwendData::NorwendBattleGameMode::TeamDeathMatch};
    Callback<NorwendData::NorwendBattleGameMode> onClickCell;

private:
    void OnClickCell() { onClickCell(gameMode); }
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleGameModeSelectCell::OnClickCell};
};
