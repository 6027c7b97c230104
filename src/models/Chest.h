#pragma once

namespace Norwend::Models {

// Of a reward: not yet earned, to be opened, or empty.
enum class Chest { Closed, Waiting, Open };

}  // namespace Norwend::Models
