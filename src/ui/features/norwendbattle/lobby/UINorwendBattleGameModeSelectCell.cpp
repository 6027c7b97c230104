/*
 * The cell's behaviour is inline in its header; only COMPONENT stands here.
 */
#include "UINorwendBattleGameModeSelectCell.h"

#include "engine/ComponentType.h"

COMPONENT(UINorwendBattleGameModeSelectCell);
