#pragma once

namespace Norwend::Models {

// What kind of place the player is in. In some he has less to choose from.
enum class FieldMode { Normal, Dungeon, War, Enigma };
FieldMode CurrentFieldMode();

}  // namespace Norwend::Models
