#pragma once
#include "WorkBuffer.h"

namespace Norwend::Network {

// Records the messages of a card battle, to be watched again.
class Replay {
public:
    void Encode(const WorkBuffer& frame);
};

}  // namespace Norwend::Network
