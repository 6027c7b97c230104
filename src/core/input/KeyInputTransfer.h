#pragma once
#include "core/Instances.h"

namespace Norwend::Zoz {

// Gives the keys that are pressed to whoever is entitled to them.
class KeyInputTransfer : public SingletonClass<KeyInputTransfer> {
public:
    static constexpr float HEAT_TIME = 0.5f;

    static void Update();    // once a frame
    float HeatTime() const;  // seconds for which a key that is held doesn't count again
    void ResetHeatTime();

private:
    double coolAt_ = 0;
};

}  // namespace Norwend::Zoz
