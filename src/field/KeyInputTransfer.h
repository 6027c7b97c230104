#pragma once

namespace Norwend::Zoz {

// Gives the keys that are pressed to whoever is entitled to them.
class KeyInputTransfer {
public:
    static void Update();  // once a frame
};

}  // namespace Norwend::Zoz
