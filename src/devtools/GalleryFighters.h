#pragma once
#include <variant>

#include "characters/looks/CharacterModelData.h"
#include "engine/Maths.h"

class BattleObjectData;
class SceneObject;

// Fighters as a battle makes them, without a server.
namespace GalleryFighters {

using Look = std::variant<Norwend::Zoz::PlayerModelData, Norwend::Zoz::BuildModelData>;
Look HeroOf(std::uint64_t characterCode);  // with his usual weapons
Look MonsterOf(std::uint32_t mobCode);
// On the ground there; null without a model. Those of player 0 are summoned.
BattleObjectData* Make(SceneObject& world, const Look& look, std::uint32_t id, Vector3 place, std::uint32_t playerId);

}  // namespace GalleryFighters
