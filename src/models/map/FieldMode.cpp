/*
 * Asks the dungeon, war and Enigma models in that order and takes the first yes, so a dungeon
 * outranks a war if both should apply.
 */
#include "FieldMode.h"

#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/war/WarModel.h"

namespace Norwend::Models {

FieldMode CurrentFieldMode() {
    return InstanceDungeonModel::Get().IsNowInstanceDungeon() ? FieldMode::Dungeon
           : WarModel::Get().IsNowWarMode()                   ? FieldMode::War
           : EnigmaModel::Get().IsNowEnigmaMode()             ? FieldMode::Enigma
                                                              : FieldMode::Normal;
}

}  // namespace Norwend::Models
